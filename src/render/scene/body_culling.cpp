#include "render/scene/body_culling.h"

#include <algorithm>
#include <optional>

#include "engine/graphics/camera.h"
#include "engine/graphics/render_world.h"
#include "render/scene/water_reflection.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/view_state.h"

namespace render {

using engine::Frustum;
using engine::Vec3;

BodyCulling::BodyCulling(world::EntityManager& entities, const world::ViewState& view)
    : Entities(entities), view_(view) {}

bool BodyCulling::BodyInView(const Frustum& planes, Vec3 position, float height) {
  height = std::max(height, 20.0f);
  // Wings, weapons and mounts reach beyond the body.
  return planes.Sees(position + Vec3(0, height / 2, 0), 0.75f * height + 25);
}

void BodyCulling::OnLateStep() {
  constexpr float LeastMove = 0.0015f;  // of the picture's height: about a pixel
  if (!Entities) return;
  const engine::Camera* main = engine::MainCamera();
  std::optional<Frustum> seen, mirrored;
  if (main) seen = Frustum::Of(main->Culling());
  // Phones draw the mirror every other frame. It will show what the camera sees now.
  if (main && WaterReflection::LastFrame >= engine::renderWorld.Frame() - 2)
    mirrored = Frustum::Of(main->Culling() * WaterReflection::Mirror(WaterReflection::LastHeight));
  const Vec3 eye = main ? main->Owner().Position() : Vec3(0);
  const float aUnitAway = main ? LeastMove * 2 / main->Projection()[1][1] : 0;
  Entities->Entities.Look([&](const world::EntityRecord& entity) {
    if (!entity.Body) return true;
    const auto in = [&](const Frustum& planes) {
      return BodyInView(planes, entity.Position, entity.PlateHeight);
    };
    const bool shows = !view_.WorldHidden && entity.Body->IsShown() &&
                       (!seen || in(*seen) || (mirrored && in(*mirrored)));
    entity.Body->SetCulled(!shows);
    if (shows) entity.Body->SetLeastMove(aUnitAway * glm::distance(entity.Position, eye));
    return shows;
  });
}

}  // namespace render
