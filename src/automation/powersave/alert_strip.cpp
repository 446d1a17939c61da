/*
 * Picks one line of text and its color from the journal, and draws it under the clock. `Choose`
 * goes through the possible alerts by urgency and stops at the first that holds. Texts with a time
 * or a distance are kept in members and made anew once per look of the journal, so the views that
 * are handed out hold until the next rebuild.
 */
#include "automation/powersave/alert_strip.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "automation/powersave/sleep_journal.h"
#include "engine/core/clock.h"

namespace automation {

using engine::Color;
using engine::Rect;
using gamedata::ItemWear;

// With the time: he may come to see it hours later.
std::string_view AlertStrip::Warning(const SleepJournal& journal) {
  // `exchange` stores the new look and yields the old one, so the text is built once per look. The
  // counter is separate from `looks_`: with a shared one, a warning built at look 7 would make the
  // threat text of look 7 seem fresh. `LastWarning` must be set before this is called.
  if (std::exchange(warningLook_, journal.Looks) == journal.Looks) return warning_;
  const SleepEvent& last = *journal.LastWarning;
  const std::tm at = engine::LocalTime(std::chrono::system_clock::to_time_t(last.Time));
  warning_ = fmt::format("{:02}:{:02}  {}", at.tm_hour, at.tm_min, journal.TextOf(last));
  return warning_;
}

// The order of the tests is the order of urgency. The last warning stands in it twice: first while
// it is new, in the color of alarm, and at the end in amber, when nothing else is wrong.
AlertStrip::Alert AlertStrip::Choose(const gamedata::GameDataContext& data,
                                     const SleepJournal& journal) {
  const SleepStatusData& status = journal.Status;
  if (journal.JustWarned()) return {Warning(journal), night::Alarm};
  if (!status.Threats.empty()) {
    // The first entry is taken for the nearest one; its place in the list is relied on and not
    // checked. A distance of 12.5 is shown as 13 m.
    const SleepThreatEntry& nearest = status.Threats.front();
    if (std::exchange(looks_, journal.Looks) != journal.Looks)
      threat_ =
          fmt::format("{}  ({} m)", journal.ThreatText(nearest), std::lround(nearest.Distance));
    return {threat_, night::Alarm};
  }
  if (journal.Outages.IsDown()) return {data.LookUpText("TVM_SLEEP_NET_DOWN"), night::Alarm};
  if (const int broken = status.Worn(ItemWear::Broken); broken > 0)
    return {gear_.Of(data, "TVM_SLEEP_GEAR_BROKEN", broken), night::Broken};
  if (const int worn = status.Worn(ItemWear::NearBreaking); worn > 0)
    return {gear_.Of(data, "TVM_SLEEP_GEAR_WORN", worn), night::Amber};
  if (std::ranges::any_of(status.Pets, &SleepPetEntry::IsBagFull))
    return {data.LookUpText("TVM_SLEEP_PET_BAG_FULL"), night::Amber};
  if (journal.LastWarning) return {Warning(journal), night::Amber};
  return {};
}

void AlertStrip::DrawAlertStrip(const SleepPainter& paint, const gamedata::GameDataContext& data,
                                const SleepJournal& journal) {
  constexpr float Top = 0.158f, Height = 0.036f, Size = 0.02f;
  // Leaves before `Choose`, so passes that don't paint neither build texts nor use up a look.
  if (!paint.Gui.Repainting()) return;
  const auto [text, ink] = Choose(data, journal);
  if (text.empty()) return;
  const Rect line = paint.ScreenRect(0, Top, 1, Height);
  // On the fully black screen the words stand alone, a little larger and without the pill around
  // them.
  if (paint.FullBlack) return paint.Text(line, text, 0.024f, {ink, true});
  const auto scaled = [&ink](float by) { return Color{ink.r * by, ink.g * by, ink.b * by, 1}; };
  // The margin goes by the height of the screen: at a height of 1000 and a text 300 wide, the pill
  // is 340 wide. It never gets wider than the line.
  const float width =
      std::min(line.width, paint.WidthOf(text, Size, true) + 0.04f * paint.Size().y);
  const Rect pill{(line.width - width) / 2, line.y, width, line.height};
  paint.Gui.Box(
      pill,
      {.Fill = scaled(0.08f), .Line = scaled(0.45f), .LineWidth = 1, .Radius = pill.height / 2});
  paint.Text(pill, text, Size, {ink, true});
}

}  // namespace automation
