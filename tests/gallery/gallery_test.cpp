/*
 * Plays scripted fingers, a mouse and a keyboard against the gallery in a running engine and
 * checks what it recorded. A test finds a control's place with On, schedules input for coming
 * frames with Soon, and then steps the engine with Frames, as nothing scheduled happens before
 * that. Some tests also save the screen as a picture to be looked at.
 */
#include "gallery.h"

#include <gmock/gmock.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "support/screen_test.h"

namespace gallery {
namespace {

using engine::GuiId;
using engine::ScriptMoment;
using engine::Vec2;
using testing::ElementsAre;

// The real engine, with fingers that follow a script.
class GalleryTest : public testing::Test {
 protected:
  // Runs two frames first, because On can find a control only after it has been shown.
  GalleryTest() { Frames(2); }

  void Frames(int count) {
    // Counts along with the engine, as Soon names frames by their number. A frame stepped in
    // another way would make later moments fall too early.
    for (int i = 0; i < count; ++i) engine_.StepFrame(), ++frame_;
  }
  ScriptMoment Soon(int frames = 1) const { return ScriptMoment::Frame(frame_ + frames); }
  Vec2 On(GuiId control) {
    const auto point = engine_.Interface().PointOn(gallery_, control);
    // Doesn't stop the test, since a function that returns a value can't use ASSERT; it goes on
    // with the corner of the screen.
    EXPECT_TRUE(point) << "the control is covered or not shown";
    return point.value_or(Vec2(0));
  }
  void Tap(GuiId control) {
    // Press and release fall into the same frame, the shortest tap there can be.
    Script().Press(Soon(), 1, On(control));
    Script().Release(Soon(), 1, On(control));
    Frames(2);
  }
  engine::InputScript& Script() { return engine_.Inputs().Script(); }

