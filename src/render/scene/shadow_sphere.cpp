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

void ShadowSphere::Release() {
  prints_.clear();
  mesh_->Clear();
}

const ShadowSphere::Print& ShadowSphere::PrintOf(const Body& body, std::size_t number, int detail) {
  if (number == prints_.size()) prints_.push_back({.Body = {Vec3(NAN), 0}, .Heights = {}});
  Print& print = prints_[number];
  if (print.Body.Place == body.Place && print.Body.Scale == body.Scale && detail == detail_)
    return print;
  print.Body = body;
  for (int i = 0; i < Side * Side; ++i) {
    const Vec2 at = PointOf(i, Side, detail) * body.Scale;
    const Vec3 point = body.Place + Vec3(at.x, 0, at.y);
    print.Heights[i] = world_->GroundHeightAt(point) + AboveGround;
  }
  return print;
}

void ShadowSphere::Update(int detail, std::span<const Body> bodies) {
  if (!world_ || detail == 0 || bodies.empty()) return Release();
  places_.clear();
  uvs_.clear();
  colors_.clear();
  indices_.clear();
  std::size_t number = 0;
  for (const Body& body : bodies) {
    if (number > Most) break;
    if (glm::distance(body.Place, bodies.front().Place) > Reach) continue;
    const Print& print = PrintOf(body, number++, detail);
    const auto first = static_cast<std::uint32_t>(places_.size());
    for (int i = 0; i < Side * Side; ++i) {
      const Vec2 at = PointOf(i, Side, detail) * body.Scale;
      places_.emplace_back(body.Place.x + at.x, print.Heights[i], body.Place.z + at.y);
      uvs_.emplace_back(Vec2(i % Side, i / Side) / static_cast<float>(Side - 1));
      colors_.push_back({0, 0, 0, body.Depth * (detail > 1 ? LongAlpha : Alpha)});
      if (i % Side == 0 || i < Side) continue;
      const std::uint32_t here = first + static_cast<std::uint32_t>(i);
      indices_.insert(indices_.end(),
                      {here, here - 1 - Side, here - 1, here, here - Side, here - 1 - Side});
    }
  }
  prints_.resize(number);
  detail_ = detail;
  mesh_->SetPositions(places_);
  mesh_->SetUvs(uvs_);
  mesh_->SetColors(colors_);
  mesh_->SetIndices(indices_);
  engine::renderWorld.Draw(*mesh_, *paper_, engine::Mat4(1));
}

}  // namespace render
