/*
 * Shares one queue among several workers. `Add` puts a task at the back and wakes one worker,
 * which takes it from the front and runs it without the lock. When work is to be done at once,
 * there are no workers and the caller runs each task itself.
 */
#include "engine/platform/thread_pool.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/platform/worker.h"

namespace engine {

struct ThreadPool::State {
  std::mutex Mutex;
  std::condition_variable_any Arrived;
  std::deque<std::function<void()>> Waiting;
  std::vector<Worker> Workers;  // last: they use the others

  void Work(const std::stop_token& stop) {
    std::unique_lock lock(Mutex);
    while (Arrived.wait(lock, stop, [this] { return !Waiting.empty(); })) {
      // On a stop the wait still returns true if tasks are queued, so this check is what drops
      // them.
      if (stop.stop_requested()) return;
      auto task = std::move(Waiting.front());
      Waiting.pop_front();
      lock.unlock();
      task();
      // Frees what the task captured before the lock is taken again, so its destructors can't hold
      // up the queue.
      task = nullptr;
      lock.lock();
    }
  }
};

ThreadPool::ThreadPool(const std::string& name, int threads) : state_(std::make_unique<State>()) {
  if (threads <= 0)
    threads = std::max(1, static_cast<int>(std::thread::hardware_concurrency()) - 1);
  State* state = state_.get();
  if (WorksAtOnce()) return;
  for (int i = 0; i < threads; ++i)
    state->Workers.emplace_back(name + " " + std::to_string(i + 1),
                                [state](const std::stop_token& stop) { state->Work(stop); });
}

ThreadPool::~ThreadPool() {
  // All are asked before the first is waited for, so they finish side by side; the waiting happens
  // when `state_` is destroyed.
  for (Worker& worker : state_->Workers) worker.Cancel();
}

int ThreadPool::Threads() const {
  return std::max(1, static_cast<int>(state_->Workers.size()));
}

void ThreadPool::Add(std::function<void()> task) {
  if (state_->Workers.empty()) return task();
  {
    std::lock_guard lock(state_->Mutex);
    state_->Waiting.push_back(std::move(task));
  }
  state_->Arrived.notify_one();
}

}  // namespace engine
