#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "gamedata/formats/format_reader.h"

namespace gamedata {

// A `.bmt`: what the meshes of a model are painted with, found by name.
struct MaterialFile {
  static constexpr std::string_view Kind = "BMT";

  enum class Cover : std::uint8_t { Solid, CutOut, Blended };
  enum class LitBy : std::uint8_t { Scene = 1, Character = 2, NightGlow = 4 };
  enum class Sphere : std::uint8_t { None, Gray, Highlight };
  // Operation, its two arguments. 0: none.
  using Stage = std::array<std::uint8_t, 3>;

  struct EnvironmentMap {
    std::string Texture;    // empty: none
    std::uint8_t Mode = 0;  // 0 by the alpha of the texture, 1 added
    engine::Color Color;
    bool Doubled = false;
    void Fields(auto& f) { f(Texture, Mode, Color, Doubled); }
  };
  struct SecondTexture {
    std::string Texture;    // empty: none
    std::uint8_t Mode = 0;  // 0 multiplied, 1 added, 2 mixed by the factor
    float Factor = 0;
    std::uint8_t UvSet = 0;
    bool Reversed = false;  // the two textures change places
    engine::Vec2 Scroll{0};
    void Fields(auto& f) { f(Texture, Mode, Factor, UvSet, Reversed, Scroll); }
  };

  struct Material {
    std::string Name, Texture;
    engine::Color Color;
    Cover Mode = Cover::Solid;
    // As old graphics cards number them: blends 1 zero, 2 one, 5 source alpha, 6 one minus it;
    // cull 1 nothing, 2 the front, 3 the back.
    std::uint8_t SourceBlend = 2, DestinationBlend = 1, Cull = 3;
    bool DepthWrite = true;
    LitBy Light = LitBy::Scene;
    Stage ColorStage{}, AlphaStage{};
    engine::Vec2 Scroll{0};  // in uv a second
    Sphere SphereMap = Sphere::None;
    EnvironmentMap Environment;
    SecondTexture Second;
    std::string LightMap;  // over the second uv; empty: none

    void Fields(auto& f) {
      f(Name, Texture, Color, Mode, SourceBlend, DestinationBlend, Cull, DepthWrite, Light,
        ColorStage, AlphaStage, Scroll, SphereMap, Environment, Second, LightMap);
      f.Require(SourceBlend <= 11 && DestinationBlend <= 11, "a blend factor is unknown");
    }
  };

  std::vector<Material> Materials;

  void Fields(auto& f) {
    f.Head("TBMT", 1);
    f(Materials);
  }
};

}  // namespace gamedata
