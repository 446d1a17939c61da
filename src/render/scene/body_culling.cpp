#include "render/scene/body_culling.h"

#include <algorithm>
#include <optional>

#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_world.h"
#include "render/scene/water_reflection.h"
#include "world/body/body_model.h"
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

void BodyCulling::FeelCrowd(int near) {
  constexpr int Many = 100, Few = 40, Most = 4, Settle = 30;
  if (++frames_ < Settle) return;
  const int crowd = std::clamp(crowd_ + (near > Many) - (near < Few), 1, Most);
  if (crowd != crowd_) frames_ = 0;
  crowd_ = crowd;
}

void BodyCulling::OnLateStep() {
  constexpr float LeastMove = 0.0015f;  // of the picture's height: about a pixel
  constexpr float SmallFrom = 64;       // such moves: a tenth of the picture's height
  constexpr float SmallWait = 0.04f;    // seconds: 15 to 20 poses a second
  if (!Entities) return;
  const engine::Camera* main = engine::MainCamera();
  std::optional<Frustum> seen, mirrored;
  if (main) seen = Frustum::Of(main->Culling());
  // Phones draw the mirror every other frame. It will show what the camera sees now.
  if (main && WaterReflection::LastFrame >= engine::renderWorld.Frame() - 2)
    mirrored = Frustum::Of(main->Culling() * WaterReflection::Mirror(WaterReflection::LastHeight));
  const Vec3 eye = main ? main->Owner().Position() : Vec3(0);
  const float aUnitAway = main ? LeastMove * 2 / main->Projection()[1][1] : 0;
  const float smallFrom = SmallFrom * static_cast<float>(crowd_);
  const float smallWait = SmallWait * static_cast<float>(crowd_);
  int near = 0;
  using Sight = world::EntityList::Sight;
  Entities->Entities.Look([&](world::EntityRecord& entity) {
    if (!entity.Body) return Sight::Near;
    const auto in = [&](const Frustum& planes) {
      return BodyInView(planes, entity.Position, entity.PlateHeight);
    };
    const bool shows = view_.IsSeen() && entity.Body->IsShown() &&
                       (!seen || in(*seen) || (mirrored && in(*mirrored)));
    entity.LeastMove = shows ? aUnitAway * glm::distance(entity.Position, eye) : 0;
    entity.Body->SetCulled(!shows);
    // Where nobody looks at all, nobody's turn would come once the frames stop.
    if (!shows) return view_.IsSeen() ? Sight::None : Sight::Near;
    const bool small = entity.LeastMove * smallFrom > entity.PlateHeight;
    entity.Body->SetPatience(entity.LeastMove, small ? smallWait : 0);
    near += !small;
    return small ? Sight::Far : Sight::Near;
  });
  FeelCrowd(near);
}

}  // namespace render
