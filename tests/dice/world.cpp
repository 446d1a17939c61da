/*
 * Keeps a clock that moves by hand: At files a deed under the second it is due, and Pass adds
 * time, runs what is due, earliest first, and then calls Step.
 */
#include "dice/world.h"

namespace dice {

void World::At(double later, std::function<void()> deed) {
  due_.emplace(seconds_ + later, std::move(deed));
}

void World::Leave(std::shared_ptr<net::Line> line) {
  constexpr double Patience = 120;
  At(Patience, [line = std::move(line)]() mutable { line.reset(); });
}

// A Thursday's noon.
std::chrono::system_clock::time_point World::Date() const {
  constexpr std::time_t Began = 1'780'574'400;
  return std::chrono::system_clock::from_time_t(Began + static_cast<std::time_t>(seconds_));
}

// A deed is taken out of the map before it runs, so it may call At itself.
void World::Pass(double seconds) {
  seconds_ += seconds;
  while (!due_.empty() && due_.begin()->first <= seconds_) due_.extract(due_.begin()).mapped()();
  Step();
}

}  // namespace dice
