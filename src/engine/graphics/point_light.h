#pragma once

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace engine {

// Shines evenly from the place of its object, without shadows. The four nearest reach a renderer.
class PointLight : public Component {
 public:
  engine::Color Color{1, 1, 1, 1};
  float Range = 10;
  float Intensity = 1;
  bool SparesGround = false;  // which shows its light by itself

  void CopyFields(const PointLight& from);
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
