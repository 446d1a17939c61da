/*
 * Puts together the shaders of models and of the effects around them. Lit and unlit models share
 * one pair of texts: `Shape` works out light at each corner and multiplies it into the colour,
 * then `Surface` multiplies the texture by that colour and adds whatever shines. Which parts are
 * compiled depends on `ON_` macros, and both stages must see the same ones, or what one hands over
 * won't match what the other takes in. The other entries are short texts of their own with a fixed
 * way of blending.
 */
#include "engine/graphics/shaders/common.h"

// What stands in the world: models, what glows on them, and effects.
namespace engine {
namespace {

using Kind = ShaderValueKind;

// Light is worked out at the vertices and travels in their colour.
constexpr const char* ModelVertex = R"(
#ifdef BENT
out vec3 vNormal;  // to the camera
#endif
#if defined(ON_MULTITEX) || defined(ON_LightMapOn)
out vec2 vUv2;
#endif
#ifdef PROBED
out vec3 vLight;
#endif
#ifdef ON_Cutoff
flat out float vGone;
#endif
out float vSnow;  // how much of it lies there

void Shape(inout Vertex v) {
  // A corner without a normal shines by itself, such as a flame. One whose normal is next to nothing
  // and points down does so only while lamps burn, and is dark glass by day.
  bool shines = dot(v.normal, v.normal) < 1e-6, pane = shines && v.normal.y < 0.0;
  vSnow = 0.0;
  vec3 normal = shines ? vec3(0.0, 1.0, 0.0) : normalize(v.normal);
  vec3 light = vec3(1.0);
#if !defined(UNLIT) && !defined(FLAT)
  float facing = dot(normal, _ExObjLightDir.xyz);
#if defined(ON_CharLight)
  // Bends round the body. A weaker light comes from over the shoulder of whoever looks, so that
  // faces and backs stay readable on the far side of the sun, and darker towards their outlines.
  vec3 from = normalize(normalize(uCamera.xyz - v.place) + vec3(0.0, 0.7, 0.0));
  float seen = dot(normal, from) * 0.5 + 0.5;
  float lit = 1.0 - (1.0 - pow(facing * 0.5 + 0.5, 1.6)) * (1.0 - 0.62 * seen * seen * seen);
  light = _ExObjAmbient.rgb + _ExCharDiffuse.rgb * lit;
  // Night and dusk darken and dye the land more than what moves on it.
  const vec3 grey = vec3(0.3, 0.59, 0.11);
  light = mix(light, vec3(dot(light, grey)), 0.35) * (0.72 + 0.35 * dot(_ExCharDiffuse.rgb, grey));
#elif defined(ON_PlantLight)
  light = (_ExObjAmbientFull.rgb + _ExObjDiffuse.rgb * 0.5) * _ExLightGain;
#else
  // What the sun doesn't see gets more of the light that the ground throws back.
  float lit = max(facing, 0.0);
  light = (_ExObjAmbient.rgb * (1.5 - 0.5 * lit) + _ExObjDiffuse.rgb * lit) * _ExLightGain;
#endif
#ifdef ON_NightLit
  shines = true;
#endif
  if (pane) light = mix(light * vec3(0.3, 0.46, 0.93), max(light, vec3(1.0)), _ExLamps);
  else if (shines) light = max(light, vec3(1.0));
#ifndef ON_CharLight
  vSnow = shines ? 0.0 : _ExSnow * smoothstep(0.35, 0.75, normal.y);
#endif
  light += PointLights(v.place, normal, v.lights);
#endif
  v.color *= _Color * vec4(_ExTint.rgb * light, _ExAlpha);
#ifdef BENT
  vNormal = mat3(uView) * normal;
#endif
#if defined(ON_MULTITEX) || defined(ON_LightMapOn)
  vUv2 = aUv2;
#endif
#ifdef PROBED
  vLight = light;
#endif
#ifdef ON_Cutoff
  vGone = GoneOf(v.lights);
#endif
  v.uv += fract(_MainScroll.xy * uTime.x);
}
)";

constexpr const char* ModelFragment = R"(
#ifdef BENT
in vec3 vNormal;
#endif
#if defined(ON_MULTITEX) || defined(ON_LightMapOn)
in vec2 vUv2;
#endif
#ifdef PROBED
in vec3 vLight;
#endif
in float vSnow;
#ifdef ON_Cutoff
flat in float vGone;

// Scatters single pixels, so that what fades needs no blending.
bool Scattered() {
  return vGone > fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));
}
#endif

