#pragma once

#include <chrono>
#include <functional>
#include <map>

namespace realm {

using Time = std::chrono::steady_clock::time_point;

// The clock of the server, and what is to happen by it. Whoever waits for something may let time
// pass.
class Timetable {
 public:
  explicit Timetable(std::function<Time()> clock) : clock_(std::move(clock)) {}

  Time Now() const { return clock_() + skipped_; }
  void Skip(Time::duration by) { skipped_ += by; }

  void At(Time when, std::function<void()> deed) { due_.emplace(when, std::move(deed)); }
  void After(Time::duration wait, std::function<void()> deed) { At(Now() + wait, std::move(deed)); }
  // Again and again, until it answers false.
  void Every(Time::duration pause, std::function<bool()> deed);
  void Run();  // whatever is due, in order

 private:
  std::function<Time()> clock_;
  Time::duration skipped_{0};
  std::multimap<Time, std::function<void()>> due_;
};

}  // namespace realm
