#pragma once

#include <functional>
#include <map>
#include <memory>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/scene.h"
#include "engine/log/log.h"

namespace engine {

// One kind of step of all components, by order number and then in order of adding.
class StepList {
 public:
  void Add(int order, Component& component, std::function<void()> extra = nullptr);
  void TakeNew();  // those added since join the others
  template <class Visit>
  void Each(const Visit& visit) {
    constexpr std::size_t Ahead = 4;  // in a crowd the way to the memory takes longer than the step
    for (std::size_t i = 0; i < steps_.size(); ++i) {
      if (i + Ahead < steps_.size()) Fetch(*steps_[i + Ahead].Component);
      visit(*steps_[i].Component, steps_[i].Extra.get());
    }
  }
  template <class Gone>
  void Drop(const Gone& gone) {
    std::erase_if(steps_, [&](const Step& step) { return gone(*step.Component); });
    std::erase_if(added_, [&](const Step& step) { return gone(*step.Component); });
  }

 private:
  struct Step {
    int Order;
    engine::Component* Component;
    std::unique_ptr<std::function<void()>> Extra;  // none: the class's own step
  };
  // What all components have, and the first fields of its class.
  static void Fetch(const Component& component) {
    constexpr std::size_t Line = 64, Lines = 3;
    for (std::size_t at = 0; at < Lines * Line; at += Line)
      __builtin_prefetch(reinterpret_cast<const char*>(&component) + at);
  }
  std::vector<Step> steps_;
  std::vector<Step> added_;
};

// Adds up what the steps of each class take.
class StepWatch {
 public:
  void Measure(bool on) {
    on_ = on;
    now_.clear();
    last_.clear();
  }
  void BeginFrame() {
    if (!on_) return;
    std::swap(last_, now_);
    now_.clear();
  }
  // Runs the step, and counts its time for `part` of the entry of the component's class.
  template <class Call>
  void Run(double Scene::StepTime::*part, const Component& component, const Call& call) {
    if (!on_) {
      Guarded(call);
      return;
    }
    const std::type_index type = typeid(component);  // before the call: it may end the component
    const Stopwatch watch;
    Guarded(call);
    now_[type].*part += watch.Seconds();
  }
  std::vector<Scene::StepTime> LastFrame() const;

 private:
  bool on_ = false;
  std::map<std::type_index, Scene::StepTime> now_, last_;
};

// What a `Scene` keeps.
struct Scene::Lists {
  std::vector<std::unique_ptr<Object>> Objects;
  std::vector<Component*> Components;  // in order of adding
  StepList Frame, Late;
  StepWatch Times;
  std::vector<Component*> Gui, NewGui;
  std::vector<Component*> Unstarted;
  std::vector<std::pair<double, Handle<Object>>> Timed;  // when to destroy it
  std::vector<Object*> BuriedObjects;
  std::vector<Component*> BuriedComponents;
  // Lists of children that a caller may still walk, and those that may be filled anew.
  std::vector<std::vector<Object*>> Retired, Spare;

  std::vector<Object*> EmptyList(std::size_t room) {
    std::vector<Object*> list;
    if (!Spare.empty()) {
      list = std::move(Spare.back());
      Spare.pop_back();
    }
    list.reserve(room);
    return list;
  }
  void FreeRetired() {
    constexpr std::size_t MostSpare = 64;
    for (std::vector<Object*>& list : Retired) {
      if (Spare.size() == MostSpare) break;
      list.clear();
      Spare.push_back(std::move(list));
    }
    Retired.clear();
  }
};

}  // namespace engine
