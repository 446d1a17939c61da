/*
 * Plays the client through its start screens: input is scripted for a coming frame, frames are
 * run, and the helpers wait until the screen or the session shows the result. `Begin` comes first,
 * since it creates the server and then the app that the other helpers reach into. Without sockets
 * the app calls the server in its own thread, and the server's clock is `skipped_` alone. With
 * sockets the server is reached over its port, and `skipped_` is added to the steady clock.
 */
#pragma once

#include <cstdlib>
#include <gtest/gtest.h>
#include <string>

#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/phone/scripted_phone.h"
#include "engine/platform/worker.h"
#include "login/account_lists.h"
#include "login/characters/character_flow.h"
#include "login/error_line.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "login/scene/login_scene.h"
#include "login/server_address.h"
#include "login/start_screens.h"
#include "support/app_tester.h"
#include "support/road_server.h"
#include "support/sample_game.h"
#include "support/screen_test.h"

namespace tests {

// The whole client on a screen of its own, the sample game under it and a practice server beside
// it, played by fingers and keys alone. Both go by a made-up time; with sockets between them, by
// the real one.
class LoginRoad : public testing::Test {
 protected:
  explicit LoginRoad(bool sockets = false) : sockets_(sockets) { engine::WorkAtOnce(!sockets); }
  // The setting is not part of the fixture and would outlast it, so the next test gets it switched
  // off.
  ~LoginRoad() override { engine::WorkAtOnce(false); }

  void Begin(std::vector<std::string> switches = {},
             const std::string& game = SampleGame().string(), sample::Scenario scenario = {}) {
    scenario.Port = 0;
    // The fixture's fields replace what the given scenario says about creatures, so a test sets
    // `crowd_` and `monsters_` before it calls `Begin`.
    scenario.Crowd = crowd_;
    scenario.People = crowd_ > 0;
    scenario.Monsters = monsters_;
    scenario.Land = game;
    // Captures a share of the number instead of the fixture, as the scenario is handed on to each
    // server. If 90 seconds are skipped, a server with sockets is 90 seconds ahead of the steady
    // clock.
    scenario.Clock = [skipped = skipped_, sockets = sockets_] {
      const auto since = engine::MomentAt(*skipped);
      return sockets ? std::chrono::steady_clock::now() + since.time_since_epoch() : since;
    };
    scenario_ = std::move(scenario);
    StartServer();
    switches.insert(switches.end(), {"-pk2dir", game, "-nostartcheck"});
    app_ = std::make_unique<AppTester>(std::move(switches), app::TornvaleApp::Join{},
                                       engine::ScreenKind::WhenRead);
    app_->Skipped = skipped_;
    if (!sockets_) {
      // `server_` is looked up at each call, so a test can take the server away or put another in
      // its place while the app runs.
      app_->Answers = [this] {
        if (server_) server_->Answer();
      };
      app_->Dial = [this](net::ServerKind kind, const std::string& host, std::uint16_t port) {
        // Without a server the client still gets one end of a line, but nobody keeps the other end
        // to answer on.
        return server_ ? server_->Dial()(kind, host, port) : net::JoinedLines().first;
      };
    }
    app_->Start([&](engine::Engine& engine) {
      engine.Stored().SetText("host", "127.0.0.1");
      engine.Stored().SetNumber("port", server_->Port());
      engine.Screen().Resize(1280, 720);
    });
    Frames(3);
  }

  // The first one, or another one in its place.
  void StartServer() {
    server_ = std::make_unique<RoadServer>(scenario_, sockets_);
    if (!sockets_) server_->Passes = [this] { app_->Pass(0.01); };
    // The port stays in the scenario, so that a later server asks for the one the app has already
    // been told.
    scenario_.Port = server_->Port();
  }

