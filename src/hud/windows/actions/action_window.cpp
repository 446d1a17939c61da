#include "hud/windows/actions/action_window.h"

#include "net/records/quick_slots.h"

namespace hud {

void ActionWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.Add("Actions", Actions);
  table.Add("Run", Run);
  table.Add("Enabled", Enabled);
  table.Add("IsOn", IsOn);
  table.Add("Label", Label);
  table.Add("Icon", Icon);
}

void ActionWindow::OnOpened() {
  entries_.clear();
  for (const std::uint32_t action : Actions())
    entries_.push_back({.Kind = static_cast<std::uint8_t>(net::QuickSlotKind::Action),
                        .Id = action,
                        .Name = Label(action)});
}

void ActionWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Margin = 12, Top = 48;
  if (gui.Repainting())
    for (GridEntry& entry : entries_) {
      entry.Icon = Icon(entry.Id);
      entry.Enabled = Enabled(entry.Id);
      entry.Lit = IsOn(entry.Id);
    }
  const int tapped = grid_.Draw(
      gui, skin_, {Margin, Top, size.x - 2 * Margin, size.y - Top - Margin}, entries_, &drag_);
  if (tapped >= 0) Run(entries_[static_cast<std::size_t>(tapped)].Id);
}

void ActionWindow::Sample(std::string_view) {
  Open = true;
}

}  // namespace hud
