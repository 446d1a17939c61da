/*
 * Paints the land outside the town: torn hills with their woods, the bridge, and the right bank
 * with its trees. Hills are laid out directly in picture points and use a depth for their colour
 * alone, while firs, trees, bridge and meadow are placed through Scene::At. Nothing here compares
 * depths, so what is painted later covers what came before, and the loops and tables run from far
 * to near for that reason.
 */
#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "sample/files/scenes/scene.h"

namespace sample {
namespace {

constexpr double ShoreLine = 17, ShoreTop = 0.5;
constexpr Colour Meadow = Rgb(0x9AA558), Dry = Rgb(0xC0AC62), Bark = Rgb(0x6B4A34);
constexpr Colour FirDark = Rgb(0x2F5A4C), FirLight = Rgb(0x4A7A5C);

// A hill torn from one sheet: its ridge falls from `from` to `to`, both on the picture.
void PaintHill(Scene& scene, Point from, Point to, double bulge, double ragged, Colour paper,
               double sun, double z, int seed) {
  std::vector<Point> ridge;
  for (double t = 0; t <= 1.0001; t += 0.006) {
    // The bulge is 0 at both ends and full half way. The raggedness shrinks towards `to`, so a
    // hill flattens out near the river: a `ragged` of 90 counts as 27 at t = 1.
    const double wave = Clouds(t * 4 + seed, seed * 3.3, 4) - 0.5;
    ridge.push_back({std::lerp(from.X, to.X, t), std::lerp(from.Y, to.Y, t) -
                                                     bulge * std::sin(std::numbers::pi * t) +
                                                     wave * ragged * (1 - t * 0.7)});
  }
  // `top` leaves the waves out, so it only approximates the highest point; it serves the colour
  // gradient and the scatter of scraps, not the outline.
  const double top = std::min(from.Y, to.Y) - bulge, foot = 560;
  ridge.push_back({to.X, foot});
  ridge.push_back({from.X, foot});
  const Outline hill = Outline::Polygon(ridge);
  Canvas& canvas = scene.Paper();
  const Colour lit = scene.Lit(paper, sun, z);
  // The same outline 3 pixels higher goes first; the hill then covers all of it but a pale line
  // along the ridge.
  canvas.Moved(0, -3, [&] { canvas.Fill(hill, scene.Lit(Rgb(0xFFF0D0), sun, z)); });
  canvas.Fill(hill, Paint(lit, Mix(lit, scene.Light().Haze, 0.35), top, foot));
  canvas.Inside(hill, [&] {  // scraps of other greens
    Random random(seed);
    for (int i = 0; i < 260; ++i) {
      const double x = std::lerp(from.X, to.X, random.Next()), y = random.Between(top, foot);
      const double wide = random.Between(14, 60);
      const Colour ink =
          random.Chance(0.5) ? Fade(scene.Lit(Rgb(0xFFF0C0), 0.9, z), 0.09) : Rgb(0x2A2418, 0.07);
      canvas.Fill(Outline::Oval(x, y, wide, wide * 0.16), ink);
    }
  });
}

}  // namespace

// Trunk first, then four skirts from the lowest up, so that each skirt hides the tip of the one
// below. Skirt 0 spans 0.14 to 0.52 of the height and skirt 1 spans 0.34 to 0.72, an overlap of
// 0.18.
void PaintFir(Scene& scene, Spot foot, double height, int seed) {
  Random random(seed);
  const double z = foot.Z, trunk = height * 0.03;
  scene.Cut({{foot.X - trunk, foot.Y, z},
             {foot.X + trunk, foot.Y, z},
             {foot.X + trunk, foot.Y + height * 0.3, z},
             {foot.X - trunk, foot.Y + height * 0.3, z}},
            Bark, 0.3);
  constexpr int Skirts = 4, Teeth = 7;
  for (int skirt = 0; skirt < Skirts; ++skirt) {
    const double low = foot.Y + height * (0.14 + 0.2 * skirt);
    // Without the limit the last skirt would end at 1.12 and the fir would outgrow `height`.
    const double top = foot.Y + height * std::min(0.52 + 0.2 * skirt, 1.0);
    const double wide = height * (0.23 - 0.042 * skirt);
    // Both outlines begin at the tip of the skirt; `bright` copies it from `whole`, which
    // therefore has to be declared first.
    std::vector<Point> whole{scene.At({foot.X, top, z})}, bright{whole.front()};
    for (int tooth = 0; tooth <= 2 * Teeth; ++tooth) {
      // Fifteen points from -1 to 1. The odd ones are raised to form the notches, and the hem sags
      // by 0.03 of the height in the middle.
      const double t = tooth / (2.0 * Teeth) * 2 - 1;
      const double dip = tooth % 2 ? height * 0.045 : 0;
      const Point point = scene.At({foot.X + t * wide * random.Between(0.92, 1.08),
                                    low + dip - height * 0.03 * (1 - t * t), z});
      whole.push_back(point);
      // Collects the hem from the middle, tooth 7 at t = 0, to the right end. The -0.05 only
      // allows for rounding, since tooth 6 is already at -0.14. The lit half is thus on the right
      // wherever the sun stands.
      if (t >= -0.05) bright.push_back(point);
    }
    Canvas& paper = scene.Paper();
    const Outline shape = Outline::Polygon(whole);
    paper.Stroke(shape, scene.Lit(Rgb(0xB8C8A0), 0.7, z), scene.Size(z) * height * 0.008);
    paper.Fill(shape, scene.Lit(FirDark, 0.2, z));
    paper.Fill(Outline::Polygon(bright), scene.Lit(FirLight, 0.85, z));
  }
}

// A core and scraps of leaves on it, dark below and light above.
void PaintTree(Scene& scene, Spot foot, double height, Colour leaves, int seed) {
  Random random(seed);
  // `unit` is the height of the tree in pixels, 90 for a height of 10 at z = 100. The crown is
  // built from it in picture points; only its middle goes through At.
  const double z = foot.Z, unit = scene.Size(z) * height, trunk = height * 0.045;
  // The trunk ends at half the height, well inside the core, which reaches down to about 0.32.
  scene.Cut({{foot.X - trunk, foot.Y, z},
             {foot.X + trunk, foot.Y, z},
             {foot.X + trunk * 0.6, foot.Y + height * 0.5, z},
             {foot.X - trunk * 0.6, foot.Y + height * 0.5, z}},
            Bark, 0.35);
  Canvas& paper = scene.Paper();
  const Point middle = scene.At({foot.X, foot.Y + height * 0.64, z});
  paper.Fill(Outline::Oval(middle.X, middle.Y, unit * 0.31, unit * 0.32),
             scene.Lit(Mix(leaves, Rgb(0x1E2A20), 0.45), 0.2, z));
  constexpr int Scraps = 90;
  for (int i = 0; i < Scraps; ++i) {
    // Picture y grows downwards, so a lift of 1 is the bottom of the crown and the last scrap, at
    // -0.98, is near the top. Upper scraps therefore overlap lower ones.
    const double lift = 1 - 2.0 * i / Scraps;  // from below upwards
    const double around = random.Between(0, 2 * std::numbers::pi);
    const double reach = std::sqrt(random.Next());
    // Narrows the crown to about half its width at top and bottom. The term under the root runs
    // from 0.25 to 1.05 and so cannot turn negative.
    const double x =
        middle.X + std::cos(around) * reach * unit * 0.31 * std::sqrt(1.05 - lift * lift * 0.8);
    const double y = middle.Y + lift * unit * 0.31 + std::sin(around) * unit * 0.04;
    const double size = unit * random.Between(0.05, 0.095);
    std::vector<Point> scrap;
    const double turn = random.Between(0, 6);
    for (int corner = 0; corner < 6; ++corner) {
      const double angle = turn + corner * std::numbers::pi / 3,
                   out = size * random.Between(0.7, 1.15);
      scrap.push_back({x + std::cos(angle) * out, y + std::sin(angle) * out * 0.8});
    }
    // Light grows upwards and to the right: on the middle axis the lowest scrap gets 0.1 and the
    // highest about 0.89. The clamp catches scraps far out to the side.
    const double sun = std::clamp(0.5 - lift * 0.4 + (x - middle.X) / unit * 0.9, 0.0, 1.0);
    const Outline shape = Outline::Polygon(scrap);
    paper.Moved(-size * 0.07, -size * 0.13,
                [&] { paper.Fill(shape, scene.Lit(Mix(leaves, Rgb(0xFFF6D0), 0.5), sun, z)); });
    paper.Fill(shape, scene.Lit(Mix(leaves, Rgb(0x2A3A20), random.Between(0, 0.25)), sun, z));
  }
}

// On each side the farther hill comes first. The right pair stays right of x = 1040 and the left
// pair left of 960, so the order between the sides does not matter.
void PaintHills(Scene& scene) {
  PaintHill(scene, {1920, 250}, {1090, 470}, 10, 70, Rgb(0xC09A62), 0.75, 170, 5);
  PaintHill(scene, {1920, 372}, {1040, 474}, 14, 40, Rgb(0xA8A05A), 0.8, 110, 9);
  PaintHill(scene, {0, 130}, {960, 470}, 60, 90, Rgb(0x9C9468), 0.35, 150, 14);
  PaintHill(scene, {0, 260}, {930, 474}, 50, 60, Rgb(0x8E9A58), 0.4, 105, 21);
  Random random(31);
  for (int i = 0; i < 34; ++i) {  // woods on both sides
    // Falls from 190 to 104.2, so the woods run from back to front and end just behind the bridge
    // at 104.
    const double z = 190 - i * 2.6;
    const bool right = i % 2 == 0;
    const double x = right ? random.Between(30, 160) : random.Between(-170, -74);
    // The ground climbs away from the river: on the right from 2 to 13.7, on the left from 14 to
    // about 33.
    const double ground = right ? 2 + (x - 30) * 0.09 : 14 + (-x - 74) * 0.2;
    PaintFir(scene, {x, ground, z}, random.Between(10, 17), i + 3);
  }
}

void PaintBridge(Scene& scene) {
  constexpr double Z = 104, Left = -17, Right = 18, Deck = 5.2;
  constexpr int Arches = 3;
  const Colour stone = Rgb(0xA89E8E);
  const double wide = (Right - Left) / Arches;
  // A parabola: 5.2 above the water at both ends, 6.8 in the middle, and a little under 5.2 where
  // the wall runs 3 units past the ends.
  const auto rise = [&](double x) {
    const double t = (x - Left) / (Right - Left) * 2 - 1;
    return Deck + 1.6 * (1 - t * t);
  };
  std::vector<Point> wall;
  for (double x = Left - 3; x <= Right + 3; x += 1) wall.push_back(scene.At({x, rise(x) + 1.1, Z}));
  wall.push_back(scene.At({Right + 3, 0, Z}));
  wall.push_back(scene.At({Left - 3, 0, Z}));
  Outline shape = Outline::Polygon(wall);
  for (int arch = 0; arch < Arches; ++arch) {
    std::vector<Point> hole;
    // Each bay is 35 / 3 = 11.67 wide and its hole 9.33, which leaves piers of 2.33 between them.
    // The holes join the outline of the wall, so the pale edge and the stone share the same
    // arches.
    const double middle = Left + (arch + 0.5) * wide, half = wide * 0.4;
    for (double angle = 0; angle <= std::numbers::pi + 0.01; angle += 0.2)
      hole.push_back(scene.At({middle + half * std::cos(angle), 4.4 * std::sin(angle), Z}));
    shape.Add(Outline::Polygon(hole));
  }
  Canvas& paper = scene.Paper();
  paper.Moved(0, -1.4, [&] { paper.Fill(shape, scene.Lit(Rgb(0xFFF0D8), 0.7, Z), true); });
  paper.Fill(shape, scene.Lit(stone, 0.3, Z), true);
}

void PaintMeadow(Scene& scene) {
  constexpr double Nearest = 7.4, Far = 200, Wide = 260;
  Canvas& paper = scene.Paper();
  // Outline of the bank, pushed `out` units towards the river and, if pushed at all, lowered
  // almost to the water. The bays depend on z alone, so all three outlines run parallel, and
  // painting them from widest to narrowest leaves a strip of foam and one of sand.
  const auto shore = [&](double out) {
    std::vector<Point> points;
    // Steps shrink with the distance, which keeps the edge fine near by without wasting points far
    // away.
    for (double z = Far; z > Nearest; z *= 0.985) {
      const double bay = 2.4 * (Noise(z * 0.09, 3) - 0.5) + 0.7 * (Noise(z * 0.6, 8) - 0.5);
      points.push_back(scene.At({ShoreLine + bay - out, ShoreTop * (out > 0 ? 0.1 : 1), z}));
    }
    // These two corners close the shape beyond the right edge of the picture; the far one is
    // raised so that the land climbs above the horizon there.
    points.push_back(scene.At({Wide, ShoreTop, Nearest}));
    points.push_back(scene.At({Wide, ShoreTop + 14, Far}));
    return Outline::Polygon(points);
  };
  paper.Fill(shore(0.55), Fade(scene.Lit(Rgb(0xFFF8E8), 0.9, 30), 0.75));  // foam
  paper.Fill(shore(0.28), scene.Lit(Rgb(0xB08A62), 0.6, 40));
  const Outline meadow = shore(0);
  paper.Fill(meadow, Paint(scene.Lit(Dry, 0.8, 130), scene.Lit(Meadow, 0.6, 14), 480, 960));
  paper.Inside(meadow, [&] {
    Random random(77);
    for (int i = 0; i < 2600; ++i) {  // scraps far away, blades near by
      // The power crowds the scraps near the eye: a draw of 0.5 gives z = 49, not 104.
      const double z = Nearest + (Far - Nearest) * std::pow(random.Next(), 2.2);
      // Sideways spread grows with z, as the view widens with it; otherwise most near scraps would
      // land outside the picture.
      const double x = ShoreLine + (Wide - ShoreLine) * std::pow(random.Next(), 2) * z / 120;
      const Point at = scene.At({x, ShoreTop, z});
      const double size = scene.Size(z);
      const Colour ink =
          random.Chance(0.55) ? Fade(scene.Lit(Rgb(0xFFF2BC), 0.9, z), 0.2) : Rgb(0x2E3418, 0.14);
      const double wide = size * random.Between(0.3, 1.1), tall = size * random.Between(0.1, 0.3);
      const Point scrap[] = {{at.X - wide, at.Y},
                             {at.X - wide * 0.2, at.Y - tall},
                             {at.X + wide, at.Y - tall * 0.2},
                             {at.X + wide * 0.3, at.Y + tall * 0.4}};
      paper.Fill(Outline::Polygon(scrap), ink);
    }
  });
  struct Growth {
    double X, Z, Height;
    std::uint32_t Leaves;  // 0: a fir
  };
  // Keep this in falling Z, since it is painted in order. Seeds count along with it, so an entry
  // put in the middle changes the seed of every tree after it.
  constexpr Growth Wood[] = {
      {30, 150, 13, 0x9EAE4E}, {52, 140, 15, 0},       {24, 128, 10, 0xA8B050}, {66, 122, 17, 0},
      {40, 112, 12, 0x8CA24C}, {84, 108, 16, 0},       {28, 98, 10, 0xB4B458},  {58, 92, 17, 0},
      {72, 86, 16, 0},         {36, 80, 11, 0x8CA24C}, {50, 72, 16, 0},         {62, 66, 15, 0},
      {42, 60, 14, 0},         {56, 54, 16, 0},        {34, 50, 9, 0xE09A3C},   {47, 44, 15, 0},
      {38, 38, 13, 0},         {31, 33, 10, 0xDE8A34}};
  int seed = 60;
  for (const Growth& growth : Wood) {
    const Spot foot{growth.X, ShoreTop + (growth.X - ShoreLine) * 0.02, growth.Z};
    const Point at = scene.At(foot);
    const double size = scene.Size(growth.Z) * growth.Height;
    paper.Fill(Outline::Oval(at.X - size * 0.12, at.Y, size * 0.3, size * 0.035),
               Rgb(0x1A1410, 0.28));
    if (growth.Leaves == 0)
      PaintFir(scene, foot, growth.Height, ++seed);
    else
      PaintTree(scene, foot, growth.Height, Rgb(growth.Leaves), ++seed);
  }
}

}  // namespace sample
