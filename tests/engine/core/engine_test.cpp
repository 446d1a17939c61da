/*
 * Runs whole engines, mostly with a small offscreen picture, and checks what a frame draws, calls
 * and counts. Components made for each test note their calls or draw plain colours, StepFrame or
 * Run moves the engine, and the picture is read back pixel by pixel. Input, focus and pause come
 * from scripts, so they fall into known frames.
 */
#include "engine/core/engine.h"

#include <SDL.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/counters.h"
#include "engine/core/main_queue.h"
#include "engine/core/scene.h"
#include "engine/graphics/bloom_effect.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/graphics/material.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/texture.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "engine/log/log.h"
#include "engine/phone/scripted_phone.h"
#include "engine/preferences/preferences.h"
#include "support/screen_test.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Twice as wide as Panel's square, so x = 50 shows the panel and x = 150 whatever lies behind it.
EngineSettings Small() {
  return {.width = 200,
          .height = 100,
          .Screen = ScreenKind::Offscreen,
          .Folder = std::filesystem::path(testing::TempDir()) / "engine-test"};
}

// A red half of the screen with a button in it.
struct Panel : Component {
  int Pressed = 0;
  void OnGui(Gui& gui) override {
    gui.Fill({0, 0, 100, 100}, {1, 0, 0, 1});
    Pressed += gui.HitButton("red", {0, 0, 100, 100});
  }
};

TEST(Engine, DrawsTheInterfaceAndHandsItTheFingers) {
  Engine engine(Small());
  Panel& panel = engine.Objects().Create("panel").Add<Panel>();
  std::optional<Picture> picture;
  panel.Start([&]() -> Routine {
    // At the end of the frame the interface has been drawn, so the panel is already in the
    // picture.
    co_await EndOfFrame();
    picture = engine.Screen().Read();
  });
  engine.StepFrame();
  ASSERT_TRUE(picture);
  EXPECT_EQ(tests::PixelAt(*picture, 50, 50), (tests::Pixel{255, 0, 0, 255}));
  EXPECT_EQ(tests::PixelAt(*picture, 150, 50), (tests::Pixel{0, 0, 0, 255}));

  // One frame has run, so these moments are still to come, and six more steps go past the last of
  // them. The second tap lies outside the button, which leaves one press.
  auto& script = engine.Inputs().Script();
  script.Press(ScriptMoment::Frame(3), 1, {50, 20});
  script.Release(ScriptMoment::Frame(3), 1, {50, 20});  // a tap shorter than a frame
  script.Press(ScriptMoment::Frame(5), 1, {150, 20});
  script.Release(ScriptMoment::Frame(6), 1, {150, 20});
  for (int i = 0; i < 6; ++i) engine.StepFrame();
  EXPECT_EQ(panel.Pressed, 1);
}

TEST(Engine, DrawsItsCamerasBelowTheInterface) {
  Engine engine(Small());
  engine.Objects().Create("panel").Add<Panel>();
  Camera& camera = engine.Objects().Create("camera").Add<Camera>();
  // The camera fills the screen with blue, and the panel must cover its left half.
  camera.Background = {0, 0, 1, 1};
  engine.StepFrame();
  EXPECT_EQ(tests::PixelAt(engine.Screen().Read(), 50, 50), (tests::Pixel{255, 0, 0, 255}));
  EXPECT_EQ(tests::PixelAt(engine.Screen().Read(), 150, 50), (tests::Pixel{0, 0, 255, 255}));
}

TEST(Engine, ThePhoneTellsTheTrueSizeOfTheScreen) {
  Engine engine(Small());
  EXPECT_EQ(engine.Phone().ScreenSize(), Vec2(200, 100));
  // Sizes go both ways: a change at the phone reaches the screen, and one at the screen reaches
  // the phone's safe area.
  engine.Phone().SetWindowSize(300, 80);
  EXPECT_EQ(engine.Screen().Width(), 300);
  engine.Screen().Resize(90, 120);
  EXPECT_EQ(engine.Phone().SafeArea(), (Rect{0, 0, 90, 120}));
}

