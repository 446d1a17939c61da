/*
 * Keeps the objects and components of the world and takes them through a frame. BeginFrame merges
 * the steps added since and runs OnStart, FrameSteps and LateSteps walk the ordered lists, and
 * EndFrame frees what was destroyed. Destruction has two phases: Bury marks things as gone and
 * queues them, and FreeBuried later makes the last callbacks and releases the memory, so raw
 * pointers in the lists stay valid during the steps. Refresh turns the flags of a living component
 * into OnCreated, OnEnabled and OnDisabled.
 */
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

// New steps wait in added_ until TakeNew, so that one added in the middle of Each doesn't move
// steps_ under the walk.
void StepList::Add(int order, Component& component, std::function<void()> extra) {
  added_.push_back({order, &component,
                    extra ? std::make_unique<std::function<void()>>(std::move(extra)) : nullptr});
}

// Sorts just the new steps and merges them in, both stably, so that steps of equal order stay in
// order of adding: 0, 10 joined by new 10, 0 become 0, new 0, 10, new 10.
void StepList::TakeNew() {
  if (added_.empty()) return;
  const auto lower = [](const Step& a, const Step& b) { return a.Order < b.Order; };
  const auto middle = static_cast<std::ptrdiff_t>(steps_.size());
  std::stable_sort(added_.begin(), added_.end(), lower);
  std::move(added_.begin(), added_.end(), std::back_inserter(steps_));
  added_.clear();
  std::inplace_merge(steps_.begin(), steps_.begin() + middle, steps_.end(), lower);
}

Scene::Scene(Engine& engine) : engine_(engine), lists_(std::make_unique<Lists>()) {}

Scene::~Scene() {
  // What ends may make something new once more, but not for ever.
  for (int round = 0; round < 8 && !lists_->Objects.empty(); ++round) {
    for (std::size_t i = 0; i < lists_->Objects.size(); ++i) Bury(*lists_->Objects[i]);
    FreeBuried();
  }
}

Object& Scene::Create(std::string name, Object* parent) {
  if (parent && !parent->live_) throw std::invalid_argument("the parent of a new object is gone");
  lists_->Objects.push_back(std::unique_ptr<Object>(new Object(*this, std::move(name))));
  Object& object = *lists_->Objects.back();
  if (parent) object.SetParent(parent, Object::Keep::LocalValues);
  return object;
}

Object& Scene::Clone(const Object& original, Object* parent) {
  // Nothing is created before all is there; then parts find each other.
  Object& copy = CloneInactive(original);
  // Linked only now that the subtree is complete, so the original itself may be the parent without
  // the copy being copied in turn.
  copy.SetParent(parent, Object::Keep::LocalValues);
  copy.SetActive(original.activeSelf_);
  return copy;
}

Object& Scene::CloneInactive(const Object& original) {
  Object& copy = Create(original.name_);
  // Keeps Refresh from calling OnCreated while the components come in below.
  copy.activeSelf_ = copy.active_ = false;
  copy.layer_ = original.layer_;
  copy.position_ = original.position_;
  copy.rotation_ = original.rotation_;
  copy.scale_ = original.scale_;
  for (std::size_t i = 0; i < original.components_.size(); ++i) {
    const Component& component = *original.components_[i];
    if (!component.live_) continue;
    if (!component.type_->Copy) {
      LogWarning("A clone of \"" + original.name_ + "\" lacks a component that can't be copied");
      continue;
    }
    auto made = component.type_->Copy(component);
    made->enabled_ = component.enabled_;
    copy.Adopt(std::move(made), *component.type_);
  }
  for (const Object* child : original.Children()) {
    Object& part = CloneInactive(*child);
    part.SetParent(&copy, Object::Keep::LocalValues);
    // Sets the flag alone: the part stays inactive under the inactive copy until the top one is
    // switched on.
    part.activeSelf_ = child->activeSelf_;
  }
  return copy;
}

void Scene::Clear() {
  // An object stays if it, something below it or something above it is marked. With A over B and
  // D, and B over C, a mark on B keeps A, B and C, while D goes.
  const auto survives = [](const auto& self, const Object& object) -> bool {
    if (object.survivesClear_) return true;
    return std::ranges::any_of(object.Children(),
                               [&](const Object* child) { return self(self, *child); });
  };
  for (std::size_t i = 0; i < lists_->Objects.size(); ++i) {
    Object& object = *lists_->Objects[i];
    bool below = false;
    for (const Object* at = object.parent_; at && !below; at = at->parent_)
      below = at->survivesClear_;
    if (!below && !survives(survives, object)) Bury(object);
  }
}

Object* Scene::Find(std::string_view name) const {
  // Passes over buried objects too, since Bury clears active_.
  for (const auto& object : lists_->Objects)
    if (object->active_ && object->name_ == name) return object.get();
  return nullptr;
}

