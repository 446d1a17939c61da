#include "engine/graphics/shaders/common.h"

// Pictures without light, drawn by the interface or standing in the world.
namespace engine {
namespace {

using Kind = ShaderValue::Kind;

constexpr Vec4 kWhite{1, 1, 1, 1};
constexpr DrawState kBlended{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                             DepthTest::LessOrEqual, false};
constexpr DrawState kAdded{Blend::SourceAlpha, Blend::One, Cull::Off, DepthTest::LessOrEqual,
                           false};
constexpr DrawState kOverAll{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, Cull::Off,
                             DepthTest::Always, false};
constexpr DrawState kCopied{Blend::One, Blend::Zero, Cull::Off, DepthTest::Always, false};

}  // namespace

std::vector<ShaderText> InterfaceShaders() {
  const ShaderValue mainTexture{"_MainTex", Kind::Texture};
  const ShaderValue color{"_Color", Kind::Vector, kWhite};
  return {
      {.name = "Tornvale/UIMask",
       .values = {mainTexture, {"_MaskTex", Kind::Texture}, {"_Alpha", Kind::Number, {1, 0, 0, 0}}},
       .fragment = R"(
vec4 Surface() {
  vec4 color = texture(_MainTex, vUv) * vColor;
  color.a *= texture(_MaskTex, vUv).a * _Alpha;
  return color;
})",
       .state = kOverAll,
       .queue = 3000},
      {.name = "Tornvale/Sprite",
       .values = {mainTexture, color},
       .fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Color; }",
       .fogColor = "uFogColor.rgb",
       .state = kBlended,
       .queue = 3000},
      {.name = "Tornvale/Additive",
       .values = {mainTexture, color},
       .fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Color; }",
       .fogColor = "uFogColor.rgb",
       .state = kAdded,
       .queue = 3000},
      {.name = "Tornvale/Flash",
       .values = {mainTexture, {"_Tint", Kind::Vector, kWhite}},
       .fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Tint; }",
       .state = kOverAll,
       .queue = 3000},
      {.name = "Tornvale/Flare",
       .values = {mainTexture, color, {"_Dst", Kind::Number, {1, 0, 0, 0}}},
       .fragment = "vec4 Surface() { return texture(_MainTex, vUv) * vColor * _Color; }",
       .state = kOverAll,
       .queue = 3000},
      {.name = "Hidden/Tornvale/Copy",
       .values = {mainTexture},
       .fragment = "vec4 Surface() { return texture(_MainTex, vUv); }",
       .state = kCopied},
      {.name = "Hidden/Tornvale/ScaledDown",
       .values = {mainTexture, {"_By", Kind::Number, {2, 0, 0, 0}}},
       .fragment = R"(
vec4 Surface() {
  int by = int(_By);
  ivec2 from = ivec2(gl_FragCoord.xy) * by;
  ivec2 last = textureSize(_MainTex, 0) - 1;
  vec4 sum = vec4(0.0);
  for (int y = 0; y < by; ++y)
    for (int x = 0; x < by; ++x) sum += texelFetch(_MainTex, min(from + ivec2(x, y), last), 0);
  return sum / float(by * by);
})",
       .state = kCopied},
      // The mean of 4 by 4 pixels, as far as it is brighter than the threshold.
      {.name = "Hidden/Tornvale/Bright",
       .values = {mainTexture, {"_Threshold", Kind::Number, {0.75f, 0, 0, 0}}},
       .fragment = R"(
vec4 Surface() {
  vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
  vec3 sum = texture(_MainTex, vUv + texel).rgb + texture(_MainTex, vUv - texel).rgb +
             texture(_MainTex, vUv + texel * vec2(1.0, -1.0)).rgb +
             texture(_MainTex, vUv + texel * vec2(-1.0, 1.0)).rgb;
  sum *= 0.25;
  float bright = dot(sum, vec3(0.3, 0.59, 0.11));
  return vec4(sum * max(bright - _Threshold, 0.0) / max(bright, 0.001), 1.0);
})",
       .state = kCopied},
      {.name = "Hidden/Tornvale/Blur",
       .values = {mainTexture, {"_Step", Kind::Vector}},
       .fragment = R"(
vec4 Surface() {
  vec3 sum = texture(_MainTex, vUv).rgb * 0.227;
  sum += texture(_MainTex, vUv + _Step.xy * 1.385).rgb * 0.3162;
  sum += texture(_MainTex, vUv - _Step.xy * 1.385).rgb * 0.3162;
  sum += texture(_MainTex, vUv + _Step.xy * 3.231).rgb * 0.0703;
  sum += texture(_MainTex, vUv - _Step.xy * 3.231).rgb * 0.0703;
  return vec4(sum, 1.0);
})",
       .state = kCopied},
      {.name = "Hidden/Tornvale/Bloom",
       .values = {mainTexture, {"_Glow", Kind::BlackTexture}, {"_Strength", Kind::Number}},
       .fragment = R"(
vec4 Surface() {
  vec4 color = texture(_MainTex, vUv);
  return vec4(color.rgb + texture(_Glow, vUv).rgb * _Strength * 4.0, color.a);
})",
       .state = kCopied},
      {.name = "Hidden/Tornvale/Present",
       .values = {mainTexture,
                  {"_Multiplier", Kind::Number, {1, 0, 0, 0}},
                  {"_Exponent", Kind::Number, {1, 0, 0, 0}}},
       .fragment = R"(
vec4 Surface() {
  vec4 color = texture(_MainTex, vUv);
  return vec4(_Multiplier * pow(color.rgb, vec3(_Exponent)), color.a);
})",
       .state = kCopied},
  };
}

}  // namespace engine
