/*
 * Enters a light in the render world's list when it is enabled and takes it out when disabled, so
 * that cameras find it.
 */
#include "engine/graphics/point_light.h"

#include <vector>

#include "engine/graphics/render_world.h"

namespace engine {

void PointLight::CopyFields(const PointLight& from) {
  Color = from.Color;
  Range = from.Range;
  Intensity = from.Intensity;
  SparesGround = from.SparesGround;
}

void PointLight::OnEnabled() {
  renderWorld.lights_.push_back(this);
}
void PointLight::OnDisabled() {
  std::erase(renderWorld.lights_, this);
}

}  // namespace engine
