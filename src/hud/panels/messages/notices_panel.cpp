/*
 * Shows at most one line of each kind, stacked from the top in the order of the kinds, and lets
 * each fade out after five seconds. An empty text means that the slot is free. The time runs from
 * the first repaint that shows the line, not from Add.
 */
#include "hud/panels/messages/notices_panel.h"

#include <algorithm>
#include <utility>

#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

void NoticesPanel::Members(MemberTable& table) {
  table.AddOperation("Add", [this](std::string_view text) { Add(std::string(text), Notice); });
}

// An unknown kind becomes a Notice, so the index stays in range. The whole slot is replaced, which
// also resets Seen and starts the time anew.
void NoticesPanel::Add(std::string text, int kind) {
  if (kind < 0 || kind >= static_cast<int>(lines_.size())) kind = Notice;
  lines_[static_cast<std::size_t>(kind)] = {.Text = std::move(text)};
}

void NoticesPanel::ForgetUnseen() {
  for (Line& line : lines_)
    if (!line.Seen) line.Text.clear();
}

Rect NoticesPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  constexpr double Stays = 5, Fades = 0.6;
  constexpr std::array Inks{ink::Saffron, ink::Linen, ink::Good};
  if (!gui.Repainting()) return {};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const Rect place{at.x / unit, at.y / unit, at.width / unit, at.height / unit};
  float top = place.y;
  for (std::size_t kind = 0; kind < lines_.size(); ++kind) {
    Line& line = lines_[kind];
    if (line.Text.empty()) continue;
    if (!std::exchange(line.Seen, true)) line.Since = gui.RealTime();
    const double left = Stays - (gui.RealTime() - line.Since);
    if (left <= 0) {
      line.Text.clear();
      continue;
    }
    const TextLook look{.Size = text_size::Title,
                        .Ink = Inks[kind],
                        .At = engine::Align::UpperCenter,
                        .Bold = true,
                        .Wrap = true,
                        .Effect = engine::GuiStyle::TextEffect::Outline};
    const float height = gui.MeasureText(line.Text, StyleOf(look), place.width).y;
    // Full until the last 0.6 seconds: after 4.7 seconds 0.3 are left, which gives a half.
    const auto faint = gui.Opacity(static_cast<float>(std::clamp(left / Fades, 0.0, 1.0)));
    DrawText(gui, {place.x, top, place.width, height}, line.Text, look);
    top += height + 2;
  }
  return top > place.y ? Rect{at.x, at.y, at.width, (top - place.y) * unit} : Rect{};
}

}  // namespace hud
