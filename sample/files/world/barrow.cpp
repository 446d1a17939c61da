#include <algorithm>
#include <array>
#include <cmath>

#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {
namespace {

constexpr float High = 70, Door = 20, DoorHigh = 34;

}  // namespace

SceneryModel Hall(std::string name, float width, float depth, std::string_view doors) {
  SceneryModel model(std::move(name));
  const float x = width / 2, z = depth / 2;
  constexpr float Slab = 60;
  // Every other slab is turned over, so that no seam shows.
  const auto cut = [](float from, float length) {
    const bool over = static_cast<int>(from / Slab + 0.5f) % 2 == 1;
    return over ? Vec2(1, 1 - length / Slab) : Vec2(0, length / Slab);
  };
  const auto floorPieces = [&](float height, const Patch& patch, Vec3 outwards) {
    for (float left = -x; left < x; left += Slab)
      for (float near = -z; near < z; near += Slab) {
        const float right = std::min(left + Slab, x), far = std::min(near + Slab, z);
        const Vec2 u = cut(left + x, right - left), v = cut(near + z, far - near);
        model.Face(patch, {left, height, near}, {right, height, near}, {right, height, far},
                   {left, height, far}, outwards, {u.x, v.x, u.y, v.y});
      }
  };
  floorPieces(0, town::Paving(), {0, 1, 0});
  floorPieces(High, town::DarkWood(), {0, -1, 0});
  model.Floor({-x, 0, -z}, {x, 0, -z}, {x, 0, z}, {-x, 0, z}, "STONE");

  const auto wall = [&](Vec2 from, Vec2 to, char side) {
    const Vec2 way = glm::normalize(to - from);
    const Vec3 inwards(-(from + to).x, 0, -(from + to).y);
    const auto part = [&](Vec2 a, Vec2 b, float low, float high) {
      const float length = glm::distance(a, b);
      const int pieces = std::max(1, static_cast<int>(length / 110 + 0.5f));
      for (int i = 0; i < pieces; ++i) {
        const Vec2 p = glm::mix(a, b, static_cast<float>(i) / static_cast<float>(pieces)),
                   q = glm::mix(a, b, static_cast<float>(i + 1) / static_cast<float>(pieces));
        model.Face(town::Layers(), {p.x, low, p.y}, {q.x, low, q.y}, {q.x, high, q.y},
                   {p.x, high, p.y}, inwards,
                   {0, 1 - high / High, std::min(1.0f, glm::distance(p, q) / 110), 1 - low / High});
      }
      if (low <= 0) model.Fence(a, b, -5, High);
    };
    if (doors.find(side) == std::string_view::npos) return part(from, to, 0, High);
    const Vec2 middle = (from + to) * 0.5f, half = way * Door;
    part(from, middle - half, 0, High);
    part(middle + half, to, 0, High);
    part(middle - half, middle + half, DoorHigh, High);
  };
  wall({-x, z}, {x, z}, 'n');
  wall({x, z}, {x, -z}, 'e');
  wall({x, -z}, {-x, -z}, 's');
  wall({-x, -z}, {-x, z}, 'w');
  return model;
}

// Down along +z, from the origin to 80 lower.
SceneryModel Stairs(std::string name) {
  SceneryModel model(std::move(name));
  constexpr int Steps = 20;
  constexpr float Deep = 8, Low = 4, Half = 20;
  for (int i = 0; i < Steps; ++i) {
    const float near = static_cast<float>(i) * Deep, top = -static_cast<float>(i + 1) * Low;
    model.Face(town::Paving(), {-Half, top, near}, {Half, top, near}, {Half, top, near + Deep},
               {-Half, top, near + Deep}, {0, 1, 0}, {0, 0, 0.7f, 0.15f});
    model.Face(town::PaleStone(), {-Half, top, near}, {Half, top, near}, {Half, top + Low, near},
               {-Half, top + Low, near}, {0, 0, 1}, {0, 0, 0.7f, 0.08f});
  }
  constexpr float Long = Steps * Deep, Fall = Steps * Low;
  model.Floor({-Half, 0, 0}, {Half, 0, 0}, {Half, -Fall, Long}, {-Half, -Fall, Long}, "STONE");
  for (const float side : {-Half, Half}) {
    for (int i = 0; i < 2; ++i) {
      const float near = static_cast<float>(i) * Long / 2, far = near + Long / 2;
      model.Face(town::Layers(), {side, -Fall, near}, {side, -Fall, far}, {side, High, far},
                 {side, High, near}, {-side, 0, 0});
    }
    model.Fence({side, 0}, {side, Long}, -Fall - 5, High);
  }
  model.Face(town::DarkWood(), {-Half, DoorHigh, 0}, {Half, DoorHigh, 0},
             {Half, DoorHigh - Fall, Long}, {-Half, DoorHigh - Fall, Long}, {0, -1, 0});
  return model;
}

