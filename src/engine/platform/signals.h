#pragma once

#include <csignal>

namespace engine {

// What this thread writes to somebody who has gone fails, and doesn't end the program.
void IgnoreBrokenPipes();

// Ctrl+C and "kill" for a program that serves until then. It has to be made before any thread
// starts, so that only the one that waits hears them.
class EndSignals {
 public:
  EndSignals();
  void Wait() const;

 private:
  sigset_t signals_;
};

}  // namespace engine
