#pragma once

#include <memory>

#include "engine/core/geometry.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "world/entities/entity_service.h"

namespace world {
class EntityManager;
class ModelStore;
}  // namespace world

namespace render {

// The ring that turns on the ground where the own character walks to. Joined to the registry of
// entities; main thread only.
class TargetRing final : public world::EntityService {
 public:
  TargetRing(world::EntityManager& registry, world::ModelStore& models)
      : registry_(registry), models_(models) {}

  void LateStep(double now, float seconds) override;

 private:
  void Draw(const char* picture, engine::Vec3 place, double now);

  world::EntityManager& registry_;
  world::ModelStore& models_;
  std::unique_ptr<engine::Mesh> mesh_;
  std::unique_ptr<engine::Material> material_;
};

}  // namespace render
