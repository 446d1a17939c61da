#include "engine/graphics/shaders/common.h"

// Ground and water. Both read the heights of a region from a layer of a picture: so every node of
// the ground is the same small mesh, and the water knows how deep it is.
namespace engine {
namespace {

using Kind = ShaderValueKind;

// `_Heights` has one texel for each corner of a cell and one more all around; see `PackHeight`.
constexpr const char* Heights = R"(
float HeightAt(ivec2 corner, int layer) {
  vec3 bytes = floor(texelFetch(_Heights, ivec3(corner + 1, layer), 0).rgb * 255.0 + 0.5);
  return dot(bytes, vec3(64.0, 0.25, 0.0009765625)) - 8192.0;
}
)";

// `_Ground` holds one texel for each corner of a cell: red the layer of its tile, green the baked
// shade, blue above a half a hole. `_Lamps` holds half the light of lamps for the same corners.
// Instead of a tint, each node has the corner of its region, its layer, and 2 where lamps burn.
constexpr const char* TerrainVertex = R"(
out vec2 vCell;
out vec2 vSun;  // how much reaches the ground; 1 far away
out vec3 vNormal;
out vec3 vPlace;
flat out vec4 vLights;
flat out vec2 vRegion;  // its layer; above 1 where lamps burn

void Shape(inout Vertex v) {
  vCell = (v.place.xz - v.tint.xy) / _CellSize;
  vRegion = v.tint.zw;
  int layer = int(v.tint.z);
  ivec2 corner = ivec2(floor(vCell + 0.5));
  v.place.y += HeightAt(corner, layer);
  vNormal = normalize(
      vec3(HeightAt(corner - ivec2(1, 0), layer) - HeightAt(corner + ivec2(1, 0), layer),
           2.0 * _CellSize,
           HeightAt(corner - ivec2(0, 1), layer) - HeightAt(corner + ivec2(0, 1), layer)));
  vSun.x = pow(max(dot(vNormal, _ExLightDir.xyz), 0.0), _ExLightPower);
  vSun.y = clamp(distance(v.place, uCamera.xyz) / 900.0 - 0.2, 0.0, 1.0);
  vPlace = v.place;
  vLights = v.lights;
}
)";

// Where tiles meet, the higher one covers the lower one, so that the border is torn, not blurred.
constexpr const char* TerrainFragment = R"(
in vec2 vCell;
in vec2 vSun;
in vec3 vNormal;
in vec3 vPlace;
flat in vec4 vLights;
flat in vec2 vRegion;

vec4 Tile(float corner, vec2 uv) { return texture(_Tiles, vec3(uv, floor(corner * 255.0 + 0.5))); }

vec3 Torn(vec4 tiles, vec2 part, vec2 uv) {
  vec4 share = vec4((1.0 - part.x) * (1.0 - part.y), part.x * (1.0 - part.y),
                    (1.0 - part.x) * part.y, part.x * part.y);
  // Equal tiles stand as one.
  if (tiles.y == tiles.x) share.x += share.y, share.y = 0.0;
  if (tiles.z == tiles.x) share.x += share.z, share.z = 0.0;
  else if (tiles.z == tiles.y) share.y += share.z, share.z = 0.0;
  if (tiles.w == tiles.x) share.x += share.w, share.w = 0.0;
  else if (tiles.w == tiles.y) share.y += share.w, share.w = 0.0;
  else if (tiles.w == tiles.z) share.z += share.w, share.w = 0.0;
  vec4 a = Tile(tiles.x, uv), b = Tile(tiles.y, uv), c = Tile(tiles.z, uv), d = Tile(tiles.w, uv);
  share *= vec4(a.a, b.a, c.a, d.a) + 0.25;
  float highest = max(max(share.x, share.y), max(share.z, share.w));
  share = max(share - highest * 0.62, 0.0);
  return (a.rgb * share.x + b.rgb * share.y + c.rgb * share.z + d.rgb * share.w) /
         dot(share, vec4(1.0));
}

