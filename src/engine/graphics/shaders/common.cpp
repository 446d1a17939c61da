/*
 * Puts together the whole text of a shader's two stages. The defines come first, since the later
 * parts are cut to shape by them; then the shared blocks and the names of the values, the stage's
 * inputs, the shader's own text, and last a `main` that calls into it. What one part declares, the
 * next ones use, so the order matters.
 */
#include "engine/graphics/shaders/common.h"

#include "engine/graphics/global_values.h"

namespace engine {
namespace {

// Must match `SceneBlock` member for member. In `PointLights` the whole part of a number picks the
// light, and 0 ends the list, so lights fill it from the front. If x is 3 + 16.25 / 64, light 3
// has lost 0.25 of its shine and `GoneOf` gives 16 / 64. Light falls off smoothly to nothing at
// its range: halfway there, 0.75 squared leaves 0.56.
constexpr const char* Scene = R"(
layout(std140) uniform Scene {
  mat4 uViewProjection;
  mat4 uView;
  vec4 uCamera;
  vec4 uTime;
  vec4 uFog;
  vec4 uFogColor;
  vec4 uLightCount;
  vec4 uLightPlaces[32];
  vec4 uLightColors[32];
  vec4 uGlobals[32];
};

// The first number's fraction counts in steps how far it is gone, with what its light has lost
// between two of them; the others' fractions are what theirs have lost.
float GoneOf(vec4 numbers) { return floor(fract(numbers.x) * 64.0) / 64.0; }

vec3 PointLights(vec3 place, vec3 normal, vec4 numbers) {
  vec3 sum = vec3(0.0);
  if (uLightCount.x < 0.5) return sum;
  vec4 shine = 1.0 - fract(vec4(fract(numbers.x) * 64.0, numbers.yzw));
  for (int i = 0; i < 4; ++i) {
    int number = int(numbers[i]);
    if (number == 0) break;
    vec3 way = uLightPlaces[number].xyz - place;
    float far = dot(way, way) * uLightPlaces[number].w * uLightPlaces[number].w;
    float near = max(1.0 - far, 0.0);
    float facing = max(dot(normal, way) * inversesqrt(max(dot(way, way), 1e-6)), 0.0);
    sum += uLightColors[number].rgb * (near * near * facing * shine[i]);
  }
  // Several lamps close by don't dazzle.
  float most = max(sum.r, max(sum.g, sum.b));
  return sum * inversesqrt(1.0 + 1.2 * most * most);
}
)";

// `Vertex` is declared ahead of the shader's own text because `Shape` and `Place` take one. The
// outputs must bear the same names and conditions as the inputs in `FragmentStart`.
constexpr const char* VertexStart = R"(
in vec3 aPosition;
in vec2 aUv;
in vec4 aColor;
in vec3 aNormal;
in vec4 aWeights;
in vec4 aBones;
in vec2 aUv2;

out vec2 vUv;
out vec4 vColor;
#ifdef FOG
out float vFog;
#endif

struct Vertex {
  vec3 place;   // in the world
  vec3 normal;
  vec2 uv;
  vec4 color;
  vec4 tint;    // of this renderer
  vec4 lights;  // the numbers of those that reach it; see `PointLights`
};
)";

// 640 is 128 instances of 5 vectors. `uBones[0]` holds the vectors per instance, the first way and
// the corners per instance, hence the 1 added to bone indices: with 90 vectors each, bone 4 of
// instance 2 starts at 12 + 1 + 180 = 193. Ways lie 1024 to a row, so number 2500 is column 452 of
// row 2. They are added before the bones bend the place.
constexpr const char* VertexEnd = R"(
#ifdef FLAT
uniform vec4 uScreen;

void main() {
  Vertex v;
  v.place = vec3(aPosition.xy, 0.0);
  v.normal = vec3(0.0, 0.0, -1.0);
  v.uv = aUv;
  v.color = aColor;
  v.tint = vec4(1.0);
  v.lights = vec4(0.0);
#ifdef SHAPED
  Shape(v);
#endif
  vUv = v.uv;
  vColor = v.color * v.tint;
#ifdef FOG
  vFog = 0.0;
#endif
  gl_Position = vec4(v.place.xy * uScreen.xy + uScreen.zw, 0.0, 1.0);
}
#else
layout(std140) uniform Instances { vec4 uInstances[640]; };
#ifdef SKINNED
layout(std140) uniform Bones { vec4 uBones[1020]; };
uniform highp sampler2D uWays;
#endif

