#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "combat/effects/skill_effect_rows.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"

namespace engine {
class Object;
class Scene;
}  // namespace engine

namespace combat {

// Blows and spells light up what stands around them, for a moment. Few lights burn at once: the
// oldest gives way. Part of the `SkillEffectPlayer`.
class HitLights {
 public:
  std::size_t MaxHitLights = 4;

  // `on`: whom it falls on. He has one light, however many blows he takes.
  void SpawnHitLight(engine::Scene& scene, std::uint32_t on, engine::Vec3 at,
                     const HitLightSpec& spec, double now);
  void Step(double now);
  void Clear();  // the place is left
  std::size_t Burning() const;

 private:
  struct Lamp {
    engine::Handle<engine::Object> Shown;  // inactive: it waits for the next blow
    std::uint32_t On = 0;
    HitLightSpec Spec;
    double Start = 0;  // game time
  };
  static void Fade(const Lamp& lamp, double now);

  std::vector<Lamp> lamps_;  // the oldest first
};

}  // namespace combat