  login::StartScreens& Screens() { return *app_->App().Owner().Find<login::StartScreens>(); }
  login::LoginFlow& Flow() { return app_->Get<login::LoginFlow>(); }
  login::LoginScene& Scene() { return *app_->Get<login::LoginBackdrop>().Scene(); }
  bool ReachScreen(login::StartScreen screen) {
    if (!app_->Until([&] { return Screens().Shown() == screen; })) return false;
    if (screen == login::StartScreen::Login) Scene().ShowLoginForm();  // nobody waits for it here
    Frames(2);
    return true;
  }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) app_->Frame();
  }
  engine::ScriptMoment Now() {
    // Input is meant for the frame after the current one, so nothing happens until frames run.
    // That is why `TapAt`, `Type` and `Press` end with `Frames(2)`.
    return engine::ScriptMoment::Frame(app_->Engine().Time().Frame() + 1);
  }
  engine::InputScript& Script() { return app_->Engine().Inputs().Script(); }
  void TapAt(engine::Vec2 point) {
    Script().Press(Now(), 1, point);
    Script().Release(Now(), 1, point);
    Frames(2);
  }
  void Tap(engine::GuiId control) {
    const auto point = app_->Engine().Interface().PointOn(Screens(), control);
    // A failed assertion leaves only this helper. The calling test goes on, with the failure
    // noted.
    ASSERT_TRUE(point) << "the control is covered or not shown";
    TapAt(*point);
  }
  void Type(const std::string& text) {
    Script().Type(Now(), text);
    Frames(2);
  }
  void Press(int key) {
    Script().Tap(Now(), key);
    Frames(2);
  }
  // Where a finger meets that character, as soon as the camera shows it.
  engine::Vec2 On(int character) {
    engine::Vec2 found{0};
    const engine::Display& screen = app_->Engine().Screen();
    // Tries points 10 pixels apart until one meets the character, and runs the app on between the
    // searches while none does.
    EXPECT_TRUE(app_->Until([&] {
      for (int y = 10; y < screen.Height(); y += 10)
        for (int x = 10; x < screen.Width(); x += 10)
          if (Scene().CharacterAt({x, y}) == character) {
            // The first hit lies at the character's edge, so the finger goes 15 pixels further in
            // along both axes. Taps count the height from the opposite side: a hit at {100, 200}
            // on a screen 720 high becomes {115, 505}.
            found = {x + 15, screen.Height() - y - 15};
            return true;
          }
      return false;
    })) << "the character is not on the stage";
    return found;
  }
  // The camera may still glide away from under the finger.
  void Choose(int character) {
    EXPECT_TRUE(app_->Until([&] {
      // Looks for the character anew at each attempt, and leaves it alone once it is selected.
      if (Scene().Selected() != character) TapAt(On(character));
      return Scene().Selected() == character;
    })) << "the character can't be chosen";
  }
  const std::string& Errors() { return app_->Get<login::ErrorLine>().ErrorText; }
  // Over whatever the field holds.
  void Fill(engine::GuiId field, const std::string& text) {
    using enum engine::InputEventKind;
    Tap(field);
    // Control stays down during the frames that `Press` runs, so the 'a' selects the whole text.
    // Its release is scripted ahead of Backspace, which then deletes the selection instead of
    // acting as a shortcut.
    Script().Add(Now(), {.Kind = KeyDown, .Code = engine::Key::LeftControl});
    Press('a');
    Script().Add(Now(), {.Kind = KeyUp, .Code = engine::Key::LeftControl});
    Press(engine::Key::Backspace);
    Type(text);
  }
  void LogIn(const std::string& user, const std::string& password) {
    Fill("id", user);
    Fill("pw", password);
    Press(engine::Key::Return);
  }
  // The name is the password too. This way leads over Tab and the button, while `LogIn` taps the
  // password field and ends with Return.
  void LogInPlain(const std::string& user) {
    Fill("id", user);
    Press(engine::Key::Tab);
    Type(user);
    Tap("login");
  }
  // They have come, and the darkness has gone.
  bool ReachCharacters(std::size_t count) {
    if (!app_->Reach(net::SessionState::CharacterSelection) ||
        !app_->Until([&] { return Scene().Characters().size() == count; }))
      return false;
    return SeeCharacters();
  }
  bool SeeCharacters() {
    // These frames let the fade begin before its length is counted from the current time.
    Frames(2);
    const engine::Clocks& time = app_->Engine().Time();
    const double shown = time.RealTime() + login::StageFade::InTime;
    return app_->Until([&] { return time.RealTime() > shown; });
  }
  // In the world: for whoever asks for pictures, also in the shapes of other devices.
  void ShowOnEveryScreen(const std::string& name) {
    SavePicture(name, app_->Engine().Screen().Read());
    if (!std::getenv("TORNVALE_PICTURES")) return;
    const struct {
      const char* Name;
      int Width, Height;
    } screens[] = {{"phone", 2340, 1080}, {"wide", 1920, 1080}, {"tablet", 1440, 1080}};
    for (const auto& [kind, width, height] : screens) {
      app_->Engine().Screen().Resize(width, height);
      Frames(20);
      SavePicture(name + "-" + kind, app_->Engine().Screen().Read());
    }
    // Back to the size that `Begin` has set, for the steps that follow.
    app_->Engine().Screen().Resize(1280, 720);
    Frames(4);
  }
  // On a small screen; for whoever asks for pictures, also on a phone and upright.
  void Photograph(const std::string& name, bool everyScreen = true) {
    SavePicture("start-" + name + "-small", app_->Engine().Screen().Read());
    if (!everyScreen || !std::getenv("TORNVALE_PICTURES")) return;
    const struct {
      const char* Name;
      int Width, Height;
    } screens[] = {{"phone", 2400, 1080}, {"upright", 1080, 2400}};
    for (const auto& [kind, width, height] : screens) {
      app_->Engine().Screen().Resize(width, height);
      Frames(2);
      SavePicture("start-" + name + "-" + kind, app_->Engine().Screen().Read());
    }
    app_->Engine().Screen().Resize(1280, 720);
    Frames(2);
  }

  int crowd_ = 0;     // creatures about in the world
  int monsters_ = 0;  // in each of their fields
  // Shared by the app and the server's clock, and atomic because a server with sockets reads it
  // from threads of its own.
  AppTester::SharedSeconds skipped_ = std::make_shared<std::atomic<double>>(0);
  sample::Scenario scenario_;
  const bool sockets_;
  // Declared before `app_` and so destroyed after it: the app's callbacks use the server.
  std::unique_ptr<RoadServer> server_;
  std::unique_ptr<AppTester> app_;
};

}  // namespace tests
