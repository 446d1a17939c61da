/*
 * Blocks signals in the calling thread; threads it starts afterwards inherit that.
 */
#include "engine/platform/signals.h"

#include <initializer_list>

namespace engine {
namespace {

sigset_t Block(std::initializer_list<int> signals) {
  sigset_t set;
  sigemptyset(&set);
  for (const int signal : signals) sigaddset(&set, signal);
  pthread_sigmask(SIG_BLOCK, &set, nullptr);
  return set;
}

}  // namespace

void IgnoreBrokenPipes() {
  Block({SIGPIPE});
}

EndSignals::EndSignals() : signals_(Block({SIGINT, SIGTERM})) {}

// A blocked signal stays pending, so one that came earlier ends the wait at once.
void EndSignals::Wait() const {
  int signal = 0;
  sigwait(&signals_, &signal);
}

}  // namespace engine
