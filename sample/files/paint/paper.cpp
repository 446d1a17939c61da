/*
 * Paints torn paper in layers: an outline with a noisy edge is built several times from one seed,
 * a little larger and rougher for the rims, and the dyed body comes on top. Since the seed is the
 * same, the rims follow the body's tears. The shadow goes first, and a sheet's fibres are clipped
 * to the body. Fixed seeds settle the fibres too, so equal input gives an equal picture.
 */
#include "sample/files/paint/paper.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "sample/files/paint/noise.h"

namespace sample {
namespace {

constexpr double Step = 0.6;
constexpr double Beyond = 8;  // how far endless paper goes on at its sides

// Walks round the sheet clockwise, a point for each step, with torn sides pushed outwards by grow
// plus the noise. A straight side ignores grow too, so no rim peeps out there. The added 50, 90
// and 140 start the sides at different places in the same noise.
Outline SheetOutline(double width, double height, const Sheet& sheet, double grow, double more) {
  const auto edge = [&](char side, double t) {
    if (sheet.Torn.find(side) == std::string_view::npos) return 0.0;
    return grow + TornEdge(t, sheet.Seed, sheet.Ragged * more, sheet.Stretch, sheet.Endless);
  };
  const double from = sheet.Endless ? -Beyond : 0, to = sheet.Endless ? width + Beyond : width;
  std::vector<Point> points;
  for (double x = from; x <= to; x += Step) points.push_back({x, -edge('t', x)});
  for (double y = 0; y <= height; y += Step) points.push_back({to + edge('r', y + 50), y});
  for (double x = to; x >= from; x -= Step) points.push_back({x, height + edge('b', x + 90)});
  for (double y = height; y >= 0; y -= Step) points.push_back({from - edge('l', y + 140), y});
  return Outline::Polygon(points);
}

void DrawFibres(Canvas& canvas, double width, double height, const Sheet& sheet) {
  Random random(sheet.Seed * 91 + static_cast<std::uint32_t>(width));
  // One fibre to 26 square units: 260 by 100 gives 1000.
  for (int i = 0; i < width * height / 26; ++i) {
    const Colour ink = random.Chance(0.5) ? Rgb(0xFFF0D2, 0.07) : Rgb(0, 0.10);
    const double thick = random.Between(0.35, 0.85);
    const Point from{random.Next() * width, random.Next() * height};
    const Point to{from.X + random.Between(3, 12), from.Y + random.Between(-0.8, 0.8)};
    for (const double shift : {-width, 0.0, width}) {
      if (shift != 0 && !sheet.Endless) continue;
      const Point line[] = {{from.X + shift, from.Y}, {to.X + shift, to.Y}};
      canvas.Stroke(Outline::Polygon(line, false), ink, thick);
    }
  }
}

Outline DiscOutline(double radius, const RaggedDisc& disc, double grow, double more) {
  constexpr int Corners = 200;
  const double around = radius * 9.6;
  // Whole numbers of cells let the ring of noise meet its own start. A radius of 20 gives 6 waves,
  // 24 teeth and 92 for the grain; the floor of 3 keeps tiny discs from falling to none.
  const auto cells = [&](double rate) { return std::max(3, static_cast<int>(around * rate)); };
  const int waves = cells(0.034), teeth = cells(0.13), grain = cells(0.48);
  const double ragged = disc.Ragged * more;
  std::vector<Point> points;
  for (int i = 0; i < Corners; ++i) {
    const double t = static_cast<double>(i) / Corners;
    const double reach = radius + grow +
                         ragged * (1.7 * (RingNoise(t * waves, waves, disc.Seed) - 0.5) +
                                   0.75 * (RingNoise(t * teeth, teeth, disc.Seed + 64) - 0.5) +
                                   0.34 * (RingNoise(t * grain, grain, disc.Seed + 128) - 0.5));
    const double angle = 2 * std::numbers::pi * t;
    points.push_back({std::cos(angle) * reach, std::sin(angle) * reach});
  }
  return Outline::Polygon(points);
}

}  // namespace

void DrawSheet(Canvas& canvas, double x, double y, double width, double height, Colour dye,
               const Sheet& sheet) {
  canvas.Moved(x, y, [&] {
    const Outline body = SheetOutline(width, height, sheet, 0, 1);
    if (sheet.Shadow > 0) canvas.Shadow(body, Rgb(0x040201, sheet.Shadow), 5, {0, 1.8});
    canvas.Fill(SheetOutline(width, height, sheet, 1.7, 1.18), Mix(dye::Linen, dye, 0.10));
    canvas.Fill(SheetOutline(width, height, sheet, 0.75, 1.06), Mix(Rgb(0xD9C8A4), dye, 0.22));
    // The rims were filled across the whole sheet and would show through a thin dye, so the body
    // is cut out of them first.
    if (sheet.Opacity < 1) canvas.Erase(body);
    canvas.Fill(body, Paint(Fade(Mix(dye, Rgb(0xFFE9C4), sheet.Lift), sheet.Opacity),
                            Fade(Mix(dye, dye::Ink, 0.10), sheet.Opacity), 0, height));
    canvas.Inside(body, [&] {
      DrawFibres(canvas, width, height, sheet);
      if (sheet.LitTop)
        canvas.Fill(Outline::Box(-Beyond, 0, width + 2 * Beyond, 0.8), Rgb(0xFFF0D2, 0.20));
    });
  });
}

void DrawDisc(Canvas& canvas, Point middle, double radius, Colour dye, const RaggedDisc& disc) {
  canvas.Moved(middle.X, middle.Y, [&] {
    const Outline body = DiscOutline(radius, disc, 0, 1);
    const bool sheer = disc.Hollow || disc.Opacity < 1;
    if (disc.Shadow > 0 && !sheer) canvas.Shadow(body, Rgb(0, disc.Shadow), 4, {0, 1.6});
    if (disc.Rim > 0) {
      Outline rim = DiscOutline(radius, disc, disc.Rim, 1.2);
      // In a sheer disc the body joins the rim as a second contour to be left out of it, since rim
      // ink in the middle would show through.
      if (sheer) rim.Add(body);
      canvas.Fill(rim, disc.RimInk, sheer);
    }
    if (disc.Hollow) return;
    canvas.Fill(body, Paint(Fade(Mix(dye, dye::Light, 0.16), disc.Opacity),
                            Fade(Mix(dye, dye::Ink, 0.30), disc.Opacity), -radius, radius));
  });
}

// Painted once, at the first call; C++ makes other threads wait until the static is ready, and
// after that all share one const canvas.
const Canvas& GroundPaper() {
  static const Canvas ground = [] {
    constexpr double Side = 256;
    Canvas paper(Side, Side, 1);
    paper.Fill(Outline::Box(0, 0, Side, Side), dye::Ground);
    Random random(6);
    for (int i = 0; i < 520; ++i) {
      const Point from{random.Next() * Side, random.Next() * Side};
      const double length = random.Between(8, 34), angle = random.Between(-0.25, 0.25);
      const Colour ink = random.Chance(0.55) ? Rgb(0xFFE8C4, 0.028) : Rgb(0, 0.13);
      const double thick = random.Between(0.6, 1.6);
      // Nine copies a side apart make the edges meet. A level fibre from 250 with length 30 ends
      // at 280; its copy shifted by -256 runs from -6 to 24 and brings the missing end back.
      for (const double shiftX : {-Side, 0.0, Side})
        for (const double shiftY : {-Side, 0.0, Side}) {
          const Point line[] = {{from.X + shiftX, from.Y + shiftY},
                                {from.X + shiftX + std::cos(angle) * length,
                                 from.Y + shiftY + std::sin(angle) * length}};
          paper.Stroke(Outline::Polygon(line, false), ink, thick);
        }
    }
    return paper;
  }();
  return ground;
}

}  // namespace sample
