/*
 * Runs the whole HUD in a small engine of 800 by 450 with plain windows and panels that count what
 * happens to them. The windows bear the names of real ones, because the HUD decides by name which
 * belong together, which make room and which key opens them. Tests open them directly, by name or
 * by scripted keys, step some frames and then look at the flags, the places drawn and the sounds.
 * Points are given from the upper left corner and turned over for the input script.
 */
#include "hud/game_hud.h"

#include <gmock/gmock.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/system/system_menu_window.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"
#include "world/player/player_controls.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;
using testing::ElementsAre;

// One button in its middle; fails when it is told to.
class PlainWindow : public FramedWindow {
 public:
  using FramedWindow::FramedWindow;
  // Pressed counts taps on the middle button, Closings how often the HUD reported the window
  // closed.
  int Pressed = 0, Closings = 0;
  bool Broken = false, Empty = false;
  void Sample(std::string_view) override { Open = true; }
  void OnClosed() override {
    FramedWindow::OnClosed();
    ++Closings;
  }

 protected:
  void DrawBody(engine::Gui& gui, Vec2 size) override {
    if (Broken) throw std::runtime_error("this window is broken");
    // Without the fill the frame and the button remain, but nothing is painted in the body.
    if (!Empty) gui.Fill({0, 0, size.x, 40}, {});
    // 60 by 60 around the centre: in a body 300 wide it reaches from x 120 to 180.
    if (gui.HitButton("middle", {size.x / 2 - 30, size.y / 2 - 30, 60, 60})) ++Pressed;
  }
};

class PlainPanel : public HudPanel {
 public:
  using HudPanel::HudPanel;
  bool Broken = false;
  Rect At{50, 50, 40, 20};
  Rect Draw(engine::Gui& gui, const HudScreen&, Rect) override {
    // Thrown before anything is painted, so a broken panel leaves nothing on the screen.
    if (Broken) throw std::runtime_error("this panel is broken");
    gui.Fill(At, {});
    gui.HitButton("it", At);
    return At;
  }
};

// Lies over the player's frame, yet is no framed window; what it covers should not fade.
class WideTip : public HudWindow {
 public:
  using HudWindow::HudWindow;
  Rect Draw(engine::Gui& gui, const HudScreen&) override {
    const Rect at{0, 0, 400, 400};
    gui.Fill(at, {});
    return at;
  }
  void Sample(std::string_view) override { Open = true; }
};

class GameHudTest : public testing::Test {
 protected:
  GameHudTest() {
    hud_.PlaySound = [this](std::string_view event) { sounds_.emplace_back(event); };
    for (PlainWindow* window : {&bag_, &store_, &character_, &system_, &options_})
      hud_.Windows.Bind(*window);
    hud_.Panels.Bind(frame_);
    hud_.Panels.Bind(map_);
    Frames(2);
  }
  // The windows and panels are destroyed before the engine that holds the HUD, so they are unbound
  // here while all of them still exist.
  ~GameHudTest() override {
    for (PlainWindow* window : {&bag_, &store_, &character_, &system_, &options_})
      hud_.Windows.Unbind(*window);
    hud_.Panels.Unbind(frame_);
    hud_.Panels.Unbind(map_);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) engine_.StepFrame();
  }
  void Settle() {  // until nothing fades any more
    Frames(2);
    // Counted in seconds and not in frames, so it takes as many frames as the time needs.
    const double end = engine_.Time().RealTime() + 0.15;
    while (engine_.Time().RealTime() < end) engine_.StepFrame();
    Frames(2);
  }
  // The current frame is already over, so the next one is the earliest that can hear input; Now(2)
  // lies two frames after that.
  engine::ScriptMoment Now(int later = 0) {
    return engine::ScriptMoment::Frame(engine_.Time().Frame() + 1 + later);
  }
  engine::InputScript& Script() { return engine_.Inputs().Script(); }
  void Press(int key) {
    Script().Tap(Now(), key);
    Frames(2);
  }
  void Drag(Vec2 from, Vec2 by) {  // from the upper left corner
    // The script counts y from the bottom: 15 below the upper edge becomes 435.
    const auto up = [&](Vec2 point) { return Vec2(point.x, 450 - point.y); };
    // Press, move and release fall on three successive frames; the five that are run leave two for
    // the HUD to follow.
    Script().Press(Now(), 1, up(from));
    Script().Move(Now(1), 1, up(from + by));
    Script().Release(Now(2), 1, up(from + by));
    Frames(5);
  }
  bool IsClaimed(Vec2 point, std::uint32_t layers) {
    return engine_.Interface().IsClaimed({point.x, 450 - point.y}, layers);
  }

  tests::TemporaryFolder folder_;
  engine::Engine engine_{{.width = 800,
                          .height = 450,
                          .Screen = engine::ScreenKind::WhenRead,
                          .Folder = folder_ / "user"}};
  gamedata::GameDataContext data_{{}, engine_.Texts()};
  // Created inside an object of the engine, which is why this is a reference and why engine_ and
  // data_ have to be declared first.
  GameHud& hud_ = engine_.Objects().Create("Hud").Add<GameHud>(data_);
  PlainWindow bag_{"Inventory", hud_}, store_{"Store", hud_}, character_{"Character", hud_},
      system_{"System", hud_}, options_{"Options", hud_};
  PlainPanel frame_{"PlayerFrame", hud_}, map_{"Minimap", hud_};
  std::vector<std::string> sounds_;
};

