/*
 * Dims the glow of a light when something comes between it and the camera, and switches timed
 * lights off by day. `PlayStandingEffects` starts a model's effects and passes each to
 * `AttachGlowFade`, which puts a `GlowFade` on the object of those that need one. On each late
 * step `Fade` settles whether the light burns, has `Look` test the line of sight now and then, and
 * moves the strength towards the result.
 */
#include "render/effects/glow_fade.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/log/app_log.h"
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

// `before_` is one less than the level: 11 gives 10. An effect that is only timed has level 0 and
// so gets -1, which is never used, since `Fade` returns before `Look` when `glows_` is false.
GlowFade::GlowFade(EffectPlayer& player, const gamedata::ModelFile::Effect& effect,
                   std::shared_ptr<const GlowWorld> world)
    : player_(player),
      world_(std::move(world)),
      glows_(effect.GlowLevel != 0),
      timed_(effect.Timed),
      before_(static_cast<float>(effect.GlowLevel) - 1) {}

void GlowFade::OnLateStep() {
  if (!player_) return;
  Fade();
  if (world_->Settings.GlowLog > 0) LogGlowState(player_->Enabled());
}

// For whoever looks into why a light shows or doesn't.
void GlowFade::LogGlowState(bool lit) const {
  constexpr double Waits = 3;
  constexpr float Near = 120;
  const engine::Clocks& time = OwnEngine().Time();
  // The first light to come here starts the wait for all that share this world. From 5 s with a
  // `GlowLog` of 10, lines are written from 8 s up to 18 s.
  if (world_->LogSince < 0) world_->LogSince = time.Time() + Waits;
  const engine::Camera* camera = engine::MainCamera();
  const Vec3 at = Owner().Position();
  if (time.Time() < world_->LogSince ||
      time.Time() >= world_->LogSince + world_->Settings.GlowLog || !camera ||
      glm::distance(camera->Owner().Position(), at) > Near ||
      !world_->Options.Current().LightEffect())
    return;
  const EffectPlayer::Live live = player_->CountLive();
  engine::LogGame(fmt::format(
      "glow f{} t{:.3f} at {:.1f},{:.1f},{:.1f} lit {} time {:.3f} glow {} visible {} "
      "alpha {:.3f} quads {} quadAlpha {:.1f}",
      time.Frame(), time.Time(), at.x, at.y, at.z, lit ? 1 : 0, world_->Settings.TimeOfDay,
      glows_ ? 1 : 0, visible_ ? 1 : 0, alpha_, live.Pieces, live.Alpha));
}

void GlowFade::Fade() {
  constexpr float FadesIn = 0.17f;  // seconds
  if (!renderer_) renderer_ = Owner().Find<engine::Renderer>();
  engine::Renderer* const renderer = renderer_.Get();
  const bool on = !timed_ || AmbientTable::IsNight(world_->Settings.TimeOfDay);
  // The two components are switched, not their object, so that this one goes on stepping and can
  // light them again.
  if (player_->Enabled() != on) player_->SetEnabled(on);
  if (renderer && renderer->Enabled() != on) renderer->SetEnabled(on);
  if (!on) {
    alpha_ = 0;
    // Zero makes `Look` test at once when the light burns again, instead of trusting an old
    // answer.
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
    // At 0.017 s a frame the step is 0.1, so a full fade takes ten frames.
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
  // The line ends `before_` short of the light, so what stands right around it doesn't count. With
  // `before_` 10 and the eye 40 away, the 30 next to the eye are tested; from 10 inwards both ends
  // are the eye, and nothing blocks.
  visible_ = !GlowLineBlocked(eye, away > before_ ? at + (eye - at) / away * before_ : eye);
}

bool GlowFade::GlowLineBlocked(Vec3 from, Vec3 to) const {
  constexpr int Parts = 12;
  const Vec3 way = to - from;
  const float length = glm::length(way);
  if (length <= 0) return false;
  if (engine::CastRay({from, way / length}, length, {.Triggers = false})) return true;
  if (!world_->GroundAt) return false;
  // The ends are left out: on a line of 24, the 11 points lie 2 apart. Where the ground is not a
  // number the comparison is false, so the point counts as free.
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
    // A bone that `Node` doesn't find falls back to the root, so the effect still plays.
    engine::Object* const node = effect.Bone.empty() ? nullptr : place.Node(effect.Bone);
    EffectPlayer* player = EffectPlayer::PlayEffect(effects, effect.File, node ? *node : place.Root,
                                                    effect.Scale, effect.Position, Sight);
    if (!player) continue;
    if (place.Body) player->Of = *place.Body;
    player->OnlyWithBody = place.Body != nullptr;
    GlowFade::AttachGlowFade(*player, effect, world);
  }
}

}  // namespace render
