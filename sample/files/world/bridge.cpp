/*
 * Builds a humped stone bridge along z, centred on the origin. Deck gives the height of the way at
 * any z, and arches, piers, paving and rails all take theirs from it, so a change there moves them
 * together. Bridge sets the arches first, then the piers between and beside them, and last the way
 * itself in straight pieces with a rail on either side.
 */
#include <cmath>
#include <numbers>

#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {
namespace {

constexpr float Length = 264, Half = 15, Rail = 7, Foot = -12;
constexpr int Arches = 3, Steps = 6, Planks = 12;
constexpr float Span = Length / Arches, Pier = 9, Tall = 60;

// Of the way over it, from end to end.
float Deck(float z) {
  // Part runs from 0 to 1 over the length; the curve gives 10 at both ends and 16 more, 26, in the
  // middle.
  const float part = z / Length + 0.5f;
  return 10 + 16 * 4 * part * (1 - part);
}

void AddArch(SceneryModel& model, float middle) {
  // The arch fills the gap between two piers, (88 - 9) / 2 = 39.5 to either side, and its crown
  // stays 5 below the deck. The middle one is 26 - 5 + 12 = 33 high. Steps should be even, so that
  // one point falls on the crown.
  const float wide = (Span - Pier) / 2, high = Deck(middle) - 5 - Foot;
  const auto at = [&](int step) {
    const float turn =
        std::numbers::pi_v<float> * (1 - static_cast<float>(step) / static_cast<float>(Steps));
    return Vec2(middle + std::cos(turn) * wide, Foot + std::sin(turn) * high);
  };
  for (int i = 0; i < Steps; ++i) {
    const Vec2 from = at(i), to = at(i + 1);
    for (const float side : {-1.0f, 1.0f}) {
      const float x = side * Half, ring = x + side * 0.5f;
      const auto wall = [&](Vec2 point) { return Vec3(x, point.y, point.x); };
      const auto above = [&](Vec2 point) { return Vec3(x, Deck(point.x), point.x); };
      const auto uv = [&](Vec3 point) {
        return Vec2((point.z - middle) / Span + 0.5f, (Deck(0) - point.y) / Tall);
      };
      const Vec3 a = wall(from), b = wall(to), c = above(to), d = above(from);
      model.Look.FlatTriangle(town::PaleStone(), {a, b, c}, {uv(a), uv(b), uv(c)}, {side, 0, 0});
      model.Look.FlatTriangle(town::PaleStone(), {a, c, d}, {uv(a), uv(c), uv(d)}, {side, 0, 0});
      model.Face(town::Plain(town::Dye::Linen), {ring, from.y, from.x}, {ring, to.y, to.x},
                 {ring, to.y + 2.4f, to.x}, {ring, from.y + 2.4f, from.x}, {side, 0, 0});
    }
    // Points from the vault towards the space under it. The -1 keeps it downward even for the
    // first piece, which starts at Foot.
    const Vec3 inwards(0, (Foot - from.y) * 0.5f - 1, middle - (from.x + to.x) / 2);
    model.Face(town::Stone(), {Half, from.y, from.x}, {Half, to.y, to.x}, {-Half, to.y, to.x},
               {-Half, from.y, from.x}, inwards, {0, 0, 0.25f, 0.6f});
  }
}

}  // namespace

SceneryModel Bridge(std::string name) {
  SceneryModel model(std::move(name));
  for (int i = 0; i < Arches; ++i)
    AddArch(model, -Length / 2 + (static_cast<float>(i) + 0.5f) * Span);
  for (int i = 0; i <= Arches; ++i) {
    const float z = -Length / 2 + static_cast<float>(i) * Span;
    const float top = std::min(Deck(z) - 1, 14.0f);
    model.Block(town::Stone(), {-Half - 2, -40, z - Pier / 2}, {Half + 2, top, z + Pier / 2}, 60);
    // Set in by 0.1, so that its sides lie behind the outer faces of the rail.
    model.Block(town::PaleStone(), {-Half + 0.1f, top, z - Pier / 2},
                {Half - 0.1f, Deck(z) - 0.2f, z + Pier / 2}, 60);
    // Ends 4 below the deck: it stops one under the bridge, not on it.
    model.FenceAround({-Half - 2, z - Pier / 2}, {Half + 2, z + Pier / 2}, -40, Deck(z) - 4);
  }
  for (int i = 0; i < Planks; ++i) {
    const float from = -Length / 2 + static_cast<float>(i) * Length / Planks,
                to = from + Length / Planks;
    const float low = Deck(from), high = Deck(to);
    model.Face(town::Paving(), {-Half, low, from}, {-Half, high, to}, {Half, high, to},
               {Half, low, from}, {0, 1, 0}, {0, 0, 0.5f, 0.7f});
    // Has the same corners as the paving, so one walks on what one sees.
    model.Floor({-Half, low, from}, {-Half, high, to}, {Half, high, to}, {Half, low, from},
                "STONE");
    for (const float side : {-1.0f, 1.0f}) {
      const float outer = side * Half, inner = side * (Half - 2.4f);
      for (const float x : {outer, inner})
        model.Face(town::PaleStone(), {x, low - 1, from}, {x, high - 1, to}, {x, high + Rail, to},
                   {x, low + Rail, from}, {x == outer ? side : -side, 0, 0}, {0, 0, 0.5f, 0.2f});
      model.Face(town::Plain(town::Dye::Linen), {outer + side * 0.6f, low + Rail, from},
                 {outer + side * 0.6f, high + Rail, to}, {inner - side * 0.6f, high + Rail, to},
                 {inner - side * 0.6f, low + Rail, from}, {0, 1, 0});
      // A fence has one lower and one upper height, so it takes the extremes of the sloping piece:
      // 9 to 21.9 for the first.
      model.Fence({inner, from}, {inner, to}, std::min(low, high) - 1, std::max(low, high) + Rail);
    }
  }
  return model;
}

}  // namespace sample
