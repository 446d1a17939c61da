/*
 * Builds the plants from few faces, with their foliage and bark taken from the painted patches in
 * `plants`. Tree and Bush only choose numbers for Leafy, while Fir stacks cones and Tuft crosses
 * upright scraps. The models stand on their origin and reach a little below it, so that no gap
 * shows on sloping ground. Their seeds are fixed, so a kind gets the same shape on each run.
 */
#include <array>
#include <cmath>
#include <numbers>

#include "sample/files/paint/noise.h"
#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {
namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

// `Leaves` is the row of foliage in the painted sheet; `Width` also sets the thickness of the
// trunk and the size of the scraps.
struct Crown {
  float Height, Width;
  int Scraps, Leaves;
  std::uint32_t Seed;
};

// A dark core with torn scraps around it on an egg, darker below, lighter above.
SceneryModel Leafy(std::string name, const Crown& crown) {
  SceneryModel model(std::move(name));
  Random random(crown.Seed);
  const auto between = [&](double low, double high) {
    return static_cast<float>(random.Between(low, high));
  };
  // The egg spans 0.30 to 0.98 of the height: for a crown of 52, the middle is at 33.3 and the
  // reach 17.7 up and down.
  const float middle = crown.Height * 0.64f, up = crown.Height * 0.34f, wide = crown.Width;
  model.Look.Tube(
      plants::Bark(),
      {{{0, -4, 0}, 2.7f * wide / 19}, {{1.5f, crown.Height * 0.5f, 0}, 1.2f * wide / 19}},
      {.Sides = 4});
  const Patch core = plants::Scrap(crown.Leaves, 0);
  // Five sides, closed above and below, fill the inside so that one can't look through between the
  // scraps.
  for (int i = 0; i < 5; ++i) {
    const auto at = [&](int corner) {
      const float angle = static_cast<float>(corner) / 5 * Turn;
      return Vec3(std::cos(angle) * wide * 0.42f, middle, std::sin(angle) * wide * 0.42f);
    };
    const std::array<Vec2, 3> uvs = {Vec2(0.4f, 0.6f), Vec2(0.6f, 0.6f), Vec2(0.5f, 0.4f)};
    // Taking off twice the middle height leaves a level direction, halfway between the two
    // corners.
    const Vec3 outwards = at(i) + at(i + 1) - Vec3(0, 2 * middle, 0);
    model.Look.FlatTriangle(core, {at(i), at(i + 1), Vec3(0, middle + up * 0.4f, 0)}, uvs,
                            outwards);
    model.Look.FlatTriangle(core, {at(i), at(i + 1), Vec3(0, middle - up * 0.5f, 0)}, uvs,
                            outwards);
  }
  for (int i = 0; i < crown.Scraps; ++i) {
    // Equal steps in height give equal areas on a ball. The half step keeps off the poles: 20
    // scraps run from 0.95 to -0.95.
    const float y = 1 - 2 * (static_cast<float>(i) + 0.5f) / static_cast<float>(crown.Scraps);
    // About 137.5 degrees from one scrap to the next, so they don't line up in columns.
    const float angle = static_cast<float>(i) * 2.39996f + between(0, 0.5),
                round = std::sqrt(1 - y * y);
    const Vec3 way(std::cos(angle) * round, y, std::sin(angle) * round);
    const Vec3 at(way.x * wide * 0.7f, middle + y * up * 0.74f, way.z * wide * 0.7f);
    const float size = wide * between(0.5, 0.66);
    const Vec3 normal =
        glm::normalize(Vec3(way.x + between(-0.55, 0.55), y * 0.45f + between(-0.25, 0.25),
                            way.z + between(-0.55, 0.55)));
    // `right` is level and `above` square to it; both are half an edge long, as the corners lie at
    // plus and minus each.
    const Vec3 right = glm::normalize(glm::cross(Vec3(0, 1, 0), normal)) * size,
               above = glm::cross(normal, glm::normalize(right)) * size;
    // Scrap 0 of 20 has y 0.95 and takes the lightest shade, 3; scrap 10 has -0.05 and takes 1.
    const int light = y < -0.45f ? 0 : y < 0.05f ? 1 : y < 0.55f ? 2 : 3;
    const bool turned = random.Chance(0.5);
    model.Face(plants::Scrap(crown.Leaves, light), at - right - above, at + right - above,
               at + right + above, at - right + above, way,
               turned ? SceneryModel::Piece{1, 0, 0, 1} : SceneryModel::Piece{});
  }
  return model;
}

}  // namespace

