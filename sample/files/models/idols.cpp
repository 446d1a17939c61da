/*
 * Builds the two figures, the sleeping lizard and the lantern-lit step that are seen from one
 * fixed eye. Each entry of a table pairs a function that fills a shape with the spot where the
 * client will put the model and the spot where it should appear in the picture. IdolModels works
 * out the difference between the two and moves the shape by it, so that the client's own placing
 * brings it to the wanted spot. The step also gets a light for each lantern, moved by the same
 * sum.
 */
#include <cmath>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/models/people_paint.h"
#include "sample/files/models/people_parts.h"
#include "sample/files/models/people_rig.h"
#include "sample/files/models/weapons.h"

// Who stands for the homelands, and what is around them: in a court, below the eye of whoever
// chooses.
namespace sample {
namespace {

constexpr float Turn = 6.2831853f;
constexpr float Tall = 0.44f;  // of somebody who lives: as high as that view takes in

void East(Shape& shape) {
  const Build build{false, 0.05f};
  AddFace(shape, Face::Man);
  AddHair(shape, {Cloth::BlackHair, HairCut::Tail, Beard::Chin});
  AddHat(shape, Cloth::Straw);
  AddTrousers(shape, Cloth::Walnut, {});
  AddBoots(shape, Cloth::Leather, {});
  AddTunic(shape, Cloth::Madder, build, 7.2f);
  AddSleeves(shape, Cloth::Madder, build);
  AddHands(shape, InkPatch(Ink::FairSkin), {});
  AddBelt(shape, build);
  AddCloak(shape, Cloth::Saffron);
  // Taken from the rig, so that the shaft stays in the fist if the hand is moved there. Shaft and
  // blade below share its x and z, which keeps the weapon upright.
  const Vec3 hand = PeopleRig().PlaceOfPoint("Bip01 R HandMid") + Vec3(-0.2f, 0, -0.4f);
  shape.Tube(ClothPatch(Cloth::Wood).Plain(),
             {{{hand.x, 0.1f, hand.z}, 0.26f}, {{hand.x, 16, hand.z}, 0.24f}}, {.Sides = 5});
  // Starts at 15.6, inside the shaft that ends at 16, so no gap shows; the last ring has no width
  // and makes the tip.
  shape.Tube(MetalPatch(),
             {{hand.x, 15.6f, hand.z, 0.12f, 0.3f},
              {hand.x, 17, hand.z - 0.5f, 0.12f, 0.95f},
              {hand.x, 19.4f, hand.z + 0.4f, 0, 0}},
             {.Sides = 4});
}

void West(Shape& shape) {
  const Build build{false, 0.12f};
  AddFace(shape, Face::Bearded);
  // The beard without the hair, for the helm covers the head.
  AddBeard(shape, {Cloth::BrownHair, HairCut::Short, Beard::Full});
  AddHelm(shape, MetalPatch(), true);
  AddTrousers(shape, Cloth::Night, {});
  AddBoots(shape, Cloth::Steel, {});
  AddTunic(shape, Cloth::Indigo, build, 5.4f);
  AddSleeves(shape, Cloth::Steel, build);
  AddHands(shape, MetalPatch(), {});
  AddBelt(shape, build);
  AddPads(shape, MetalPatch(), build);
  AddCloak(shape, Cloth::Indigo);
  const Vec3 left = PeopleRig().PlaceOfPoint("Bip01 L HandMid") + Vec3(0.5f, 0.6f, -0.9f);
  // The shield is two flat discs along z, towards the front. The red one begins where the golden
  // one ends, at -0.3, and is narrower, 2.45 against 2.8, so a golden rim is left around it.
  shape.Tube(InkPatch(Ink::Gold), {{left, 2.9f}, {left + Vec3(0.1f, 0, -0.3f), 2.8f}},
             {.Sides = 8, .Front = {0, 1, 0}, .Capped = true});
  shape.Tube(ClothPatch(Cloth::Madder).Plain(),
             {{left + Vec3(0.1f, 0, -0.3f), 2.45f}, {left + Vec3(0.2f, 0, -0.6f), 1.9f}},
             {.Sides = 8, .Front = {0, 1, 0}, .Capped = true});
}

// Sleeps between them, curled up.
void Lizard(Shape& shape) {
  const Patch scales = InkPatch(Ink::Jade);
  std::vector<Ring> body;
  constexpr int Rings = 14;
  for (int i = 0; i <= Rings; ++i) {
    // The body runs through 0.86 of a turn, about 310 degrees from 0.4 on, which leaves a gap
    // between head and tail.
    const float along = static_cast<float>(i) / Rings, turn = 0.4f + along * Turn * 0.86f;
    // About 0.52 at the neck, 1.01 at the thickest, a little before the middle, and 0.19 at the
    // tail. The same number is used as the height of the ring's middle, so the belly rests on 0
    // all along.
    const float thick = 0.95f * std::sin(0.5f + along * 2.5f) + 0.06f;
    body.push_back({{std::cos(turn) * 3, thick, std::sin(turn) * 2.5f}, thick});
  }
  shape.Tube(scales, body, {.Sides = 6, .Front = {0, 1, 0}});
  // The head grows out of the first ring of the body, and the horns are placed from it, so all of
  // them follow if the curl is changed.
  const Vec3 head = body.front().Middle;
  shape.Tube(
      scales,
      {{head, 0.7f}, {head + Vec3(0, 0.5f, -1), 0.95f}, {head + Vec3(0.2f, 0.1f, -2.7f), 0.3f}},
      {.Sides = 6, .Front = {0, 1, 0}, .Capped = true});
  for (const float side : SideSigns) {
    const Vec3 horn = head + Vec3(side * 0.5f, 1.1f, -0.8f);
    shape.Tube(InkPatch(Ink::Gold), {{horn, 0.22f}, {horn + Vec3(side * 0.3f, 1, 1), 0}},
               {.Sides = 4});
  }
}

// A step with a woven cover, and the posts of two lanterns.
constexpr float LanternAside = 17, LanternHigh = 15;
void Ground(Shape& shape) {
  const Patch boards = ClothPatch(Cloth::Wood).Plain();
  // Each layer begins at the height where the one below ends, 0.9, 1 and 1.05, and is narrower
  // than it, so every colour keeps a visible border and no two faces lie in one plane.
  shape.Tube(boards, {{{0, 0, 0}, 20, 11.6f}, {{0, 0.9f, 0}, 19.6f, 11.2f}},
             {.Sides = 12, .Capped = true});
  shape.Tube(ClothPatch(Cloth::Madder).Plain(), {{{0, 0.9f, 0}, 13, 7.8f}, {{0, 1, 0}, 13, 7.8f}},
             {.Sides = 12, .Capped = true});
  shape.Tube(InkPatch(Ink::Linen), {{{0, 1, 0}, 12.2f, 7.1f}, {{0, 1.05f, 0}, 12.2f, 7.1f}},
             {.Sides = 12, .Capped = true});
  shape.Tube(ClothPatch(Cloth::Indigo).Plain(),
             {{{0, 1.05f, 0}, 11.8f, 6.7f}, {{0, 1.1f, 0}, 11.8f, 6.7f}},
             {.Sides = 12, .Capped = true});
  Patch flame = InkPatch(Ink::Eye);
  flame.Shines = true;
  for (const float side : SideSigns) {
    // The post stands on the boards at 0.9 and ends at 14.9. The flame fills the next 2.2, and the
    // roof sits on it and runs to a point.
    const Vec3 foot(side * LanternAside, 0.9f, 3), lamp = foot + Vec3(0, LanternHigh - 1, 0);
    shape.Tube(ClothPatch(Cloth::Wood).Plain(), {{foot, 0.5f}, {lamp, 0.36f}}, {.Sides = 5});
    shape.Tube(flame, {{lamp, 0.8f}, {lamp + Vec3(0, 2.2f, 0), 1.1f}}, {.Sides = 4});
    shape.Tube(ClothPatch(Cloth::Night).Plain(),
               {{lamp + Vec3(0, 2.2f, 0), 1.6f}, {lamp + Vec3(0, 3.4f, 0), 0}}, {.Sides = 4});
  }
}

// How the client puts them down, and from where one sees them.
struct Stand {
  const char* Name;
  void (*Make)(Shape&);
  Vec3 Place;
  // In radians, while Turned below is in degrees.
  float Yaw;
  float Aside, Away;  // from the middle of the picture, and from the eye
  float Turned = 0;   // degrees from looking at it
};
constexpr Stand Stands[] = {
    {"interface/interface_idol_china", East, {156.2f, -20, 651.6f}, 3.03f, -3.2f, 11.6f, -8},
    {"interface/interface_idol_europe", West, {157, -20, 654.4f}, 3.31f, 3.2f, 11.9f, 8},
    {"interface/interface_lizard", Lizard, {155.6f, -20, 651.6f}, 3, 0.2f, 9.6f, 60},
    {"interface/box", Ground, {155, -20, 652}, 3, 0, 11.4f}};
constexpr Vec3 Eye{151.2f, -16.5f, 660.3f};
// The figures stand Step above the floor. At the size of Tall the cover of the step, 1.1 high,
// comes to 0.48, so their feet are just above it.
constexpr float View = 2.53f, Floor = -27.6f, Step = 0.6f;

}  // namespace

GameFiles IdolModels() {
  GameFiles files;
  for (const Stand& stand : Stands) {
    Shape shape("idol");
    stand.Make(shape);
    shape.Stiffen();
    const bool ground = stand.Make == Ground;
    // Both lie level and at right angles to each other; View is an angle in radians around the
    // upright axis. Here ahead is about (0.57, 0, -0.82).
    const Vec3 ahead(std::sin(View), 0, std::cos(View)), right(ahead.z, 0, -ahead.x);
    Vec3 at = Eye + ahead * stand.Away + right * stand.Aside;
    at.y = Floor + (ground ? 0 : Step);
    const engine::Quat back = glm::angleAxis(stand.Yaw, Vec3(0, 1, 0));
    const float facing = glm::degrees(View + stand.Yaw) + stand.Turned;
    // Where the model should be, as seen from where the client puts it, turned by Yaw to match its
    // placing. For East the wanted spot is about (160.5, -27, 652.6), which is (4.3, -7, 1) from
    // Place before the turn.
    const Vec3 by = back * (at - stand.Place);
    shape.Move(by, facing, Tall);
    gamedata::ModelFile file{.Use = gamedata::ModelFile::Purpose::Scenery,
                             .Materials = {std::string(PeopleMaterials)}};
    if (ground)
      for (const float side : SideSigns)
        file.Lights.push_back(
            {.Position = by + glm::angleAxis(glm::radians(facing), Vec3(0, 1, 0)) *
                                  Vec3(side * LanternAside * 0.8f, LanternHigh, -2.4f) * Tall,
             .Color = {0.4f, 0.28f, 0.15f, 1},
             .Range = 30});
    for (GameFile& made : ModelFiles(stand.Name, file, {shape})) files.push_back(std::move(made));
  }
  return files;
}

}  // namespace sample
