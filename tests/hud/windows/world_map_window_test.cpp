/*
 * Drives the world map with taps and pulls and reads what its callbacks report. World points and
 * screen points are different things here: PlaceOnScreen turns the first into the second, and it
 * is asked after some frames with the map open. Choosing a goal takes two steps, a tap that marks
 * the point and a tap on "go" that calls WalkTo, whereas PickPoint answers with the first point
 * that is hit.
 */
#include "hud/windows/map/world_map_window.h"

#include <gmock/gmock.h>

#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::Vec2;

class WorldMapWindowTest : public tests::HudScreen {
 protected:
  WorldMapWindowTest() {
    engine_.Time().SetCaptureRate(60);
    hud_.WorldMap = map_;
  }
  WorldMapWindow map_{hud_};
};

TEST_F(WorldMapWindowTest, ATapOffersTheWayThere) {
  std::optional<Vec2> goal;
  std::string named;
  map_.WalkTo = [&](Vec2 point, std::string name) {
    goal = point;
    named = std::move(name);
  };
  const Vec2 stall(6410, 1019);
  map_.Around = [&](std::vector<MapMark>& marks) {
    marks.push_back(
        {.At = stall, .Picture = "interface/minimap/mm_sign_npc", .Label = "Weaver Anwen"});
  };
  map_.Open = true;
  Frames(4);
  Photograph("world-map");
  Tap({700, 500});
  EXPECT_FALSE(goal) << "a tap alone sends nobody anywhere";
  Photograph("world-map-point");
  Tap(On("go", "WorldMap"));
  EXPECT_TRUE(goal);
  // This place lies 8 and 9 units from the stall, yet the name given here must win over the label
  // of the mark nearby.
  map_.ShowPlace({6418, 1028}, "Harrow Ford");
  Frames(4);
  Tap(On("go", "WorldMap"));
  EXPECT_EQ(named, "Harrow Ford") << "the way is called as the place was";
  Tap(map_.PlaceOnScreen(stall));
  Tap(On("go", "WorldMap"));
  EXPECT_EQ(named, "Weaver Anwen") << "and as whoever stands there";
  // Measured on the screen from her mark, so the tap lands on the label and not on the picture.
  constexpr Vec2 EndOfHerName{36, 17};
  // Choosing another point first takes her off, so the last check can't pass on the earlier
  // choice.
  Tap({700, 500});
  Tap(map_.PlaceOnScreen(stall) + EndOfHerName);
  Tap(On("go", "WorldMap"));
  EXPECT_EQ(named, "Weaver Anwen") << "her name is she";
}

TEST_F(WorldMapWindowTest, HearsATapAfterItWasClosedUnderTwoFingers) {
  std::optional<Vec2> goal;
  map_.WalkTo = [&](Vec2 point, const std::string&) { goal = point; };
  map_.Open = true;
  Frames(4);
  Pull({600, 400}, {560, 380}, 1);
  Pull({700, 500}, {740, 520}, 2);
  // Closed with both fingers down, so their release comes while the map is shut. If they were
  // still counted afterwards, the tap below would be a third finger.
  map_.Open = false;
  Frames(2);
  LetGo({560, 380}, 1);
  LetGo({740, 520}, 2);
  map_.Open = true;
  Frames(4);
  Tap({700, 500});
  Tap(On("go", "WorldMap"));
  EXPECT_TRUE(goal);
}

TEST_F(WorldMapWindowTest, ShowsAgainWhatItShowedUnlessHeHasLeftThere) {
  Vec2 place(6418, 1028);
  map_.OwnPlace = [&] { return MapView::Person{place, 0}; };
  // Changes place, which OwnPlace reads by reference, then opens the map, measures and closes it
  // again.
  const auto heightAt = [&](float y) {  // where he is on the screen
    place.y = y;
    map_.Open = true;
    Frames(4);
    const float height = map_.PlaceOnScreen(place).y;
    map_.Open = false;
    Frames(4);
    return height;
  };
  const float first = heightAt(1028);
  // After a step of 60 units the map still shows the same section, so he appears at another
  // height. At 698, 330 units from the start, that section no longer holds him and the map has to
  // follow.
  EXPECT_GT(std::abs(heightAt(968) - first), 40);
  const float last = heightAt(698);
  EXPECT_TRUE(last > 0 && last < 700) << last;
}

TEST_F(WorldMapWindowTest, PickingAnswersOnceAndCloses) {
  std::vector<std::int64_t> picked;
  // PickPoint opens the map by itself; nothing here sets Open.
  map_.PickPoint({{5, {6418, 1028}, "Harrow Ford"}, {6, {6255, 1040}, "Heron Shore"}},
                 [&](std::int64_t id) { picked.push_back(id); });
  Frames(4);
  Tap({20, 100});
  EXPECT_TRUE(map_.Open) << "only the points answer";
  Tap(map_.PlaceOnScreen({6255, 1040}));
  EXPECT_THAT(picked, testing::ElementsAre(6));
  EXPECT_FALSE(map_.Open);
}

}  // namespace
}  // namespace hud
