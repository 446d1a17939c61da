#pragma once

#include <chrono>
#include <cstddef>
#include <vector>

namespace net {

// Lets at most N packets leave in any 1,000 ms. Remembers when the last N left.
class SendRateWindow {
 public:
  using Time = std::chrono::steady_clock::time_point;
  static constexpr std::chrono::milliseconds Length{1000};

  explicit SendRateWindow(std::size_t packets) : times_(packets) {}  // 0: no limit

  bool TryTake(Time now) {
    if (times_.empty()) return true;
    if (used_ == times_.size() && now < NextFree()) return false;
    if (used_ < times_.size()) ++used_;
    times_[oldest_] = now;
    oldest_ = (oldest_ + 1) % times_.size();
    return true;
  }
  // When a full window lets the next one go.
  Time NextFree() const { return times_[oldest_] + Length; }

 private:
  std::vector<Time> times_;
  std::size_t oldest_ = 0, used_ = 0;
};

}  // namespace net
