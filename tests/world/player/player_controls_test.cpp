#include "world/player/player_controls.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

namespace tests {
namespace {

using engine::Vec2;
using world::PlayerControls;
using world::PlayerWishes;

constexpr Vec2 Screen{1600, 800};
constexpr Vec2 World{1200, 600}, Stick{200, 165}, Floating{100, 500};

TEST(PlayerControls, TapsWhereAFingerWentDownAndSoonLeft) {
  const struct {
    const char* Name;
    Vec2 From, To;
    double Seconds;
    bool Claimed, Taps;
  } cases[] = {
      {"short", World, World + Vec2(8, 8), 0.3, false, true},
      {"in the stick's zone", Floating, Floating, 0.3, false, true},
      {"a drag", World, World + Vec2(13, 0), 0.3, false, false},
      {"long", World, World, 0.5, false, false},
      {"the interface's", World, World, 0.1, true, false},
      {"on the stick", Stick, Stick, 0.1, false, false},
  };
  for (const auto& [name, from, to, seconds, claimed, taps] : cases) {
    PlayerControls controls;
    controls.Follow({{.Finger = 1, .Point = from, .Began = true, .Claimed = claimed}}, Screen, 1);
    const auto end =
        controls.Follow({{.Finger = 1, .Point = to, .Ended = true}}, Screen, 1 + seconds);
    EXPECT_EQ(end.Tap.has_value(), taps) << name;
    if (end.Tap) EXPECT_EQ(*end.Tap, from) << name;
  }
}

TEST(PlayerControls, OneThumbWalksWhileOthersTurnAndZoom) {
  PlayerControls controls;
  controls.Follow({{.Finger = 1, .Point = Floating, .Began = true}}, Screen, 1);
  auto wishes = controls.Follow({{.Finger = 1, .Point = Floating + Vec2(0, 300)}}, Screen, 2);
  EXPECT_EQ(wishes.Stick, Vec2(0, 1)) << "the stick has come to the thumb; no pull is longer";

  const PlayerControls::Pointer thumb{.Finger = 1, .Point = Floating + Vec2(0, 300)};
  controls.Follow({thumb, {.Finger = 2, .Point = World, .Began = true}}, Screen, 3);
  wishes = controls.Follow({thumb, {.Finger = 2, .Point = World + Vec2(80, 0)}}, Screen, 3.1);
  EXPECT_EQ(wishes.Drag, Vec2(0.1f, 0));
  EXPECT_EQ(wishes.Stick, Vec2(0, 1));

  const PlayerControls::Pointer second{.Finger = 2, .Point = World + Vec2(80, 0)};
  wishes = controls.Follow(
      {thumb, second, {.Finger = 3, .Point = World + Vec2(180, 0), .Began = true}}, Screen, 4);
  EXPECT_EQ(wishes.Zoom, 1) << "the first frame only measures";
  wishes =
      controls.Follow({thumb, second, {.Finger = 3, .Point = World + Vec2(280, 0)}}, Screen, 5);
  EXPECT_EQ(wishes.Zoom, 0.5f);
  EXPECT_EQ(wishes.Drag, Vec2(0));

  EXPECT_EQ(controls.Follow({}, Screen, 6).Stick, Vec2(0)) << "the window has lost the focus";
}

// Whatever the interface took stays with it.
TEST(PlayerControls, LeavesAFingerOfTheInterfaceAlone) {
  PlayerControls controls;
  controls.Follow({{.Finger = 1, .Point = World, .Began = true, .Claimed = true}}, Screen, 1);
  const PlayerWishes wishes = controls.Follow({{.Finger = 1, .Point = Stick}}, Screen, 2);
  EXPECT_EQ(wishes.Stick, Vec2(0));
  EXPECT_EQ(wishes.Drag, Vec2(0));
}

}  // namespace
}  // namespace tests