std::size_t Scene::LiveObjects() const {
  return static_cast<std::size_t>(
      std::ranges::count_if(lists_->Objects, [](const auto& object) { return object->live_; }));
}

std::size_t Scene::LiveComponents() const {
  return static_cast<std::size_t>(std::ranges::count_if(
      lists_->Components, [](const Component* component) { return component->live_; }));
}

// Goes by index because visit may add components, which are then reached as well. It doesn't ask
// enabled_, so disabled components of an active object are included.
void Scene::VisitActive(const std::function<void(Component&)>& visit) const {
  for (std::size_t i = 0; i < lists_->Components.size(); ++i) {
    Component& component = *lists_->Components[i];
    if (component.live_ && component.owner_->active_) visit(component);
  }
}

void Scene::Adopt(Component& component) {
  const ComponentType& type = *component.type_;
  lists_->Components.push_back(&component);
  if (type.Frame) lists_->Frame.Add(type.FrameOrder, component);
  if (type.Late) lists_->Late.Add(type.LateOrder, component);
  if (type.Gui) lists_->NewGui.push_back(&component);
  // A component added to an object that is already gone is buried at once, without OnCreated, so
  // that FreeBuried gets to free it.
  if (component.owner_->live_)
    Refresh(component);
  else
    Bury(component);
}

void Component::AddLateStep(int order, std::function<void()> step) {
  if (live_) OwnScene().lists_->Late.Add(order, *this, std::move(step));
}

// The callbacks may lead back in here, so flags are set before the calls, and shouldRun is asked
// anew rather than kept. OnCreated comes once, when the object is first active, even if the
// component itself is disabled.
void Scene::Refresh(Component& component) {
  const auto shouldRun = [&] {
    return component.live_ && component.enabled_ && component.owner_->active_;
  };
  if (component.live_ && component.owner_->active_ && !component.created_) {
    component.created_ = true;
    Guarded([&] { component.OnCreated(); });
  }
  // OnCreated may have destroyed or disabled the component, or an inner Refresh may have done this
  // work already.
  if (!component.created_ || !component.live_ || component.running_ == shouldRun()) return;
  component.running_ = shouldRun();
  // On the first run, steps wait for OnStart in BeginFrame; a component that has started before
  // steps again at once.
  component.stepped_ = component.running_ && component.started_;
  if (component.running_) {
    if (!component.started_) lists_->Unstarted.push_back(&component);
    Guarded([&] { component.OnEnabled(); });
  } else {
    Guarded([&] { component.OnDisabled(); });
  }
}

std::vector<Scene::StepTime> StepWatch::LastFrame() const {
  std::vector<Scene::StepTime> times;
  for (const auto& [type, time] : last_) times.push_back({TypeName(type), time.Frame, time.Late});
  // Ranks by the sum: 2 ms in Frame and 2 ms in Late come before 3 ms in Frame alone.
  std::ranges::sort(times, std::greater(),
                    [](const Scene::StepTime& time) { return time.Frame + time.Late; });
  return times;
}

void Scene::MeasureSteps(bool on) {
  lists_->Times.Measure(on);
}
std::vector<Scene::StepTime> Scene::StepTimes() const {
  return lists_->Times.LastFrame();
}

void Scene::BeginFrame() {
  lists_->Times.BeginFrame();
  lists_->Frame.TakeNew();
  lists_->Late.TakeNew();
  // NewGui is kept apart so that components added during a frame don't move the list behind a span
  // from WithGui.
  lists_->Gui.insert(lists_->Gui.end(), lists_->NewGui.begin(), lists_->NewGui.end());
  lists_->NewGui.clear();
  // Components that OnStart brings in land in the fresh list and start in the next frame.
  auto starting = std::exchange(lists_->Unstarted, {});
  std::ranges::stable_sort(starting, {},
                           [](const Component* each) { return each->type_->FrameOrder; });
  for (Component* component : starting) {
    // One that is switched off now drops out, and Refresh enters it again when it next runs. One
    // switched off and on before its start is listed twice; started_ skips the second entry.
    if (!component->running_ || !component->live_ || component->started_) continue;
    // Set before OnStart: if that disables the component, Refresh clears stepped_, and setting it
    // afterwards would undo this.
    component->started_ = component->stepped_ = true;
    Guarded([&] { component->OnStart(); });
  }
}

void Scene::FrameSteps() {
  lists_->Frame.Each([this](Component& component, const std::function<void()>*) {
    // Asked at the step itself, so a component that an earlier step disabled or destroyed is
    // skipped in the same frame.
    if (component.stepped_)
      lists_->Times.Run(&StepTime::Frame, component, [&] { component.OnFrame(); });
  });
}

