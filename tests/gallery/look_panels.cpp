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

constexpr Color kLinen = Color::Rgb(0xF4E9CF);

void Gallery::Alignments(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Nine alignments");
  const char* names[] = {"top left", "top",         "top right", "left",        "middle",
                         "right",    "bottom left", "bottom",    "bottom right"};
  const float width = panel.width / 3, height = panel.height / 3;
  for (int i = 0; i < 9; ++i) {
    const Rect cell{panel.x + width * static_cast<float>(i % 3) + 1,
                    panel.y + height * static_cast<float>(i / 3) + 1, width - 2, height - 2};
    gui.Box(cell, {.fill = Color::Rgb(0x2E2418), .radius = 2});
    GuiStyle style;
    style.text = {.size = 13, .align = static_cast<Align>(i)};
    style.padding = {4, 1, 4, 1};
    style.normal.text = kLinen;
    gui.Text(cell, names[i], style);
  }
}

void Gallery::Shapes(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Boxes, lines and gradients");
  const float width = (panel.width - 40) / 5, height = panel.height;
  const auto cell = [&](int i) {
    return Rect{panel.x + (width + 10) * static_cast<float>(i), panel.y, width, height};
  };
  gui.Box(cell(0), {.fill = Color::Rgb(0xF6C76A),
                    .fillBelow = Color::Rgb(0xA8691E),
                    .gradient = true,
                    .radius = 8});
  gui.Box(cell(1), {.line = Color::Rgb(0x9BD46F), .lineWidth = 2, .radius = 100});
  gui.Box(cell(2), {.fill = Color::Rgb(0x2A4B70), .line = kLinen, .lineWidth = 3, .radius = 12});
  gui.Box(cell(3), {.fill = Color::Rgb(0x6C93E8),
                    .fillBelow = Color::Rgb(0x243C86),
                    .gradient = true,
                    .radius = 100});
  const Rect last = cell(4);
  for (int i = 0; i < 5; ++i) {
    const float way = static_cast<float>(i) / 4;
    gui.Line({last.x, last.y + way * height}, {last.Right(), last.Bottom() - way * height}, 1.5f,
             Color::Rgb(0xFF8A76));
  }
}

void Gallery::Pictures(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Pictures from one sheet, tiled, nine parts");
  const float side = std::min(panel.height, panel.width / 6 - 8);
  const float step = (panel.width - side) / 5, top = panel.y + (panel.height - side) / 2;
  const auto cell = [&](int i) {
    return Rect{panel.x + step * static_cast<float>(i), top, side, side};
  };
  constexpr float kShare = 1.0f / kThings;
  gui.Draw(*things_, cell(0), {.uv = {0, 0, kShare, 1}});
  gui.Draw(*things_, cell(1), {.uv = {kShare, 0, kShare, 1}});
  // Two thirds full.
  const Rect flask = cell(2);
  gui.Draw(*things_, flask, {.uv = {2 * kShare, 0, kShare, 1}, .color = {1, 1, 1, 0.25f}});
  gui.Draw(*things_, {flask.x, flask.y + side / 3, side, side * 2 / 3},
           {.uv = {2 * kShare, 0, kShare, 2.0f / 3}});
  gui.Box(cell(3), {.fill = Color::Rgb(0x2E2418)});
  gui.Draw(*things_, cell(3), {.uv = {2 * kShare, 0, 2 * kShare, 1}, .keepAspect = true});
  gui.Draw(*weave_, cell(4), {.uv = {0, 0, side / 12, side / 12}});
  gui.Draw(*frame_, cell(5), {.border = engine::Edges::All(12), .borderScale = 0.7f});
}

void Gallery::Texts(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Wrapped, cut off, outlined, with spans");
  const float half = panel.width / 2 - 6;
  GuiStyle wrapped;
  wrapped.text = {.size = 14, .wrap = true, .clip = true};
  wrapped.normal.text = Color::Rgb(0xCDBE9F);
  gui.Text({panel.x, panel.y, half, panel.height},
           "The ferryman takes no coin from those who carry word of the upper vale, and asks no "
           "name. What he does ask is whether the bridge still stands, who keeps it, and why "
           "nobody came down last winter.",
           wrapped);
  const float x = panel.x + half + 12, row = panel.height / 4;
  GuiStyle style;
  style.text = {.size = 19, .bold = true, .align = Align::MiddleLeft};
  style.normal.text = Color::Rgb(0xFFD27F);
  style.effect = GuiStyle::TextEffect::Outline;
  gui.Box({x, panel.y, half, row * 2 - 4}, {.fill = Color::Rgb(0x8C9A52),
                                            .fillBelow = Color::Rgb(0xC2A67C),
                                            .gradient = true,
                                            .radius = 4});
  style.padding = {8, 0, 0, 0};
  gui.Text({x, panel.y, half, row}, "Outline", style);
  style.effect = GuiStyle::TextEffect::Shadow;
  style.normal.text = Color::Rgb(0xFEFBD8);
  gui.Text({x, panel.y + row - 2, half, row}, "Shadow", style);

  GuiStyle plain;
  plain.text = {.size = 14, .align = Align::MiddleLeft};
  plain.normal.text = kLinen;
  const std::string line = "Found Rare Glaive";
  const TextSpan spans[] = {{.begin = 6,
                             .end = 17,
                             .color = Color::Rgb(0xFFD27F),
                             .ownColor = true,
                             .bold = true,
                             .link = 7}};
  const Rect place{x, panel.y + row * 2, half, row};
  gui.Text(place, line, plain, spans);
  if (gui.TappedLink("glaive", place, line, plain, spans) == 7) Press("glaive");
  plain.text.clip = true;
  gui.Text({x, panel.y + row * 3, half * 0.55f, row}, "Cut off at its edge", plain);
}

}  // namespace gallery
