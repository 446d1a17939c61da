/*
 * Keeps the tree of objects: where each stands below its parent, whether it is active, and its
 * components. Setters write local values and mark the cached matrices from there down as stale;
 * the next read computes them anew, ancestors first. A new parent or a changed switch runs down
 * the tree through `RefreshActive`. Child lists are replaced, never shortened in place, and the
 * old ones go to the scene's lists.
 */
#include "engine/core/object.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/scene.h"
#include "engine/core/scene_lists.h"
#include "engine/log/log.h"

namespace engine {

namespace {

Mat4 MatrixOf(Vec3 position, Quat rotation, Vec3 scale) {
  Mat4 matrix = glm::mat4_cast(rotation);
  matrix[0] *= scale.x;
  matrix[1] *= scale.y;
  matrix[2] *= scale.z;
  matrix[3] = Vec4(position, 1);
  return matrix;
}

// An axis scaled to 0 can't be undone, so it gives 0 and not an infinity: a wanted 3 below a 2
// becomes 1.5, below a 0 it becomes 0.
Vec3 Divided(Vec3 value, Vec3 by) {
  for (int i = 0; i < 3; ++i) value[i] = by[i] != 0 ? value[i] / by[i] : 0;
  return value;
}

}  // namespace

Object::Object(Scene& scene, std::string name) : scene_(&scene), name_(std::move(name)) {}
Object::~Object() = default;

void Object::SetLayer(int layer, bool alsoBelow) {
  if (layer < 0 || layer > 31) throw std::out_of_range("a layer is 0 to 31");
  layer_ = layer;
  if (!alsoBelow) return;
  for (Object* child : Children()) child->SetLayer(layer, true);
}

void Object::SetActive(bool active) {
  if (!live_) return;
  activeSelf_ = active;
  RefreshActive();
}

// Stops where nothing changes, since a child depends only on its own state and its parent's
// `active_`. That is why `active_` is set before the children are asked.
void Object::RefreshActive() {
  const bool active = live_ && activeSelf_ && (!parent_ || parent_->active_);
  if (active == active_) return;
  active_ = active;
  // What these calls do may change the lists, and this very object.
  for (std::size_t i = 0; i < components_.size(); ++i) scene_->Refresh(*components_[i]);
  for (Object* child : Children()) child->RefreshActive();
}

void Object::SetParent(Object* parent, Keep keep) {
  if (!live_ || parent == parent_) return;
  if (parent && (parent == this || parent->IsBelow(*this)))
    throw std::invalid_argument("an object can't stand below itself");
  if (parent && !parent->live_) throw std::invalid_argument("the new parent is gone");
  // Read while the old parent still counts; under the new one the same local values may mean
  // another place.
  const Vec3 position = Position(), scale = Scale();
  const Quat rotation = Rotation();
  if (parent_) parent_->childrenStale_ = true;
  Object* const before = std::exchange(parent_, parent);
  // Has to follow the exchange, as `Children` keeps whatever still names this parent. Left for
  // later, an object that came back would stand in the list twice.
  if (before) before->Children();  // drops this one from the list while its parent tells it apart
  if (parent_) parent_->AddChild(*this);
  MoveStale();
  if (keep == Keep::WorldPose) {
    SetPosition(position);
    SetRotation(rotation);
    SetScale(scale);
  }
  RefreshActive();
}

std::span<Object* const> Object::Children() const {
  if (std::exchange(childrenStale_, false)) {
    std::vector<Object*> left = scene_->lists_->EmptyList(children_.size());
    for (Object* child : children_)
      if (child->live_ && child->parent_ == this) left.push_back(child);
    scene_->lists_->Retired.push_back(std::exchange(children_, std::move(left)));
  }
  return children_;
}

void Object::AddChild(Object& child) {
  Children();
  // A full list isn't grown in place, since that would free the entries under a span somebody
  // still holds. A wider copy takes over, asked for at 4 entries, then at twice the size.
  if (children_.size() == children_.capacity()) {
    std::vector<Object*> wider =
        scene_->lists_->EmptyList(std::max<std::size_t>(4, children_.size() * 2));
    wider.assign(children_.begin(), children_.end());
    scene_->lists_->Retired.push_back(std::exchange(children_, std::move(wider)));
  }
  children_.push_back(&child);
}

bool Object::IsBelow(const Object& other) const {
  for (const Object* at = parent_; at; at = at->parent_)
    if (at == &other) return true;
  return false;
}

Object* Object::FindBelow(std::string_view name) const {
  for (Object* child : Children()) {
    if (child->name_ == name) return child;
    if (Object* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

// May stop at a stale object because all below it are stale already: `LocalToWorld` freshens a
// child only after its parent.
void Object::MoveStale() {
  if (placeStale_) return;
  placeStale_ = true;
  for (Object* child : children_) child->MoveStale();
}

void Object::SetLocalPosition(Vec3 position) {
  position_ = position;
  MoveStale();
}

void Object::SetLocalRotation(Quat rotation) {
  rotation_ = rotation;
  MoveStale();
}

void Object::SetLocalScale(Vec3 scale) {
  scale_ = scale;
  MoveStale();
}

Vec3 Object::Position() const {
  return LocalToWorld()[3];
}

Quat Object::Rotation() const {
  return parent_ ? parent_->Rotation() * rotation_ : rotation_;
}

Vec3 Object::Scale() const {
  return parent_ ? parent_->Scale() * scale_ : scale_;
}

void Object::SetPosition(Vec3 position) {
  SetLocalPosition(parent_ ? Vec3(parent_->WorldToLocal() * Vec4(position, 1)) : position);
}

void Object::SetRotation(Quat rotation) {
  SetLocalRotation(parent_ ? glm::normalize(glm::inverse(parent_->Rotation()) * rotation)
                           : rotation);
}

void Object::SetScale(Vec3 scale) {
  SetLocalScale(parent_ ? Divided(scale, parent_->Scale()) : scale);
}

void Object::LookAt(Vec3 point, Vec3 up) {
  const Vec3 way = point - Position();
  if (glm::dot(way, way) == 0) return;
  const Vec3 forward = glm::normalize(way);
  Vec3 right = glm::cross(up, forward);
  // With `up` and `forward` both (0, 1, 0) the product is 0; the x axis then stands in for `up`,
  // which makes `right` (0, 0, 1).
  if (glm::dot(right, right) < 1e-12f)  // straight along `up`: any side will do
    right = glm::cross(std::abs(forward.x) < 0.9f ? Vec3(1, 0, 0) : Vec3(0, 0, 1), forward);
  right = glm::normalize(right);
  SetRotation(
      glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward))));
}

const Mat4& Object::LocalToWorld() const {
  if (placeStale_) {
    localToWorld_ = MatrixOf(position_, rotation_, scale_);
    if (parent_) localToWorld_ = parent_->LocalToWorld() * localToWorld_;
    placeStale_ = false;
  }
  return localToWorld_;
}

Mat4 Object::WorldToLocal() const {
  return glm::inverse(LocalToWorld());
}

void Object::Adopt(std::unique_ptr<Component> component, const ComponentType& type) {
  component->owner_ = this;
  component->type_ = &type;
  hearsDrawing_ |= type.Drawn;
  components_.push_back(std::move(component));
  // Comes last, so that the scene meets a component that has its owner and type and is held by the
  // list.
  scene_->Adopt(*components_.back());
}

void Object::Tell(const std::function<void(Component&)>& call) const {
  // Goes by index and asks for the size each time, since a call may add components and so move the
  // vector's memory.
  for (std::size_t i = 0; i < components_.size(); ++i)
    if (Component& each = *components_[i]; each.live_ && each.running_)
      Guarded([&] { call(each); });
}

void Object::Destroy() {
  scene_->Bury(*this);
}

void Object::DestroyAfter(double scaledSeconds) {
  scene_->BuryAfter(*this, scaledSeconds);
}

}  // namespace engine
