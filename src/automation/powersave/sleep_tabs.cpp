/*
 * Draws the tabbed page of the dark screen: a bar of titles, and below it the page of the selected
 * tab. The bar comes first because a press there changes `SelectedTab` at once, so the switch that
 * follows already draws the new page. Status, messages and sales are drawn by members of their
 * own, while the event list is put together here from the journal. The bar hears input on each
 * call but paints only on a repaint.
 */
#include "automation/powersave/sleep_tabs.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "automation/powersave/sleep_journal.h"
#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"

namespace automation {

using engine::Align;
using engine::Color;
using engine::Rect;

namespace {

// The kind is used as an index with no check of its range, so the rows must stand in the order of
// `SleepEventKind`, and a new kind needs a row of its own.
Color EventKindColour(SleepEventKind kind) {
  constexpr std::array<Color, 12> Inks{{
      {0.70f, 0.70f, 0.70f, 1},  // Status
      {1.00f, 0.38f, 0.38f, 1},  // Death
      {0.50f, 0.72f, 0.95f, 1},  // Town
      {0.95f, 0.85f, 0.35f, 1},  // LevelUp
      {0.45f, 0.85f, 0.45f, 1},  // Social
      {0.82f, 0.82f, 0.50f, 1},  // Pick
      {1.00f, 0.62f, 0.18f, 1},  // RarePick
      {0.40f, 0.85f, 0.85f, 1},  // Whisper
      {0.62f, 0.62f, 0.90f, 1},  // Unique
      {0.90f, 0.32f, 0.28f, 1},  // Alert
      {0.40f, 0.70f, 1.00f, 1},  // Connection
      {0.78f, 0.68f, 0.40f, 1},  // Trade
  }};
  return Inks[static_cast<std::size_t>(kind)];
}

}  // namespace

SleepTabs::SleepTabs(const hud::HudKit& kit, const ReplyBox::Services& services)
    : kit_(kit), data_(services.Data), journal_(services.Journal), messages_(services) {}

// The title is built again only when the unread count or the generation of the texts has changed.
// `titleUnread_` starts at -1, which no real count equals, so the first call builds it. Three
// unread messages add " (3)", none leaves the bare word. The view points into `title_` and holds
// until the next rebuild.
std::string_view SleepTabs::MessagesTabTitle() {
  const int unread = journal_.MessageLog.UnreadCount;
  if (titleUnread_ == unread && titleLanguage_ == data_.Generation()) return title_;
  titleUnread_ = unread;
  titleLanguage_ = data_.Generation();
  title_ = data_.LookUpText("TVM_SLEEP_TAB_MESSAGES");
  if (unread > 0) title_ += fmt::format(" ({})", unread);
  return title_;
}

// Only the selected tab counts: a list that still rolls in a tab out of sight is not reported, and
// the status and sales tabs never are.
bool SleepTabs::Moves() const {
  return (SelectedTab == Messages && messages_.Moves()) ||
         (SelectedTab == Events && events_.Moves());
}

void SleepTabs::DrawBar(const SleepPainter& paint) {
  constexpr float X = 0.018f, Width = 0.964f, Top = 0.2f, Height = 0.045f, Line = 0.7f;
  constexpr float Each = Width / static_cast<float>(Tabs);
  const std::array<std::string_view, Tabs> titles{
      data_.LookUpText("TVM_SLEEP_TAB_STATUS"), MessagesTabTitle(),
      data_.LookUpText("TVM_SLEEP_TAB_SALES"), data_.LookUpText("TVM_SLEEP_EVENTS")};
  engine::Gui& gui = paint.Gui;
  for (std::uint8_t i = 0; i < Tabs; ++i) {
    const Tab tab{i};
    // With four tabs each is 0.241 wide, so the third begins at 0.018 + 2 * 0.241 = 0.5. The area
    // that hears is a little taller than the title.
    const Rect at = paint.ScreenRect(X + Each * static_cast<float>(i), Top, Each, Height + 0.01f);
    // The exchange stands last, so the tab changes only on a press inside this rectangle. Pressing
    // the tab that is already selected leaves the lists where they were scrolled to.
    if (gui.Hears({"tab", i}, at) && gui.Event().Kind == engine::GuiEventKind::Press &&
        std::exchange(SelectedTab, tab) != tab) {
      events_.ScrollToTop();
      messages_.ScrollToTop();
    }
    if (!gui.Repainting()) continue;
    const bool selected = SelectedTab == tab,
               waits = tab == Messages && journal_.MessageLog.UnreadCount > 0;
    paint.Text({at.x + 0.05f * at.width, at.y, 0.9f * at.width, Height * paint.Size().y}, titles[i],
               0.022f,
               {selected ? night::Light
                : waits  ? night::Cyan
                         : night::Dim,
                selected});
    if (!selected) continue;
    // At least two pixels, so that the line under the title does not vanish on a low screen.
    const float high = std::max(2.0f, 0.004f * paint.Size().y);
    gui.Fill({at.x + (1 - Line) / 2 * at.width, 0.2445f * paint.Size().y, Line * at.width, high},
             paint.Shade(paint.Classic ? night::Light : hud::ink::Saffron));
  }
  paint.DrawSeparator(X, 0.25f, Width);
}

void SleepTabs::DrawSleepTabs(const SleepPainter& paint) {
  DrawBar(paint);
  switch (SelectedTab) {
    case Messages:
      return messages_.DrawMessagesTab(paint);
    case Sales:
      return sales_.DrawSalesTab(paint, data_, journal_);
    case Events:
      return DrawEventList(paint);
    // `Status` ends up here. `Tabs` is the count of the tabs and has no page of its own.
    default:
      return status_.DrawStatusTab(paint, kit_, journal_);
  }
}

void SleepTabs::DrawEventList(const SleepPainter& paint) {
  const auto& events = journal_.EventLog.Entries;
  if (events.Count() == 0)
    paint.Text(paint.ScreenRect(night::Left, night::Top, night::Width, 0.04f),
               data_.LookUpText("TVM_SLEEP_NO_EVENTS"), 0.025f,
               {night::Dim, false, Align::MiddleLeft});
  events_.Draw(paint, {night::Top, night::Bottom, data_.Generation()}, events,
               [this](const SleepEvent& event) {
                 using enum SleepEventKind;
                 return SleepList::Line{.Text = journal_.TextOf(event),
                                        .Ink = EventKindColour(event.Kind),
                                        .Bold = event.Kind == RarePick || event.Kind == Alert};
               });
}

}  // namespace automation
