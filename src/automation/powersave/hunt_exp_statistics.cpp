/*
 * Works out paces and forecasts from plain numbers: how long potions last, what an hour brings and
 * when the next level comes. Spans under a minute give no forecast.
 */
#include "automation/powersave/hunt_exp_statistics.h"

#include <algorithm>

namespace automation {
namespace {

constexpr double SaysNothing = 60, Hour = 3600;  // seconds

}  // namespace

void PotionUseCounters::Kind::Refresh(int count) {
  // Only a fall in the count is use: 50, 47, 100, 98 makes 3 + 2 = 5.
  if (Last && count < *Last) Used += *Last - count;
  Last = count;
}

std::optional<double> PotionUseCounters::Kind::TimeLeft(double seconds) const {
  if (Used == 0 || seconds < SaysNothing) return std::nullopt;
  // With 98 left and 5 used in 600 seconds, they last 98 * 600 / 5 = 11760 seconds.
  return Last.value_or(0) * seconds / static_cast<double>(Used);
}

void PotionUseCounters::Refresh(int hp, int mp) {
  hp_.Refresh(hp);
  mp_.Refresh(mp);
}

std::optional<double> PotionUseCounters::TimeLeft(double seconds) const {
  const auto hp = hp_.TimeLeft(seconds), mp = mp_.TimeLeft(seconds);
  // When both kinds are in use, the one that runs out first decides.
  return hp && mp ? std::min(*hp, *mp) : hp ? hp : mp;
}

double PerHour(double amount, double seconds) {
  return seconds < SaysNothing ? 0 : amount * Hour / seconds;
}

std::optional<double> TimeToLevel(double missingPercent, double percentPerHour) {
  constexpr double Least = 0.0001;
  if (percentPerHour <= Least) return std::nullopt;
  // 40 percent missing at 8 an hour takes 18000 seconds.
  return std::max(0.0, missingPercent) / percentPerHour * Hour;
}

}  // namespace automation
