/*
 * Swaps the global shading values and the fog switch for fixed ones at the outermost begin, and
 * puts the saved copy back at the matching end. A counter makes the pairs nested inside do
 * nothing.
 */
#include "render/scene/portrait_light.h"

#include <optional>

#include "engine/graphics/global_values.h"
#include "engine/graphics/render_world.h"

namespace render {

namespace {

struct WorldLight {
  engine::GlobalValues Values;
  bool Fog;
};
int running = 0;
std::optional<WorldLight> before;

constexpr engine::Vec4 Grey(float value) {
  return {value, value, value, 1};
}

}  // namespace

void PortraitLight::BeginPortraitLight() {
  if (running++ > 0) return;
  before = {engine::globals, engine::renderWorld.Fog.On};
  engine::renderWorld.Fog.On = false;
  engine::globals.Set("_ExObjAmbient", Grey(0.18f));
  engine::globals.Set("_ExCharDiffuse", Grey(0.7f));
  engine::globals.Set("_ExObjDiffuse", Grey(0.42f));
  engine::globals.Set("_ExObjLightDir", engine::Vec4(0, 0, -1, 0));
  engine::globals.Set("_ExEnvTint", Grey(1));
  engine::globals.Set("_ExGrade", 0.0f);
}

void PortraitLight::EndPortraitLight() {
  // An end without a begin is ignored, so the count can't fall below zero and `before` is filled
  // whenever it is read.
  if (running == 0 || --running > 0) return;
  engine::globals = before->Values;
  engine::renderWorld.Fog.On = before->Fog;
  before.reset();
}

}  // namespace render