#ifdef ON_MtrlOn
// The numbers are those of the stages of old graphics cards; argument 2 is the texture.
vec4 Stage(float operation, vec4 a, vec4 b) {
  if (operation < 2.5) return a;
  if (operation < 3.5) return b;
  if (operation < 4.5) return a * b;
  if (operation < 5.5) return a * b * 2.0;
  if (operation < 6.5) return a * b * 4.0;
  if (operation < 7.5) return a + b;
  if (operation < 8.5) return a + b - 0.5;
  if (operation < 9.5) return (a + b - 0.5) * 2.0;
  return a - b;
}
#endif

vec4 Surface() {
  vec4 skin = texture(_MainTex, vUv);
#ifdef ON_CharLight
  skin.rgb *= 1.6 - 0.6 * skin.rgb;  // dark cloth keeps its folds on bright ground
#endif
  // In torn patches that grow together.
  if (vSnow > 0.0) {
    vec2 at = vUv * 190.0;
    float high = 0.5 + 0.25 * (sin(at.x + 2.0 * sin(at.y * 0.7)) + sin(at.y * 1.3 + at.x * 0.4));
    skin.rgb = mix(skin.rgb, vec3(0.9, 0.93, 0.95), smoothstep(0.0, 0.04, vSnow * 1.15 - high));
  }
  vec3 shine = vec3(0.0);
#ifdef ON_MULTITEX
  vec4 second = texture(_MultiTex, (_MtUv > 0.5 ? vUv2 : vUv) + fract(_MtScroll.xy * uTime.x));
  vec4 first = _MtRev > 0.5 ? second : skin;
  second = _MtRev > 0.5 ? skin : second;
  skin.rgb = _MtMode < 0.5   ? first.rgb * second.rgb
             : _MtMode < 1.5 ? first.rgb + second.rgb
                             : mix(first.rgb, second.rgb, _MtFactor);
#endif
#ifdef ON_LightMapOn
  skin.rgb *= texture(_LightMap, vUv2).rgb;
#endif
#ifdef ON_MtrlOn
  vec4 color = skin * vColor;
  if (_MtrlOps.x > 1.5)
    color.rgb = Stage(_MtrlOps.x, _MtrlOps.y == 2.0 ? skin : vColor,
                      _MtrlOps.z == 2.0 ? skin : vColor).rgb;
  if (_MtrlAlphaOps.x > 1.5)
    color.a = Stage(_MtrlAlphaOps.x, _MtrlAlphaOps.y == 2.0 ? skin : vColor,
                    _MtrlAlphaOps.z == 2.0 ? skin : vColor).a;
#else
  vec4 color = skin * vColor;
#endif
#ifdef ON_Cutoff
  if (color.a < _Cutoff * vColor.a || Scattered()) discard;  // also when it fades as a whole
#endif
#ifdef BENT
  vec2 round = normalize(vNormal).xy * 0.5 + 0.5;
#ifdef ON_SPHEREMAP
  shine += _SPHEREMAP < 1.5 ? texture(_SphereGray, round).rgb * skin.rgb
                            : texture(_SphereHighlight, round).rgb;
#endif
#ifdef ON_ENVMAP
  vec3 around = texture(_EnvMap, round).rgb * _EnvColor.rgb * _ExEnvTint.rgb;
  if (_EnvX2 > 0.5) around *= 2.0;
  shine += _EnvMode < 0.5 ? around * skin.a : around;
#endif
#endif
  color.rgb += shine;
#ifdef PROBED
  color.rgb = _ExEnvProbe < 1.5   ? skin.rgb
              : _ExEnvProbe < 2.5 ? vLight
              : _ExEnvProbe < 3.5 ? shine
              : _ExEnvProbe < 4.5 ? vec3(color.a)
                                  : vColor.rgb;
#endif
  return color;
}
)";

// Some of its parts need the direction of the surface for each pixel.
constexpr const char* Bent = R"(
#if defined(ON_SPHEREMAP) || defined(ON_ENVMAP)
#define BENT
#endif
)";

