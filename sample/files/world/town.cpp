/*
 * Lays out the town by the river and a small landing place far from it. Lanes repeat at a fixed
 * distance, and houses, washing and street things are set relative to them and to three rows
 * counted from RiverZ; what is unique has its own coordinates, which don't move along if the lanes
 * do. Put gets only a place, a turn and at times a scale, while PutAt is also told the height.
 * Houses and street things draw from the same dice of the Placer, so a draw added in one place
 * changes what later ones give.
 */
#include <cmath>

#include "sample/files/world/placer.h"

namespace sample {
namespace {

using namespace thing;

constexpr double LaneGap = 150, FirstLane = BridgeX - 4 * LaneGap, LastLane = 1220;
// Each house is 46 from the lane next to it, as 150 - 104 = 46 too.
constexpr double HouseFromLane[] = {46, 104};  // two stand between two lanes
constexpr double FrontRow = RiverZ + 205, MiddleRow = RiverZ + 345, BackRow = RiverZ + 500;
// Compared with `!=`, so it must be exactly FirstLane plus a whole number of LaneGaps; otherwise
// houses would fill the market.
constexpr double Market = 770;        // the lane before it; no house stands up to the next one
constexpr double Back = 2 * Quarter;  // turned round

void BuildHouses(Placer& land) {
  Random& random = land.Dice();
  // Stops before LastLane because houses stand after their lane. FurnishStreets goes on with `<=`,
  // so that a lane right at LastLane still gets its things.
  for (double lane = FirstLane; lane < LastLane; lane += LaneGap)
    for (const double from : HouseFromLane) {
      const double x = lane + from, turn = random.Between(-0.04, 0.04);
      if (lane != Market) land.Put(1 + random.Below(7), x, FrontRow, turn);
      // About one house in eight of this row gives way to a tree.
      if (random.Chance(0.88))
        land.Put(1 + random.Below(7), x, MiddleRow, turn);
      else
        land.Grow(Tree + random.Below(4), x, MiddleRow, 1);
      // Keeps the way to the northern gate at x = 655 free. The dice are thrown before the place
      // is checked, so a change of this gap leaves that throw where it was.
      if (random.Chance(0.75) && std::abs(x - 655) > 60)
        land.Put(1 + random.Below(7), x, BackRow, random.Chance(0.4) ? Quarter : turn);
    }
  land.Put(Hall, 560, RiverZ + 610);
  land.Put(Tower, 720, RiverZ + 620, 0, 1.3);
}

void OpenShops(Placer& land) {
  for (const Shop& shop : Shops)
    if (shop.Stall) land.PutAt(Stall, shop.X, shop.Z, QuayTop);
  // At height 0, because the model of the signs already holds the height of each shop.
  land.PutAt(Signs, SignsAt.X, SignsAt.Y, 0);
  // What the people at their doors work with.
  land.Put(Forge, 996, 607);
  land.Put(Chests, 708, 606);
  land.Put(Bales, 642, 607);
  land.Put(Paddock, 1180, 592);
}

void BuildQuay(Placer& land) {
  land.PutAt(Bridge, BridgeX, RiverZ, 0);
  // The loop leaves out pieces near the bridge and the next one sets two there by hand. Those
  // don't follow BridgeX, so a bridge that moves needs them moved too.
  for (double x = -100; x < 1250; x += 60)
    if (std::abs(x - BridgeX) > 45) land.PutAt(Quay, x, RiverZ + 123, 0);
  for (const double x : {434.0, 506.0}) land.PutAt(Quay, x, RiverZ + 123, 0);
  for (double x = -60; x < 1240; x += 84)
    if (std::abs(x - BridgeX) > 22) land.PutAt(Lantern, x, RiverZ + 101, QuayTop, Back);
  for (int i = 0; i < 6; ++i) land.PutAt(Flag, 130 + i * 190, RiverZ + 112, QuayTop, 0.4);
  const struct {
    double X, Z, Turn;
  } boats[] = {{250, 60, 0.2},  {150, -66, -0.3}, {640, 70, 0.1},
               {760, 20, -0.2}, {930, 74, 0.05},  {-40, 40, 0.3}};
  for (const auto& boat : boats)
    land.PutAt(Boat, boat.X, RiverZ + boat.Z, 0.4, Quarter + boat.Turn);
  for (const double x : {300.0, 590.0, 902.0, 1054.0}) {
    land.PutAt(Barrel, x, RiverZ + 112, QuayTop);
    land.PutAt(Barrel, x + 8, RiverZ + 110, QuayTop);
    land.PutAt(Crates, x + 20, RiverZ + 112, QuayTop, 0.3);
  }
  // A bench looks towards -z by itself; half a turn puts its back to the river.
  for (const double x : {380.0, 780.0, 980.0, 1140.0})
    land.PutAt(Bench, x, RiverZ + 116, QuayTop, Back);
}

// What people use, in every lane and on the market.
void FurnishStreets(Placer& land) {
  Random& random = land.Dice();
  // Counts the lanes to vary them: washing alternates between the front and the middle row, and
  // crates, a bench and a cart take turns. Lane 4, for example, has washing in front (4 % 2 = 0)
  // and a bench (4 % 3 = 1).
  int number = 0;
  for (double lane = FirstLane; lane <= LastLane; lane += LaneGap, ++number) {
    // One hangs out washing between the houses.
    if (number % 2 == 0 && lane != Market) land.Put(Washing, lane, FrontRow - 4);
    if (number % 2 == 1) land.Put(Washing, lane, MiddleRow + 4);
    land.Put(Lantern, lane + 20, FrontRow + 28, Back);
    land.Put(Lantern, lane - 21, MiddleRow - 30);
    land.Put(Lantern, lane + 20, MiddleRow + 32, Back);
    land.Put(Lantern, lane - 21, BackRow + 34);
    land.Put(Barrel, lane - 20, FrontRow + 26);
    if (number % 3 == 0) land.Put(Crates, lane + 32, FrontRow + 27, 0.3);
    if (number % 3 == 1) land.Put(Bench, lane + 75, FrontRow + 27, Back);
    if (number % 3 == 2) land.Put(Cart, lane + 62, MiddleRow - 34, Quarter + 0.3);
    land.Put(Barrel, lane + 22, MiddleRow - 26);
    for (const double from : HouseFromLane)
      land.Grow(random.Chance(0.4) ? Tree + random.Below(4) : Bush, lane + from + 28,
                MiddleRow - 46, random.Between(0.7, 0.95));
  }
  // The market, in the gap that BuildHouses leaves in the front row from 770 to 920.
  land.Put(Well, 872, 660);
  land.Put(Bench, 848, 664, -Quarter);
  land.Put(Cart, 900, 646, 0.5);
  land.Put(Crates, 782, 652, 0.4);
  for (const double x : {776.0, 914.0})
    land.Put(Lantern, x, FrontRow, x < 850 ? Quarter : -Quarter);
  // Yards by the hall.
  land.Put(Well, 480, RiverZ + 580);
  land.Put(Cart, 640, RiverZ + 590, 1.2);
}

// With a gate to the north and one to the east.
void BuildWalls(Placer& land) {
  constexpr double North = RiverZ + 680, West = -125, East = 1255;
  // Middles from -65 to 1135 in steps of 120. The one at 655 falls out and the gate takes exactly
  // its place, so West, the step and the gate must change together.
  for (double x = West + 60; x < East; x += 120)
    if (std::abs(x - 655) > 60) land.Put(WallPiece, x, North);
  land.Put(Gate, 655, North);
  for (double z = RiverZ + 210; z < North; z += 120) {
    land.Put(WallPiece, West, z, Quarter);
    // The gate takes the place of the piece that falls near 760 and keeps that piece's z, so the
    // row stays even.
    if (std::abs(z - 760) > 60)
      land.Put(WallPiece, East, z, Quarter);
    else
      land.Put(Gate, East, z, Quarter);
  }
  // Whole pieces don't reach the northern corners: the last ones lie half in those before them.
  land.Put(WallPiece, East - 60, North);
  for (const double x : {West, East}) {
    land.Put(WallPiece, x, North - 50, Quarter);
    // A tower at each end of both side walls, covering the corners where pieces meet. The side
    // walls start half a piece after the southern ones, at 150 + 60 = 210 from the river.
    for (const double z : {RiverZ + 150, North}) land.Put(Tower, x, z);
  }
}

// Some people live by the ferry of Long Sands.
void BuildLandingPlace(Placer& land) {
  // A house, picked by its id in the table of Scenery().
  land.Put(3, -1150, -2440, 2 * Quarter + 0.3);
  land.Put(Chests, -1218, -2486, 0.3);
  land.Put(Stall, -1364, -2470, -0.4);
  land.Put(Crates, -1396, -2462, 0.5);
  land.Put(Lantern, -1288, -2446, Back);
  land.Put(Boat, -1420, -2560, 0.8);
}

}  // namespace

// BuildHouses has to stay before FurnishStreets to give the same town, since both draw from the
// same dice.
void BuildTown(Placer& land) {
  BuildHouses(land);
  BuildQuay(land);
  OpenShops(land);
  FurnishStreets(land);
  BuildWalls(land);
  BuildLandingPlace(land);
}

}  // namespace sample
