#pragma once

#include "engine/graphics/shader.h"

namespace engine {

// The blocks that every shader reads, in the order of their binding points.
enum class ShaderBlock : std::uint32_t { Scene, Instances, Bones };

inline constexpr int LightSlots = 32;      // the first one is dark
inline constexpr int InstanceVectors = 5;  // three rows of the place, tint, lights
inline constexpr int InstancesPerDraw = 128;
inline constexpr int GreatestBones = 256;
// Of one draw: first how many each instance has, where its corners' ways begin, and how many those
// are; then the bones of all, three rows each. Any device takes so many.
inline constexpr int BonesVectors = 1020;
inline constexpr int WaysUnit = 15;  // the picture that holds the ways, so many in a row
inline constexpr int WaysInRow = 1024;

// Laid out as the block "Scene" in common.cpp.
struct SceneBlock {
  Mat4 ViewProjection{1};
  Mat4 View{1};
  Vec4 Camera{0};  // its place
  Vec4 Time{0};    // seconds; the same as a fraction of a day
  Vec4 Fog{0};     // (depth * x + y) is the share of fog
  Vec4 FogColor{0};
  Vec4 LightCount{0};
  Vec4 LightPlaces[LightSlots]{};  // w: 1 / range
  Vec4 LightColors[LightSlots]{};
  Vec4 Globals[32]{};
};

std::string VertexTextOf(const ShaderText& text, const std::string& defines);
std::string FragmentTextOf(const ShaderText& text, const std::string& defines);

// The shaders there are, by the file that holds them.
std::vector<ShaderText> InterfaceShaders();
std::vector<ShaderText> ObjectShaders();
std::vector<ShaderText> GroundShaders();
std::vector<ShaderText> SkyShaders();

}  // namespace engine
