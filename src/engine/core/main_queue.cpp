/*
 * Work is taken out under the lock but run after its release, so that a piece of work can itself
 * post more without blocking forever.
 */
#include "engine/core/main_queue.h"

#include <utility>

#include "engine/log/log.h"

namespace engine {

void MainQueue::Post(std::function<void()> work) {
  std::lock_guard lock(mutex_);
  waiting_.push_back(std::move(work));
}

void MainQueue::Run() {
  std::vector<std::function<void()>> due;
  {
    std::lock_guard lock(mutex_);
    due.swap(waiting_);
  }
  for (const auto& work : due) Guarded(work);
}

std::size_t MainQueue::Waiting() const {
  std::lock_guard lock(mutex_);
  return waiting_.size();
}

}  // namespace engine
