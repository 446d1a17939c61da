#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/core/geometry.h"
#include "engine/graphics/render_target.h"

namespace gamedata {
class GameTextures;
}
namespace world {
class WorldTerrain;
}

namespace hud {

// The land around a point from above, put together from the pictures of nine regions. Drawn anew
// only when it would look different, or is two seconds old. Part of the `Minimap`; main thread
// only.
class MinimapImage {
 public:
  static constexpr int Side = 256;
  static constexpr float Disc = 105;  // frame units across; the zoom counts them for each region

  explicit MinimapImage(gamedata::GameTextures& textures) : textures_(textures) {}
  ~MinimapImage();

  // Once a frame, outside the interface's pass. `regionUnits`: the zoom.
  void Compose(const world::WorldTerrain& world, engine::Vec3 middle, float regionUnits,
               double now);
  engine::Handle<engine::Texture> Picture() const { return image_.get(); }
  int Compositions() const { return compositions_; }

 private:
  struct Tile {
    int Column = 0, Row = 0;
    std::string Name;  // empty: there is none
  };
  struct State {
    engine::Vec2 Corner{-1e9f};  // of the tile in the middle, in pixels
    float Side = 0;
    std::array<engine::Handle<engine::Texture>, 9> Pictures;
    double When = -100;
  };
  void FindTiles(const world::WorldTerrain& world, engine::Vec3 middle, int column, int row);
  void ShowTiles(std::array<Tile, 9> tiles);
  bool NeedsOthers(const world::WorldTerrain& world, engine::Vec3 middle, int column,
                   int row) const;
  void Draw(engine::Vec2 corner, float side);

  gamedata::GameTextures& textures_;
  std::uint64_t land_ = 0;     // whose tiles they are
  std::array<Tile, 9> tiles_;  // from the south-west, row by row
  State drawn_;
  std::unique_ptr<engine::RenderTarget> image_;
  int compositions_ = 0;
};

}  // namespace hud
