#pragma once

#include <functional>
#include <optional>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"

namespace engine {
class Body;
}
namespace world {
class BodyModel;
}

namespace combat {

// Bends somebody's waist up or down to what he strikes, for a while. On the root of his body, and
// gone with it.
class WaistAim final : public engine::Component {
 public:
  using Target = std::function<std::optional<engine::Vec3>()>;  // none: it ends

  // `mode`: 1 to 6, about which axis of the body and which way round. Any other one, no target, a
  // body without a waist and no time at all only end what runs.
  static void StartWaistAim(world::BodyModel& body, int mode, float heightOffset, Target target,
                            float seconds);
  static void StopWaistAimOn(world::BodyModel& body);

  void OnFrame() override;

 private:
  void StopWaistAim();

  engine::Handle<engine::Body> body_;
  int waist_ = -1;  // node
  int mode_ = 0;
  float heightOffset_ = 0;
  Target target_;
  double until_ = 0;  // game time
};

// The turn that looks so far up, in radians.
engine::Quat AimTurn(int mode, float up);

}  // namespace combat
