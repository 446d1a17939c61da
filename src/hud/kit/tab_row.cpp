/*
 * Lays out a row of labels, takes clicks on them and slides a line to the chosen one. `Draw` first
 * shrinks letters and padding until the labels fit, and lets the row scroll if they still don't.
 * It then handles and paints the tabs in one loop, where the chosen one calls `DrawLine`.
 * `chosen_` remembers the tab last painted as chosen, which tells a new choice from an old one.
 */
#include "hud/kit/tab_row.h"

#include <algorithm>

#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr float LineShare = 0.68f, LineWidth = 2.4f;
constexpr double Slide = 0.16;  // seconds

}  // namespace

Vec2 TabRow::LineNow(double now) const {
  const double part = std::clamp((now - since_) / Slide, 0.0, 1.0);
  // Fast at first, then slower: after half the time the line has gone three quarters of the way.
  const auto eased = static_cast<float>(part * (2 - part));
  return glm::mix(from_, to_, eased);
}

void TabRow::DrawLine(engine::Gui& gui, Rect tab, int chosen) {
  const Vec2 wanted{tab.x + tab.width * (1 - LineShare) / 2, tab.width * LineShare};
  if (chosen != chosen_) {
    // The first line appears in place. Later ones start where the line is at this moment, so a
    // quick second choice doesn't make it jump. `LineNow` needs the old `since_` and `to_`, so
    // this must come before both are set.
    from_ = chosen_ < 0 ? wanted : LineNow(gui.RealTime());
    since_ = gui.RealTime();
    chosen_ = chosen;
  }
  // Set in every repaint, so the line follows its tab when the row changes width.
  to_ = wanted;
  const Vec2 line = LineNow(gui.RealTime());
  gui.Box({line.x, tab.Bottom(), line.y, LineWidth}, {.Fill = ink::Saffron, .Radius = 1.2f});
}

bool TabRow::Draw(engine::Gui& gui, engine::GuiId id, Rect at,
                  std::span<const std::string_view> labels, int& chosen, Kind kind) {
  // Also keeps the division by the number of labels from meeting 0.
  if (labels.empty()) return false;
  const bool small = kind == Kind::Small;
  float size = kind == Kind::Main ? text_size::Title : small ? text_size::Count : text_size::List;
  float least = small ? 34.0f : 72.0f, padding = small ? 4.0f : 14.0f;
  const float lift = small ? 2.0f : 5.0f;  // of the line above the lower edge
  // Widths are measured in bold, which the chosen label uses, so tabs don't shift when the choice
  // changes.
  engine::GuiStyle widest = StyleOf({.Size = size, .Bold = true});
  // Reads `least`, `padding` and `widest` by reference: each step below changes them and then
  // measures again.
  const auto widthOf = [&](std::string_view label) {
    return std::max(least, gui.MeasureText(label, widest).x + 2 * padding);
  };
  const auto widthOfAll = [&] {
    float all = 0;
    for (const std::string_view label : labels) all += widthOf(label);
    return all;
  };
  float needed = widthOfAll();
  if (needed > at.width && size > text_size::Note) {
    widest.Text.Size = size = kind == Kind::Main ? text_size::List : text_size::Note;
    needed = widthOfAll();
  }
  if (needed > at.width && !small) {
    least = 44;  // a finger's width
    padding = 4;
    needed = widthOfAll();
  }
  // Letters come in whole sizes, so that a share of the width wouldn't do.
  const float smallest = size * 0.8f;
  // Half steps down to about 80% of the size reached so far; the last step may land slightly
  // below. From 17 it ends at 13.5 at the latest.
  while (needed > at.width && size > smallest) {
    widest.Text.Size = size -= 0.5f;
    needed = widthOfAll();
  }
  // Three tabs that need 240 of 300 units get 20 more each; a row that scrolls gets none.
  const float spare = std::max(0.0f, at.width - needed) / static_cast<float>(labels.size());

  if (!small) gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, engine::Color::Rgb(0x3A2C20));
  bool changed = false;
  const auto names = gui.Names(id);
  const auto inside = gui.Scroll("row", at, scrolled_, {std::max(needed, at.width), at.height});
  Rect tab{0, 0, 0, at.height};
  for (std::size_t i = 0; i < labels.size(); ++i, tab.x += tab.width) {
    tab.width = widthOf(labels[i]) + spare;
    const int number = static_cast<int>(i);
    if (gui.HitButton({"tab", i}, tab) && chosen != number) {
      chosen = number;
      changed = true;
    }
    if (!gui.Repainting()) continue;
    // `chosen_` still holds the old tab until `DrawLine` runs below, so the row scrolls once per
    // choice and can then be moved freely. In a row 300 wide, a tab from 350 to 450 moves a scroll
    // of 0 to 150.
    const bool isChosen = chosen == number;
    // One that is chosen comes into view as a whole.
    if (isChosen && chosen != chosen_)
      scrolled_.x = std::clamp(scrolled_.x, tab.Right() - at.width, tab.x);
    // One bit per label, so a row can have at most 32. The chosen tab is saffron even if its bit
    // is set.
    const engine::Color other = (Grey >> i & 1) != 0        ? ink::Disabled
                                : gui.IsHovered({"tab", i}) ? ink::Linen
                                                            : ink::Second;
    DrawText(gui, {tab.x, tab.y, tab.width, tab.height - lift}, labels[i],
             {.Size = size,
              .Ink = isChosen ? ink::Saffron : other,
              .At = engine::Align::MiddleCenter,
              .Bold = isChosen,
              .Effect = small ? engine::GuiStyle::TextEffect::Outline  // its ground may fade
                              : engine::GuiStyle::TextEffect::None});
    if (isChosen) DrawLine(gui, {tab.x, tab.y, tab.width, tab.height - lift}, chosen);
  }
  return changed;
}

}  // namespace hud
