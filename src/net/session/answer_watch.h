#pragma once

#include <chrono>

#include "net/session/session_state.h"

namespace net {

// How long a server has kept the session in a step that only its answer ends. Time in which nobody
// looked, or in which something that had come still waited, is this side's own and doesn't count:
// a slow phone is no silent server.
class AnswerWatch {
 public:
  using Time = std::chrono::steady_clock::time_point;
  using Length = std::chrono::steady_clock::duration;
  static constexpr std::chrono::seconds Longest{30};

  // Once a frame. `busy`: this side has to act first.
  void Look(SessionState state, bool busy, Time now);
  Length Waited() const { return waited_; }

 private:
  SessionState state_ = SessionState::Disconnected;
  Time last_{};
  Length waited_{0};
};

}  // namespace net
