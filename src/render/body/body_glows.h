#pragma once

#include <memory>

#include "engine/core/event.h"
#include "render/effects/glow_fade.h"
#include "world/entities/entity_service.h"

namespace world {
class ModelStore;
}

namespace render {

// The torches and flames that bodies bring along, and what they hold and wear. Joined to the
// registry of entities.
class BodyGlows final : public world::EntityService {
 public:
  BodyGlows(world::ModelStore& models, EffectStore& effects, GlowWorld world);

  void BodyCame(world::Figure& figure) override;

 private:
  EffectStore& effects_;
  std::shared_ptr<const GlowWorld> world_;
  engine::Subscription worn_;
};

}  // namespace render
