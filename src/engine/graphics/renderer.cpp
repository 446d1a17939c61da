/*
 * Keeps enabled renderers in lists that can be walked, and works out the boxes around them. An
 * enabled renderer stands in one list, its group's or the world's ungrouped one, and knows its
 * place there; groups do the same in the world's two lists. What chooses the list, `group_` or
 * `hidden_`, may change only between leaving and joining.
 */
#include "engine/graphics/renderer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/object.h"
#include "engine/graphics/render_world.h"

namespace engine {

RendererGroup::RendererGroup() {
  Join();
}

RendererGroup::~RendererGroup() {
  while (!members_.empty()) members_.back()->SetGroup(nullptr);
  Leave();
}

std::vector<RendererGroup*>& RendererGroup::List() const {
  return hidden_ ? renderWorld.hiddenGroups_ : renderWorld.groups_;
}

void RendererGroup::Join() {
  place_ = List().size();
  List().push_back(this);
}

// The last entry fills the gap, so leaving takes no search but upsets the order. With 5 entries
// and `place_` 1, entry 4 moves to 1 and is told so.
void RendererGroup::Leave() {
  auto& list = List();
  list.back()->place_ = place_;
  list[place_] = list.back();
  list.pop_back();
}

void RendererGroup::SetHidden(bool hidden) {
  if (hidden == hidden_) return;
  Leave();
  hidden_ = hidden;
  Join();
}

// Filled in the order of `members_`, so the same index fits both. A member that merely moves keeps
// its old box here.
const std::vector<Bounds>& RendererGroup::Boxes() {
  if (boxes_.empty())
    for (const Renderer* member : members_) boxes_.push_back(member->WorldBounds());
  return boxes_;
}

Renderer::Renderer(Handle<Mesh> mesh, Handle<Material> material) : mesh_(std::move(mesh)) {
  if (material) materials_.push_back(std::move(material));
}

void Renderer::CopyFields(const Renderer& from) {
  mesh_ = from.mesh_;
  materials_ = from.materials_;
  DrawnAs = from.DrawnAs;
  Hidden = from.Hidden;
  Range = from.Range;
  Dissolved = from.Dissolved;
  Values = from.Values;
  Ways = from.Ways;
  bounds_ = from.bounds_;
  boneRows_ = from.boneRows_;
}

void Renderer::SetMaterial(Handle<Material> material, std::size_t part) {
  if (materials_.size() <= part) materials_.resize(part + 1);
  materials_[part] = std::move(material);
}

// Callers are about to add or remove, so the group's boxes are dropped on the way.
std::vector<Renderer*>& Renderer::List() const {
  if (group_) group_->boxes_.clear();
  return group_ ? group_->members_ : renderWorld.ungrouped_;
}

void Renderer::SetGroup(RendererGroup* group) {
  if (group == group_.Get()) return;
  const bool listed = listed_;
  OnDisabled();
  group_ = group;
  if (listed) OnEnabled();
}

void Renderer::OnEnabled() {
  listed_ = true;
  place_ = List().size();
  List().push_back(this);
}

void Renderer::OnDisabled() {
  if (!std::exchange(listed_, false)) return;
  auto& list = List();
  list.back()->place_ = place_;
  list[place_] = list.back();
  list.pop_back();
}

// Matrices are stored by columns, the shader reads rows. The fourth row is left out, so 4 bones
// take 12 vectors.
void Renderer::SetBones(std::span<const Mat4> bones) {
  boneRows_.resize(bones.size() * 3);
  Vec4* to = boneRows_.data();
  for (const Mat4& bone : bones)
    for (int row = 0; row < 3; ++row)
      *to++ = {bone[0][row], bone[1][row], bone[2][row], bone[3][row]};
  skinBoundsStale_ = true;
}

Bounds Renderer::WorldBounds() const {
  const Mesh* mesh = mesh_.Get();
  if (!mesh) return bounds_.Moved(Owner().LocalToWorld());
  if (std::exchange(skinBoundsStale_, false)) {
    bounds_ = {};
    const std::vector<Vec4>& spheres = mesh->BoneSpheres();
    for (std::size_t i = 0; i < std::min(spheres.size(), boneRows_.size() / 3); ++i) {
      if (spheres[i].w < 0) continue;
      const Vec4 center(Vec3(spheres[i]), 1);
      const Vec4* rows = &boneRows_[i * 3];
      const Vec3 place(glm::dot(rows[0], center), glm::dot(rows[1], center),
                       glm::dot(rows[2], center));
      // A row's length times the radius is how far the moved ball reaches along that axis; the
      // longest covers all three. At double size, a radius of 0.5 gives 1.
      const auto squared = [](Vec3 row) { return glm::dot(row, row); };
      const float stretch =
          std::sqrt(std::max({squared(rows[0]), squared(rows[1]), squared(rows[2])}));
      bounds_.Add({place - stretch * spheres[i].w, place + stretch * spheres[i].w});
    }
  }
  return (bounds_.Empty() ? mesh->LocalBounds() : bounds_).Moved(Owner().LocalToWorld());
}

// Measured by the corner farthest from the mesh's origin: a box from (-1, 0, -1) to (1, 2, 1)
// gives 1.5 * 2.45, about 3.7 to each side. The scale is read from the y axis alone, so it has to
// be even.
Bounds Renderer::ReachInWorld() const {
  constexpr float Stretched = 1.5f;  // against the pose it was made in
  const Mesh* mesh = mesh_.Get();
  if (!mesh || boneRows_.empty()) return WorldBounds();
  const Bounds& made = mesh->LocalBounds();
  if (made.Empty()) return made;
  const Mat4& place = Owner().LocalToWorld();
  const Vec3 center = place * Vec4(made.Center(), 1);
  const Vec3 reach(Stretched * glm::length(Vec3(place[1])) *
                   glm::length(glm::max(glm::abs(made.Least), glm::abs(made.Greatest))));
  return {center - reach, center + reach};
}

// Seen in frame 7, it counts during 7 and 8.
bool Renderer::SeenLastFrame() const {
  return seenInFrame_ + 1 >= renderWorld.Frame();
}

Bounds ShownBounds(const Object& object) {
  Bounds all;
  if (const auto* renderer = object.Find<Renderer>();
      renderer && renderer->Enabled() && !renderer->Hidden)
    all.Add(renderer->WorldBounds());
  for (const Object* child : object.Children()) all.Add(ShownBounds(*child));
  return all;
}

}  // namespace engine
