#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/component_type.h"
#include "engine/core/geometry.h"

namespace engine {

class Scene;

// What the world is made of: a name, a place below a parent, and components. The scene owns it.
// After `Destroy` it and all below it read as gone; memory is freed at the end of the frame.
// Left-handed: x right, y up, z forward. Angles are degrees. Main thread only.
class Object final : public Mortal {
 public:
  enum class Keep { WorldPose, LocalValues };

  ~Object();

  const std::string& Name() const { return name_; }
  int Layer() const { return layer_; }
  void SetLayer(int layer, bool alsoBelow = false);  // 0 to 31
  bool ActiveSelf() const { return activeSelf_; }
  bool Active() const { return active_; }  // itself and every ancestor
  void SetActive(bool active);
  void SurviveClear(bool survive) { survivesClear_ = survive; }  // it, its ancestors, all below

  Scene& OwnScene() const { return *scene_; }
  Object* Parent() const { return parent_; }
  void SetParent(Object* parent, Keep keep = Keep::WorldPose);
  // Stays valid until the frame ends, also while children are destroyed, added or taken away.
  std::span<Object* const> Children() const;
  bool IsBelow(const Object& other) const;
  Object* FindBelow(std::string_view name) const;  // depth first, itself not included

  Vec3 LocalPosition() const { return position_; }
  Quat LocalRotation() const { return rotation_; }
  Vec3 LocalScale() const { return scale_; }
  void SetLocalPosition(Vec3 position);
  void SetLocalRotation(Quat rotation);
  void SetLocalScale(Vec3 scale);
  Vec3 Position() const;
  Quat Rotation() const;
  Vec3 Scale() const;  // exact as long as no turned object stands below an unevenly scaled one
  void SetPosition(Vec3 position);
  void SetRotation(Quat rotation);
  void SetScale(Vec3 scale);
  Vec3 Right() const { return Rotation() * Vec3(1, 0, 0); }
  Vec3 Up() const { return Rotation() * Vec3(0, 1, 0); }
  Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }
  void LookAt(Vec3 point, Vec3 up = {0, 1, 0});
  const Mat4& LocalToWorld() const;
  Mat4 WorldToLocal() const;

  // Created here and now; while the object is inactive, once it first becomes active.
  template <class T, class... Arguments>
  T& Add(Arguments&&... arguments) {
    auto component = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    T& added = *component;
    Adopt(std::move(component), ComponentType::Of<T>());
    return added;
  }
  template <class T>
  T* Find() const {
    for (std::size_t i = 0; i < components_.size(); ++i)
      if (T* found = dynamic_cast<T*>(components_[i].get()); found && IsLive(*found)) return found;
    return nullptr;
  }
  template <class T>
  T* FindInChildren(bool inactiveToo = false) const {
    if (!active_ && !inactiveToo) return nullptr;
    if (T* found = Find<T>()) return found;
    for (Object* child : Children())
      if (T* found = child->FindInChildren<T>(inactiveToo)) return found;
    return nullptr;
  }
  template <class T>
  T* FindInAncestors() const {
    for (const Object* at = this; at; at = at->parent_)
      if (T* found = at->Find<T>()) return found;
    return nullptr;
  }

  // A call such as `OnBeforeDrawn` for every component that is on.
  void Tell(const std::function<void(Component&)>& call) const;
  bool HearsDrawing() const { return hearsDrawing_; }  // some component overrides `OnBeforeDrawn`

  void Destroy();
  void DestroyAfter(double scaledSeconds);

 private:
  friend class Component;
  friend class Scene;
  Object(Scene& scene, std::string name);
  void Adopt(std::unique_ptr<Component> component, const ComponentType& type);
  static bool IsLive(const Component& component) { return component.IsLive(); }
  void AddChild(Object& child);
  void RefreshActive();
  void MoveStale();  // its place and those below must be computed anew

  Scene* scene_;
  std::string name_;
  int layer_ = 0;
  bool live_ = true;
  bool activeSelf_ = true;
  bool active_ = true;
  bool survivesClear_ = false;
  bool hearsDrawing_ = false;
  Object* parent_ = nullptr;
  mutable std::vector<Object*> children_;
  mutable bool childrenStale_ = false;  // some in the list are gone or have moved away
  std::vector<std::unique_ptr<Component>> components_;
  Vec3 position_{0};
  Quat rotation_{1, 0, 0, 0};
  Vec3 scale_{1};
  mutable Mat4 localToWorld_{1};
  mutable bool placeStale_ = true;  // then so are all below
};

}  // namespace engine
