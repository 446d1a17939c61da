/*
 * Nests two portrait lights and checks that the world's ambient colour and fog return only with
 * the end that matches the first begin. An end without a begin leaves both alone.
 */
#include "render/scene/portrait_light.h"

#include <gtest/gtest.h>

#include "engine/graphics/global_values.h"
#include "engine/graphics/render_world.h"

namespace render {
namespace {

TEST(PortraitLightTest, TheWorldHasItsLightBackAfterTheLastPortrait) {
  const engine::GlobalValues before = engine::globals;
  const engine::Vec4 night(0.1f, 0.1f, 0.2f, 1);
  engine::globals.Set("_ExObjAmbient", night);
  engine::renderWorld.Fog.On = true;

  PortraitLight::BeginPortraitLight();
  PortraitLight::BeginPortraitLight();
  PortraitLight::EndPortraitLight();
  EXPECT_NE(engine::globals.Vector("_ExObjAmbient"), night);
  EXPECT_FALSE(engine::renderWorld.Fog.On);
  PortraitLight::EndPortraitLight();
  PortraitLight::EndPortraitLight();  // one too many changes nothing
  EXPECT_EQ(engine::globals.Vector("_ExObjAmbient"), night);
  EXPECT_TRUE(engine::renderWorld.Fog.On);

  // The saved global values do not hold the fog switch, so it is put back separately.
  engine::renderWorld.Fog.On = false;
  engine::globals = before;
}

}  // namespace
}  // namespace render
