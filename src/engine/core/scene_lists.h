#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/scene.h"

namespace engine {

// One kind of step of all components, by order number and then in order of adding.
class StepList {
 public:
  void Add(int order, Component& component, std::function<void()> extra = nullptr);
  void TakeNew();  // those added since join the others
  template <class Visit>
  void Each(const Visit& visit) {
    for (const Step& step : steps_) visit(*step.component, step.extra.get());
  }
  template <class Gone>
  void Drop(const Gone& gone) {
    std::erase_if(steps_, [&](const Step& step) { return gone(*step.component); });
    std::erase_if(added_, [&](const Step& step) { return gone(*step.component); });
  }

 private:
  struct Step {
    int order;
    Component* component;
    std::unique_ptr<std::function<void()>> extra;  // none: the class's own step
  };
  std::vector<Step> steps_;
  std::vector<Step> added_;
};

// What a `Scene` keeps.
struct Scene::Lists {
  std::vector<std::unique_ptr<Object>> objects;
  std::vector<Component*> components;  // in order of adding
  StepList frame, late;
  std::vector<Component*> gui, newGui;
  std::vector<Component*> unstarted;
  std::vector<std::pair<double, Handle<Object>>> timed;  // when to destroy it
  std::vector<Object*> buriedObjects;
  std::vector<Component*> buriedComponents;
  std::vector<std::vector<Object*>> retired;  // lists of children that a caller may still walk
};

}  // namespace engine
