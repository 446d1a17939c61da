#pragma once

#include <cstdint>

#include "sample/files/game_files.h"
#include "sample/files/models/shape.h"
#include "sample/files/paint/colour.h"

namespace sample {

// What people, beasts and their things are painted with: one picture in cells, so that all of them
// share one material. Cloth has a pale hem at its lower edge.
enum class Cloth : std::uint8_t {
  Madder,
  Saffron,
  Moss,
  Indigo,
  Plum,
  Walnut,
  Linen,
  Steel,
  Leather,
  Night,
  BrownHair,
  RedHair,
  BlackHair,
  WhiteHair,
  Wood,
  Straw
};
enum class Ink : std::uint8_t {
  Gold,
  Strap,
  FairSkin,
  DarkSkin,
  Linen,
  Jade,
  Madder,
  Dark,
  Eye,
  Horn,
  Bone,
  Beak
};
enum class Face : std::uint8_t { Man, Bearded, Woman, DarkWoman };

Colour InkOf(Cloth cloth);
Patch ClothPatch(Cloth cloth);
Patch SheetPatch(Cloth cloth);  // the same, seen from both sides
Patch InkPatch(Ink ink);
Patch FacePatch(Face face);
Patch MetalPatch();
Patch HornPatch();
// Cut out along their lower edge: wool in three layers, feathers.
enum class Fur : std::uint8_t { Gray, Brown, Dark, Feathers };
Patch FurPatch(Fur fur);
Patch WingPatch();  // folded, its shoulder above, its outer edge at the right

inline constexpr std::string_view PeopleMaterials = "prim/mtrl/people.bmt";
// The same for what is polished, and mirrors sky and ground a little.
inline constexpr std::string_view PolishedMaterials = "prim/mtrl/polished.bmt";
GameFiles PeoplePaint();  // the picture and the materials

}  // namespace sample
