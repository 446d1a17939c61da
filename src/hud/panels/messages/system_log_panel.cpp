/*
 * Keeps a log of lines and shows it in three ways: the newest few fading above the chat, a sheet
 * with tabs to scroll through, or the newest one alone at the lower edge. The log holds the texts,
 * while since_ and fresh_ hold the times of the newest ones only. Entry i of since_ belongs to the
 * line i places before the end of the log, so Add and Remove must change both together. A line's
 * time starts with the first repaint after it came, and AgeLines must run before the fading lines
 * are drawn.
 */
#include "hud/panels/messages/system_log_panel.h"

#include <algorithm>
#include <utility>

#include "hud/hud_kit.h"
#include "hud/kit/texts.h"
#include "hud/kit/torn_paper.h"
#include "hud/layout/rects.h"

namespace hud {
namespace {

using engine::Rect;

constexpr double Stays = 8, Fades = 1;  // seconds, the second of the first
constexpr double Unseen = -1;
constexpr float UnfoldedHeight = 230;

engine::Color InkOf(int kind) {
  switch (kind) {
    case SystemLogPanel::Gain:
      return ink::Good;
    case SystemLogPanel::State:
    case SystemLogPanel::Restriction:
      return ink::Bad;
    case SystemLogPanel::Message:
      return ink::Rare;
    default:
      return ink::Linen;
  }
}

struct Sort {
  std::string_view Word;
  std::uint32_t Kinds;
};
// Page is the index into this table. Bit n stands for kind n, as Gain with 1 and State with 3;
// kinds without a tab, such as General and Message, show only under the first.
constexpr std::array<Sort, 6> Sorts{{{"All", ~0u},
                                     {"Gains", 1u << 1},
                                     {"States", 1u << 3},
                                     {"Party", 1u << 4},
                                     {"Requests", 1u << 5},
                                     {"Tips", 1u << 6}}};

// The wider part of an edge that something stands on.
Rect Beside(const Rect& edge, const Rect& thing) {
  if (thing.width <= 0 || !Overlap(edge, thing)) return edge;
  // On an edge from 0 to 100 with a thing from 60 to 80, 60 are free before it and 20 after, so
  // the left part is answered.
  const float before = thing.x - edge.x, after = edge.Right() - thing.Right();
  return before >= after ? Rect{edge.x, edge.y, before, edge.height}
                         : Rect{thing.Right(), edge.y, after, edge.height};
}

}  // namespace

void SystemLogPanel::Members(MemberTable& table) {
  table.Add("Unfolded", Unfolded);
  table.Add("Page", Page);
  table.AddOperation("Add", [this](std::string_view text) { Add(std::string(text), General); });
}

// The times in since_ may stay: with fresh_ at 0 none is read before Add has written it anew.
void SystemLogPanel::ForgetCharacter() {
  log_.Clear();
  fresh_ = 0;
  Unfolded = false;
  Page = 0;
}

void SystemLogPanel::Add(std::string text, int kind) {
  Add(std::move(text), kind, InkOf(kind));
}

void SystemLogPanel::Add(std::string text, int kind, engine::Color ink) {
  if (text.empty()) return;
  log_.Add({.Kind = kind, .Text = std::move(text), .Ink = ink, .Spans = {}});
  // Moves every time one place back, the oldest to the front, where it is overwritten for the new
  // line.
  std::ranges::rotate(since_, since_.end() - 1);
  since_[0] = Unseen;
  fresh_ = std::min(fresh_ + 1, Shown);
}

void SystemLogPanel::Remove(std::string_view text) {
  // Looks from the newest line backward, so of equal texts only the latest goes.
  for (std::size_t back = 0; back < log_.Count(); ++back) {
    const std::size_t index = log_.Count() - 1 - back;
    if (log_.At(index).Text != text) continue;
    log_.RemoveLine(index);
    // Lines that have faded already have no time to take out.
    if (back >= fresh_) return;
    const auto seen = since_.begin() + static_cast<std::ptrdiff_t>(back);
    // Closes the gap: with three fresh times a, b, c, removing the middle line leaves a, c in
    // front and fresh_ at 2.
    std::rotate(seen, seen + 1, since_.end());
    --fresh_;
    return;
  }
}

float SystemLogPanel::Lift(const engine::Gui& gui, Rect at) const {
  const Rect shown = gui.ToScreen(at), before = InFront();
  if (before.width <= 0 || !Overlap(shown, before)) return 0;
  // The overlap is in screen pixels and is turned into units: 40 pixels, where 100 units stand on
  // 200 pixels, lift the lines by 20.
  return (shown.Bottom() - before.y) * at.height / shown.height;
}

// Unseen times stand in front of the others and are all set in the same repaint, so no older line
// has a later time. That is why it is enough to drop expired ones from the end.
void SystemLogPanel::AgeLines(const engine::Gui& gui) {
  const double now = gui.RealTime();
  for (std::size_t i = 0; i < fresh_; ++i)
    if (since_[i] == Unseen && gui.Repainting()) since_[i] = now;
  while (fresh_ > 0 && since_[fresh_ - 1] != Unseen && now - since_[fresh_ - 1] >= Stays) --fresh_;
}

// A line not yet seen is full; after 7.5 seconds half a second is left, which gives a half.
float SystemLogPanel::OpacityOf(std::size_t back, double now) const {
  const double left = since_[back] == Unseen ? Stays : Stays - (now - since_[back]);
  return static_cast<float>(std::clamp(left / Fades, 0.0, 1.0));
}

void SystemLogPanel::DrawAtEdge(engine::Gui& gui, const HudScreen& screen) {
  constexpr float Height = 26, Aside = 18;
  AgeLines(gui);
  // Replaces the place that the usual drawing noted, and leaves it empty when there is no fresh
  // line.
  DrawnAt = {};
  if (fresh_ == 0) return;
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const auto front = gui.Depth(-4);  // also of a question for a number
  const auto faint = gui.Opacity(OpacityOf(0, gui.RealTime()));
  const LogLine& line = log_.At(log_.Count() - 1);
  const TextLook look{.Size = text_size::Note,
                      .Ink = line.Ink,
                      .At = engine::Align::MiddleCenter,
                      .LeastSize = text_size::Count};
  const Rect edge{screen.Safe.x / unit, screen.Safe.Bottom() / unit - Height,
                  screen.Safe.width / unit, Height};
  const Rect kept = KeptFree();
  const Rect free =
      Beside(edge, {kept.x / unit, kept.y / unit, kept.width / unit, kept.height / unit});
  const float width = std::min(free.width, gui.MeasureText(line.Text, StyleOf(look)).x + 2 * Aside);
  const float middle = edge.Center().x - width / 2;
  const Rect at{std::clamp(middle, free.x, free.Right() - width), edge.y, width, Height};
  DrawnAt = gui.ToScreen(at);
  DrawTornPaper(gui, skin_, at, TornSide::Above, 0.92f);
  DrawText(gui, {at.x + Aside, at.y + 5, width - 2 * Aside, Height - 6}, line.Text, look);
}

Rect SystemLogPanel::DrawFolded(engine::Gui& gui, Rect at) {
  at.y -= Lift(gui, at);
  AgeLines(gui);
  float bottom = at.Bottom() - 3;
  // Stacks upward with the newest line lowest, and stops at the first that would pass the top. In
  // a place 100 high, lines of 20 start from 97, so four fit and a fifth would begin at -3.
  for (std::size_t i = 0; i < fresh_; ++i) {
    const LogLine& line = log_.At(log_.Count() - 1 - i);
    const TextLook look{.Size = text_size::Note,
                        .Ink = line.Ink,
                        .At = engine::Align::UpperLeft,
                        .Wrap = true,
                        .Effect = engine::GuiStyle::TextEffect::Outline};
    const float height = gui.MeasureText(line.Text, StyleOf(look), at.width).y;
    if (bottom - height < at.y) break;
    bottom -= height;
    const auto faint = gui.Opacity(OpacityOf(i, gui.RealTime()));
    DrawText(gui, {at.x, bottom, at.width, height}, line.Text, look);
  }
  // Nothing was drawn, so there must be nothing to tap either.
  if (bottom >= at.Bottom() - 3) return {};
  const Rect lines{at.x, bottom, at.width, at.Bottom() - bottom};
  if (gui.HitButton("unfold", lines)) Unfolded = true;
  return lines;
}

// Does not age the lines: those that come while it is open stay unseen and get their full time
// after folding, unless DrawAtEdge has shown them.
Rect SystemLogPanel::DrawUnfolded(engine::Gui& gui, Rect at) {
  constexpr float Fold = 44;
  at = kit_.Layout.IntoView(gui, {at.x, at.Bottom() - UnfoldedHeight, at.width, UnfoldedHeight});
  gui.Block(at);
  DrawTornPaper(gui, skin_, at, TornSide::Above, 0.92f);
  const Rect inner{at.x + 10, at.y + 9, at.width - 20, at.height - 15};
  std::array<std::string_view, Sorts.size()> words;
  for (std::size_t i = 0; i < Sorts.size(); ++i) words[i] = skin_.Word(Sorts[i].Word);
  const Rect tabs{inner.x, inner.y, inner.width - Fold, TabRow::SmallHeight};
  tabs_.Draw(gui, "sorts", tabs, words, Page, TabRow::Kind::Small);
  // Page can be set from outside, also through the member table, and must be a valid index below.
  Page = std::clamp(Page, 0, static_cast<int>(Sorts.size()) - 1);
  const Rect fold{tabs.Right(), tabs.y - 6, Fold, tabs.height + 8};
  DrawText(gui, fold, "▼", {.Size = text_size::Note, .At = engine::Align::MiddleCenter});
  // Set after the tabs and before the lines, so that a newly chosen sort counts in the same pass.
  log_.Kinds = Sorts[static_cast<std::size_t>(Page)].Kinds;
  log_.Draw(gui, "lines",
            {inner.x, tabs.Bottom() + 4, inner.width, inner.Bottom() - tabs.Bottom() - 4});
  if (gui.HitButton("fold", fold)) {
    Unfolded = false;
    log_.ScrollToEnd();
  }
  return at;
}

Rect SystemLogPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  if (Hidden()) return {};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const Rect place{at.x / unit, at.y / unit, at.width / unit, at.height / unit};
  // Both ways of drawing work in units, so the place is divided by the unit before and the answer
  // multiplied after. A tap that folds or unfolds shows from the next event on.
  const Rect drawn = Unfolded ? DrawUnfolded(gui, place) : DrawFolded(gui, place);
  return {drawn.x * unit, drawn.y * unit, drawn.width * unit, drawn.height * unit};
}

}  // namespace hud