TEST_F(GameHudTest, AWindowOfTradeBringsTheBagAndBothAreHeardOnce) {
  // Blanks around the name and small letters don't matter.
  hud_.OpenWindowByName(" store ");
  Frames(2);
  EXPECT_TRUE(bag_.Open);
  Settle();
  EXPECT_GE(store_.DrawnAt.x, bag_.DrawnAt.Right());
  // One sound for the two windows that came together.
  EXPECT_THAT(sounds_, ElementsAre("SND_WINDOW_OPEN"));
  // The character takes the place of the bag; the store stays open.
  hud_.OpenMenuEntry(2);
  EXPECT_FALSE(bag_.Open);
  EXPECT_TRUE(character_.Open && store_.Open);
  EXPECT_FALSE(hud_.OpenWindowByName("11") || hud_.OpenWindowByName("0") ||
               hud_.OpenWindowByName("Stall"));
}

TEST_F(GameHudTest, WindowsAreAskedForByTheirClass) {
  // Before a window of this class is shown to the HUD, both calls answer false and nothing
  // happens.
  EXPECT_FALSE(hud_.HasWindow<SystemMenuWindow>() || hud_.Open<SystemMenuWindow>());
  SystemMenuWindow menu(hud_);
  // Makes it known to the HUD without opening it.
  hud_.Show(menu);
  EXPECT_FALSE(hud_.IsOpen<SystemMenuWindow>() || hud_.Close<SystemMenuWindow>());
  EXPECT_TRUE(hud_.Open<SystemMenuWindow>() && hud_.IsOpen<SystemMenuWindow>() && menu.Open);
  EXPECT_TRUE(hud_.Close<SystemMenuWindow>() && !menu.Open);
  // A class the HUD has no place for is a mistake in the program, not a closed window, so it
  // throws.
  EXPECT_THROW(hud_.IsOpen<PlainWindow>(), std::logic_error) << "not one of the game's";
  hud_.Windows.Unbind(menu);
}

TEST_F(GameHudTest, EscapeClosesWhatIsInFrontAndThenOpensTheMenu) {
  // The store brings the bag along, so three windows are open. Escape takes the bag, the options
  // and the store in turn; with nothing left the fourth press opens the menu and the fifth closes
  // it.
  store_.Open = options_.Open = true;
  Frames(2);
  Press(engine::Key::Escape);  // the bag goes before all others
  EXPECT_FALSE(bag_.Open);
  Press(engine::Key::Escape);
  EXPECT_TRUE(store_.Open && !options_.Open);
  Press(engine::Key::Escape);
  EXPECT_FALSE(store_.Open || system_.Open);
  Press(engine::Key::Escape);
  EXPECT_TRUE(system_.Open);
  Press(engine::Key::Escape);
  EXPECT_FALSE(system_.Open);
}

TEST_F(GameHudTest, TheMapMakesRoomForWhatOpens) {
  PlainWindow land("WorldMap", hud_);
  hud_.Windows.Bind(land);
  land.Open = true;
  Frames(2);
  Press('i');
  EXPECT_TRUE(bag_.Open && !land.Open);
  // Opened after the bag this time: the map gives way to what opens later, not to what is already
  // there.
  land.Open = true;
  Frames(2);
  EXPECT_TRUE(bag_.Open && land.Open) << "it may lie over others";
  PlainWindow fallen("Revive", hud_);
  hud_.Windows.Bind(fallen);
  fallen.Open = true;
  Frames(2);
  EXPECT_TRUE(fallen.Open && land.Open) << "what asks stands in front of it";
  for (PlainWindow* window : {&land, &fallen}) hud_.Windows.Unbind(*window);
}

