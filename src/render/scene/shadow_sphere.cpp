/*
 * Lays a small grid of points on the ground under each body and draws all grids as one mesh.
 * Update is the way in: Lay places the points of a body that changed, Cut rebuilds texture
 * coordinates and triangles when the number of shadows changes, and Paint sends positions and
 * colours. prints_ remembers what was laid, so bodies at rest cost no new ground heights, and
 * drawn_ tells how many shadows the mesh holds.
 */
#include "render/scene/shadow_sphere.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/render_world.h"
#include "render/scene/scenery_looks.h"

namespace render {
namespace {

using engine::Vec2;
using engine::Vec3;

constexpr float Radius = 2.6f, Length = 5.2f;  // for a body of scale 1
constexpr float Alpha = 70 / 255.0f, LongAlpha = 50 / 255.0f;
constexpr float AboveGround = 0.1f;
constexpr int Queue = 2985;                 // below footprints
constexpr Vec2 FromLight{-0.664f, 0.747f};  // on the ground

// One of the points of a shadow around its body; a long one begins under it.
Vec2 PointOf(int number, int side, int detail) {
  const Vec2 part = Vec2(number % side, number / side) / static_cast<float>(side - 1) * 2.0f - 1.0f;
  if (detail < 2) return part * Radius;
  const Vec2 across(FromLight.y, -FromLight.x);
  // Along the light, the points run from Radius behind the body to Length before it, -2.6 to 5.2
  // at scale 1; across, they keep the width of the round shadow.
  return across * part.x * Radius + FromLight * ((part.y + 1) / 2 * (Radius + Length) - Radius);
}

}  // namespace

std::unique_ptr<ShadowSphere> ShadowSphere::Make(world::WorldTerrain& world, SceneryLooks& looks) {
  auto picture = looks.LoadPicture("skybox/shadowsphere.ddj");
  return picture ? std::make_unique<ShadowSphere>(world, std::move(picture)) : nullptr;
}

ShadowSphere::ShadowSphere(world::WorldTerrain& world, engine::Handle<engine::Texture> picture)
    : world_(world),
      paper_(engine::Material::Make("Tornvale/Effect", "round shadows")),
      mesh_(std::make_unique<engine::Mesh>("round shadows")) {
  mesh_->SetOftenChanging(true);
  paper_->SetMainTexture(std::move(picture));
  paper_->Set("_SrcBlend", 5.0f);
  paper_->Set("_DstBlend", 10.0f);
  paper_->SetRenderQueue(Queue);
}

// With drawn_ at 0, the next shadows differ in number, so Cut and Paint fill the emptied mesh
// again.
void ShadowSphere::Release() {
  prints_.clear();
  mesh_->Clear();
  drawn_ = 0;
}

bool ShadowSphere::Lay(const Body& body, std::size_t number, int detail) {
  // Numbers come without gaps, so at most one print is added here. NaN equals nothing, so a new
  // print can't pass for one already laid.
  if (number == prints_.size()) prints_.push_back({.Body = {Vec3(NAN)}, .Places = {}});
  Print& print = prints_[number];
  if (print.Body == body && detail == detail_) return false;
  print.Body = body;
  for (int i = 0; i < Side * Side; ++i) {
    const Vec2 at = PointOf(i, Side, detail) * body.Scale;
    Vec3& place = print.Places[i];
    place = body.Place + Vec3(at.x, 0, at.y);
    place.y = world_->GroundHeightAt(place) + AboveGround;
  }
  return true;
}

void ShadowSphere::Update(int detail, std::span<const Body> bodies) {
  if (!world_ || detail == 0 || bodies.empty()) return Release();
  std::size_t number = 0;
  bool changed = false;
  for (const Body& body : bodies) {
    if (number > Most) break;
    // A body out of reach of the first uses up no number. Lay stands before the "or", as it has to
    // run even when an earlier body has changed.
    if (glm::distance(body.Place, bodies.front().Place) <= Reach)
      changed = Lay(body, number++, detail) || changed;
  }
  prints_.resize(number);
  // Only after the loop, as Lay compares with the old detail, but before Paint, which chooses the
  // alpha by the new one.
  detail_ = detail;
  if (number != drawn_) Cut(number);
  if (changed || number != drawn_) Paint();
  drawn_ = number;
  engine::renderWorld.Draw(*mesh_, *paper_, engine::Mat4(1));
}

// What stays the same as long as there are as many.
void ShadowSphere::Cut(std::size_t number) {
  uvs_.clear();
  indices_.clear();
  for (std::uint32_t at = 0; at < number * Side * Side; ++at) {
    // Counted within each grid, so no triangle joins two shadows. Were Side 4, point 21 would be
    // column 1, row 1 of the second grid.
    const std::uint32_t column = at % Side, row = at / Side % Side;
    uvs_.emplace_back(Vec2(column, row) / static_cast<float>(Side - 1));
    if (column > 0 && row > 0)
      indices_.insert(indices_.end(), {at, at - 1 - Side, at - 1, at, at - Side, at - 1 - Side});
  }
  mesh_->SetUvs(uvs_);
  mesh_->SetIndices(indices_);
}

void ShadowSphere::Paint() {
  places_.clear();
  colors_.clear();
  for (const Print& print : prints_) {
    places_.insert(places_.end(), std::begin(print.Places), std::end(print.Places));
    const float alpha = print.Body.Depth * (detail_ > 1 ? LongAlpha : Alpha);
    // Only the points just added take this colour; those of earlier prints keep theirs. A Depth of
    // 0.5 gives 35 for a round shadow, 25 for a long one.
    colors_.resize(places_.size(), {0, 0, 0, static_cast<std::uint8_t>(alpha * 255 + 0.5f)});
  }
  mesh_->SetPositions(places_);
  mesh_->SetColors(colors_);
}

}  // namespace render
