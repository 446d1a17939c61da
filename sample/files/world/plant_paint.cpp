/*
 * Paints the one picture that the plants are cut from: sixteen heaps of leaves in a 4 by 4 sheet,
 * and below it two strips of twigs, a patch of bark and three tufts. PlantPicture sets out the
 * places and hands the canvas to Leaves, Skirt and Tuft. One Random with a fixed seed runs through
 * them all, so a draw added or dropped in one part changes the look of what is painted after it.
 */
#include "sample/files/world/plant_paint.h"

#include <array>
#include <cmath>
#include <numbers>
#include <vector>

#include "sample/files/world/scrap.h"

namespace sample {
namespace {

constexpr double Turn = 2 * std::numbers::pi;
constexpr Colour Night = Rgb(0x16282A), Sun = Rgb(0xFFF4C8);

// Two heaps fill a 128 px cell: large dark scraps 3 px below its middle, then smaller, lighter
// ones 6 px above it. The second has to come last, since it covers the first.
void Leaves(Canvas& canvas, Colour colour, double left, double top, Random& random) {
  const Colour rim = Mix(colour, Sun, 0.42), dark = Mix(colour, Night, 0.34);
  const auto heap = [&](int count, double reach, double small, double large, double up,
                        const auto& shade) {
    for (int i = 0; i < count; ++i) {
      // The root spreads the scraps evenly over the disc; without it they would crowd at the
      // middle. A draw of 0.25 lands at half the reach, which encloses a quarter of the area.
      const double angle = random.Between(0, Turn), far = std::sqrt(random.Next()) * reach;
      const Point at{left + 64 + std::cos(angle) * far,
                     top + 64 + std::sin(angle) * far * 0.9 - up};
      const Outline leaf = Scrap(random, at, random.Between(small, large), 11, 0.86);
      // The lit copy lies underneath, a little up and to the left, so just a thin bright edge of
      // it shows.
      canvas.Fill(leaf.Moved(-0.8, -2.2), rim);
      canvas.Fill(leaf, shade());
    }
  };
  heap(22, 38, 12, 19, -3, [&] { return Mix(dark, colour, random.Next()); });
  heap(20, 33, 6, 12, 6, [&] { return Mix(colour, rim, random.Between(0, 0.3)); });
}

// Hanging twigs in four rows, ragged below.
void Skirt(Canvas& canvas, Colour colour, double left, double top, Random& random) {
  constexpr double Width = 256, Height = 124;
  const Colour dark = Mix(colour, Rgb(0x122624), 0.45), light = Mix(colour, Rgb(0xF2EDB0), 0.26);
  struct Row {
    double Low;
    Colour Cloth;
    double Rim;
    int Teeth;
    double Long;
  };
  // Lowest row first, so that the shorter rows above overlap it. Even points hang down to `Low`,
  // odd ones are cut back by about `Long`; as the counts of teeth are even, both ends of the strip
  // hang within 2 px of the same depth.
  const Row rows[] = {{Height - 3, Mix(dark, colour, 0.35), 0.30, 22, 24},
                      {Height * 0.74, colour, 0.36, 18, 17},
                      {Height * 0.46, Mix(colour, light, 0.55), 0.46, 14, 12},
                      {Height * 0.2, light, 0, 10, 8}};
  for (const Row& row : rows) {
    std::vector<Point> points = {{left, top}};
    for (int i = 0; i <= row.Teeth; ++i)
      points.push_back(
          {left + i * Width / row.Teeth,
           top + row.Low - (i % 2 ? row.Long * random.Between(0.7, 1.2) : -random.Between(0, 2))});
    points.push_back({left + Width, top});
    const Outline shape = Outline::Polygon(points);
    canvas.Fill(shape, Mix(colour, Sun, row.Rim));
    // The cloth is moved up 3.4 px to bare the rim along the teeth. That also pushes it over the
    // top of the strip, hence the clip.
    canvas.Inside(Outline::Box(left, top, Width, Height),
                  [&] { canvas.Fill(shape.Moved(0, -3.4), row.Cloth); });
  }
}

// Blades that stand close together, with flowers (1) or as reeds (2).
void Tuft(Canvas& canvas, int kind, double left, double top, Random& random) {
  constexpr double Width = 126, Height = 104;
  constexpr Colour Greens[] = {Rgb(0x74903F), Rgb(0x7A9444), Rgb(0x8C9650)};
  const double foot = top + Height, middle = left + Width / 2;
  const int blades = kind == 2 ? 13 : 17;
  std::vector<Point> tips;
  for (int i = 0; i < blades; ++i) {
    const double from = middle + (i - blades / 2.0) * 4.6 + random.Between(-3, 3);
    const double high = Height * random.Between(kind == 2 ? 0.7 : 0.42, 0.93),
                 wide = random.Between(3.4, 5.6),
                 lean = (from - middle) * (kind == 2 ? 0.25 : 0.62) + random.Between(-7, 7);
    const Point blade[] = {{from - wide, foot},
                           {from - wide * 0.8 + lean * 0.3, foot - high * 0.55},
                           {from + lean, foot - high},
                           {from + wide * 0.9 + lean * 0.3, foot - high * 0.5},
                           {from + wide, foot}};
    const Colour green =
        Mix(Mix(Greens[kind], Night, random.Between(0, 0.3)), Sun, random.Between(0, 0.28));
    const Outline shape = Outline::Polygon(blade);
    canvas.Fill(shape.Moved(-1.4, -1), Mix(green, Sun, 0.4));
    canvas.Fill(shape, green);
    tips.push_back({from + lean, foot - high});
  }
  if (kind == 0) return;
  constexpr Colour Petals[] = {Rgb(0xF4E9CF), Rgb(0xE7A93A), Rgb(0xC2563A), Rgb(0x8A6FA0)};
  // Painted after the blades, to lie over them. Flowers take tips 1, 3 and so on to 15, two in
  // each petal colour; reeds take 1, 4, 7 and 10.
  for (std::size_t i = 1; i < tips.size(); i += kind == 2 ? 3 : 2) {
    // The highest tips end about 7 px below the top; a flower head there would stick out of its
    // part.
    const Point at{tips[i].X, std::max(tips[i].Y, top + 12)};
    if (kind == 2) {
      canvas.Fill(Outline::Oval(at.X, at.Y, 4.6, 11), Rgb(0x7A5638));
      canvas.Fill(Outline::Oval(at.X - 1.4, at.Y - 2, 1.6, 7), Rgb(0xB08A5E));
    } else {
      canvas.Fill(Scrap(random, at, 9.5, 6), Petals[i / 2 % 4]);
      canvas.Fill(Outline::Disc(at.X, at.Y, 2.8), Rgb(0x6A4631));
    }
  }
}

}  // namespace

Canvas PlantPicture() {
  Canvas canvas(512, 768, 1);
  constexpr Colour Trees[] = {Rgb(0x7F9A45), Rgb(0xD39638), Rgb(0x4F7A58), Rgb(0xB9583A)};
  Random random(5);
  for (int tree = 0; tree < 4; ++tree) {
    const Colour base = Trees[tree];
    const Colour shades[] = {Mix(base, Rgb(0x1E3230), 0.42), Mix(base, Rgb(0x1E3230), 0.16),
                             Mix(base, Rgb(0xF6E9A8), 0.16), Mix(base, Rgb(0xFFF0B4), 0.36)};
    // From dark to light. The clip leaves a pixel free on each side, so neighbouring cells stay
    // apart.
    for (int shade = 0; shade < 4; ++shade)
      canvas.Inside(Outline::Box(shade * 128 + 1, tree * 128 + 1, 126, 126),
                    [&] { Leaves(canvas, shades[shade], shade * 128, tree * 128, random); });
  }
  Skirt(canvas, Rgb(0x3F6E5E), 0, 512, random);
  Skirt(canvas, Rgb(0x527C55), 256, 512, random);
  canvas.Fill(Outline::Box(0, 656, 112, 112), Rgb(0x7C5A44));
  for (int i = 0; i < 90; ++i) {
    const double x = random.Between(0, 112), y = random.Between(656, 750);
    canvas.Fill(Outline::Box(x, y, random.Between(1.5, 4), random.Between(10, 30)),
                random.Chance(0.55) ? Rgb(0x2A221C, 0.25) : Rgb(0xF4D7AE, 0.25));
  }
  for (int kind = 0; kind < 3; ++kind) Tuft(canvas, kind, 129 + kind * 128, 661, random);
  return canvas;
}

}  // namespace sample
