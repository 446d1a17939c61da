#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/routine.h"

namespace engine {

class Clocks;
class Component;

// Every started routine, in order of starting. Each goes on at most once in `RunDue` and once in
// `RunFrameEnd` of a frame. Owned by the `Engine`; main thread only.
class Routines {
 public:
  explicit Routines(const Clocks& time) : time_(time) {}
  ~Routines();

  void RunDue();
  void RunFrameEnd();  // also logs what was thrown to nobody
  std::size_t Live() const { return live_; }

 private:
  friend class Component;
  friend class RoutineHandle;
  friend class Scene;
  // Beside the state, so that those not due cost a look at one flat array.
  struct Slot {
    std::shared_ptr<RoutineState> State;  // none: ended
    double Due = 0;
    std::int64_t Earliest = 0;  // frame
    WaitKind Kind = WaitKind::Frames;
  };
  RoutineHandle Start(Component& owner, Routine routine);
  void EndAll(Component& owner);
  void GoOn(std::size_t slot);
  void End(RoutineState& state);
  bool IsDue(const Slot& slot);
  void Sweep();

  const Clocks& time_;
  std::vector<Slot> slots_;
  std::vector<std::shared_ptr<RoutineState>> failed_;
  std::size_t live_ = 0;
  std::int64_t endedFrame_ = -1;  // whose end has begun
  bool someEnded_ = false;
  bool awaitedEnded_ = false;
};

}  // namespace engine
