/*
 * Checks how raw input becomes the touches, mouse state, keys and interface events of a frame.
 * Events come from a script or directly through Take, and BeginFrame turns what is due into the
 * state that the tests read. Frame starts the next frame and writes its touches as text, and Heard
 * does the same for interface events, so whole frames can be compared at a glance. Touches count y
 * from the lower edge of the 1000 by 500 screen, interface events from the upper one.
 */
#include "engine/input/input.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <string>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Kind = InputEventKind;
using When = ScriptMoment;

class InputTest : public testing::Test {
 protected:
  InputTest() { input_.SetScreenSize({1000, 500}); }

  // The touches of one frame, such as "1 Began 10,20".
  std::vector<std::string> Frame() {
    // Time stays at 0, so scripts used with this helper must go by frame number.
    input_.BeginFrame(frame_++, 0);
    std::vector<std::string> touches;
    for (const Touch& touch : input_.Touches()) {
      // Indexed by the number of the phase, so the order must follow the enumeration.
      static constexpr const char* phases[] = {"Began", "Moved", "Stationary", "Ended",
                                               "Cancelled"};
      touches.push_back(std::to_string(touch.Finger) + " " + phases[int(touch.Phase)] + " " +
                        At(touch.Point));
    }
    return touches;
  }

  // What the interface heard, such as "Press 1 10,480".
  std::vector<std::string> Heard() const {
    // Indexed by the number of the event kind in the same way; the empty names stand for kinds
    // these tests don't expect.
    static constexpr const char* kinds[] = {"",     "",      "Press",   "Drag",  "Release",
                                            "Move", "Wheel", "KeyDown", "KeyUp", ""};
    std::vector<std::string> heard;
    for (const GuiEvent& event : input_.GuiEvents()) {
      std::string text = kinds[int(event.Kind)];
      if (event.Cancelled) text += " cancelled";
      // Keys are written by their code or character, everything else as finger, dot, button and
      // point. Finger 0 is the mouse, and touches count from 1.
      if (event.Key || event.Character)
        text += " " + std::to_string(event.Key ? event.Key : int(event.Character));
      else
        text += " " + std::to_string(event.Finger) + "." + std::to_string(event.Button) + " " +
                At(event.Point);
      heard.push_back(text);
    }
    return heard;
  }

  static std::string At(Vec2 point) {
    return std::to_string(int(point.x)) + "," + std::to_string(int(point.y));
  }

  Input input_;
  std::int64_t frame_ = 0;
};

TEST_F(InputTest, TapShorterThanAFrameTakesTwo) {
  // A touch shows one phase per frame, so a tap within a single frame must put off its end to the
  // next. The interface hears the whole tap at once. The second press reuses script finger 0 but
  // gets a new number.
  input_.Script().Press(When::Frame(0), 0, {10, 20});
  input_.Script().Move(When::Frame(0), 0, {15, 20});
  input_.Script().Release(When::Frame(0), 0, {16, 20});
  input_.Script().Press(When::Frame(0), 0, {30, 20});
  EXPECT_THAT(Frame(), ElementsAre("1 Began 10,20", "2 Began 30,20"));
  EXPECT_THAT(Heard(), ElementsAre("Press 1.0 10,480", "Drag 1.0 15,480", "Release 1.0 16,480",
                                   "Press 2.0 30,480"));
  EXPECT_THAT(Frame(), ElementsAre("1 Ended 16,20", "2 Stationary 30,20"));
  EXPECT_THAT(Frame(), ElementsAre("2 Stationary 30,20"));
}

