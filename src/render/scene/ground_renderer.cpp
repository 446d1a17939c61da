/*
 * Draws regions as trees of squares, with one mesh of 16 by 16 cells stretched to each size. Add
 * gives a region a layer in a shared sheet, uploads its heights and tiles and notes the range of
 * heights in its squares. Before a camera culls, Draw renews the light of lamps and descends from
 * each region's largest square, dividing what is near and leaving out what can't be seen. After a
 * lost device, Restore fills the sheets again from the files kept here.
 */
#include "render/scene/ground_renderer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/render_world.h"
#include "world/terrain/world_settings.h"

namespace render {
namespace {

using engine::Vec2;
using engine::Vec3;
using engine::Vec4;
using gamedata::RegionFile;

constexpr int Cells = 16;       // along the side of a square, whatever its size
constexpr float CellSize = 15;  // of the finest
constexpr float Near = 1.5f;    // times its size, a square is divided
constexpr float RegionSize = CellSize * RegionFile::Cells;

// The corners of the cells, and below those at the edge an apron that hides the gaps between
// squares of different size.
std::unique_ptr<engine::Mesh> MakeSquare() {
  std::vector<Vec3> places;
  std::vector<std::uint32_t> indices;
  constexpr std::uint32_t Row = Cells + 1;
  for (std::uint32_t z = 0; z < Row; ++z)
    for (std::uint32_t x = 0; x < Row; ++x) places.emplace_back(x, 0, z);
  for (std::uint32_t z = 0; z < Cells; ++z)
    for (std::uint32_t x = 0; x < Cells; ++x) {
      const std::uint32_t at = z * Row + x;
      indices.insert(indices.end(), {at, at + Row + 1, at + 1, at, at + Row, at + Row + 1});
    }
  // The steps are unsigned, so 0u - 1 walks backwards by wrapping round. The four edges are walked
  // with the outside on the same hand, which lets one order of indices turn each apron outward.
  // The first point has no neighbour yet to join.
  const auto apron = [&](std::uint32_t first, std::uint32_t step) {
    for (std::uint32_t i = 0; i < Row; ++i) {
      const std::uint32_t above = first + i * step;
      const auto below = static_cast<std::uint32_t>(places.size());
      places.push_back(places[above] - Vec3(0, 1, 0));
      if (i == 0) continue;
      indices.insert(indices.end(), {above - step, above, below, above - step, below, below - 1});
    }
  };
  apron(0, 1);
  apron(Row * Cells + Cells, 0u - 1);
  apron(Row * Cells, 0u - Row);
  apron(Cells, Row);
  auto mesh = std::make_unique<engine::Mesh>("ground");
  mesh->SetPositions(places);
  mesh->SetIndices(indices);
  // The heights are the shader's, and squares out of sight are left out here.
  mesh->SetBounds({{0, -1000, 0}, {Cells, 1000, Cells}});
  return mesh;
}

engine::Picture HeightPicture(const RegionFile& file) {
  engine::Picture picture{.width = RegionFile::Heights, .height = RegionFile::Heights};
  picture.Rgba.resize(file.HeightGrid.size() * 4);
  for (std::size_t i = 0; i < file.HeightGrid.size(); ++i)
    PackHeight(file.HeightGrid[i], &picture.Rgba[i * 4]);
  return picture;
}

bool IsHole(std::uint8_t flags) {
  return (flags & RegionFile::Hole) != 0;
}

}  // namespace

// Three bytes hold steps of 1/1024 from -8192 up: 100 becomes 8292 * 1024 = 8491008, stored as
// 129, 144, 0. Heights beyond that range are clamped. As a float, 16777215.5 would round to
// 16777216, whose lower three bytes are all 0, and the highest ground would become the lowest.
void PackHeight(float height, std::uint8_t* rgba) {
  const float steps = std::clamp((height + 8192) * 1024, 0.0f, 16777215.0f);
  const auto whole = static_cast<std::uint32_t>(steps + 0.5);  // as a double: exact
  rgba[0] = static_cast<std::uint8_t>(whole >> 16);
  rgba[1] = static_cast<std::uint8_t>(whole >> 8);
  rgba[2] = static_cast<std::uint8_t>(whole);
  rgba[3] = 255;
}

// Both subscriptions hold `this`, so the renderer must stay where it is. Settings, maps and tiles
// are kept by reference and have to outlive it.
GroundRenderer::GroundRenderer(const world::WorldSettings& settings, const world::MapTables& maps,
                               TileLayers& tiles)
    : settings_(settings), maps_(maps), tiles_(tiles), square_(MakeSquare()) {
  beforeCull_ =
      engine::renderWorld.BeforeCull.Subscribe([this](engine::Camera* camera) { Draw(*camera); });
  restored_ = engine::Display::Current()->DeviceRestored.Subscribe([this] { Restore(); });
}

GroundRenderer::~GroundRenderer() {
  while (!regions_.empty()) Remove(regions_.begin()->first);
}

// Takes the first free layer. When the sheets are full a new one is made, and the second try
// succeeds in that. It needs the current tiles at once, since Draw passes them on only when they
// change. Sheets stay even when empty, so the regions' pointers to them hold.
void GroundRenderer::FindLayer(Region& region) {
  for (const auto& sheet : sheets_)
    if (const auto layer = sheet->Take()) {
      region.Sheet = sheet.get();
      region.Layer = *layer;
      return;
    }
  sheets_.push_back(std::make_unique<GroundSheet>(std::max(settings_.TileCells, 0.1f)));
  sheets_.back()->SetTiles(shown_);
  FindLayer(region);
}

void GroundRenderer::Add(const world::TerrainRegion& region) {
  Remove(region.Place);
  const RegionFile& file = *region.Ground;
  Region made;
  made.Origin = region.Origin;
  made.File = region.Ground;
  FindLayer(made);

  // An unknown id still takes a place, with an empty name: the file's tiles are indexes into this
  // list, and a gap would shift those that follow.
  for (const std::uint16_t id : file.TileIds) {
    const auto tile = maps_.Tiles.find(id);
    made.Tiles.push_back(
        tiles_.Take(tile == maps_.Tiles.end() ? std::string() : tile->second.Picture));
  }
  made.Holes = std::ranges::any_of(file.Flags, IsHole);
  Fill(made);
  made.Values.Set("_ExTint", Vec4(region.Origin.x, region.Origin.z, made.Layer, 0));

  // From the finest level up, since a coarser square joins the ranges of its four quarters. With
  // 128 cells a region has 8, 4, 2 and 1 squares along its side; on level 1, square (1, 0) joins
  // numbers 2, 3, 10 and 11 of level 0.
  for (int level = 0; level < Levels; ++level) {
    const int across = RegionFile::Cells / Cells >> level;
    for (int z = 0; z < across; ++z)
      for (int x = 0; x < across; ++x) {
        Range range{1e9f, -1e9f};
        const auto add = [&](Range part) {
          range = {std::min(range.Low, part.Low), std::max(range.High, part.High)};
        };
        if (level == 0) {
          for (int j = 0; j <= Cells; ++j)
            for (int i = 0; i <= Cells; ++i) {
              const float height = file.HeightOf(x * Cells + i, z * Cells + j);
              add({height, height});
            }
        } else {
          for (int j = 0; j < 2; ++j)
            for (int i = 0; i < 2; ++i)
              add(made.Ranges[level - 1]
                             [static_cast<std::size_t>((z * 2 + j) * across * 2 + x * 2 + i)]);
        }
        made.Ranges[level].push_back(range);
      }
  }
  regions_.emplace(region.Place, std::move(made));
  Lamps.RegionCame(region);
}

// Red holds the tile's layer, green the shade and blue whether the cell is a hole. A side has one
// more corner than cells, so the last row and column are never holes.
void GroundRenderer::Fill(const Region& region) {
  const RegionFile& file = *region.File;
  engine::Picture ground{.width = RegionFile::Points, .height = RegionFile::Points};
  ground.Rgba.resize(file.Tiles.size() * 4);
  for (int z = 0; z < RegionFile::Points; ++z)
    for (int x = 0; x < RegionFile::Points; ++x) {
      const auto at = static_cast<std::size_t>(z * RegionFile::Points + x);
      const int row = settings_.ShadowFlip > 0.5f ? RegionFile::Cells - z : z;
      const bool hole = x < RegionFile::Cells && z < RegionFile::Cells &&
                        IsHole(file.Flags[static_cast<std::size_t>(z * RegionFile::Cells + x)]);
      ground.Rgba[at * 4] = region.Tiles[file.Tiles[at]];
      ground.Rgba[at * 4 + 1] = file.Shade[static_cast<std::size_t>(row * RegionFile::Points + x)];
      ground.Rgba[at * 4 + 2] = hole ? 255 : 0;
    }
  region.Sheet->Fill(region.Layer, HeightPicture(file), ground);
}

// The sheets come back empty, so Fill has to follow them. The light of lamps is painted again at
// the next Draw.
void GroundRenderer::Restore() {
  tiles_.Restore();
  for (const auto& sheet : sheets_) sheet->Restore();
  for (const auto& [place, region] : regions_) Fill(region);
  Lamps.Restore();
}

// The destructor passes the key of the very entry that is erased here; `place` is a copy, so it
// still serves for RegionLeft afterwards.
void GroundRenderer::Remove(world::RegionPlace place) {
  const auto found = regions_.find(place);
  if (found == regions_.end()) return;
  for (const std::uint8_t tile : found->second.Tiles) tiles_.Release(tile);
  found->second.Sheet->Release(found->second.Layer);
  regions_.erase(found);
  Lamps.RegionLeft(place);
}

GroundRenderer::HeightsLayer GroundRenderer::HeightsOf(world::RegionPlace place) const {
  const auto found = regions_.find(place);
  if (found == regions_.end()) return {};
  return {found->second.Sheet->Heights(), found->second.Layer};
}

struct GroundRenderer::View {
  const engine::Camera& Camera;
  engine::Frustum Frustum;
  Vec3 Place;
  float Near;  // times its size, a square is divided
};

void GroundRenderer::Draw(engine::Camera& camera) {
  nodesDrawn_ = 0;
  if ((camera.Layers & 1) == 0 || regions_.empty()) return;
  if (const engine::Handle<engine::Texture> pictures = tiles_.Pictures(); pictures != shown_) {
    shown_ = pictures;
    for (const auto& sheet : sheets_) sheet->SetTiles(pictures);
  }
  // Small pictures, such as the mirror's, show less.
  const float detail = std::clamp(camera.TargetSize().y / 720, 0.5f, 1.0f);
  // A picture 720 or more high divides squares nearer than 1.5 times their size, one of 360 or
  // less only nearer than 0.75 times.
  const View view{camera, engine::Frustum::Of(camera.Culling()), camera.Owner().Position(),
                  Near * detail};
  for (auto& [place, region] : regions_) {
    ShineOn(place, region);
    Draw(region, Levels - 1, 0, 0, view);
  }
}

// Where no lamp reaches, nothing is uploaded and the layer of light stays as it was; only the
// value tells the shader.
void GroundRenderer::ShineOn(world::RegionPlace place, Region& region) {
  const auto lamps = Lamps.Repaint(place);
  if (!lamps) return;
  const bool shines = !lamps->Rgba.empty();
  if (shines) region.Sheet->Shine(region.Layer, *lamps);
  region.Values.Set("_ExAlpha", shines ? 2.0f : 1.0f);
}

void GroundRenderer::Draw(const Region& region, int level, int x, int z, const View& view) {
  const int across = RegionFile::Cells / Cells >> level;
  const Range range = region.Ranges[level][static_cast<std::size_t>(z * across + x)];
  const float size = RegionSize / static_cast<float>(across);
  const Vec3 corner = region.Origin + Vec3(static_cast<float>(x), 0, static_cast<float>(z)) * size;
  const engine::Bounds box{corner + Vec3(0, range.Low, 0), corner + Vec3(size, range.High, size)};
  // The distance to the nearest point of the box, 0 inside it. A box encloses those of its
  // quarters, so a square left out here rightly takes them with it.
  const float away = glm::distance(glm::clamp(view.Place, box.Least, box.Greatest), view.Place);
  if (away > SightRange || !view.Frustum.Sees(box)) return;
  // At full detail a square 480 wide is divided nearer than 720; the finest, 240 wide, can't be.
  if (level > 0 && away < view.Near * size) {
    for (int j = 0; j < 2; ++j)
      for (int i = 0; i < 2; ++i) Draw(region, level - 1, x * 2 + i, z * 2 + j, view);
    return;
  }
  const float step = size / Cells;
  engine::Mat4 place(1);
  place[0].x = place[2].z = step;
  place[1].y = step;
  place[3] = Vec4(corner, 1);
  // Each camera has its own choice of squares, so they are drawn for this one alone.
  engine::renderWorld.Draw(*square_, region.Sheet->Paper(region.Holes), place,
                           {.Only = &view.Camera, .Values = &region.Values});
  ++nodesDrawn_;
}

}  // namespace render
