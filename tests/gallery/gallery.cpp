/*
 * Lays out the whole gallery anew on each OnGui. The screen is scaled to a fixed measure of units,
 * divided into two or three columns, and each column is dealt out from top to bottom by a Stack.
 * The panels drawn here and elsewhere get their frame from Panel, and MixedLine fills the strip at
 * the foot. The pictures are made on the first pass.
 */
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

constexpr float Gap = 12;
constexpr float Reference = 525;  // units of the screen's height
constexpr float UprightWidth = 620;
constexpr float Strip = 46;

constexpr Color Paper = Color::Rgb(0xEDE1C6), PaperBelow = Color::Rgb(0xDDCDA6);
constexpr Color Madder = Color::Rgb(0x86301F);
constexpr Color Ground = Color::Rgb(0x17110D);

// Panels below each other, each with its share of the height.
struct Stack {
  Rect Rest;
  float Shares;

  // Shares counts what is still to be dealt out, so calls go from top to bottom and must add up to
  // the starting number. With 1000 high and 10 shares, a first 5 gets (1000 - 12) * 5 / 10 = 494;
  // the second 5 is the last, loses no gap and gets the remaining 494. Comparing with 0.01 instead
  // of 0 absorbs the rounding left by the subtractions.
  Rect Next(float share) {
    const float height = (Rest.height - Gap * (Shares - share > 0.01f)) * share / Shares;
    const Rect next{Rest.x, Rest.y, Rest.width, height};
    Rest.y += height + Gap;
    Rest.height -= height + Gap;
    Shares -= share;
    return next;
  }
};

}  // namespace

void Gallery::OnGui(Gui& gui) {
  // things_ stands for all three pictures, which are made together.
  if (!things_) MakePictures();
  const Vec2 screen = gui.ScreenSize();
  const bool upright = screen.y > screen.x;
  // A landscape screen is at least 525 units high and about 933 wide: 1024 by 768 gives min(768,
  // 576) / 525, about 1.1. An upright one is 620 wide, whatever its height.
  const float unit =
      upright ? screen.x / UprightWidth : std::min(screen.y, screen.x * 9 / 16) / Reference;
  const auto scaled = gui.Scale(unit);
  const Vec2 size = screen / unit;
  gui.Box({0, 0, size.x, size.y}, {.Fill = Paper, .FillBelow = PaperBelow, .Gradient = true});

  const int columns = upright ? 2 : 3;
  // One gap more than columns, for both edges. The height below loses three: above the columns,
  // above the strip and under it.
  const float width =
      (size.x - Gap * static_cast<float>(columns + 1)) / static_cast<float>(columns);
  const float height = size.y - Strip - 3 * Gap;
  const auto column = [&](int index, float shares) {
    return Stack{{Gap + static_cast<float>(index) * (width + Gap), Gap, width, height}, shares};
  };
  // The shares of each column add up to the 10 it was made with. Whoever changes one must balance
  // it within the same column.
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
  MixedLine(gui, {Gap, size.y - Strip - Gap, size.x - 2 * Gap, Strip});
}

Rect Gallery::Panel(Gui& gui, Rect at, const char* title) {
  GuiStyle heading;
  heading.Text = {.Size = 14, .Bold = true};
  heading.Normal.Text = Madder;
  gui.Text({at.x, at.y, at.width, 18}, title, heading);
  // The heading takes the top 20. Of 300 by 200 the frame keeps 300 by 180, and the caller gets
  // 280 by 160 to draw in.
  const Rect panel{at.x, at.y + 20, at.width, at.height - 20};
  gui.Box(panel.Grown(1.5f), {.Fill = {0, 0, 0, 0.18f}, .Radius = 7});
  gui.Box(panel, {.Fill = Ground, .Line = Color::Rgb(0x3F3123), .LineWidth = 1, .Radius = 6});
  return panel.Grown(-10);
}

void Gallery::MixedLine(Gui& gui, Rect at) {
  gui.Box(at, {.Fill = Ground, .Line = Color::Rgb(0x7E6242), .LineWidth = 1, .Radius = 6});
  GuiStyle line;
  line.Text = {.Size = 18, .Clip = true, .Align = Align::MiddleCenter};
  line.Normal.Text = Color::Rgb(0xF4E9CF);
  const char* text = "Vale Долина thung lũng وادي 123 หุบเขา 山谷 谷間 골짜기 ← ↑ → ⇄ 🦊";
  // The whole line, however narrow the screen.
  const float wide = gui.MeasureText(text, line).x;
  // Shrinks the letters in proportion, with 8 left free at both ends: a line measured as 800 in a
  // room of 600 goes from 18 to 13.5.
  if (wide > at.width - 16) line.Text.Size *= (at.width - 16) / wide;
  gui.Text(at, text, line);
}

void Gallery::MakePictures() {
  using engine::Texture;
  things_ = Texture::FromPicture(PaintThings(), {.Name = "things"});
  frame_ = Texture::FromPicture(PaintFrame(), {.Name = "frame"});
  weave_ = Texture::FromPicture(
      PaintWeave(),
      {.Filter = engine::Filter::Point, .Wrap = engine::Wrap::Repeat, .Name = "weave"});
}

}  // namespace gallery
