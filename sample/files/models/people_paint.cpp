/*
 * Paints two pictures by calculation and hands out the rectangles of them that shapes refer to.
 * PeoplePaint draws the opaque cells on one canvas, fur and wing on a second, and packs both with
 * two material files. The patch functions draw nothing: from an enum value they compute where
 * PeoplePaint has put that cell, so both halves must keep to one layout. Enum values are also
 * indices into the colour tables, which ties the order of the enumerators to the tables and the
 * cells.
 */
#include "sample/files/models/people_paint.h"

#include <cmath>

#include "sample/files/models/model_files.h"
#include "sample/files/paint/noise.h"
#include "sample/files/paint/picture_file.h"

namespace sample {
namespace {

// Cells of 128 pixels: cloth in the first two rows, faces of two cells each and the rest below.
constexpr int Cell = 128, Across = 8, Down = 4;
constexpr float Rim = 2;  // pixels that neighbours may run into
constexpr const char* Picture = "prim/mtrl/people.ddj";
constexpr const char* CutPicture = "prim/mtrl/people_cut.ddj";
constexpr const char* Solid = "people";
constexpr const char* Sheet = "people_sheet";
constexpr const char* Cut = "people_cut";

// Indexed by Cloth, sixteen for sixteen: Saffron is 1, so its dye is 0xE0A038. These fill the two
// rows of eight, and the faces begin right below, so one more cloth would need room elsewhere and
// a change to the loop in PeoplePaint that counts to 16.
constexpr Colour Cloths[] = {Rgb(0xB5482F), Rgb(0xE0A038), Rgb(0x7E9448), Rgb(0x3F6186),
                             Rgb(0x7C4A5E), Rgb(0x6B4E36), Rgb(0xE4D6B6), Rgb(0x9AA4A6),
                             Rgb(0x7A5238), Rgb(0x56525A), Rgb(0x6A4028), Rgb(0xB9602E),
                             Rgb(0x46383A), Rgb(0xCFC5B6), Rgb(0x7C5236), Rgb(0xC9A55C)};
// Indexed by Ink. The skins at 2 and 3 are also the ground colours in Faces, so a nose or neck
// coloured through InkPatch matches the painted face.
constexpr Colour Inks[] = {Rgb(0xE7B04A), Rgb(0x4A3020), Rgb(0xE8B98E), Rgb(0xB9805A),
                           Rgb(0xF4E9CF), Rgb(0x9FE0D2), Rgb(0xC2452E), Rgb(0x665A50),
                           Rgb(0xF2B03E), Rgb(0xE9DAB8), Rgb(0xD9CFBA), Rgb(0xD98A35)};
constexpr Colour Furs[] = {Rgb(0x8F8A80), Rgb(0x8A6444), Rgb(0x645C52), Rgb(0x6E747E)};

// Turns cells into fractions of the picture, drawn in by Rim at each side. Column 1 gives a left
// edge of 130 / 1024 = 0.127 and a width of 124 / 1024 = 0.121.
Patch At(const char* material, int column, int row, int wide = 1, int high = 1) {
  constexpr float Width = Cell * Across, Height = Cell * Down;
  return {material, (static_cast<float>(column * Cell) + Rim) / Width,
          (static_cast<float>(row * Cell) + Rim) / Height,
          (static_cast<float>(wide * Cell) - 2 * Rim) / Width,
          (static_cast<float>(high * Cell) - 2 * Rim) / Height};
}

// Lines start anywhere in the cell and run down for 0.5 to 1.5 times long_, so 34 means 17 to 51
// pixels. Those begun low leave the cell, and the caller has to confine them.
void Strokes(Canvas& canvas, int count, Random& random, Colour ink, double long_, double thick) {
  for (int i = 0; i < count; ++i) {
    const double x = random.Between(0, Cell), y = random.Between(0, Cell);
    const double length = long_ * random.Between(0.5, 1.5), lean = random.Between(-0.1, 0.1);
    const Point line[] = {{x, y}, {x + lean * length, y + length}};
    canvas.Stroke(Outline::Polygon(line, false), Fade(ink, ink.A * random.Between(0.4, 1)),
                  thick * random.Between(0.5, 1.5));
  }
}

void DrawCloth(Canvas& canvas, Colour dye, int seed) {
  // The seed comes from the cell's own number, so cloths differ in strokes and hem, and the order
  // in which the cells are drawn doesn't matter.
  Random random(static_cast<std::uint32_t>(seed));
  const Outline cell = Outline::Box(0, 0, Cell, Cell);
  canvas.Fill(cell, dye);
  // One fold, with light on one side of it.
  canvas.Fill(Outline::Box(Cell * 0.5, 0, Cell * 0.5, Cell), Rgb(0x2A221C, 0.1));
  canvas.Fill(Outline::Box(Cell * 0.5 - 1.4, 0, 1.4, Cell), Rgb(0xFFF0D0, 0.2));
  Strokes(canvas, 16, random, Rgb(0x2A221C, 0.07), 34, 1.6);
  Strokes(canvas, 14, random, Rgb(0xFFF0D0, 0.09), 34, 1.4);
  // The hem, torn along its upper edge.
  std::vector<Point> hem = {{Cell, Cell + 1.0}, {0, Cell + 1.0}};
  // Seventeen points, 8 pixels apart and at 115.2 give or take 3, close the polygon above its two
  // lower corners. Those lie a pixel outside the cell, so no dye shows below the hem.
  for (int i = 0; i <= 16; ++i)
    hem.push_back({i * Cell / 16.0, Cell * 0.9 + random.Between(-3, 3)});
  // The darker copy goes first and 2.5 pixels higher; the pale hem then covers it except for a
  // thin shadow along the tear.
  canvas.Fill(Outline::Polygon(hem).Moved(0, -2.5), Fade(Mix(dye, Rgb(0x2A221C), 0.5), 0.5));
  canvas.Fill(Outline::Polygon(hem), Rgb(0xEFE3C6));
}

struct FaceLook {
  Colour Skin, Eye, Brow, Beard;
};
constexpr FaceLook Faces[] = {{Inks[2], Rgb(0x33423F), Rgb(0x5A3420), Rgb(0, 0)},
                              {Inks[2], Rgb(0x33423F), Rgb(0x8D8274), Rgb(0xCFC5B6)},
                              {Inks[2], Rgb(0x3E6A4A), Rgb(0x8A4522), Rgb(0, 0)},
                              {Inks[3], Rgb(0x33302A), Rgb(0x2E2320), Rgb(0, 0)}};

// Wound around the head: the nose stands at a quarter of the width.
void DrawFace(Canvas& canvas, const FaceLook& look) {
  constexpr double X = 64, Wide = 2 * Cell;
  canvas.Fill(Outline::Box(0, 0, Wide, Cell), look.Skin);
  // The discs shrink from radius 64 to 3.2 and add 3 percent of light apiece. The middle lies
  // under all twenty and ends at 1 - 0.97^20, about 46 percent, so the skin brightens gradually
  // towards the nose.
  for (int ring = 20; ring > 0; --ring)
    canvas.Fill(Outline::Disc(X, 60, ring * 3.2), Rgb(0xFFE2BA, 0.03));
  for (const double side : {-1.0, 1.0}) {
    // A quadratic curve in nine points. x counts outwards from the middle of the face, so the sign
    // alone mirrors it. The middle pair is a control point that the line doesn't reach: the lid
    // with 57, 52.4 and 57.5 passes (57 + 2 * 52.4 + 57.5) / 4 = 54.8 halfway.
    const auto curve = [&](double x0, double y0, double xm, double ym, double x1, double y1,
                           Colour ink, double thick) {
      std::vector<Point> line;
      for (int i = 0; i <= 8; ++i) {
        const double t = i / 8.0, u = 1 - t;
        line.push_back({X + side * (u * u * x0 + 2 * u * t * xm + t * t * x1),
                        u * u * y0 + 2 * u * t * ym + t * t * y1});
      }
      canvas.Stroke(Outline::Polygon(line, false), ink, thick);
    };
    canvas.Fill(Outline::Oval(X + side * 21, 76, 9, 6), Rgb(0xC45C3E, 0.28));
    canvas.Fill(Outline::Oval(X + side * 15, 60, 7.4, 5), Rgb(0xFBF3E2));
    canvas.Fill(Outline::Oval(X + side * 14.4, 60.6, 3.9, 4.8), look.Eye);
    curve(7.5, 57, 15, 52.4, 23, 57.5, Rgb(0x3A2418), 2.6);
    curve(7, 48, 15, 43, 23.5, 47, look.Brow, 3.4);
  }
  // An alpha of 0 in the table stands for no beard. The mouth has to come after it, or the beard
  // would cover it.
  if (look.Beard.A > 0)
    canvas.Fill(Outline("M20 64Q38 88 53 81Q64 77 75 81Q90 88 108 64L108 128L20 128Z"), look.Beard);
  canvas.Stroke(Outline("M56 87Q64 90.5 72 86.4"), Rgb(0xA04E3C), 2.8);
}

void DrawMetal(Canvas& canvas) {
  constexpr std::uint32_t Shades[] = {0x8E9AA0, 0xDDE4E2, 0x9AA6AB, 0xF2F4EE, 0x87939A};
  for (int x = 0; x < Cell; ++x) {
    // Four steps between five shades: column 40 gives 1.25, which is shade 1 with a quarter of
    // shade 2. The last column gives 3.97, so from + 1 stays within the table.
    const double at = x * 4.0 / Cell;
    const int from = static_cast<int>(at);
    canvas.Fill(Outline::Box(x, 0, 1.5, Cell),
                Mix(Rgb(Shades[from]), Rgb(Shades[from + 1]), at - from));
  }
}

void DrawHorn(Canvas& canvas) {
  canvas.Fill(Outline::Box(0, 0, Cell, Cell), Rgb(0xE9DAB8));
  for (int i = 0; i < 10; ++i) {
    canvas.Fill(Outline::Box(0, i * 13.0, Cell, 3.4), Rgb(0x6E5032, 0.5));
    canvas.Fill(Outline::Box(0, i * 13.0 + 3.4, Cell, 3.4), Rgb(0xFFFAE6, 0.6));
  }
}

// Three layers with teeth, each pale along its torn edge; clear below the last.
void DrawFur(Canvas& canvas, Colour base, bool feathers) {
  const Colour light = Mix(base, Rgb(0xFFF4DA), 0.5), dark = Mix(base, Rgb(0x2A221C), 0.35);
  // Listed from the lowest to the highest, as they are drawn, so a later layer covers the upper
  // part of the one before and leaves its teeth showing.
  const struct {
    double Y;
    Colour Ink, Rim;
    int Teeth;
    double Deep;
  } layers[] = {{Cell - 2.0, dark, Mix(base, light, 0.5), feathers ? 9 : 14, 26},
                {Cell * 0.7, base, light, feathers ? 8 : 11, 20},
                {Cell * 0.42, Mix(base, light, 0.4), light, feathers ? 7 : 9, 14}};
  for (const auto& layer : layers) {
    Random random(static_cast<std::uint32_t>(layer.Teeth));
    std::vector<Point> edge = {{Cell + 1.0, -4}, {-1, -4}};
    // Even points are the tips, at Y; odd ones are the notches, 0.7 to 1.2 times Deep higher. In
    // the lowest layer of wool they lie between 94.8 and 107.8 with the tips at 126.
    for (int i = 0; i <= 2 * layer.Teeth; ++i)
      edge.push_back({i * Cell / (2.0 * layer.Teeth),
                      layer.Y - (i % 2 ? layer.Deep * random.Between(0.7, 1.2) : 0)});
    canvas.Fill(Outline::Polygon(edge), layer.Rim);
    canvas.Fill(Outline::Polygon(edge).Moved(0, -3.6), layer.Ink);
  }
}

// Wide before its end, with a pale rim, and darker beyond the quill.
void DrawFeather(Canvas& canvas, Point root, Point tip, double wide, Colour ink) {
  // Root and tip must not coincide, since the direction is divided by their distance.
  const double dx = tip.X - root.X, dy = tip.Y - root.Y, length = std::hypot(dx, dy);
  const Point along{dx / length, dy / length}, across{-along.Y, along.X};
  // One half of the feather, from the root along its edge to the tip. With wide at 17 it reaches
  // 8.5 to the side at 0.7 of the length, where share is 1. grow moves the edge outwards and the
  // tip onwards, which makes the pale rim behind the ink.
  const auto half = [&](double grow, double side) {
    std::vector<Point> points = {root};
    for (const auto& [part, share] :
         {std::pair{0.0, 0.3}, {0.35, 0.8}, {0.7, 1.0}, {0.9, 0.78}, {0.98, 0.35}, {1.0, 0.0}}) {
      const double far = part * length + grow * part, out = side * (wide * share / 2 + grow);
      points.push_back(
          {root.X + along.X * far + across.X * out, root.Y + along.Y * far + across.Y * out});
    }
    return Outline::Polygon(points);
  };
  for (const double side : {-1.0, 1.0}) canvas.Fill(half(2.2, side), Rgb(0xFFF9E8));
  canvas.Fill(half(0, 1), ink);
  canvas.Fill(half(0, -1), Mix(ink, Rgb(0x8C7C66), 0.3));
  const Point quill[] = {root, {root.X + dx * 0.9, root.Y + dy * 0.9}};
  canvas.Stroke(Outline::Polygon(quill, false), Rgb(0x9C8660, 0.7), 1.4);
}

// Folded: long feathers below, shorter ones over them, the outermost the longest.
void DrawWing(Canvas& canvas) {
  constexpr double Wide = 84, High = 256, Shoulder = 26;
  cairo_save(canvas.Pen());
  // Stretches 84 units over the 256 pixels of two cells. The sheet in AddWings is about 3.1 wide
  // and 9.8 high, nearly 84 to 256, so there the feathers regain their proportions.
  cairo_scale(canvas.Pen(), 2 * Cell / Wide, 1);
  const auto feathers = [&](int count, double reach, double wide, Colour from, Colour to) {
    for (int i = 0; i < count; ++i) {
      const double part = (i + 0.5) / count;
      DrawFeather(canvas, {18 + 44 * part, Shoulder + 6 - 8 * part},
                  {12 + 60 * part, Shoulder + reach * (0.66 + 0.34 * part)}, wide,
                  Mix(from, to, part));
    }
  };
  // The longest row goes first, so that the shorter ones cover its roots.
  feathers(7, High - Shoulder - 6, 17, Rgb(0xB0A284), Rgb(0xBDB196));
  feathers(6, 138, 17, Rgb(0xBEB296), Rgb(0xC9BEA3));
  feathers(6, 74, 16, Rgb(0xCBC0A6), Rgb(0xD4CAB2));
  canvas.Fill(Outline::Oval(Wide / 2, Shoulder, 33, 20), Rgb(0xDCD3BE));
  canvas.Fill(Outline::Oval(Wide / 2, Shoulder + 1, 30, 17), Rgb(0xCEC4AC));
  cairo_restore(canvas.Pen());
}

}  // namespace

Colour InkOf(Cloth cloth) {
  return Cloths[static_cast<int>(cloth)];
}
Patch ClothPatch(Cloth cloth) {
  const int cell = static_cast<int>(cloth);
  return At(Solid, cell % Across, cell / Across);
}
Patch SheetPatch(Cloth cloth) {
  Patch patch = ClothPatch(cloth);
  patch.Material = Sheet;
  return patch;
}
Patch FacePatch(Face face) {
  return At(Solid, static_cast<int>(face) * 2, 2, 2);
}
Patch MetalPatch() {
  return At(Solid, 0, 3);
}
Patch HornPatch() {
  return At(Solid, 1, 3);
}
Patch InkPatch(Ink ink) {
  // One spot in the middle of its field, a quarter of a cell wide.
  const int field = static_cast<int>(ink);
  // Counted in fields of 32 pixels, with the inks starting at column 8, row 12. Bone is 10, so it
  // gets 10.5 / 32 and 13.5 / 16, the pixel 336, 432 in the middle of its field. With a size of 0
  // the patch yields this spot for whatever coordinates a shape uses.
  constexpr float Wide = 4 * Across, High = 4 * Down;
  return {Solid, (8.5f + static_cast<float>(field % 8)) / Wide,
          (12.5f + static_cast<float>(field / 8)) / High, 0, 0};
}
Patch FurPatch(Fur fur) {
  // At reckons with four cells of height, but the cut picture has two, so two rows there are one
  // cell here: 2 / 512 to 254 / 512 of its 256 pixels is 1 to 127. WingPatch asks for four rows
  // for the same reason.
  return At(Cut, static_cast<int>(fur), 0, 1, Down / 2);
}
Patch WingPatch() {
  return At(Cut, 4, 0, 2, Down);
}

GameFiles PeoplePaint() {
  Canvas canvas(Cell * Across, Cell * Down, 2);  // some stand close to the camera
  const auto cell = [&](int column, int row, int wide, const std::function<void()>& draw) {
    canvas.Moved(column * Cell, row * Cell,
                 [&] { canvas.Inside(Outline::Box(0, 0, wide * Cell, Cell), draw); });
  };
  for (int i = 0; i < 16; ++i)
    cell(i % Across, i / Across, 1, [&] { DrawCloth(canvas, Cloths[i], i + 3); });
  for (int i = 0; i < 4; ++i) cell(i * 2, 2, 2, [&] { DrawFace(canvas, Faces[i]); });
  cell(0, 3, 1, [&] { DrawMetal(canvas); });
  cell(1, 3, 1, [&] { DrawHorn(canvas); });
  for (int i = 0; i < static_cast<int>(std::size(Inks)); ++i)
    canvas.Fill(Outline::Box(2 * Cell + i % 8 * 32.0, 3 * Cell + i / 8 * 32.0, 32, 32), Inks[i]);

  Canvas cut(Cell * Across, Cell * 2, 1);
  for (int i = 0; i < static_cast<int>(std::size(Furs)); ++i)
    cut.Moved(i * Cell, 0, [&] {
      cut.Inside(Outline::Box(0, 0, Cell, Cell), [&] { DrawFur(cut, Furs[i], i == 3); });
    });

  cut.Moved(4 * Cell, 0, [&] { DrawWing(cut); });

  using gamedata::MaterialFile;
  MaterialFile materials;
  materials.Materials.push_back(
      {.Name = Solid, .Texture = Picture, .Light = MaterialFile::LitBy::Character});
  materials.Materials.push_back(
      {.Name = Sheet, .Texture = Picture, .Cull = 1, .Light = MaterialFile::LitBy::Character});
  materials.Materials.push_back({.Name = Cut,
                                 .Texture = CutPicture,
                                 .Mode = MaterialFile::Cover::CutOut,
                                 .Cull = 1,
                                 .Light = MaterialFile::LitBy::Character});
  MaterialFile polished = materials;
  // The entry changed is the first, so Solid has to be pushed before the others. The names are the
  // same in both files, so patches fit either.
  polished.Materials.front().SphereMap = MaterialFile::Sphere::Gray;
  return {{Picture, PictureFile(canvas, PictureCode::Blocks), Place::Data},
          {CutPicture, PictureFile(cut, PictureCode::Blocks), Place::Data},
          DataFile(std::string(PeopleMaterials), materials),
          DataFile(std::string(PolishedMaterials), polished)};
}

}  // namespace sample
