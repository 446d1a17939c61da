#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "combat/effects/skill_effect_rows.h"
#include "engine/core/callback.h"
#include "engine/core/geometry.h"

namespace engine {
class Clocks;
class Object;
class Random;
}  // namespace engine
namespace render {
class EffectStore;
}
namespace world {
class BodyModel;
struct EntityScope;
struct Figure;
class ModelStore;
}  // namespace world

namespace combat {

// What everything needs that shows effects on bodies.
struct EffectServices {
  world::EntityScope& Scope;
  world::ModelStore& Models;  // knows the game data
  render::EffectStore& Effects;
  const engine::Clocks& Time;
  engine::Random& Dice;
};

// Shows and sounds single rows of a set on the bodies that they are meant for. Part of the
// `SkillEffectPlayer`.
class RowPlayer {
 public:
  explicit RowPlayer(const EffectServices& services) : services_(services) {}

  engine::Callback<void(std::string_view file, engine::Vec3 at)> SoundAtHook;
  // By a name of the game data: "SCT_SHAKECAM0" to 3, "SCT_SHAKECAM_MOV0" to 3 on an arrival.
  engine::Callback<void(std::string_view name, bool arrives)> ShakeCamera;
  // A light of the table that burns there for a moment, on somebody.
  engine::Callback<void(std::string_view light, std::uint32_t on, engine::Vec3 at)> Flare;

  struct Stage {
    world::BodyModel& Acting;
    const world::Figure* Target = nullptr;
    bool Loops = false;   // until somebody ends what it answers with
    bool Shakes = false;  // the camera, if the row does
    bool Seen = true;     // else it is only heard
    bool Coarse = false;  // one of many
  };
  // What stands in the scene now; null when there is nothing to see.
  engine::Object* Play(const SkillEffectSetRow& row, const Stage& stage) const;
  // What a row of this kind shows; null, with a line in the log: it can't be read.
  std::unique_ptr<world::BodyModel> LoadModel(const SkillEffectSetRow& row) const;
  // An effect that plays once at this point of the world and goes with the body.
  void Spark(std::string_view file, const world::Figure& target, engine::Vec3 at) const;

 private:
  engine::Object* Show(const SkillEffectSetRow& row, const Stage& stage,
                       world::BodyModel& body) const;
  void Lay(engine::Object& effect, const SkillEffectSetRow& row, const Stage& stage) const;

  EffectServices services_;
};

}  // namespace combat