TEST(Engine, LooksTheSameAfterALostDevice) {
  struct Sign : Component {
    void OnGui(Gui& gui) override {
      gui.Button("sign", {10, 10, 90, 30}, "Vale");
      gui.Draw(*Picture, {110, 10, 30, 30});
    }
    std::unique_ptr<Texture> Picture = Make();
    // Kept apart from the field, so that the test can make the texture again after the loss.
    static std::unique_ptr<Texture> Make() {
      return Texture::FromPicture({.width = 1, .height = 1, .Rgba = {0, 255, 0, 255}});
    }
  };
  Engine engine(Small());
  Sign& sign = engine.Objects().Create("sign").Add<Sign>();
  const auto paint = Material::Make("Tornvale/Lit");
  paint->Set("_Color", Color{1, 0.5f, 0.2f, 1});
  Object& square = engine.Objects().Create("square");
  square.SetPosition({0, 0, 3});
  square.Add<Renderer>(Mesh::Square(), *paint);
  // With bloom and several samples the comparison covers these as well as plain drawing.
  MainCamera()->Owner().Add<BloomEffect>();
  MainCamera()->Samples = 4;
  engine.StepFrame();
  const Picture before = engine.Screen().Read();

  SDL_Event lost{.type = SDL_RENDER_DEVICE_RESET};
  // SDL copies the event into its queue, where the next frame finds it.
  SDL_PushEvent(&lost);
  engine.StepFrame();
  // A texture made from a picture isn't brought back by the engine: it turns invalid, draws
  // nothing, and its owner has to make it again.
  EXPECT_FALSE(sign.Picture->StillValid());
  EXPECT_EQ(tests::PixelAt(engine.Screen().Read(), 120, 20), (tests::Pixel{0, 0, 0, 255}));
  sign.Picture = Sign::Make();
  engine.StepFrame();
  // Byte for byte, so text, material, bloom and camera must all have come back with no help from
  // the test.
  EXPECT_EQ(engine.Screen().Read().Rgba, before.Rgba);
}

TEST(Engine, GoesOnWhenAnInterfaceCallThrows) {
  struct Broken : Component {
    void OnGui(Gui&) override { throw std::invalid_argument("no such window"); }
  };
  Engine engine(Small());
  std::vector<std::string> logged;
  std::string stack;
  const auto hearing = ReceiveLog(LogThread::Logging, [&](const LogLine& line) {
    logged.push_back(line.Text);
    stack = line.Stack();
  });
  Object& object = engine.Objects().Create("object");
  object.Add<Broken>();
  // Added after the component that throws: its red square shows that the frame's other interface
  // calls still happen.
  object.Add<Panel>();
  engine.StepFrame();
  EXPECT_THAT(logged, ElementsAre("invalid_argument: no such window"));
  EXPECT_THAT(stack, testing::HasSubstr("Broken::OnGui"));
  EXPECT_EQ(tests::PixelAt(engine.Screen().Read(), 50, 50), (tests::Pixel{255, 0, 0, 255}));
  for (int frame = 0; frame < 10; ++frame) engine.StepFrame();
  // Eleven frames have run, yet only five lines were logged.
  EXPECT_EQ(logged.size(), 5u) << "the log isn't filled with it";
}

