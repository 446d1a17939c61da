/*
 * Lets the window tours run in a whole app and compares the pictures and log lines they leave. Run
 * starts a fresh app with the given switches, moves the test's clock on and waits for a log line
 * that ends in " done". Folder and clock belong to the test, so a second Run finds the files of
 * the first still there, while the log is emptied for it.
 */
#include <filesystem>
#include <gmock/gmock.h>

#include "app/world/world_hud.h"
#include "devtools/dev_tools.h"
#include "engine/graphics/display.h"
#include "support/app_tester.h"
#include "support/sample_game.h"

namespace devtools {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

// Its clock is the test's own, so that no wait costs time.
class WindowToursTest : public testing::Test {
 protected:
  // Until the tour has ended; answers with the files that it has left.
  std::vector<std::string> Run(std::vector<std::string> switches) {
    const std::vector<std::string> game{"-world", "6418,1028", "-nostartcheck", "-pk2dir",
                                        tests::SampleGame().string()};
    switches.insert(switches.end(), game.begin(), game.end());
    tests::AppTester app(std::move(switches), JoinDevTools, engine::ScreenKind::WhenRead);
    app.Clock = [this] { return now_; };
    log_.clear();
    // Declared before the subscription that writes to it, so it is still there whenever a line
    // comes in.
    bool done = false;
    const auto hears = engine::ReceiveLog(engine::LogThread::Logging, [&](const auto& line) {
      if (line.Text.find(" WIN") == std::string::npos) return;
      log_.push_back(line.Text);
      done |= line.Text.ends_with(" done");
    });
    app.Start([](engine::Engine& engine) { engine.Screen().Resize(640, 360); });
    EXPECT_TRUE(app.Until([&] {
      now_ += 0.1;
      return done;
    }));
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(folder_.Path()))
      files.push_back(file.path().filename().string());
    return files;
  }

  const tests::TemporaryFolder folder_;
  std::vector<std::string> log_;
  double now_ = 0;
};

TEST_F(WindowToursTest, PhotographsTheCasesThatAreAskedFor) {
  const std::string folder = folder_.Path().string();
  EXPECT_THAT(Run({"-windowsweep", "yesno,split", "-windowout", folder}),
              UnorderedElementsAre("yesno.png", "split.png", "done.txt"));
  // A window that doesn't stand yet costs its own picture only.
  EXPECT_THAT(Run({"-windowshotsb", folder, "-windowshotsbonly", "npc,mall"}),
              Contains("ours_npc.png"));
  EXPECT_THAT(log_,
              Contains("[Tornvale] WINDOWSHOT mall failed: open Mall: no member Mall on GameHud"));
}

TEST_F(WindowToursTest, FollowsAScript) {
  // After the folder come steps of a picture name, a colon and windows joined by plus signs.
  // Nobody fails yet menu.png is taken, and "keep" is not part of its name. The wait, the step
  // without a name and the one without a colon leave no picture.
  const std::string script =
      folder_.Path().string() +
      " | bag : Inventory | keepmenu:Menu + Nobody | wait:0.5 |:Skills| plain | war:-fakeguild";
  EXPECT_THAT(Run({"-winsweep", script, "-winsweepwait", "3"}),
              UnorderedElementsAre("bag.png", "menu.png", "war.png"));
  EXPECT_THAT(log_, Contains(HasSubstr("WINSWEEP menu step open Nobody: no member Nobody")));
}

}  // namespace
}  // namespace devtools