SceneryModel Fir(std::string name, int kind) {
  SceneryModel model(std::move(name));
  constexpr int Skirts = 4;
  constexpr float High = 74;
  Random random(static_cast<std::uint32_t>(3 + kind));
  model.Look.Tube(plants::Bark(), {{{0, -4, 0}, 2.4f}, {{0, High * 0.3f, 0}, 1.6f}}, {.Sides = 3});
  for (int i = 0; i < Skirts; ++i) {
    const float part = static_cast<float>(i) / (Skirts - 1);
    // The feet of the cones climb from 9.6 to 54 while they narrow to 0.3 of the first width. The
    // first ends at 39.2 and the second starts at 24.4, so they overlap and hide the trunk's end
    // at 22.2.
    const float low = High * (0.13f + 0.6f * part),
                wide = High * 0.27f * (1 - part * 0.7f) *
                       static_cast<float>(random.Between(0.94, 1.06));
    model.Look.Tube(plants::Skirt(kind),
                    {{{0, low, 0}, wide}, {{0, low + High * (0.4f - 0.1f * part), 0}, 0}},
                    {.Sides = 7, .Twist = static_cast<float>(random.Next()), .V = {1, 0}});
  }
  return model;
}

// `kind` is the index into the crowns and must be 0 to 3.
SceneryModel Tree(std::string name, int kind) {
  constexpr Crown Crowns[] = {
      {52, 19, 20, 0, 1}, {56, 22, 20, 1, 3}, {46, 17, 20, 2, 7}, {42, 16, 18, 3, 9}};
  return Leafy(std::move(name), Crowns[kind]);
}

// Scraps that stand crosswise, rooted a little below the ground.
SceneryModel Tuft(std::string name, int kind) {
  struct Growth {
    int Tufts;
    float Spread, High, Wide;
  };
  constexpr Growth All[] = {{5, 10, 4.4f, 2.9f}, {4, 9, 5, 2.8f}, {4, 8, 12, 3.6f}};
  const Growth& growth = All[kind];
  SceneryModel model(std::move(name));
  Random random(static_cast<std::uint32_t>(31 + kind));
  for (int i = 0; i < growth.Tufts; ++i) {
    // A tuft strays by at most 0.6 of its share of the circle, so it can't pass the next one. The
    // first stands in the middle.
    const float turn = (static_cast<float>(i) + static_cast<float>(random.Next()) * 0.6f) /
                       static_cast<float>(growth.Tufts) * Turn,
                far = i == 0 ? 0 : growth.Spread * static_cast<float>(random.Between(0.5, 1)),
                size = static_cast<float>(random.Between(0.75, 1.15));
    const Vec3 at(std::cos(turn) * far, -0.7f, std::sin(turn) * far), up(0, growth.High * size, 0);
    for (const float crosswise : {0.0f, Turn / 4}) {
      const Vec3 side =
          Vec3(std::cos(turn + crosswise), 0, std::sin(turn + crosswise)) * (growth.Wide * size);
      model.Face(plants::Tuft(kind), at - side, at + side, at + side + up, at - side + up,
                 {0, 0, -1});
    }
  }
  return model;
}

// The lowest scraps are centred near 4.5 and measure 4 to 5.3 from middle to edge, so the leaves
// hang nearly to the ground.
SceneryModel Bush(std::string name) {
  return Leafy(std::move(name), {11, 8, 10, 0, 11});
}

}  // namespace sample
