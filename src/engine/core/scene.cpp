#include "engine/core/scene.h"

#include <algorithm>
#include <functional>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/routines.h"
#include "engine/core/scene_lists.h"
#include "engine/log/log.h"
#include "engine/log/type_name.h"

namespace engine {

void StepList::Add(int order, Component& component, std::function<void()> extra) {
  added_.push_back({order, &component,
                    extra ? std::make_unique<std::function<void()>>(std::move(extra)) : nullptr});
}

void StepList::TakeNew() {
  if (added_.empty()) return;
  const auto lower = [](const Step& a, const Step& b) { return a.order < b.order; };
  const auto middle = static_cast<std::ptrdiff_t>(steps_.size());
  std::stable_sort(added_.begin(), added_.end(), lower);
  std::move(added_.begin(), added_.end(), std::back_inserter(steps_));
  added_.clear();
  std::inplace_merge(steps_.begin(), steps_.begin() + middle, steps_.end(), lower);
}

Scene::Scene(Engine& engine) : engine_(engine), lists_(std::make_unique<Lists>()) {}

Scene::~Scene() {
  // What ends may make something new once more, but not for ever.
  for (int round = 0; round < 8 && !lists_->objects.empty(); ++round) {
    for (std::size_t i = 0; i < lists_->objects.size(); ++i) Bury(*lists_->objects[i]);
    FreeBuried();
  }
}

Object& Scene::Create(std::string name, Object* parent) {
  if (parent && !parent->live_) throw std::invalid_argument("the parent of a new object is gone");
  lists_->objects.push_back(std::unique_ptr<Object>(new Object(*this, std::move(name))));
  Object& object = *lists_->objects.back();
  if (parent) object.SetParent(parent, Object::Keep::LocalValues);
  return object;
}

Object& Scene::Clone(const Object& original, Object* parent) {
  // Nothing is created before all is there; then parts find each other.
  Object& copy = CloneInactive(original);
  copy.SetParent(parent, Object::Keep::LocalValues);
  copy.SetActive(original.activeSelf_);
  return copy;
}

Object& Scene::CloneInactive(const Object& original) {
  Object& copy = Create(original.name_);
  copy.activeSelf_ = copy.active_ = false;
  copy.layer_ = original.layer_;
  copy.position_ = original.position_;
  copy.rotation_ = original.rotation_;
  copy.scale_ = original.scale_;
  for (std::size_t i = 0; i < original.components_.size(); ++i) {
    const Component& component = *original.components_[i];
    if (!component.live_) continue;
    if (!component.type_->copy) {
      LogWarning("A clone of \"" + original.name_ + "\" lacks a component that can't be copied");
      continue;
    }
    auto made = component.type_->copy(component);
    made->enabled_ = component.enabled_;
    copy.Adopt(std::move(made), *component.type_);
  }
  for (const Object* child : original.Children()) {
    Object& part = CloneInactive(*child);
    part.SetParent(&copy, Object::Keep::LocalValues);
    part.activeSelf_ = child->activeSelf_;
  }
  return copy;
}

void Scene::Clear() {
  const auto survives = [](const auto& self, const Object& object) -> bool {
    if (object.survivesClear_) return true;
    return std::ranges::any_of(object.Children(),
                               [&](const Object* child) { return self(self, *child); });
  };
  for (std::size_t i = 0; i < lists_->objects.size(); ++i) {
    Object& object = *lists_->objects[i];
    bool below = false;
    for (const Object* at = object.parent_; at && !below; at = at->parent_)
      below = at->survivesClear_;
    if (!below && !survives(survives, object)) Bury(object);
  }
}

Object* Scene::Find(std::string_view name) const {
  for (const auto& object : lists_->objects)
    if (object->active_ && object->name_ == name) return object.get();
  return nullptr;
}

std::size_t Scene::LiveObjects() const {
  return static_cast<std::size_t>(
      std::ranges::count_if(lists_->objects, [](const auto& object) { return object->live_; }));
}

std::size_t Scene::LiveComponents() const {
  return static_cast<std::size_t>(std::ranges::count_if(
      lists_->components, [](const Component* component) { return component->live_; }));
}

void Scene::VisitActive(const std::function<void(Component&)>& visit) const {
  for (std::size_t i = 0; i < lists_->components.size(); ++i) {
    Component& component = *lists_->components[i];
    if (component.live_ && component.owner_->active_) visit(component);
  }
}

void Scene::Adopt(Component& component) {
  const ComponentType& type = *component.type_;
  lists_->components.push_back(&component);
  if (type.frame) lists_->frame.Add(type.frameOrder, component);
  if (type.late) lists_->late.Add(type.lateOrder, component);
  if (type.gui) lists_->newGui.push_back(&component);
  if (component.owner_->live_)
    Refresh(component);
  else
    Bury(component);
}

void Component::AddLateStep(int order, std::function<void()> step) {
  if (live_) OwnScene().lists_->late.Add(order, *this, std::move(step));
}

void Scene::Refresh(Component& component) {
  const auto shouldRun = [&] {
    return component.live_ && component.enabled_ && component.owner_->active_;
  };
  if (component.live_ && component.owner_->active_ && !component.created_) {
    component.created_ = true;
    Guarded([&] { component.OnCreated(); });
  }
  if (!component.created_ || !component.live_ || component.running_ == shouldRun()) return;
  component.running_ = shouldRun();
  component.stepped_ = component.running_ && component.started_;
  if (component.running_) {
    if (!component.started_) lists_->unstarted.push_back(&component);
    Guarded([&] { component.OnEnabled(); });
  } else {
    Guarded([&] { component.OnDisabled(); });
  }
}

std::vector<Scene::StepTime> StepWatch::LastFrame() const {
  std::vector<Scene::StepTime> times;
  for (const auto& [type, time] : last_) times.push_back({TypeName(type), time.frame, time.late});
  std::ranges::sort(times, std::greater(),
                    [](const Scene::StepTime& time) { return time.frame + time.late; });
  return times;
}

void Scene::MeasureSteps(bool on) {
  lists_->times.Measure(on);
}
std::vector<Scene::StepTime> Scene::StepTimes() const {
  return lists_->times.LastFrame();
}

void Scene::BeginFrame() {
  lists_->times.BeginFrame();
  lists_->frame.TakeNew();
  lists_->late.TakeNew();
  lists_->gui.insert(lists_->gui.end(), lists_->newGui.begin(), lists_->newGui.end());
  lists_->newGui.clear();
  auto starting = std::exchange(lists_->unstarted, {});
  std::ranges::stable_sort(starting, {},
                           [](const Component* each) { return each->type_->frameOrder; });
  for (Component* component : starting) {
    if (!component->running_ || !component->live_ || component->started_) continue;
    component->started_ = component->stepped_ = true;
    Guarded([&] { component->OnStart(); });
  }
}

void Scene::FrameSteps() {
  lists_->frame.Each([this](Component& component, const std::function<void()>*) {
    if (component.stepped_)
      lists_->times.Run(&StepTime::frame, component, [&] { component.OnFrame(); });
  });
}

void Scene::LateSteps() {
  lists_->late.Each([this](Component& component, const std::function<void()>* extra) {
    if (component.stepped_)
      lists_->times.Run(&StepTime::late, component,
                        [&] { extra ? (*extra)() : component.OnLateStep(); });
  });
}

std::span<Component* const> Scene::WithGui() const {
  return lists_->gui;
}

void Scene::Tell(const std::function<void(Component&)>& call) {
  VisitActive([&](Component& component) {
    if (component.created_) Guarded([&] { call(component); });
  });
}

void Scene::Bury(Component& component) {
  if (!component.live_) return;
  component.live_ = component.stepped_ = false;
  component.ReadAsGone();
  lists_->buriedComponents.push_back(&component);
  engine_.AllRoutines().EndAll(component);
}

void Scene::Bury(Object& object) {
  if (!object.live_) return;
  object.live_ = object.active_ = false;
  object.ReadAsGone();
  if (object.parent_) object.parent_->childrenStale_ = true;
  lists_->buriedObjects.push_back(&object);
  for (std::size_t i = 0; i < object.components_.size(); ++i) Bury(*object.components_[i]);
  for (std::size_t i = 0; i < object.children_.size(); ++i) Bury(*object.children_[i]);
}

void Scene::BuryAfter(Object& object, double scaledSeconds) {
  lists_->timed.emplace_back(engine_.Time().Time() + scaledSeconds, object);
}

void Scene::EndFrame() {
  for (std::size_t i = 0; i < lists_->timed.size(); ++i)
    if (lists_->timed[i].first <= engine_.Time().Time())
      if (Object* object = lists_->timed[i].second.Get()) Bury(*object);
  std::erase_if(lists_->timed, [](const auto& each) { return !each.second; });
  FreeBuried();
}

void Scene::FreeBuried() {
  Lists& lists = *lists_;
  while (!lists.buriedComponents.empty() || !lists.buriedObjects.empty()) {
    for (std::size_t i = 0; i < lists.buriedComponents.size(); ++i) {  // may grow meanwhile
      Component& component = *lists.buriedComponents[i];
      if (std::exchange(component.running_, false)) Guarded([&] { component.OnDisabled(); });
      if (component.created_) Guarded([&] { component.OnDestroyed(); });
    }
    // Every list lets go of them before the first one is freed: freeing may call the scene.
    const auto gone = [](const Component& component) { return !component.live_; };
    lists.frame.Drop(gone);
    lists.late.Drop(gone);
    for (auto* list : {&lists.components, &lists.gui, &lists.newGui, &lists.unstarted})
      std::erase_if(*list, [](const Component* each) { return !each->live_; });
    std::vector<std::unique_ptr<Component>> components;
    for (const Component* buried : std::exchange(lists.buriedComponents, {})) {
      auto& siblings = buried->owner_->components_;
      const auto at = std::ranges::find(siblings, buried, &std::unique_ptr<Component>::get);
      components.push_back(std::move(*at));
      siblings.erase(at);
    }
    for (const Object* buried : lists.buriedObjects)
      if (buried->parent_ && buried->parent_->live_) buried->parent_->Children();
    std::vector<std::unique_ptr<Object>> objects;
    if (!std::exchange(lists.buriedObjects, {}).empty()) {
      const auto firstGone = std::stable_partition(lists.objects.begin(), lists.objects.end(),
                                                   [](const auto& each) { return each->live_; });
      std::move(firstGone, lists.objects.end(), std::back_inserter(objects));
      lists.objects.erase(firstGone, lists.objects.end());
    }
    components.clear();
    objects.clear();
  }
  lists.retired.clear();
}

}  // namespace engine
