#pragma once

#include "engine/graphics/shader.h"

namespace engine {

// The blocks that every shader reads, in the order of their binding points.
enum class ShaderBlock : std::uint32_t { Scene, Instances, Bones };

inline constexpr int kLightSlots = 32;      // the first one is dark
inline constexpr int kInstanceVectors = 5;  // three rows of the place, tint, lights
inline constexpr int kInstancesPerDraw = 128;
inline constexpr int kGreatestBones = 256;

// Laid out as the block "Scene" in common.cpp.
struct SceneBlock {
  Mat4 viewProjection{1};
  Mat4 view{1};
  Vec4 camera{0};  // its place
  Vec4 time{0};    // seconds; the same as a fraction of a day
  Vec4 fog{0};     // (depth * x + y) is the share of fog
  Vec4 fogColor{0};
  Vec4 lightCount{0};
  Vec4 lightPlaces[kLightSlots]{};  // w: 1 / range
  Vec4 lightColors[kLightSlots]{};
  Vec4 globals[32]{};
};

std::string VertexTextOf(const ShaderText& text, const std::string& defines);
std::string FragmentTextOf(const ShaderText& text, const std::string& defines);

// The shaders there are, by the file that holds them.
std::vector<ShaderText> InterfaceShaders();
std::vector<ShaderText> ObjectShaders();
std::vector<ShaderText> GroundShaders();
std::vector<ShaderText> SkyShaders();

}  // namespace engine
