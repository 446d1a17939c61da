/*
 * Lists the shaders that put flat pictures on the screen or into the world, and those that rework
 * one whole picture into another. The first group multiplies a texture by the colour of the
 * corners and mixes it with what is there; the second reads `_MainTex` and overwrites its target.
 * No entry has a vertex text of its own, so `vUv` and `vColor` must be declared by whatever the
 * texts are joined to.
 */
#include "engine/graphics/shaders/common.h"

// Pictures without light, drawn by the interface or standing in the world.
namespace engine {
namespace {

using Kind = ShaderValueKind;

// As a factor it changes nothing, so a picture keeps its own colours until `_Color` or `_Tint` is
// set.
constexpr Vec4 White{1, 1, 1, 1};
// Still hidden by nearer things. A white pixel of alpha 0.25 over black gives 0.25.
constexpr DrawState Blended{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                            DepthTest::LessOrEqual, false};
// What lies behind is kept whole: 0.5 at alpha 0.5 over 0.4 gives 0.65. So it can brighten but not
// darken.
constexpr DrawState Added{Blend::SourceAlpha, Blend::One, Cull::Off, DepthTest::LessOrEqual, false};
// Without regard to depth, a later draw covers an earlier one, so the order of drawing alone
// decides what is on top.
constexpr DrawState OverAll{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                            DepthTest::Always, false};
// Alpha is stored like a colour here and mixes nothing, which lets a step hand it on to the next.
constexpr DrawState Copied{Blend::One, Blend::Zero, Cull::Off, DepthTest::Always, false};

}  // namespace

// `Bright` weighs red by 0.6, green by 0.4 and blue by nothing. With a threshold of 0.75, a grey
// of 0.9 becomes 0.9 * 0.15 / 0.9 = 0.15, and the lower limit of 0.001 keeps black from dividing
// by zero. Its four reads cover 4 by 4 pixels only with a linear filter and a target a quarter as
// wide and high.
std::vector<ShaderText> InterfaceShaders() {
  const ShaderValue mainTexture{"_MainTex", Kind::Texture};
  const ShaderValue color{"_Color", Kind::Vector, White};
  // `ScaledDown` needs `_By` of at least 1: with 2, pixel (3, 1) is the mean of columns 6 and 7 in
  // rows 2 and 3, and past the edge the last pixel counts again. The weights of `Blur` add up to 1
  // (0.227 + 2 * 0.3162 + 2 * 0.0703), so brightness stays; change them together.
  return {
      {.Name = "Tornvale/UIMask",
       .Values = {mainTexture, {"_MaskTex", Kind::Texture}, {"_Alpha", Kind::Number, {1, 0, 0, 0}}},
       .Fragment = R"(
vec4 Surface() {
  vec4 color = texture(_MainTex, vUv) * vColor;
  color.a *= texture(_MaskTex, vUv).a * _Alpha;
  return color;
})",
       .State = OverAll,
       .Queue = 3000},
      {.Name = "Tornvale/Sprite",
       .Values = {mainTexture, color},
       .Fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Color; }",
       .FogColor = "uFogColor.rgb",
       .State = Blended,
       .Queue = 3000},
      {.Name = "Tornvale/Additive",
       .Values = {mainTexture, color},
       .Fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Color; }",
       .FogColor = "uFogColor.rgb",
       .State = Added,
       .Queue = 3000},
      {.Name = "Tornvale/Flash",
       .Values = {mainTexture, {"_Tint", Kind::Vector, White}},
       .Fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Tint; }",
       .State = OverAll,
       .Queue = 3000},
      {.Name = "Tornvale/Flare",
       .Values = {mainTexture, color, {"_Dst", Kind::Number, {1, 0, 0, 0}}},
       .Fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Color; }",
       .State = OverAll,
       .Queue = 3000},
      {.Name = "Hidden/Tornvale/Copy",
       .Values = {mainTexture},
       .Fragment = "vec4 Surface() { return texture(_MainTex, vUv); }",
       .State = Copied},
      {.Name = "Hidden/Tornvale/Multiplied",  // by how much it covers
       .Values = {mainTexture},
       .Fragment =
           "vec4 Surface() { vec4 c = texture(_MainTex, vUv); return vec4(c.rgb * c.a, c.a); }",
       .State = Copied},
      {.Name = "Hidden/Tornvale/ScaledDown",
       .Values = {mainTexture, {"_By", Kind::Number, {2, 0, 0, 0}}},
       .Fragment = R"(
vec4 Surface() {
  int by = int(_By);
  ivec2 from = ivec2(gl_FragCoord.xy) * by;
  ivec2 last = textureSize(_MainTex, 0) - 1;
  vec4 sum = vec4(0.0);
  for (int y = 0; y < by; ++y)
    for (int x = 0; x < by; ++x) sum += texelFetch(_MainTex, min(from + ivec2(x, y), last), 0);
  return sum / float(by * by);
})",
       .State = Copied},
      // The mean of 4 by 4 pixels, as far as it is brighter than the threshold.
      {.Name = "Hidden/Tornvale/Bright",
       .Values = {mainTexture, {"_Threshold", Kind::Number, {0.75f, 0, 0, 0}}},
       .Fragment = R"(
vec4 Surface() {
  vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
  vec3 sum = texture(_MainTex, vUv + texel).rgb + texture(_MainTex, vUv - texel).rgb +
             texture(_MainTex, vUv + texel * vec2(1.0, -1.0)).rgb +
             texture(_MainTex, vUv + texel * vec2(-1.0, 1.0)).rgb;
  sum *= 0.25;
  float bright = dot(sum, vec3(0.6, 0.4, 0.0));  // lamps and fires, not the sky
  return vec4(sum * max(bright - _Threshold, 0.0) / max(bright, 0.001), 1.0);
})",
       .State = Copied},
      {.Name = "Hidden/Tornvale/Blur",
       .Values = {mainTexture, {"_Step", Kind::Vector}},
       .Fragment = R"(
vec4 Surface() {
  vec3 sum = texture(_MainTex, vUv).rgb * 0.227;
  sum += texture(_MainTex, vUv + _Step.xy * 1.385).rgb * 0.3162;
  sum += texture(_MainTex, vUv - _Step.xy * 1.385).rgb * 0.3162;
  sum += texture(_MainTex, vUv + _Step.xy * 3.231).rgb * 0.0703;
  sum += texture(_MainTex, vUv - _Step.xy * 3.231).rgb * 0.0703;
  return vec4(sum, 1.0);
})",
       .State = Copied},
      {.Name = "Hidden/Tornvale/Bloom",
       .Values = {mainTexture, {"_Glow", Kind::BlackTexture}, {"_Strength", Kind::Number}},
       .Fragment = R"(
vec4 Surface() {
  vec4 color = texture(_MainTex, vUv);
  return vec4(color.rgb + texture(_Glow, vUv).rgb * _Strength * 4.0, color.a);
})",
       .State = Copied},
      {.Name = "Hidden/Tornvale/Present",
       .Values = {mainTexture,
                  {"_Multiplier", Kind::Number, {1, 0, 0, 0}},
                  {"_Exponent", Kind::Number, {1, 0, 0, 0}}},
       .Fragment = R"(
vec4 Surface() {
  vec4 color = texture(_MainTex, vUv);
  return vec4(_Multiplier * pow(color.rgb, vec3(_Exponent)), color.a);
})",
       .State = Copied},
  };
}

}  // namespace engine
