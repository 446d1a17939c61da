/*
 * Draws the fixed panels of the HUD one after another, in the order of one table that also names
 * the element of the layout each stands on. A panel is bound to the row of its name, and rows
 * without one are skipped. On each event a bound panel is tested for cover, faded, placed and
 * drawn; a repaint then keeps its place on the screen for the next test.
 */
#include "hud/panels/hud_panels.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string>

#include "hud/layout/cover_fade.h"
#include "hud/layout/rects.h"

namespace hud {

namespace {

constexpr auto Rows = std::to_array<PanelRow>({
    {"PlayerFrame", "hpmp"},  {"PetFrame", "hpmp"},      {"TargetFrame", ""},
    {"TargetEquip", ""},      {"SiegeHud", ""},          {"Buffs", "buffs"},
    {"Minimap", "minimap"},   {"EventWord", ""},         {"ServerEvent", ""},
    {"SystemLog", "system"},  {"SideNotices", ""},       {"WornWarning", ""},
    {"AvatarStrip", ""},      {"Notices", "notices"},    {"Stats", ""},
    {"AutoAlchemyBadge", ""}, {"Casting", ""},           {"QuestGather", ""},
    {"CosBar", "pets"},       {"QuestTracker", "quest"}, {"StatusLine", ""},
    {"MenuButtons", ""},      {"Underbar", ""},          {"TouchButtons", ""},
    {"TargetModes", ""},      {"DraughtSlots", ""},      {"QuickSlots", ""},
    {"WeaponSets", ""},       {"Berserk", "hpmp"},       {"Spirit", "devil"},
});

}  // namespace

std::span<const PanelRow> PanelRows() {
  return Rows;
}

HudPanels::HudPanels(const HudLayout& layout, HudDrawLog& log) : layout_(layout), log_(log) {
  for (const PanelRow& row : Rows) entries_.push_back({&row});
}

// Rows are made only in the constructor, so a name the table lacks throws. A second panel of the
// same name takes the place of the first.
void HudPanels::Bind(HudPanel& panel) {
  const auto found = std::ranges::find(entries_, panel.Name(), [](auto& e) { return e.Row->Name; });
  if (found == entries_.end())
    throw std::logic_error("no row for the panel " + std::string(panel.Name()));
  found->Panel = &panel;
}

void HudPanels::Unbind(HudPanel& panel) {
  for (Entry& entry : entries_)
    if (entry.Panel == &panel) entry.Panel = nullptr;
}

// Null both for a name without a row and for a row that has no panel now.
HudPanel* HudPanels::Find(std::string_view name) const {
  const auto found = std::ranges::find(entries_, name, [](auto& e) { return e.Row->Name; });
  return found == entries_.end() ? nullptr : found->Panel;
}

void HudPanels::DrawPanel(Entry& entry, engine::Gui& gui, const HudScreen& screen,
                          std::int64_t frame) {
  HudPanel& panel = *entry.Panel;
  // What lies on another panel of its element goes and comes with that.
  const std::string_view element = entry.Row->Element;
  const auto isCoveredBeneath = [&](const Entry& other) {
    return other.Panel && other.Row->Element == element && Overlap(other.Place, entry.Place) &&
           IsCovered(other.Place);
  };
  // Asks about the place of the last repaint, since the new one is known only after drawing. Place
  // stays when the panel has faded out, though DrawnAt is emptied, so that it can tell when the
  // window has gone.
  const bool covered = IsCovered(entry.Place) ||
                       (!element.empty() && std::ranges::any_of(entries_, isCoveredBeneath));
  const float shown = FadeUnderWindows(entry.Shown, covered, gui);
  if (shown <= 0) {
    panel.DrawnAt = {};
    return;
  }
  const auto names = gui.Names(entry.Row->Name);
  const auto placed = layout_.In(gui, entry.Row->Element);
  const auto faint = gui.Opacity(shown);
  const std::uint32_t before = gui.DrawnSoFar();
  const engine::Rect drawn = panel.Draw(gui, screen, layout_.DefaultRect(entry.Row->Element));
  // Some panels answer an empty rectangle on events other than a repaint; taking that over would
  // wipe Place and with it the test for cover.
  if (!gui.Repainting()) return log_.Passed("hud", entry.Row->Name);
  entry.Place = panel.DrawnAt = drawn.width > 0 ? gui.ToScreen(drawn) : engine::Rect{};
  if (drawn.width > 0)
    log_.Drew("hud", entry.Row->Name, panel.DrawnAt, frame, gui.DrawnSoFar() > before);
}

void HudPanels::Draw(engine::Gui& gui, const HudScreen& screen, std::int64_t frame) {
  for (Entry& entry : entries_) {
    if (!entry.Panel || layout_.IsHidden(entry.Row->Element)) continue;
    entry.Failures.Guard([&] { DrawPanel(entry, gui, screen, frame); });
  }
}

}  // namespace hud
