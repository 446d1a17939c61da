/*
 * Feeds scripted fingers to the interface and checks which buttons answer, what is held, and what
 * the world outside the interface may take for itself. Events given between two frames wait in the
 * system until gui_.Frame() runs a pass, so where the Frame calls stand decides whether a gesture
 * spans frames or falls into one. Tests run a frame before the first finger arrives, so that the
 * controls have been drawn once. Buttons that were pressed are appended to pressed_, whose order
 * the tests compare.
 */
#include <gmock/gmock.h>

#include "gui_tester.h"

namespace engine {
namespace {

using testing::ElementsAre;

constexpr Rect Left{10, 10, 100, 40}, Right{200, 10, 100, 40};
// Beside lies outside both buttons.
constexpr Vec2 OnLeft{50, 30}, OnRight{250, 30}, Beside{50, 200};

class FingersTest : public testing::Test {
 protected:
  // Names what is pressed, in order.
  void Buttons(Gui& gui) {
    // HitButton returns true in the call that hears the finished press, so a name is added once
    // per press and stays until a test clears the list.
    if (gui.HitButton("left", Left)) pressed_.push_back("left");
    if (gui.HitButton("right", Right)) pressed_.push_back("right");
  }
  GuiTester gui_;
  std::vector<std::string> pressed_;
};

TEST_F(FingersTest, AButtonIsPressedOnceByReleaseInsideAfterPressInside) {
  gui_.Add([&](Gui& gui) { Buttons(gui); });
  gui_.Frame();
  // A press needs both ends on the same button: starting or ending elsewhere, or a cancelled
  // release, counts as zero.
  const struct {
    const char* Name;
    Vec2 Press, Release;
    bool Cancelled;
    int Times;
  } cases[] = {{"inside", OnLeft, OnLeft, false, 1},
               {"released beside", OnLeft, Beside, false, 0},
               {"pressed beside", Beside, OnLeft, false, 0},
               {"from another button", OnRight, OnLeft, false, 0},
               {"lost with the focus", OnLeft, OnLeft, true, 0}};
  for (const auto& test : cases) {
    // Runs the gesture once spread over two frames and once packed into a single one; both must
    // give the same count.
    for (const bool withinAFrame : {false, true}) {
      pressed_.clear();
      gui_.Press(test.Press);
      if (!withinAFrame) gui_.Frame(0.1);
      gui_.Drag(test.Release);
      gui_.Release(test.Release, 0, test.Cancelled);
      gui_.Frame(0.1);
      // A further frame without input would reveal a press that is reported twice.
      gui_.Frame(0.1);
      EXPECT_EQ(pressed_.size(), test.Times) << test.Name << withinAFrame;
    }
  }
}

TEST_F(FingersTest, ASecondThumbTapsWhileTheFirstHolds) {
  Gui::Hold held;
  gui_.Add([&](Gui& gui) {
    Buttons(gui);
    held = gui.HoldOf("left");
  });
  gui_.Frame();
  gui_.Press(OnLeft, 3);
  gui_.Frame();
  gui_.Tap(OnRight, 4);
  // The first finger slides off the button but keeps hold of it, so held still names finger 3, and
  // coming back before the release still presses "left".
  gui_.Drag(Beside, 3);
  // Since counts from the frame that heard the press, so this one step makes it 0.5.
  gui_.Frame(0.5);
  EXPECT_THAT(pressed_, ElementsAre("right"));
  EXPECT_TRUE(held.Pressed);
  EXPECT_EQ(held.Finger, 3);
  EXPECT_NEAR(held.Since, 0.5, 1e-6);
  gui_.Release(OnLeft, 3);
  gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("right", "left"));
  EXPECT_FALSE(held.Pressed);
}

TEST_F(FingersTest, AHoldThatFiredPressesNothingOnRelease) {
  gui_.Add([&](Gui& gui) {
    Buttons(gui);
    // The three frames after the press see 0, 0.3 and 0.6, so the hold fires in the third. LetGo
    // then ends it, which keeps the release from pressing the button and the hold from firing
    // again.
    if (gui.HoldOf("left").Since > 0.4) {
      pressed_.push_back("hold");
      gui.LetGo("left");
    }
  });
  gui_.Frame();
  gui_.Press(OnLeft);
  for (int i = 0; i < 3; ++i) gui_.Frame(0.3);
  gui_.Release(OnLeft);
  gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("hold"));
}

