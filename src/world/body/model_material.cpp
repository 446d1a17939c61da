/*
 * Translates a material as the game's files describe it into one of the engine's, by setting
 * values that the shaders read under fixed names. `PicturesOf` names the pictures a material's
 * description asks for, so that the `ModelStore` can request them ahead and count their use.
 * Several values set here are read again elsewhere: `Model` looks for the mirror switches, and
 * `JoinedParts` for the render queue, the light map and the second picture's coordinates.
 */
#include <algorithm>
#include <array>

#include "gamedata/store/game_textures.h"
#include "world/body/model.h"

namespace world {
namespace {

using gamedata::MaterialFile;

// The engine's numbers for those of old graphics cards.
float BlendOf(std::uint8_t factor) {
  constexpr std::array<float, 12> Factors = {0, 0, 1, 3, 6, 5, 10, 7, 8, 2, 4, 9};
  // Factor 4 gives 6; anything past the table takes its last entry, so 200 gives 9.
  return Factors[std::min<std::size_t>(factor, Factors.size() - 1)];
}
constexpr std::uint8_t Nothing = 1, Back = 3;
float CullOf(std::uint8_t mode) {
  // 0 and 1 give 0, higher modes 1. `Back` doesn't get here from `MakeMaterial`, which takes the
  // value from the settings instead.
  return mode <= Nothing ? 0 : 1;
}
engine::Vec4 StageOf(const MaterialFile::Stage& stage) {
  return {stage[0], stage[1], stage[2], 0};
}

constexpr std::string_view GraySphere = "prim/mtrl/etc/spheremap_gray.ddj";
constexpr std::string_view HighlightSphere = "prim/mtrl/etc/spheremap_highlight.ddj";
constexpr float CutOut = 0.5f;
constexpr int Transparent = 3000;

}  // namespace

std::vector<std::string_view> PicturesOf(const MaterialFile::Material& material) {
  // The views point into `material`, which must outlive the list. A picture used twice is listed
  // twice.
  std::vector<std::string_view> pictures{material.Texture, material.Environment.Texture,
                                         material.Second.Texture, material.LightMap};
  // Both spheres are listed whichever kind is asked for, because `MakeMaterial` sets both
  // textures.
  if (material.SphereMap != MaterialFile::Sphere::None)
    pictures.insert(pictures.end(), {GraySphere, HighlightSphere});
  // Pictures that the material does without have empty names.
  std::erase(pictures, "");
  return pictures;
}

std::unique_ptr<engine::Material> MakeMaterial(const MaterialFile::Material& from,
                                               gamedata::GameTextures& textures,
                                               const BodySettings& settings) {
  const bool blended = from.Mode == MaterialFile::Cover::Blended;
  // What is added to the picture shines by itself.
  const bool shines = blended && from.DestinationBlend == 2;
  auto made = engine::Material::Make(shines ? "Unlit/Texture" : "Tornvale/Lit", from.Name);
  if (!from.Texture.empty()) made->SetMainTexture(textures.DataTexture(from.Texture));
  made->Set("_Color", from.Color);
  made->Set("_Cull", from.Cull == Back ? settings.Culling : CullOf(from.Cull));
  made->Set("_CharLight", from.Light == MaterialFile::LitBy::Character ? 1.0f : 0.0f);
  made->Set("_NightLit", from.Light == MaterialFile::LitBy::NightGlow ? 1.0f : 0.0f);
  // Solid surfaces cut nothing away, cut-out ones at one half, and blended ones where the settings
  // say.
  if (from.Mode == MaterialFile::Cover::Solid) made->Set("_Cutoff", 0.0f);
  if (from.Mode == MaterialFile::Cover::CutOut) made->Set("_Cutoff", CutOut);
  if (blended) {
    made->Set("_Cutoff", settings.Cutoff);
    made->Set("_SrcBlend", BlendOf(from.SourceBlend));
    made->Set("_DstBlend", BlendOf(from.DestinationBlend));
    made->Set("_ZWrite", from.DepthWrite ? 1.0f : 0.0f);
    // Lies above the limit in `JoinedParts::Takes`, so blended parts are drawn by themselves.
    made->SetRenderQueue(Transparent);
  }
  // The first number of a stage decides whether it is in use; one such stage switches both on.
  if (from.ColorStage[0] != 0 || from.AlphaStage[0] != 0) {
    made->Set("_MtrlOn", 1.0f);
    made->Set("_MtrlOps", StageOf(from.ColorStage));
    made->Set("_MtrlAlphaOps", StageOf(from.AlphaStage));
  }
  // Textures scroll upwards where the files count downwards.
  const auto scroll = [](engine::Vec2 way) { return engine::Vec4(way.x, -way.y, 0, 0); };
  made->Set("_MainScroll", scroll(from.Scroll));
  auto sphere = from.SphereMap;
  // The setting lends the gray sphere to materials that name none; a sphere of their own stays.
  if (settings.SphereMap && sphere == MaterialFile::Sphere::None)
    sphere = MaterialFile::Sphere::Gray;
  if (sphere != MaterialFile::Sphere::None) {
    // The kind itself is the switch, so `Model::ShowMirrors` must put back this very number and
    // not simply 1.
    made->Set("_SPHEREMAP", static_cast<float>(sphere));
    made->Set("_SphereGray", textures.DataTexture(GraySphere));
    made->Set("_SphereHighlight", textures.DataTexture(HighlightSphere));
  }
  if (const auto& around = from.Environment; !around.Texture.empty()) {
    made->Set("_ENVMAP", 1.0f);
    made->Set("_EnvMap", textures.DataTexture(around.Texture));
    made->Set("_EnvMode", static_cast<float>(around.Mode));
    made->Set("_EnvColor", around.Color);
    made->Set("_EnvX2", around.Doubled ? 1.0f : 0.0f);
  }
  if (const auto& second = from.Second; !second.Texture.empty()) {
    made->Set("_MULTITEX", 1.0f);
    made->Set("_MultiTex", textures.DataTexture(second.Texture));
    made->Set("_MtMode", static_cast<float>(second.Mode));
    made->Set("_MtFactor", second.Factor);
    // Anything but 0 keeps the part from being joined, as joined meshes have no second set of
    // coordinates.
    made->Set("_MtUv", static_cast<float>(second.UvSet));
    made->Set("_MtRev", second.Reversed ? 1.0f : 0.0f);
    made->Set("_MtScroll", scroll(second.Scroll));
  }
  if (!from.LightMap.empty()) {
    made->Set("_LightMap", textures.DataTexture(from.LightMap));
    made->Set("_LightMapOn", 1.0f);
  }
  return made;
}

}  // namespace world