TEST(Engine, RunsAFrameInItsOrder) {
  // Static, as a local struct and lambdas without captures can't reach an ordinary local. It
  // outlives the test, hence the clearing.
  static std::vector<std::string> order;
  order.clear();
  struct Steps : Component {
    void OnStart() override { order.push_back("start"); }
    void OnFrame() override { order.push_back("frame"); }
    void OnLateStep() override { order.push_back("late"); }
    void OnGui(Gui& gui) override {
      // OnGui may also be called for input, so only the drawing call is noted.
      if (gui.Repainting()) order.push_back("gui");
    }
    void OnFocus(bool on) override { order.push_back(on ? "focus" : "no focus"); }
    void OnPaused(bool on) override { order.push_back(on ? "paused" : "goes on"); }
    void OnDestroyed() override { order.push_back("destroyed"); }
  };
  Engine engine(Small());
  engine.AddLoadHook("migration", [](Engine&) { order.push_back("migration"); });
  engine.AddLoadHook("boot", [](Engine&) { order.push_back("boot"); });
  Steps& steps = engine.Objects().Create("object").Add<Steps>();
  steps.Start([&]() -> Routine {
    // Started before the first frame, so it goes on in the second, after OnFrame and before
    // OnLateStep.
    co_await Frames(2);
    order.push_back("routine");
    co_await EndOfFrame();
    order.push_back("end");
    // Destroying only takes effect after this step of the routine, so "destroyed" comes last.
    steps.Owner().Destroy();
  });
  engine.StepFrame();
  // The exchange empties the list, so the next check sees the second frame alone.
  EXPECT_THAT(std::exchange(order, {}),
              ElementsAre("migration", "boot", "start", "frame", "late", "gui"));
  engine.OnMainThread().Post([&] { order.push_back("queue"); });
  engine.PhoneScript().Focus(false);
  engine.StepFrame();
  EXPECT_THAT(order, ElementsAre("queue", "no focus", "frame", "routine", "late", "gui", "end",
                                 "destroyed"));
}

TEST(Engine, RestsWhilePausedAndQuitsWithAStatus) {
  struct Player : Component {
    int Frames = 0, Background = 0, Quitting = 0;
    void OnFrame() override {
      if (++Frames != 3) return;
      // Set before the pause, because no frame comes while the engine rests. The third background
      // step ends the pause, and OnPaused then quits with 7.
      OwnEngine().Phone().SetStepTimer(
          [this] {
            OwnEngine().BackgroundStep();
            if (++Background == 3) OwnEngine().PhoneScript().Pause(false);
          },
          std::chrono::milliseconds(1));
      OwnEngine().PhoneScript().Pause(true);
    }
    void OnPaused(bool paused) override {
      if (!paused) OwnEngine().Phone().Quit(7);
    }
    void OnQuitting() override { ++Quitting; }
  };
  Engine engine(Small());
  Player& player = engine.Objects().Create("player").Add<Player>();
  // An exception from a posted call must not end Run.
  engine.OnMainThread().Post([] { throw std::runtime_error("posted"); });
  EXPECT_EQ(engine.Run(), 7);
  EXPECT_EQ(player.Frames, 3);
  EXPECT_EQ(player.Background, 3);
  EXPECT_EQ(player.Quitting, 1);
  // Background steps don't count as frames.
  EXPECT_EQ(engine.Time().Frame(), 3);
  EXPECT_FALSE(engine.StepFrame());
}

TEST(Engine, CountsWhatItDoes) {
  static Counter drawn("test things drawn", Counter::Kind::EachFrame);
  struct Drawing : Component {
    void OnFrame() override { drawn.Add(5); }
  };
  Engine engine({.Screen = ScreenKind::None});
  engine.Objects().Create("a").Add<Drawing>();
  engine.Objects().Create("b").Add<Drawing>();
  engine.StepFrame();
  // Both components add 5 within the frame, so the reading is their sum.
  EXPECT_EQ(Counters::Read("test things drawn"), 10);
  EXPECT_EQ(Counters::Read("objects"), 2);
  // Without a reading the answer is nullopt, not 0.
  EXPECT_EQ(Counters::Read("input to handler seconds"), std::nullopt);
  EXPECT_EQ(Counters::Read("no such counter"), std::nullopt);
}

}  // namespace
}  // namespace engine