TEST_F(FingersTest, OnlyTheTopmostHears) {
  const auto button = [&](const char* name, int depth, bool block = false) {
    // Captures by value because name, depth and block are gone by the time the lambda runs; only
    // the tester is reached through this. The parts share one control name on purpose, so they
    // must be told apart by component.
    gui_.Add([=, this](Gui& gui) {
      const auto scope = gui.Depth(depth);
      if (block) return gui.Block(Left);
      if (gui.HitButton("same name", Left)) pressed_.push_back(name);
    });
  };
  button("first", 0);
  // At equal depth the part added later lies on top, so "second" hears the tap.
  button("second", 0);
  gui_.Frame();
  gui_.Tap(OnLeft);
  gui_.Frame();
  // A greater depth lies further back, so this one changes nothing and "second" is pressed again.
  button("behind", 5);
  gui_.Frame();
  gui_.Tap(OnLeft);
  gui_.Frame();
  // Depth counts before order: -1 wins over the part added after it at depth 0.
  button("in front", -1);
  button("over it", 0);
  gui_.Frame();
  gui_.Tap(OnLeft);
  gui_.Frame();
  // A block in front of the others swallows the tap without reporting anything, so the fourth tap
  // adds no name.
  button("", -2, true);
  gui_.Frame();
  gui_.Tap(OnLeft);
  gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("second", "second", "in front"));
}

TEST_F(FingersTest, HitTestsFollowMatrixAndClip) {
  gui_.Add([&](Gui& gui) {
    {
      // The scale applies first, then the turn: a local offset of (30, 10) becomes (60, 20) and
      // then (-20, 60) on the screen. The clip's width of 30 therefore limits y to 150 + 60 = 210.
      const auto turned = gui.Turn(90, {200, 150});
      const auto scaled = gui.Scale(2, {200, 150});
      const auto cut = gui.Clip({200, 150, 30, 40});
      // On the screen: x from 180 to 200, of which the clip leaves all; y from 150 to 250, cut at
      // 210.
      if (gui.HitButton("turned", {200, 150, 50, 10})) pressed_.push_back("turned");
    }
    if (gui.HitButton("plain", {0, 0, 20, 20})) pressed_.push_back("plain");
  });
  gui_.Frame();
  // The first two points hit the turned button, the third is clipped away, the next two lie beside
  // it. The last one hits "plain", which shows that the matrix and clip ended with their block.
  for (const Vec2 point : {Vec2(190, 160), Vec2(190, 205), Vec2(190, 215), Vec2(210, 160),
                           Vec2(170, 160), Vec2(10, 10)})
    gui_.Tap(point), gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("turned", "turned", "plain"));
}

TEST_F(FingersTest, AnErrorEndsOnlyItsOwnCallAndRestoresEveryScope) {
  gui_.Add([&](Gui& gui) {
    // Both scopes are objects on the stack, so the throw below unwinds them. If either outlived
    // it, the next component's buttons would be shifted by 1000 or deaf, and the tap would press
    // nothing.
    const auto moved = gui.Move({1000, 0});
    const auto deaf = gui.Enabled(false);
    throw std::runtime_error("broken");
  });
  gui_.Add([&](Gui& gui) { Buttons(gui); });
  gui_.Frame();
  gui_.Tap(OnLeft);
  gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("left"));
  // The part throws whenever it is called, so the number of entries is left open.
  EXPECT_THAT(gui_.Failures, testing::Contains("broken"));
}

TEST_F(FingersTest, TheWorldAsksWhatTheLastRepaintClaimed) {
  gui_.Add([&](Gui& gui) {
    Buttons(gui);
    // The 7 is a layer number, whereas the queries below take a mask with one bit per layer.
    gui.Claim({0, 200, 400, 100}, 7);
  });
  gui_.Frame();
  // Points of the world count from the lower edge.
  EXPECT_TRUE(gui_.System.IsClaimed({10, 50}));
  // On a screen 300 high, 150 from below is 150 from above, between the button and the claimed
  // area.
  EXPECT_FALSE(gui_.System.IsClaimed({10, 150}));
  EXPECT_FALSE(gui_.System.IsClaimed({10, 50}, 1u << 3));
  // Height 270 is y = 30 for the interface, inside the left button, which claims layer 0 by
  // itself.
  EXPECT_TRUE(gui_.System.IsClaimed({50, 270}, 1u << 0));

  gui_.Press({10, 250}, 1);
  EXPECT_TRUE(gui_.System.WentDownOnClaim(1, 0, 1u << 7)) << "asked before the interface ran";
  // Dragging off the area changes nothing: the answer depends on where the finger went down.
  gui_.Drag({10, 100}, 1);
  gui_.Frame();
  EXPECT_TRUE(gui_.System.WentDownOnClaim(1));
  gui_.Release({10, 100}, 1);
  // A new press outside the claims replaces the answer at once, before another frame runs.
  gui_.Press({10, 100}, 1);
  EXPECT_FALSE(gui_.System.WentDownOnClaim(1));
}

