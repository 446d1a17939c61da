#pragma once

#include "engine/core/component.h"
#include "engine/core/handle.h"

namespace world {

class WorldTerrain;

// Gives a world its part of each frame: after all bodies, before the cameras draw.
class WorldStep final : public engine::Component {
 public:
  static constexpr int LateOrder = 150;
  engine::Handle<WorldTerrain> World;
  void OnLateStep() override;
};

}  // namespace world
