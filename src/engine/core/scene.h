#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/object.h"

namespace engine {

class Engine;

// Every object there is. Runs the steps of their components in the order of the frame. Owned by the
// `Engine`; main thread only.
class Scene {
 public:
  explicit Scene(Engine& engine);
  ~Scene();  // everything left is told `OnDisabled` and `OnDestroyed`

  Object& Create(std::string name, Object* parent = nullptr);
  // The whole subtree: same names, layers and places; components are made anew with their public
  // fields.
  Object& Clone(const Object& original, Object* parent = nullptr);
  void Clear();                               // all but the objects marked to survive
  Object* Find(std::string_view name) const;  // the first active one in order of adding

  // Active ones, in the order in which they were added.
  template <class T>
  std::vector<T*> FindAll() const {
    std::vector<T*> found;
    VisitActive([&](Component& component) {
      if (T* match = dynamic_cast<T*>(&component)) found.push_back(match);
    });
    return found;
  }

  Engine& OwnEngine() const { return engine_; }
  std::size_t LiveObjects() const;
  std::size_t LiveComponents() const;

  // How long the steps of each class took in the last frame, the longest first; empty unless
  // measured.
  struct StepTime {
    std::string Name;
    double Frame = 0, Late = 0;  // seconds
  };
  void MeasureSteps(bool on);
  std::vector<StepTime> StepTimes() const;

  // The parts of a frame, called by the `Engine` in this order.
  void BeginFrame();  // takes up what was added since, and runs the start steps
  void FrameSteps();
  void LateSteps();
  void EndFrame();  // frees what was destroyed
  // Those that override `OnGui`, in order of adding; ask `HearsSteps` before each call.
  std::span<Component* const> WithGui() const;
  // A call such as `OnPaused` for every active component.
  void Tell(const std::function<void(Component&)>& call);

 private:
  friend class Component;
  friend class Object;
  struct Lists;
  void VisitActive(const std::function<void(Component&)>& visit) const;
  void Adopt(Component& component);
  // Brings `component` to where its object's and its own flag say it should be.
  void Refresh(Component& component);
  void Bury(Component& component);
  void Bury(Object& object);
  void BuryAfter(Object& object, double scaledSeconds);
  void FreeBuried();
  Object& CloneInactive(const Object& original);

  Engine& engine_;
  std::unique_ptr<Lists> lists_;
};

}  // namespace engine
