/*
 * Feeds PlayerControls lists of pointers, frame by frame, and checks the wishes that come back:
 * taps, stick, camera drag and zoom. What a finger is doing is remembered between calls under its
 * Finger number, from the frame with Began to the one with Ended. Each call must therefore list
 * all pointers that are still down, and the times must not run backwards.
 */
#include "world/player/player_controls.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

namespace tests {
namespace {

using engine::Vec2;
using world::PlayerControls;
using world::PlayerWishes;

constexpr Vec2 Screen{1600, 800};
// World lies clear of the stick, Stick on its resting place, and Floating in the zone where the
// stick comes to the thumb.
constexpr Vec2 World{1200, 600}, Stick{200, 165}, Floating{100, 500};

TEST(PlayerControls, TapsWhereAFingerWentDownAndSoonLeft) {
  enum Kind { Nothing, Short, Long };
  // The cases close in on the limits: a shift of (8, 8), 11.3 long, is still a tap while 13 is a
  // drag, and 0.4 seconds are short while 0.5 are long.
  const struct {
    const char* Name;
    Vec2 From, To;
    double Seconds;
    bool Claimed;
    Kind Tap;
  } cases[] = {
      {"short", World, World + Vec2(8, 8), 0.4, false, Short},
      {"in the stick's zone", Floating, Floating, 0.3, false, Short},
      {"a drag", World, World + Vec2(13, 0), 0.3, false, Nothing},
      {"long", World, World, 0.5, false, Long},
      {"the interface's", World, World, 0.1, true, Nothing},
      {"on the stick", Stick, Stick, 0.1, false, Nothing},
  };
  for (const auto& [name, from, to, seconds, claimed, tap] : cases) {
    PlayerControls controls;
    controls.Follow({{.Finger = 1, .Point = from, .Began = true, .Claimed = claimed}}, Screen, 1);
    const auto end =
        controls.Follow({{.Finger = 1, .Point = to, .Ended = true}}, Screen, 1 + seconds);
    ASSERT_EQ(end.Taps.size(), tap == Nothing ? 0u : 1u) << name;
    if (end.Taps.empty()) continue;
    // The tap reports where the finger went down, not where it left.
    EXPECT_EQ(end.Taps[0].Point, from) << name;
    EXPECT_EQ(end.Taps[0].Long, tap == Long) << name;
  }
}

TEST(PlayerControls, AHiddenStickLeavesItsPlaceToTheWorld) {
  for (const Vec2 place : {Stick, Floating}) {
    PlayerControls controls;
    // Without a stick both places must behave like the rest of the world, for a tap as well as for
    // a pull.
    controls.Joystick.Shown = 0;
    controls.Follow({{.Finger = 1, .Point = place, .Began = true}}, Screen, 1);
    EXPECT_EQ(
        controls.Follow({{.Finger = 1, .Point = place, .Ended = true}}, Screen, 1.1).Taps.size(),
        1u);
    controls.Follow({{.Finger = 1, .Point = place, .Began = true}}, Screen, 2);
    const auto pulled = controls.Follow({{.Finger = 1, .Point = place + Vec2(0, 90)}}, Screen, 2.1);
    EXPECT_EQ(pulled.Stick, Vec2(0));
    EXPECT_NE(pulled.Drag, Vec2(0)) << "of the camera";
  }
}

TEST(PlayerControls, OneThumbWalksWhileOthersTurnAndZoom) {
  PlayerControls controls;
  controls.Follow({{.Finger = 1, .Point = Floating, .Began = true}}, Screen, 1);
  auto wishes = controls.Follow({{.Finger = 1, .Point = Floating + Vec2(0, 300)}}, Screen, 2);
  EXPECT_EQ(wishes.Stick, Vec2(0, 1)) << "the stick has come to the thumb; no pull is longer";

  // Repeated unchanged in the calls below, because a finger that is missing from the list counts
  // as gone.
  const PlayerControls::Pointer thumb{.Finger = 1, .Point = Floating + Vec2(0, 300)};
  controls.Follow({thumb, {.Finger = 2, .Point = World, .Began = true}}, Screen, 3);
  wishes = controls.Follow({thumb, {.Finger = 2, .Point = World + Vec2(80, 0)}}, Screen, 3.1);
  // Drag is measured in screen heights: 80 of 800 are 0.1.
  EXPECT_EQ(wishes.Drag, Vec2(0.1f, 0));
  EXPECT_EQ(wishes.Stick, Vec2(0, 1));

  const PlayerControls::Pointer second{.Finger = 2, .Point = World + Vec2(80, 0)};
  wishes = controls.Follow(
      {thumb, second, {.Finger = 3, .Point = World + Vec2(180, 0), .Began = true}}, Screen, 4);
  EXPECT_EQ(wishes.Zoom, 1) << "the first frame only measures";
  wishes =
      controls.Follow({thumb, second, {.Finger = 3, .Point = World + Vec2(280, 0)}}, Screen, 5);
  // The old distance between the two fingers over the new one, 100 / 200. While two fingers zoom,
  // the camera does not turn.
  EXPECT_EQ(wishes.Zoom, 0.5f);
  EXPECT_EQ(wishes.Drag, Vec2(0));

  EXPECT_EQ(controls.Follow({}, Screen, 6).Stick, Vec2(0)) << "the window has lost the focus";
}

TEST(PlayerControls, TheLeftMouseButtonTurnsOnlyForWhoeverWantsIt) {
  const struct {
    bool Right, LeftTurns, Turns;
  } cases[] = {{false, false, false}, {false, true, true}, {true, false, true}};
  for (const auto& [right, leftTurns, turns] : cases) {
    PlayerControls controls;
    controls.LeftTurns = leftTurns;
    // The number is the same for both buttons here; CameraOnly alone tells the right one from the
    // left.
    PlayerControls::Pointer mouse{
        .Finger = -1, .Point = World, .Began = true, .CameraOnly = right, .Mouse = true};
    controls.Follow({mouse}, Screen, 1);
    mouse.Began = false;
    mouse.Point += Vec2(80, 0);
    EXPECT_EQ(controls.Follow({mouse}, Screen, 1.1).Drag.x > 0, turns) << right << leftTurns;
  }
}

TEST(PlayerControls, ButtonsOfAMouseAreNoFingers) {
  PlayerControls controls;
  controls.LeftTurns = true;
  const auto left = [](Vec2 at) {
    return PlayerControls::Pointer{.Finger = -1, .Point = at, .Mouse = true};
  };
  // It has its own number, so both buttons can be down at once and be followed apart.
  PlayerControls::Pointer right{
      .Finger = -2, .Point = World, .Began = true, .CameraOnly = true, .Mouse = true};
  controls.Follow({right}, Screen, 1);
  right.Began = false;
  auto click = left(World);
  click.Began = true;
  // Two fingers would pinch here; two buttons leave the zoom at 1.
  EXPECT_EQ(controls.Follow({click, right}, Screen, 1.1).Zoom, 1);
  click.Began = false;
  click.Ended = true;
  right.Point += Vec2(40, 0);
  const auto wishes = controls.Follow({click, right}, Screen, 1.2);
  EXPECT_EQ(wishes.Taps.size(), 1u) << "while the other one turns the view";
  EXPECT_NE(wishes.Drag, Vec2(0));

  // Forgets the right button, which was still held, so that the second part starts afresh.
  controls.LetGo();
  auto drag = left(Floating);
  drag.Began = true;
  controls.Follow({drag}, Screen, 2);
  const auto pulled = controls.Follow({left(Floating + Vec2(0, 90))}, Screen, 2.1);
  EXPECT_EQ(pulled.Stick, Vec2(0)) << "the stick comes to thumbs only";
  EXPECT_NE(pulled.Drag, Vec2(0));
}

TEST(PlayerControls, ATapOnTheKnobIsNoWalk) {
  const struct {
    Vec2 To;
    double Seconds;
    bool Taps;
  } cases[] = {{Stick, 0.49, true}, {Stick, 0.5, false}, {Stick + Vec2(40, 0), 0.2, false}};
  // The time limit is half a second, as for a long tap on the world, but here the longer press
  // does nothing. A pull of 40 is a walk, however short.
  for (const auto& [to, seconds, taps] : cases) {
    PlayerControls controls;
    controls.Follow({{.Finger = 1, .Point = Stick, .Began = true}}, Screen, 1);
    const auto end =
        controls.Follow({{.Finger = 1, .Point = to, .Ended = true}}, Screen, 1 + seconds);
    EXPECT_EQ(end.StickTapped, taps) << to.x << " after " << seconds;
    // A touch of the knob must not reach the world as well.
    EXPECT_TRUE(end.Taps.empty());
  }
}

// Whatever the interface took stays with it.
TEST(PlayerControls, LeavesAFingerOfTheInterfaceAlone) {
  PlayerControls controls;
  controls.Follow({{.Finger = 1, .Point = World, .Began = true, .Claimed = true}}, Screen, 1);
  // Claimed is no longer set and the finger is now on the stick, so the claim must be remembered
  // from the frame in which it went down.
  const PlayerWishes wishes = controls.Follow({{.Finger = 1, .Point = Stick}}, Screen, 2);
  EXPECT_EQ(wishes.Stick, Vec2(0));
  EXPECT_EQ(wishes.Drag, Vec2(0));
}

}  // namespace
}  // namespace tests
