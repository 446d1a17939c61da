/*
 * Paints the one picture that built things share and packs it, with the picture of plants, into
 * files that materials refer to. The painters of whole parts work from the back forwards: ground,
 * then shadow, pale edge and face of each piece. TownPicture sets the parts where the header's
 * Patch functions cut them out, so a part moved here has to move there too. Chance comes from
 * generators with fixed seeds, and the draws within a part form one sequence, so an extra draw
 * changes what follows it.
 */
#include "sample/files/world/town_paint.h"

#include <algorithm>
#include <cmath>

#include "gamedata/formats/material_file.h"
#include "sample/files/icons/icon.h"
#include "sample/files/models/model_files.h"
#include "sample/files/paint/canvas.h"
#include "sample/files/paint/noise.h"
#include "sample/files/paint/picture_file.h"
#include "sample/files/world/plant_paint.h"
#include "sample/files/world/scrap.h"

namespace sample {
namespace {

constexpr Colour Cream = Rgb(0xFFF0D2), Dusk = Rgb(0x2A221C);

Outline Box(double x, double y, double width, double height) {
  return Outline::Box(x, y, width, height);
}

// Rows go downwards, each covering the lower edge of the one above, since its tiles start 3 pixels
// above their row line. A row begins up to 30 pixels left of the picture and runs past its right
// side, so no ground shows at the ends and the joints of different rows seldom line up.
void Roof(Canvas& canvas, Colour dye, std::uint32_t seed) {
  constexpr int Rows = 9;
  constexpr double Side = 256, High = Side / Rows;
  Random random(seed);
  const Colour dark = Mix(dye, Dusk, 0.45), light = Mix(dye, Rgb(0xFFE9C4), 0.3);
  canvas.Fill(Box(0, 0, Side, Side), Mix(dye, Dusk, 0.2));
  for (int row = 0; row < Rows; ++row)
    for (double x = -random.Between(0, 30); x < Side;) {
      const double width = random.Between(17, 32), y = row * High, drop = random.Between(-2.5, 2.5);
      const double chance = random.Next();
      // One draw picks the kind of tile: below 0.16 clearly lighter, above 0.86 darker, otherwise
      // close to the dye. Every branch makes one further draw, so the choice does not shift the
      // sequence for later tiles.
      const Colour clay = chance < 0.16   ? Mix(dye, light, random.Between(0.55, 0.95))
                          : chance > 0.86 ? Mix(dye, dark, random.Between(0.3, 0.6))
                                          : Mix(dye, light, random.Between(0, 0.22));
      std::vector<Point> tile = {{x, y - 3}, {x + width - 1.4, y - 3}};
      // Walks the lower edge from right to left, because the upper corners ended at the right; the
      // other way the outline would cross itself. The rightmost point stops 1.6 short to leave a
      // joint.
      for (int i = 4; i >= 0; --i)
        tile.push_back({x + width * i / 4 - (i == 4 ? 1.6 : 0),
                        y + High - 1 + drop + random.Between(-1.7, 1.7)});
      const Outline shape = Outline::Polygon(tile);
      // Shadow, pale copy, then clay: in this order only a thin lip of the pale copy stays in
      // sight. The gradient then shades the upper half, next to the row above.
      canvas.Fill(shape.Moved(1, 4), Fade(Dusk, 0.45));
      canvas.Fill(shape.Moved(0, 1.5), Mix(dye, Cream, 0.62));
      canvas.Fill(shape, clay);
      canvas.Fill(shape, Paint(Fade(Dusk, 0.34), Fade(Dusk, 0), y, y + High * 0.5));
      x += width;
    }
}

// The generator is the caller's, so the count also decides which numbers come after: with more or
// fewer blotches, Wall may get other windows from the same seed.
void Scraps(Canvas& canvas, double width, double height, int count, Colour a, Colour b,
            Random& random) {
  for (int i = 0; i < count; ++i) {
    const Point at{random.Between(0, width), random.Between(0, height)};
    canvas.Fill(Scrap(random, at, random.Between(10, 45), 7, 0.6),
                Fade(random.Chance(0.5) ? a : b, 0.22));
  }
}

constexpr Colour Timber = Rgb(0x7B4E33);

void Beam(Canvas& canvas, Point from, Point to, double wide) {
  const Point ends[] = {from, to};
  const Outline line = Outline::Polygon(ends, false);
  canvas.Stroke(line.Moved(0, 2), Fade(Dusk, 0.28), wide + 1.5);
  canvas.Stroke(line.Moved(0, -1.6), Mix(Timber, Rgb(0xFFE0B0), 0.55), wide);
  canvas.Stroke(line, Timber, wide);
}

void Glass(Canvas& canvas, double x, double y, double width, double height, const Paint& light) {
  canvas.Fill(Box(x, y, width, height), light);
  canvas.Fill(Box(x + width / 2 - 1.5, y, 3, height), Timber);
  canvas.Fill(Box(x, y + height / 2 - 1.5, width, 3), Timber);
}

// Takes the middle of the opening, not a corner; a null shutter means none. Shutters stand outside
// the given width: for a window 32 wide each measures 17.6, and the whole takes 77.2, which still
// fits between the posts of Wall's bays of 102.4.
void Window(Canvas& canvas, Point at, double width, double height, const Colour* shutter) {
  const double x = at.X - width / 2, y = at.Y - height / 2;
  canvas.Fill(Box(x - 5, y - 5, width + 10, height + 9), Mix(Timber, Rgb(0xFFE6BE), 0.6));
  canvas.Fill(Box(x - 3, y - 3, width + 6, height + 6), Timber);
  Glass(canvas, x, y, width, height, {Rgb(0x4C5E6B), Rgb(0x2C343B), y, y + height});
  if (!shutter) return;
  for (const double left : {x - width * 0.55 - 4, x + width + 4}) {
    canvas.Fill(Box(left - 1, y - 4, width * 0.55 + 2, height + 6), Mix(*shutter, Cream, 0.5));
    canvas.Fill(Box(left, y - 2, width * 0.55, height + 4), *shutter);
    for (int i = 0; i < 4; ++i)
      canvas.Fill(Box(left + 2, y + 2 + i * height / 4, width * 0.55 - 4, 2), Fade(Dusk, 0.25));
  }
}

void Wall(Canvas& canvas, Colour plaster, Colour shutter, std::uint32_t seed) {
  constexpr double Width = 512, Height = 256, Middle = Height * 0.52;
  constexpr int Bays = 5;
  Random random(seed);
  canvas.Fill(Box(0, 0, Width, Height), plaster);
  Scraps(canvas, Width, Height, 60, Mix(plaster, Rgb(0xD9BE92), 0.5), Rgb(0xFFF7E2), random);
  Beam(canvas, {0, 8}, {Width, 8}, 13);
  Beam(canvas, {0, Middle}, {Width, Middle}, 14);
  // Five bays need six posts. The remainder is 0 for the first and the last, whose 20 pixels lie
  // half outside the picture, leaving 10 at each end.
  for (int i = 0; i <= Bays; ++i)
    Beam(canvas, {i * Width / Bays, 0}, {i * Width / Bays, Middle}, i % Bays == 0 ? 20 : 11);
  for (const double x : {0.0, Width}) Beam(canvas, {x, Middle}, {x, Height}, 20);
  Beam(canvas, {4, Middle - 6}, {Width / Bays - 4, 16}, 8);
  Beam(canvas, {Width - 4, Middle - 6}, {Width - Width / Bays + 4, 16}, 8);
  // Bays 1 and 3 get a shuttered window without asking chance; 0, 2 and 4 draw once each for a
  // plain one. Swapping the tests would make five draws of three and could change the windows.
  // Windows come after the beams, so that they hide the timber behind them.
  for (int i = 0; i < Bays; ++i)
    if (i % 2 == 1 || random.Chance(0.35))
      Window(canvas, {(i + 0.5) * Width / Bays, Height * town::UpperRow}, town::Upper.x,
             town::Upper.y, i % 2 == 1 ? &shutter : nullptr);
  for (const double at : {0.18, 0.82})
    Window(canvas, {Width * at, Height * town::LowerRow}, town::Lower.x, town::Lower.y, nullptr);
  // Shading comes last so that it falls on beams and windows too. Each gradient's ends have to
  // match its box, as 204 to 256 does for a height of 52, or the shade would break off sharply.
  canvas.Fill(Box(0, 0, Width, 42), Paint(Fade(Dusk, 0.42), Fade(Dusk, 0), 0, 42));
  canvas.Fill(Box(0, 204, Width, 52), Paint(Fade(Dusk, 0), Fade(Dusk, 0.3), 204, 256));
}

void Gable(Canvas& canvas, std::uint32_t seed) {
  constexpr double Side = 256;
  constexpr Colour Plaster = Rgb(0xF3E6C9);
  Random random(seed);
  canvas.Fill(Box(0, 0, Side, Side), Plaster);
  Scraps(canvas, Side, Side, 30, Mix(Plaster, Rgb(0xD9BE92), 0.5), Rgb(0xFFF7E2), random);
  Beam(canvas, {0, Side - 7}, {Side, Side - 7}, 14);
  Beam(canvas, {Side / 2, 0}, {Side / 2, Side}, 12);
  Beam(canvas, {0, Side * 0.58}, {Side, Side * 0.58}, 11);
  Window(canvas, {Side / 2, Side * 0.73}, 40, 42, nullptr);
}

// The dark ground serves as mortar: each stone's corners stay 1 to 3.5 pixels inside its cell, so
// 2 to 7 pixels of ground part neighbouring corners.
void Stones(Canvas& canvas, Colour base, std::uint32_t seed) {
  constexpr int Rows = 7;
  constexpr double Side = 256, High = Side / Rows;
  Random random(seed);
  canvas.Fill(Box(0, 0, Side, Side), Mix(base, Dusk, 0.38));
  for (int row = 0; row < Rows; ++row)
    for (double x = -random.Between(0, 40); x < Side;) {
      const double width = random.Between(28, 70), y = row * High;
      const auto rough = [&] { return random.Between(1, 3.5); };
      const Point stone[] = {{x + rough(), y + rough()},
                             {x + width - rough(), y + rough()},
                             {x + width - rough(), y + High - rough()},
                             {x + rough(), y + High - rough()}};
      const Outline shape = Outline::Polygon(stone);
      canvas.Fill(shape.Moved(-0.5, -1.6), Mix(base, Rgb(0xFFF6E0), 0.6));
      canvas.Fill(shape, Mix(Mix(base, Dusk, 0.12), Mix(base, Rgb(0xFFF2D8), 0.25), random.Next()));
      x += width;
    }
}

// Four boards of 32 fill the 128 pixels of height that TownPicture gives this part. The grain
// starts 4 to 28 pixels down a board and is 1.4 thick, so it ends before the dark seam at 30.
void Boards(Canvas& canvas, Colour base, std::uint32_t seed) {
  Random random(seed);
  constexpr double Width = 256, High = 32;
  for (int board = 0; board < 4; ++board) {
    const double y = board * High;
    canvas.Fill(Box(0, y, Width, High),
                Mix(base, random.Chance(0.5) ? Dusk : Rgb(0xE0B080), random.Between(0, 0.16)));
    canvas.Fill(Box(0, y, Width, 2), Mix(base, Rgb(0xFFE2B4), 0.5));
    canvas.Fill(Box(0, y + High - 2, Width, 2), Fade(Dusk, 0.5));
    for (int i = 0; i < 9; ++i)
      canvas.Fill(Box(random.Between(0, Width), y + random.Between(4, High - 4),
                      random.Between(20, 80), 1.4),
                  Fade(Dusk, 0.16));
  }
}

// Torn sheets of rock, each with its pale edge.
void Layers(Canvas& canvas) {
  constexpr double Width = 512, Height = 256;
  constexpr Colour Greys[] = {Rgb(0x8C8377), Rgb(0x7A7269), Rgb(0xA1917B), Rgb(0x6F675F),
                              Rgb(0x93806A), Rgb(0x857D74), Rgb(0xAB9C85), Rgb(0x766C62)};
  Random random(3);
  std::vector<double> edges;
  for (double y = 6; y < Height + 30; y += random.Between(12, 32)) edges.push_back(y);
  canvas.Fill(Box(0, 0, Width, Height), Greys[7]);
  // Goes from the lowest sheet to the highest: all begin above the picture, so the longest,
  // painted last, would hide the rest. The index is unsigned and never falls below zero, hence the
  // decrement inside the test.
  for (std::size_t i = edges.size(); i-- > 0;) {
    std::vector<Point> sheet = {{0, -20}};
    for (int x = 0; x <= 64; ++x)
      sheet.push_back({x * 8.0, edges[i] + TornEdge(x * 8, static_cast<int>(i) * 5, 9, 1, true)});
    sheet.push_back({Width, -20});
    const Outline shape = Outline::Polygon(sheet);
    canvas.Fill(shape.Moved(0, 6), Fade(Dusk, 0.26));
    canvas.Fill(shape.Moved(0, 2.4), Mix(Greys[i % 8], Rgb(0xFFF3DA), 0.62));
    canvas.Fill(shape, Greys[i % 8]);
  }
}

void Door(Canvas& canvas, Colour ink) {
  // The rim moves the arch inwards but leaves its feet at 64, so the door stands on the lower
  // edge. The left shoulder is at (14, 3) for rim 0 and at (17, 9) for rim 6.
  const auto arch = [](double rim) {
    const Point points[] = {{rim, 64},     {rim, 16 + rim},         {14 + rim / 2, 3 + rim},
                            {32, rim},     {50 - rim / 2, 3 + rim}, {64 - rim, 16 + rim},
                            {64 - rim, 64}};
    return Outline::Polygon(points);
  };
  canvas.Fill(Box(0, 0, 64, 64), Rgb(0xC4B79F));  // the stone around it
  canvas.Fill(arch(0), Mix(Timber, Rgb(0xFFE6BE), 0.6));
  canvas.Fill(arch(6), ink);
  // The seams between the boards start at y 0; without this bound they would also cross the stone
  // above the arch.
  canvas.Inside(arch(6), [&] {
    for (int i = 0; i < 6; ++i) {
      canvas.Fill(Box(8 + i * 9.0, 0, 1.6, 64), Fade(Dusk, 0.34));
      canvas.Fill(Box(9.6 + i * 9.0, 0, 1.2, 64), Fade(Cream, 0.2));
    }
    for (const double y : {20.0, 50.0}) canvas.Fill(Box(6, y, 52, 3), Fade(Dusk, 0.5));
  });
  canvas.Fill(Outline::Disc(49, 36, 3), Rgb(0xF1C466));
}

// What is sold or done there, on a pale board.
void ShopSign(Canvas& canvas, int number) {
  // The place in this table is the sign's number, the same that the header's Board takes, so
  // entries must keep their order and the number must lie within 0 to 8.
  constexpr std::string_view Things[] = {"hammer", "ring",      "hp",     "chest", "",
                                         "bale",   "chest_box", "letter", ""};
  canvas.Fill(Box(0, 0, 64, 64), Timber);
  canvas.Fill(Box(4, 4, 56, 56), Rgb(0xE4D2A6));
  canvas.Fill(Box(4, 54, 56, 6), Fade(Dusk, 0.18));
  // A number with a blank entry goes on to the strokes below: 8 gives the horseshoe, whichever
  // other gets there the wheel.
  if (!Things[number].empty()) return DrawThing(canvas, Things[number], 7, 7, 50);
  const Colour iron = Rgb(0x5B5148);
  if (number == 8) {  // a horseshoe
    canvas.Stroke(Outline::Arc(32, 30, 15, 2.4, 7.02), Rgb(0xFFF8E2), 11);
    return canvas.Stroke(Outline::Arc(32, 31, 15, 2.4, 7.02), iron, 8.4);
  }
  canvas.Stroke(Outline::Disc(32, 32, 18), Rgb(0xB5482F), 5);  // a wheel
  // Each bar runs right through the hub, so four of them make eight spokes.
  for (int i = 0; i < 4; ++i)
    canvas.Turned(45.0 * i, {32, 32}, [&] { canvas.Fill(Box(30.4, 13, 3.2, 38), iron); });
  canvas.Fill(Outline::Disc(32, 32, 5), Rgb(0xE7B04A));
}

// A crate of fruit, roots or fish, seen from above.
void Goods(Canvas& canvas, int kind) {
  constexpr Colour Inks[3][2] = {{Rgb(0xB5482F), Rgb(0xE0A038)},
                                 {Rgb(0x7E9448), Rgb(0xA9B165)},
                                 {Rgb(0x9FB0B4), Rgb(0xC9D2D2)}};
  Random random(static_cast<std::uint32_t>(kind + 41));
  canvas.Fill(Box(0, 0, 64, 64), Rgb(0x4A3020));
  // Five to a row: for i = 7 the middle is near (32, 16), and the last, i = 25, starts a sixth row
  // at y 60.
  for (int i = 0; i < 26; ++i) {
    const double x = 6 + i % 5 * 13 + random.Between(-3, 3),
                 y = 5 + i / 5 * 11 + random.Between(-2, 2);
    const Outline fruit = kind == 2 ? Outline::Oval(x, y, 9, 4.4) : Outline::Disc(x, y, 7);
    canvas.Fill(fruit.Moved(0.8, 1.6), Fade(Dusk, 0.5));
    canvas.Fill(fruit, Mix(Inks[kind][0], Inks[kind][1], random.Next()));
    canvas.Fill(Outline::Disc(x - 2, y - 2, 2), Fade(Cream, 0.45));
  }
}

void BannerPart(Canvas& canvas, int number) {
  constexpr Colour Madder = Rgb(0xB5482F), Gold = Rgb(0xF0B74A);
  canvas.Fill(Box(0, 0, 64, 64), Madder);
  for (const double fold : {11.0, 27.0, 46.0}) {
    canvas.Fill(Box(fold, 0, 6, 64), Fade(Dusk, 0.16));
    canvas.Fill(Box(fold + 6, 0, 4, 64), Fade(Cream, 0.1));
  }
  for (const double x : {4.0, 57.0}) canvas.Fill(Box(x, 0, 3, 64), Gold);
  // Part 0 is shown at its full height, but of part 1 the header takes the upper 32 pixels less a
  // rim of 2, so its pattern must end above 30; the bar ends at 29.
  if (number == 0) return DrawThing(canvas, "heron", 9, 12, 46);
  for (const double x : {14.0, 32.0, 50.0})
    canvas.Turned(45, {x, 13}, [&] { canvas.Fill(Box(x - 4, 9, 8, 8), Gold); });
  canvas.Fill(Box(0, 26, 64, 3), Gold);
}

}  // namespace

Canvas TownPicture() {
  Canvas all(town::Width, town::Height, 1);
  // Each part gets a canvas of its own, so painters count from zero, and what overhangs, such as
  // the tiles at a row's ends, is cut off instead of running into the next part.
  const auto put = [&](double x, double y, double width, double height, const auto& paint) {
    Canvas part(width, height, 1);
    paint(part);
    all.Draw(part, x, y, width, height);
  };
  constexpr Colour Roofs[] = {Rgb(0xC85C3A), Rgb(0x5B7F98), Rgb(0x7E9A5E), Rgb(0xD99A45)};
  for (int i = 0; i < 4; ++i)
    put(i * 256, 0, 256, 256, [&](Canvas& part) { Roof(part, Roofs[i], 2 + i); });
  put(0, 256, 512, 256, [](Canvas& part) { Wall(part, Rgb(0xF3E6C9), Rgb(0x4C7291), 1); });
  put(512, 256, 512, 256, [](Canvas& part) { Wall(part, Rgb(0xF0DDB4), Rgb(0xB5482F), 2); });
  put(0, 512, 512, 256, [](Canvas& part) { Wall(part, Rgb(0xE9D6CB), Rgb(0x6F8A48), 3); });
  put(512, 512, 256, 256, [](Canvas& part) { Gable(part, 5); });
  put(768, 512, 256, 256, [](Canvas& part) { Gable(part, 8); });
  put(0, 768, 256, 256, [](Canvas& part) { Stones(part, Rgb(0xA89E8E), 1); });
  put(256, 768, 256, 256, [](Canvas& part) { Stones(part, Rgb(0xC4B79F), 2); });
  put(512, 768, 256, 128, [](Canvas& part) { Boards(part, Rgb(0x8A5E3E), 1); });
  put(512, 896, 256, 128, [](Canvas& part) { Boards(part, Rgb(0x6A4631), 2); });
  put(0, 1024, 512, 256, Layers);
  put(512, 1024, 256, 256, [](Canvas& part) { Stones(part, Rgb(0xB7A88F), 6); });
  // Same order as the header's Dye, which Plain turns into a place: Moss is 5, so it lies at (832,
  // 832). A tenth colour would land at (832, 896), where the banner begins.
  constexpr Colour Dyes[] = {Rgb(0xF4E9CF), Rgb(0x3A2C22), Rgb(0xF0B74A),
                             Rgb(0xB5482F), Rgb(0xE7A93A), Rgb(0x7E9448),
                             Rgb(0x3F6186), Rgb(0x7C4A5E), Rgb(0xFFD27A)};
  for (int i = 0; i < 9; ++i) all.Fill(Box(768 + i % 4 * 64, 768 + i / 4 * 64, 64, 64), Dyes[i]);
  constexpr Colour DoorInks[] = {Rgb(0x3F6186), Rgb(0x9C3F2A), Rgb(0x66793C), Rgb(0x6A4631)};
  for (int i = 0; i < 4; ++i)
    put(768 + i * 64, 960, 64, 64, [&](Canvas& part) { Door(part, DoorInks[i]); });
  // Numbered as the header's Small counts them: 0 to 8 are signs, 9 to 11 goods, and 12 the lit
  // pane at (768, 1216). The other three cells of that last row hold the barrow's name.
  for (int i = 0; i < 13; ++i)
    put(768 + i % 4 * 64, 1024 + i / 4 * 64, 64, 64, [&](Canvas& part) {
      if (i < 9) return ShopSign(part, i);
      if (i < 12) return Goods(part, i - 9);
      Glass(part, 0, 0, 64, 64, {Rgb(0xFFDC8C), Rgb(0xF3A046), 0, 64});
    });
  for (int i = 0; i < 2; ++i)
    put(832 + i * 64, 896, 64, 64, [&](Canvas& part) { BannerPart(part, i); });
  put(832, 1216, 192, 64, [](Canvas& part) {  // cut into the stone over the barrow's door
    part.Fill(Box(0, 0, 192, 64), Rgb(0xB9AD97));
    part.Stroke(Box(5, 5, 182, 54), Fade(Dusk, 0.4), 2);
    const TextLook name{.Size = 23, .Ink = Rgb(0x3A2C22), .At = Align::Centre, .Bold = true};
    part.Text("OLD BARROW", 96, 33, name);
  });
  return all;
}

// Pictures and materials are tied by text alone: each Texture has to equal the path its picture is
// stored under, and each Name the Material carried by the header's patches.
GameFiles SceneryPaint() {
  using gamedata::MaterialFile;
  GameFiles files;
  files.push_back(
      {"prim/mtrl/town.ddj", PictureFile(TownPicture(), PictureCode::Blocks), Place::Data});
  files.push_back(
      {"prim/mtrl/plants.ddj", PictureFile(PlantPicture(), PictureCode::Blocks), Place::Data});
  MaterialFile built, grown;
  built.Materials.push_back({.Name = town::Material, .Texture = "prim/mtrl/town.ddj", .Cull = 1});
  grown.Materials.push_back({.Name = plants::Material,
                             .Texture = "prim/mtrl/plants.ddj",
                             .Mode = MaterialFile::Cover::CutOut,
                             .Cull = 1});
  files.push_back(DataFile("prim/mtrl/town.bmt", built));
  files.push_back(DataFile("prim/mtrl/plants.bmt", grown));
  return files;
}

}  // namespace sample
