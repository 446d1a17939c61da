/*
 * Builds the small things of the streets from boxes, tubes and single faces, each in its own
 * coordinates with y up and the ground near 0. Those that stand on the ground reach a little below
 * it, so that a slope shows no gap. Fences are added apart from the looks and are simpler than
 * they are; Washing and Signs hang overhead and have none. Signs differs from the rest: it gathers
 * the boards of all shops in one model, laid out around SignsAt.
 */
#include <array>
#include <cmath>

#include "sample/files/world/placer.h"
#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

// What stands and hangs in the lanes.
namespace sample {

using town::Dye;
using town::Plain;

SceneryModel Well(std::string name) {
  SceneryModel model(std::move(name));
  model.Look.Tube(town::PaleStone(), {{{0, -4, 0}, 8.2f}, {{0, 7.4f, 0}, 7.6f}},
                  {.Sides = 8, .Times = 1});
  model.Look.Tube(Plain(Dye::Linen), {{{0, 7.4f, 0}, 7.6f}, {{0, 8.4f, 0}, 7.9f}}, {.Sides = 8});
  // A dark lid at the height of the rim closes the tube, so one sees a shaft without any being
  // built.
  model.Look.Tube(Plain(Dye::Dark), {{{0, 8, 0}, 7.9f}, {{0, 8.4f, 0}, 7.9f}},
                  {.Sides = 8, .Capped = true});
  for (const float x : {-7.2f, 7.2f})
    model.Block(town::DarkWood(), {x - 0.7f, 6, -0.7f}, {x + 0.7f, 24, 0.7f});
  model.Block(town::Wood(), {-7, 20, -0.5f}, {7, 21, 0.5f});
  // The pail hangs open side up; the rope below starts at 14, inside its rim at 14.4, and ends at
  // 20, the underside of the bar.
  model.Look.Tube(town::Wood(), {{{1, 11, 0}, 1.5f}, {{1, 14.4f, 0}, 1.9f}}, {.Sides = 6});
  model.Block(Plain(Dye::Linen), {0.9f, 14, -0.12f}, {1.1f, 20, 0.12f});
  // Two slopes from the eaves at z = -7.6 and 7.6 up to one ridge at y = 30. They stick out about
  // 3 beyond the posts.
  for (const float side : {-1.0f, 1.0f})
    model.Face(town::Roof(3), {-11, 22.4f, side * 7.6f}, {11, 22.4f, side * 7.6f}, {10, 30, 0},
               {-10, 30, 0}, {0, 1, side}, {0, 0, 0.6f, 0.4f});
  model.FenceAround({-8, -8}, {8, 8}, -4, 10);
  return model;
}

SceneryModel Bench(std::string name) {
  SceneryModel model(std::move(name));
  model.Block(town::Wood(), {-9, 4.6f, -2.2f}, {9, 5.6f, 2.2f}, 30);
  for (const float x : {-7.0f, 7.0f})
    model.Block(town::DarkWood(), {x - 0.8f, -2, -1.8f}, {x + 0.8f, 4.6f, 1.8f});
  // The back is at +z, so one sits looking towards -z; whoever places a bench turns it from there.
  model.Block(town::Wood(), {-9, 8, 1.8f}, {9, 10.4f, 2.4f}, 30);
  // These posts are thinner than the back board and end inside it, so no two surfaces lie in one
  // plane.
  for (const float x : {-7.0f, 7.0f})
    model.Block(town::DarkWood(), {x - 0.5f, 5.6f, 1.9f}, {x + 0.5f, 9, 2.3f});
  model.FenceAround({-9, -2}, {9, 2.4f}, -2, 6);
  return model;
}

SceneryModel Cart(std::string name) {
  SceneryModel model(std::move(name));
  model.Block(town::Wood(), {-8, 6, -12}, {8, 7.2f, 10}, 30);
  for (const float x : {-8.0f, 8.0f})
    model.Block(town::DarkWood(), {x - 0.5f, 7.2f, -12}, {x + 0.5f, 11, 10}, 40);
  model.Block(town::DarkWood(), {-8, 7.2f, 9.4f}, {8, 11, 10.2f}, 40);
  // The shafts slope down towards -z, the front of the cart. They lie outside the fence below,
  // which ends at z = -12.
  for (const float x : {-5.0f, 5.0f})
    model.Look.Tube(town::DarkWood(), {{{x, 6.6f, -10}, 0.6f}, {{x, 3, -27}, 0.5f}}, {.Sides = 4});
  constexpr int Sides = 8;
  for (const float side : {-1.0f, 1.0f}) {
    const float x = side * 9.6f;
    const auto at = [&](int corner, float radius) {
      // Corner 8 comes out where corner 0 is, so the last piece of the rim closes the ring. The
      // lowest corner lies at 5.6 - 5.8 = -0.2, a little in the ground.
      const float turn = static_cast<float>(corner) * 6.2832f / Sides;
      return Vec3(x, 5.6f + std::sin(turn) * radius, std::cos(turn) * radius);
    };
    for (int i = 0; i < Sides; ++i) {
      // Rim and spokes; one looks through between them.
      model.Face(town::DarkWood(), at(i, 5.8f), at(i + 1, 5.8f), at(i + 1, 4.7f), at(i, 4.7f),
                 {side, 0, 0}, {0, 0, 0.3f, 0.3f});
      // Every second corner gets a spoke, four in all: two level and two upright. The offset has a
      // part in y and one in z, because a level spoke gets its width from the first and an upright
      // one from the second; with just one of them, two spokes would shrink to lines.
      if (i % 2 == 0)
        model.Face(town::Wood(), at(i, 4.8f) + Vec3(0, 0.4f, 0.3f),
                   at(i, 4.8f) - Vec3(0, 0.4f, 0.3f), at(i, 0) - Vec3(0, 0.4f, 0.3f),
                   at(i, 0) + Vec3(0, 0.4f, 0.3f), {side, 0, 0}, {0, 0, 0.2f, 0.2f});
    }
  }
  // Sacks on it.
  constexpr std::array<Vec3, 4> sacks = {Vec3(-4, 7, -7), {3.6f, 7, -5}, {-3, 7, 3}, {4, 7, 4.6f}};
  // The first sack is told from the others by its address, hence the loop by reference. The sacks
  // start at 7, just below the top of the bed at 7.2, so none floats.
  for (const Vec3& sack : sacks)
    model.Look.Tube(Plain(&sack == sacks.data() ? Dye::Saffron : Dye::Linen),
                    {{sack, 2.8f}, {sack + Vec3(0, 3, 0), 3.4f}, {sack + Vec3(0, 6, 0), 1}},
                    {.Sides = 5, .Capped = true});
  model.FenceAround({-10, -12}, {10, 10}, -2, 11);
  return model;
}

// On a line from wall to wall, high above people.
SceneryModel Washing(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Half = 21, High = 37;
  // A parabola: 37 at both ends, 34.6 in the middle.
  const auto line = [](float x) { return High - 2.4f * (1 - x * x / (Half * Half)); };
  constexpr int Pieces = 4;
  // Four straight pieces stand for the curve. Each is 10.5 long and lies at most 0.15 above it,
  // which is half the thickness of the line, so cloth hung from the true curve still touches it.
  for (int i = 0; i < Pieces; ++i) {
    const float from = -Half + static_cast<float>(i) * 2 * Half / Pieces,
                to = from + 2 * Half / Pieces;
    model.Face(Plain(Dye::Linen), {from, line(from) - 0.15f, 0}, {to, line(to) - 0.15f, 0},
               {to, line(to) + 0.15f, 0}, {from, line(from) + 0.15f, 0}, {0, 0, -1});
  }
  struct Cloth {
    float X, Wide, Long;
    Dye Ink;
  };
  for (const Cloth& cloth : {Cloth{-15, 6, 9, Dye::Linen}, Cloth{-7.4f, 5, 7, Dye::Indigo},
                             Cloth{-1, 8, 8, Dye::Linen}, Cloth{9, 4.4f, 10, Dye::Madder}}) {
    // The top corners follow the line; the lower right one hangs 6 percent shorter and less far
    // out than the left, so that the cloth looks askew. The first one drops 9 on its left and 8.46
    // on its right.
    const float left = cloth.X, right = cloth.X + cloth.Wide;
    model.Face(Plain(cloth.Ink), {left, line(left) - cloth.Long, 1.2f},
               {right, line(right) - cloth.Long * 0.94f, 0.5f}, {right, line(right), 0},
               {left, line(left), 0}, {0, 0, -1});
  }
  return model;
}

SceneryModel Crates(std::string name) {
  SceneryModel model(std::move(name));
  const auto crate = [&](Vec3 least, Vec3 greatest, int goods) {
    model.Block(town::Wood(), least, greatest, 16);
    // The goods lie 0.1 above the box and half a unit inside its edges; at the same height the two
    // surfaces would flicker.
    const float y = greatest.y + 0.1f;
    model.Face(town::Goods(goods), {least.x + 0.5f, y, least.z + 0.5f},
               {greatest.x - 0.5f, y, least.z + 0.5f}, {greatest.x - 0.5f, y, greatest.z - 0.5f},
               {least.x + 0.5f, y, greatest.z - 0.5f}, {0, 1, 0});
  };
  crate({-7, -1, -3}, {-0.4f, 5.4f, 3}, 0);
  crate({0, -1, -3.4f}, {6.6f, 5, 2.6f}, 1);
  // Stands on the first crate, whose top is at 5.4, and reaches over the second.
  crate({-4, 5.4f, -2}, {2.4f, 10.4f, 3.4f}, 2);
  model.FenceAround({-7, -3}, {7, 3}, -2, 6);
  return model;
}

// Boards on arms, above the doors: one model, and so one call to draw. One reads them as one walks
// by.
SceneryModel Signs(std::string name) {
  SceneryModel model(std::move(name));
  // Counts all shops, stalls too, in the order of Shops. The painted boards are picked by this
  // number, so they must keep the same order.
  int number = 0;
  for (const Shop& shop : Shops) {
    const float size = shop.Stall ? 0.9f : 1;
    // Sideways relative to SignsAt, but with the full height of the ground, so the model has to be
    // placed at SignsAt, at height 0 and without a turn, as OpenShops does.
    const Vec3 foot(static_cast<float>(shop.X - SignsAt.X) + (shop.Stall ? 15.3f : 0),
                    shop.Stall ? QuayTop : shop.Ground, static_cast<float>(shop.Z - SignsAt.Y));
    const auto place = [&](float x, float y, float z) { return foot + Vec3(x, y, z) * size; };
    model.Block(town::DarkWood(), place(-0.4f, 31.4f, -10), place(0.4f, 32.4f, 2));
    // Its light comes from above, so that one can read it from both sides.
    for (const float side : {-1.0f, 1.0f}) {
      const auto at = [&](float along, float y) {
        // `side` also swaps the ends of the board, so that the writing runs from left to right on
        // both faces: `along` = 1 is z = -0.9 on one and -9.5 on the other, before scaling.
        return place(side * 0.3f, y, side * along * 4.3f - 5.2f);
      };
      const Vec3 low = at(1, 22.4f), right = at(-1, 22.4f), high = at(-1, 31), left = at(1, 31);
      const Vec3 normal = glm::normalize(Vec3(side * 0.6f, 1, -0.2f));
      const std::array normals = {normal, normal, normal};
      model.Look.Triangle(town::Board(number), {low, right, high},
                          {Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}, normals);
      model.Look.Triangle(town::Board(number), {low, high, left},
                          {Vec2(0, 1), Vec2(1, 0), Vec2(0, 0)}, normals);
    }
    ++number;
  }
  return model;
}

}  // namespace sample
