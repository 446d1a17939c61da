#pragma once

#include "engine/core/geometry.h"
#include "render/scene/ground_ring.h"
#include "world/entities/entity_service.h"

namespace world {
class EntityManager;
class ModelStore;
}  // namespace world

namespace render {

// The rings that turn on the ground: under whoever is selected, and where the own character walks
// to. Nobody is: it stands under the own feet until he is sent somewhere. Joined to the registry of
// entities; main thread only.
class TargetRing final : public world::EntityService {
 public:
  TargetRing(world::EntityManager& registry, world::ModelStore& models)
      : registry_(registry), models_(models) {}

  void LateShow(double now, float seconds) override;

 private:
  void Draw(int picture, engine::Vec3 place, float size, double now);

  world::EntityManager& registry_;
  world::ModelStore& models_;
  GroundRing rings_[4];   // one for each picture
  bool pointed_ = false;  // a place on the ground was the last thing chosen
};

}  // namespace render
