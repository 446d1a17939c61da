#include <fmt/format.h>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/models/people_parts.h"

namespace sample {
namespace {

enum class Cut { Clothes, Light, Heavy };
constexpr const char* CutNames[] = {"clothes", "light", "heavy"};
constexpr int Degrees[] = {1, 3, 8};
enum Slot { Head, Chest, Shoulders, Hands, Legs, Feet };
constexpr const char* SlotNames[] = {"helm", "chest", "shoulder", "hands", "legs", "feet"};

// By cut and degree, so that people who stand together differ.
constexpr Cloth Dyes[3][3] = {{Cloth::Moss, Cloth::Plum, Cloth::Saffron},
                              {Cloth::Indigo, Cloth::Saffron, Cloth::Moss},
                              {Cloth::Madder, Cloth::Indigo, Cloth::Plum}};

Shape Worn(Cut cut, int degree, Slot slot, bool woman) {
  const Cloth dye = Dyes[static_cast<int>(cut)][degree];
  const Build build{woman, 0.04f + 0.05f * static_cast<float>(cut)};
  const bool heavy = cut == Cut::Heavy;
  const Patch hard = heavy ? MetalPatch() : ClothPatch(cut == Cut::Light ? Cloth::Leather : dye);
  Shape shape(SlotNames[slot]);
  switch (slot) {
    case Head:
      if (cut == Cut::Clothes)
        AddHood(shape, dye);
      else
        AddHelm(shape, hard, heavy && degree == 2);
      break;
    case Chest:
      AddTunic(shape, dye, build, cut == Cut::Clothes ? 7.2f : woman ? 5.8f : 4.4f);
      AddSleeves(shape, dye, build);
      AddBelt(shape, build);
      break;
    case Shoulders:
      AddPads(shape, hard, {woman, 0.08f});
      if (degree == 2) AddCloak(shape, dye);
      break;
    case Hands:
      AddHands(shape, hard, {woman, 0.1f});
      break;
    case Legs:
      AddTrousers(shape, heavy ? Cloth::Steel : Cloth::Night, {woman, 0.06f});
      break;
    case Feet:
      AddBoots(shape, heavy ? Cloth::Steel : Cloth::Leather, {woman, 0.1f});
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
  for (const Cut cut : {Cut::Clothes, Cut::Light, Cut::Heavy})
    for (int degree = 0; degree < 3; ++degree)
      for (const Slot slot : {Head, Chest, Shoulders, Hands, Legs, Feet})
        for (const bool woman : {false, true})
          add(fmt::format("{}_{}_{:02}{}", CutNames[static_cast<int>(cut)], SlotNames[slot],
                          Degrees[degree], woman ? "_f" : ""),
              Worn(cut, degree, slot, woman));
  const std::pair<const char*, Cloth> suits[] = {
      {"suit_trader", Cloth::Saffron}, {"suit_thief", Cloth::Night}, {"suit_hunter", Cloth::Moss}};
  for (const auto& [name, dye] : suits) {
    Shape cloak("cloak");
    AddCloak(cloak, dye);
    AddHood(cloak, dye);
    add(name, cloak, 1 << Head);
  }
  // Of the two sides in a fortress war.
  for (const auto& [side, dye] : {std::pair(0, Cloth::Indigo), std::pair(3, Cloth::Madder)})
    for (const bool woman : {false, true}) {
      Shape surcoat("surcoat");
      AddTunic(surcoat, dye, {woman, 0.16f}, 6.2f);
      AddSleeves(surcoat, dye, {woman, 0.16f});
      AddBelt(surcoat, {woman, 0.16f});
      add(fmt::format("uniform_{}{}", side, woman ? "_f" : ""), surcoat,
          1 << Chest | 1 << Shoulders);
    }
  Shape hat("hat"), coat("coat"), wings("wings"), spirit("spirit");
  AddHat(hat, Cloth::Madder);
  AddTunic(coat, Cloth::Plum, {false, 0.2f}, 7.6f);
  AddSleeves(coat, Cloth::Plum, {false, 0.2f});
  AddBelt(coat, {false, 0.2f});
  wings.BindTo("Bip01 Spine1");
  for (const float side : {-1.0f, 1.0f})
    for (const Vec3 out : {Vec3(0, 0, 1), Vec3(0, 0, -1)})
      wings.Quad(ClothPatch(Cloth::Linen),
                 {Vec3(side * 0.4f, 9, 1.6f), Vec3(side * 6.5f, 7, 4), Vec3(side * 8, 17, 4.6f),
                  Vec3(side * 0.4f, 13.4f, 1.5f)},
                 out);
  spirit.BindTo("Bip01 Spine1");
  spirit.Tube(InkPatch(Ink::Jade),
              {{{3.6f, 16.4f, 1}, 0}, {{3.6f, 17.4f, 1}, 0.8f}, {{3.6f, 18.8f, 1}, 0}},
              {.Sides = 5});
  add("avatar_1", hat, 1 << Head);
  add("avatar_2", coat, 1 << Chest | 1 << Shoulders);
  add("avatar_3", wings);
  add("spirit", spirit);
  return files;
}

}  // namespace sample
