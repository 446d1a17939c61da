/*
 * Fills, totals and empties the journals of messages, sales and events, and measures how long a
 * connection was lost. The message and sales logs count an entry before they move it into its
 * list, so their counters go on growing after the list has dropped old entries. Clear resets the
 * list and its counters together.
 */
#include "automation/powersave/sleep_logs.h"

#include <algorithm>

namespace automation {

bool SleepMessageLog::IsLoggedChannel(net::ChatKind channel) {
  using enum net::ChatKind;
  constexpr net::ChatKind Logged[] = {Whisper, GameMaster, Party, Guild, Global, Union, Academy};
  return std::ranges::find(Logged, channel) != std::end(Logged);
}

void SleepMessageLog::Add(SleepMessage message) {
  if (!message.Outgoing) {
    ++UnreadCount;
    ++ReceivedCount;
  }
  Entries.Add(std::move(message));
}

std::string_view SleepMessageLog::LastPmSender() const {
  // The list starts with the newest, so the first match is the latest whisper. The view points
  // into that entry: use it before the next Add or Clear.
  const auto found = std::ranges::find_if(Entries, [](const SleepMessage& one) {
    return one.Channel == net::ChatKind::Whisper && !one.Outgoing && !one.Name.empty();
  });
  return found == Entries.end() ? std::string_view() : found->Name;
}

void SleepMessageLog::Clear() {
  Entries.Clear();
  UnreadCount = ReceivedCount = 0;
}

// Silk is told once more by itself, and counted there.
void SleepSalesLog::Add(SleepSale sale) {
  sale.Count = std::max(1, sale.Count);
  ++SaleCount;
  if (sale.Silk == 0) GoldTotal += sale.Gold;
  Entries.Add(std::move(sale));
}

void SleepSalesLog::Clear() {
  Entries.Clear();
  GoldTotal = 0;
  SilkTotal = 0;
  SaleCount = 0;
}

void SleepEventLog::Add(SleepEvent event) {
  // At 1000 entries the oldest Pick makes room; the entry just added is not considered for that.
  Entries.Add(std::move(event),
              [](const SleepEvent& one) { return one.Kind == SleepEventKind::Pick; });
}

int SleepEventLog::DeathsOf(std::string_view member) const {
  const auto found = MemberDeaths.find(member);
  return found == MemberDeaths.end() ? 0 : found->second;
}

void SleepEventLog::Clear() {
  Entries.Clear();
  OwnDeaths = 0;
  MemberDeaths.clear();
}

bool NetworkOutageTracker::MarkDown(double now) {
  if (since_) return false;
  since_ = now;
  return true;
}

std::optional<double> NetworkOutageTracker::MarkUp(double now) {
  if (!since_) return std::nullopt;
  // The exchange empties since_ as it is read, so a second MarkUp answers none. Down at 100 and up
  // at 130 gives 30.
  return std::max(0.0, now - *std::exchange(since_, std::nullopt));
}

}  // namespace automation
