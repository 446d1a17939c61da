/*
 * Wakes a thread through an event counter that `poll` can watch beside sockets; reading it in
 * `Wait` sets it back to zero, so several calls made beforehand cause one wake-up.
 */
#include "engine/platform/waker.h"

#include <cerrno>
#include <poll.h>
#include <sys/eventfd.h>
#include <system_error>
#include <unistd.h>

namespace engine {

Waker::Waker() : event_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
  if (event_ < 0) throw std::system_error(errno, std::generic_category());
}

Waker::~Waker() {
  close(event_);
}

void Waker::Wake() const {
  eventfd_write(event_, 1);
}

void Waker::Wait(std::chrono::milliseconds atMost) const {
  pollfd event{event_, POLLIN, 0};
  eventfd_t calls;
  if (poll(&event, 1, static_cast<int>(atMost.count())) > 0) eventfd_read(event_, &calls);
}

}  // namespace engine
