#pragma once

#include <cstdint>
#include <numbers>
#include <vector>

#include "sample/files/paint/noise.h"
#include "sample/files/paint/outline.h"
#include "sample/files/world/placements.h"

namespace sample {

// The numbers of `Scenery` that stand about; houses are 1 to 8.
namespace thing {
inline constexpr std::uint32_t Hall = 8, Tower = 10, Bridge = 11, WallPiece = 12, Gate = 13,
                               Quay = 14, Lantern = 15, Flag = 16, Boat = 17, Stall = 18,
                               Barrel = 19, Table = 20, Cliff = 21, Forge = 22, Chests = 23,
                               Bales = 24, Paddock = 25, Rails = 26, Fir = 30, Tree = 32, Bush = 36,
                               Grass = 37, Flowers = 38, Reeds = 39, Signs = 40, Well = 60,
                               Bench = 61, Cart = 62, Washing = 63, Crates = 64, Stones = 65,
                               Pillar = 57, Niche = 58, BarrowMouth = 66;
}  // namespace thing

inline constexpr float Quarter = std::numbers::pi_v<float> / 2;

inline constexpr float QuayTop = 12.6f;

// In the order of their signs: hammer, ring, flask, coat, wheel, bale, chest, letter, horseshoe.
struct Shop {
  double X, Z;
  bool Stall;         // or a house
  float Ground = 12;  // that it stands on
};
inline constexpr Shop Shops[] = {{1037, 612, false}, {880, 576, true},       {742, 576, true},
                                 {930, 576, true},   {848, 594, true},       {642, 612, false},
                                 {679, 612, false},  {573, 1012, false, 42}, {1161, 612, false}};
inline constexpr Point SignsAt{840, 612};  // all of them are one model

// Puts things into a land, on its ground.
class Placer {
 public:
  explicit Placer(const LandGrid& grid) : grid_(grid) {}

  void PutAt(std::uint32_t object, double x, double z, double height, double heading = 0,
             double scale = 1);
  void Put(std::uint32_t object, double x, double z, double heading = 0, double scale = 1) {
    PutAt(object, x, z, grid_.HeightAt(x, z), heading, scale);
  }
  // A plant, where one would grow.
  void Grow(std::uint32_t object, double x, double z, double scale);
  void Wood(Point middle, double radius, int count, double firs);
  // Grass, flowers, a bush or a stone here and there.
  void Meadow(Point middle, double radius, int count);
  Random& Dice() { return random_; }
  std::vector<Placement> Take() { return std::move(things_); }

 private:
  const LandGrid& grid_;
  Random random_{5};
  std::vector<Placement> things_;
};

void BuildTown(Placer& land);

}  // namespace sample
