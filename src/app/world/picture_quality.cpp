/*
 * Carries the player's picture options over to the engine, the model store and the camera in every
 * tick, so no option needs a change event. The idle time is judged first, because the options read
 * after it may depend on whether the game rests. The render scale comes last: the chosen
 * percentage, which the adaptive part may replace. Without a screen nothing happens, and without a
 * main camera glow and scale are left out.
 */
#include "app/world/picture_quality.h"

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/frame_pacing.h"
#include "engine/core/object.h"
#include "engine/graphics/bloom_effect.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/graphics/texture.h"
#include "engine/input/input.h"
#include "gamedata/store/game_textures.h"
#include "options/options_store.h"
#include "render/scene/render_scale.h"
#include "world/body/model_store.h"

namespace app {

namespace {

constexpr double RestsAfter = 60;  // seconds without a touch

// What is bright shines over its edges.
void ShowGlow(engine::Camera& camera, bool glows) {
  // The effect is added when glow is first wanted, and from then on only switched on and off.
  auto* there = camera.Owner().Find<engine::BloomEffect>();
  if (!there && glows) there = &camera.Owner().Add<engine::BloomEffect>();
  if (there) there->SetEnabled(glows);
}

}  // namespace

double PictureQuality::WantedFrame() const {
  const engine::FramePacing& pacing = engine_.Pacing();
  const double refresh = pacing.Refresh().PerSecond();
  // A sync count goes before a target rate: 2 at 60 Hz allows 2/60 s, about 33 ms. Without sync, a
  // target rate of 30 allows 1/30 s, and with no target either it is one refresh.
  if (pacing.SyncCount() > 0) return pacing.SyncCount() / refresh;
  return 1 / (pacing.TargetRate() > 0 ? pacing.TargetRate() : refresh);
}

void PictureQuality::RestWithoutTouches(double now) {
  const engine::Input& input = engine_.Inputs();
  // The touch is noted before the comparison, so it ends the rest in the same tick.
  if (!input.Touches().empty() || !input.GuiEvents().empty()) touchedAt_ = now;
  options_.SetResting(options_.Current().BatterySaver && now - touchedAt_ >= RestsAfter);
}

// Each change counts at once.
void PictureQuality::ChooseModelLooks() {
  const options::GameOptions& options = options_.Current();
  engine::Texture::FilterSlopes(options.Filtering());
  models_.Textures().SetModelDetail(options.TextureDetail());
  models_.ShowMirrors(options.MetalDetail());
  bodies_.Cloth.Moves = options.DynamicAnimation();
}

void PictureQuality::Tick(double now) {
  if (!engine_.HasScreen()) return;
  RestWithoutTouches(now);
  ChooseModelLooks();
  engine::Camera* camera = engine::MainCamera();
  if (!camera) return;
  const options::GameOptions& options = options_.Current();
  ShowGlow(*camera, options.BloomEnabled());
  int percent = options.EffectiveRenderPercent();
  // Without a window nobody sees a late frame, and pictures have to be equal.
  if (options.DynamicResolution && engine_.Screen().HasWindow() &&
      engine_.Time().CaptureRate() == 0)
    percent = adaptive_.PercentFor(percent, engine_.Time().RealFrameTime(), WantedFrame());
  render::RenderScale::ApplyRenderScale(*camera, static_cast<float>(percent) / 100,
                                        options.Brightness);
}

}  // namespace app
