/*
 * Decides what stands in the two lands and where. A Placer gathers the placements: PutAt stores
 * one, Grow adds a plant only where the soil lets it, and Wood and Meadow scatter many through
 * Grow. ThingsInVale and ThingsInCourt each make a Placer on their grid, go through their lists
 * and scatterings, and take the result out at the end. Chance comes from the Placer's own Random,
 * so order matters: a draw put in early changes what follows.
 */
#include "sample/files/world/placements.h"

#include <algorithm>
#include <cmath>

#include "sample/files/world/placer.h"

namespace sample {

using namespace thing;

void Placer::PutAt(std::uint32_t object, double x, double z, double height, double heading,
                   double scale) {
  things_.push_back({object, x, z, static_cast<float>(height), static_cast<float>(heading),
                     static_cast<float>(scale)});
}

void Placer::Grow(std::uint32_t object, double x, double z, double scale) {
  // The slope is given as 0, so steepness alone does not turn a plant away. The heading below is
  // drawn only for plants that are kept.
  const Soil soil = grid_.Of().Cover(x, z, grid_.HeightAt(x, z), 0);
  if (soil == Soil::Path || soil == Soil::Paving || soil == Soil::Sand || soil == Soil::Rock ||
      grid_.HeightAt(x, z) < 4)
    return;
  Put(object, x, z, random_.Between(0, 6.28), scale);
}

void Placer::Wood(Point middle, double radius, int count, double firs) {
  for (int i = 0; i < count; ++i) {
    // The root spreads the trees evenly: a quarter of them falls within half the radius, which is
    // a quarter of the circle.
    const double angle = random_.Between(0, 6.28), far = radius * std::sqrt(random_.Next());
    const bool fir = random_.Chance(firs);
    // Needs the numbers of two firs and of four trees to follow one another.
    Grow(fir ? Fir + random_.Below(2) : Tree + random_.Below(4), middle.X + std::cos(angle) * far,
         middle.Y + std::sin(angle) * far, random_.Between(0.8, 1.25));
  }
}

void Placer::Meadow(Point middle, double radius, int count) {
  for (int i = 0; i < count; ++i) {
    const double angle = random_.Between(0, 6.28), far = radius * std::sqrt(random_.Next());
    const int kind = random_.Below(10);
    Grow(kind < 5   ? Grass
         : kind < 8 ? Flowers
         : kind < 9 ? Bush
                    : Stones,
         middle.X + std::cos(angle) * far, middle.Y + std::sin(angle) * far,
         random_.Between(0.7, 1.3));
  }
}

namespace {

// Torn edges of the land above the town, one sheet behind the other.
void TearMountains(Placer& land, const LandGrid& grid) {
  Random& random = land.Dice();
  for (const double row : {1335.0, 1480.0})
    for (double x = -600; x < 1100; x += 180) {
      const double z = row + random.Between(-26, 26), turn = random.Between(-0.18, 0.18);
      // As high as the slope that each leans on.
      constexpr double Half = 90, Deep = 95, High = 84;
      // Starts between 97 and 134, then is cut to what the ground gains over 95 to the north, at
      // three places along the sheet, so that it doesn't stick out above the slope. At 50.4 or
      // less there is no sheet; 100.8 gives a scale of 1.2.
      double rise = High * random.Between(1.15, 1.6);
      for (const double side : {-Half, 0.0, Half})
        rise = std::min(rise, grid.HeightAt(x + side, z + Deep) - double(grid.HeightAt(x, z)));
      if (rise > High * 0.6) land.Put(Cliff, x, z, turn, rise / High);
    }
}

// On both banks, but for the quay.
void GrowReeds(Placer& land, const LandGrid& grid) {
  Random& random = land.Dice();
  for (int i = 0; i < 130; ++i) {
    const double x = random.Between(-1700, 3000);
    const bool north = random.Chance(0.3) && (x < -160 || x > 1300);
    // Walks from the river's middle in steps of 3 until the ground comes up to 0.2, or for 240 at
    // most. Where the ground then lies at 5 or more, no reeds are put.
    double z = RiverZ;
    while (std::abs(z - RiverZ) < 240 && grid.HeightAt(x, z) < 0.2) z += north ? 3 : -3;
    if (std::abs(x - BridgeX) > 60 && grid.HeightAt(x, z) < 5)
      land.Put(Reeds, x, z, random.Between(0, 6.28), random.Between(0.8, 1.25));
  }
}

}  // namespace

std::vector<Placement> ThingsInVale(const LandGrid& grid) {
  Placer land(grid);
  BuildTown(land);
  // Across the river, as one sees it from the bridge and the other way round.
  land.Wood({900, 60}, 330, 26, 0.5);
  land.Wood({60, 40}, 260, 20, 0.4);
  land.Wood({1700, 100}, 420, 30, 0.5);
  for (int i = 0; i < 70; ++i)
    land.Grow(Bush, land.Dice().Between(-300, 1700), land.Dice().Between(-900, 250),
              land.Dice().Between(0.6, 1.3));
  TearMountains(land, grid);
  // Where people come by: before the bridge, along the road to the rams, and between the houses.
  land.Meadow({470, 60}, 460, 130);
  land.Meadow({800, -650}, 520, 120);
  land.Meadow({850, -1200}, 640, 150);
  land.Meadow({560, 870}, 620, 150);
  land.Meadow({1750, 850}, 620, 90);
  GrowReeds(land, grid);
  // Woods on the slopes, thinner towards the sea.
  for (int i = 0; i < 46; ++i)
    land.Wood({land.Dice().Between(-3300, 5300), land.Dice().Between(1350, 5400)}, 380, 16, 0.8);
  // A middle may fall into the sea; Grow then leaves out the trees that would stand in water.
  for (int i = 0; i < 20; ++i)
    land.Wood({land.Dice().Between(-2300, 5300), land.Dice().Between(-3300, -300)}, 330, 9, 0.35);
  for (const double x : {900.0, 1020.0}) land.Put(Flag, x, 6260);
  land.Put(BarrowMouth, 2820, -2940);
  // Four sides around the rams, 100 from the middle, those to the east and west turned.
  for (const float side : {-FoldHalf, FoldHalf}) {
    land.Put(Rails, FoldX, FoldZ + side);
    land.Put(Rails, FoldX + side, FoldZ, Quarter);
  }
  return land.Take();
}

// A row of characters stands at 60, 650, looking to the north; one sees them from there.
std::vector<Placement> ThingsInCourt(const LandGrid& grid) {
  constexpr double Wall = 545, Half = 60;
  // Plants inside the court are set with Put, since its floor counts as paving and Grow would
  // refuse them.
  Placer land(grid);
  // What grows and stands behind those who stand for the homelands.
  for (const auto& [x, z] : {Point{166, 628}, {176, 634}, {150, 628}, {186, 622}, {160, 612}})
    land.Put(Bush, x, z, x, 0.6);
  for (int i = 0; i < 26; ++i)
    land.Put(i % 3 ? Grass : Flowers, 178 + land.Dice().Between(-36, 40),
             616 + land.Dice().Between(-26, 14), i, land.Dice().Between(0.8, 1.2));
  land.Put(Tree + 2, 196, 606, 1, 0.8);
  land.Put(Bench, 182, 612, 2.4);
  land.Put(Gate, 60, Wall);
  // Pieces lie 120 apart, so three to each side of the gate end at -360 and 480, just short of the
  // middles of the towers at -365 and 485.
  for (int i = 1; i <= 3; ++i)
    for (const double side : {-1.0, 1.0}) land.Put(WallPiece, 60 + side * 2 * Half * i, Wall);
  for (const double x : {-365.0, 485.0}) land.Put(Tower, x, Wall);
  for (const double x : {-370.0, 490.0})
    for (int i = 0; i < 3; ++i) land.Put(WallPiece, x, Wall + 70 + i * 120, Quarter);
  land.Put(2, -66, 604, Quarter, 1.05);
  land.Put(6, -150, 596, 2 * Quarter);
  land.Put(4, 212, 590, -Quarter);
  land.Put(1, 290, 600, 2 * Quarter);
  for (const double x : {14.0, 106.0}) land.Put(Lantern, x, Wall + 18, 2 * Quarter);
  for (const double x : {-16.0, 136.0}) land.Put(Flag, x, Wall + 14, 2 * Quarter, 0.8);
  for (const auto& [x, z] : {Point{-34, 570}, {-27, 563}, {-36, 560}, {158, 566}, {167, 569}})
    land.Put(Barrel, x, z);
  // Leaves and firs look over the wall.
  const struct {
    std::uint32_t Object;
    double X, Z, Scale;
  } plants[] = {{Tree + 1, 138, 526, 1.1}, {Tree + 2, -8, 524, 1},    {Tree + 1, -96, 522, 1.1},
                {Fir, 176, 510, 1.25},     {Fir + 1, 154, 494, 1.35}, {Fir, -40, 506, 1.3},
                {Fir + 1, -62, 488, 1.2},  {Tree + 3, 236, 520, 1.1}, {Fir, 300, 500, 1.3}};
  // x serves as the heading too, which turns each plant another way without a draw.
  for (const auto& [object, x, z, scale] : plants) land.Put(object, x, z, x, scale);
  // Some middles may lie over the paved circle; Grow drops what would stand there.
  for (int i = 0; i < 14; ++i)
    land.Wood({land.Dice().Between(-700, 900), land.Dice().Between(-300, 300)}, 170, 7, 0.7);
  land.Wood({100, 1100}, 300, 20, 0.6);
  return land.Take();
}

}  // namespace sample
