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
  struct Running {
    std::int64_t Frame;
    double ScaleBefore;
  };
  engine::Clocks& time_;
  std::optional<Running> running_;
};

}  // namespace combat