void Scene::LateSteps() {
  lists_->Late.Each([this](Component& component, const std::function<void()>* extra) {
    if (component.stepped_)
      lists_->Times.Run(&StepTime::Late, component,
                        [&] { extra ? (*extra)() : component.OnLateStep(); });
  });
}

std::span<Component* const> Scene::WithGui() const {
  return lists_->Gui;
}

void Scene::Tell(const std::function<void(Component&)>& call) {
  VisitActive([&](Component& component) {
    // Leaves out a component whose object is active but for which Refresh has not yet come to
    // OnCreated.
    if (component.created_) Guarded([&] { call(component); });
  });
}

// Leaves running_ as it is, because FreeBuried reads it to know whether OnDisabled is still owed.
void Scene::Bury(Component& component) {
  if (!component.live_) return;
  component.live_ = component.stepped_ = false;
  component.ReadAsGone();
  lists_->BuriedComponents.push_back(&component);
  engine_.AllRoutines().EndAll(component);
}

// Takes the whole subtree along. live_ falls first, so a component added while routines end here
// is buried by Adopt.
void Scene::Bury(Object& object) {
  if (!object.live_) return;
  object.live_ = object.active_ = false;
  object.ReadAsGone();
  if (object.parent_) object.parent_->childrenStale_ = true;
  lists_->BuriedObjects.push_back(&object);
  for (std::size_t i = 0; i < object.components_.size(); ++i) Bury(*object.components_[i]);
  for (std::size_t i = 0; i < object.children_.size(); ++i) Bury(*object.children_[i]);
}

void Scene::BuryAfter(Object& object, double scaledSeconds) {
  // Counts in game time: 2 seconds asked for at time 10 fall due in the first EndFrame at 12 or
  // later.
  lists_->Timed.emplace_back(engine_.Time().Time() + scaledSeconds, object);
}

void Scene::EndFrame() {
  for (std::size_t i = 0; i < lists_->Timed.size(); ++i)
    if (lists_->Timed[i].first <= engine_.Time().Time())
      if (Object* object = lists_->Timed[i].second.Get()) Bury(*object);
  // Drops the entries whose handle has become empty, however the object was destroyed.
  std::erase_if(lists_->Timed, [](const auto& each) { return !each.second; });
  FreeBuried();
}

void Scene::FreeBuried() {
  Lists& lists = *lists_;
  // Callbacks and destructors may bury more, so this goes on until both lists are empty.
  while (!lists.BuriedComponents.empty() || !lists.BuriedObjects.empty()) {
    for (std::size_t i = 0; i < lists.BuriedComponents.size(); ++i) {  // may grow meanwhile
      Component& component = *lists.BuriedComponents[i];
      // Clearing running_ first makes OnDisabled come once. A component that was never created
      // hears neither call.
      if (std::exchange(component.running_, false)) Guarded([&] { component.OnDisabled(); });
      if (component.created_) Guarded([&] { component.OnDestroyed(); });
    }
    // Every list lets go of them before the first one is freed: freeing may call the scene.
    const auto gone = [](const Component& component) { return !component.live_; };
    lists.Frame.Drop(gone);
    lists.Late.Drop(gone);
    for (auto* list : {&lists.Components, &lists.Gui, &lists.NewGui, &lists.Unstarted})
      std::erase_if(*list, [](const Component* each) { return !each->live_; });
    std::vector<std::unique_ptr<Component>> components;
    for (const Component* buried : std::exchange(lists.BuriedComponents, {})) {
      auto& siblings = buried->owner_->components_;
      const auto at = std::ranges::find(siblings, buried, &std::unique_ptr<Component>::get);
      components.push_back(std::move(*at));
      siblings.erase(at);
    }
    // Called for its effect: Bury marked the parent's list of children as stale, and it has to be
    // rebuilt before the objects it points to are freed.
    for (const Object* buried : lists.BuriedObjects)
      if (buried->parent_ && buried->parent_->live_) buried->parent_->Children();
    std::vector<std::unique_ptr<Object>> objects;
    if (!std::exchange(lists.BuriedObjects, {}).empty()) {
      // Stable, because Find returns the first match in order of adding: A, gone B, C become A, C,
      // with B moved to the end.
      const auto firstGone = std::stable_partition(lists.Objects.begin(), lists.Objects.end(),
                                                   [](const auto& each) { return each->live_; });
      std::move(firstGone, lists.Objects.end(), std::back_inserter(objects));
      lists.Objects.erase(firstGone, lists.Objects.end());
    }
    // Components go before objects, so that a component's destructor can still reach its owner.
    components.clear();
    objects.clear();
  }
  lists.FreeRetired();
}

}  // namespace engine
