#include "gallery.h"

#include <algorithm>

#include "pictures.h"

namespace gallery {
namespace {

using engine::Align;
using engine::Color;
using engine::Gui;
using engine::GuiStyle;
using engine::Rect;
using engine::Vec2;

constexpr float kGap = 12;
constexpr float kReference = 525;  // units of the screen's height
constexpr float kUprightWidth = 620;
constexpr float kStrip = 46;

constexpr Color kPaper = Color::Rgb(0xEDE1C6), kPaperBelow = Color::Rgb(0xDDCDA6);
constexpr Color kMadder = Color::Rgb(0x86301F);
constexpr Color kGround = Color::Rgb(0x17110D);

// Panels below each other, each with its share of the height.
struct Stack {
  Rect rest;
  float shares;

  Rect Next(float share) {
    const float height = (rest.height - kGap * (shares - share > 0.01f)) * share / shares;
    const Rect next{rest.x, rest.y, rest.width, height};
    rest.y += height + kGap;
    rest.height -= height + kGap;
    shares -= share;
    return next;
  }
};

}  // namespace

void Gallery::OnGui(Gui& gui) {
  if (!things_) MakePictures();
  const Vec2 screen = gui.ScreenSize();
  const bool upright = screen.y > screen.x;
  const float unit =
      upright ? screen.x / kUprightWidth : std::min(screen.y, screen.x * 9 / 16) / kReference;
  const auto scaled = gui.Scale(unit);
  const Vec2 size = screen / unit;
  gui.Box({0, 0, size.x, size.y}, {.fill = kPaper, .fillBelow = kPaperBelow, .gradient = true});

  const int columns = upright ? 2 : 3;
  const float width =
      (size.x - kGap * static_cast<float>(columns + 1)) / static_cast<float>(columns);
  const float height = size.y - kStrip - 3 * kGap;
  const auto column = [&](int index, float shares) {
    return Stack{{kGap + static_cast<float>(index) * (width + kGap), kGap, width, height}, shares};
  };
  if (upright) {
    Stack left = column(0, 10), right = column(1, 10);
    Controls(gui, left.Next(3.4f));
    Texts(gui, left.Next(2));
    List(gui, left.Next(4.6f));
    Windows(gui, right.Next(3));
    Turned(gui, right.Next(2.6f));
    Alignments(gui, right.Next(1.8f));
    Shapes(gui, right.Next(1.4f));
    Pictures(gui, right.Next(1.2f));
  } else {
    Stack left = column(0, 10), middle = column(1, 10), right = column(2, 10);
    Controls(gui, left.Next(6.6f));
    Texts(gui, left.Next(3.4f));
    Windows(gui, middle.Next(5));
    Turned(gui, middle.Next(5));
    Alignments(gui, right.Next(2.3f));
    Shapes(gui, right.Next(1.9f));
    Pictures(gui, right.Next(1.8f));
    List(gui, right.Next(4));
  }
  MixedLine(gui, {kGap, size.y - kStrip - kGap, size.x - 2 * kGap, kStrip});
}

Rect Gallery::Panel(Gui& gui, Rect at, const char* title) {
  GuiStyle heading;
  heading.text = {.size = 14, .bold = true};
  heading.normal.text = kMadder;
  gui.Text({at.x, at.y, at.width, 18}, title, heading);
  const Rect panel{at.x, at.y + 20, at.width, at.height - 20};
  gui.Box(panel.Grown(1.5f), {.fill = {0, 0, 0, 0.18f}, .radius = 7});
  gui.Box(panel, {.fill = kGround, .line = Color::Rgb(0x3F3123), .lineWidth = 1, .radius = 6});
  return panel.Grown(-10);
}

void Gallery::MixedLine(Gui& gui, Rect at) {
  gui.Box(at, {.fill = kGround, .line = Color::Rgb(0x7E6242), .lineWidth = 1, .radius = 6});
  GuiStyle line;
  line.text = {.size = 18, .clip = true, .align = Align::MiddleCenter};
  line.normal.text = Color::Rgb(0xF4E9CF);
  const char* text = "Vale Долина thung lũng وادي 123 หุบเขา 山谷 谷間 골짜기 ← ↑ → ⇄ 🦊";
  // The whole line, however narrow the screen.
  const float wide = gui.MeasureText(text, line).x;
  if (wide > at.width - 16) line.text.size *= (at.width - 16) / wide;
  gui.Text(at, text, line);
}

void Gallery::MakePictures() {
  using engine::Texture;
  things_ = Texture::FromPicture(PaintThings(), {.name = "things"});
  frame_ = Texture::FromPicture(PaintFrame(), {.name = "frame"});
  weave_ = Texture::FromPicture(
      PaintWeave(),
      {.filter = engine::Filter::Point, .wrap = engine::Wrap::Repeat, .name = "weave"});
}

}  // namespace gallery