// Both kinds of model take the same values, so a material fits either. `State` and `Queue` are not
// set here; blending, culling and depth are listed as values instead, which neither text reads.
// Pass strings that outlive the result, as `ObjectShaders` does.
ShaderText Model(std::string_view name, const std::string& vertex, const std::string& fragment) {
  // A switch and its macro must agree in name: `_Cutoff` goes with `ON_Cutoff`, `_MULTITEX` with
  // `ON_MULTITEX`. Some carry a number as well: `_Cutoff` is also the limit itself, and
  // `_SPHEREMAP` below 1.5 picks the grey sphere, which is multiplied by the skin, otherwise the
  // highlight, which is added as it is. The ones in `_ExTint` and `_ExAlpha` leave a model as it
  // is until something dyes or fades it.
  return {.Name = name,
          .Values = {{"_MainTex", Kind::Texture},
                     {"_Color", Kind::Vector, {1, 1, 1, 1}},
                     {"_Cutoff", Kind::Switch, {0.03f, 0, 0, 0}},
                     {"_Cull", Kind::Number, {2, 0, 0, 0}},
                     {"_SrcBlend", Kind::Number, {1, 0, 0, 0}},
                     {"_DstBlend", Kind::Number},
                     {"_ZWrite", Kind::Number, {1, 0, 0, 0}},
                     {"_MtrlOn", Kind::Switch},
                     {"_MtrlOps", Kind::Vector},
                     {"_MtrlAlphaOps", Kind::Vector},
                     {"_CharLight", Kind::Switch},
                     {"_PlantLight", Kind::Switch},
                     {"_NightLit", Kind::Switch},
                     {"_MainScroll", Kind::Vector},
                     {"_SPHEREMAP", Kind::Switch},
                     {"_SphereGray", Kind::BlackTexture},
                     {"_SphereHighlight", Kind::BlackTexture},
                     {"_ENVMAP", Kind::Switch},
                     {"_EnvMap", Kind::BlackTexture},
                     {"_EnvMode", Kind::Number},
                     {"_EnvColor", Kind::Vector, {1, 1, 1, 1}},
                     {"_EnvX2", Kind::Number},
                     {"_MULTITEX", Kind::Switch},
                     {"_MultiTex", Kind::Texture},
                     {"_MtMode", Kind::Number},
                     {"_MtFactor", Kind::Number, {0.5f, 0, 0, 0}},
                     {"_MtUv", Kind::Number},
                     {"_MtRev", Kind::Number},
                     {"_MtScroll", Kind::Vector},
                     {"_LightMap", Kind::Texture},
                     {"_LightMapOn", Kind::Switch},
                     {"_ExTint", Kind::Vector, {1, 1, 1, 1}},
                     {"_ExAlpha", Kind::Number, {1, 0, 0, 0}}},
          .Fragment = fragment,
          .Vertex = vertex,
          .FogColor = "_ExObjFog.rgb"};
}

// The colour must already be multiplied by its alpha: 0.3 at alpha 0.5 over 0.4 gives 0.3 + 0.2 =
// 0.5. With alpha 0 the colour is purely added, so glowing and covering pieces can share one draw.
constexpr DrawState Multiplied{Blend::One, Blend::OneMinusSourceAlpha, Cull::Off,
                               DepthTest::LessOrEqual, false};
// Alpha scales what is added, so a trail or a glow whose alpha falls to 0 vanishes: 0.8 at alpha
// 0.25 over 0.5 gives 0.7.
constexpr DrawState Added{Blend::SourceAlpha, Blend::One, Cull::Off, DepthTest::LessOrEqual, false};
constexpr DrawState Blended{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                            DepthTest::LessOrEqual, false};

}  // namespace

