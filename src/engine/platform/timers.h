#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>

#include "engine/core/event.h"

namespace engine {

// Calls functions later, on one thread of its own; each must be short and throw nothing. Any thread
// may ask. The owner's end drops what still waits.
class Timers {
 public:
  explicit Timers(std::string threadName = "timers");
  Timers(const Timers&) = delete;
  Timers& operator=(const Timers&) = delete;
  ~Timers();

  // The returned object ends it; once that is done, the call runs no more.
  [[nodiscard]] Subscription After(std::chrono::milliseconds delay, std::function<void()> call);
  [[nodiscard]] Subscription Every(std::chrono::milliseconds gap, std::function<void()> call);

 private:
  struct State;
  Subscription Add(std::chrono::milliseconds delay, std::chrono::milliseconds gap,
                   std::function<void()> call);
  std::shared_ptr<State> state_;
};

}  // namespace engine
