#pragma once

#include <functional>
#include <optional>

#include "engine/core/geometry.h"
#include "world/player/surroundings.h"

namespace engine {
class Engine;
}

namespace features {

// Turns the view so that one sees somebody, unless a finger is on it. Owned by the app; main thread
// only.
class ViewTurn {
 public:
  static constexpr bool RunsInBackground = false;

  explicit ViewTurn(engine::Engine& engine) : engine_(engine) {}

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);
  void OnLeaveWorld() { turn_.reset(); }

  // `aside`: so many degrees to the left of the own character, who else stands before him. `then`:
  // once he is seen, or the player looks elsewhere.
  void Toward(engine::Vec3 somebody, float aside = 0, std::function<void()> then = {});

 private:
  struct Turn {
    double Began;
    float Yaw, Pitch, YawChange, PitchChange;
    std::function<void()> Then;
  };
  bool IsHeld() const;
  void End();

  engine::Engine& engine_;
  world::Surroundings around_;
  std::optional<Turn> turn_;
  double now_ = 0;
};

}  // namespace features