// In `Effect`, `_Args` chooses between corner colour (0) and texture (1) for each of two operands,
// and `_ColorK` weighs the first, the second, their product and a constant. The starting values
// give plain texture times colour: 0.5 and 0.6 make 0.3. With (1, 1, 0, -0.5) they would make 0.6.
// Alpha goes the same way through `_AlphaK`, and the clamp comes before blending.
std::vector<ShaderText> ObjectShaders() {
  // `Bent` has to come first, because the text after it tests `BENT`. In `Shape`, a normal of zero
  // length can't be normalized, so it is replaced by one pointing up and the corner gets a light
  // of at least 1. A normal of (0, -0.0005, 0) has a squared length of 0.00000025, below the
  // limit, and points down: that makes it a pane, bluish and dim at `_ExLamps` 0 and fully lit at
  // 1.
  static const std::string litVertex = std::string(Bent) + ModelVertex;
  // The macro must stand before the tests in `Shape`. It skips sun, lamps and snow: light stays 1,
  // and only `_Color`, `_ExTint` and `_ExAlpha` change the colour of the corners. The fragment
  // text needs no such macro, since it finds `vSnow` at 0.
  static const std::string unlitVertex = "#define UNLIT\n" + litVertex;
  static const std::string fragment = std::string(Bent) + ModelFragment;
  // `ItemOption` swings along a cosine: with `_Period` 2 and `_Start` 0 it stands at `_From` at 0
  // seconds, halfway at 0.5 and at `_To` at 1. A period of 0 would divide by zero, so it stays at
  // `_To`. Its coordinates come from `aPosition`, the place before any movement: 36 units give
  // 1.5, which needs a texture that repeats. `fract` keeps the scroll small however long the clock
  // runs.
  return {
      Model("Tornvale/Lit", litVertex, fragment),
      Model("Unlit/Texture", unlitVertex, fragment),
      {.Name = "Tornvale/ItemOption",
       .Values = {{"_OptionTex", Kind::Texture},
                  {"_Scroll", Kind::Vector},
                  {"_Gain", Kind::Number, {1, 0, 0, 0}},
                  {"_Period", Kind::Number},
                  {"_Start", Kind::Number},
                  {"_From", Kind::Number, {1, 0, 0, 0}},
                  {"_To", Kind::Number, {1, 0, 0, 0}}},
       .Fragment = "vec4 Surface() { return texture(_OptionTex, vUv) * vColor; }",
       // Brightens from `_From` to `_To` and back in `_Period` seconds. The picture lies over the
       // thing as it stands at rest, 24 units wide: so a band runs on from piece to piece.
       .Vertex = R"(
void Shape(inout Vertex v) {
  float part = _Period > 0.0 ? 0.5 - 0.5 * cos((uTime.x - _Start) / _Period * 6.2831853) : 1.0;
  v.color.rgb *= _Gain * mix(_From, _To, part);
  v.uv = aPosition.xy / 24.0 + fract(_Scroll.xy * uTime.x);
}
)",
       .FogColor = "uFogColor.rgb",
       .State = Added,
       .Queue = 3000},
      {.Name = "Tornvale/Effect",
       .Values = {{"_MainTex", Kind::Texture},
                  {"_SrcBlend", Kind::Number, {5, 0, 0, 0}},
                  {"_DstBlend", Kind::Number, {10, 0, 0, 0}},
                  {"_Cull", Kind::Number},
                  {"_ZWrite", Kind::Number},
                  {"_ZTest", Kind::Number},
                  {"_ColorK", Kind::Vector, {0, 0, 1, 0}},
                  {"_ColorScale", Kind::Number, {1, 0, 0, 0}},
                  {"_AlphaK", Kind::Vector, {0, 0, 1, 0}},
                  {"_AlphaScale", Kind::Number, {1, 0, 0, 0}},
                  {"_Args", Kind::Vector, {1, 0, 1, 0}}},
       .Fragment = R"(
vec4 Surface() {
  vec4 skin = texture(_MainTex, vUv);
  vec3 a = mix(vColor.rgb, skin.rgb, _Args.x), b = mix(vColor.rgb, skin.rgb, _Args.y);
  vec2 alpha = mix(vColor.aa, skin.aa, _Args.zw);
  vec3 color = (_ColorK.x * a + _ColorK.y * b + _ColorK.z * a * b + _ColorK.w) * _ColorScale;
  float cover = (_AlphaK.x * alpha.x + _AlphaK.y * alpha.y + _AlphaK.z * alpha.x * alpha.y +
                 _AlphaK.w) * _AlphaScale;
  return clamp(vec4(color, cover), 0.0, 1.0);
}
)",
       .FogColor = "uFogColor.rgb",
       .State = Blended,
       .Queue = 3000},
      // From a `PictureSheet`; the corners' colours are multiplied by how much they cover, too.
      {.Name = "Tornvale/EffectSheet",
       .Values = {{"_MainTex", Kind::Texture}},
       .Fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor; }",
       .FogColor = "uFogColor.rgb",
       .State = Multiplied,
       .Queue = 3000},
      {.Name = "Tornvale/Trail",
       .Values = {{"_MainTex", Kind::Texture},
                  {"_Tint", Kind::Vector, {1, 1, 1, 1}},
                  {"_DstBlend", Kind::Number, {1, 0, 0, 0}}},
       .Fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Tint; }",
       .FogColor = "uFogColor.rgb",
       .State = Added,
       .Queue = 3000},
  };
}

}  // namespace engine
