#pragma once

#include <chrono>

namespace engine {

// Wakes a thread that waits for a socket (`TcpConnection::Wait`). A call is kept until it waits.
class Waker {
 public:
  Waker();
  Waker(const Waker&) = delete;
  Waker& operator=(const Waker&) = delete;
  ~Waker();

  void Wake() const;  // any thread
  // For the thread that is woken, while no socket matters to it.
  void Wait(std::chrono::milliseconds atMost) const;

 private:
  friend class TcpConnection;
  int event_;
};

}  // namespace engine
