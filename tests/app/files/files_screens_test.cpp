/*
 * Plays the first start of the app against a local host of game files, from an empty install
 * folder through a failed attempt, a slowed download and a repair. The fixture writes the host's
 * files and starts the app; the test then steers by what the keeper's screen offers first, taps
 * answers through scripted input and saves a picture at each stage. The order matters, since each
 * stage begins where the tap before it has led. At the end it checks that a repair shuts out the
 * login behind it and that the login scene is made anew.
 */
#include "login/files/files_screens.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "gamedata/store/game_data_context.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "gamefiles/local/local_game_files_server.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/scene/login_scene.h"
#include "login/start_screens.h"
#include "sample/host/host_tree.h"
#include "support/app_tester.h"
#include "support/screen_test.h"
#include "support/smallest_game.h"

namespace tests {
namespace {

// The whole client with an empty folder and a host beside it, played by fingers.
class FilesScreensTest : public testing::Test {
 protected:
  // The members exist before this body runs, so the host already has its address while its folder
  // is still being filled. The app starts last, when there is something to fetch.
  FilesScreensTest() {
    auto media = SmallestMedia(3 << 20);
    engine::MakeFolders(folder_ / "game");
    media.Write(folder_ / "game/Media.pk2");
    sample::WriteHostTree(folder_ / "game", folder_ / "host");
    app_.Start([](engine::Engine& engine) { engine.Screen().Resize(1280, 720); });
  }

  gamefiles::GameFilesKeeper& Files() { return app_.Get<gamefiles::GameFilesKeeper>(); }
  // Goes by the first button alone; the check for an empty list keeps the index valid while
  // nothing is offered.
  bool Await(gamefiles::FilesAction first) {
    return app_.Until([&] {
      const auto screen = Files().Screen();
      return !screen.Buttons.empty() && screen.Buttons[0].Action == first;
    });
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) app_.Engine().StepFrame();
  }
  // The press and release are set for the next frame, and two frames are run so that this one is
  // among them. A failed ASSERT leaves only this helper, not the test that called it.
  void Tap(int answer) {
    auto& screens = *app_.App().Owner().Find<login::FilesScreens>();
    const auto point = app_.Engine().Interface().PointOn(
        screens, {"files answer", static_cast<std::size_t>(answer)});
    ASSERT_TRUE(point);
    auto& script = app_.Engine().Inputs().Script();
    const auto now = engine::ScriptMoment::Frame(app_.Engine().Time().Frame() + 1);
    script.Press(now, 1, *point);
    script.Release(now, 1, *point);
    Frames(2);
  }
  // Ends at 1280 by 720, the size that the app started with, so the taps that follow meet the same
  // layout.
  void Photograph(const std::string& name) {
    const struct {
      const char* Name;
      int Width, Height;
    } screens[] = {{"upright", 1080, 2400}, {"small", 1280, 720}};
    for (const auto& [kind, width, height] : screens) {
      app_.Engine().Screen().Resize(width, height);
      Frames(3);
      SavePicture("files-" + name + "-" + kind, app_.Engine().Screen().Read());
    }
  }

  // The order counts: the host needs the folder, and the app needs the host's address. They are
  // destroyed in reverse, so the app ends before the host does.
  TemporaryFolder folder_;
  gamefiles::LocalGameFilesServer host_{folder_ / "host", {.Status = 503}};
  AppTester app_{{"-installroot", folder_ / "installed", "-gamefilesurl", host_.Address()},
                 {},
                 engine::ScreenKind::WhenRead};
};

TEST_F(FilesScreensTest, LeadFromAnEmptyFolderToTheGame) {
  using gamefiles::FilesAction;
  ASSERT_TRUE(Await(FilesAction::TryAgain));
  Photograph("failed");
  // The limit keeps the download going long enough to be caught past 0.3 and photographed; it is
  // lifted afterwards.
  host_.SetFaults({.BytesPerSecond = 600'000});
  Tap(0);
  ASSERT_TRUE(Await(FilesAction::Download));
  Photograph("ask");
  Tap(0);
  ASSERT_TRUE(app_.Until([&] { return Files().Screen().Fraction > 0.3; }));
  Photograph("download");
  host_.SetFaults({});
  auto& data = app_.Get<gamedata::GameDataContext>();
  ASSERT_TRUE(app_.Until(
      [&] { return Files().MayConnect() && data.State() == gamedata::StoreState::Ready; }));
  Files().AskForRepair();
  Frames(2);
  Photograph("repair");
  // The login form behind it hears nothing.
  auto& screens = *app_.App().Owner().Find<login::StartScreens>();
  // Joins both fields, so a letter that reaches either of them shows as a change.
  const auto typed = [&] { return screens.Panel().UserText + screens.Panel().PasswordText; };
  const std::string before = typed();
  auto& script = app_.Engine().Inputs().Script();
  const auto now = engine::ScriptMoment::Frame(app_.Engine().Time().Frame() + 1);
  script.Type(now, "abc");
  for (const int key : {engine::Key::Return, engine::Key::Escape}) script.Tap(now, key);
  Frames(3);
  EXPECT_EQ(typed(), before);
  EXPECT_FALSE(screens.ExitBox().IsOpen());
  EXPECT_FALSE(Files().MayConnect());
  EXPECT_FALSE(app_.Get<login::LoginFlow>().ConnectToServer());
  Tap(1);
  EXPECT_TRUE(Files().MayConnect());

  // The scene's pictures end with the files that they came from.
  auto& backdrop = app_.Get<login::LoginBackdrop>();
  int scenes = 0;
  // The capture copies the old maker before the assignment replaces it, so the wrapper counts each
  // call and still makes the scene.
  backdrop.CreateLoginScene = [&scenes, make = backdrop.CreateLoginScene]() -> login::LoginScene& {
    ++scenes;
    return make();
  };
  Files().AskForRepair();
  Frames(2);
  Tap(0);
  EXPECT_FALSE(Files().MayConnect());
  // Exactly one new scene: none would keep the old pictures, and a second before connecting is
  // allowed would fail here too.
  EXPECT_TRUE(app_.Until([&] { return Files().MayConnect() && scenes == 1; }));
}

}  // namespace
}  // namespace tests