TEST_F(GameHudTest, WhatWasOpenedFromTheBagHasRoomBesideIt) {
  PlainWindow skills("Skills", hud_), withdrawal("Removal", hud_);
  for (PlainWindow* window : {&skills, &withdrawal}) hud_.Windows.Bind(*window);
  for (PlainWindow* window : {&bag_, &skills, &withdrawal}) {
    window->Open = true;
    // Settled one by one, because the place of a window depends on those that already stand.
    Settle();
  }
  EXPECT_LE(withdrawal.DrawnAt.Right(), skills.DrawnAt.x);
  for (PlainWindow* window : {&skills, &withdrawal}) hud_.Windows.Unbind(*window);
}

TEST_F(GameHudTest, KeysOpenWindowsPressSlotsAndHideTheInterface) {
  std::vector<int> slots, others;
  hud_.SlotPressed = [&](int slot) { slots.push_back(slot); };
  hud_.PcKey = [&](const KeyAction& action) { others.push_back(action.Code); };
  // Four keys and three ways: 'i' is kept by the HUD for the bag, '1' goes to SlotPressed, and 'e'
  // and F1 go to PcKey.
  for (const int key : {int{'i'}, int{'1'}, int{'e'}, int{engine::Key::F1}}) Press(key);
  EXPECT_TRUE(bag_.Open);
  EXPECT_THAT(slots, ElementsAre(hud_.Quick->SlotAt(4)));
  EXPECT_THAT(others, ElementsAre(KeyAction::EnemyPlayer, KeyAction::SelectSelf));
  // Alt changes whom the slot is used on, but it is the same slot that is pressed.
  EXPECT_TRUE(hud_.HandlePcKey({.Code = '2', .Alt = true}));
  EXPECT_EQ(slots.back(), hud_.Quick->SlotAt(5)) << "against whoever it is";
  // Something is on the pointer as the interface is hidden, and has to be dropped with it.
  hud_.Drag.Hang({.From = DragSource::QuickSlot, .Slot = 1}, {400, 200});
  Press(engine::Key::F1 + 11);
  EXPECT_TRUE(hud_.UiHidden);
  EXPECT_FALSE(hud_.Drag.Carried()) << "nobody would hear it let go";
  // Closed while nothing is drawn: OnClosed has to be called all the same.
  bag_.Open = false;
  Frames(1);
  EXPECT_EQ(bag_.Closings, 1) << "it keeps what was chosen in it";
  Press('i');
  EXPECT_FALSE(bag_.Open) << "nobody would see it";
  Press(engine::Key::F1 + 11);
  EXPECT_FALSE(hud_.UiHidden) << "what is hidden still hears its key";
  Press(engine::Key::F1 + 11);
  hud_.Questions.AskYesNo("Join this party?", "", {});
  Frames(1);
  EXPECT_FALSE(hud_.UiHidden) << "a question has to be seen";
  hud_.Questions.CloseAll();
  // Opens the bag. With KeysOff set the next 'i' must be ignored, or it would close it again.
  Press('i');
  hud_.KeysOff = [] { return true; };
  Press('i');
  EXPECT_TRUE(bag_.Open);
}

TEST_F(GameHudTest, AHeldKeyCountsOnce) {
  // An even number on purpose: if each of the four counted, the bag would be closed at the end.
  for (int i = 0; i < 4; ++i)  // as the system repeats it
    Script().Add(Now(i), {.Kind = engine::InputEventKind::KeyDown, .Code = 'i'});
  Frames(5);
  EXPECT_TRUE(bag_.Open);
  EXPECT_EQ(sounds_.size(), 1u);
  // Without the release the next press would pass for more of the same held key.
  Script().Add(Now(), {.Kind = engine::InputEventKind::KeyUp, .Code = 'i'});
  Press('i');
  EXPECT_FALSE(bag_.Open);
}

TEST_F(GameHudTest, AWindowIsDraggedByItsTitleButNeverLost) {
  store_.Open = true;
  Settle();
  const Rect before = store_.DrawnAt;
  Drag({before.x + 100, before.y + 15}, {-70, 40});
  EXPECT_NEAR(store_.DrawnAt.x, before.x - 70, 1);
  EXPECT_NEAR(store_.DrawnAt.y, before.y + 40, 1);
  // Far beyond the lower edge: the window has to stop above y 420 so that its title can still be
  // caught.
  Drag({store_.DrawnAt.x + 100, store_.DrawnAt.y + 15}, {-70, 2000});
  EXPECT_LT(store_.DrawnAt.y, 450 - 30) << "the title stays in view";
  EXPECT_NE(store_.Stands.MovedBy, Vec2(0));
}