  // Must stay above gallery_, which is created from it; members are set up in the order of their
  // declaration.
  engine::Engine engine_{{.width = 1280,
                          .height = 720,
                          .Screen = engine::ScreenKind::WhenRead,
                          .Folder = std::filesystem::path(testing::TempDir()) / "gallery-test"}};
  Gallery& gallery_ = engine_.Objects().Create("gallery").Add<Gallery>();
  int frame_ = 0;
};

TEST_F(GalleryTest, ShowsItselfOnEveryScreen) {
  const struct {
    const char* Name;
    int width, height;
  } screens[] = {
      {"gallery-phone", 2400, 1080}, {"gallery-small", 1280, 720}, {"gallery-upright", 1080, 2400}};
  for (const auto& screen : screens) {
    engine_.Screen().Resize(screen.width, screen.height);
    // Lets the gallery lay itself out for the new size before the picture is read.
    Frames(2);
    const engine::Picture picture = engine_.Screen().Read();
    tests::SavePicture(screen.Name, picture);
    EXPECT_EQ(picture.width, screen.width);
    EXPECT_TRUE(engine_.Interface().PointOn(gallery_, "buy"));
  }
}

TEST_F(GalleryTest, ShowsWhatIsHeldAndMarked) {
  engine_.Time().SetCaptureRate(60);
  Tap("letter");
  // A stroke over the letter within one frame, to mark some of its text.
  Script().Press(Soon(), 1, On("letter") - Vec2(150, 0));
  Script().Move(Soon(), 1, On("letter") + Vec2(-60, 14));
  Script().Release(Soon(), 1, On("letter") + Vec2(-60, 14));
  Script().Drag(Soon(2), 2, On({"row", 2}), On({"row", 2}) + Vec2(0, 90), 3);
  // This finger isn't lifted in the eight frames that follow, and the drag above moves the list
  // instead of tapping a row, so Pressed has to stay empty.
  Script().Press(Soon(6), 3, On("leave"));
  Frames(8);
  tests::SavePicture("gallery-held", engine_.Screen().Read());
  EXPECT_TRUE(engine_.Interface().HasKeyboard());
  EXPECT_TRUE(gallery_.Pressed.empty());

  engine_.Inputs().LoseFocus();
  Script().Add(Soon(2), {.Kind = engine::InputEventKind::MouseMove, .Point = On("buy")});
  Frames(3);
  const engine::Picture before = engine_.Screen().Read();
  // Waits by the clock and not by a number of frames, as the hint comes after a time of rest. The
  // mouse was already in place for the first picture, so the hint makes the difference.
  for (const double until = engine_.Time().RealTime() + 0.5; engine_.Time().RealTime() < until;)
    Frames(1);
  const engine::Picture after = engine_.Screen().Read();
  tests::SavePicture("gallery-hint", after);
  EXPECT_NE(before.Rgba, after.Rgba) << "a resting pointer gets its hint";
}

TEST_F(GalleryTest, HearsTapsShorterThanAFrame) {
  // A frame now stands for a tenth of a second, and each tap lies wholly within one.
  engine_.Time().SetCaptureRate(10);
  Tap("buy");
  Tap({"turned", 1});
  Tap({"row", 2});
  Tap("glaive");
  EXPECT_THAT(gallery_.Pressed, ElementsAre("buy", "Two", "row 2", "glaive"));
}

TEST_F(GalleryTest, DragsASliderWhileAnotherThumbTaps) {
  const Vec2 knob = On("volume");
  Script().Press(Soon(1), 1, knob);
  // The second finger taps between this move and the next, while the first still holds the slider.
  Script().Move(Soon(2), 1, knob + Vec2(60, 0));
  Script().Press(Soon(2), 2, On("buy"));
  Script().Release(Soon(3), 2, On("buy"));
  // Far beside the slider: it still follows its finger.
  Script().Move(Soon(4), 1, knob + Vec2(500, 300));
  Script().Release(Soon(5), 1, knob + Vec2(500, 300));
  Frames(6);
  // The finger ends far beyond the slider's end, so the value stops at its upper limit.
  EXPECT_EQ(gallery_.Volume, 100);
  EXPECT_THAT(gallery_.Pressed, ElementsAre("buy"));
}

TEST_F(GalleryTest, PressesNothingWhenTheFingerIsLostWithTheFocus) {
  Script().Press(Soon(), 1, On("buy"));
  Frames(2);
  engine_.Inputs().LoseFocus();
  Frames(2);
  EXPECT_TRUE(gallery_.Pressed.empty());
  // The lost finger must leave nothing behind that would block or double a new tap.
  Tap("buy");
  EXPECT_THAT(gallery_.Pressed, ElementsAre("buy"));
}

TEST_F(GalleryTest, APressBringsAWindowToTheFront) {
  // On gives a point where Party's button is free; 60 to the right of it lies Trade, which is in
  // front at the start.
  const Vec2 covered = On({"window button", 0}) + Vec2(60, 0);
  const auto tap = [&](Vec2 at) {
    Script().Press(Soon(), 1, at);
    Script().Release(Soon(), 1, at);
    Frames(2);
  };
  tap(covered);
  EXPECT_TRUE(gallery_.Pressed.empty()) << "the other window lies over this part of the button";
  // Tapping Party's strip brings it forward without moving it, so the same point now meets its
  // button.
  tap(On({"strip", 0}) - Vec2(90, 0));
  tap(covered);
  EXPECT_THAT(gallery_.Pressed, ElementsAre("Party"));
}

TEST_F(GalleryTest, TypesIntoAField) {
  Tap("name");
  EXPECT_TRUE(engine_.Interface().HasKeyboard());
  Script().Type(Soon(), " of the Vale and more");
  Frames(2);
  // "Isolde" has 6 letters, so 10 of the typed ones fit, spaces included.
  EXPECT_EQ(gallery_.Name, "Isolde of the Va") << "at most 16 letters";
}

}  // namespace
}  // namespace gallery
