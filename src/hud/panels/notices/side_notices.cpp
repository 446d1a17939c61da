/*
 * Lays notices out in a run of slots and handles the taps on them. Draw asks each row that isn't
 * hidden for its count, gives it that many slots, and has DrawNotice paint them and hand taps to
 * Tap. Rows with a SideNotice are served by its callbacks; the mentor and the calendar have none
 * and are told apart by element name. A further row without a notice would be taken for the
 * calendar unless CountOf and Tap both learn of it.
 */
#include "hud/panels/notices/side_notices.h"

#include <cmath>

#include "hud/hud_kit.h"
#include "hud/layout/rects.h"
#include "hud/layout/touch_places.h"

namespace hud {

using engine::Rect;

// Two pictures take turns, twice a second.
struct SideNotices::Row {
  std::string_view Element;
  SideNotice SideNotices::*Notice;  // none: a rule of its own
  std::string_view Pictures[2];
};

// The order here is the order of the slots, and a row's index is also its fixed slot once the
// player has moved it. Draw's `waits` has to be as long as this table.
const std::array<SideNotices::Row, 10>& SideNotices::Rows() {
  constexpr std::string_view Guide = "icon/etc/eventguide_1";
  static constexpr std::array<Row, 10> All{{
      {"g_mentor", nullptr, {"icon/etc/wintereventguide_1", "icon/etc/wintereventguide_2"}},
      {"g_calendar", nullptr, {"interface/ifcommon/gopro/summer_event_calendar"}},
      {"g_discord", &SideNotices::Links, {Guide}},
      {"g_letter", &SideNotices::LetterAlarm, {"icon/etc/letteralarm_1", "icon/etc/letteralarm_2"}},
      {"g_reputation", &SideNotices::Reputation, {"icon/etc/mark_fortress3"}},
      {"g_market", &SideNotices::OpenMarketAlarm, {Guide}},
      {"g_event", &SideNotices::ServerEvent, {Guide}},
      {"g_eventguide", &SideNotices::GameGuide, {"icon/etc/icon_rudiment"}},
      {"g_quests", &SideNotices::QuestInfo, {Guide}},
      {"g_filter", &SideNotices::DynamicGuides, {Guide}},
  }};
  return All;
}

int SideNotices::MentorCount() {
  constexpr int FirstGuardianLevel = 40;
  const bool wanted = kit_.Level < FirstGuardianLevel && (DevAllGuides || !InAcademy());
  // Called on each Draw that doesn't hide the row, so `mentorShown_` limits NewGuardian to the
  // moment when the offer begins. Level 39 is still offered one, 40 isn't.
  if (wanted && !mentorShown_ && OpenGuardian) NewGuardian();
  mentorShown_ = wanted;
  return wanted && (OpenGuardian || DevAllGuides) ? 1 : 0;
}

int SideNotices::CalendarCount() const {
  if (!AttendanceOn) return DevAllGuides ? 1 : 0;
  // None counts as one, since the tap then opens the schedules; a known false hides the calendar.
  return AttendanceOn().value_or(true) ? 1 : 0;
}

int SideNotices::CountOf(const Row& row) {
  if (row.Notice) {
    const int count = (this->*row.Notice).Count();
    return count == 0 && DevAllGuides ? 1 : count;
  }
  return row.Element == "g_mentor" ? MentorCount() : CalendarCount();
}

void SideNotices::Tap(const Row& row, int number) {
  if (row.Notice) return (this->*row.Notice).Tapped(number);
  if (row.Element == "g_mentor") {
    constexpr int Step = 9, LooksForGuardian = 6;
    OpenGuardian();
    return GuideTrigger(Step, LooksForGuardian);
  }
  if (AttendanceOn().has_value())
    OpenAttendance();
  else
    ToggleSchedules();
}

// Answers where it is on the screen.
Rect SideNotices::DrawNotice(engine::Gui& gui, const Row& row, int number, Rect at) {
  // Held until the return, so that painting, the hit test and ToScreen share the same placement.
  const auto placed = kit_.Layout.In(gui, row.Element);
  if (gui.Repainting()) {
    // Turns time into 0 or 1: at 3.2 seconds 6.4 leaves 0.4, so 0; at 3.7 seconds 7.4 leaves 1.4,
    // so 1.
    const auto blink = static_cast<std::size_t>(std::fmod(gui.RealTime() * 2, 2));
    std::string_view picture =
        row.Notice ? (this->*row.Notice).Picture(number) : std::string_view();
    // Rows with a single picture leave the second empty and fall back to the first, so they don't
    // blink.
    if (picture.empty()) picture = row.Pictures[row.Pictures[blink].empty() ? 0 : blink];
    skin_.Draw(gui, picture, at);
  }
  if (gui.HitButton(engine::GuiId(row.Element, number), at)) Tap(row, number);
  return gui.ToScreen(at);
}

Rect SideNotices::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  const auto faint = gui.Opacity(Sight.Of(gui, DrawnAt));
  int place = 0;
  Rect all;
  std::array<bool, 10> waits{};  // without a place of its own
  for (std::size_t number = 0; number < Rows().size(); ++number) {
    const Row& row = Rows()[number];
    // One that the player has moved stays there, whatever comes and goes beside it.
    const auto* change = kit_.Layout.FindChange(row.Element);
    const bool moved = change && change->Offset != engine::Vec2(0);
    int own = static_cast<int>(number);
    // A moved row counts up from its own index and leaves `place` alone; the others share `place`.
    // If the first two rows have none and the third has two, that one takes slots 0 and 1 and the
    // fourth starts at 2.
    int& next = moved ? own : place;
    const int count = kit_.Layout.IsHidden(row.Element) ? 0 : CountOf(row);
    waits[number] = count == 0 && !moved;
    for (int i = 0; i < count; ++i) {
      const Rect at = NoticeSlotRect(screen, next++);
      if (i == 0) kit_.Layout.Register(row.Element, at);
      const Rect shown = DrawNotice(gui, row, i, at);
      // The first rectangle replaces the empty one, so that the point 0, 0 isn't joined in.
      all = all.width > 0 ? UnionRect(all, shown) : shown;
    }
  }
  // Behind those that show, so that the player can arrange them all.
  for (std::size_t number = 0; number < Rows().size(); ++number)
    if (waits[number])
      kit_.Layout.Register(Rows()[number].Element, NoticeSlotRect(screen, place++));
  return all;
}

void SideNotices::Members(MemberTable& table) {
  table.Add("DevAllGuides", DevAllGuides);
}

}  // namespace hud
