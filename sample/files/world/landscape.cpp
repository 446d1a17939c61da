/*
 * Works out the height and the soil of a spot in two lands by formulas over noise, without storing
 * anything. ValeHeight starts from the land north or south of the river, then lays town, level
 * places, lake, sea, peaks and river bed over it, each step reshaping what the earlier ones left.
 * ValeCover takes that height and a slope and returns the first soil whose test holds. The court
 * has a simpler pair, and Vale and Court carry these functions to their users.
 */
#include "sample/files/world/landscape.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "sample/files/paint/noise.h"
#include "sample/files/paint/outline.h"

namespace sample {
namespace {

// 0 far from the middle, 1 within the inner radius.
double Near(double x, double z, Point middle, double inner, double outer) {
  return 1 - SmoothStep(inner, outer, std::hypot(x - middle.X, z - middle.Y));
}

// How far north of the river's middle.
double BeyondRiver(double x, double z) {
  // Both bends are 0 for x from -400 to 1400, so the river runs straight past the town and the
  // bridge. Each sine starts from 0 where its step does.
  const double bends = 90 * std::sin((x - 1400) / 420) * SmoothStep(1400, 1800, x) +
                       110 * std::sin((x + 400) / 500) * SmoothStep(-400, -900, x);
  return z - RiverZ - bends;
}

double Ridge(double x, double z, double away, double width, double height, int seed) {
  const double broad = Clouds(x / 520 + seed, seed * 3.3, 3);
  const double bent = (Clouds(x / 700 + seed * 5, seed, 2) - 0.5) * width * 1.2;
  // Peak is 1 on the crest and 0 from width on; the smooth curve below leaves half the height at
  // half the width.
  const double peak = std::max(0.0, 1 - std::abs(away + bent) / width);
  const double teeth = 1 - std::abs(Clouds(x / 210 + seed * 9, z / 260, 3) * 2 - 1);
  return height * (0.35 + 1.25 * broad) * peak * peak * (3 - 2 * peak) * (0.7 + 0.5 * teeth);
}

// Land that ends in peaks: 0 inside, rising beyond.
double Peaks(double x, double z, double beyond, int seed) {
  if (beyond <= 0) return 0;
  const double teeth = 1 - std::abs(Clouds(x / 560 + seed, z / 560, 3) * 2 - 1);
  return SmoothStep(0, 900, beyond) * (90 + 420 * Clouds(x / 800, z / 800 + seed, 2)) *
         (0.3 + 1.1 * teeth * teeth);
}

// Bends straight borders.
Point Wander(double x, double z) {
  return {x + (Clouds(x / 1100 + 31, z / 1100, 2) - 0.5) * 1100,
          z + (Clouds(x / 1100, z / 1100 + 57, 2) - 0.5) * 1100};
}

// Above 0: how far out at sea.
double OutAtSea(double atX, double atZ) {
  const auto [x, z] = Wander(atX, atZ);
  const double ragged = (Clouds(x / 420 + 3, z / 420, 3) - 0.5) * 500;
  const double west = -x - 2850 + ragged - 1700 * SmoothStep(1300, 2100, z);
  const double south = -z - 3000 + ragged - 1500 * SmoothStep(900, 1900, x);
  return std::max(west, south);
}

constexpr Point Lake{-900, 2350}, Creation{960, 2378}, Pass{1580, 1600}, BarrowDoor{2820, -2940},
    SnowGate{960, 6260};
constexpr Point BarrowMound{2820, -2992};  // over the door that leads below the ground

double TownGround(double beyond) {
  // Three slopes between level terraces at 12, 24, 38 and 54.
  return 12 + 12 * SmoothStep(256, 292, beyond) + 14 * SmoothStep(392, 432, beyond) +
         16 * SmoothStep(545, 595, beyond);
}

// Mountains above the town, between the road over the pass and the shore in the west.
double AboveTown(double x, double z) {
  const double there = SmoothStep(-1400, -250, x) * SmoothStep(1500, 560, x);
  return there * SmoothStep(1300, 1430, z) * Ridge(x, z, z - 1660, 340, 360, 6);
}

double NorthernLand(double x, double z, double beyond) {
  const double rolling = Clouds(x / 160, z / 160, 3) - 0.5;
  double height =
      12 + 10 * SmoothStep(132, 900, beyond) + rolling * 34 * SmoothStep(150, 500, beyond);
  // Steps up to the snow.
  const double climb = SmoothStep(3500, 6000, z) * 46;
  // Turns the smooth climb into terraces of 11: at 24.2 the rest is 0.2 of a step and the ground
  // stays at 22; it rises to the next only between 0.35 and 0.65.
  const double step = 11, whole = std::floor(climb / step);
  height += (whole + SmoothStep(0.35, 0.65, climb / step - whole)) * step;
  // 0 within 150 of the pass, so that the two ridges multiplied by it leave the road open.
  const double closed = 1 - Near(x, z, Pass, 150, 420);
  height += Ridge(x, z, beyond - 1180, 420, 150, 1) * closed;
  height += AboveTown(x, z) * closed;
  height += Ridge(x, z, z - 3900, 420, 110, 2) * SmoothStep(1500, 2100, std::abs(x - 960));
  return height;
}

double SouthernLand(double x, double z, double beyond) {
  const double rolling = Clouds(x / 190 + 7, z / 190, 3) - 0.5;
  double height =
      9 + rolling * 36 * SmoothStep(150, 520, -beyond) + 16 * SmoothStep(300, 1400, -beyond);
  // The barrows: round hills that nobody's plough has touched.
  for (const Point& hill : {Point{2300, -2300},
                            {3300, -2500},
                            {2820, -3200},
                            {3700, -3100},
                            {2200, -3150},
                            {3400, -3350}})
    height += 58 * Near(x, z, hill, 30, 230);
  // Hollows stay dry.
  constexpr double Dry = 8;
  // What lies lower than 8 keeps 0.12 of its depth: -2 becomes 6.8, well above the water.
  return height < Dry ? Dry - (Dry - height) * 0.12 : height;
}

double ValeHeight(double x, double z) {
  const double beyond = BeyondRiver(x, z), away = std::abs(beyond);
  double height = beyond > 0 ? NorthernLand(x, z, beyond) : SouthernLand(x, z, beyond);
  // Edges given greater first turn a step round: the second factor is 1 up to 1240 and 0 from 1400
  // on.
  const double town = SmoothStep(-260, -120, x) * SmoothStep(1400, 1240, x) *
                      SmoothStep(840, 700, beyond) * SmoothStep(100, 132, beyond);
  height = std::lerp(height, TownGround(beyond), town);
  const auto flatten = [&](Point middle, double inner, double outer, double to) {
    height = std::lerp(height, to, Near(x, z, middle, inner, outer));
  };
  flatten(Creation, 260, 620, 22);
  flatten(SnowGate, 240, 700, 60);
  flatten(BarrowDoor, 70, 190, 10);
  // The level ground reaches 150 from the middle, farther than the corners of the rails at 141.
  flatten({FoldX, FoldZ}, 1.5 * FoldHalf, 3 * FoldHalf, 26);
  // Added after the levelling. It comes down to 0 at the door, 52 away, and so leaves the floor
  // there at 10.
  height += 34 * Near(x, z, BarrowMound, 14, 52);
  const double shore =
      std::hypot(x - Lake.X, (z - Lake.Y) * 1.25) + (Clouds(x / 260, z / 260 + 5, 3) - 0.5) * 420;
  // Down to a beach at 6, then to the bottom at -26, from which the islet lifts its middle to 8.
  height = std::lerp(height, 6, SmoothStep(980, 640, shore));
  height = std::lerp(height, -26, SmoothStep(640, 430, shore));
  height += 34 * Near(x, z, Lake, 20, 90);  // an islet that nobody rows to
  // The sea takes the west and the south, peaks the other sides.
  const double sea = OutAtSea(x, z);
  // A beach at 4 comes before the drop to -48, and stays level between -120 and -60.
  height = std::lerp(height, 4, SmoothStep(-700, -120, sea));
  height = std::lerp(height, -48, SmoothStep(-60, 520, sea));
  const auto [edgeX, edgeZ] = Wander(x, z);
  // Beside the sea the southern and western peaks begin 2500 farther out, which leaves the water
  // its room.
  const double edge =
      std::max({edgeX - 4500, edgeZ - 6700, -edgeZ - 3250 - 2500 * SmoothStep(1900, 600, edgeX),
                -edgeX - 2750 - 2500 * SmoothStep(3000, 1800, edgeZ)});
  height += Peaks(x, z, edge, 4) * SmoothStep(200, -500, sea);
  // The river runs through it all. At the bridge one can wade.
  const double bed = std::lerp(-20.0, -5.0, SmoothStep(190, 130, std::abs(x - BridgeX)));
  // Last, so that the bed cuts through whatever the other steps raised, along with the seam where
  // northern and southern land meet. Taking the lesser of the two keeps the river from raising the
  // bottom of the sea.
  return std::lerp(std::min(height, bed), height, SmoothStep(98, 132, away));
}

constexpr Point Roads[][2] = {
    {{470, 280}, {470, -200}},      {{470, -200}, {900, -900}},   {{900, -900}, {1900, -1900}},
    {{1900, -1900}, {2820, -2860}}, {{470, -200}, {-700, -1100}}, {{-700, -1100}, {-1320, -2640}},
    {{640, 1110}, {1300, 1300}},    {{1300, 1300}, {1580, 1600}}, {{1580, 1600}, {1400, 2300}},
    {{1400, 2300}, {960, 2378}},    {{1400, 2300}, {1200, 4200}}, {{1200, 4200}, {960, 6260}},
    {{1240, 700}, {2600, 900}},     {{2600, 900}, {4200, 700}}};

double FromLine(double x, double z, const Point (&line)[2]) {
  const double dx = line[1].X - line[0].X, dz = line[1].Y - line[0].Y;
  // Clamped, so that past an end the distance is that to the end itself. The two points must
  // differ, or this divides by 0.
  const double along =
      std::clamp(((x - line[0].X) * dx + (z - line[0].Y) * dz) / (dx * dx + dz * dz), 0.0, 1.0);
  return std::hypot(x - line[0].X - along * dx, z - line[0].Y - along * dz);
}

// Where floods leave their sand: before the bridge, so that nobody leaves the town without steps.
bool IsStrand(double x, double beyond, double mix) {
  // At the bridge, with a mix of 0.5, the sand reaches from 96 to 306 south of the river's middle;
  // it runs out 600 to either side.
  const double wide = 210 - std::abs(x - BridgeX) * 0.35 + (mix - 0.5) * 190;
  return beyond < -96 && -beyond - 96 < wide;
}

Soil Grass(double x, double z) {
  const double mix = Clouds(x / 46, z / 46, 3);
  return mix < 0.42   ? Soil::Meadow
         : mix < 0.54 ? Soil::LightMeadow
         : mix < 0.66 ? Soil::WarmMeadow
                      : Soil::DryGrass;
}

Soil ValeCover(double x, double z, double height, double slope) {
  const double mix = Clouds(x / 60 + 9, z / 60, 3), beyond = BeyondRiver(x, z);
  const bool mound = Near(x, z, BarrowMound, 0, 90) > 0;
  // The order of the tests decides. Rock comes before snow, so steep slopes stay bare.
  if (slope > 1.05 - mix * 0.3 && height > 14 && !mound) return Soil::Rock;
  const bool north = Wander(x, z).Y + mix * 260 > 5500;
  if ((north || height > 330 + mix * 160) && height > 3) return Soil::Snow;
  if (height > 300) return Soil::Rock;
  if (OutAtSea(x, z) > -650 + mix * 200 || height < 2.5 + mix * 3) return Soil::Sand;
  if (IsStrand(x, beyond, mix)) return Soil::Sand;
  if (beyond > 90 && beyond < 262 && x > -130 && x < 1250) return Soil::Paving;
  // Lanes 32 wide, from 154 to 186, from 304 to 336 and so on, north of the paved street.
  if (beyond > 0 && beyond < 690 && x > 100 && x < 1200 && std::abs(std::fmod(x, 150) - 20) < 16)
    return Soil::Path;
  const double winding = (mix - 0.5) * 26;
  for (const auto& road : Roads)
    if (FromLine(x + winding, z - winding, road) < 17) return Soil::Path;
  return Grass(x, z);
}

constexpr Point CourtMiddle{100, 560};

double CourtHeight(double x, double z) {
  const double from = std::hypot(x - CourtMiddle.X, z - CourtMiddle.Y);
  const double rolling = (Clouds(x / 170, z / 170, 3) - 0.5) * 60;
  const double wild = -14 + rolling + Peaks(x, z, from - 620, 8);
  // Level at -27.6 within 330, the same radius that CourtCover paves.
  return std::lerp(-27.6, wild, SmoothStep(330, 560, from));
}

Soil CourtCover(double x, double z, double height, double slope) {
  if (std::hypot(x - CourtMiddle.X, z - CourtMiddle.Y) < 330) return Soil::Paving;
  if (slope > 0.95) return Soil::Rock;
  return height > 260 ? Soil::Snow : Grass(x, z);
}

}  // namespace

const Land Vale{168, 97, 166, 95, 170, 100, ValeHeight, ValeCover, true};
// No sea here: the floor lies below 0 and would count as flooded.
const Land Court{81, 105, 80, 104, 82, 106, CourtHeight, CourtCover, false};

}  // namespace sample
