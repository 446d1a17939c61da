/*
 * Checks the arithmetic of the layout without starting the engine. Default places are tried on
 * screens of several shapes, in both arrangements of the slots, for elements that leave the safe
 * area or touch each other. Profiles are read from text, applied to a layout and written again,
 * and must come out letter for letter as they went in. Texts that make no sense have to throw and
 * not yield half a layout.
 */
#include "hud/layout/hud_layout.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

#include "hud/layout/default_places.h"
#include "hud/layout/rects.h"

namespace hud {
namespace {

using engine::Rect;

// The whole screen is safe here; screens with margins are written out in full.
HudScreen ScreenOf(float width, float height) {
  return {.Size = {width, height}, .Safe = {0, 0, width, height}};
}

// Shrinking one rectangle a little lets neighbours share an edge. Two round elements need more
// than overlapping rectangles: circles 100 wide whose centres lie 80 apart both ways are 113
// apart, more than the 100 at which they would meet.
bool Touch(const HudElement& a, Rect at, const HudElement& b, Rect other) {
  if (!Overlap(at.Grown(-0.01f), other)) return false;
  if (!a.Round || !b.Round) return true;
  return glm::distance(at.Center(), other.Center()) < (at.width + other.width) / 2;
}

TEST(HudLayoutTest, EveryElementHasItsPlaceOnEveryScreen) {
  const HudScreen screens[] = {
      ScreenOf(2340, 1080),
      ScreenOf(1920, 1080),
      ScreenOf(1280, 960),
      {.Size = {2400, 1080}, .Safe = {90, 0, 2220, 1050}},  // a notch and a bar for gestures
      {.Size = {1920, 1080}, .Safe = {0, 0, 1920, 1080}, .Grid = true},
      {.Size = {1280, 960}, .Safe = {0, 0, 1280, 960}, .Grid = true},
  };
  for (const HudScreen& screen : screens)
    for (const HudElement& element : HudElements()) {
      const Rect at = element.Place(screen);
      // The right and lower edges get a tenth of a pixel for rounding.
      EXPECT_TRUE(at.width > 0 && at.x >= screen.Safe.x &&
                  at.Right() <= screen.Safe.Right() + 0.1f && at.y >= screen.Safe.y &&
                  at.Bottom() <= screen.Safe.Bottom() + 0.1f)
          << element.Name << " leaves a screen " << screen.Size.x << " wide";
      for (const HudElement& other : HudElements()) {
        // Stops at the element itself, so each pair is compared once. This goes by address and
        // relies on HudElements() giving out the same storage on each call.
        if (&other == &element) break;
        EXPECT_FALSE(Touch(element, at, other, other.Place(screen)))
            << element.Name << " and " << other.Name << " on a screen " << screen.Size.x << " wide";
      }
    }
}

TEST(HudLayoutTest, ReadsAndWritesTheProfilesOfPlayers) {
  constexpr std::string_view Profile =
      R"({"v":1,"name":"Big buttons","joy":"fixed","slot":"square","el":{)"
      R"("attack":{"x":-0.02,"y":-0.02,"s":1.3,"o":1,"l":0},)"
      R"("chat":{"x":0.35,"y":0,"s":1,"o":0.85,"l":1,"r":12.5,"h":1}}})";
  HudLayout layout;
  layout.SetScreen(ScreenOf(1620, 810));
  // Taken before the profile is set, to have something to measure its changes against.
  const Rect usual = layout.RectOf("attack"), skill = layout.RectOf("skill8");
  layout.Profile = LayoutProfile::FromText(Profile);
  EXPECT_EQ(layout.Profile.Text(), Profile);
  EXPECT_FALSE(layout.Profile.FloatingStick);
  EXPECT_TRUE(layout.IsHidden("chat"));
  const Rect moved = layout.RectOf("attack");
  EXPECT_NEAR(moved.width, usual.width * 1.3f, 0.01f);
  // Shifts are shares of the screen's height: -0.02 of 810 moves the centre 16.2 pixels to the
  // left, though the screen is 1620 wide.
  EXPECT_NEAR(moved.Center().x, usual.Center().x - 0.02f * 810, 0.01f);
  layout.Profile = LayoutProfile::FromText(R"({"preset":"grid","el":{}})");
  // The screen is set once more after the change of preset; the shift and the scale above took
  // effect without that.
  layout.SetScreen(ScreenOf(1620, 810));
  EXPECT_NE(layout.RectOf("skill8"), skill) << "the slots stand in rows now";

  // In turn: no text, a list at the top, no elements, an element that is a number, a scale of
  // zero, a shift beyond reason and a word for a number. A missing "v" is no error, as the grid
  // profile above shows.
  for (const char* broken :
       {"", "[]", R"({"v":1})", R"({"el":{"chat":7}})", R"({"el":{"chat":{"s":0}}})",
        R"({"el":{"chat":{"x":1e30}}})", R"({"el":{"chat":{"x":"left"}}})"})
    EXPECT_THROW(LayoutProfile::FromText(broken), std::runtime_error) << broken;
}

TEST(HudLayoutTest, ReadsAndWritesAllLayoutsOfAPlayer) {
  constexpr std::string_view Text =
      R"({"v":1,"t":1767200000,"active":1,"sync":true,"profiles":[)"
      R"({"v":1,"name":"Mine","joy":"float","el":{}},)"
      R"({"v":1,"name":"Rows","joy":"fixed","preset":"grid","el":{}}]})";
  const LayoutDocument document = LayoutDocument::FromText(Text);
  EXPECT_EQ(document.Text(), Text);
  // Active counts from 0, so 1 is the second profile.
  EXPECT_EQ(document.Profiles[document.Active].Name, "Rows");
  // Here the list is missing, a profile lacks its elements, the active one lies beyond the end, or
  // the list is a number.
  for (const char* broken :
       {"{}", R"({"profiles":[{}]})", R"({"profiles":[],"active":1})", R"({"profiles":7})"})
    EXPECT_THROW(LayoutDocument::FromText(broken), std::runtime_error) << broken;
}

TEST(HudLayoutTest, QuestsHaveRoomForSeveralLines) {
  for (const HudScreen& screen :
       {ScreenOf(2340, 1080), ScreenOf(1920, 1080), ScreenOf(1280, 960)}) {
    HudLayout layout;
    layout.SetScreen(screen);
    const Rect room = layout.LayoutQuestTracker();
    // Measured in units of the HUD, so the same demand holds on each of these screens.
    EXPECT_GE(room.height, 95 * screen.HudUnit()) << screen.Size.x;
  }
}

}  // namespace
}  // namespace hud
