/*
 * Compiles every shader for three kinds of vertices, with all switches off and with all on, so
 * that one that doesn't compile is reported here by name; mixtures of switches aren't tried.
 */
#include "engine/graphics/material.h"

#include "engine/graphics/global_values.h"
#include "engine/graphics/shader.h"
#include "support/screen_test.h"

namespace engine {
namespace {

class MaterialTest : public tests::ScreenTest {};

TEST_F(MaterialTest, EveryShaderCompilesForEveryKindOfVertices) {
  for (const auto& shader : Shader::All())
    for (auto vertices :
         {Shader::Vertices::Placed, Shader::Vertices::Skinned, Shader::Vertices::Flat})
      for (std::uint32_t switches : {0u, ~0u})
        EXPECT_TRUE(shader->Use(vertices, switches, switches != 0)) << shader->Name();
}

}  // namespace
}  // namespace engine
