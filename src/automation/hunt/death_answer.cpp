#include "automation/hunt/death_answer.h"

#include <algorithm>
#include <utility>

namespace automation {

namespace {

constexpr double Pause = 3, AsksAgain = 15, LongestWait = 600, Hour = 3600;  // seconds

}  // namespace

void DeathAnswer::Forget() {
  dead_ = false;
  deaths_ = LongAgo;
}

bool DeathAnswer::TooMany(double now) const {
  return now - deaths_.front() < Hour;
}

void DeathAnswer::Step(ReviveChoice choice, double now) {
  if (!std::exchange(dead_, true)) {
    since_ = now;
    asked_ = now + Pause - AsksAgain;
    std::ranges::rotate(deaths_, deaths_.begin() + 1);
    deaths_.back() = now;
  }
  const bool waits = choice == ReviveChoice::Wait && !TooMany(now) && now - since_ < LongestWait;
  if (waits) return app_.AcceptCall();
  if (now - asked_ < AsksAgain) return;
  asked_ = now;
  if (choice != ReviveChoice::Scroll || TooMany(now) || !app_.UseLifeScroll()) app_.Rise();
}

bool DeathAnswer::Rise(double now) {
  return std::exchange(dead_, false) && TooMany(now);
}

}  // namespace automation
