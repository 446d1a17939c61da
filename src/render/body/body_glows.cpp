/*
 * Starts the standing effects that belong to a model's file, both for a body when it comes and for
 * things worn on it whenever the model store reports them. The same GlowWorld is shared by all
 * these effects.
 */
#include "render/body/body_glows.h"

#include <utility>

#include "world/body/body_model.h"

namespace render {

BodyGlows::BodyGlows(world::ModelStore& models, EffectStore& effects, GlowWorld world)
    : effects_(effects), world_(std::make_shared<const GlowWorld>(std::move(world))) {
  worn_ = models.Worn.Subscribe([this](world::BodyModel* body, std::string_view, int,
                                       const auto& worn) {
    // Names are looked up in the worn model itself here, not among the bones of the body that
    // BodyCame searches.
    for (const world::ShownModel& model : worn)
      PlayStandingEffects(effects_, model.Shape().File(),
                          {.Root = model.Base(),
                           .Node = [&](std::string_view name) { return model.FindOwnNode(name); },
                           .Body = body},
                          world_);
  });
}

void BodyGlows::BodyCame(world::Figure& figure) {
  world::BodyModel* body = figure.Body.get();
  // A figure may come without a body, or with one that has no shape yet.
  if (!body || !body->Shape()) return;
  PlayStandingEffects(effects_, body->Shape()->File(),
                      {.Root = body->Root(),
                       .Node = [body](std::string_view name) { return body->FindBone(name); },
                       .Body = body},
                      world_);
}

}  // namespace render
