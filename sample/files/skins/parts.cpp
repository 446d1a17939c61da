/*
 * Draws the parts that several skins share, such as rims, buttons, bar fills, dyed discs and frame
 * borders. The Draw functions paint on a canvas that the caller owns, at a place the caller gives,
 * in layers from back to front. The Add functions make canvases of their own, fill them through a
 * Draw function or by copying from a larger picture, and move them into the caller's list under a
 * path whose ending tells the state or the piece.
 */
#include "sample/files/skins/parts.h"

#include <string>

#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"

namespace sample {

void DrawRim(Canvas& canvas, double x, double y, double width, double height, double radius,
             const Paint& paint, double thick) {
  Outline rim = Outline::Box(x, y, width, height, radius);
  // The inner box becomes a hole in the outer one, so the fill leaves a band that stays within the
  // box. Its radius shrinks with the thickness to keep the band even round the corners: radius 4
  // with 0.8 gives 3.2. Both sides of the box must be longer than twice the thickness.
  rim.Add(
      Outline::Box(x + thick, y + thick, width - 2 * thick, height - 2 * thick, radius - thick));
  canvas.Fill(rim, paint, true);
}

void DrawButton(Canvas& canvas, double x, double y, double width, double height, Colour dye,
                ButtonLook look) {
  constexpr double Radius = 4;
  if (look == ButtonLook::Disabled) {
    canvas.Fill(Outline::Box(x, y, width, height, Radius), Rgb(0x241D17));
    DrawRim(canvas, x, y, width, height, Radius, Rgb(0x3A3026), 0.8);
    return;
  }
  const bool press = look == ButtonLook::Press, focus = look == ButtonLook::Focus;
  // A press lowers the top edge by 1.4 while the lower edge stays at y + height, and thins the lip
  // below the face. With y = 1 and height = 26.8 the face runs from 1 to 25.4, and pressed from
  // 2.4 to 27.
  const double down = press ? 1.4 : 0, lip = press ? 0.8 : 2.4, tall = height - down;
  if (!press)
    canvas.Fill(Outline::Box(x - 0.4, y + 1.4, width + 0.8, height + 0.8, Radius), Rgb(0, 0.5));
  canvas.Fill(Outline::Box(x, y + down, width, tall, Radius),
              Mix(dye, dye::Ink, press ? 0.72 : 0.55));
  const Colour top = Mix(dye, dye::Light, press ? 0 : focus ? 0.20 : 0.10);
  canvas.Fill(Outline::Box(x, y + down, width, tall - lip, Radius),
              Paint(top, Mix(dye, dye::Ink, press ? 0.30 : 0.06), y + down, y + height - lip));
  canvas.Fill(Outline::Box(x + Radius * 0.8, y + down, width - Radius * 1.6, 0.8),
              Fade(dye::Light, press   ? 0.10
                               : focus ? 0.75
                                       : 0.42));
  if (focus) DrawRim(canvas, x - 1, y - 1, width + 2, height + 1.6, Radius + 1, dye::Linen, 1.1);
}

void AddButton(Paintings& paintings, std::string_view path, double width, double height,
               Colour dye) {
  constexpr std::pair<std::string_view, ButtonLook> Looks[] = {{"", ButtonLook::Plain},
                                                               {"_focus", ButtonLook::Focus},
                                                               {"_press", ButtonLook::Press},
                                                               {"_disable", ButtonLook::Disabled}};
  for (const auto& [ending, look] : Looks) {
    Canvas canvas(width, height);
    // The margins hold what DrawButton paints outside its box: 1 above and at the sides for the
    // focus rim, 2.2 below for the shadow. In a picture 30 high the box ends at 27.8 and the
    // shadow at 30.
    DrawButton(canvas, 1, 1, width - 2, height - 3.2, dye, look);
    paintings.push_back({std::string(path) + std::string(ending), std::move(canvas)});
  }
}

void AddSignButton(Paintings& paintings, std::string_view path, std::string_view sign, double size,
                   double share) {
  const auto add = [&](std::string_view ending, Colour ink, double lower) {
    Canvas canvas(size, size);
    // Size 20 and share 0.9 give a sign 18 wide with 1 free on each side; pressed, it sinks 0.5
    // into that margin.
    const double wide = size * share, edge = (size - wide) / 2;
    DrawSign(canvas, sign, edge, edge + lower, wide, ink);
    paintings.push_back({std::string(path) + std::string(ending), std::move(canvas)});
  };
  add("", Fade(dye::Linen, 0.92), 0);
  add("_focus", Rgb(0xFFFFFF), 0);
  add("_press", dye::Pale, 0.5);
}

Paint FillPaint(BarFill fill, double from, double to) {
  // The value of BarFill is the index, so the rows must keep its order, and a new fill needs a row
  // here.
  constexpr std::uint32_t Colours[][2] = {
      {0xE0674A, 0x8C2614}, {0x6C93E8, 0x243C86}, {0xB4DE78, 0x4E7A26}, {0xF6C76A, 0xA8691E}};
  const auto& pair = Colours[static_cast<int>(fill)];
  return {Rgb(pair[0]), Rgb(pair[1]), from, to};
}

void DrawFill(Canvas& canvas, double x, double y, double width, double height, BarFill fill,
              double radius) {
  canvas.Fill(Outline::Box(x, y, width, height, radius), FillPaint(fill, y, y + height));
  canvas.Fill(Outline::Box(x, y + height * 0.10, width, height * 0.10), Rgb(0xFFF4DC, 0.30));
}

void DrawBarGround(Canvas& canvas, double x, double y, double width, double height, double radius) {
  canvas.Fill(Outline::Box(x, y, width, height, radius), Rgb(0x0A0706));
  DrawRim(canvas, x, y, width, height, radius, Rgb(0x2E2418), 0.75);
}

void DrawDeed(Canvas& canvas, double x, double y, double size, Colour dye, std::string_view sign) {
  const double radius = size / 2 - size * 0.075, middleX = x + size / 2, middleY = y + size / 2;
  int seed = static_cast<int>(sign.size());
  // The ragged edge depends on the sign alone, so a sign keeps its disc from run to run. For
  // "flag" the seed starts at 4 and goes 8, 42, 25, 34.
  for (const char letter : sign) seed = (seed * 7 + letter) % 61;
  DrawDisc(canvas, {middleX, middleY}, radius, dye,
           {.Ragged = size * 0.03 + 0.3,
            .Rim = size * 0.034 + 0.5,
            .RimInk = dye::Rim,
            .Seed = seed,
            .Shadow = 0.45});
  // The half that looks away from the light.
  canvas.Inside(Outline::Disc(middleX, middleY, radius - 0.3), [&] {
    const Point half[] = {{x + size, y}, {x + size, y + size}, {x, y + size}};
    canvas.Fill(Outline::Polygon(half), Rgb(0, 0.17));
  });
  const double wide = size * 0.58, edge = (size - wide) / 2;
  DrawSign(canvas, sign, x + edge + 0.02 * size, y + edge + 0.035 * size, wide, Rgb(0, 0.4));
  DrawSign(canvas, sign, x + edge, y + edge, wide);
}

void AddFrameFamily(Paintings& paintings, std::string_view prefix, const Canvas& whole) {
  constexpr std::string_view Names[3][3] = {{"left_up", "mid_up", "right_up"},
                                            {"left_side", "", "right_side"},
                                            {"left_down", "mid_down", "right_down"}};
  const double width = whole.Width() / 3, height = whole.Height() / 3;
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      if (Names[row][column].empty()) continue;
      // With the scale of the whole, the copy is neither enlarged nor shrunk.
      Canvas piece(width, height, whole.Scale());
      piece.Draw(whole, {column * width, row * height, width, height}, 0, 0, width, height);
      paintings.push_back(
          {std::string(prefix) + std::string(Names[row][column]), std::move(piece)});
    }
}

}  // namespace sample
