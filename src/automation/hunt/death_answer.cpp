/*
 * Answers a death: the first Step after it notes the time, later ones wait out a pause and then
 * ask to rise, until Rise hears that he lives. Step and Rise both judge by the last three deaths.
 */
#include "automation/hunt/death_answer.h"

#include <algorithm>
#include <utility>

namespace automation {

namespace {

// Seconds. While the player looks on, he has time to choose himself.
constexpr double Pause = 3, SeenPause = 10, AsksAgain = 15, LongestWait = 600, Hour = 3600;

}  // namespace

void DeathAnswer::Forget() {
  dead_ = false;
  deaths_ = LongAgo;
}

// Three are kept, so this holds when the third last death is under an hour old.
bool DeathAnswer::TooMany(double now) const {
  return now - deaths_.front() < Hour;
}

void DeathAnswer::Step(ReviveChoice choice, double now) {
  if (!std::exchange(dead_, true)) {
    since_ = now;
    // Set back by 15 s, so that the first asking waits for the pause alone.
    asked_ = now - AsksAgain;
    std::ranges::rotate(deaths_, deaths_.begin() + 1);
    deaths_.back() = now;
  }
  const double lain = now - since_;
  // After 600 s Wait turns into Town, whose shorter pause is over by then.
  if (TooMany(now) || (choice == ReviveChoice::Wait && lain >= LongestWait) ||
      (choice == ReviveChoice::Scroll && !app_.HasLifeScroll()))
    choice = ReviveChoice::Town;
  const double pause = choice == ReviveChoice::Wait ? LongestWait
                       : app_.IsWatched()           ? SeenPause
                                                    : Pause;
  if (app_.LeavesRising(choice, pause - lain) && lain < LongestWait) return;
  if (choice == ReviveChoice::Wait) return app_.AcceptCall();
  if (lain < pause || now - asked_ < AsksAgain) return;
  asked_ = now;
  if (choice != ReviveChoice::Scroll || !app_.UseLifeScroll()) app_.Rise();
}

bool DeathAnswer::Rise(double now) {
  return std::exchange(dead_, false) && TooMany(now);
}

}  // namespace automation
