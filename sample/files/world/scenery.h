#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/formats/model_file.h"
#include "gamedata/formats/walking_file.h"
#include "sample/files/models/shape.h"

namespace sample {

// A model of the map, with what one can walk on and what stops one.
struct SceneryModel {
  explicit SceneryModel(std::string name) : Look(std::move(name)) {}
  Shape Look;
  gamedata::WalkingFile Walking;
  std::vector<gamedata::ModelFile::Light> Lights;
  std::vector<gamedata::ModelFile::Effect> Effects;

  // Four corners in a round, from the lower left of the picture; a part of the patch.
  struct Piece {
    float U0 = 0, V0 = 0, U1 = 1, V1 = 1;
  };
  void Face(const Patch& patch, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 outwards);
  void Face(const Patch& patch, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 outwards, const Piece& piece);
  // Thin cloth in the open: the light comes through, so that both sides shine.
  void Cloth(const Patch& patch, Vec3 a, Vec3 b, Vec3 c, Vec3 d);
  // Hangs from a beam between two points, with a linen hem, and swings in the wind.
  struct Hanging {
    Vec3 From, To;
    float Long;
  };
  void Banner(const Hanging& cloth, Vec3 wind);
  // A box without a bottom whose sides show the whole patch every `repeat` units.
  void Block(const Patch& patch, Vec3 least, Vec3 greatest, float repeat = 60);
  void Floor(Vec3 a, Vec3 b, Vec3 c, Vec3 d, std::string_view kind);  // to walk on
  void Fence(Vec2 from, Vec2 to, float low, float high);
  void FenceAround(Vec2 least, Vec2 greatest, float low, float high);
};

// What the list of objects holds.
struct SceneryRow {
  std::uint32_t Id;
  std::string_view Path;  // below "res/", without its ending
  SceneryModel (*Make)(std::string name);
  bool Thin = false;  // neither the camera nor a finger stops at it
};
std::span<const SceneryRow> Scenery();

// One family each.
SceneryModel House(std::string name, int kind);  // 0 to 7
SceneryModel Tower(std::string name);
SceneryModel Bridge(std::string name);
SceneryModel TownWall(std::string name);
SceneryModel Gate(std::string name);
SceneryModel Quay(std::string name);
SceneryModel Lantern(std::string name);
SceneryModel Flag(std::string name);
SceneryModel Boat(std::string name);
SceneryModel Stall(std::string name);
SceneryModel Barrel(std::string name);
SceneryModel StoneTable(std::string name);
SceneryModel Forge(std::string name);
SceneryModel Chests(std::string name);
SceneryModel Bales(std::string name);
SceneryModel Paddock(std::string name);
SceneryModel Rails(std::string name);
SceneryModel Well(std::string name);
SceneryModel Bench(std::string name);
SceneryModel Cart(std::string name);
SceneryModel Washing(std::string name);
SceneryModel Crates(std::string name);
SceneryModel Signs(std::string name);  // of all shops
SceneryModel Cliff(std::string name);
SceneryModel Fir(std::string name, int kind);   // 0, 1
SceneryModel Tree(std::string name, int kind);  // 0 to 3
SceneryModel Bush(std::string name);
SceneryModel Tuft(std::string name, int kind);  // grass, flowers, reeds
SceneryModel Stones(std::string name);
// Rooms of the barrow: a floor, torn walls with doors to the sides named by "n", "e", "s", "w".
SceneryModel Hall(std::string name, float width, float depth, std::string_view doors);
constexpr bool IsHall(float width, float depth) {
  return width >= 200 && depth >= 200;
}
inline constexpr float WallOfHall = 5;  // so thick
// Where its pillars stand: so far to all four sides of its middle.
inline Vec2 PillarsOf(float width, float depth) {
  return Vec2(width, depth) * 0.265f;
}
SceneryModel Pillar(std::string name);
SceneryModel Niche(std::string name);  // looks to the north
SceneryModel Stairs(std::string name);
SceneryModel BarrowMouth(std::string name);  // the way into a hill; the door stands at its front
SceneryModel Fire(std::string name);

}  // namespace sample