SceneryModel BarrowMouth(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Half = 10.5f, Thick = 7, Top = 27, Front = -1, Deep = -34;
  for (const float side : {-1.0f, 1.0f}) {
    const float inner = side * Half, outer = side * (Half + Thick);
    model.Block(town::PaleStone(), {std::min(inner, outer), -12, Deep},
                {std::max(inner, outer), Top - 5, Front}, 40);
    // Stones that hold the slope back, lower and lower.
    for (int i = 1; i <= 3; ++i) {
      const float from = Half + Thick + static_cast<float>(i - 1) * 8, low = 20 - 5.5f * i;
      model.Block(town::Stone(), {side > 0 ? from : -from - 8, -12, Deep + 8},
                  {side > 0 ? from + 8 : -from, low, Front - 2.0f * i}, 40);
    }
  }
  model.Block(town::PaleStone(), {-Half - Thick - 2, Top - 5, Deep}, {Half + Thick + 2, Top, Front},
              60);
  model.Face(town::Plain(town::Dye::Moss), {-Half - Thick - 2, Top + 0.3f, Front - 3},
             {Half + Thick + 2, Top + 0.3f, Front - 3}, {Half + Thick + 2, Top + 4, Deep},
             {-Half - Thick - 2, Top + 4, Deep}, {0, 1, 0.2f});
  // Its name, where one sees it from the road.
  constexpr float Wide = 15, Low = Top + 0.4f, Ends = Top + 10.4f, Before = 3.6f;
  model.Block(town::PaleStone(), {-Wide - 1, Top - 1, Front}, {Wide + 1, Ends + 1, Before}, 60);
  model.Face(town::BarrowName(), {Wide, Low, Before + 0.2f}, {-Wide, Low, Before + 0.2f},
             {-Wide, Ends, Before + 0.2f}, {Wide, Ends, Before + 0.2f}, {0, 0, 1});
  model.Lights.push_back({.Position = {0, 22, 12}, .Color = {1, 0.75f, 0.4f, 1}, .Range = 90});
  model.FenceAround({-Half - Thick, Deep}, {Half + Thick, Front}, -14, Top);
  return model;
}

SceneryModel Fire(std::string name) {
  SceneryModel model(std::move(name));
  model.Look.Tube(town::Stone(), {{{0, 0, 0}, 7}, {{0, 5, 0}, 8}}, {.Sides = 8});
  // Ragged tongues around a bright one, and the logs that they lick at.
  constexpr int Tongues = 7;
  for (int i = 0; i < Tongues; ++i) {
    const float turn = static_cast<float>(i) * 2.4f, far = i == 0 ? 0 : 3.2f,
                high = i == 0 ? 13.0f : 6 + static_cast<float>(i % 3) * 2.2f;
    const Vec3 out(std::cos(turn), 0, std::sin(turn)), side(-out.z, 0, out.x);
    const Vec3 foot = out * far + Vec3(0, 4.4f, 0), bend = foot + out * 0.9f + Vec3(0, high / 2, 0),
               tip = foot - out * 0.8f + side + Vec3(0, high, 0);
    const Patch ink = town::Shining(i == 0 ? town::Dye::Glow : town::Dye::Saffron);
    const std::array uvs = {Vec2(0, 1), Vec2(1, 1), Vec2(0.5f, 0)};
    model.Look.FlatTriangle(ink, {foot - side * 2.0f, foot + side * 2.0f, bend + side * 1.5f}, uvs,
                            out);
    model.Look.FlatTriangle(ink, {foot - side * 2.0f, bend + side * 1.5f, bend - side * 1.7f}, uvs,
                            out);
    model.Look.FlatTriangle(ink, {bend - side * 1.7f, bend + side * 1.5f, tip}, uvs, out);
  }
  for (int i = 0; i < 3; ++i) {
    const float turn = static_cast<float>(i) * 2.1f;
    const Vec3 end(std::cos(turn) * 7, 5, std::sin(turn) * 7);
    model.Look.Tube(town::DarkWood(), {{end, 1.1f}, {Vec3(0, 8, 0) - end * 0.1f, 0.9f}},
                    {.Sides = 4});
  }
  model.Effects.push_back({.File = "map/fire.efp", .Position = {0, 6, 0}, .GlowLevel = 9});
  model.Lights.push_back({.Position = {0, 18, 0}, .Color = {1, 0.62f, 0.3f, 1}, .Range = 220});
  model.FenceAround({-7, -7}, {7, 7}, -2, 6);
  return model;
}

}  // namespace sample
