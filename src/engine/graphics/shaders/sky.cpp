#include "engine/graphics/shaders/common.h"

// Sky, what hangs in it, and what falls from it.
namespace engine {
namespace {

using Kind = ShaderValueKind;

// Behind everything else; a mirroring camera hands over the matrix of the real one.
constexpr const char* SkyPlace = R"(
vec4 Place(Vertex v) {
  vec4 place = (_ExSkyOwnVP > 0.5 ? _ExSkyVP : uViewProjection) * vec4(v.place, 1.0);
  place.z = place.w * 0.99999;
  return place;
}
)";

constexpr const char* SkyVertex = R"(
out vec3 vWay;

void Shape(inout Vertex v) { vWay = aPosition; }
)";

constexpr const char* SkyFragment = R"(
in vec3 vWay;

vec4 Surface() {
  vec3 way = normalize(vWay);
  float height = clamp(way.y / 0.62, 0.0, 1.0);
  vec3 color = mix(_FogTint.rgb, _SkyTop.rgb, pow(height, 0.62));
  float sun = max(dot(way, _SunWay.xyz), 0.0);
  float near2 = sun * sun, near4 = near2 * near2, near8 = near4 * near4, near16 = near8 * near8;
  float near64 = near16 * near16 * near16 * near16;
  color += _SunGlow.rgb * (near8 * near4 * 0.22 + near64 * near16 * near8 * 0.35);
  if (_Stars > 0.0 && way.y > 0.0) {
    vec3 cell = floor(way * 160.0);
    float chance = fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
    float round = smoothstep(0.5, 0.25, length(fract(way * 160.0) - 0.5));
    color += vec3(1.0, 0.96, 0.85) * step(0.9975, chance) * round * _Stars * height;
  }
  return vec4(Graded(color), 1.0);
}
)";

// Red says how far its scraps lie from the belly's colour to the edge's.
constexpr const char* LayerFragment = R"(
vec4 Surface() {
  vec4 paper = texture(_MainTex, vUv + _Scroll.xy);
  return vec4(Graded(mix(_Belly.rgb, _Color.rgb, paper.r)), paper.a * vColor.a * _Color.a);
}
)";

// A drop stands anywhere in a box, which goes with the camera: what leaves it at one side comes in
// at the other. `_Moved` is how far all have come, in boxes; texture coordinates are the corner of
// the drop. Of every hundred, `_Share` times as many show.
constexpr const char* WeatherVertex = R"(
void Shape(inout Vertex v) {
  vec3 camera = uCamera.xyz;
  vec3 middle = camera + (fract(aPosition + _Moved.xyz - camera / _Box) - 0.5) * _Box;
  middle.xz += sin(_Moved.w + aPosition.zx * 40.0) * _Drift;
  vec3 side = vec3(uView[0].x, uView[1].x, uView[2].x);
  vec3 up = _Line > 0.5 ? vec3(0.06, 1.0, 0.03) : vec3(uView[0].y, uView[1].y, uView[2].y);
  float size = fract(aPosition.x * 97.0) < _Share ? 1.0 : 0.0;
  if (_Line < 0.5) size *= distance(middle, camera) * (0.6 + 0.8 * fract(aPosition.y * 57.0));
  v.place = middle + (side * (aUv.x - 0.5) * _Size.x + up * (aUv.y - 0.5) * _Size.y) * size;
  float away = distance(middle, camera) / _Box;
  v.color.a *= (1.0 - smoothstep(0.38, 0.5, away)) * smoothstep(0.1, 0.25, away);
}
)";

constexpr const char* WeatherFragment = R"(
// Five uneven corners, cut.
float Scrap(vec2 at) {
  float far = max(max(abs(at.x + at.y * 0.45), abs(at.y * 0.95 - at.x * 0.3)), at.x * 0.8 - at.y);
  return smoothstep(0.4, 0.32, far);
}

vec4 Surface() {
  float edge = _Line > 0.5 ? 1.0 - abs(vUv.x - 0.5) * 2.0
                           : Scrap(vUv - 0.5);
  return vec4(_Color.rgb, _Color.a * vColor.a * edge);
}
)";

// After all that hides the sky, before what it shines through.
constexpr int SkyQueue = 2400;

constexpr DrawState Behind{Blend::One, Blend::Zero, Cull::Off, DepthTest::LessOrEqual, false};
constexpr DrawState Blended{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                            DepthTest::LessOrEqual, false};

}  // namespace

std::vector<ShaderText> SkyShaders() {
  static const std::string skyVertex = std::string(SkyVertex) + SkyPlace;
  return {
      {.Name = "Tornvale/Sky",
       .Values = {{"_FogTint", Kind::Vector, {0.7f, 0.75f, 0.8f, 1}},
                  {"_SkyTop", Kind::Vector, {0.25f, 0.48f, 0.8f, 1}},
                  {"_SunWay", Kind::Vector, {0, 1, 0, 0}},
                  {"_SunGlow", Kind::Vector},
                  {"_Stars", Kind::Number}},
       .Fragment = SkyFragment,
       .Vertex = skyVertex,
       .State = Behind,
       .Queue = SkyQueue},
      {.Name = "Tornvale/SkyLayer",
       .Values = {{"_MainTex", Kind::Texture},
                  {"_Color", Kind::Vector, {1, 1, 1, 1}},
                  {"_Belly", Kind::Vector, {1, 1, 1, 1}},
                  {"_Scroll", Kind::Vector},
                  {"_DstBlend", Kind::Number, {10, 0, 0, 0}}},
       .Fragment = LayerFragment,
       .Vertex = SkyPlace,
       .State = Blended,
       .Queue = SkyQueue + 1},
      {.Name = "Tornvale/Weather",
       .Values = {{"_Box", Kind::Number, {40, 0, 0, 0}},
                  {"_Moved", Kind::Vector},
                  {"_Share", Kind::Number, {1, 0, 0, 0}},
                  {"_Drift", Kind::Number},
                  {"_Size", Kind::Vector, {0.1f, 3, 0, 0}},
                  {"_Line", Kind::Number, {1, 0, 0, 0}},
                  {"_Color", Kind::Vector, {1, 1, 1, 0.5f}}},
       .Fragment = WeatherFragment,
       .Vertex = WeatherVertex,
       .State = Blended,
       .Queue = 3100},
  };
}

}  // namespace engine
