/*
 * Repeats deeds and runs those that are due, earliest first.
 */
#include "realm/desk/timetable.h"

namespace realm {

void Timetable::Every(Time::duration pause, std::function<bool()> deed) {
  After(pause, [this, pause, deed = std::move(deed)]() mutable {
    if (deed()) Every(pause, std::move(deed));
  });
}

void Timetable::Run() {
  const Time now = Now();
  while (!due_.empty() && due_.begin()->first <= now) {
    // Taken out before it runs, so that the deed can schedule others.
    const auto next = due_.extract(due_.begin());
    next.mapped()();
  }
}

}  // namespace realm
