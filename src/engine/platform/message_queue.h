#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

// Many threads put messages in, one takes them out, in order.
template <class Message>
class MessageQueue {
 public:
  void Push(Message message) {
    {
      std::lock_guard lock(mutex_);
      if (closed_) return;
      waiting_.push_back(std::move(message));
    }
    arrived_.notify_one();
  }

  // All there are now, without waiting.
  std::vector<Message> TakeAll() {
    std::lock_guard lock(mutex_);
    return std::exchange(waiting_, {});
  }

  // All there are, once there is one; none after the time, or when the queue is closed and empty.
  std::vector<Message> WaitForAll(std::chrono::milliseconds atMost) {
    std::unique_lock lock(mutex_);
    arrived_.wait_for(lock, atMost, [this] { return closed_ || !waiting_.empty(); });
    return std::exchange(waiting_, {});
  }

  // Wakes the reader; later messages are dropped.
  void Close() {
    {
      std::lock_guard lock(mutex_);
      closed_ = true;
    }
    arrived_.notify_all();
  }

  bool Closed() const {
    std::lock_guard lock(mutex_);
    return closed_;
  }

 private:
  mutable std::mutex mutex_;
  std::condition_variable arrived_;
  std::vector<Message> waiting_;
  bool closed_ = false;
};

}  // namespace engine
