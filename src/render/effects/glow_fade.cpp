#include "render/effects/glow_fade.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/space/ray_casts.h"
#include "options/options_store.h"
#include "render/effects/effect_player.h"
#include "render/sound/ambient_table.h"
#include "world/body/body_model.h"
#include "world/terrain/world_settings.h"

namespace render {

using engine::Vec3;

void GlowFade::AttachGlowFade(EffectPlayer& player, const gamedata::ModelFile::Effect& effect,
                              std::shared_ptr<const GlowWorld> world) {
  if (effect.GlowLevel == 0 && !effect.Timed) return;
  player.Owner().Add<GlowFade>(player, effect, std::move(world));
}

GlowFade::GlowFade(EffectPlayer& player, const gamedata::ModelFile::Effect& effect,
                   std::shared_ptr<const GlowWorld> world)
    : player_(player),
      world_(std::move(world)),
      glows_(effect.GlowLevel != 0),
      timed_(effect.Timed),
      before_(static_cast<float>(effect.GlowLevel) - 1) {}

void GlowFade::OnLateStep() {
  constexpr float FadesIn = 0.17f;  // seconds
  if (!player_) return;
  auto* renderer = Owner().Find<engine::Renderer>();
  const bool on = !timed_ || AmbientTable::IsNight(world_->Settings.TimeOfDay);
  if (player_->Enabled() != on) player_->SetEnabled(on);
  if (renderer && renderer->Enabled() != on) renderer->SetEnabled(on);
  if (!on) {
    alpha_ = 0;
    looksAgain_ = 0;
    return;
  }
  if (!glows_) return;
  const engine::Camera* camera = engine::MainCamera();
  if (!camera || !world_->Options.Current().LightEffect()) {
    player_->SetEffectGlow(false, 1);
    alpha_ = 0;
    looksAgain_ = 0;
    return;
  }
  if (renderer && !renderer->SeenLastFrame()) {
    alpha_ = 0;
  } else {
    Look(camera->Owner().Position());
    const auto step = static_cast<float>(OwnEngine().Time().FrameTime()) / FadesIn;
    alpha_ = std::clamp(alpha_ + (visible_ ? step : -step), 0.0f, 1.0f);
  }
  player_->SetEffectGlow(true, alpha_);
}

// Twice a second is enough.
void GlowFade::Look(Vec3 eye) {
  constexpr double Between = 0.501;
  const double now = OwnEngine().Time().Time();
  if (now < looksAgain_) return;
  looksAgain_ = now + Between;
  const Vec3 at = Owner().Position();
  const float away = glm::distance(eye, at);
  visible_ = !GlowLineBlocked(eye, away > before_ ? at + (eye - at) / away * before_ : eye);
}

bool GlowFade::GlowLineBlocked(Vec3 from, Vec3 to) const {
  constexpr int Parts = 12;
  const Vec3 way = to - from;
  const float length = glm::length(way);
  if (length <= 0) return false;
  if (engine::CastRay({from, way / length}, length, {.Triggers = false})) return true;
  if (!world_->GroundAt) return false;
  for (int i = 1; i < Parts; ++i) {
    const Vec3 point = from + way * (static_cast<float>(i) / Parts);
    if (point.y < world_->GroundAt(point)) return true;
  }
  return false;
}

void PlayStandingEffects(EffectStore& effects, const gamedata::ModelFile& model,
                         const StandingPlace& place,
                         const std::shared_ptr<const GlowWorld>& world) {
  constexpr float Sight = 600;
  for (const gamedata::ModelFile::Effect& effect : model.Effects) {
    engine::Object* const node = effect.Bone.empty() ? nullptr : place.Node(effect.Bone);
    EffectPlayer* player = EffectPlayer::PlayEffect(effects, effect.File, node ? *node : place.Root,
                                                    effect.Scale, effect.Position, Sight);
    if (!player) continue;
    if (place.Body) player->Of = *place.Body;
    GlowFade::AttachGlowFade(*player, effect, world);
  }
}

}  // namespace render
