/*
 * Builds the houses of a town, its tower, a length of its wall and its gate. A house is drawn from
 * a row of Plans: House sets the foot, walls, doors and gables, and small helpers add the lit
 * windows, the roof and, where the plan asks for it, a dormer. Tower stacks eight-sided tubes,
 * while TownWall and Gate are made mainly of blocks. The finished models are returned by value and
 * end with fences around what is solid, but for Gate, which leaves its way open.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {
namespace {

using town::Dye;
using town::Plain;

// Eaves is a height above the origin, Roof the further height from there to the ridge. Tiles and
// Wall choose pictures; an empty Awning means none.
struct HousePlan {
  float Width, Depth, Eaves, Roof;
  int Tiles, Wall;
  bool AtticLit, Dormer;
  std::optional<Dye> Awning;
};
constexpr HousePlan Plans[] = {
    {58, 42, 40, 36, 0, 0, true, true, Dye::Saffron},
    {54, 40, 44, 34, 0, 1, false, false, Dye::Indigo},
    {60, 40, 36, 38, 3, 2, true, true, {}},
    {53, 38, 48, 32, 1, 0, false, true, Dye::Madder},
    {56, 40, 38, 36, 2, 1, true, false, Dye::Moss},
    {50, 38, 34, 34, 0, 2, false, true, {}},
    {62, 42, 46, 38, 3, 0, true, false, Dye::Madder},
    {92, 56, 60, 52, 1, 1, true, true, {}},
};

constexpr float Foot = 7;       // of stone, below the walls
constexpr float Before = 0.3f;  // a thing painted on a wall stands so far before it

// Both long sides of the roof: steep above, kicked out at the eaves, a pale edge all around.
void AddRoof(SceneryModel& model, const HousePlan& plan) {
  constexpr float Over = 7, Thick = 3.3f;
  const float top = plan.Eaves + plan.Roof, half = plan.Width / 2;
  // The outline of one slope from ridge to eaves, as half length, height and depth. In the first
  // plan it goes through heights 76, 58.7, 45.8 and 36 at depths 0, 9.2, 17.6 and 28, so each
  // strip is flatter than the one above. The length shrinks downwards, which makes the ends lean
  // out at the top.
  const std::array<Vec3, 4> fold = {
      Vec3(half + 10, top, 0),
      {half + 8, plan.Eaves + plan.Roof * 0.52f, plan.Depth * 0.22f},
      {half + 6.4f, plan.Eaves + plan.Roof * 0.16f, plan.Depth * 0.42f},
      {half + 4.2f, plan.Eaves - 4, plan.Depth / 2 + Over}};
  const Patch tiles = town::Roof(plan.Tiles), linen = Plain(Dye::Linen);
  for (const float side : {-1.0f, 1.0f}) {
    // Mirrors a point of the outline: `left` picks the end, `side` the slope, and `lower` drops it
    // below the tiles, or lifts it above them when negative.
    const auto at = [&](const Vec3& point, float left, float lower = 0) {
      return Vec3(point.x * left, point.y - lower, point.z * side);
    };
    for (std::size_t i = 0; i < 3; ++i) {
      const Vec3 &high = fold[i], &low = fold[i + 1];
      const auto row = static_cast<float>(i);
      model.Face(tiles, at(low, -side), at(low, side), at(high, side), at(high, -side),
                 {0, 1, side}, {0, row / 3, 1, (row + 1) / 3});
      for (const float end : {-1.0f, 1.0f})
        model.Face(linen, at(low, end, Thick), at(high, end, Thick), at(high, end, -0.5f),
                   at(low, end, -0.5f), {end, 0, 0});
    }
    const Vec3& eaves = fold[3];
    model.Face(linen, at(eaves, -1, 2), at(eaves, 1, 2), at(eaves, 1, -0.4f), at(eaves, -1, -0.4f),
               {0, 0, side});
    const Vec3 ridge(half + 11, top + 1.6f, 0);
    model.Face(linen, Vec3(-ridge.x, top - 1, side * 2), Vec3(ridge.x, top - 1, side * 2), ridge,
               Vec3(-ridge.x, ridge.y, 0), {0, 1, side});
  }
}

void AddDormer(SceneryModel& model, const HousePlan& plan) {
  // At 0.40 of the depth the tiles lie at 0.196 of the roof's height, by the outline in AddRoof.
  // The dormer's foot at 0.18 is therefore just under them and leaves no gap; change one with the
  // other.
  const float x = -plan.Width * 0.18f, half = 6.5f, front = -plan.Depth * 0.40f,
              low = plan.Eaves + plan.Roof * 0.18f;
  model.Face(town::Gable(0), {x - half, low, front}, {x + half, low, front},
             {x + half, low + 11, front}, {x - half, low + 11, front}, {0, 0, -1},
             {0.2f, 0.56f, 0.8f, 1});
  if (plan.AtticLit)
    model.Face(town::LitPane(), {x - 1.7f, low + 4.8f, front - Before},
               {x + 1.7f, low + 4.8f, front - Before}, {x + 1.7f, low + 8.8f, front - Before},
               {x - 1.7f, low + 8.8f, front - Before}, {0, 0, -1});
  model.Look.FlatTriangle(
      town::Gable(1),
      {Vec3(x - half, low + 11, front), Vec3(x + half, low + 11, front), Vec3(x, low + 18, front)},
      {Vec2(0, 0.5f), Vec2(1, 0.5f), Vec2(0.5f, 0)}, {0, 0, -1});
  // The little ridge runs back further than its eaves do, because the main roof recedes as it
  // rises and has to swallow both.
  for (const float side : {-1.0f, 1.0f})
    model.Face(town::Roof(plan.Tiles), {x + side * (half + 2.5f), low + 9, front - 2},
               {x, low + 19, front - 2.6f}, {x, low + 19, front + 13},
               {x + side * (half + 2.5f), low + 9, front + 9}, {side, 1, 0}, {0, 0, 0.3f, 0.3f});
}

// One wall, seen from outside: the part of the picture from `U0` to `U1` lies between two corners.
struct Side {
  Vec2 From, To;
  Vec3 Outwards;
  float U0, U1;
};

// Behind some windows somebody is at home; which ones, depends on the house.
void AddLitPanes(SceneryModel& model, const HousePlan& plan, const Side& side, int number) {
  const float high = plan.Eaves - Foot;
  const auto pane = [&](float u, double row, Vec2 size) {
    // Windows outside this side's part of the picture are passed over before number is counted up.
    // Of five numbers in a row the first two are lit: from 0, a long wall has both upper windows
    // lit and both lower ones dark; from 3, it is the other way round.
    if (u < side.U0 || u > side.U1 || number++ % 5 > 1) return;
    // The length of wall for one whole picture. A gable end 42 deep that shows 0.4 of it gives
    // 105, so a pane is stretched just as the painted window is. Sizes are half extents on a
    // picture of 1024 by 512, and rows count down from the eaves.
    const Vec2 along = (side.To - side.From) / (side.U1 - side.U0);
    const Vec2 middle = side.From + along * (u - side.U0), half = along * (size.x / 1024);
    const float y = plan.Eaves - high * static_cast<float>(row), up = high * size.y / 512;
    const auto corner = [&](float right, float above) {
      const Vec2 at = middle + half * right;
      return Vec3(at.x, y + up * above, at.y) + side.Outwards * Before;
    };
    model.Face(town::LitPane(), corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1),
               side.Outwards);
  };
  for (const float u : {0.3f, 0.7f}) pane(u, town::UpperRow, town::Upper);
  for (const float u : {0.18f, 0.82f}) pane(u, town::LowerRow, town::Lower);
}

void AddDoor(SceneryModel& model, int kind, float wall, float outwards) {
  const float front = wall + outwards * 2.4f;
  // The frame comes out 2.4, further than the stone foot with its 1.6, which would otherwise cover
  // its lower part. The sorting is for the side at -z, where front is the lesser value.
  model.Block(town::PaleStone(), {-6.6f, -4, std::min(wall, front)},
              {6.6f, 21.6f, std::max(wall, front)}, 40);
  const float z = front + outwards * Before;
  model.Face(town::Door(kind % 4), {-5.4f, 0.4f, z}, {5.4f, 0.4f, z}, {5.4f, 20.6f, z},
             {-5.4f, 20.6f, z}, {0, 0, outwards});
}

}  // namespace

// kind picks the row of Plans directly and so must be from 0 to 7; it also chooses door and gable
// pictures and which windows are lit. The front, with awning and dormer, looks towards -z, and
// there is a door at the back too.
SceneryModel House(std::string name, int kind) {
  const HousePlan& plan = Plans[kind];
  SceneryModel model(std::move(name));
  const float x = plan.Width / 2, z = plan.Depth / 2;
  model.Block(town::Stone(), {-x - 1.6f, -14, -z - 1.6f}, {x + 1.6f, Foot, z + 1.6f}, 70);
  // Corners go from left to right as seen from outside. The short sides show 0.4 of the picture,
  // from its left or its right end, so that windows are not squeezed together.
  const Side sides[] = {{{-x, -z}, {x, -z}, {0, 0, -1}, 0, 1},
                        {{x, z}, {-x, z}, {0, 0, 1}, 0, 1},
                        {{-x, z}, {-x, -z}, {-1, 0, 0}, 0, 0.4f},
                        {{x, -z}, {x, z}, {1, 0, 0}, 0.6f, 1}};
  int number = kind * 3;
  for (const Side& side : sides) {
    const auto& [from, to, outwards, u0, u1] = side;
    model.Face(town::Wall(plan.Wall), {from.x, Foot, from.y}, {to.x, Foot, to.y},
               {to.x, plan.Eaves, to.y}, {from.x, plan.Eaves, from.y}, outwards, {u0, 0, u1, 1});
    // AddLitPanes counts on a copy, so the number goes up by one for a wall, not for a window, and
    // the four walls start differently.
    AddLitPanes(model, plan, side, number++);
  }
  for (const float out : {-1.0f, 1.0f}) AddDoor(model, kind, out * z, out);
  for (const float end : {-1.0f, 1.0f}) {
    model.Look.FlatTriangle(town::Gable(kind % 2),
                            {Vec3(end * x, plan.Eaves, -z), Vec3(end * x, plan.Eaves, z),
                             Vec3(end * x, plan.Eaves + plan.Roof - 3, 0)},
                            {Vec2(0, 1), Vec2(1, 1), Vec2(0.5f, 0)}, {end, 0, 0});
    if (!plan.AtticLit) continue;
    const float middle = plan.Eaves + (plan.Roof - 3) * 0.27f, out = end * (x + Before);
    model.Face(town::LitPane(), {out, middle - 2.7f, -3.3f}, {out, middle - 2.7f, 3.3f},
               {out, middle + 2.7f, 3.3f}, {out, middle + 2.7f, -3.3f}, {end, 0, 0});
  }
  AddRoof(model, plan);
  const float chimney = plan.Width * 0.24f, top = plan.Eaves + plan.Roof;
  // The foot must stay hidden under the tiles. On the shallowest houses, 38 deep, the roof at z =
  // 10.5 still lies at 0.418 of its height, just over the 0.4 where the chimney begins.
  model.Block(town::PaleStone(), {chimney - 3.4f, plan.Eaves + plan.Roof * 0.4f, 4},
              {chimney + 3.4f, top + 7, 10.5f});
  model.Block(Plain(Dye::Linen), {chimney - 4.4f, top + 7, 3}, {chimney + 4.4f, top + 8.8f, 11.5f});
  if (plan.Awning)
    model.Face(Plain(*plan.Awning), {-10, 23.4f, -z - 11}, {10, 23.4f, -z - 11}, {10, 29.4f, -z},
               {-10, 29.4f, -z}, {0, 1, -1});
  if (plan.Dormer) AddDormer(model, plan);
  model.FenceAround({-x - 2, -z - 2}, {x + 2, z + 2}, -20, plan.Eaves);
  return model;
}

// Stacked from below: a tapering shaft to 79, a flaring band, an upper room of radius 19.4 up to
// 110, a cornice, the roof and a gilded tip. The parts of the shaft share height and radius where
// they meet; the roof starts 0.4 below the cornice's edge, so that no gap shows.
SceneryModel Tower(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Wide = 17, High = 110;
  const auto rings = [&](const Patch& patch, const std::vector<Ring>& all, float times = 1) {
    // Sides and twist are the same for all tubes, or their corners would not stand above one
    // another.
    model.Look.Tube(patch, all, {.Sides = 8, .Times = times, .Twist = 0.5f});
  };
  rings(town::Stone(), {{{0, -20, 0}, Wide * 1.22f}, {{0, 30, 0}, Wide * 1.05f}});
  rings(town::Stone(), {{{0, 30, 0}, Wide * 1.05f}, {{0, High * 0.72f, 0}, Wide}});
  rings(Plain(Dye::Linen), {{{0, High * 0.72f, 0}, Wide}, {{0, High * 0.74f, 0}, Wide * 1.2f}});
  rings(town::Wall(0), {{{0, High * 0.74f, 0}, Wide * 1.14f}, {{0, High, 0}, Wide * 1.14f}});
  rings(Plain(Dye::Linen), {{{0, High - 3, 0}, Wide * 1.2f}, {{0, High - 0.6f, 0}, Wide * 1.6f}});
  rings(town::Roof(1), {{{0, High - 1, 0}, Wide * 1.6f},
                        {{0, High + Wide * 0.7f, 0}, Wide * 0.92f},
                        {{0, High + Wide * 2.7f, 0}, 0}});
  rings(Plain(Dye::Gold), {{{0, High + Wide * 2.6f, 0}, 0.9f}, {{0, High + Wide * 3.1f, 0}, 0}});
  model.FenceAround({-Wide - 2, -Wide - 2}, {Wide + 2, Wide + 2}, -20, High);
  return model;
}

SceneryModel TownWall(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Half = 60, Thick = 5, High = 34;
  model.Block(town::Stone(), {-Half, -20, -Thick}, {Half, High, Thick}, 60);
  model.Block(Plain(Dye::Linen), {-Half, High, -Thick - 1}, {Half, High + 1.4f, Thick + 1}, 200);
  for (int i = 0; i < 6; ++i) {
    // Battlements 11 wide with gaps of 9, from -56 to 55. That leaves 4 at one end and 5 at the
    // other, so two lengths set end to end have a gap of 9 between them as well.
    const float x = -Half + 4 + static_cast<float>(i) * 20;
    model.Block(town::PaleStone(), {x, High + 1.4f, -Thick}, {x + 11, High + 9, -Thick + 4}, 40);
  }
  model.FenceAround({-Half, -Thick - 1}, {Half, Thick + 1}, -30, High);
  return model;
}

// As long as one TownWall, 120, with an opening 44 wide in the middle. Each flank has its own
// fence and the opening has none, which lets one walk through; the stone across it begins at 38.
SceneryModel Gate(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Open = 22, Wide = 60, High = 46, Thick = 10;
  for (const float side : {-1.0f, 1.0f}) {
    const float inner = side * Open, outer = side * Wide;
    const float low = std::min(inner, outer), high = std::max(inner, outer);
    model.Block(town::Stone(), {low, -20, -Thick}, {high, High, Thick}, 60);
    model.FenceAround({low, -Thick - 1}, {high, Thick + 1}, -30, High);
    model.Block(Plain(Dye::Linen), {low - 1, High + 16, -Thick - 1},
                {high + 1, High + 18, Thick + 1}, 200);
    model.Block(town::PaleStone(), {low, High, -Thick}, {high, High + 16, Thick}, 60);
  }
  model.Block(town::Stone(), {-Open, High - 8, -Thick}, {Open, High + 8, Thick}, 60);
  model.Face(town::DarkWood(), {-Open, High - 8, Thick}, {Open, High - 8, Thick},
             {Open, High - 8, -Thick}, {-Open, High - 8, -Thick}, {0, -1, 0});
  model.Face(town::Roof(0), {-Open - 6, High + 6, -Thick - 6}, {Open + 6, High + 6, -Thick - 6},
             {Open + 2, High + 28, 0}, {-Open - 2, High + 28, 0}, {0, 1, -1});
  model.Face(town::Roof(0), {Open + 6, High + 6, Thick + 6}, {-Open - 6, High + 6, Thick + 6},
             {-Open - 2, High + 28, 0}, {Open + 2, High + 28, 0}, {0, 1, 1});
  // On both sides of the way, before and behind the wall. The wind keeps them off the stones.
  constexpr float Beam = 41, Out = 5, Broad = 14;
  // From -41 to -27 and from 27 to 41, so both banners hang 5 clear of the opening.
  for (const float left : {-Open - 5 - Broad, Open + 5})
    for (const float side : {-1.0f, 1.0f}) {
      const float z = side * (Thick + Out);
      // Two short beams reach out from the wall, and the one after them joins their ends to carry
      // the cloth. Behind the wall z is the greater value and before it the lesser, hence min and
      // max.
      for (const float x : {left, left + Broad})
        model.Block(town::DarkWood(), {x - 0.4f, Beam, std::min(side * Thick, z)},
                    {x + 0.4f, Beam + 0.8f, std::max(side * Thick, z)});
      model.Block(town::DarkWood(), {left - 1, Beam, z - 0.4f},
                  {left + Broad + 1, Beam + 0.8f, z + 0.4f});
      model.Banner({{left, Beam, z}, {left + Broad, Beam, z}, 24}, {0.25f, 0, side});
    }
  return model;
}

}  // namespace sample
