/*
 * Builds the models for the trades: a hearth with its anvil, chests, bales, a paddock and a length
 * of railing. Each builder starts from a named, empty model, adds shapes that wear patches of the
 * town's picture, and sets fences around them. Fences have measures of their own, so a shape that
 * is moved or widened needs its fence changed as well.
 */
#include "sample/files/world/landscape.h"
#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

// What stands beside the people of the town, and shows from afar what they do.
namespace sample {

using town::Dye;
using town::Plain;

SceneryModel Forge(std::string name) {
  SceneryModel model(std::move(name));
  model.Block(town::Stone(), {-8, -3, -5}, {8, 7, 6}, 30);
  // Lies 0.2 above the top of the hearth at 7, since two faces in one plane would flicker through
  // each other.
  model.Face(Shining(Dye::Glow), {-6.4f, 7.2f, -4}, {6.4f, 7.2f, -4}, {6.4f, 7.2f, 3},
             {-6.4f, 7.2f, 3}, {0, 1, 0});
  model.Block(town::Stone(), {-8, 7, 3.4f}, {8, 20, 6}, 30);
  model.Block(town::PaleStone(), {-8.6f, 20, -2}, {8.6f, 23, 6.6f}, 30);
  model.Block(town::PaleStone(), {-4, 23, 0.6f}, {4, 44, 6}, 30);
  // The anvil on its stump, and a tub of water.
  model.Look.Tube(town::Wood(), {{{-16, -2, -4}, 3.2f}, {{-16, 4.6f, -4}, 2.8f}}, {.Sides = 6});
  model.Block(Plain(Dye::Dark), {-19.6f, 4.6f, -5.6f}, {-12.6f, 7.4f, -2.4f});
  model.Look.Tube(town::DarkWood(), {{{14, -1, -3}, 4}, {{14, 5, -3}, 4.6f}}, {.Sides = 8});
  // The water lies 0.6 below the tub's rim at 5. Its corners are 4.24 from the middle, within the
  // tub's radius of about 4.54 at that height.
  model.Face(Plain(Dye::Indigo), {11, 4.4f, -6}, {17, 4.4f, -6}, {17, 4.4f, 0}, {11, 4.4f, 0},
             {0, 1, 0});
  model.Lights.push_back({.Position = {0, 12, -4}, .Color = {1, 0.55f, 0.2f, 1}, .Range = 70});
  model.FenceAround({-9, -6}, {9, 7}, -4, 20);
  model.FenceAround({-20, -6}, {-12, -2}, -4, 8);
  return model;
}

SceneryModel Chests(std::string name) {
  SceneryModel model(std::move(name));
  const auto chest = [&](Vec3 least, Vec3 greatest) {
    model.Block(town::Wood(), least, greatest, 20);
    const float middle = (least.y + greatest.y) / 2;
    // The band stands out 0.2 on every side so that the wood does not hide it.
    model.Block(Plain(Dye::Gold), {least.x - 0.2f, middle - 0.5f, least.z - 0.2f},
                {greatest.x + 0.2f, middle + 0.5f, greatest.z + 0.2f});
  };
  chest({-10, -2, -4}, {0, 6.4f, 4});
  chest({2, -2, -3}, {11, 5, 4});
  // Its floor at 6.4 is the top of the first chest; change the two together.
  chest({-7, 6.4f, -3}, {2, 11.6f, 3});
  model.FenceAround({-11, -5}, {12, 5}, -4, 10);
  return model;
}

SceneryModel Bales(std::string name) {
  SceneryModel model(std::move(name));
  const struct {
    float X, Y, Z;
    Dye Cloth;
  } all[] = {{-6, 0, 0, Dye::Linen},
             {3, 0, 1, Dye::Saffron},
             {12, 0, -1, Dye::Linen},
             {-1.5f, 6.4f, 0.5f, Dye::Indigo},
             {7.5f, 6.4f, 0, Dye::Madder}};
  // A bale lies along z, its middle 3.2 above the given height. The upper two are set midway
  // between those below: -1.5 between -6 and 3, 7.5 between 3 and 12.
  for (const auto& [x, y, z, cloth] : all)
    model.Look.Tube(Plain(cloth), {{{x, y + 3.2f, z - 6}, 3.4f}, {{x, y + 3.2f, z + 6}, 3.4f}},
                    {.Sides = 8, .Front = {0, 1, 0}, .Capped = true});
  model.FenceAround({-10, -7}, {16, 7}, -4, 10);
  return model;
}

namespace {

// Two rails on posts, due east or north.
void AddRails(SceneryModel& model, Vec2 from, Vec2 to, int gaps) {
  constexpr float High = 10;
  // Posts stand at both ends, so there is one more than there are gaps, and gaps must be at least
  // 1 because it divides. The rails are single blocks from corner to corner, so the run must
  // follow one axis, from the lesser end to the greater.
  for (int i = 0; i <= gaps; ++i) {
    const Vec2 at = from + (to - from) * (static_cast<float>(i) / static_cast<float>(gaps));
    model.Block(town::DarkWood(), {at.x - 0.7f, -3, at.y - 0.7f}, {at.x + 0.7f, High, at.y + 0.7f});
  }
  for (const float y : {4.0f, 8.0f})
    model.Block(town::Wood(), {from.x - 0.4f, y, from.y - 0.4f},
                {to.x + 0.4f, y + 1.2f, to.y + 0.4f}, 40);
  model.Fence(from, to, -4, High);
}

}  // namespace

SceneryModel Paddock(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Half = 20, Deep = 13;
  for (const float z : {-Deep, Deep}) AddRails(model, {-Half, z}, {Half, z}, 2);
  for (const float x : {-Half, Half}) AddRails(model, {x, -Deep}, {x, Deep}, 1);
  model.Block(town::Wood(), {-8, -2, 4}, {8, 4, 9}, 30);
  model.Block(Plain(Dye::Saffron), {-7, 4, 4.6f}, {7, 6, 8.4f});
  return model;
}

// One side of a fold. Who stands within the walls of one thing gets out; here he shall not.
SceneryModel Rails(std::string name) {
  SceneryModel model(std::move(name));
  AddRails(model, {-FoldHalf, 0}, {FoldHalf, 0}, 6);
  return model;
}

}  // namespace sample
