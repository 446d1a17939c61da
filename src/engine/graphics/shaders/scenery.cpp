/*
 * Draws the land of a region, its water and the sky behind them. The ground looks up the four
 * corners of its cell for each pixel and mixes their tiles and shades; the water mixes its own
 * colour with a mirrored picture or, without one, the colour of its fog. The sky is pushed almost
 * to the far limit of depth, so that anything nearer hides it.
 */
#include "engine/graphics/shaders/common.h"

// Ground, water and sky.
namespace engine {
namespace {

using Kind = ShaderValue::Kind;

// Texture coordinates run over the whole region. `_Ground` holds one texel for each corner of a
// cell: red the layer of its tile, green the baked shade, blue above a half a hole.
constexpr const char* kTerrainVertex = R"(
out float vSun;
out vec3 vNormal;
out vec3 vPlace;
flat out vec4 vLights;

void Shape(inout Vertex v) {
  vNormal = normalize(v.normal);
  vSun = pow(max(dot(vNormal, _ExLightDir.xyz), 0.0), _ExLightPower);
  vPlace = v.place;
  vLights = v.lights;
}
)";

// There is one texel more than cells, hence the `- 1`: with 17 texels, a `vUv.x` of 0.53125 gives
// 8.5, halfway between corners 8 and 9. Corners are fetched unfiltered, since the mean of two
// layer numbers would name a third tile; only the colours are mixed. Where all four agree, one
// read of the tiles is enough. A shade of 0.5 with `_ExShadowAmount` 0.6 leaves 0.7 of the sun.
constexpr const char* kTerrainFragment = R"(
in float vSun;
in vec3 vNormal;
in vec3 vPlace;
flat in vec4 vLights;

vec3 Tile(float corner, vec2 uv) { return texture(_Tiles, vec3(uv, floor(corner * 255.0 + 0.5))).rgb; }

vec4 Surface() {
  vec2 at = vUv * vec2(textureSize(_Ground, 0) - 1);
  ivec2 cell = ivec2(at);
  vec2 part = fract(at);
  vec4 a = texelFetch(_Ground, cell, 0);
  vec4 b = texelFetch(_Ground, cell + ivec2(1, 0), 0);
  vec4 c = texelFetch(_Ground, cell + ivec2(0, 1), 0);
  vec4 d = texelFetch(_Ground, cell + ivec2(1, 1), 0);
  if (a.b > 0.5) discard;
  vec2 uv = at / _TileCells;
  vec3 ground = Tile(a.r, uv);
  if (a.r != b.r || a.r != c.r || a.r != d.r)
    ground = mix(mix(ground, Tile(b.r, uv), part.x), mix(Tile(c.r, uv), Tile(d.r, uv), part.x),
                 part.y);
  float shade = mix(mix(a.g, b.g, part.x), mix(c.g, d.g, part.x), part.y);
  if (_ExTerShadowMode == 1.0) shade = 1.0;
  if (_ExTerShadowMode == 2.0) return vec4(vec3(shade), 1.0);
  float sun = vSun * (1.0 - _ExShadowAmount * (1.0 - shade));
  vec3 light = _ExTerAmbient.rgb + (1.0 - _ExTerAmbient.rgb) * _ExTerDiffuse.rgb * sun;
  // Its corners lie too far apart to carry the light of a lamp.
  vec3 lamps = PointLights(vPlace, vNormal, vLights);
  return vec4(ground * (light * _ExLightGain + lamps), 1.0);
}
)";

// `_MainTex` holds the slopes of the waves in red and green; `_Flow` moves its two layers.
constexpr const char* kWaterVertex = R"(
out vec3 vPlace;
out vec3 vInView;  // sideways, depth, height on the picture

void Shape(inout Vertex v) {
  vPlace = v.place;
  vec4 inView = uView * vec4(v.place, 1.0);
  vec4 clip = uViewProjection * vec4(v.place, 1.0);
  vInView = vec3(inView.x, -inView.z, clip.y);
}
)";

// A level slope is stored as 0.5, so two layers add up to 1, which is taken off again before the
// normal is built. Seen from straight above, level water mirrors 0.2; at a `grazing` of 0.5 it is
// 0.2 + 0.8 * 0.125 = 0.3, and at 1 everything. The division by depth is done for each pixel,
// because its result doesn't run evenly between corners.
constexpr const char* kWaterFragment = R"(
in vec3 vPlace;
in vec3 vInView;

