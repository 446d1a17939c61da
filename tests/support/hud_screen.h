/*
 * Runs the interface in an engine of its own and gives tests fingers, time and pictures. The
 * constructor loads the data and draws two frames, so a test begins with a finished screen. Input
 * is written into the engine's script for the coming frame and takes effect when Frames runs,
 * which is also what moves the clock.
 */
#pragma once

#include <chrono>
#include <cmath>
#include <gtest/gtest.h>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "sample/server/entry/accounts.h"
#include "support/sample_game.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"

namespace tests {

// The game's interface without a world behind it, over a character of the practice server.
class HudScreen : public testing::Test {
 protected:
  HudScreen() {
    data_.BeginLoad(gamedata::TextLanguage::English);
    WaitForData();
    // Hands out the address of Own, so a test changes the character by writing to Own.
    hud_.OwnCharacter = [this] { return &Own; };
    Frames(2);
  }

  void WaitForData() {
    // Ticks before it looks, so that a load just asked for can begin. It has no time limit.
    do {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      data_.Tick();
    } while (data_.State() == gamedata::StoreState::Loading || data_.IsReloading());
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) {
      // The clock moves first, so the frame already sees the new time.
      now_ += FrameTime;
      engine_.StepFrame();
    }
  }
  // Rounds up to whole frames: 0.12 s takes three of them, which is 0.15 s.
  void Pass(double seconds) { Frames(static_cast<int>(std::ceil(seconds / FrameTime))); }
  void Settle() {  // until nothing slides or fades any more
    Pass(0.3);
    Frames(2);
  }
  // The coming frame, since the present one has already read its input.
  engine::ScriptMoment Now() { return engine::ScriptMoment::Frame(engine_.Time().Frame() + 1); }
  engine::InputScript& Script() { return engine_.Inputs().Script(); }
  // In pixels from the lower left corner, as fingers have them.
  engine::Vec2 On(engine::GuiId control, engine::GuiId window = {}) {
    const auto point = engine_.Interface().PointOn(hud_, control.In(window));
    EXPECT_TRUE(point) << "the control is covered or not shown";
    return point.value_or(engine::Vec2(0));
  }
  void Tap(engine::Vec2 point) {
    // Both fall into the same frame, the shortest touch there is.
    Script().Press(Now(), 1, point);
    Script().Release(Now(), 1, point);
    Frames(2);
  }
  // Goes by way of the middle, in frames of their own, so that it counts as a movement. The finger
  // stays down until LetGo is called with the same number.
  void Pull(engine::Vec2 from, engine::Vec2 to, int finger = 1) {
    Script().Press(Now(), finger, from);
    Frames(1);
    Script().Move(Now(), finger, (from + to) / 2.0f);
    Frames(1);
    Script().Move(Now(), finger, to);
    Frames(2);
  }
  void LetGo(engine::Vec2 at, int finger = 1) {
    Script().Release(Now(), finger, at);
    Frames(2);
  }
  // With TORNVALE_EVERY_SCREEN set also on the shapes of other phones and in other scripts.
  void Photograph(const std::string& name) {
    SavePicture("window-" + name, engine_.Screen().Read());
    if (!std::getenv("TORNVALE_EVERY_SCREEN")) return;
    const struct {
      const char* Name;
      int Width, Height;
      gamedata::TextLanguage Language;
    } looks[] = {{"wide", 1600, 900, gamedata::TextLanguage::English},
                 {"tablet", 1440, 1080, gamedata::TextLanguage::English},
                 {"german", 1600, 738, gamedata::TextLanguage::German},
                 {"arabic", 1600, 738, gamedata::TextLanguage::Arabic},
                 {"chinese", 1600, 738, gamedata::TextLanguage::Chinese}};
    for (const auto& look : looks) {
      engine_.Screen().Resize(look.Width, look.Height);
      data_.ChangeLanguage(look.Language);
      // The texts of the new language must be there before the frames that lay them out, or the
      // picture would show the old ones.
      WaitForData();
      Frames(3);
      SavePicture("window-" + name + "-" + look.Name, engine_.Screen().Read());
    }
    // Back to the first shape and language, so that the test can go on after a picture.
    engine_.Screen().Resize(1600, 738);
    data_.ChangeLanguage(gamedata::TextLanguage::English);
    WaitForData();
    Frames(2);
  }

  // The clock goes by frames: nobody waits for real seconds.
  static constexpr double FrameTime = 0.05;
  // The order of these members matters: the engine reads now_ and the folder, the data uses the
  // engine's texts, and the hud needs both. They are destroyed the other way round.
  double now_ = 0;
  TemporaryFolder folder_;
  engine::Engine engine_{{.width = 1600,
                          .height = 738,
                          .Screen = engine::ScreenKind::WhenRead,
                          .Folder = folder_ / "user",
                          .Clock = [this] { return now_; }}};
  gamedata::GameDataContext data_{
      {.Places = [] { return gamedata::GamePlaces{.Candidates = {SampleGame()}}; }},
      engine_.Texts()};
  // A copy, so changes made by a test stay with that test.
  net::OwnCharacterState Own = sample::SampleAccounts()[0].Characters[0].State;
  hud::GameHud& hud_ = engine_.Objects().Create("Hud").Add<hud::GameHud>(data_);
};

}  // namespace tests