void main() {
  int at = gl_InstanceID * 5;
  vec4 place = vec4(aPosition, 1.0);
  vec3 normal = aNormal;
#ifdef SKINNED
  int corners = int(uBones[0].z);
  if (corners > 0) {
    int way = int(uBones[0].y) + gl_InstanceID * corners + gl_VertexID;
    place.xyz += texelFetch(uWays, ivec2(way & 1023, way >> 10), 0).xyz;
  }
  ivec4 bone = ivec4(aBones) * 3 + 1 + gl_InstanceID * int(uBones[0].x);
  vec4 row0 = uBones[bone.x] * aWeights.x + uBones[bone.y] * aWeights.y +
              uBones[bone.z] * aWeights.z + uBones[bone.w] * aWeights.w;
  vec4 row1 = uBones[bone.x + 1] * aWeights.x + uBones[bone.y + 1] * aWeights.y +
              uBones[bone.z + 1] * aWeights.z + uBones[bone.w + 1] * aWeights.w;
  vec4 row2 = uBones[bone.x + 2] * aWeights.x + uBones[bone.y + 2] * aWeights.y +
              uBones[bone.z + 2] * aWeights.z + uBones[bone.w + 2] * aWeights.w;
  place = vec4(dot(row0, place), dot(row1, place), dot(row2, place), 1.0);
  normal = vec3(dot(row0.xyz, normal), dot(row1.xyz, normal), dot(row2.xyz, normal));
#endif
  Vertex v;
  v.place = vec3(dot(uInstances[at], place), dot(uInstances[at + 1], place),
                 dot(uInstances[at + 2], place));
  v.normal = vec3(dot(uInstances[at].xyz, normal), dot(uInstances[at + 1].xyz, normal),
                  dot(uInstances[at + 2].xyz, normal));
  v.uv = aUv;
  v.color = aColor;
  v.tint = uInstances[at + 3];
  v.lights = uInstances[at + 4];
#ifdef SHAPED
  Shape(v);
#endif
  vUv = v.uv;
  vColor = v.color * v.tint;
#ifdef PLACED
  gl_Position = Place(v);
#else
  gl_Position = uViewProjection * vec4(v.place, 1.0);
#endif
#ifdef FOG
  vFog = clamp(gl_Position.w * uFog.x + uFog.y, 0.0, 1.0);
#endif
}
#endif
)";

// The curve ends at white: a colour of about 1.2 becomes 1.25, the cap, which the next step lowers
// to 1 and the last keeps at 1. With `_ExGrade` at 0 the colour passes unchanged.
constexpr const char* FragmentStart = R"(
in vec2 vUv;
in vec4 vColor;
#ifdef FOG
in float vFog;
#endif
out vec4 oColor;

// The last step to the screen: a little brighter, deeper in the dark; about (1.04 c) ^ 1.14. What
// would be brighter than white keeps its drawing.
vec3 Graded(vec3 color) {
  vec3 c = min(color * 1.04, 1.25);
  vec3 over = max(c - 0.7, 0.0);
  c -= 0.826 * over * over;
  return mix(color, c * (0.72 + c * (0.46 - 0.18 * c)), _ExGrade);
}
)";

// What is added to the picture fades out in fog; anything else takes the fog's colour.
constexpr const char* FragmentEnd = R"(
void main() {
  vec4 color = Surface();
#ifdef FOG
#ifdef ADDED
  color.rgb *= 1.0 - vFog;
#elif defined(MULTIPLIED)
  color.rgb = color.rgb * (1.0 - vFog) + FOG_COLOR * (vFog * color.a);
  if (color.a > 0.0) color.rgb = Graded(color.rgb / color.a) * color.a;
#else
  color.rgb = Graded(mix(color.rgb, FOG_COLOR, vFog));
#endif
#endif
  oColor = color;
}
)";

// Gives each value a name in the text: a macro for its slots in `uValues`, or a sampler. Textures
// skip the count at the loop's end, so a number, a texture and a vector use slots 0 and 1.
std::string Declarations(const ShaderText& text) {
  std::string lines;
  int slot = 0;
  for (const ShaderValue& value : text.Values) {
    const std::string name(value.Name);
    const auto at = [&](int i) { return "uValues[" + std::to_string(slot + i) + "]"; };
    switch (value.Kind) {
      case ShaderValueKind::Number:
      case ShaderValueKind::Switch:
        lines += "#define " + name + " " + at(0) + ".x\n";
        break;
      case ShaderValueKind::Vector:
        lines += "#define " + name + " " + at(0) + "\n";
        break;
      case ShaderValueKind::Matrix:
        lines +=
            "#define " + name + " mat4(" + at(0) + "," + at(1) + "," + at(2) + "," + at(3) + ")\n";
        // The step after the switch adds the fourth.
        slot += 3;
        break;
      case ShaderValueKind::Texture:
      case ShaderValueKind::BlackTexture:
        lines += "uniform sampler2D " + name + ";\n";
        continue;
      case ShaderValueKind::TextureArray:
        lines += "uniform sampler2DArray " + name + ";\n";
        continue;
    }
    ++slot;
  }
  // The size is known only now, so the array is put in front of the macros. Without slots it is
  // left out, as GLSL has no arrays of length 0.
  if (slot > 0) lines = "uniform vec4 uValues[" + std::to_string(slot) + "];\n" + lines;
  if (!text.FogColor.empty())
    lines += "#define FOG\n#define FOG_COLOR " + std::string(text.FogColor) + "\n";
  return Scene + GlobalValues::ShaderText() + lines;
}

}  // namespace

// The functions are found by their exact spelling; with other spacing they would compile but never
// be called.
std::string VertexTextOf(const ShaderText& text, const std::string& defines) {
  std::string whole = defines + Declarations(text) + VertexStart;
  if (text.Vertex.find("void Shape(") != std::string_view::npos) whole += "#define SHAPED\n";
  if (text.Vertex.find("vec4 Place(") != std::string_view::npos) whole += "#define PLACED\n";
  return whole + std::string(text.Vertex) + VertexEnd;
}

// This blending means that colours are already multiplied by alpha. `FragmentEnd` then weighs the
// fog by alpha too, and divides by it before grading, because the curve isn't linear. If `ADDED`
// is defined as well, that goes first.
std::string FragmentTextOf(const ShaderText& text, const std::string& defines) {
  const bool multiplied =
      text.State.Source == Blend::One && text.State.Destination == Blend::OneMinusSourceAlpha;
  return defines + (multiplied ? "#define MULTIPLIED\n" : "") + Declarations(text) + FragmentStart +
         std::string(text.Fragment) + FragmentEnd;
}

}  // namespace engine