vec4 Surface() {
  vec2 slope = texture(_MainTex, vUv + _Flow.xy).rg;
  slope += texture(_MainTex, vUv * 1.7 + _Flow.zw).rg;
  vec3 normal = normalize(vec3(slope.x - 1.0, 4.0, slope.y - 1.0));
  vec3 toCamera = normalize(uCamera.xyz - vPlace);
  float grazing = 1.0 - max(dot(normal, toCamera), 0.0);
  float share = 0.2 + 0.8 * grazing * grazing * grazing;
  vec3 mirrored = _ExWaterFog.rgb;
  if (_ExReflOn > 0.5) {
    vec2 at = vec2(0.5 + _ExReflScaleU * vInView.x / vInView.y, 0.5 + 0.5 * vInView.z / vInView.y);
    at += mat2(_ExWaterBumpMat.xy, _ExWaterBumpMat.zw) * normal.xz;
    mirrored = texture(_ExReflTex, at).rgb;
    share *= _ExReflAmount;
  }
  vec3 color = mix(_Color.rgb * _ExEnvTint.rgb, mirrored, share);
  color += vec3(pow(max(dot(reflect(-toCamera, normal), _ExLightDir.xyz), 0.0), 60.0) * 0.4);
  return vec4(color, vColor.a * _Color.a);
}
)";

// Behind everything else; a mirroring camera hands over the matrix of the real one.
constexpr const char* kSkyPlace = R"(
vec4 Place(Vertex v) {
  vec4 place = (_ExSkyOwnVP > 0.5 ? _ExSkyVP : uViewProjection) * vec4(v.place, 1.0);
  place.z = place.w * 0.99999;
  return place;
}
)";

// Hands on the place within the mesh, before any movement, as the direction of view, so the mesh
// has to surround its own origin.
constexpr const char* kSkyVertex = R"(
out vec3 vWay;

void Shape(inout Vertex v) { vWay = aPosition; }
)";

// The direction is normalized again because it shortens between corners. Up to the horizon the sky
// is pure `_FogTint`, and from a `way.y` of about 0.45 pure `_SkyTop`. A star depends only on its
// cell, so it doesn't flicker; about 3 in 2000 cells pass 0.9985, and they fade towards the
// horizon.
constexpr const char* kSkyFragment = R"(
in vec3 vWay;

vec4 Surface() {
  vec3 way = normalize(vWay);
  float height = clamp(way.y * 2.2, 0.0, 1.0);
  vec3 color = mix(_FogTint.rgb, _SkyTop.rgb, sqrt(height));
  if (_Stars > 0.0 && way.y > 0.0) {
    vec3 cell = floor(way * 160.0);
    float chance = fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
    color += vec3(step(0.9985, chance) * _Stars * height);
  }
  return vec4(color, 1.0);
}
)";

// A depth of 0.99999 still passes against a buffer cleared to 1, but fails where something nearer
// has been written.
constexpr DrawState kBehind{Blend::One, Blend::Zero, Cull::Off, DepthTest::LessOrEqual, false};
// A layer of the sky has the same depth as the sky itself, and passes because equal depth is
// enough.
constexpr DrawState kBlended{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                             DepthTest::LessOrEqual, false};

}  // namespace

std::vector<ShaderText> SceneryShaders() {
  // The sky needs both functions in one text, `Shape` for the direction and `Place` for the depth;
  // `SkyLayer` takes `Place` alone.
  static const std::string skyVertex = std::string(kSkyVertex) + kSkyPlace;
  return {
      {.name = "Tornvale/Terrain",
       .values = {{"_Tiles", Kind::TextureArray},
                  {"_Ground", Kind::Texture},
                  {"_TileCells", Kind::Number, {4, 0, 0, 0}}},
       .fragment = kTerrainFragment,
       .vertex = kTerrainVertex,
       .fogColor = "uFogColor.rgb"},
      {.name = "Tornvale/Water",
       .values = {{"_MainTex", Kind::Texture},
                  {"_ExReflTex", Kind::Texture},
                  {"_Flow", Kind::Vector},
                  {"_Color", Kind::Vector, {0.16f, 0.33f, 0.38f, 1}}},
       .fragment = kWaterFragment,
       .vertex = kWaterVertex,
       .fogColor = "_ExWaterFog.rgb",
       .state = kBlended,
       .queue = 2900},
      {.name = "Tornvale/Sky",
       .values = {{"_FogTint", Kind::Vector, {0.7f, 0.75f, 0.8f, 1}},
                  {"_SkyTop", Kind::Vector, {0.25f, 0.48f, 0.8f, 1}},
                  {"_Stars", Kind::Number}},
       .fragment = kSkyFragment,
       .vertex = skyVertex,
       .state = kBehind,
       .queue = 1000},
      {.name = "Tornvale/SkyLayer",
       .values = {{"_MainTex", Kind::Texture},
                  {"_Color", Kind::Vector, {1, 1, 1, 1}},
                  {"_Scroll", Kind::Vector},
                  {"_DstBlend", Kind::Number, {10, 0, 0, 0}}},
       .fragment =
           "vec4 Surface() { return texture(_MainTex, vUv + _Scroll.xy) * vColor * _Color; }",
       .vertex = kSkyPlace,
       .state = kBlended,
       .queue = 1001},
  };
}

}  // namespace engine
