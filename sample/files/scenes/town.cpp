/*
 * Paints the left bank: three rows of houses stepping down to the river, a tower, the quay, and
 * lanterns, people and barrels on it. PaintRow lays out its houses and hands them to PaintHouse,
 * which paints front, gable, roof and chimney over one another. Nearly all of it is flat pieces
 * given to Scene::Cut in vale units. No depths are compared, so the order of calls alone decides
 * what hides what, and Daylight's Lamps decides which windows glow.
 */
#include <algorithm>
#include <vector>

#include "sample/files/scenes/scene.h"

namespace sample {
namespace {

constexpr double QuayEdge = -16, QuayTop = 2.2, FarEnd = 190;
constexpr Colour Beam = Rgb(0x7B4E33), Stone = Rgb(0xA89E8E), Paving = Rgb(0xC4AE92),
                 Glass = Rgb(0x4C5E6B), LampLight = Rgb(0xFFCF73);
constexpr Colour Plasters[] = {Rgb(0xF3E6C9), Rgb(0xEAD6B4), Rgb(0xE9DCC8)};
constexpr Colour Roofs[] = {Rgb(0xD99A45), Rgb(0xC85C3A), Rgb(0xC85C3A),
                            Rgb(0x5B7F98), Rgb(0xC85C3A), Rgb(0x7E9A5E)};
constexpr Colour Awnings[] = {Rgb(0x3F6186), Rgb(0xE7A93A), Rgb(0xB5482F), Rgb(0x7E9448)};

// Front is the x of the wall towards the river, and the house reaches back from it to Front -
// Depth. Near is its smallest z, where the gable stands, and Length runs away from us. Seed also
// picks plaster, door and cloth by remainder, so it must not be negative.
struct House {
  double Front, Ground;  // where its wall stands, and how high
  double Near, Length, Wall, Roof, Depth;
  Colour Tiles;
  int Seed;
};

// A rectangle on the wall that looks at the river; `along` and `up` in units from its near foot.
void OnFront(Scene& scene, const House& house, double along, double up, double length,
             double height, Colour paper, double sun, double out = 0.02, double rim = 0) {
  // `out` moves the piece off the wall towards the river. It shifts where a detail appears but
  // does not decide what covers what; that is up to the order of calls.
  const double x = house.Front + out, z = house.Near + along, y = house.Ground + up;
  scene.Cut({{x, y, z}, {x, y, z + length}, {x, y + height, z + length}, {x, y + height, z}}, paper,
            sun, rim);
}

// Light, where somebody is at home.
void PaintWindow(Scene& scene, const House& house, double along, double up, Random& random) {
  // Even with Lamps at 1 only about six windows in ten are lit.
  const bool lit = random.Chance(scene.Light().Lamps * 0.6);
  // The frame is 0.15 larger than the glass on every side, so a border of it remains once the
  // glass is painted.
  OnFront(scene, house, along - 0.15, up - 0.15, 1.3, 1.7, Beam, 0.7);
  OnFront(scene, house, along, up, 1, 1.4, Glass, 0.5, 0.03);
  if (lit) {
    const double x = house.Front + 0.04, z = house.Near + along, y = house.Ground + up;
    // Filled directly and not through Cut, so neither shade nor haze dims the light.
    const Point corners[] = {scene.At({x, y, z}), scene.At({x, y, z + 1}),
                             scene.At({x, y + 1.4, z + 1}), scene.At({x, y + 1.4, z})};
    scene.Paper().Fill(Outline::Polygon(corners), LampLight);
  }
  // The bar is 0.14 wide and starts at 0.43, which centres it on a pane 1 wide.
  OnFront(scene, house, along + 0.43, up, 0.14, 1.4, Beam, 0.7, 0.05);
  // The 4 is the number of Awnings and has to change with it. One draw serves both shutters, so
  // they match.
  const Colour shutter = Awnings[random.Below(4)];
  OnFront(scene, house, along - 0.62, up - 0.05, 0.45, 1.5, shutter, 0.8, 0.06);
  OnFront(scene, house, along + 1.17, up - 0.05, 0.45, 1.5, shutter, 0.8, 0.06);
}

void PaintFront(Scene& scene, const House& house, Random& random) {
  const Colour plaster = Plasters[house.Seed % 3];
  OnFront(scene, house, 0, 0, house.Length, house.Wall, plaster, 0.92, 0);
  OnFront(scene, house, 0, house.Wall * 0.86, house.Length, house.Wall * 0.14, Rgb(0xB08E6C), 0.4);
  OnFront(scene, house, 0, 0, house.Length, 0.9, Stone, 0.7, 0.05, 0.05);
  // A length of 10.5 gives 3 bays and one of 15 gives 4. The minimum of 2 keeps short houses from
  // having none, which would divide by zero below.
  const int bays = std::max(2, static_cast<int>(house.Length / 3.2));
  const double bay = house.Length / bays;
  const double floor = house.Wall * 0.48;
  // One post more than there are bays. The last is pulled in by its own width, 0.35, to end flush
  // with the corner.
  for (int i = 0; i <= bays; ++i)
    OnFront(scene, house, std::min(i * bay, house.Length - 0.35), 0.9, 0.35, house.Wall - 0.9, Beam,
            0.85, 0.06);
  OnFront(scene, house, 0, floor, house.Length, 0.36, Beam, 0.85, 0.07);
  OnFront(scene, house, 0, house.Wall - 0.4, house.Length, 0.4, Beam, 0.6, 0.07);
  // The one bay whose lower window gives way to a door.
  const int door = random.Below(bays);
  for (int i = 0; i < bays; ++i) {
    // Left side of a window 1 wide, centred in its bay.
    const double middle = (i + 0.5) * bay - 0.5;
    PaintWindow(scene, house, middle, floor + 0.95, random);
    if (i == door) {
      OnFront(scene, house, middle - 0.35, 0, 1.7, 2.7, Beam, 0.7, 0.06);
      OnFront(scene, house, middle - 0.15, 0, 1.3, 2.45, Awnings[house.Seed % 4], 0.6, 0.08);
    } else {
      PaintWindow(scene, house, middle, 1.35, random);
    }
  }
  // Every third seed gets a cloth.
  if (house.Seed % 3 != 0) return;
  // A cloth over the door, its lowest part linen.
  const double z = house.Near + door * bay, x = house.Front, y = house.Ground + floor - 0.1;
  // Seeds 3, 6, 9 and 12 take colours 1, 2, 3 and 0.
  const Colour cloth = Awnings[(house.Seed / 3) % 4];
  scene.Cut({{x, y, z}, {x, y, z + bay}, {x + 2.3, y - 1, z + bay}, {x + 2.3, y - 1, z}}, cloth,
            0.9, 0.04);
  scene.Cut({{x + 2.3, y - 1, z},
             {x + 2.3, y - 1, z + bay},
             {x + 2.4, y - 1.3, z + bay},
             {x + 2.4, y - 1.3, z}},
            Rgb(0xF4E9CF), 0.9);
}

void PaintGable(Scene& scene, const House& house) {
  const double z = house.Near, left = house.Front - house.Depth, right = house.Front;
  const double foot = house.Ground, eaves = foot + house.Wall, middle = (left + right) / 2;
  const Colour plaster = Plasters[house.Seed % 3];
  scene.Cut({{left, foot, z},
             {right, foot, z},
             {right, eaves, z},
             {middle, eaves + house.Roof, z},
             {left, eaves, z}},
            plaster, 0.12);
  // `thick` is added upwards, so y0 and y1 are the lower edge.
  const auto beam = [&](double x0, double y0, double x1, double y1, double thick) {
    scene.Cut({{x0, y0, z}, {x1, y1, z}, {x1, y1 + thick, z}, {x0, y0 + thick, z}}, Beam, 0.15);
  };
  scene.Cut({{left, foot, z}, {right, foot, z}, {right, foot + 0.9, z}, {left, foot + 0.9, z}},
            Stone, 0.15);
  // Same height and thickness as the beam in PaintFront, so the two meet at the corner; change
  // 0.48 in both places.
  beam(left, foot + house.Wall * 0.48, right, foot + house.Wall * 0.48, 0.36);
  beam(left, eaves - 0.2, right, eaves - 0.2, 0.4);
  // With a depth of 10 the last post ends at 9.96, just inside the corner.
  for (const double share : {0.0, 0.33, 0.63, 0.96}) {
    const double x = left + share * house.Depth;
    scene.Cut({{x, foot + 0.9, z}, {x + 0.36, foot + 0.9, z}, {x + 0.36, eaves, z}, {x, eaves, z}},
              Beam, 0.15);
  }
  // Centred under the ridge. Unlike the windows on the front, all gable windows switch together,
  // once Lamps passes 0.3.
  const double x = middle - 0.6, y = eaves + house.Roof * 0.18;
  scene.Cut({{x, y, z}, {x + 1.2, y, z}, {x + 1.2, y + 1.5, z}, {x, y + 1.5, z}},
            scene.Light().Lamps > 0.3 ? LampLight : Glass, 0.9);
}

// Nine rows of tiles, each with its pale lower edge, kicked out at the eaves.
void PaintRoof(Scene& scene, const House& house, Random& random) {
  constexpr int Rows = 9;
  const double eaves = house.Ground + house.Wall, over = 0.7;
  // A place on the river slope, with `share` 0 at the eaves and 1 at the ridge. Below 0.16 the
  // kick pushes it out and up, by 0.35 and 0.18 at the very edge. At 1 it comes to half the depth
  // and the full roof height, exactly the tip of the gable.
  const auto on = [&](double share, double z) {
    const double kick = share < 0.16 ? (0.16 - share) * 2.2 : 0;
    return Spot{house.Front + 0.9 + kick - share * (house.Depth / 2 + 0.9),
                eaves - 0.5 + kick * 0.5 + share * (house.Roof + 0.5), z};
  };
  const double from = house.Near - over, to = house.Near + house.Length + over;
  // A whole sheet beneath the tiles, so that nothing behind the roof shows between them.
  scene.Cut({on(0, from), on(0, to), on(1, to), on(1, from)}, house.Tiles, 0.8, 0.16);
  for (int row = Rows - 1; row >= 0; --row) {
    const double low = static_cast<double>(row) / Rows, high = (row + 1.0) / Rows;
    for (double z = from; z < to;) {
      // The limit cuts the last tile off at the verge and also ends the loop.
      const double next = std::min(z + random.Between(0.7, 1.4), to);
      const Colour tile = Mix(house.Tiles, random.Chance(0.5) ? Rgb(0x4A2A20) : Rgb(0xFFE2B0),
                              random.Between(0, 0.2));
      // Higher rows get more sun: 0.72 at the eaves, 0.94 in the top row.
      scene.Cut({on(low, z), on(low, next), on(high, next), on(high, z)}, tile, 0.72 + 0.25 * low);
      z = next;
    }
    const double edge = low + 0.012;
    scene.Cut({on(low, from), on(low, to), on(edge, to), on(edge, from)}, Rgb(0xFFE9C8), 0.8);
    scene.Cut({on(low - 0.022, from), on(low - 0.022, to), on(low, to), on(low, from)},
              Mix(house.Tiles, Rgb(0x2A1814), 0.6), 0.5);
  }
  // The verge that we see from the side.
  const double thick = 0.32;
  const Spot foot = on(0, from), ridge = on(1, from);
  scene.Cut({foot, ridge, {ridge.X, ridge.Y - thick, ridge.Z}, {foot.X, foot.Y - thick, foot.Z}},
            Rgb(0xE8C9A0), 0.5);
  // Foot of the far slope. That slope is turned away from us, so only its verge is painted.
  const Spot back{house.Front - house.Depth - 0.9, eaves - 0.5, from};
  scene.Cut({ridge, back, {back.X, back.Y - thick, from}, {ridge.X, ridge.Y - thick, from}},
            Rgb(0xC8A684), 0.3);
}

void PaintChimney(Scene& scene, const House& house) {
  // On the river slope, a little in front of the ridge. The foot starts below the roof surface
  // there, so no gap opens under the stone, and the top stands 1.5 above the ridge.
  const double x = house.Front - house.Depth * 0.36, z = house.Near + house.Length * 0.7;
  const double foot = house.Ground + house.Wall + house.Roof * 0.55;
  const double top = house.Ground + house.Wall + house.Roof + 1.5;
  scene.Cut({{x, foot, z}, {x, foot, z + 1.2}, {x, top, z + 1.2}, {x, top, z}}, Stone, 0.8);
  scene.Cut({{x - 1.2, foot, z}, {x, foot, z}, {x, top, z}, {x - 1.2, top, z}}, Stone, 0.15);
  scene.Cut({{x - 1.4, top, z - 0.1},
             {x + 0.2, top, z - 0.1},
             {x + 0.2, top + 0.4, z - 0.1},
             {x - 1.4, top + 0.4, z - 0.1}},
            Rgb(0xD8CCB8), 0.5);
}

void PaintHouse(Scene& scene, const House& house) {
  // Front and roof draw from the same Random in turn, so one draw more or less in PaintFront
  // changes the tiles as well.
  Random random(house.Seed * 77 + 5);
  PaintFront(scene, house, random);
  PaintGable(scene, house);
  PaintRoof(scene, house, random);
  if (house.Seed % 2 == 0) PaintChimney(scene, house);
}

// Houses along the river from the far end to the near one.
void PaintRow(Scene& scene, double front, double ground, double nearest, int seed) {
  Random random(seed);
  std::vector<House> houses;
  // Laid out from near to far, since each house starts where the last one and a gap end. FarEnd
  // limits where a house starts, so the last may reach beyond it.
  for (double z = nearest; z < FarEnd;) {
    const double length = random.Between(10.5, 15);
    // Values in braces are evaluated from left to right, so the draws keep a fixed order. The
    // count of houses so far picks the roof colour and makes each seed in the row different.
    houses.push_back({front + random.Between(-0.8, 0.8), ground, z, length,
                      random.Between(6.4, 8.6), random.Between(5.6, 7.4), 10,
                      Roofs[houses.size() % 6], seed + static_cast<int>(houses.size())});
    z += length + random.Between(0.6, 2.4);
  }
  // Painted backwards, so that nearer houses cover the farther ones.
  for (auto house = houses.rbegin(); house != houses.rend(); ++house) PaintHouse(scene, *house);
}

void PaintTower(Scene& scene, double x, double z, double ground, double height) {
  const double half = 2.6, roof = 8;
  const double top = ground + height;
  // The side towards the river is bright; the one towards us, painted next, is dark.
  scene.Cut({{x + half, ground, z},
             {x + half, ground, z + 5},
             {x + half, top, z + 5},
             {x + half, top, z}},
            Stone, 0.8);
  scene.Cut({{x - half, ground, z}, {x + half, ground, z}, {x + half, top, z}, {x - half, top, z}},
            Stone, 0.12, 0.05);
  scene.Cut({{x - half - 0.6, top, z},
             {x + half + 0.6, top, z},
             {x + half + 0.6, top + 3, z},
             {x - half - 0.6, top + 3, z}},
            Beam, 0.35, 0.05);
  // Three openings 0.8 wide, from -1.9 to 1.9, evenly set about the middle.
  for (const double shift : {-1.9, -0.4, 1.1})
    scene.Cut({{x + shift, top + 0.8, z},
               {x + shift + 0.8, top + 0.8, z},
               {x + shift + 0.8, top + 2.2, z},
               {x + shift, top + 2.2, z}},
              scene.Light().Lamps > 0.3 ? LampLight : Glass, 0.7);
  const double eaves = half + 1.7;
  // Two triangles share the tip and meet at 0.3 of the eaves right of the middle. The wide dark
  // one and the narrow bright one make the spire look turned.
  scene.Cut({{x - eaves, top + 2.6, z}, {x + eaves * 0.3, top + 2.6, z}, {x, top + 3 + roof, z}},
            Rgb(0x7A4238), 0.15, 0.08);
  scene.Cut({{x + eaves * 0.3, top + 2.6, z}, {x + eaves, top + 2.6, z}, {x, top + 3 + roof, z}},
            Rgb(0xA85A44), 0.9);
}

void PaintQuay(Scene& scene) {
  constexpr double Street = -30, Nearest = 8.6;
  scene.Cut({{Street, QuayTop, Nearest},
             {QuayEdge, QuayTop, Nearest},
             {QuayEdge, QuayTop, FarEnd},
             {Street, QuayTop, FarEnd}},
            Paving, 0.62);
  Random random(9);
  // Each row starts at 0.955 of the distance of the one before, so rows get shallower towards us.
  // The row at 100 covers 100 to 104.2 and the one behind begins at 104.7; the base paving shows
  // between as a joint.
  for (double z = FarEnd; z > Nearest; z *= 0.955)
    for (double x = Street; x < QuayEdge - 0.2;) {
      // The last stone is cut at the edge. Since the loop stops 0.2 short of it, no thinner sliver
      // is laid.
      const double next = std::min(x + random.Between(0.8, 1.5), QuayEdge);
      const double depth = z * 0.045;
      scene.Cut(
          {{x, QuayTop, z},
           {next - 0.06, QuayTop, z},
           {next - 0.06, QuayTop, z + depth * 0.94},
           {x, QuayTop, z + depth * 0.94}},
          Mix(Paving, random.Chance(0.5) ? Rgb(0x8A745E) : Rgb(0xF0E2C6), random.Between(0, 0.22)),
          0.66);
      x = next;
    }
  // The wall down to the water, four courses of stone.
  scene.Cut({{QuayEdge, 0, Nearest},
             {QuayEdge, 0, FarEnd},
             {QuayEdge, QuayTop, FarEnd},
             {QuayEdge, QuayTop, Nearest}},
            Rgb(0x6A6058), 0.5);
  for (double z = FarEnd; z > Nearest;) {
    // Blocks are 6 percent of their distance long but at least 1.2, a floor that takes over nearer
    // than z = 20. The outer limit stops the last one at Nearest and so ends the loop.
    const double next = std::max(z - std::max(z * 0.06, 1.2), Nearest);
    for (int course = 0; course < 4; ++course) {
      // A course is 0.55 high and its stones 0.5, so the dark wall behind shows through as mortar.
      const double low = course * QuayTop / 4, high = low + QuayTop / 4;
      // Odd courses move by half a block, so upright joints do not line up.
      const double shift = course % 2 * 0.5 * (z - next);
      scene.Cut({{QuayEdge, low, next + shift},
                 {QuayEdge, low, z + shift},
                 {QuayEdge, high - 0.05, z + shift},
                 {QuayEdge, high - 0.05, next + shift}},
                Mix(Stone, Rgb(0x6A6058), random.Between(0.05, 0.4)), 0.75);
    }
    z = next;
  }
  // The coping comes last, to cover the line where wall and paving meet.
  scene.Cut({{QuayEdge, QuayTop - 0.1, Nearest},
             {QuayEdge, QuayTop - 0.1, FarEnd},
             {QuayEdge, QuayTop + 0.14, FarEnd},
             {QuayEdge, QuayTop + 0.14, Nearest}},
            Rgb(0xF4E6CC), 0.9);
}

void PaintLantern(Scene& scene, double z) {
  const double x = QuayEdge - 1.6, foot = QuayTop, top = foot + 4.6;
  scene.Cut({{x - 0.1, foot, z}, {x + 0.1, foot, z}, {x + 0.1, top, z}, {x - 0.1, top, z}},
            Rgb(0x3A2A22), 0.3);
  const Point light = scene.At({x, top + 0.5, z});
  const double size = scene.Size(z);
  // A quarter of the glow remains when Lamps is 0. It scales the ten discs, which overlap most in
  // the middle, and the colour of the lamp itself.
  const double glow = 0.25 + 0.75 * scene.Light().Lamps;
  for (int ring = 10; ring > 0; --ring)
    scene.Paper().Fill(Outline::Disc(light.X, light.Y, size * 0.26 * ring),
                       Rgb(0xFFC860, 0.03 * glow));
  // Filled directly, so distance does not dim the lamp as it does the post.
  scene.Paper().Fill(Outline::Box(light.X - 0.42 * size, light.Y - 0.5 * size, 0.84 * size, size),
                     Mix(Rgb(0xE0B888), Rgb(0xFFE09A), glow));
  scene.Cut({{x - 0.6, top + 1, z}, {x + 0.6, top + 1, z}, {x, top + 1.6, z}}, Rgb(0x3A2A22), 0.3);
}

void PaintPerson(Scene& scene, double x, double z, Colour cloak, Colour hair) {
  const double foot = QuayTop;
  scene.Cut({{x - 0.34, foot, z},
             {x + 0.34, foot, z},
             {x + 0.3, foot + 0.5, z},
             {x - 0.3, foot + 0.5, z}},
            Rgb(0x4A3426), 0.3);
  scene.Cut({{x - 0.62, foot + 0.4, z},
             {x + 0.62, foot + 0.4, z},
             {x + 0.32, foot + 2.3, z},
             {x - 0.32, foot + 2.3, z}},
            cloak, 0.55, 0.05);
  // The right half once more in stronger light, which reads as a fold down the middle.
  scene.Cut({{x, foot + 0.4, z},
             {x + 0.62, foot + 0.4, z},
             {x + 0.32, foot + 2.3, z},
             {x, foot + 2.3, z}},
            cloak, 0.95);
  // With a radius of 0.36 the head ends at 2.3, right on the shoulders.
  const Point head = scene.At({x, foot + 2.66, z});
  scene.Paper().Fill(Outline::Disc(head.X, head.Y, scene.Size(z) * 0.36), scene.Lit(hair, 0.6, z));
}

void PaintBarrel(Scene& scene, double x, double z, double size) {
  const double foot = QuayTop;
  // `wide` is half the width at the belly; top and bottom narrow to 0.8 of it.
  const double wide = 0.7 * size, tall = 1.7 * size;
  scene.Cut({{x - wide * 0.8, foot, z},
             {x + wide * 0.8, foot, z},
             {x + wide, foot + tall / 2, z},
             {x + wide * 0.8, foot + tall, z},
             {x - wide * 0.8, foot + tall, z},
             {x - wide, foot + tall / 2, z}},
            Rgb(0x8A5A3C), 0.45, 0.04);
  // Hoops are a little wider than the staves at their height, so their ends stick out.
  for (const double share : {0.22, 0.72})
    scene.Cut({{x - wide * 0.94, foot + tall * share, z},
               {x + wide * 0.94, foot + tall * share, z},
               {x + wide * 0.94, foot + tall * (share + 0.09), z},
               {x - wide * 0.94, foot + tall * (share + 0.09), z}},
              Rgb(0x4A3A32), 0.4);
}

}  // namespace

// From the hill down to the river. The quay has to come before the front row, whose walls at about
// -28 stand on paving that starts at -30.
void PaintTown(Scene& scene) {
  PaintRow(scene, -62, 17, 62, 41);
  PaintTower(scene, -59, 88, 12, 24);
  PaintRow(scene, -44, 9, 46, 21);
  PaintQuay(scene);
  PaintRow(scene, -28, QuayTop, 25, 3);
  // Six lanterns, from 142 down to about 27.5, with gaps that shrink towards us.
  for (double z = 142; z > 24; z *= 0.72) PaintLantern(scene, z);
  PaintPerson(scene, -21.6, 38, Rgb(0x92607A), Rgb(0x3A2A22));
  PaintPerson(scene, -20.4, 39, Rgb(0x4F7DA8), Rgb(0x9A5A34));
  PaintBarrel(scene, -22.6, 30, 1);
  PaintBarrel(scene, -21, 30.6, 0.85);
}

}  // namespace sample
