#pragma once

#include <functional>
#include <memory>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "gamedata/formats/model_file.h"

namespace engine {
class Renderer;
}
namespace options {
class OptionsStore;
}
namespace world {
class BodyModel;
struct WorldSettings;
}  // namespace world

namespace render {

class EffectPlayer;
class EffectStore;

// What a glow asks about the world that it stands in; shared by all of a world.
struct GlowWorld {
  const world::WorldSettings& Settings;  // the hour
  options::OptionsStore& Options;
  std::function<float(engine::Vec3)> GroundAt;  // not a number where there is none
  mutable double LogSince = -1;                 // game time; since the first light stood
};

// The light of lamps and torches lies over the picture, and so fades when something comes before
// it. Some burn at night only. On the effect's object; main thread only.
class GlowFade final : public engine::Component {
 public:
  static constexpr int LateOrder = 90;  // the camera stands, effects are still to come

  // Nothing for an effect that neither glows nor keeps hours.
  static void AttachGlowFade(EffectPlayer& player, const gamedata::ModelFile::Effect& effect,
                             std::shared_ptr<const GlowWorld> world);
  GlowFade(EffectPlayer& player, const gamedata::ModelFile::Effect& effect,
           std::shared_ptr<const GlowWorld> world);

  float Alpha() const { return alpha_; }
  bool Visible() const { return visible_; }

  void OnLateStep() override;

 private:
  void Fade();
  bool GlowLineBlocked(engine::Vec3 from, engine::Vec3 to) const;
  void Look(engine::Vec3 eye);
  void LogGlowState(bool lit) const;

  engine::Handle<EffectPlayer> player_;
  engine::Handle<engine::Renderer> renderer_;  // of the same object, once it is there
  std::shared_ptr<const GlowWorld> world_;
  const bool glows_, timed_;
  const float before_;  // so far from it one looks at the air in front
  float alpha_ = 0;
  double looksAgain_ = 0;  // game time
  bool visible_ = false;
};

// All that a model brings along: flames, smoke, glows.
struct StandingPlace {
  engine::Object& Root;
  std::function<engine::Object*(std::string_view)> Node;  // on which one hangs; null: the root
  world::BodyModel* Body = nullptr;                       // with which they are seen
};
void PlayStandingEffects(EffectStore& effects, const gamedata::ModelFile& model,
                         const StandingPlace& place, const std::shared_ptr<const GlowWorld>& world);

}  // namespace render