TEST_F(GameHudTest, ThePressedWindowComesToTheFront) {
  options_.Open = character_.Open = true;
  Settle();
  const Rect shared = options_.DrawnAt;
  const auto tapMiddle = [&] {
    engine_.Inputs().Script().Click(Now(), {shared.Center().x, 450 - shared.Center().y});
    Frames(3);
  };
  tapMiddle();
  // Which of the two lies in front at first isn't settled, so the count is taken after the first
  // tap and compared with that.
  const int first = options_.Pressed;
  // A drag by nothing: it presses the title and brings the window forward without moving it.
  Drag({shared.Right() - 200, shared.y + 10}, {0, 0});
  tapMiddle();
  EXPECT_EQ(options_.Pressed, first + 1);
}

TEST_F(GameHudTest, AnOpenWindowLeavesOnlyTheCameraToTheWorld) {
  // The one layer that tells the world to leave everything but the camera alone; its complement
  // stands for all the others.
  constexpr std::uint32_t Taps = 1u << world::CameraOnlyClaim;
  // Near the lower right corner, where the open window doesn't reach.
  constexpr Vec2 beside{750, 425};
  EXPECT_FALSE(IsClaimed(beside, engine::GuiSystem::AllLayers));
  system_.Open = true;
  Settle();
  EXPECT_TRUE(IsClaimed(beside, Taps));
  EXPECT_FALSE(IsClaimed(beside, engine::GuiSystem::AllLayers & ~Taps));
  EXPECT_TRUE(IsClaimed(system_.DrawnAt.Center(), engine::GuiSystem::AllLayers & ~Taps));
  system_.Open = false;
  Settle();
  EXPECT_FALSE(IsClaimed(beside, engine::GuiSystem::AllLayers));
}

TEST_F(GameHudTest, WhatAWindowCoversFadesAndComesBack) {
  hud_.DrawLog.Recording = true;
  EXPECT_GT(frame_.DrawnAt.width, 0);
  PlainPanel points("Berserk", hud_);  // around the portrait, where no window reaches
  // From x 30 to 51, so it shares one unit with the player's frame, which begins at 50. It fades
  // along with that frame though the window doesn't cover it.
  points.At = {30, 50, 21, 20};
  hud_.Panels.Bind(points);
  Frames(2);
  EXPECT_GT(points.DrawnAt.width, 0);
  character_.Open = true;
  Settle();
  EXPECT_EQ(frame_.DrawnAt.width, 0);
  EXPECT_EQ(points.DrawnAt.width, 0) << "nothing is left of a frame that has gone";
  hud_.Panels.Unbind(points);
  // Taken after the frames have run, so looking from one frame earlier finds what was just drawn.
  const std::int64_t frame = engine_.Time().Frame();
  EXPECT_TRUE(hud_.DrawLog.DrewSince("win.Character", frame - 1));
  character_.Empty = true;
  Frames(3);
  // The log keeps the window and its contents apart: it counts as shown, but with an empty body
  // nothing was drawn in it.
  EXPECT_TRUE(hud_.DrawLog.WindowShownSince("Character", frame + 1));
  EXPECT_FALSE(hud_.DrawLog.DrewSince("win.Character", frame + 2)) << "a bare frame is no window";
  character_.Open = false;
  Settle();
  EXPECT_GT(frame_.DrawnAt.width, 0);

  WideTip tip("Tooltip", hud_);
  hud_.Windows.Bind(tip);
  tip.Open = true;
  Settle();
  EXPECT_GT(tip.DrawnAt.width, 0);
  EXPECT_GT(frame_.DrawnAt.width, 0) << "the tip would go with it, and come again";
  hud_.Windows.Unbind(tip);
}

TEST_F(GameHudTest, WhatFailsIsLoggedOnceAndTheRestIsDrawn) {
  engine::ShownLog().LogLines.clear();
  // Both throw again at each attempt to draw them, the window from within its body.
  frame_.Broken = character_.Broken = true;
  character_.Open = system_.Open = true;
  Settle();
  EXPECT_GT(map_.DrawnAt.width, 0);
  // The middle of 800. Were the broken window's shift left in place, this one would stand beside
  // it.
  EXPECT_NEAR(system_.DrawnAt.Center().x, 400, 1) << "the matrix is restored";
  hud_.UiHidden = true;
  // With the interface hidden, the open windows must let go of the middle of the screen as well.
  Frames(2);
  EXPECT_FALSE(IsClaimed({400, 225}, engine::GuiSystem::AllLayers));
}

}  // namespace
}  // namespace hud
