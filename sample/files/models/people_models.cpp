/*
 * Builds the models of people: the figures to play, the people of the town, the robbers on foot
 * and mounted, and the scarecrow. Each is a body file from Body, with skeleton, paint and clips,
 * joined with shapes put together from shared parts. Figures to play are kept in pieces by slot,
 * so that clothes can take the place of one; the townspeople are a single shape. The skeleton, the
 * motions and the paint come first in the result, as the bodies refer to them by path.
 */
#include "sample/files/models/people_models.h"

#include <fmt/format.h>

#include "sample/files/models/model_files.h"
#include "sample/files/models/people_motions.h"
#include "sample/files/models/people_parts.h"
#include "sample/files/models/people_rig.h"
#include "sample/files/models/weapons.h"

namespace sample {
namespace {

struct Figure {
  Face Looks;
  Hair Head;
  Cloth Shirt, Trousers;
};
// As the creation of a character offers them, in its order.
constexpr int Figures = 13;
// The place in the table gives the model its number, counted from 1, and People below picks some
// of its looks by index. Putting a figure in between therefore renumbers the ones after it and
// gives some townspeople another face.
constexpr Figure Men[Figures] = {
    {Face::Man, {Cloth::BrownHair, HairCut::Short}, Cloth::Linen, Cloth::Walnut},
    {Face::Man, {Cloth::BlackHair, HairCut::Wild, Beard::Chin}, Cloth::Plum, Cloth::Night},
    {Face::Man,
     {Cloth::RedHair, HairCut::Cropped, Beard::Moustache},
     Cloth::Madder,
     Cloth::Leather},
    {Face::Man, {Cloth::BrownHair, HairCut::Tail, Beard::Full}, Cloth::Saffron, Cloth::Walnut},
    {Face::Man, {Cloth::BlackHair, HairCut::Bald}, Cloth::Saffron, Cloth::Night},
    {Face::Man, {Cloth::Straw, HairCut::Wild}, Cloth::Moss, Cloth::Walnut},
    {Face::Man, {Cloth::WhiteHair, HairCut::Long, Beard::Long}, Cloth::Night, Cloth::Night},
    {Face::Man, {Cloth::Straw, HairCut::Long}, Cloth::Indigo, Cloth::Night},
    {Face::Man, {Cloth::RedHair, HairCut::Knot, Beard::Chin}, Cloth::Madder, Cloth::Night},
    {Face::Man, {Cloth::WhiteHair, HairCut::Cropped, Beard::Full}, Cloth::Linen, Cloth::Walnut},
    {Face::Man, {Cloth::BlackHair, HairCut::Knot, Beard::Long}, Cloth::Moss, Cloth::Leather},
    {Face::Man, {Cloth::BrownHair, HairCut::Bald, Beard::Moustache}, Cloth::Plum, Cloth::Walnut},
    {Face::Man, {Cloth::BrownHair, HairCut::Long, Beard::Full}, Cloth::Leather, Cloth::Night}};
constexpr Figure Women[Figures] = {
    {Face::Woman, {Cloth::RedHair, HairCut::Braid}, Cloth::Linen, Cloth::Walnut},
    {Face::DarkWoman, {Cloth::BlackHair, HairCut::Cropped}, Cloth::Night, Cloth::Night},
    {Face::Woman, {Cloth::WhiteHair, HairCut::Wild}, Cloth::Moss, Cloth::Leather},
    {Face::Woman, {Cloth::BrownHair, HairCut::Tail}, Cloth::Madder, Cloth::Leather},
    {Face::Woman, {Cloth::RedHair, HairCut::Wild}, Cloth::Saffron, Cloth::Walnut},
    {Face::DarkWoman, {Cloth::BlackHair, HairCut::Bun}, Cloth::Plum, Cloth::Night},
    {Face::Woman, {Cloth::BlackHair, HairCut::Knot}, Cloth::Madder, Cloth::Night},
    {Face::Woman, {Cloth::BrownHair, HairCut::Bun}, Cloth::Saffron, Cloth::Walnut},
    {Face::DarkWoman, {Cloth::BlackHair, HairCut::Long}, Cloth::Night, Cloth::Night},
    {Face::Woman, {Cloth::WhiteHair, HairCut::Long}, Cloth::Linen, Cloth::Night},
    {Face::Woman, {Cloth::Straw, HairCut::Braid}, Cloth::Indigo, Cloth::Night},
    {Face::DarkWoman, {Cloth::BrownHair, HairCut::Short}, Cloth::Moss, Cloth::Walnut},
    {Face::Woman, {Cloth::RedHair, HairCut::Tail}, Cloth::Leather, Cloth::Leather}};

// The clips name the files that PeopleAnimations writes; both come from the same list of acts.
// Name and meshes are still empty here and are filled in by ModelFiles.
gamedata::ModelFile Body(bool woman) {
  return {.Use = gamedata::ModelFile::Purpose::Body,
          .Skeleton = std::string(PeopleSkeleton),
          .AnimationGroup = woman ? "woman" : "man",
          .Materials = {std::string(PeopleMaterials)},
          .Clips = PeopleClips()};
}

// What shows without clothes; each piece is named after the slot that covers it.
std::vector<Shape> Bare(const Figure& figure, bool woman) {
  const Build build{woman};
  std::vector<Shape> shapes;
  // The reference holds only until the next piece is added, for the vector may then move its
  // shapes. So face and shirt are finished before the following add.
  const auto add = [&](const char* name) -> Shape& { return shapes.emplace_back(name); };
  Shape& face = add("face");
  AddFace(face, figure.Looks);
  // The beard belongs to the face and not to the hair, so it stays when the piece of the head is
  // hidden or left out.
  AddBeard(face, figure.Head);
  AddHair(add("head"), figure.Head);
  Shape& shirt = add("chest");
  AddTunic(shirt, figure.Shirt, build, woman ? 4.6f : 3.2f);
  AddSleeves(shirt, figure.Shirt, build);
  AddBelt(shirt, build);
  AddHands(add("hands"), InkPatch(figure.Looks == Face::DarkWoman ? Ink::DarkSkin : Ink::FairSkin),
           build);
  AddTrousers(add("legs"), figure.Trousers, build);
  AddBoots(add("feet"), Cloth::Leather, build);
  return shapes;
}

struct Townsman {
  const char* Name;
  Figure Looks;
  bool Woman;
  Cloth Apron;
  // What sets this one apart from the rest, added last. A plain function pointer, so the lambdas
  // in the table cannot capture anything.
  void (*Extra)(Shape&);
};
// The two of the feast have the looks of the smith and the weaver, Men[3] and Women[7], with
// another apron and hat, so they are known as the same people.
const Townsman People[] = {
    {"smith", Men[3], false, Cloth::Leather,
     [](Shape& s) { AddPads(s, ClothPatch(Cloth::Leather), {}); }},
    {"weaver", Women[7], true, Cloth::Saffron, [](Shape& s) { AddHat(s, Cloth::Straw); }},
    {"tailor", Men[9], false, Cloth::Plum, [](Shape& s) { AddCloak(s, Cloth::Indigo); }},
    {"storekeeper", Women[0], true, Cloth::Moss,
     [](Shape& s) { AddPads(s, ClothPatch(Cloth::Leather), {true}); }},
    {"stablemaster",
     {Face::Man, {Cloth::Straw, HairCut::Short, Beard::Moustache}, Cloth::Moss, Cloth::Walnut},
     false,
     Cloth::Walnut,
     [](Shape& s) { AddHat(s, Cloth::Leather); }},
    {"scribe", Men[6], false, Cloth::Indigo, [](Shape& s) { AddHat(s, Cloth::Night); }},
    {"trader", Women[5], true, Cloth::Madder, [](Shape& s) { AddCloak(s, Cloth::Saffron); }},
    {"jeweller", Men[10], false, Cloth::Saffron, [](Shape& s) { AddCloak(s, Cloth::Plum); }},
    {"steward", Women[9], true, Cloth::Indigo, [](Shape& s) { AddCloak(s, Cloth::Linen); }},
    {"spinner",
     {Face::Woman, {Cloth::WhiteHair, HairCut::Cropped}, Cloth::Moss, Cloth::Leather},
     true,
     Cloth::Linen,
     [](Shape& s) { AddHood(s, Cloth::Plum); }},
    {"smith_feast", Men[3], false, Cloth::Madder, [](Shape& s) { AddHat(s, Cloth::Madder); }},
    {"weaver_feast", Women[7], true, Cloth::Indigo, [](Shape& s) { AddHat(s, Cloth::Saffron); }}};

void Append(GameFiles& files, GameFiles more) {
  for (GameFile& file : more) files.push_back(std::move(file));
}

}  // namespace

GameFiles PeopleModels() {
  GameFiles files = PeopleAnimations();
  Append(files, PeoplePaint());
  for (const bool woman : {false, true})
    for (int i = 0; i < Figures; ++i)
      Append(files, ModelFiles(fmt::format("char/{}_{:02}", woman ? "woman" : "man", i + 1),
                               Body(woman), Bare((woman ? Women : Men)[i], woman)));
  for (const Townsman& one : People) {
    // In one piece, for they never change: so each of them is one call to draw.
    Shape all("all");
    const Build build{one.Woman, 0.05f};
    const bool dark = one.Looks.Looks == Face::DarkWoman;
    AddFace(all, one.Looks.Looks);
    AddBeard(all, one.Looks.Head);
    AddHair(all, one.Looks.Head);
    AddHands(all, InkPatch(dark ? Ink::DarkSkin : Ink::FairSkin), {one.Woman});
    AddTrousers(all, one.Looks.Trousers, {one.Woman});
    AddBoots(all, Cloth::Leather, {one.Woman});
    AddSleeves(all, one.Looks.Shirt, build);
    // The apron is the tunic itself, so the shirt's own colour shows just on the sleeves.
    AddTunic(all, one.Apron, build, 6.4f);
    AddBelt(all, build);
    one.Extra(all);
    Append(files, ModelFiles(std::string("npc/") + one.Name, Body(one.Woman), {all}));
  }
  // Lives by the road: hooded, armed, in no dye.
  std::vector<Shape> robber =
      Bare({Face::Bearded, {Cloth::BlackHair}, Cloth::Night, Cloth::Walnut}, false);
  // The hair goes, as the hood takes its place; the face with its beard is a piece of its own and
  // stays.
  std::erase_if(robber, [](const Shape& shape) { return shape.Name() == "head"; });
  Shape& gear = robber.emplace_back("gear");
  AddHood(gear, Cloth::Night);
  AddCloak(gear, Cloth::Walnut);
  AddPads(gear, FurPatch(Fur::Brown), {});
  // Binding comes before the part it is meant for: first the right hand and the blade, then the
  // left hand and the torch.
  gear.BindTo("Bip01 R Hand");
  AddBlade(gear, PeopleRig().PlaceOfPoint("Bip01 R HandMid"));
  const Vec3 left = PeopleRig().PlaceOfPoint("Bip01 L HandMid");
  gear.BindTo("Bip01 L Hand");
  // The torch reaches from 2 below the middle of the hand to 3.4 above it. The flame below is set
  // on the same point at 3.8, just over the end of the wood.
  gear.Tube(ClothPatch(Cloth::Wood).Plain(),
            {{left - Vec3(0, 2, 0), 0.22f}, {left + Vec3(0, 3.4f, 0), 0.3f}}, {.Sides = 3});
  gamedata::ModelFile body = Body(false);
  body.Effects = {{.File = "item/torch.efp",
                   .Bone = "Bip01 L HandMid",
                   .Position = {0, 3.8f, 0},
                   .GlowLevel = 3}};
  Append(files, ModelFiles("mob/china/rider", body, robber));
  // All three share the robber's shapes and the torch; the mounted ones differ in their clips.
  // ModelFiles takes the body by value, so no meshes of an earlier model are left in it, and each
  // model gets its own, numbered from 0. The flag must fit the name: with held the clips are those
  // called "outrider".
  for (const bool held : {false, true}) {
    body.Clips = HorsemanClips(held);
    Append(files, ModelFiles(held ? "mob/china/outrider" : "mob/china/horseman", body, robber));
  }

  std::vector<Shape> scarecrow;
  const Build thick{false, 0.1f};
  Shape& straw = scarecrow.emplace_back("straw");
  AddFace(straw, Face::Bearded);
  AddHat(straw, Cloth::Straw);
  AddHood(straw, Cloth::Straw);
  AddTunic(straw, Cloth::Walnut, thick, 5.4f);
  AddSleeves(straw, Cloth::Walnut, thick);
  // Hands of straw instead of skin; with Body the scarecrow still moves through the same clips as
  // living people.
  AddHands(straw, ClothPatch(Cloth::Straw), thick);
  AddTrousers(straw, Cloth::Straw, {});
  AddPads(straw, FurPatch(Fur::Brown), {});
  AddBoots(straw, Cloth::Straw, {});
  Append(files, ModelFiles("mob/china/scarecrow", Body(false), scarecrow));
  return files;
}

}  // namespace sample
