/*
 * Builds the meshes of hand-held weapons and of two flying pieces and returns them as game files.
 * The flying ones come first and get no skeleton here. Then each row of the table runs its maker
 * on a fresh shape, gets a one-bone rig with two marked points and goes out as a worn part. The
 * model refers to its skeleton by path, so one string serves both.
 */
#include "sample/files/models/weapons.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_models.h"
#include "sample/files/models/people_paint.h"
#include "sample/files/models/rig.h"

namespace sample {

// Heights count from `hand` along y. The blade starts at 0.9, narrows to its point from 0.8 of
// `length` on and ends at `length`: with 10 that is 8 and 10. A length under 1.125 would put the
// shoulder below the start.
void AddBlade(Shape& shape, Vec3 hand, float length, float wide) {
  const auto up = [&](float y) { return hand + Vec3(0, y, 0); };
  const Patch gold = InkPatch(Ink::Gold);
  shape.Tube(InkPatch(Ink::Strap), {{up(-1.1f), 0.24f}, {up(0.7f), 0.24f}}, {.Sides = 4});
  // The guard lies across the edge, which looks forward.
  shape.Tube(gold, {{up(0.75f) + Vec3(0, 0, -1.3f), 0.28f}, {up(0.75f) + Vec3(0, 0, 1.3f), 0.28f}},
             {.Sides = 4, .Front = {0, 1, 0}});
  shape.Tube(gold, {{up(-1.5f), 0.36f}, {up(-1.1f), 0.36f}}, {.Sides = 4, .Capped = true});
  shape.Tube(MetalPatch(),
             {{up(0.9f), 0.16f, wide}, {up(length * 0.8f), 0.14f, wide * 0.86f}, {up(length), 0}},
             {.Sides = 4});
}

// The pole ends 9.5 above the hand. The heads of the spear and the glaive start at 9.3 and 9.2, a
// little below that, so no gap shows at the joint.
void AddPole(Shape& shape, Vec3 hand) {
  shape.Tube(ClothPatch(Cloth::Wood).Plain(),
             {{hand + Vec3(0, -8, 0), 0.24f}, {hand + Vec3(0, 9.5f, 0), 0.24f}}, {.Sides = 5});
}

namespace {

// The name goes into file paths, so two rows must not share one. The makers are plain function
// pointers, so a lambda in the table can't capture anything.
struct Weapon {
  const char* Name;
  const char* Bone;
  float Start, End;  // of what cuts the air
  void (*Make)(Shape&);
};

void Bow(Shape& shape) {
  std::vector<Ring> wood;
  for (int i = 0; i <= 6; ++i) {
    const float t = static_cast<float>(i) / 3 - 1;
    // With t from -1 to 1, the square bends the wood: z is -0.1 at the grip and 1.8 at both tips.
    // These lie 6.6 up and down, the reach that the bow's row in the table gives. The wood thins
    // from about 0.34 to 0.12.
    wood.push_back({{0, t * 6.6f, 1.9f * t * t - 0.1f}, 0.27f * (1.25f - std::abs(t) * 0.8f)});
  }
  shape.Tube(ClothPatch(Cloth::Wood).Plain(), wood, {.Sides = 4});
  shape.Tube(InkPatch(Ink::Linen), {{wood.front().Middle, 0.06f}, {wood.back().Middle, 0.06f}},
             {.Sides = 3});
}

void Shield(Shape& shape) {
  constexpr int Sides = 8;
  const auto at = [](int corner, float radius, float out) {
    // An eighth of a turn in radians. Corner 8 falls on corner 0 again but for rounding, so `i +
    // 1` needs no wrapping.
    const float turn = static_cast<float>(corner) * 0.7854f;
    return Vec3(std::cos(turn) * radius, std::sin(turn) * radius, -0.5f - out);
  };
  const Vec3 front(0, 0, -1);
  const Patch face = ClothPatch(Cloth::Indigo).Plain(), rim = InkPatch(Ink::Linen),
              boss = InkPatch(Ink::Gold), back = ClothPatch(Cloth::Wood).Plain();
  const std::array<Vec2, 3> uvs = {Vec2(0.5f, 0.5f), Vec2(0, 1), Vec2(1, 1)};
  for (int i = 0; i < Sides; ++i) {
    shape.FlatTriangle(face, {at(0, 0, 1.1f), at(i, 2.4f, 0.35f), at(i + 1, 2.4f, 0.35f)}, uvs,
                       front);
    shape.Quad(rim,
               {at(i, 2.85f, 0), at(i + 1, 2.85f, 0), at(i + 1, 2.4f, 0.35f), at(i, 2.4f, 0.35f)},
               front);
    // At radius 0.8 the face has risen to 0.85, so the edge of the boss at 1.05 stays in front of
    // it.
    shape.FlatTriangle(boss, {at(0, 0, 1.7f), at(i, 0.8f, 1.05f), at(i + 1, 0.8f, 1.05f)}, uvs,
                       front);
    shape.FlatTriangle(back, {at(0, 0, 0), at(i, 2.85f, 0), at(i + 1, 2.85f, 0)}, uvs, -front);
  }
}

constexpr const char* RightHand = "Bip01 R HandMid";
constexpr const char* LeftHand = "Bip01 L HandMid";

const Weapon Weapons[] = {
    {"sword", RightHand, 1, 10, [](Shape& s) { AddBlade(s, Vec3(0)); }},
    {"lantern_sword", RightHand, 1, 10,
     [](Shape& s) {
       AddBlade(s, Vec3(0));
       // In its guard.
       s.Tube(InkPatch(Ink::Gold),
              {{{0, 0.5f, 0}, 0.3f}, {{0, 1.1f, 0}, 0.62f}, {{0, 1.9f, 0}, 0.3f}},
              {.Sides = 6, .Capped = true});
     }},
    {"blade", RightHand, 1, 9, [](Shape& s) { AddBlade(s, Vec3(0), 9, 0.95f); }},
    {"spear", RightHand, 9, 14,
     [](Shape& s) {
       AddPole(s, Vec3(0));
       // Broad in the first of its two widths, where the sword and the glaive are broad in the
       // second, so the head lies a quarter turn from theirs.
       s.Tube(MetalPatch(),
              {{0, 9.3f, 0, 0.3f, 0.12f}, {0, 10.8f, 0, 0.75f, 0.14f}, {0, 14, 0, 0, 0}},
              {.Sides = 4});
       s.Tube(InkPatch(Ink::Madder), {{{0, 8.6f, 0}, 0.5f}, {{0, 9.4f, 0}, 0.42f}}, {.Sides = 5});
     }},
    {"glaive", RightHand, 9, 15,
     [](Shape& s) {
       AddPole(s, Vec3(0));
       s.Tube(MetalPatch(),
              {{0, 9.2f, 0, 0.14f, 0.4f},
               {0, 11.4f, -0.5f, 0.16f, 1.1f},
               {0, 13.6f, -0.4f, 0.12f, 0.9f},
               {0, 15.2f, 0.6f, 0, 0}},
              {.Sides = 4});
       s.Tube(InkPatch(Ink::Gold), {{{0, 8.8f, 0}, 0.45f}, {{0, 9.4f, 0}, 0.45f}}, {.Sides = 5});
     }},
    {"bow", LeftHand, -6.6f, 6.6f, Bow},
    {"shield", "Bip01 L HandMid2", -2.8f, 2.8f, Shield}};

// Looks along -z, like everything that flies.
void Arrow(Shape& shape) {
  shape.Tube(ClothPatch(Cloth::Wood).Plain(), {{{0, 0, 3.2f}, 0.12f}, {{0, 0, -3.2f}, 0.12f}},
             {.Sides = 4, .Front = {0, 1, 0}});
  shape.Tube(MetalPatch(), {{{0, 0, -3}, 0.34f, 0.12f}, {{0, 0, -4.6f}, 0}},
             {.Sides = 4, .Front = {0, 1, 0}});
  // Three feathers a third of a turn apart. The cross product with the shaft's direction gives the
  // normal of a feather's flat side.
  for (const Vec3 out : {Vec3(1, 0, 0), Vec3(-0.5f, 0.87f, 0), Vec3(-0.5f, -0.87f, 0)})
    shape.Quad(ClothPatch(Cloth::Madder).Plain(),
               {Vec3(0, 0, 1.6f), out * 0.7f + Vec3(0, 0, 2.2f), out * 0.7f + Vec3(0, 0, 3.6f),
                Vec3(0, 0, 3.1f)},
               glm::cross(out, {0, 0, 1}));
}

// The same.
void Knife(Shape& shape) {
  shape.Tube(InkPatch(Ink::Strap), {{{0, 0, 1.6f}, 0.24f}, {{0, 0, 0}, 0.24f}},
             {.Sides = 4, .Front = {0, 1, 0}});
  shape.Tube(MetalPatch(),
             {{{0, 0, 0}, 0.12f, 0.5f}, {{0, 0, -2.2f}, 0.1f, 0.45f}, {{0, 0, -3.4f}, 0}},
             {.Sides = 4, .Front = {0, 1, 0}});
}

GameFiles FlyingModels() {
  GameFiles files;
  for (const auto& [name, make] : {std::pair("arrow", &Arrow), {"knife", &Knife}}) {
    Shape shape(name);
    make(shape);
    std::ranges::move(ModelFiles(std::string("skill/") + name,
                                 {.Materials = {std::string(PeopleMaterials)}}, {shape}),
                      std::back_inserter(files));
  }
  return files;
}

}  // namespace

GameFiles WeaponModels() {
  GameFiles files = FlyingModels();
  for (const Weapon& weapon : Weapons) {
    Shape shape(weapon.Name);
    weapon.Make(shape);
    Rig rig;
    rig.Add("Bone01", "", {0, 0, 0}, {0, 1, 0});
    rig.AddPoint("ai_start", "Bone01", {0, weapon.Start, 0});
    rig.AddPoint("ai_end", "Bone01", {0, weapon.End, 0});
    const std::string skeleton = std::string("prim/skel/item/") + weapon.Name + ".bsk";
    files.push_back(DataFile(skeleton, rig.File()));
    gamedata::ModelFile model{.Use = gamedata::ModelFile::Purpose::WornPart,
                              .Skeleton = skeleton,
                              .Materials = {std::string(PolishedMaterials)},
                              .WornOn = weapon.Bone};
    // Goes by the start of the name, so a new weapon named this way glows as well. The height 1.3
    // is inside the gold bulb, which reaches from 0.5 to 1.9.
    if (std::string_view(weapon.Name).starts_with("lantern"))
      model.Effects = {{.File = "item/lantern.efp", .Position = {0, 1.3f, 0}, .GlowLevel = 2}};
    for (GameFile& file :
         ModelFiles(std::string("item/weapon/") + weapon.Name, std::move(model), {shape}))
      files.push_back(std::move(file));
  }
  return files;
}

}  // namespace sample
