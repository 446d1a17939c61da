#pragma once

#include <cstddef>
#include <functional>
#include <mutex>
#include <vector>

namespace engine {

// Work that other threads hand to the main thread, which does it at the start of a frame or in a
// background step. Owned by the `Engine`.
class MainQueue {
 public:
  void Post(std::function<void()> work);  // any thread
  // In the order of posting. What is posted meanwhile waits for the next call; what one piece
  // throws is logged.
  void Run();
  std::size_t Waiting() const;

 private:
  mutable std::mutex mutex_;
  std::vector<std::function<void()>> waiting_;
};

}  // namespace engine
