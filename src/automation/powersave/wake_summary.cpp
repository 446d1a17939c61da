/*
 * Tells what a night has brought by taking the counters at its start from those at its end.
 * `StoreWakeBaseline` must be called when the night begins, `BuildWakeSummary` when it ends, and
 * `Show` after that. The lines are kept as finished text, so what the journal counts later no
 * longer changes them. While `Shown` holds, `DrawWakeSummary` paints the panel and hides it after
 * a minute or on a press of its button.
 */
#include "automation/powersave/wake_summary.h"

#include <algorithm>
#include <fmt/format.h>

#include "automation/powersave/sleep_journal.h"
#include "automation/powersave/sleep_numbers.h"
#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "hud/kit/colors.h"

namespace automation {

using engine::Align;
using engine::Rect;

// Everything is copied by value, the map of picked items too, so the baseline stays as it was
// while the journal goes on counting.
WakeCounters WakeCounters::Capture(const SleepJournal& journal) {
  const HuntExpStatistics& hunt = journal.HuntStats;
  return {.ExpGained = hunt.ExpGained(journal.Progress),
          .GoldGained = hunt.GoldGained(journal.Progress),
          .SpGained = hunt.SpGained(journal.Progress),
          .ItemsPicked = hunt.ItemsPicked,
          .SilkEarned = journal.SalesLog.SilkTotal,
          .StallGold = journal.SalesLog.GoldTotal,
          .Kills = hunt.Kills,
          .Deaths = journal.EventLog.OwnDeaths,
          .Messages = journal.MessageLog.ReceivedCount,
          .Uniques = journal.UniqueCount,
          .Sales = journal.SalesLog.SaleCount,
          .PickedItems = journal.PickedItems};
}

// Experience, gold and skill points are subtracted as they are, because they can fall as well as
// rise: a night may end with less gold than it began. The other counters go through `more` and
// never come out negative.
WakeCounters WakeCounters::Since(const WakeCounters& baseline) const {
  // Compares before it subtracts, as `StallGold` is unsigned: 5 now against 8 then gives 0, where
  // a plain subtraction would wrap round to a huge number.
  const auto more = [](auto now, auto then) { return now > then ? now - then : 0; };
  WakeCounters night{.ExpGained = ExpGained - baseline.ExpGained,
                     .GoldGained = GoldGained - baseline.GoldGained,
                     .SpGained = SpGained - baseline.SpGained,
                     .ItemsPicked = more(ItemsPicked, baseline.ItemsPicked),
                     .SilkEarned = more(SilkEarned, baseline.SilkEarned),
                     .StallGold = more(StallGold, baseline.StallGold),
                     .Kills = more(Kills, baseline.Kills),
                     .Deaths = more(Deaths, baseline.Deaths),
                     .Messages = more(Messages, baseline.Messages),
                     .Uniques = more(Uniques, baseline.Uniques),
                     .Sales = more(Sales, baseline.Sales)};
  for (const auto& [thing, pieces] : PickedItems) {
    // A kind that the baseline does not have counts as 0 then, so all its pieces are new. Kinds
    // without a gain are left out of the result, which keeps them out of the summary.
    const auto then = baseline.PickedItems.find(thing);
    const auto gained = pieces - (then == baseline.PickedItems.end() ? 0 : then->second);
    if (gained > 0) night.PickedItems[thing] = gained;
  }
  return night;
}

void WakeSummary::StoreWakeBaseline(const SleepJournal& journal, NightTime now) {
  baseline_ = WakeCounters::Capture(journal);
  since_ = now;
  // A summary of an earlier night goes away as soon as a new one begins.
  shown_ = false;
}

std::string WakeSummary::PickedItemsSummary(const WakeCounters& night,
                                            const SleepJournal& journal) {
  constexpr std::size_t Named = 3;
  std::vector<std::pair<std::uint32_t, std::int64_t>> most(night.PickedItems.begin(),
                                                           night.PickedItems.end());
  // The map hands its entries over by rising id and the sort is stable, so of equal counts the
  // lower id comes first. Counts of 5, 9, 5 and 2 become 9, 5, 5, and the 2 is dropped.
  std::ranges::stable_sort(most, std::greater(), &std::pair<std::uint32_t, std::int64_t>::second);
  if (most.size() > Named) most.resize(Named);
  std::string text;
  for (const auto& [thing, pieces] : most)
    text += fmt::format("{}{} x{}", text.empty() ? "" : ", ", journal.NameOfThing(thing), pieces);
  return text;
}

void WakeSummary::BuildWakeSummary(const gamedata::GameDataContext& data,
                                   const SleepJournal& journal, double slept) {
  const WakeCounters night = WakeCounters::Capture(journal).Since(baseline_);
  lines_.clear();
  const auto add = [&](std::string_view key, std::string_view value) {
    // An empty key is not looked up and leaves the label empty, by which `DrawWakeSummary` knows a
    // value that stands alone.
    lines_.push_back({.Label = std::string(key.empty() ? key : data.LookUpText(key)),
                      .Value = std::string(value)});
  };
  const auto number = [](int count) { return hud::ShortText("{}", count); };
  add("TVM_SLEEP_WAKE_SLEPT", ClockText(slept));
  add("TVM_PS_KILLS", number(night.Kills));
  add("TVM_PS_EXP", SignedPercent(night.ExpGained));
  add("TVM_PS_GOLD", SignedNumber(night.GoldGained));
  add("TVM_PS_SP", SignedNumber(night.SpGained));
  add("TVM_SLEEP_WAKE_ITEMS", hud::GroupedNumber(night.ItemsPicked));
  // Must follow the line with the number of items directly, since it has no label and reads as its
  // continuation.
  if (const std::string things = PickedItemsSummary(night, journal); !things.empty())
    add("", things);
  add("TVM_SLEEP_MY_DEATHS", number(night.Deaths));
  add("TVM_SLEEP_TAB_MESSAGES", number(night.Messages));
  add("TVM_SLEEP_WAKE_UNIQUES", number(night.Uniques));
  // Without a sale the whole line is left out, and silk is named only if some was earned.
  if (night.Sales > 0) {
    std::string sold = fmt::format("{}   {}", night.Sales,
                                   std::string_view(SignedNumber(WholeGold(night.StallGold))));
    if (night.SilkEarned > 0)
      sold += fmt::format("   +{} Silk", std::string_view(hud::GroupedNumber(night.SilkEarned)));
    add("TVM_SLEEP_WAKE_SALES", sold);
  }
  // Pushed directly because `add` cannot set a colour. Only an end of the hunt since the baseline
  // is asked for, so one from an earlier night is not told again.
  if (std::string why = journal.HuntEndSince(since_); !why.empty())
    lines_.push_back({{}, std::move(why), night::Alarm});
  engine::AppendLogLine(fmt::format(
      "Power save wake summary: {} kills, exp {}, gold {}, items {}, deaths {}, messages {}, "
      "uniques {}, sold {}",
      night.Kills, std::string_view(SignedPercent(night.ExpGained)), night.GoldGained,
      night.ItemsPicked, night.Deaths, night.Messages, night.Uniques, night.Sales));
}

void WakeSummary::Show(double now) {
  // If nothing has been built yet there are no lines, and the panel stays hidden. `now` must come
  // from the same clock as `RealTime()` of the gui, as the two are compared when drawing.
  shown_ = !lines_.empty();
  shownAt_ = now;
}

void WakeSummary::DrawWakeSummary(const SleepPainter& paint,
                                  const gamedata::GameDataContext& data) {
  constexpr float Width = 0.4f, Inner = 0.36f, Step = 0.043f, Head = 0.09f, Foot = 0.085f;
  constexpr double Stays = 60;  // seconds
  engine::Gui& gui = paint.Gui;
  if (gui.RealTime() > shownAt_ + Stays) return Hide();
  const auto front = gui.Depth(-7);
  // The panel grows with its lines and stays centred: ten lines make 0.43 + 0.09 + 0.085 = 0.605
  // of the height.
  const float height = static_cast<float>(lines_.size()) * Step + Head + Foot;
  const float x = 0.5f - Inner / 2, top = 0.5f - height / 2 + 0.015f;
  const Rect box = paint.ScreenRect(0.5f - Width / 2, 0.5f - height / 2, Width, height);
  gui.Block(box);
  paint.Box(box, {.Opacity = 0.96f, .PlainOpacity = 0.92f, .Framed = true});
  paint.Text(paint.ScreenRect(x, top, Inner, 0.055f), data.LookUpText("TVM_SLEEP_WAKE_TITLE"),
             0.034f, {paint.Classic ? night::Light : hud::ink::Saffron, true});
  paint.DrawSeparator(x, top + 0.06f, Inner);
  float y = top + 0.075f;
  for (const Line& line : lines_) {
    if (line.Label.empty())
      paint.Text(paint.ScreenRect(x, y, Inner, 0.04f), line.Value, 0.02f,
                 {line.Ink, false, Align::MiddleRight});
    else
      paint.DrawLabelValueRow(x, y, Inner, line.Label, line.Value);
    y += Step;
  }
  // `y` now stands below the last line, so the button moves down with the number of lines. The
  // press hides the panel from the next call on, as this one has already painted it.
  if (paint.FramedButton("awake", paint.ScreenRect(0.45f, y + 0.012f, 0.1f, 0.055f),
                         data.LookUpTextOr("UIIT_CTL_OK", "OK"), night::Button))
    Hide();
}

}  // namespace automation
