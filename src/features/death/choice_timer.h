#pragma once

#include <optional>

namespace features {

// Counts seconds down, never leaving one out, however late it is asked.
class ChoiceTimer {
 public:
  int Start(int count, double now) {
    next_ = now + 1;
    return count_ = count;
  }
  std::optional<int> Tick(double now) {  // none: nothing new yet
    if (!IsActive() || now < next_) return std::nullopt;
    next_ += 1;
    return --count_;
  }
  void Stop() { count_ = 0; }
  bool IsActive() const { return count_ > 0; }

 private:
  int count_ = 0;
  double next_ = 0;
};

}  // namespace features
