/*
 * Builds the models of everything people wear: the ordinary pieces for every mix of cut, degree,
 * slot and sex, then suits, uniforms and costumes. Worn shapes one ordinary piece in the cloth
 * that ClothOf names; the costumes are put together in place. Both end in the same small helper,
 * which wraps the shape in a fresh worn-part file, notes which slots it hides, and collects the
 * mesh and model files that come back.
 */
#include <fmt/format.h>

#include "sample/files/models/clothes_dyes.h"
#include "sample/files/models/model_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/models/people_parts.h"

namespace sample {
namespace {

constexpr const char* CutNames[] = {"clothes", "light", "heavy"};
constexpr int Degrees[] = {1, 3, 8};
// One bit for each slot, in the order of WornSlot: 1 is the head, 2 the chest, 4 the shoulders.
constexpr std::uint16_t CoversHead = 1, CoversChest = 2 | 4;  // and the shoulders
constexpr const char* SlotNames[] = {"helm", "chest", "shoulder", "hands", "legs", "feet"};

Shape Worn(Cut cut, int degree, WornSlot slot, bool woman) {
  using enum WornSlot;
  const Cloth cloth = ClothOf(cut, slot, degree, woman);
  // The number grows with the cut, 0.04 for clothes, 0.09 for light and 0.14 for heavy, so it
  // depends on the order of Cut.
  const Build build{woman, 0.04f + 0.05f * static_cast<float>(cut)};
  const Patch hard = cloth == Cloth::Steel ? MetalPatch() : ClothPatch(cloth);
  Shape shape(SlotNames[static_cast<int>(slot)]);
  switch (slot) {
    case Head:
      if (cut == Cut::Clothes)
        AddHood(shape, cloth);
      else
        AddHelm(shape, hard, cut == Cut::Heavy && degree == 2);
      break;
    case Chest:
      if (cut == Cut::Clothes && woman)
        AddGown(shape, cloth, build, 7.2f);
      else
        AddTunic(shape, cloth, build, cut == Cut::Clothes ? 7.2f : woman ? 5.8f : 4.4f);
      AddSleeves(shape, cloth, build);
      AddBelt(shape, build);
      break;
    case Shoulders:
      AddPads(shape, hard, {woman, 0.08f});
      // The pads of light and heavy cuts are leather or steel, so the cloak asks for the cloth of
      // the chest instead. A heavy man of degree 2 gets steel pads and a cloak of Plum, like his
      // tunic.
      if (degree == 2 || cut == Cut::Clothes) AddCloak(shape, ClothOf(cut, Chest, degree, woman));
      break;
    case Hands:
      AddHands(shape, hard, {woman, 0.1f});
      break;
    case Legs:
      AddTrousers(shape, cloth, {woman, 0.06f});
      break;
    case Feet:
      AddBoots(shape, cloth, {woman, 0.1f});
      break;
  }
  return shape;
}

gamedata::ModelFile WornPart() {
  return {.Use = gamedata::ModelFile::Purpose::WornPart,
          .Materials = {std::string(PeopleMaterials)}};
}

}  // namespace

GameFiles ClothesModels() {
  GameFiles files;
  const auto add = [&](const std::string& name, const Shape& shape, std::uint16_t hidden = 0) {
    gamedata::ModelFile file = WornPart();
    file.HiddenSlots = hidden;
    for (GameFile& made : ModelFiles("item/" + name, file, {shape}))
      files.push_back(std::move(made));
  };
  using enum WornSlot;
  // 3 cuts, 3 degrees, 6 slots and 2 sexes make 108 models. The name carries the number from
  // Degrees, not the index: a woman's heavy chest of degree 2 becomes "item/heavy_chest_08_f".
  for (const Cut cut : {Cut::Clothes, Cut::Light, Cut::Heavy})
    for (int degree = 0; degree < 3; ++degree)
      for (const WornSlot slot : {Head, Chest, Shoulders, Hands, Legs, Feet})
        for (const bool woman : {false, true})
          add(fmt::format("{}_{}_{:02}{}", CutNames[static_cast<int>(cut)],
                          SlotNames[static_cast<int>(slot)], Degrees[degree], woman ? "_f" : ""),
              Worn(cut, degree, slot, woman));
  const std::pair<const char*, Cloth> suits[] = {
      {"suit_trader", Cloth::Saffron}, {"suit_thief", Cloth::Night}, {"suit_hunter", Cloth::Moss}};
  for (const auto& [name, dye] : suits) {
    Shape cloak("cloak");
    AddCloak(cloak, dye);
    AddHood(cloak, dye);
    // Cloak and hood are one shape, and just the head is hidden, so the clothes on the body still
    // show beneath.
    add(name, cloak, CoversHead);
  }
  // Of the two sides in a fortress war.
  for (const auto& [side, dye] : {std::pair(0, Cloth::Indigo), std::pair(3, Cloth::Madder)})
    for (const bool woman : {false, true}) {
      Shape surcoat("surcoat");
      // 0.16 is more than the 0.14 of a heavy chest. Chest and shoulders are hidden while it is
      // worn; hands, legs and feet stay as they were.
      AddTunic(surcoat, dye, {woman, 0.16f}, 6.2f);
      AddSleeves(surcoat, dye, {woman, 0.16f});
      AddBelt(surcoat, {woman, 0.16f});
      add(fmt::format("uniform_{}{}", side, woman ? "_f" : ""), surcoat, CoversChest);
    }
  Shape hat("hat"), coat("coat"), wings("wings"), spirit("spirit");
  AddHat(hat, Cloth::Madder);
  AddTunic(coat, Cloth::Plum, {false, 0.2f}, 7.6f);
  AddSleeves(coat, Cloth::Plum, {false, 0.2f});
  AddBelt(coat, {false, 0.2f});
  AddWings(wings);
  spirit.BindTo("Bip01 Spine1");
  // The rings go from 0 through 0.8 back to 0, so the tube closes in a point at both ends and
  // needs no caps.
  spirit.Tube(InkPatch(Ink::Jade),
              {{{3.6f, 16.4f, 1}, 0}, {{3.6f, 17.4f, 1}, 0.8f}, {{3.6f, 18.8f, 1}, 0}},
              {.Sides = 5});
  add("avatar_1", hat, CoversHead);
  add("avatar_2", coat, CoversChest);
  add("avatar_3", wings);
  add("spirit", spirit);
  return files;
}

}  // namespace sample
