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
  Cloth Hair, Shirt, Trousers;
};
constexpr Figure Men[] = {{Face::Man, Cloth::BrownHair, Cloth::Linen, Cloth::Walnut},
                          {Face::Man, Cloth::BlackHair, Cloth::Plum, Cloth::Night},
                          {Face::Bearded, Cloth::WhiteHair, Cloth::Moss, Cloth::Walnut},
                          {Face::Man, Cloth::RedHair, Cloth::Indigo, Cloth::Night},
                          {Face::Man, Cloth::Straw, Cloth::Madder, Cloth::Leather}};
constexpr Figure Women[] = {{Face::Woman, Cloth::RedHair, Cloth::Linen, Cloth::Walnut},
                            {Face::DarkWoman, Cloth::BlackHair, Cloth::Saffron, Cloth::Night},
                            {Face::Woman, Cloth::BrownHair, Cloth::Moss, Cloth::Leather},
                            {Face::Woman, Cloth::Straw, Cloth::Indigo, Cloth::Night},
                            {Face::DarkWoman, Cloth::WhiteHair, Cloth::Plum, Cloth::Walnut}};
constexpr int Figures = 13;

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
  const auto add = [&](const char* name) -> Shape& { return shapes.emplace_back(name); };
  AddFace(add("face"), figure.Looks);
  AddHair(add("head"), figure.Hair, build, woman && figure.Hair == Cloth::RedHair);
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
  void (*Extra)(Shape&);
};
const Townsman People[] = {
    {"smith", Men[0], false, Cloth::Leather,
     [](Shape& s) { AddPads(s, ClothPatch(Cloth::Leather), {}); }},
    {"weaver", Women[2], true, Cloth::Saffron, [](Shape& s) { AddHat(s, Cloth::Straw); }},
    {"tailor", Men[2], false, Cloth::Plum, [](Shape& s) { AddCloak(s, Cloth::Indigo); }},
    {"smith_feast", Men[0], false, Cloth::Madder, [](Shape& s) { AddHat(s, Cloth::Madder); }},
    {"weaver_feast", Women[2], true, Cloth::Indigo, [](Shape& s) { AddHat(s, Cloth::Saffron); }}};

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
                               Body(woman), Bare((woman ? Women : Men)[i % 5], woman)));
  for (const Townsman& one : People) {
    std::vector<Shape> shapes = Bare(one.Looks, one.Woman);
    std::erase_if(shapes, [](const Shape& shape) { return shape.Name() == "chest"; });
    Shape& extra = shapes.emplace_back("apron");
    const Build build{one.Woman, 0.05f};
    AddSleeves(extra, one.Looks.Shirt, build);
    AddTunic(extra, one.Apron, build, 6.4f);
    AddBelt(extra, build);
    one.Extra(extra);
    Append(files, ModelFiles(std::string("npc/") + one.Name, Body(one.Woman), shapes));
  }
  // Lives by the road: hooded, armed, in no dye.
  std::vector<Shape> robber =
      Bare({Face::Bearded, Cloth::BlackHair, Cloth::Night, Cloth::Walnut}, false);
  std::erase_if(robber, [](const Shape& shape) { return shape.Name() == "head"; });
  Shape& gear = robber.emplace_back("gear");
  AddHood(gear, Cloth::Night);
  AddCloak(gear, Cloth::Walnut);
  AddPads(gear, FurPatch(Fur::Brown), {});
  gear.BindTo("Bip01 R Hand");
  AddBlade(gear, PeopleRig().PlaceOfPoint("Bip01 R HandMid"));
  Append(files, ModelFiles("mob/china/rider", Body(false), robber));

  std::vector<Shape> scarecrow;
  const Build thick{false, 0.1f};
  Shape& straw = scarecrow.emplace_back("straw");
  AddFace(straw, Face::Bearded);
  AddHat(straw, Cloth::Straw);
  AddHood(straw, Cloth::Straw);
  AddTunic(straw, Cloth::Walnut, thick, 5.4f);
  AddSleeves(straw, Cloth::Walnut, thick);
  AddHands(straw, ClothPatch(Cloth::Straw), thick);
  AddTrousers(straw, Cloth::Straw, {});
  AddPads(straw, FurPatch(Fur::Brown), {});
  AddBoots(straw, Cloth::Straw, {});
  Append(files, ModelFiles("mob/china/scarecrow", Body(false), scarecrow));
  return files;
}

}  // namespace sample
