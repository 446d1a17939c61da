#pragma once

#include <memory>
#include <utility>

#include "render/effects/glow_fade.h"
#include "world/entities/entity_service.h"

namespace render {

// The torches and flames that bodies bring along. Joined to the registry of entities.
class BodyGlows final : public world::EntityService {
 public:
  BodyGlows(EffectStore& effects, GlowWorld world)
      : effects_(effects), world_(std::make_shared<const GlowWorld>(std::move(world))) {}

  void BodyCame(world::Figure& figure) override;

 private:
  EffectStore& effects_;
  std::shared_ptr<const GlowWorld> world_;
};

}  // namespace render
