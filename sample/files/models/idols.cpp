#include <cmath>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/models/people_paint.h"

// The figurines that stand for the homelands, and the box that they stand on.
namespace sample {
namespace {

constexpr float Box = 0.6f;  // its height

// A robe, a neck and a head, on a foot of its own.
void Carve(Shape& shape, const Patch& robe, const Patch& skin, float broad) {
  shape.Tube(InkPatch(Ink::Gold), {{{0, Box, 0}, 0.62f}, {{0, Box + 0.14f, 0}, 0.56f}},
             {.Sides = 8, .Capped = true});
  shape.Tube(robe,
             {{{0, Box + 0.14f, 0}, 0.5f * broad},
              {{0, Box + 0.7f, 0}, 0.3f * broad},
              {{0, Box + 0.82f, 0}, 0.27f * broad},
              {{0, Box + 1.35f, 0}, 0.4f * broad, 0.26f},
              {{0, Box + 1.48f, 0}, 0.14f}},
             {.Sides = 8, .V = {1, 0.5f, 0.42f, 0.1f, 0}});
  shape.Tube(InkPatch(Ink::Strap),
             {{{0, Box + 0.74f, 0}, 0.33f * broad}, {{0, Box + 0.86f, 0}, 0.32f * broad}},
             {.Sides = 8});
  shape.Tube(skin,
             {{{0, Box + 1.44f, 0}, 0.11f},
              {{0, Box + 1.56f, -0.02f}, 0.17f},
              {{0, Box + 1.78f, 0}, 0.18f},
              {{0, Box + 1.88f, 0}, 0.1f}},
             {.Sides = 7, .Capped = true});
}

void Arm(Shape& shape, const Patch& sleeve, const Patch& skin, float side, Vec3 hand) {
  const Vec3 shoulder(side * 0.36f, Box + 1.3f, 0);
  const Vec3 elbow = (shoulder + hand) / 2.0f + Vec3(side * 0.12f, -0.1f, 0.06f);
  shape.Tube(sleeve, {{shoulder, 0.1f}, {elbow, 0.12f}, {hand, 0.15f}}, {.Sides = 5});
  shape.Tube(skin, {{hand + Vec3(0, 0.05f, 0), 0.07f}, {hand - Vec3(0, 0.06f, 0), 0.06f}},
             {.Sides = 5, .Capped = true});
}

// A traveller of the eastern road: hat, robe and glaive.
void East(Shape& shape) {
  const Patch robe = ClothPatch(Cloth::Madder), skin = InkPatch(Ink::FairSkin);
  Carve(shape, robe, skin, 1);
  const Vec3 hand(0.62f, Box + 1.0f, -0.22f);
  Arm(shape, robe, skin, 1, hand);
  Arm(shape, robe, skin, -1, {-0.3f, Box + 0.92f, -0.34f});
  shape.Tube(ClothPatch(Cloth::Straw), {{{0, Box + 1.78f, 0}, 0.46f}, {{0, Box + 2.06f, 0}, 0}},
             {.Sides = 10, .V = {1, 0}});
  shape.Tube(ClothPatch(Cloth::Wood).Plain(),
             {{{hand.x, Box + 0.14f, hand.z}, 0.035f}, {{hand.x, Box + 1.85f, hand.z}, 0.035f}},
             {.Sides = 4});
  shape.Tube(ClothPatch(Cloth::Steel).Plain(),
             {{hand.x, Box + 1.8f, hand.z, 0.02f, 0.05f},
              {hand.x, Box + 2.0f, hand.z - 0.05f, 0.02f, 0.12f},
              {hand.x, Box + 2.3f, hand.z + 0.06f, 0, 0}},
             {.Sides = 4});
}

// A guard of the west: helm, shield and sword.
void West(Shape& shape) {
  const Patch coat = ClothPatch(Cloth::Indigo), steel = ClothPatch(Cloth::Steel).Plain();
  Carve(shape, coat, InkPatch(Ink::FairSkin), 1.1f);
  const Vec3 hand(0.5f, Box + 0.88f, -0.3f);
  Arm(shape, steel, steel, 1, hand);
  Arm(shape, steel, steel, -1, {-0.5f, Box + 0.9f, -0.2f});
  shape.Tube(steel,
             {{{0, Box + 1.62f, 0.02f}, 0.22f},
              {{0, Box + 1.82f, 0.02f}, 0.21f},
              {{0, Box + 1.98f, 0.02f}, 0}},
             {.Sides = 7});
  shape.Tube(steel,
             {{hand.x, Box + 0.16f, hand.z, 0, 0},
              {hand.x, Box + 0.3f, hand.z, 0.08f, 0.02f},
              {hand.x, Box + 0.86f, hand.z, 0.09f, 0.02f}},
             {.Sides = 4});
  shape.Box(InkPatch(Ink::Gold), {hand.x - 0.17f, Box + 0.84f, hand.z - 0.04f},
            {hand.x + 0.17f, Box + 0.9f, hand.z + 0.04f});
  shape.Tube(InkPatch(Ink::Gold),
             {{{-0.56f, Box + 0.8f, -0.32f}, 0.38f}, {{-0.56f, Box + 0.8f, -0.36f}, 0.38f}},
             {.Sides = 8, .Front = {0, 1, 0}, .Capped = true});
  shape.Tube(ClothPatch(Cloth::Indigo).Plain(),
             {{{-0.56f, Box + 0.8f, -0.35f}, 0.31f}, {{-0.56f, Box + 0.8f, -0.4f}, 0.26f}},
             {.Sides = 8, .Front = {0, 1, 0}, .Capped = true});
}

// Guards the box, curled along its front edge.
void Lizard(Shape& shape) {
  const Patch scales = InkPatch(Ink::Jade);
  std::vector<Ring> body;
  constexpr int Rings = 12;
  for (int i = 0; i <= Rings; ++i) {
    const float along = static_cast<float>(i) / Rings;
    const float thick = 0.17f * std::sin(0.35f + along * 2.5f) + 0.01f;
    body.push_back({{1.1f - 2.6f * along, Box + thick, -1.05f + 0.22f * std::sin(along * 9)},
                    i == Rings ? 0.02f : thick});
  }
  shape.Tube(scales, body, {.Sides = 6, .Front = {0, 1, 0}});
  const Vec3 head = body.front().Middle;
  shape.Tube(
      scales,
      {{head, 0.13f}, {head + Vec3(0.14f, 0.1f, 0), 0.17f}, {head + Vec3(0.5f, 0.04f, 0), 0.05f}},
      {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
  for (const float side : {-1.0f, 1.0f}) {
    const Vec3 horn = head + Vec3(0.12f, 0.2f, side * 0.09f);
    shape.Tube(InkPatch(Ink::Gold), {{horn, 0.04f}, {horn + Vec3(-0.2f, 0.18f, side * 0.06f), 0}},
               {.Sides = 4});
    for (const std::size_t at : {3u, 8u}) {
      const Vec3 hip = body[at].Middle;
      shape.Tube(scales,
                 {{hip, 0.08f},
                  {hip + Vec3(0, 0, side * 0.24f), 0.06f},
                  {{hip.x + 0.06f, Box + 0.02f, hip.z + side * 0.3f}, 0.05f}},
                 {.Sides = 4});
    }
  }
}

void IdolBox(Shape& shape) {
  const Patch lacquer = ClothPatch(Cloth::Plum).Plain(), gold = InkPatch(Ink::Gold);
  constexpr Vec3 Least{-3.1f, 0, -3.5f}, Greatest{1.5f, Box, 1.4f};
  shape.Box(lacquer, Least, Greatest);
  for (const float y : {0.0f, Box - 0.1f}) {
    shape.Box(gold, {Least.x - 0.05f, y, Least.z - 0.05f}, {Greatest.x + 0.05f, y + 0.1f, Least.z});
    shape.Box(gold, {Least.x - 0.05f, y, Greatest.z},
              {Greatest.x + 0.05f, y + 0.1f, Greatest.z + 0.05f});
    shape.Box(gold, {Least.x - 0.05f, y, Least.z}, {Least.x, y + 0.1f, Greatest.z});
    shape.Box(gold, {Greatest.x, y, Least.z}, {Greatest.x + 0.05f, y + 0.1f, Greatest.z});
  }
}

}  // namespace

GameFiles IdolModels() {
  const struct {
    const char* Name;
    void (*Make)(Shape&);
    Vec3 Place;  // where the camera looks: the four are put beside that, each turned a little
  } idols[] = {{"interface/interface_idol_china", East, {1.5f, 0, -3.7f}},
               {"interface/interface_idol_europe", West, {0.7f, 0, -3.9f}},
               {"interface/interface_lizard", Lizard, {1.6f, 0, -3.6f}},
               {"interface/box", IdolBox, {1.6f, 0, -3.6f}}};
  GameFiles files;
  for (const auto& idol : idols) {
    Shape shape("idol");
    idol.Make(shape);
    shape.Move(idol.Place, 0, 0.84f);  // so that the camera sees all of them
    for (GameFile& file : ModelFiles(idol.Name,
                                     {.Use = gamedata::ModelFile::Purpose::Scenery,
                                     .Materials = {std::string(PeopleMaterials)}},
                                     {shape}))
      files.push_back(std::move(file));
  }
  return files;
}

}  // namespace sample
