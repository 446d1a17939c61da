/*
 * Keeps one line of speech for each speaker and draws it as a bubble over his head until its time
 * is up. `Say` only stores the line; its clock starts in the next repaint, where `OnGui` also
 * drops old lines before it draws the rest. Positions come from the heads on the screen, and
 * `Above`, which the name plates set, lifts a bubble over the plate.
 */
#include "hud/overlay/overhead_chat_lines.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/gui/gui.h"
#include "hud/game_hud.h"
#include "hud/kit/texts.h"
#include "hud/layout/rects.h"
#include "hud/overlay/plate_rules.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr int BehindHud = 10;
constexpr double FadeOut = 0.4;

// Counts bytes, not letters: 50 bytes stay for 6 seconds, and from 100 on it is 9.
double LengthOf(std::string_view text) {
  constexpr double Shortest = 3, Longest = 9, PerByte = 0.06;
  return std::clamp(Shortest + PerByte * static_cast<double>(text.size()), Shortest, Longest);
}

}  // namespace

void OverheadChatLines::Say(std::uint32_t uniqueId, std::string text, engine::Color ink) {
  // New words replace the old ones at once, and an empty text just takes them away.
  std::erase_if(lines_, [uniqueId](const Line& line) { return line.UniqueId == uniqueId; });
  if (!text.empty()) lines_.push_back({uniqueId, std::move(text), ink, -1});
}

Rect OverheadChatLines::Draw(engine::Gui& gui, const Line& line, Vec2 head) const {
  constexpr float Widest = 190, Edge = 7, Tail = 6, AboveName = 3;
  const TextLook look{.Size = 12.6f, .Ink = line.Ink, .Wrap = true};
  Vec2 text = gui.MeasureText(line.Text, StyleOf(look), Widest);
  text.x = std::min(text.x + 1, Widest);
  const Vec2 size = text + Vec2(2 * Edge, Edge + 2);
  const Rect paper{head.x - size.x / 2, head.y - AboveName - Tail - size.y, size.x, size.y};
  const engine::Color ground = ink::Window.WithAlpha(0.78f);
  gui.Box(paper, {.Fill = ground, .Line = ink::Edge.WithAlpha(0.8f), .LineWidth = 1, .Radius = 5});
  // The tail is a stack of strips 11, 9, 7, 5, 3 and 1 wide. They begin where the paper ends,
  // because two layers of the half-clear ground would show darker.
  for (int row = 0; row < static_cast<int>(Tail); ++row) {
    const float half = Tail - static_cast<float>(row) - 0.5f;
    gui.Fill({head.x - half, paper.Bottom() + static_cast<float>(row), 2 * half, 1}, ground);
  }
  DrawText(gui, {paper.x + Edge, paper.y + Edge / 2, text.x, text.y}, line.Text, look);
  return paper;
}

void OverheadChatLines::OnGui(engine::Gui& gui) {
  if (!gui.Repainting() || lines_.empty()) return;
  const double now = gui.RealTime();
  for (Line& line : lines_)
    if (line.Since < 0) line.Since = now;
  std::erase_if(lines_,
                [now](const Line& line) { return now - line.Since >= LengthOf(line.Text); });

  const auto behind = gui.Depth(BehindHud);
  const float unit = hud_.Screen().HudUnit();
  const auto units = gui.Scale(unit);
  Rect all;
  for (const Line& line : lines_) {
    const HeadsOnScreen::Head* head = hud_.Heads.Of(gui, line.UniqueId);
    // The line is only skipped, and its time runs on, so it can still appear if the speaker comes
    // near soon enough.
    if (!head || !InDrawRange(head->Distance, false)) continue;
    const double left = LengthOf(line.Text) - (now - line.Since);
    // Full until the last 0.4 seconds; with 0.1 left it is a quarter.
    const auto faint = gui.Opacity(static_cast<float>(std::min(1.0, left / FadeOut)));
    // Heads are in pixels, but `Draw` works in scaled units, hence the division. `ToScreen` turns
    // the answer back for the log.
    const Rect paper = gui.ToScreen(Draw(gui, line, (head->At - Vec2(0, head->Above)) / unit));
    all = all.width > 0 ? UnionRect(all, paper) : paper;
  }
  if (all.width > 0) hud_.DrawLog.Drew("hud", "OverheadChat", all, OwnEngine().Time().Frame());
}

}  // namespace hud
