#pragma once

#include <cstdint>

#include "world/entities/entity_record.h"

namespace world {

// One matter of the registry's, with its own state: ground items that expire, leaning with the
// ground, and whatever other rooms add with `EntityManager::Add`. The registry owns it and calls
// it; a failing one is caught alone. Main thread only.
class EntityService {
 public:
  virtual ~EntityService() = default;

  // What moves: where everybody is, and how he fares. Goes on whether anybody looks or not, so it
  // neither draws nor sounds, and needs nobody's body. In order of adding.
  virtual void Step(double /*now*/, float /*seconds*/) {}
  virtual void LateStep(double /*now*/, float /*seconds*/) {
  }  // the own character has made his step

  // What shows: only in frames in which somebody sees the world, after all have made their steps.
  virtual void Show(double /*now*/, float /*seconds*/) {}
  virtual void LateShow(double /*now*/, float /*seconds*/) {}  // the same, after all late steps
  // Nobody looks any more, or somebody does again: he is to see where things stand, and nothing of
  // how they came about.
  virtual void SightChanged(bool /*seen*/) {}

  virtual void Came(EntityRecord&) {}
  // Somebody has a body now, or another one; also the own character. Everything that shows on it is
  // to be put on (again).
  virtual void BodyCame(Figure&) {}
  // A clip tells of a step, a blow, a sound or an effect.
  virtual void ClipEvent(Figure&, const gamedata::ModelFile::Event&) {}
  // It leaves view; its record is still there. `shown`: the server said so, and effects may play.
  virtual void Leaves(EntityRecord&, bool /*shown*/) {}
  // Nothing about this id is to remain. Also called for ids that were never in view.
  virtual void Forget(std::uint32_t /*uniqueId*/) {}

  virtual void SkillObjectCame(const net::SpawnRecord&) {}  // the registry keeps none of them
};

}  // namespace world
