#include "render/scene/ground_renderer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/render_world.h"
#include "world/terrain/world_settings.h"

namespace render {
namespace {

using engine::Vec2;
using engine::Vec3;
using engine::Vec4;
using gamedata::RegionFile;

constexpr int kCells = 16;       // along the side of a square, whatever its size
constexpr float kCellSize = 15;  // of the finest
constexpr float kNear = 1.5f;    // times its size, a square is divided
constexpr float kRegion = kCellSize * RegionFile::Cells;

// The corners of the cells, and below those at the edge an apron that hides the gaps between
// squares of different size.
std::unique_ptr<engine::Mesh> MakeSquare() {
  std::vector<Vec3> places;
  std::vector<std::uint32_t> indices;
  constexpr std::uint32_t kRow = kCells + 1;
  for (std::uint32_t z = 0; z < kRow; ++z)
    for (std::uint32_t x = 0; x < kRow; ++x) places.emplace_back(x, 0, z);
  for (std::uint32_t z = 0; z < kCells; ++z)
    for (std::uint32_t x = 0; x < kCells; ++x) {
      const std::uint32_t at = z * kRow + x;
      indices.insert(indices.end(), {at, at + kRow + 1, at + 1, at, at + kRow, at + kRow + 1});
    }
  const auto apron = [&](std::uint32_t first, std::uint32_t step) {
    for (std::uint32_t i = 0; i < kRow; ++i) {
      const std::uint32_t above = first + i * step;
      const auto below = static_cast<std::uint32_t>(places.size());
      places.push_back(places[above] - Vec3(0, 1, 0));
      if (i == 0) continue;
      indices.insert(indices.end(), {above - step, above, below, above - step, below, below - 1});
    }
  };
  apron(0, 1);
  apron(kRow * kCells + kCells, 0u - 1);
  apron(kRow * kCells, 0u - kRow);
  apron(kCells, kRow);
  auto mesh = std::make_unique<engine::Mesh>("ground");
  mesh->SetPositions(places);
  mesh->SetIndices(indices);
  // The heights are the shader's, and squares out of sight are left out here.
  mesh->SetBounds({{0, -1000, 0}, {kCells, 1000, kCells}});
  return mesh;
}

std::unique_ptr<engine::Texture> HeightPicture(const RegionFile& file) {
  engine::Picture picture{.width = RegionFile::Heights, .height = RegionFile::Heights};
  picture.rgba.resize(file.HeightGrid.size() * 4);
  for (std::size_t i = 0; i < file.HeightGrid.size(); ++i)
    PackHeight(file.HeightGrid[i], &picture.rgba[i * 4]);
  return engine::Texture::FromPicture(picture,
                                      {.filter = engine::Filter::Point, .name = "ground heights"});
}

}  // namespace

void PackHeight(float height, std::uint8_t* rgba) {
  const float steps = std::clamp((height + 8192) * 1024, 0.0f, 16777215.0f);
  const auto whole = static_cast<std::uint32_t>(std::lround(steps));
  rgba[0] = static_cast<std::uint8_t>(whole >> 16);
  rgba[1] = static_cast<std::uint8_t>(whole >> 8);
  rgba[2] = static_cast<std::uint8_t>(whole);
  rgba[3] = 255;
}

GroundRenderer::GroundRenderer(const world::WorldSettings& settings, const world::MapTables& maps,
                               TileLayers& tiles)
    : settings_(settings), maps_(maps), tiles_(tiles), square_(MakeSquare()) {
  beforeCull_ =
      engine::renderWorld.BeforeCull.Subscribe([this](engine::Camera* camera) { Draw(*camera); });
}

GroundRenderer::~GroundRenderer() {
  while (!regions_.empty()) Remove(regions_.begin()->first);
}

void GroundRenderer::Add(const world::TerrainRegion& region) {
  Remove(region.Place);
  const RegionFile& file = *region.Ground;
  Region made{.origin = region.Origin, .heights = HeightPicture(file)};

  for (const std::uint16_t id : file.TileIds) {
    const auto tile = maps_.Tiles.find(id);
    made.layers.push_back(
        tiles_.Take(tile == maps_.Tiles.end() ? std::string() : tile->second.Picture));
  }
  engine::Picture ground{.width = RegionFile::Points, .height = RegionFile::Points};
  ground.rgba.resize(file.Tiles.size() * 4);
  for (int z = 0; z < RegionFile::Points; ++z)
    for (int x = 0; x < RegionFile::Points; ++x) {
      const auto at = static_cast<std::size_t>(z * RegionFile::Points + x);
      const int row = settings_.ShadowFlip > 0.5f ? RegionFile::Cells - z : z;
      const bool hole =
          x < RegionFile::Cells && z < RegionFile::Cells &&
          (file.Flags[static_cast<std::size_t>(z * RegionFile::Cells + x)] & RegionFile::Hole) != 0;
      ground.rgba[at * 4] = made.layers[file.Tiles[at]];
      ground.rgba[at * 4 + 1] = file.Shade[static_cast<std::size_t>(row * RegionFile::Points + x)];
      ground.rgba[at * 4 + 2] = hole ? 255 : 0;
    }
  made.ground = engine::Texture::FromPicture(
      ground, {.filter = engine::Filter::Point, .name = "ground tiles"});

  made.material = engine::Material::Make("Tornvale/Terrain");
  made.material->Set("_Tiles", engine::Handle<engine::Texture>(tiles_.Pictures()));
  made.material->Set("_Ground", engine::Handle<engine::Texture>(*made.ground));
  made.material->Set("_Heights", engine::Handle<engine::Texture>(*made.heights));
  made.material->Set("_Origin", Vec4(region.Origin.x, region.Origin.z, kCellSize, 0));
  made.material->Set("_TileCells", std::max(settings_.TileCells, 0.1f));

  for (int level = 0; level < kLevels; ++level) {
    const int across = RegionFile::Cells / kCells >> level;
    for (int z = 0; z < across; ++z)
      for (int x = 0; x < across; ++x) {
        Range range{1e9f, -1e9f};
        const auto add = [&](Range part) {
          range = {std::min(range.low, part.low), std::max(range.high, part.high)};
        };
        if (level == 0) {
          for (int j = 0; j <= kCells; ++j)
            for (int i = 0; i <= kCells; ++i) {
              const float height = file.HeightOf(x * kCells + i, z * kCells + j);
              add({height, height});
            }
        } else {
          for (int j = 0; j < 2; ++j)
            for (int i = 0; i < 2; ++i)
              add(made.ranges[level - 1]
                             [static_cast<std::size_t>((z * 2 + j) * across * 2 + x * 2 + i)]);
        }
        made.ranges[level].push_back(range);
      }
  }
  regions_.emplace(region.Place, std::move(made));
}

void GroundRenderer::Remove(world::RegionPlace place) {
  const auto found = regions_.find(place);
  if (found == regions_.end()) return;
  for (const std::uint8_t layer : found->second.layers) tiles_.Release(layer);
  regions_.erase(found);
}

engine::Handle<engine::Texture> GroundRenderer::HeightsOf(world::RegionPlace place) const {
  const auto found = regions_.find(place);
  return found == regions_.end() ? nullptr : found->second.heights.get();
}

struct GroundRenderer::View {
  const engine::Camera& camera;
  engine::Frustum frustum;
  Vec3 place;
  float near;  // times its size, a square is divided
};

void GroundRenderer::Draw(engine::Camera& camera) {
  nodesDrawn_ = 0;
  if ((camera.Layers & 1) == 0 || regions_.empty()) return;
  if (const engine::Handle<engine::Texture> pictures = tiles_.Pictures(); pictures != shown_) {
    shown_ = pictures;
    for (const auto& [place, region] : regions_) region.material->Set("_Tiles", pictures);
  }
  // Small pictures, such as the mirror's, show less.
  const float detail = std::clamp(camera.TargetSize().y / 720, 0.5f, 1.0f);
  const View view{camera, engine::Frustum::Of(camera.Culling()), camera.Owner().Position(),
                  kNear * detail};
  for (const auto& [place, region] : regions_) Draw(region, kLevels - 1, 0, 0, view);
}

void GroundRenderer::Draw(const Region& region, int level, int x, int z, const View& view) {
  const int across = RegionFile::Cells / kCells >> level;
  const Range range = region.ranges[level][static_cast<std::size_t>(z * across + x)];
  const float size = kRegion / static_cast<float>(across);
  const Vec3 corner = region.origin + Vec3(static_cast<float>(x), 0, static_cast<float>(z)) * size;
  const engine::Bounds box{corner + Vec3(0, range.low, 0), corner + Vec3(size, range.high, size)};
  const float away = glm::distance(glm::clamp(view.place, box.least, box.greatest), view.place);
  if (away > SightRange || !view.frustum.Sees(box)) return;
  if (level > 0 && away < view.near * size) {
    for (int j = 0; j < 2; ++j)
      for (int i = 0; i < 2; ++i) Draw(region, level - 1, x * 2 + i, z * 2 + j, view);
    return;
  }
  const float step = size / kCells;
  engine::Mat4 place(1);
  place[0].x = place[2].z = step;
  place[1].y = step;
  place[3] = Vec4(corner, 1);
  engine::renderWorld.Draw(*square_, *region.material, place, {.Only = &view.camera});
  ++nodesDrawn_;
}

}  // namespace render