TEST_F(FingersTest, AFingerCapturedByTheWorldPressesNothing) {
  gui_.Add([&](Gui& gui) { Buttons(gui); });
  gui_.Frame();
  gui_.Tap(OnLeft, 1);
  gui_.Press(OnRight, 1);
  // The tap and the press are both still waiting here. The capture takes away the press that is
  // going on and leaves the finished tap in place.
  gui_.System.CaptureForWorld(1);
  gui_.Frame();
  gui_.Release(OnRight, 1);
  gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("left")) << "the tap before it counts";
  gui_.Press(OnRight, 1);
  gui_.Frame();
  // This time the interface has already heard the press, and the capture must still keep the
  // release from counting.
  gui_.System.CaptureForWorld(1);
  gui_.Release(OnRight, 1);
  gui_.Frame();
  // The capture ended with the release, so the same finger presses again.
  gui_.Tap(OnRight, 1);
  gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("left", "right"));
}

TEST_F(FingersTest, MovesOfAFrameBecomeOneButNeverPassAPress) {
  std::vector<std::pair<int, Vec2>> drags;
  gui_.Add([&](Gui& gui) {
    if (gui.Event().Kind == GuiEventKind::Drag)
      drags.push_back({gui.Event().Finger, gui.Event().Delta});
  });
  gui_.Frame();
  gui_.Press({0, 0}, 1);
  // Three steps of 1 become a single drag of 3.
  for (float x : {1, 2, 3}) gui_.Drag({x, 0}, 1);
  gui_.Press({3, 0}, 2);
  // The press of finger 2 is a border, so these moves start new drags. Finger 1 goes 3 to 5 and
  // then 6 to 8, together 4, merged although finger 2 moved in between; the tester measures each
  // step from the last point of either finger.
  gui_.Drag({5, 0}, 1);
  gui_.Drag({6, 0}, 2);
  gui_.Drag({8, 0}, 1);
  gui_.Frame();
  EXPECT_THAT(drags, ElementsAre(std::pair(1, Vec2(3, 0)), std::pair(1, Vec2(4, 0)),
                                 std::pair(2, Vec2(1, 0))));
}

TEST_F(FingersTest, AFingerThatMovesOnScrollsInsteadOfPressing) {
  Vec2 position{0};
  gui_.Add([&](Gui& gui) {
    // Twenty rows of 50 make 1000, and the view shows 100, so the position ends at 900.
    const auto view = gui.Scroll("list", {0, 0, 100, 100}, position, {90, 1000});
    for (int row = 0; row < 20; ++row)
      if (gui.HitButton({"row", static_cast<std::uint64_t>(row)},
                        {0, static_cast<float>(row) * 50, 90, 50}))
        pressed_.push_back(std::to_string(row));
  });
  gui_.Frame();
  gui_.Press({40, 80});
  // The finger travels 60 upwards in steps, one per frame, so the list follows it and the row
  // loses its press.
  for (float y : {75, 60, 40, 20}) gui_.Drag({40, y}), gui_.Frame();
  gui_.Release({40, 20});
  gui_.Frame();
  EXPECT_TRUE(pressed_.empty());
  EXPECT_GT(position.y, 50);
  // The list may coast on after the release; 600 frames are ten seconds, after which it must stand
  // still.
  for (int i = 0; i < 600; ++i) gui_.Frame();
  const float coasted = position.y;
  gui_.Frame();
  EXPECT_EQ(position.y, coasted);

  // A position beyond the end is pulled back in the next frame, so setting the greatest float
  // scrolls to the bottom.
  position.y = std::numeric_limits<float>::max();
  gui_.Frame();
  EXPECT_EQ(position.y, 900);
  gui_.Tap({40, 80});
  // The tap came first and is judged before the list moves: y = 80 at position 900 is 980, in row
  // 19. The wheel then moves the list back by 48 a step, to 756.
  gui_.System.Take({.Kind = GuiEventKind::Wheel, .Point = {40, 80}, .Delta = {0, -3}});
  gui_.Frame();
  EXPECT_THAT(pressed_, ElementsAre("19"));
  EXPECT_EQ(position.y, 900 - 3 * 48);
}

}  // namespace
}  // namespace engine
