#include "engine/platform/timers.h"

#include <algorithm>
#include <condition_variable>
#include <cstdint>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/platform/worker.h"

namespace engine {

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

struct Timers::State {
  struct Entry {
    Clock::time_point due;
    milliseconds gap;
    std::shared_ptr<std::function<void()>> call;
  };

  std::mutex mutex;
  std::condition_variable_any changed;
  std::map<std::uint64_t, Entry> entries;
  std::uint64_t last = 0, running = 0;
  std::thread::id thread;
  Worker worker;

  void Run(const std::stop_token& stop) {
    std::unique_lock lock(mutex);
    thread = std::this_thread::get_id();
    while (!stop.stop_requested()) {
      const auto next = std::min_element(entries.begin(), entries.end(), [](auto& a, auto& b) {
        return a.second.due < b.second.due;
      });
      const auto known = last;
      if (next == entries.end()) {
        changed.wait(lock, stop, [&] { return last != known; });
      } else if (const auto due = next->second.due; due > Clock::now()) {
        changed.wait_until(lock, stop, due, [&] { return last != known; });
      } else {
        running = next->first;
        const auto call = next->second.call;
        if (next->second.gap > milliseconds(0))
          next->second.due = std::max(due + next->second.gap, Clock::now());
        else
          entries.erase(next);
        lock.unlock();
        (*call)();
        lock.lock();
        running = 0;
        changed.notify_all();
      }
    }
  }

  void End(std::uint64_t id) {
    decltype(entries)::node_type ended;  // freed without the lock: the call may own other timers
    std::unique_lock lock(mutex);
    ended = entries.extract(id);
    if (thread != std::this_thread::get_id()) changed.wait(lock, [&] { return running != id; });
  }
};

Timers::Timers(std::string threadName) : state_(std::make_shared<State>()) {
  State* state = state_.get();
  state->worker =
      Worker(std::move(threadName), [state](const std::stop_token& stop) { state->Run(stop); });
}

Timers::~Timers() {
  state_->worker = {};
}

Subscription Timers::After(milliseconds delay, std::function<void()> call) {
  return Add(delay, milliseconds(0), std::move(call));
}

Subscription Timers::Every(milliseconds gap, std::function<void()> call) {
  gap = std::max(gap, milliseconds(1));
  return Add(gap, gap, std::move(call));
}

Subscription Timers::Add(milliseconds delay, milliseconds gap, std::function<void()> call) {
  std::uint64_t id;
  {
    std::lock_guard lock(state_->mutex);
    id = ++state_->last;
    state_->entries[id] = {Clock::now() + delay, gap,
                           std::make_shared<std::function<void()>>(std::move(call))};
  }
  state_->changed.notify_all();
  return Subscription([id, weak = std::weak_ptr(state_)] {
    if (const auto state = weak.lock()) state->End(id);
  });
}

}  // namespace engine
