/*
 * Draws four sample panels through a Gui: text alignments, shapes, pictures and text styles. Each
 * method hands its place and a title to Panel and lays its cells out inside the rectangle it gets
 * back, so sizes follow from that rectangle rather than from the window. Later drawings lie over
 * earlier ones, which makes the order of calls part of the result. Pictures reads the sheets
 * things_, weave_ and frame_, and Texts also takes input, passing a tapped link on to Press.
 */
#include <algorithm>

#include "gallery.h"
#include "pictures.h"

namespace gallery {

using engine::Align;
using engine::Color;
using engine::Gui;
using engine::GuiStyle;
using engine::Rect;
using engine::TextSpan;

constexpr Color Linen = Color::Rgb(0xF4E9CF);

// The index picks both the name and the Align value, so names must stay in the order of that
// enumeration. It also picks the cell: 5 gives column 2 and row 1, the right end of the middle
// row.
void Gallery::Alignments(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Nine alignments");
  const char* names[] = {"top left", "top",         "top right", "left",        "middle",
                         "right",    "bottom left", "bottom",    "bottom right"};
  const float width = panel.width / 3, height = panel.height / 3;
  for (int i = 0; i < 9; ++i) {
    // One unit is taken off on each side, which leaves gaps of 2 between neighbours.
    const Rect cell{panel.x + width * static_cast<float>(i % 3) + 1,
                    panel.y + height * static_cast<float>(i / 3) + 1, width - 2, height - 2};
    gui.Box(cell, {.Fill = Color::Rgb(0x2E2418), .Radius = 2});
    GuiStyle style;
    style.Text = {.Size = 13, .Align = static_cast<Align>(i)};
    style.Padding = {4, 1, 4, 1};
    style.Normal.Text = Linen;
    gui.Text(cell, names[i], style);
  }
}

void Gallery::Shapes(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Boxes, lines and gradients");
  // Five cells and four gaps of 10 fill the panel: a width of 540 gives cells of 100 that start
  // 110 apart, and the last ends at 540.
  const float width = (panel.width - 40) / 5, height = panel.height;
  const auto cell = [&](int i) {
    return Rect{panel.x + (width + 10) * static_cast<float>(i), panel.y, width, height};
  };
  gui.Box(cell(0), {.Fill = Color::Rgb(0xF6C76A),
                    .FillBelow = Color::Rgb(0xA8691E),
                    .Gradient = true,
                    .Radius = 8});
  gui.Box(cell(1), {.Line = Color::Rgb(0x9BD46F), .LineWidth = 2, .Radius = 100});
  gui.Box(cell(2), {.Fill = Color::Rgb(0x2A4B70), .Line = Linen, .LineWidth = 3, .Radius = 12});
  gui.Box(cell(3), {.Fill = Color::Rgb(0x6C93E8),
                    .FillBelow = Color::Rgb(0x243C86),
                    .Gradient = true,
                    .Radius = 100});
  const Rect last = cell(4);
  // The left end moves down while the right end moves up by the same amount, so the five lines
  // cross in the middle of the cell. The first is one diagonal, the third is level and the last is
  // the other diagonal.
  for (int i = 0; i < 5; ++i) {
    const float way = static_cast<float>(i) / 4;
    gui.Line({last.x, last.y + way * height}, {last.Right(), last.Bottom() - way * height}, 1.5f,
             Color::Rgb(0xFF8A76));
  }
}

void Gallery::Pictures(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Pictures from one sheet, tiled, nine parts");
  // Six square cells share the width. In a panel of 600 by 80 the side is min(80, 92) = 80 and the
  // step is 104, so the last cell runs from 520 to 600, flush with the edge.
  const float side = std::min(panel.height, panel.width / 6 - 8);
  const float step = (panel.width - side) / 5, top = panel.y + (panel.height - side) / 2;
  const auto cell = [&](int i) {
    return Rect{panel.x + step * static_cast<float>(i), top, side, side};
  };
  constexpr float Share = 1.0f / Things;
  gui.Draw(*things_, cell(0), {.Uv = {0, 0, Share, 1}});
  gui.Draw(*things_, cell(1), {.Uv = {Share, 0, Share, 1}});
  // Two thirds full.
  const Rect flask = cell(2);
  // The whole flask is drawn faintly first, then its full part at full strength over it. The lower
  // two thirds of the cell show v from 0 to 2/3, so the two line up because v counts upwards from
  // the bottom of the picture.
  gui.Draw(*things_, flask, {.Uv = {2 * Share, 0, Share, 1}, .Color = {1, 1, 1, 0.25f}});
  gui.Draw(*things_, {flask.x, flask.y + side / 3, side, side * 2 / 3},
           {.Uv = {2 * Share, 0, Share, 2.0f / 3}});
  gui.Box(cell(3), {.Fill = Color::Rgb(0x2E2418)});
  // Two things side by side are twice as wide as high. KeepAspect stops the square cell from
  // squeezing them, and the box behind shows the room that is left.
  gui.Draw(*things_, cell(3), {.Uv = {2 * Share, 0, 2 * Share, 1}, .KeepAspect = true});
  // A Uv size above 1 repeats the picture, here once every 12 units: a side of 84 shows seven
  // tiles each way.
  gui.Draw(*weave_, cell(4), {.Uv = {0, 0, side / 12, side / 12}});
  // The border must match the corner squares of 12 pixels that PaintFrame paints, or the cuts
  // would run through them.
  gui.Draw(*frame_, cell(5), {.Border = engine::Edges::All(12), .BorderScale = 0.7f});
}

void Gallery::Texts(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Wrapped, cut off, outlined, with spans");
  // Two columns with a gap of 12 between them: a width of 400 gives 194 each, the second starting
  // at 206.
  const float half = panel.width / 2 - 6;
  GuiStyle wrapped;
  wrapped.Text = {.Size = 14, .Wrap = true, .Clip = true};
  wrapped.Normal.Text = Color::Rgb(0xCDBE9F);
  gui.Text({panel.x, panel.y, half, panel.height},
           "The ferryman takes no coin from those who carry word of the upper vale, and asks no "
           "name. What he does ask is whether the bridge still stands, who keeps it, and why "
           "nobody came down last winter.",
           wrapped);
  const float x = panel.x + half + 12, row = panel.height / 4;
  GuiStyle style;
  style.Text = {.Size = 19, .Bold = true, .Align = Align::MiddleLeft};
  style.Normal.Text = Color::Rgb(0xFFD27F);
  style.Effect = GuiStyle::TextEffect::Outline;
  // Drawn before both effect texts, as it is the ground that they stand on.
  gui.Box({x, panel.y, half, row * 2 - 4}, {.Fill = Color::Rgb(0x8C9A52),
                                            .FillBelow = Color::Rgb(0xC2A67C),
                                            .Gradient = true,
                                            .Radius = 4});
  style.Padding = {8, 0, 0, 0};
  gui.Text({x, panel.y, half, row}, "Outline", style);
  style.Effect = GuiStyle::TextEffect::Shadow;
  style.Normal.Text = Color::Rgb(0xFEFBD8);
  // The box ends 4 short of two rows, so this row moves up by 2 to sit within it.
  gui.Text({x, panel.y + row - 2, half, row}, "Shadow", style);

  GuiStyle plain;
  plain.Text = {.Size = 14, .Align = Align::MiddleLeft};
  plain.Normal.Text = Linen;
  const std::string line = "Found Rare Glaive";
  // Begin counts from 0 and End is one past the last character: "Found " takes 0 to 5, and "Rare
  // Glaive" takes 6 to 16.
  const TextSpan spans[] = {{.Begin = 6,
                             .End = 17,
                             .Color = Color::Rgb(0xFFD27F),
                             .OwnColor = true,
                             .Bold = true,
                             .Link = 7}};
  const Rect place{x, panel.y + row * 2, half, row};
  gui.Text(place, line, plain, spans);
  // The tap is looked up in the text as it was laid out, so place, line, style and spans must be
  // the same as in the call above. That is why Clip is switched on only afterwards.
  if (gui.TappedLink("glaive", place, line, plain, spans) == 7) Press("glaive");
  plain.Text.Clip = true;
  gui.Text({x, panel.y + row * 3, half * 0.55f, row}, "Cut off at its edge", plain);
}

}  // namespace gallery
