/*
 * Passes a component's requests on to the scene, which it reaches through its owner, and to the
 * engine's routines, which it reaches through that scene.
 */
#include "engine/core/component.h"

#include "engine/core/engine.h"
#include "engine/core/routines.h"
#include "engine/core/scene.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

Scene& Component::OwnScene() const {
  return owner_->OwnScene();
}

Engine& Component::OwnEngine() const {
  return OwnScene().OwnEngine();
}

void Component::SetEnabled(bool enabled) {
  enabled_ = enabled;
  // Without an owner only the flag is kept, so it can be set before the component is attached.
  if (owner_) OwnScene().Refresh(*this);
}

void Component::Destroy() {
  OwnScene().Bury(*this);
}

RoutineHandle Component::Start(Routine routine) {
  if (!live_) return {};
  return OwnEngine().AllRoutines().Start(*this, std::move(routine));
}

}  // namespace engine