vec4 Surface() {
  ivec3 cell = ivec3(ivec2(floor(vCell)), int(vRegion.x));
  vec2 part = vCell - vec2(cell.xy);
  vec4 a = texelFetch(_Ground, cell, 0);
  vec4 b = texelFetch(_Ground, cell + ivec3(1, 0, 0), 0);
  vec4 c = texelFetch(_Ground, cell + ivec3(0, 1, 0), 0);
  vec4 d = texelFetch(_Ground, cell + ivec3(1, 1, 0), 0);
#ifdef ON_Holes  // elsewhere the device needn't wait for this before it hides what lies behind
  if (a.b > 0.5) discard;
#endif
  vec2 uv = vCell / _TileCells;
  bool plain = a.r == b.r && a.r == c.r && a.r == d.r;
  vec3 ground = plain ? Tile(a.r, uv).rgb : Torn(vec4(a.r, b.r, c.r, d.r), part, uv);
  // Snow comes to lie in torn patches, where it is level.
  if (_ExSnow > 0.0) {
    float high = Tile(a.r, uv * 0.23).a * 0.6 + Tile(a.r, uv * 0.61).a * 0.4;
    float lies = (0.42 + 0.45 * _ExSnow) * smoothstep(0.7, 0.95, vNormal.y);
    vec3 snow = vec3(0.88, 0.9, 0.9) * (0.6 + 0.4 * _ExEnvTint.g);
    ground = mix(ground, snow, smoothstep(0.0, 0.03, lies - high));
  }
  float shade = mix(mix(a.g, b.g, part.x), mix(c.g, d.g, part.x), part.y);
  if (_ExTerShadowMode == 1.0) shade = 1.0;
  if (_ExTerShadowMode == 2.0) return vec4(vec3(shade), 1.0);
  float sun = vSun.x * (1.0 - _ExShadowAmount * (1.0 - shade));
  vec3 light = _ExTerAmbient.rgb + (1.0 - _ExTerAmbient.rgb) * _ExTerDiffuse.rgb * sun;
  // Its corners lie too far apart to carry the light of a lamp.
  vec3 lamps = PointLights(vPlace, vNormal, vLights);
  if (_ExLamps > 0.0 && vRegion.y > 1.5) {
    vec2 at = (vCell + 0.5) / vec2(textureSize(_Lamps, 0).xy);
    lamps += textureLod(_Lamps, vec3(at, vRegion.x), 0.0).rgb * 2.0 * _ExLamps;
  }
  ground *= light * (0.78 + 0.22 * shade) * _ExLightGain + lamps;
  // Sand and snow keep their grain in full light.
  return vec4(min(ground, ground * 0.35 + 0.46), 1.0);
}
)";

// `_MainTex` holds the slopes of the waves in red and green, and two kinds of scraps in blue and
// alpha: for foam and for glints. `_Flow` moves the layers. Each corner has that of its region as
// its texture coordinates, and the layer of the heights as its red.
constexpr const char* WaterVertex = R"(
out vec3 vPlace;
out vec3 vInView;  // sideways, depth, height on the picture
flat out vec3 vRegion;

void Shape(inout Vertex v) {
  vRegion = vec3(v.uv, floor(v.color.r * 255.0 + 0.5));
  vPlace = v.place;
  vec4 inView = uView * vec4(v.place, 1.0);
  vec4 clip = uViewProjection * vec4(v.place, 1.0);
  vInView = vec3(inView.x, -inView.z, clip.y);
}
)";

constexpr const char* WaterFragment = R"(
in vec3 vPlace;
in vec3 vInView;
flat in vec3 vRegion;

float Depth() {
  vec2 at = (vPlace.xz - vRegion.xy) / _CellSize;
  ivec2 cell = ivec2(floor(at));
  int layer = int(vRegion.z);
  vec2 part = at - vec2(cell);
  vec4 heights = vec4(HeightAt(cell, layer), HeightAt(cell + ivec2(1, 0), layer),
                      HeightAt(cell + ivec2(0, 1), layer), HeightAt(cell + ivec2(1, 1), layer));
  return vPlace.y - mix(mix(heights.x, heights.y, part.x), mix(heights.z, heights.w, part.x),
                        part.y);
}

