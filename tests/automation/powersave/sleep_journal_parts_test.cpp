/*
 * Checks the small parts of the sleep journal: how numbers and times are written, how paces are
 * worked out, what the logs keep, what has come since an earlier count, and how threats and
 * running times are ranked. Times are handed in as plain seconds, so no test has to wait.
 */
#include <gmock/gmock.h>

#include "automation/powersave/hunt_exp_statistics.h"
#include "automation/powersave/sleep_logs.h"
#include "automation/powersave/sleep_numbers.h"
#include "automation/powersave/sleep_status.h"
#include "automation/powersave/wake_summary.h"

namespace automation {
namespace {

std::string Text(const hud::ShortText& text) {
  return std::string(std::string_view(text));
}

TEST(SleepNumbersTest, WritesAmountsAndTimes) {
  EXPECT_EQ(Text(SignedNumber(1'284'560)), "+1,284,560");
  EXPECT_EQ(Text(SignedNumber(-7)), "-7");
  // All bits set is more than a signed number holds, so it is capped at the largest one; a plain
  // conversion would give -1.
  EXPECT_EQ(Text(SignedNumber(WholeGold(~std::uint64_t{0}))), "+9,223,372,036,854,775,807");
  // A loss too small to show, such as -0.001, rounds to zero and must lose its minus too.
  const std::pair<double, const char*> percents[] = {{0, "+0.00 %"},
                                                     {12.466, "+12.47 %"},
                                                     {-0.5, "-0.50 %"},
                                                     {-0.001, "+0.00 %"},
                                                     {1e6, "+1,000,000.00 %"}};
  for (const auto& [percent, text] : percents) EXPECT_EQ(Text(SignedPercent(percent)), text);
  // The clock runs on past 24 hours. The rough form drops seconds, so 59 s reads 0m; the exact one
  // drops them from an hour on, so 11,560 s, which is 3 h 12 m 40 s, reads 3h 12m.
  const struct {
    double Seconds;
    const char *Clock, *Rough, *Exact;
  } times[] = {{59, "00:00:59", "0m", "59s"},
               {3'599, "00:59:59", "59m", "59m 59s"},
               {3'600, "01:00:00", "1h 00m", "1h 00m"},
               {11'560, "03:12:40", "3h 12m", "3h 12m"},
               {172'800, "48:00:00", "2d 0h", "2d 00h"}};
  for (const auto& [seconds, clock, rough, exact] : times) {
    EXPECT_EQ(Text(ClockText(seconds)), clock);
    EXPECT_EQ(Text(DurationText(seconds)), rough);
    EXPECT_EQ(Text(ExactDurationText(seconds)), exact);
  }
  EXPECT_EQ(Text(DurationText({})), "--");
}

TEST(HuntStatisticsTest, TellsGainsAndPaces) {
  // Across a level both ends are added: 5 percent up to level 11 and 5 beyond it make 10.
  const HuntExpStatistics hunt{.Start = {.Level = 10, .ExpPercent = 95, .Gold = 500}};
  const HuntProgress now{.Level = 11, .ExpPercent = 5, .Gold = 200};
  EXPECT_DOUBLE_EQ(hunt.ExpGained(now), 10);
  EXPECT_EQ(hunt.GoldGained(now), -300);
  EXPECT_EQ(PerHour(10, 59), 0);
  EXPECT_DOUBLE_EQ(PerHour(10, 60), 600);
  EXPECT_EQ(TimeToLevel(50, 0.0001), std::nullopt);
  EXPECT_DOUBLE_EQ(*TimeToLevel(50, 100), 1'800);

  // Only a falling count is drinking. From 30 to 20 and from 200 to 190 make 20 in 600 s, one
  // every 30 s, so 190 last 5,700 s. Then mana falls by 5, one every 120 s, and its last 5 are
  // gone after 600 s.
  PotionUseCounters use;
  use.Refresh(30, 10);
  EXPECT_EQ(use.TimeLeft(600), std::nullopt) << "nobody has drunk any";
  use.Refresh(20, 10);
  use.Refresh(200, 10);  // he has bought some
  use.Refresh(190, 10);
  EXPECT_DOUBLE_EQ(*use.TimeLeft(600), 190 * 30);
  use.Refresh(190, 5);
  EXPECT_DOUBLE_EQ(*use.TimeLeft(600), 5 * 120) << "mana is gone first";
}

TEST(SleepLogsTest, KeepTheNewestAndCountAll) {
  // The newest entry stands first. What falls out of the log is still counted, while a message he
  // sends himself is neither unread nor changes the last sender.
  SleepMessageLog messages;
  for (int i = 0; i < 1'001; ++i) messages.Add({.Name = "Isolde", .Text = std::to_string(i)});
  messages.Add({.Name = "Wren", .Text = "yes", .Outgoing = true});
  EXPECT_EQ(messages.Entries.Count(), 1'000u);
  EXPECT_EQ(messages.Entries[1].Text, "1000");
  EXPECT_EQ(messages.UnreadCount, 1'001);
  EXPECT_EQ(messages.LastPmSender(), "Isolde");

  SleepSalesLog sales;
  for (int i = 0; i < 13; ++i) sales.Add({.Gold = 10});
  sales.Add({.Gold = 1, .Silk = 300});
  EXPECT_EQ(sales.Entries.Count(), 12u);
  EXPECT_EQ(sales.SaleCount, 14);
  EXPECT_EQ(sales.GoldTotal, 130u) << "what was paid in silk brings no gold";

  SleepEventLog events;
  events.Add({.Kind = SleepEventKind::Pick, .Number = 1});
  events.Add({.Kind = SleepEventKind::Death});
  // The number stays with an entry while its place moves. Of 1,500 finds and one death a thousand
  // fit: the 999 newest finds, 1500 down to 502, and the death behind them at place 999.
  const std::uint32_t death = events.Entries.NumberOf(0);
  for (int i = 2; i <= 1'500; ++i) events.Add({.Kind = SleepEventKind::Pick, .Number = i});
  EXPECT_EQ(events.Entries.Count(), 1'000u);
  EXPECT_EQ(events.Entries.PlaceOf(death), 999u) << "finds push out finds";
  EXPECT_EQ(events.Entries[999].Kind, SleepEventKind::Death);
  EXPECT_EQ(events.Entries[998].Number, 502);
  for (int i = 0; i < 1'000; ++i) events.Add({.Kind = SleepEventKind::Whisper});
  events.Add({.Kind = SleepEventKind::Pick, .Number = 7});
  EXPECT_EQ(events.Entries[0].Number, 7) << "what is new shows, though it is of less weight";

  NetworkOutageTracker line;
  EXPECT_EQ(line.MarkUp(1), std::nullopt);
  EXPECT_TRUE(line.MarkDown(10));
  // A second report doesn't start the outage anew, so it lasts from 10 to 24.
  EXPECT_FALSE(line.MarkDown(12));
  EXPECT_EQ(line.MarkUp(24), 14);
  EXPECT_FALSE(line.IsDown());
}

TEST(WakeSummaryTest, TellsOnlyWhatHasComeSince) {
  const WakeCounters before{
      .GoldGained = 900, .StallGold = 50, .Kills = 7, .PickedItems = {{1, 4}, {2, 1}}};
  // Gold gained may fall below zero, here to -800, while stall gold stops at 0 instead of -30.
  // Item 2 hasn't changed and is left out.
  const WakeCounters now{
      .GoldGained = 100, .StallGold = 20, .Kills = 9, .PickedItems = {{1, 9}, {2, 1}, {3, 2}}};
  const WakeCounters night = now.Since(before);
  EXPECT_EQ(night.GoldGained, -800);
  EXPECT_EQ(night.StallGold, 0u);
  EXPECT_EQ(night.Kills, 2);
  EXPECT_THAT(night.PickedItems, testing::ElementsAre(std::pair(1, 5), std::pair(3, 2)));
}

TEST(SleepStatusTest, KnowsWhoIsDangerousAndWhatEndsFirst) {
  using enum ThreatKind;
  // The game master's name goes before any state, and a state before the cape.
  const struct {
    const char* Name;
    std::uint8_t PvpState, Cape;
    ThreatKind Kind;
  } people[] = {{"Wren", 0, 0, None},
                {"Wren", 0, 3, Cape},
                {"Wren", 1, 3, Attacker},
                {"Wren", 2, 0, Murderer},
                {"[GM]Orla", 2, 3, GameMaster}};
  for (const auto& [name, state, cape, kind] : people)
    EXPECT_EQ(ThreatKindOf(name, state, cape), kind) << name << +state << +cape;

  using enum SleepTimedEntry::Right;
  SleepStatusData status;
  // The kind goes before the time: premium leads though it runs longest. Among buffs the one that
  // ends soonest comes first, and one without a known time last.
  status.TimedEntries = {{"unknown", {}, Buff},
                         {"long", 900, Buff},
                         {"ticket", 5'000, Ticket},
                         {"short", 9, Buff},
                         {"premium", 9'000, Premium}};
  status.SortTimed();
  std::vector<std::string> order;
  for (const SleepTimedEntry& one : status.TimedEntries) order.push_back(one.Name);
  EXPECT_THAT(order, testing::ElementsAre("premium", "ticket", "short", "long", "unknown"));
}

}  // namespace
}  // namespace automation
