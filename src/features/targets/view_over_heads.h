#pragma once

#include "engine/core/geometry.h"
#include "world/player/surroundings.h"

namespace features {

// No body fades but the own: the camera looks over whoever stands between it and the own character.
// Owned by the app; main thread only.
class ViewOverHeads {
 public:
  static constexpr bool RunsInBackground = false;

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick();

  struct Somebody {
    engine::Vec3 Feet;
    float Tall, Wide;
  };
  // How steeply it must look at a point to see it over him, in degrees; 0: he isn't in the way.
  // `back`: from the point to the camera, level.
  static float PitchOver(const Somebody& one, engine::Vec3 point, engine::Vec3 back);

 private:
  world::Surroundings around_;
};

}  // namespace features
