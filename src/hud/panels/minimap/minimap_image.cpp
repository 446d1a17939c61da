/*
 * Puts nine map tiles into one square picture with the given point at its middle, and repaints it
 * when the result would differ. Compose runs the whole path: it finds the tile under the point,
 * swaps the nine if NeedsOthers says so, works out where the middle tile lies in pixels and
 * compares that and the nine textures with `drawn_`. Draw paints from `drawn_.Pictures`, so
 * Compose has to fill them first.
 */
#include "hud/panels/minimap/minimap_image.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/target_painter.h"
#include "gamedata/store/game_textures.h"
#include "world/terrain/world_terrain.h"

namespace hud {

using engine::Vec2;

namespace {

constexpr engine::Color Beyond = engine::Color::Rgb(0x14110E);
constexpr double Longest = 2;    // seconds that a picture stays
constexpr float Visible = 0.5f;  // pixels

}  // namespace

MinimapImage::~MinimapImage() {
  // Nine nameless tiles match none of the old names, so each texture still in use is let go.
  ShowTiles({});
}

void MinimapImage::FindTiles(const world::WorldTerrain& world, engine::Vec3 middle, int column,
                             int row) {
  std::array<Tile, 9> now;
  for (int i = 0; i < 9; ++i) {
    Tile& tile = now[static_cast<std::size_t>(i)];
    // Index 0 is the south-west tile, 4 the middle and 8 the north-east: 5 gives column + 1 and
    // the same row.
    tile.Column = column + i % 3 - 1;
    tile.Row = row + i / 3 - 1;
    tile.Name = world.MapTileName(middle, tile.Column, tile.Row);
  }
  ShowTiles(std::move(now));
}

// Pictures that are none of the nine any more are let go: a long walk would gather them all.
void MinimapImage::ShowTiles(std::array<Tile, 9> tiles) {
  // Compared by name, not by place: after a step to the next region most tiles only move within
  // the nine and must keep their textures.
  for (const Tile& old : tiles_)
    if (!old.Name.empty() && std::ranges::find(tiles, old.Name, &Tile::Name) == tiles.end())
      textures_.ForgetInterfaceTexture(old.Name);
  tiles_ = std::move(tiles);
}

// Below ground they also change with the floor; between two rooms the last ones stay.
bool MinimapImage::NeedsOthers(const world::WorldTerrain& world, engine::Vec3 middle, int column,
                               int row) const {
  const Tile& centre = tiles_[4];
  const bool beside = centre.Column != column || centre.Row != row;
  if (!world.IsDungeon()) return beside;
  // Asked for the tile that is already in the middle, but with the present position. An empty name
  // keeps the old nine even if the column or row has changed.
  const std::string name = world.MapTileName(middle, centre.Column, centre.Row);
  return !name.empty() && (beside || name != centre.Name);
}

void MinimapImage::Compose(const world::WorldTerrain& world, engine::Vec3 middle, float regionUnits,
                           double now) {
  const auto at = world.MapTileAt(middle);
  const Tile& centre = tiles_[4];
  const bool elsewhere = std::exchange(land_, world.Id()) != land_;
  if (elsewhere || NeedsOthers(world, middle, at.Column, at.Row))
    FindTiles(world, middle, at.Column, at.Row);
  // At a zoom of 105 a tile fills the 256 pixels exactly; at 210 it is 512 wide.
  const float side = Side * regionUnits / Disc;
  // Kept tiles may be centred elsewhere than the point, so the distance in whole tiles is added:
  // column 11 with the centre at 10 turns 0.25 into 1.25.
  const Vec2 within = at.Within + Vec2(at.Column - centre.Column, at.Row - centre.Row);
  const Vec2 corner{Side / 2.0f - side * within.x, Side / 2.0f - side * (1 - within.y)};

  // Measured against the last painted state, not the last frame, so slow steps add up until they
  // reach half a pixel.
  bool same = image_ && image_->StillValid() && now - drawn_.When < Longest &&
              std::fabs(corner.x - drawn_.Corner.x) < Visible &&
              std::fabs(corner.y - drawn_.Corner.y) < Visible &&
              std::fabs(side - drawn_.Side) < Visible;
  for (std::size_t i = 0; i < tiles_.size(); ++i) {
    auto picture = tiles_[i].Name.empty() ? engine::Handle<engine::Texture>()
                                          : textures_.InterfaceTextureWhenReady(tiles_[i].Name);
    // The loop goes on after a difference, since Draw needs all nine handles up to date.
    if (picture == drawn_.Pictures[i]) continue;
    drawn_.Pictures[i] = std::move(picture);
    same = false;
  }
  if (same) return;
  drawn_.Corner = corner;
  drawn_.Side = side;
  drawn_.When = now;
  Draw(corner, side);
}

void MinimapImage::Draw(Vec2 corner, float side) {
  if (!image_ || !image_->StillValid())
    image_ = engine::RenderTarget::Make(Side, Side, {.DepthBits = 0, .Name = "minimap"});
  ++compositions_;
  engine::TargetPainter painter(image_.get());
  painter.Clear(Beyond);
  for (int i = 0; i < 9; ++i) {
    const auto& picture = drawn_.Pictures[static_cast<std::size_t>(i)];
    if (!picture) continue;
    const auto east = static_cast<float>(i % 3 - 1), north = static_cast<float>(i / 3 - 1);
    // Rows count northwards but pixels downwards, so a northern tile lies one side higher.
    painter.Draw(picture, {corner.x + east * side, corner.y - north * side, side, side});
  }
}

}  // namespace hud
