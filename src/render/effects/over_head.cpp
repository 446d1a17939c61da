/*
 * Hangs an effect over a figure's head and keeps it at the right height. `ShowOverHead` starts the
 * effect on the body's root and wraps it in an `OverHead`, whose `Follow` places it and hides it
 * close to the camera. The attachment owns the effect until `End` or `Leave` takes it away.
 */
#include "render/effects/over_head.h"

#include <algorithm>
#include <utility>

#include "engine/graphics/camera.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_tuning.h"
#include "world/body/body_model.h"

namespace render {

namespace {

constexpr float NearestSight = 15;  // to the camera

class OverHead final : public world::Attachment {
 public:
  OverHead(engine::Object& effect, float above) : effect_(effect), above_(above) {}
  // Reached with the effect still held, that is without `End` or `Leave`, it removes the effect at
  // once.
  ~OverHead() override {
    if (effect_) effect_->Destroy();
  }

  void Follow(world::Figure& of) override {
    const engine::Object& root = of.Body->Root();
    // The effect's place is in the root's own units, so the height in the world is divided by the
    // root's scale. A head 18 above the root, `above_` 4 and scale 2 give 11. The lower bound
    // keeps a root shrunk to nothing from dividing by zero.
    const float size = std::max(SmallestParentScale, root.Scale().y);
    const float height = (of.Head().y - root.Position().y + above_) / size;
    if (!effect_) return;
    if (height != height_) effect_->SetLocalPosition({0, height_ = height, 0});
    // It would fill the picture.
    const engine::Camera* camera = engine::MainCamera();
    effect_->SetActive(!camera || glm::distance(effect_->Position(), camera->Owner().Position()) >
                                      NearestSight);
  }
  void End(world::Figure&) override { EffectPlayer::EndEffect(Take()); }
  void Leave() override { Take(); }

 private:
  // Empties the handle, so that the destructor doesn't cut short an effect that is fading out or
  // was left to itself.
  engine::Object* Take() { return std::exchange(effect_, nullptr).Get(); }

  engine::Handle<engine::Object> effect_;
  float above_, height_ = 0;
};

}  // namespace

std::unique_ptr<world::Attachment> ShowOverHead(EffectStore& effects, world::Figure& on,
                                                std::string_view file, float above) {
  constexpr float Fade = 0.3f;  // seconds
  EffectPlayer* player =
      EffectPlayer::PlayEffect(effects, file, on.Body->Root(), 1, engine::Vec3(0), HeadMarkSight);
  if (!player) return nullptr;
  player->Of = *on.Body;
  player->SetEffectFades(Fade, Fade);
  return std::make_unique<OverHead>(player->Owner(), above);
}

}  // namespace render