vec4 Surface() {
  float depth = Depth();
  if (depth < -0.2) discard;
  vec2 at = vPlace.xz;
  vec4 wide = texture(_MainTex, at / 190.0 + _Flow.xy);
  vec2 slope = wide.rg - 0.5;
  if (_Waves > 1.5) slope += (texture(_MainTex, at.yx / 61.0 + _Flow.zw).rg - 0.5) * 0.6;
  slope /= 1.0 + vInView.y / 420.0;
  vec3 toCamera = normalize(uCamera.xyz - vPlace);
  float grazing = 1.0 - abs(toCamera.y);
  float share = 0.2 + 0.8 * grazing * grazing * grazing;
  vec3 mirrored = mix(_ExWaterFog.rgb, _SkyTop.rgb, 0.35 * (1.0 - grazing));
  if (_ExReflOn > 0.5) {
    vec2 shown = vec2(0.5 + _ExReflScaleU * vInView.x / vInView.y, 0.5 + 0.5 * vInView.z / vInView.y);
    shown += mat2(_ExWaterBumpMat.xy, _ExWaterBumpMat.zw) * slope;
    mirrored = texture(_ExReflTex, clamp(shown, 0.002, 0.998)).rgb;
    share *= _ExReflAmount;
  }
  vec3 body = mix(_Shallow.rgb, _Deep.rgb, clamp(depth / 14.0, 0.0, 1.0)) * _ExEnvTint.rgb;
  vec3 color = mix(body, mirrored, share);
  float cover = max(clamp(depth / 12.0, 0.2, 0.85), share);
  // A few small glints, and the torn line of foam along the shore with a thin one before it.
  float glint = texture(_MainTex, at / 74.0 + _Flow.xy).a * texture(_MainTex, at / 330.0).a;
  color += step(0.62, glint) * 0.2 * clamp(1.15 - vInView.y / 1300.0, 0.0, 1.0) * _ExEnvTint.rgb;
  float torn = texture(_MainTex, at / 97.0).b * 2.6 + texture(_MainTex, at / 410.0).b * 1.8;
  float foam = depth < torn * 0.62 - 0.2 ? 0.82 : 0.0;
  if (depth > torn * 1.25 + 1.0 && depth < torn * 1.25 + 1.55) foam = 0.55;
  color = mix(color, _Foam.rgb * _ExEnvTint.rgb, foam);
  return vec4(color, max(cover, foam));
}
)";

constexpr DrawState Blended{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                            DepthTest::LessOrEqual, false};

}  // namespace

std::vector<ShaderText> GroundShaders() {
  static const std::string terrainVertex = std::string(Heights) + TerrainVertex;
  static const std::string waterFragment = std::string(Heights) + WaterFragment;
  return {
      {.Name = "Tornvale/Terrain",
       .Values = {{"_Tiles", Kind::TextureArray},
                  {"_Ground", Kind::TextureArray},
                  {"_Heights", Kind::TextureArray},
                  {"_Lamps", Kind::TextureArray},
                  {"_CellSize", Kind::Number, {15, 0, 0, 0}},
                  {"_TileCells", Kind::Number, {4, 0, 0, 0}},
                  {"_Holes", Kind::Switch}},
       .Fragment = TerrainFragment,
       .Vertex = terrainVertex,
       .FogColor = "uFogColor.rgb"},
      {.Name = "Tornvale/Water",
       .Values = {{"_MainTex", Kind::Texture},
                  {"_Heights", Kind::TextureArray},
                  {"_ExReflTex", Kind::Texture},
                  {"_CellSize", Kind::Number, {15, 0, 0, 0}},
                  {"_Flow", Kind::Vector},
                  {"_Waves", Kind::Number, {2, 0, 0, 0}},
                  {"_SkyTop", Kind::Vector, {0.25f, 0.48f, 0.8f, 1}},
                  {"_Deep", Kind::Vector, {0.102f, 0.329f, 0.38f, 1}},
                  {"_Shallow", Kind::Vector, {0.341f, 0.6f, 0.58f, 1}},
                  {"_Foam", Kind::Vector, {0.93f, 0.93f, 0.87f, 1}}},
       .Fragment = waterFragment,
       .Vertex = WaterVertex,
       .FogColor = "_ExWaterFog.rgb",
       .State = Blended,
       .Queue = 2900},
  };
}

}  // namespace engine
