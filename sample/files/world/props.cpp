/*
 * Builds the things that stand about the town and its surroundings, each function returning one
 * finished model. What is seen comes from blocks, tubes and faces; Floor and Fence add plain
 * shapes of their own beside it, which must be kept in step when a visible part moves. Sizes are
 * fixed numbers, and only the cliff draws random ones, from a fixed seed. Most models have their
 * origin at ground level and go on below it to sit in uneven ground, but the table hangs from its
 * top.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "sample/files/paint/noise.h"
#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {

using town::Dye;
using town::Plain;

SceneryModel Quay(std::string name) {
  SceneryModel model(std::move(name));
  // `Top` is the same height as QuayTop in placer.h; change both together, or what is placed by
  // that number won't meet the stones.
  constexpr float Half = 30, Deep = 27, Top = 12.6f;
  model.Block(town::Stone(), {-Half, -26, -Deep}, {Half, Top, Deep}, 60);
  model.Face(Plain(Dye::Linen), {-Half, Top - 1.8f, -Deep - 0.6f}, {Half, Top - 1.8f, -Deep - 0.6f},
             {Half, Top + 0.4f, -Deep - 0.6f}, {-Half, Top + 0.4f, -Deep - 0.6f}, {0, 0, -1});
  // A worn kerb leads up to it.
  model.Face(town::PaleStone(), {-Half, Top - 1, Deep + 2.4f}, {Half, Top - 1, Deep + 2.4f},
             {Half, Top + 0.1f, Deep}, {-Half, Top + 0.1f, Deep}, {0, 1, 0.2f}, {0, 0, 1, 0.06f});
  // In pieces, so that the light of a lamp ends softly on it.
  constexpr int Pieces = 3;
  // A piece is 20 by 18 and takes a third of the picture each way, so one picture covers the whole
  // top. Piece 5 is column 2, row 1: x from 10 to 30, z from -9 to 9.
  constexpr float Long = 2 * Half / Pieces, Wide = 2 * Deep / Pieces, Share = 1.0f / Pieces;
  for (int i = 0; i < Pieces * Pieces; ++i) {
    const auto column = static_cast<float>(i % Pieces), row = static_cast<float>(i / Pieces);
    // Raised by 0.1, as paving level with the top of the block would flicker against it.
    const float x = -Half + column * Long, z = -Deep + row * Wide, y = Top + 0.1f;
    model.Face(town::Paving(), {x, y, z}, {x + Long, y, z}, {x + Long, y, z + Wide},
               {x, y, z + Wide}, {0, 1, 0},
               {column * Share, row * Share, (column + 1) * Share, (row + 1) * Share});
  }
  // One face at the height of the block does here, since the pieces matter just for the light.
  model.Floor({-Half, Top, -Deep}, {Half, Top, -Deep}, {Half, Top, Deep}, {-Half, Top, Deep},
              "STONE");
  return model;
}

SceneryModel Lantern(std::string name) {
  SceneryModel model(std::move(name));
  model.Look.Tube(town::DarkWood(), {{{0, -4, 0}, 1.1f}, {{0, 26, 0}, 0.8f}}, {.Sides = 4});
  model.Block(town::DarkWood(), {-0.6f, 25, -6}, {0.6f, 26.4f, 0.6f});
  for (int i = 0; i < 4; ++i) {
    const auto corner = [i](int next, float half) {
      // The half step puts the corners on the diagonals, so the panes look along the axes. The
      // glass hangs 5 in front of the post, below the arm.
      const float turn = (static_cast<float>(i + next) + 0.5f) * std::numbers::pi_v<float> / 2;
      return Vec3(std::cos(turn) * half, 0, std::sin(turn) * half - 5);
    };
    // Both corners carry the shift of -5, so their sum is 10 off in z; the Face call adds that
    // back. For pane 0 this leaves x 0 and z 1.41, straight out from the glass.
    const Vec3 low(0, 18.5f, 0), high(0, 23.5f, 0), out = corner(0, 1) + corner(1, 1);
    model.Face(town::LitPane(), corner(0, 1.7f) + low, corner(1, 1.7f) + low,
               corner(1, 2.3f) + high, corner(0, 2.3f) + high, out + Vec3(0, 0, 10));
  }
  // The tip of the cap runs into the arm, whose underside is at 25, so the lantern hangs from it.
  model.Look.Tube(town::DarkWood(), {{{0, 23.5f, -5}, 3}, {{0, 25.6f, -5}, 0}}, {.Sides = 4});
  // The light and the glow are placed by hand around the glass at z -5; move them along with it.
  model.Lights.push_back({.Position = {0, 20, -6}, .Color = {2, 1.35f, 0.7f, 1}, .Range = 60});
  model.Effects.push_back(
      {.File = "map/lantern.efp", .Position = {0, 21, -5}, .GlowLevel = 4, .Timed = true});
  return model;
}

SceneryModel Flag(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float High = 46, Wide = 13, Long = 30;
  model.Look.Tube(town::DarkWood(), {{{0, -4, 0}, 1}, {{0, High, 0}, 0.7f}}, {.Sides = 4});
  model.Look.Tube(Plain(Dye::Gold), {{{0, High, 0}, 1.3f}, {{0, High + 3.4f, 0}, 0}}, {.Sides = 4});
  model.Block(town::DarkWood(), {0, High - 2.2f, -0.3f}, {1.6f + Wide, High - 1.5f, 0.3f});
  // The upper edge at 44 lies inside the arm, which spans 43.8 to 44.5, so the cloth shows no gap
  // there.
  model.Banner({{1, High - 2, 0}, {1 + Wide, High - 2, 0}, Long}, {0.2f, 0, 1});
  return model;
}

SceneryModel Boat(std::string name) {
  SceneryModel model(std::move(name));
  constexpr float Long = 26, Wide = 7;
  // Along the boat: where, how wide, how high.
  const std::array<Vec3, 5> ribs = {
      Vec3(-1, 0.15f, 7), {-0.6f, 0.75f, 3.6f}, {0, 1, 2.8f}, {0.6f, 0.75f, 3.8f}, {1, 0.05f, 8}};
  // Each pair of neighbouring ribs gives one stretch of hull. A rib holds its place along the boat
  // in x, its share of the width in y and its height in z, so these are not model axes.
  for (std::size_t i = 0; i < 4; ++i) {
    const Vec3 &a = ribs[i], &b = ribs[i + 1];
    for (const float side : {-1.0f, 1.0f}) {
      const Vec3 from(side * a.y * Wide, a.z, a.x * Long), to(side * b.y * Wide, b.z, b.x * Long);
      // The keel is narrower and shorter than the rim: it ends at 22.4 where the rim goes on to
      // 26, which makes bow and stern overhang.
      const Vec3 keelFrom(from.x * 0.45f, -3, from.z * 0.86f),
          keelTo(to.x * 0.45f, -3, to.z * 0.86f);
      model.Face(town::Wood(), keelFrom, keelTo, to, from, {side, 0, 0}, {0, 0, 0.5f, 0.6f});
      model.Face(Plain(Dye::Linen), from, to, to + Vec3(side * 0.3f, 1.1f, 0),
                 from + Vec3(side * 0.3f, 1.1f, 0), {side, 0, 0});
    }
    model.Face(town::DarkWood(), {-a.y * Wide * 0.9f, 1.4f, a.x * Long},
               {-b.y * Wide * 0.9f, 1.4f, b.x * Long}, {b.y * Wide * 0.9f, 1.4f, b.x * Long},
               {a.y * Wide * 0.9f, 1.4f, a.x * Long}, {0, 1, 0}, {0, 0, 0.5f, 0.5f});
  }
  model.Look.Tube(town::DarkWood(), {{{0, 0, 0}, 0.9f}, {{0, 50, 0}, 0.5f}}, {.Sides = 4});
  constexpr int Cloths = 3;
  // A level line across the sail, from row 0 at height 12 to row 3 at 46. The fore end goes from
  // 17 to 4 and the other from -15 to -8, so the sail narrows upwards; the sine bulges it to about
  // 4.7 at row 1. Neighbouring cloths share a line and leave no gap.
  const auto sail = [](int row, bool fore) {
    const float up = static_cast<float>(row) / Cloths;
    return Vec3(std::sin(up * 3 + 0.2f) * 4 + 1, 12 + up * 34, fore ? 17 - up * 13 : -15 + up * 7);
  };
  for (int i = 0; i < Cloths; ++i)
    model.Cloth(Plain(i == 1 ? Dye::Linen : Dye::Saffron), sail(i, false), sail(i, true),
                sail(i + 1, true), sail(i + 1, false));
  return model;
}

SceneryModel Stall(std::string name) {
  SceneryModel model(std::move(name));
  // The posts at the back are taller because the awning rises from 21 to 26.5 towards them; both
  // pairs end just below it.
  for (const float x : {-15.3f, 15.3f}) {
    model.Block(town::DarkWood(), {x - 0.7f, -2, -0.7f}, {x + 0.7f, 22, 0.7f});
    model.Block(town::DarkWood(), {x - 0.7f, -2, 6.8f}, {x + 0.7f, 25.6f, 8.2f});
  }
  for (int i = 0; i < 6; ++i) {
    const float x = -18 + static_cast<float>(i) * 6;
    model.Face(Plain(i % 2 ? Dye::Linen : Dye::Madder), {x, 21, -5}, {x + 6, 21, -5},
               {x + 6, 26.5f, 9}, {x, 26.5f, 9}, {0, 1, -0.4f});
  }
  model.Block(town::Wood(), {-13, -2, 1}, {13, 8.4f, 6});
  model.Block(Plain(Dye::Linen), {-13.6f, 8.4f, 0.4f}, {13.6f, 9.2f, 6.6f});
  for (int i = 0; i < 3; ++i) {  // trays of goods
    // Trays are 7.4 wide and start 8.6 apart, which leaves 1.2 between them: -12.4, -3.8 and 4.8.
    const float x = -12.4f + static_cast<float>(i) * 8.6f;
    model.Block(town::Wood(), {x, 9.2f, 1}, {x + 7.4f, 10.8f, 6}, 20);
    model.Face(town::Goods(i), {x + 0.4f, 10.9f, 1.4f}, {x + 7, 10.9f, 1.4f}, {x + 7, 10.9f, 5.6f},
               {x + 0.4f, 10.9f, 5.6f}, {0, 1, 0});
  }
  model.FenceAround({-15, 0}, {15, 7}, -4, 12);
  return model;
}

SceneryModel Barrel(std::string name) {
  SceneryModel model(std::move(name));
  // The middle ring is the widest and gives the barrel its belly; the fence is a square about that
  // ring.
  model.Look.Tube(town::Wood(), {{{0, -1, 0}, 3.4f}, {{0, 4, 0}, 4.1f}, {{0, 8, 0}, 3.4f}},
                  {.Sides = 8, .Capped = true});
  model.FenceAround({-4, -4}, {4, 4}, -2, 8);
  return model;
}

SceneryModel StoneTable(std::string name) {
  SceneryModel model(std::move(name));
  // Its top lies at the origin.
  model.Block(town::PaleStone(), {-26, -1.8f, -9}, {26, 0, 9}, 50);
  // The legs end 12 below the origin, so the model has to be put at the height of its top, not on
  // the ground.
  for (const float x : {-18.0f, 18.0f})
    model.Block(town::Stone(), {x - 4, -12, -5}, {x + 4, -1.8f, 5}, 30);
  model.Floor({-26, 0, -9}, {26, 0, -9}, {26, 0, 9}, {-26, 0, 9}, "STONE");
  // Ends 1 below the floor, so the fence doesn't stick up through the top.
  model.FenceAround({-26, -9}, {26, 9}, -12, -1);
  return model;
}

// Three rocks that lean on one another.
SceneryModel Stones(std::string name) {
  SceneryModel model(std::move(name));
  const struct {
    float X, Z, Wide, High;
  } rocks[] = {{0, 0, 5, 4.6f}, {6, 2, 3.2f, 2.6f}, {-3, 5, 2.6f, 2}};
  // Using `x` as the twist turns the five-sided rocks differently, so they don't look like copies.
  for (const auto& [x, z, wide, high] : rocks)
    model.Look.Tube(town::PaleStone(),
                    {{{x, -2, z}, wide * 1.15f},
                     {{x + 0.4f, high * 0.6f, z}, wide},
                     {{x + 0.8f, high, z + 0.3f}, wide * 0.5f}},
                    {.Sides = 5, .Capped = true, .Twist = x});
  return model;
}

SceneryModel Cliff(std::string name) {
  SceneryModel model(std::move(name));
  constexpr int Folds = 8, Rows = 3;
  constexpr float Long = 180, High = 80;
  Random random(20);
  const auto rough = [&](double by) { return static_cast<float>(random.Between(-by, by)); };
  std::array<std::array<Vec3, Rows + 1>, Folds + 1> points;
  for (int i = 0; i <= Folds; ++i) {
    // Odd folds come out between 1 and 15, even ones between -15 and -1, so the wall keeps its
    // zigzag whatever is drawn.
    const float jut = (i % 2 ? 1.0f : -1.0f) * (8 + rough(3)) + rough(4);
    // Tops lie between 64 and 88; the two end folds get 0.55 of that, so the cliff sinks towards
    // its sides.
    const float top = High * (0.95f + rough(0.15)) * (i == 0 || i == Folds ? 0.55f : 1);
    // Rows go from 20 below the ground to the top. The foot stands 10 to 18 further forward, so
    // the face leans back as it rises.
    for (int row = 0; row <= Rows; ++row) {
      const float up = static_cast<float>(row) / Rows;
      points[static_cast<std::size_t>(i)][static_cast<std::size_t>(row)] = {
          (static_cast<float>(i) / Folds - 0.5f) * Long + rough(3), -20 + (top + 20) * up,
          jut - (1 - up) * (14 + rough(4))};
    }
  }
  for (std::size_t i = 0; i < Folds; ++i) {
    const auto &left = points[i], &right = points[i + 1];
    // A fold shows a quarter of the layers' width, so the picture starts anew after four folds.
    const auto u = static_cast<float>(i % 4) / 4;
    for (std::size_t row = 0; row < Rows; ++row) {
      const auto v = 1 - static_cast<float>(row) / Rows;
      model.Face(town::Layers(), left[row], right[row], right[row + 1], left[row + 1], {0, 0, -1},
                 {u, v - 1.0f / Rows, u + 0.25f, v});
    }
    const Vec3 a = left[Rows], b = right[Rows];
    // Far enough back to meet the slope behind it.
    const Vec3 back(0, 12, 95);
    model.Face(Plain(Dye::Moss), a, b, b + back, a + back, {0, 1, 0});
    model.Face(Plain(Dye::Linen), a + Vec3(0, -1.6f, -0.4f), b + Vec3(0, -1.6f, -0.4f),
               b + Vec3(0, 0.3f, -0.4f), a + Vec3(0, 0.3f, -0.4f), {0, 0, -1});
    // An upright fence stands in for the leaning, broken face. It follows the points one row up
    // from the foot and reaches from -20 to 48.
    model.Fence({left[1].x, left[1].z}, {right[1].x, right[1].z}, -20, High * 0.6f);
  }
  return model;
}

}  // namespace sample
