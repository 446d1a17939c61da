#include "render/body/body_glows.h"

#include "world/body/body_model.h"

namespace render {

void BodyGlows::BodyCame(world::Figure& figure) {
  world::BodyModel* body = figure.Body.get();
  if (!body || !body->Shape()) return;
  PlayStandingEffects(effects_, body->Shape()->File(),
                      {.Root = body->Root(),
                       .Node = [body](std::string_view name) { return body->FindBone(name); },
                       .Body = body},
                      world_);
}

}  // namespace render