TEST_F(InputTest, TwoThumbsDragOnTheirOwn) {
  // Two steps from frame 1 on: at 0 in frame 1, at 10 in frame 2, and released at 20 in frame 3.
  input_.Script().Drag(When::Frame(1), 0, {0, 0}, {20, 0}, 2);
  input_.Script().Press(When::Frame(2), 5, {900, 100});
  input_.Script().Release(When::Frame(4), 5, {900, 100});
  EXPECT_THAT(Frame(), IsEmpty());
  EXPECT_THAT(Frame(), ElementsAre("1 Began 0,0"));
  EXPECT_THAT(Frame(), ElementsAre("1 Moved 10,0", "2 Began 900,100"));
  // Movement is what the touch covered since the frame before.
  EXPECT_EQ(input_.Touches()[0].Movement, Vec2(10, 0));
  EXPECT_THAT(Frame(), ElementsAre("1 Ended 20,0", "2 Stationary 900,100"));
  EXPECT_THAT(Frame(), ElementsAre("2 Ended 900,100"));
  EXPECT_THAT(Frame(), IsEmpty());
  EXPECT_TRUE(input_.Script().Done());
}

TEST_F(InputTest, LostFocusCancelsAndReleasesAll) {
  input_.Script().Press(When::Frame(0), 0, {10, 20});
  input_.Script().Add(When::Frame(0), {.Kind = Kind::KeyDown, .Code = 'w'});
  input_.Script().Add(When::Frame(0), {.Kind = Kind::MouseDown, .Code = 1});
  Frame();
  input_.LoseFocus();
  // The real release arrives after the focus was lost, and the key must not go up a second time.
  input_.Take(InputEvent{.Kind = Kind::KeyUp, .Code = 'w'});
  EXPECT_THAT(Frame(), ElementsAre("1 Cancelled 10,20"));
  // Finger and mouse button end as cancelled. The button is released at the finger's point because
  // the first finger also moves the pointer.
  EXPECT_THAT(Heard(), ElementsAre("Release cancelled 1.0 10,480", "Release cancelled 0.1 10,480",
                                   "KeyUp 119"));
  EXPECT_FALSE(input_.IsHeld('w'));
  EXPECT_TRUE(input_.WentUp('w'));
  EXPECT_TRUE(input_.Pointer().WentUp[1]);
  EXPECT_THAT(Frame(), IsEmpty());
}

TEST_F(InputTest, MouseEdgesOfOneFrame) {
  // Scripted events of a frame are heard after those given through Take, although the script was
  // filled first.
  input_.Script().Click(When::Frame(0), {100, 50}, 1);
  input_.Take(InputEvent{.Kind = Kind::MouseMove, .Point = {60, 10}});
  // The two moves reach the interface as one, at the later point.
  input_.Take(InputEvent{.Kind = Kind::MouseMove, .Point = {80, 30}});
  input_.Take(InputEvent{.Kind = Kind::Wheel, .Delta = Vec2{0, 2}});
  Frame();
  const Mouse& mouse = input_.Pointer();
  EXPECT_TRUE(mouse.WentDown[1] && mouse.WentUp[1] && !mouse.Held[1]);
  // The pointer went from 0, 0 to 100, 50 in total, and the axes carry 0.05 of that: 5 and 2.5.
  EXPECT_EQ(mouse.Axes, Vec2(5, 2.5));
  // Two wheel steps read as 0.2 here, while the interface gets -3 for each, so -6.
  EXPECT_FLOAT_EQ(mouse.Wheel, 0.2f);
  EXPECT_THAT(Heard(), ElementsAre("Move 0.0 80,470", "Wheel 0.0 80,470", "Move 0.0 100,450",
                                   "Press 0.1 100,450", "Release 0.1 100,450"));
  EXPECT_EQ(input_.GuiEvents()[1].Delta, Vec2(0, -6));
  // A movement given with the event is used as it stands; without one it is worked out from the
  // points. The zero lets the pointer jump without moving the axes.
  input_.Take(InputEvent{.Kind = Kind::MouseMove, .Point = {900, 400}, .Delta = Vec2(0)});
  Frame();
  EXPECT_TRUE(mouse.WentDown.none() && mouse.WentUp.none());
  EXPECT_EQ(mouse.Axes, Vec2(0));  // the pointer came in from outside the window
}

