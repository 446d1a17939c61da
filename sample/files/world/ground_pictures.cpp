/*
 * Paints the square pictures that repeat over the ground, one for each kind of soil. Cover
 * scatters layers of scraps and blades over a plain base, while Paving lays rows of stones. Both
 * fill two canvases, one of colours and one of grey heights, and Join folds the heights into the
 * alpha. Shapes go through FillAround, so that opposite edges meet when the picture is laid next
 * to itself. Each picture has a Random with a fixed seed, so a draw added or moved changes what is
 * drawn after it.
 */
#include "sample/files/world/ground_pictures.h"

#include <cmath>
#include <numbers>

#include "sample/files/world/scrap.h"

namespace sample {
namespace {

constexpr int Side = 256;
constexpr double Turn = 2 * std::numbers::pi;

// One layer of a cover. The lists below fill the members by position, so their order counts. Flat
// and Corners matter to Scraps only.
struct Flecks {
  enum Shape { Scraps, Blades } Form = Scraps;
  int Count = 0;
  double Small = 0, Large = 0;
  Colour From, To;
  double Alpha = 1;
  double Rise = 0;  // above the ground around them
  double Flat = 1;  // height to width
  int Corners = 7;
  double Edge = 0;  // of a pale rim
};

Outline Blade(Random& random, Point at, double length) {
  const double lean = random.Between(-1.1, 1.1), wide = length * 0.16;
  // Along runs up the blade, across at right angles to it. With no lean and a length of 10 the
  // foot reaches 1.6 to either side, and the tip lies 10 towards lesser y.
  const Point along{std::sin(lean), -std::cos(lean)}, across{std::cos(lean), std::sin(lean)};
  const auto point = [&](double x, double y) {
    return Point{at.X + across.X * x + along.X * y, at.Y + across.Y * x + along.Y * y};
  };
  const Point points[] = {point(-wide, 0), point(-wide * 0.6, length * 0.6),
                          point(wide * 0.5, length), point(wide, length * 0.5), point(wide, 0)};
  return Outline::Polygon(points);
}

// The same shape beyond each border that it may cross.
void FillAround(Canvas& canvas, const Outline& shape, Point at, double reach, const Paint& paint) {
  // A shape at x = 3 with a reach of 10 is filled at 3 and again at 259, since 259 < 256 + 10; the
  // copy at -253 is left out.
  for (const double x : {-Side, 0, Side})
    for (const double y : {-Side, 0, Side})
      if (at.X + x > -reach && at.X + x < Side + reach && at.Y + y > -reach &&
          at.Y + y < Side + reach)
        canvas.Fill(shape.Moved(x, y), paint);
}

// The brightness of the second becomes the alpha of the first.
Canvas Join(Canvas colours, const Canvas& heights) {
  // Colours come out multiplied by their alpha, as Cairo keeps them: 200 at a height of 119
  // becomes 93. The pointers run straight on from row to row, which needs rows without padding.
  std::uint8_t* pixel = colours.Pixels();
  const std::uint8_t* height = heights.Pixels();
  for (int i = 0; i < Side * Side; ++i, pixel += 4, height += 4) {
    for (int part = 0; part < 3; ++part)
      pixel[part] = static_cast<std::uint8_t>(pixel[part] * height[0] / 255);
    pixel[3] = height[0];
  }
  return colours;
}

Painting Cover(std::string name, std::uint32_t seed, Colour base, std::vector<Flecks> layers) {
  Random random(seed);
  Canvas colours(Side, Side, 1), heights(Side, Side, 1);
  colours.Fill(Outline::Box(0, 0, Side, Side), base);
  // Bare ground starts at 119 of 255. A fleck that rises lays white over it, so 0.22 lifts 119 to
  // about 149, and the next one on top lifts that further.
  heights.Fill(Outline::Box(0, 0, Side, Side), Rgb(0x777777));
  for (const Flecks& layer : layers)
    for (int i = 0; i < layer.Count; ++i) {
      const Point at{random.Between(0, Side), random.Between(0, Side)};
      const double size = random.Between(layer.Small, layer.Large);
      const Outline shape = layer.Form == Flecks::Blades
                                ? Blade(random, at, size)
                                : Scrap(random, at, size, layer.Corners, layer.Flat);
      // Must cover the shape and its rim, which is moved by 1.3, or a copy beyond the border goes
      // missing and a seam shows.
      const double reach = size * 1.3 + 2;
      if (layer.Edge > 0)
        FillAround(colours, shape.Moved(-0.7, -1.1), at, reach, Rgb(0xF4E7CB, layer.Edge));
      FillAround(colours, shape, at, reach,
                 Fade(Mix(layer.From, layer.To, random.Next()), layer.Alpha));
      if (layer.Rise > 0) FillAround(heights, shape, at, reach, Rgb(0xFFFFFF, layer.Rise));
    }
  return {"tile/" + name, Join(std::move(colours), heights), PictureCode::Blocks};
}

Painting Grass(std::string name, std::uint32_t seed, Colour base, Colour light, Colour dark) {
  using enum Flecks::Shape;
  return Cover(std::move(name), seed, base,
               {{Scraps, 46, 16, 38, dark, dark, 0.16},
                {Scraps, 40, 12, 30, light, light, 0.16},
                {Blades, 520, 5, 10, dark, dark, 0.30, 0.10},
                {Blades, 620, 5, 11, light, base, 0.42, 0.22},
                {Scraps, 26, 1.2, 2.2, Rgb(0xF1E7C4), Rgb(0xF1E7C4), 0.55, 0.3, 1, 5}});
}

Painting Paving() {
  // Odd rows are moved by half a stone, so Rows must be even, or two unmoved rows would meet where
  // the picture repeats.
  constexpr int Rows = 14, Stones = 10;
  Random random(31);
  Canvas colours(Side, Side, 1), heights(Side, Side, 1);
  colours.Fill(Outline::Box(0, 0, Side, Side), Rgb(0x8C7C66));
  heights.Fill(Outline::Box(0, 0, Side, Side), Rgb(0x555555));
  for (int row = 0; row < Rows; ++row)
    for (int stone = 0; stone < Stones; ++stone) {
      const double width = 1.0 * Side / Stones, height = 1.0 * Side / Rows;
      const Point at{(stone + 0.5 + row % 2 * 0.5) * width, (row + 0.5) * height};
      const double halfX = width * random.Between(0.43, 0.47),
                   halfY = height * random.Between(0.41, 0.46);
      std::vector<Point> corners;
      for (int i = 0; i < 8; ++i) {
        const double angle = i * Turn / 8 + 0.39, rough = random.Between(0.95, 1.05);
        // The power pushes an ellipse out towards a rectangle: 0.92, 0.38 becomes 0.96, 0.59. It
        // takes the bare size, since a negative number has no such power, and the sign is put back
        // after.
        const auto square = [&](double part) {
          return std::copysign(std::pow(std::abs(part), 0.55), part) * rough;
        };
        corners.push_back(
            {at.X + square(std::cos(angle)) * halfX, at.Y + square(std::sin(angle)) * halfY});
      }
      const Outline shape = Outline::Polygon(corners);
      // The stone covers the middle of both its shade and its light, which leaves a dark line on
      // one side and a pale one on the other.
      FillAround(colours, shape.Moved(0.5, 1.6), at, 30, Rgb(0x3C2E22, 0.45));
      FillAround(colours, shape.Moved(-0.6, -1), at, 30, Rgb(0xF5EAD0, 0.6));
      FillAround(colours, shape, at, 30, Mix(Rgb(0xB7A88F), Rgb(0x9E937F), random.Next()));
      FillAround(heights, shape, at, 30, Rgb(0xBBBBBB));
    }
  return {"tile/paving", Join(std::move(colours), heights), PictureCode::Blocks};
}

}  // namespace

Paintings GroundPictures() {
  using enum Flecks::Shape;
  Paintings all;
  // In the order of the numbers in Soil: meadow is 1, snow is 9.
  all.push_back(Grass("meadow", 11, Rgb(0x8C9A52), Rgb(0xA9B165), Rgb(0x6F8144)));
  all.push_back(Grass("meadow_light", 12, Rgb(0x939D55), Rgb(0xB4B56C), Rgb(0x748548)));
  all.push_back(Grass("meadow_warm", 13, Rgb(0xA39F58), Rgb(0xC4B874), Rgb(0x7F8548)));
  all.push_back(Grass("dry_grass", 14, Rgb(0xB3A266), Rgb(0xD0BC82), Rgb(0x8F8350)));
  all.push_back(Cover("path", 21, Rgb(0xC2A67C),
                      {{Scraps, 50, 12, 34, Rgb(0xAF9268), Rgb(0xAF9268), 0.25},
                       {Scraps, 40, 10, 26, Rgb(0xD6BD93), Rgb(0xD6BD93), 0.3},
                       {Scraps, 150, 2, 5, Rgb(0xDCC8A2), Rgb(0xB59B74), 0.8, 0.25, 1, 5, 0.35},
                       {Scraps, 120, 1, 3, Rgb(0x8F7452), Rgb(0x8F7452), 0.35, 0, 1, 5}}));
  // No layer here rises, so the alpha of sand is 119 all over.
  all.push_back(Cover("sand", 22, Rgb(0xDCC69A),
                      {{Scraps, 60, 14, 36, Rgb(0xCDB486), Rgb(0xCDB486), 0.28, 0, 0.5},
                       {Scraps, 50, 12, 28, Rgb(0xEAD9B4), Rgb(0xEAD9B4), 0.35, 0, 0.5},
                       {Scraps, 90, 1, 2.4, Rgb(0xA78F68), Rgb(0xA78F68), 0.4, 0, 1, 5},
                       {Scraps, 40, 1, 2.4, Rgb(0xFBF3DC), Rgb(0xFBF3DC), 0.6, 0, 1, 5}}));
  all.push_back(Cover("rock", 23, Rgb(0x8F877B),
                      {{Scraps, 60, 14, 40, Rgb(0x7B746B), Rgb(0x7B746B), 0.5, 0.1, 0.55, 6, 0.25},
                       {Scraps, 60, 8, 26, Rgb(0xA1998B), Rgb(0xA1998B), 0.5, 0.2, 0.55, 6, 0.3},
                       {Scraps, 80, 2, 6, Rgb(0x69625B), Rgb(0x69625B), 0.4, 0, 1, 5}}));
  all.push_back(Paving());
  all.push_back(Cover("snow", 25, Rgb(0xE4E8E6),
                      {{Scraps, 60, 16, 40, Rgb(0xCFD9DE), Rgb(0xCFD9DE), 0.4, 0, 0.6},
                       {Scraps, 60, 12, 32, Rgb(0xF8F7F0), Rgb(0xF8F7F0), 0.6, 0.1, 0.6}}));
  return all;
}

}  // namespace sample
