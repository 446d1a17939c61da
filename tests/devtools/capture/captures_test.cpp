/*
 * Runs the tools that measure and photograph the client and checks the log lines and files they
 * leave. Frame sums are tested by plain calls; the timed shots and the ride sweep run in a whole
 * app, started with switches and stepped until a done.txt shows up in a temporary folder.
 */
#include <gmock/gmock.h>

#include "devtools/capture/dev_shot.h"
#include "devtools/capture/perf_stats.h"
#include "devtools/dev_tools.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "support/app_tester.h"
#include "support/sample_game.h"

namespace devtools {
namespace {

using testing::Contains;
using testing::HasSubstr;

TEST(PerfStatsTest, SumsUpASecond) {
  PerfStats stats;
  std::string line;
  for (int i = 0; i < 59; ++i) EXPECT_EQ(stats.CountFrame(1.0 / 60, 2048), "");
  // 59 frames of 1/60 s make 0.983 s, so no line came yet; this one brings 1.083 s, and 60 / 1.083
  // is 55.4. The sums then start anew, as the 2 s frame shows.
  line = stats.CountFrame(0.1, 2048);
  EXPECT_THAT(line, HasSubstr("fps 55.4 frame 18.1 ms (worst 100.0) gc 2.0 KB/frame 0 GCs | "));
  EXPECT_THAT(stats.CountFrame(2, 0), HasSubstr("fps 0.5 frame 2000.0 ms"));
}

TEST(DevShotTest, PhotographsAtTheGivenTimes) {
  const tests::TemporaryFolder folder;
  const auto path = [&](const char* name) { return (folder / name).string(); };
  std::vector<std::string> lines;
  const auto hears = engine::ReceiveLog(engine::LogThread::Logging, [&](const auto& line) {
    if (line.Text.find("DEVSHOT") != std::string::npos) lines.push_back(line.Text);
  });
  // Three entries are good. "@5" has no path, "nofile" no time and "soon" is no number, so they
  // are passed over. The log follows the order of the list, not of the times: a at 0.2 comes
  // before b at 0.
  tests::AppTester tester(
      {"-devshots", path("a@0.2;") + path("b.PNG@0;@5;nofile;c@soon;") + path("gone/d@0")},
      JoinDevTools, engine::ScreenKind::WhenRead);
  tester.Start();
  DevShot::DevShotInstance(tester.Engine()).WriteDoneMarkerAfter(path("done.txt"), 0.3);
  ASSERT_TRUE(tester.Until([&] { return lines.size() == 3 && exists(folder / "done.txt"); }));
  EXPECT_EQ(lines[0], "[Tornvale] DEVSHOT " + path("a.png"));
  EXPECT_EQ(lines[1], "[Tornvale] DEVSHOT " + path("b.PNG"));
  EXPECT_THAT(lines[2], HasSubstr("gone/d.png: "));
  const auto picture = engine::DecodePicture(engine::ReadFile(folder / "a.png"));
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->width, 1280);
}

TEST(RideSweepTest, SeesWhoSitsInEachSaddle) {
  const tests::TemporaryFolder folder;
  tests::AppTester tester(
      {"-world", "6418,1028", "-nostartcheck", "-pk2dir", tests::SampleGame().string(),
       "-ridesweep", "2183,none,7", "-rideout", folder.Path().string()},
      JoinDevTools, engine::ScreenKind::WhenRead);
  double now = 0;
  tester.Clock = [&now] { return now += 0.02; };  // so that no wait costs time
  tester.Start([](engine::Engine& engine) { engine.Screen().Resize(160, 90); });
  ASSERT_TRUE(tester.Until([&] { return exists(folder / "done.txt"); }));
  // 2183 and 7 are counted, "none" is not; a ride without a model gets its row and is no problem.
  EXPECT_EQ(engine::ReadTextFile(folder / "done.txt"), "done 2 problems 0");
  const std::string table = engine::ReadTextFile(folder / "index.tsv");
  EXPECT_THAT(table, HasSubstr("\n2183\tCOS_T_CART_1\t"));
  EXPECT_THAT(table, HasSubstr("\n7\t?\t(no model)\n"));
  EXPECT_TRUE(exists(folder / "2183_COS_T_CART_1_other_rebuilt.png"));
}

}  // namespace
}  // namespace devtools