TEST_F(InputTest, FirstFingerActsAsTheLeftButton) {
  // One step: pressed in the first frame and released at the end point in the second.
  input_.Script().Drag(When::Frame(0), 0, {100, 50}, {140, 50}, 1);
  Frame();
  const Mouse& mouse = input_.Pointer();
  EXPECT_TRUE(mouse.WentDown[0] && mouse.Held[0]);
  EXPECT_EQ(mouse.Point, Vec2(100, 50));
  Frame();
  EXPECT_TRUE(mouse.WentUp[0] && !mouse.Held[0]);
  // The finger moved by 40, but a touch moves only the point and leaves the axes alone.
  EXPECT_EQ(mouse.Axes, Vec2(0));
  EXPECT_EQ(mouse.Point, Vec2(140, 50));
  Frame();
  EXPECT_FALSE(mouse.WentUp[0]);
}

TEST_F(InputTest, ReadsTheSystemsEvents) {
  SDL_Event event{};
  event.type = SDL_FINGERDOWN;
  event.tfinger.touchId = 3;
  event.tfinger.fingerId = 7;
  // SDL gives fingers as fractions from the upper left: 0.25 * 1000 = 250, and 0.1 * 500 = 50 from
  // the top is 450 from below.
  event.tfinger.x = 0.25f;
  event.tfinger.y = 0.1f;
  input_.Take(event);
  // Taking the copies as well would count one press twice, so a single touch and a single
  // interface event must remain.
  event.tfinger.touchId = SDL_MOUSE_TOUCHID;  // the system's copy of a mouse click
  input_.Take(event);
  event = {};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.which = SDL_TOUCH_MOUSEID;  // and of a touch
  event.button.button = SDL_BUTTON_LEFT;
  input_.Take(event);
  EXPECT_THAT(Frame(), ElementsAre("1 Began 250,450"));
  EXPECT_EQ(input_.GuiEvents().size(), 1u);

  // The code follows the symbol, or the place of the key if the layout gives a letter outside
  // ASCII. Both ends of the keypad digits are listed because SDL numbers KP_0 after KP_9, while
  // here it comes first.
  const struct {
    SDL_Scancode Place;
    SDL_Keycode Symbol;
    int Code;
  } keys[] = {{SDL_SCANCODE_A, 'a', 'a'},
              {SDL_SCANCODE_A, 0x444, 'a'},  // a Cyrillic layout
              {SDL_SCANCODE_AC_BACK, SDLK_AC_BACK, Key::Escape},
              {SDL_SCANCODE_F12, SDLK_F12, 293},
              {SDL_SCANCODE_KP_0, SDLK_KP_0, 256},
              {SDL_SCANCODE_KP_9, SDLK_KP_9, 265},
              {SDL_SCANCODE_DELETE, SDLK_DELETE, 127},
              {SDL_SCANCODE_PRINTSCREEN, SDLK_PRINTSCREEN, 316}};
  for (const auto& key : keys) {
    event = {};
    event.type = SDL_KEYDOWN;
    event.key.keysym.scancode = key.Place;
    event.key.keysym.sym = key.Symbol;
    input_.Take(event);
    // Down and up fall into the same frame, so both edges must be reported although the key is no
    // longer held.
    event.type = SDL_KEYUP;
    input_.Take(event);
    Frame();
    EXPECT_TRUE(input_.WentDown(key.Code) && input_.WentUp(key.Code)) << key.Code;
    EXPECT_FALSE(input_.IsHeld(key.Code));
  }
}

TEST_F(InputTest, ScriptsGoByTimeToo) {
  // Added in the wrong order on purpose; they must be played by time.
  input_.Script().Tap(When::Time(1.5), 'b');
  input_.Script().Tap(When::Time(0.5), 'a');
  input_.BeginFrame(0, 0.4);
  EXPECT_THAT(Heard(), IsEmpty());
  // The frame jumps past both moments, so both taps are due and arrive together, the earlier one
  // first.
  input_.BeginFrame(1, 2);
  EXPECT_THAT(Heard(), ElementsAre("KeyDown 97", "KeyUp 97", "KeyDown 98", "KeyUp 98"));
}

}  // namespace
}  // namespace engine
