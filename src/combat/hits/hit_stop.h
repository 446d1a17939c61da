#pragma once

#include <cstdint>
#include <optional>

namespace engine {
class Clocks;
}

namespace combat {

// The game holds its breath for one frame as a heavy blow lands.
class HitStop {
 public:
  explicit HitStop(engine::Clocks& time) : time_(time) {}
  ~HitStop() { EndHitStop(true); }
  HitStop(const HitStop&) = delete;

  void StartHitStop();          // a running one goes on for another frame
  void EndHitStop(bool force);  // else only once its frame has passed

 private:
  engine::Clocks& time_;
  std::optional<std::int64_t> running_;  // since which frame
  std::int64_t endedIn_ = -1;
  double scaleBefore_ = 1;
};

}  // namespace combat
