/*
 * Runs timed calls from one thread that always picks the entry due soonest, waits for its time and
 * calls it without the lock. New entries change `Last`, which wakes the thread to choose again.
 * Each subscription holds only the entry's number and a weak pointer to the state, so it may
 * outlive the timers.
 */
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
    Clock::time_point Due;
    milliseconds Gap;
    std::shared_ptr<std::function<void()>> Call;
  };

  std::mutex Mutex;
  std::condition_variable_any Changed;
  std::map<std::uint64_t, Entry> Entries;
  // `Last` is the newest number given out and also the sign that something was added. Numbers
  // begin at 1, so 0 in `Running` means that no call is under way.
  std::uint64_t Last = 0, Running = 0;
  std::thread::id Thread;
  engine::Worker Worker;

  void Run(const std::stop_token& stop) {
    std::unique_lock lock(Mutex);
    Thread = std::this_thread::get_id();
    while (!stop.stop_requested()) {
      const auto next = std::min_element(Entries.begin(), Entries.end(), [](auto& a, auto& b) {
        return a.second.Due < b.second.Due;
      });
      const auto known = Last;
      if (next == Entries.end()) {
        Changed.wait(lock, stop, [&] { return Last != known; });
      } else if (const auto due = next->second.Due; due > Clock::now()) {
        // `due` is a copy, because the entry may be removed while the lock is released here.
        Changed.wait_until(lock, stop, due, [&] { return Last != known; });
      } else {
        Running = next->first;
        // Sharing the function keeps it alive when its entry is removed during the call.
        const auto call = next->second.Call;
        // Counted from the due time, so small delays don't add up: with a gap of 100, an entry due
        // at 1000 and begun at 1030 is next due at 1100. Begun at 1350, it is due at 1350, so the
        // missed calls aren't made up one by one.
        if (next->second.Gap > milliseconds(0))
          next->second.Due = std::max(due + next->second.Gap, Clock::now());
        else
          Entries.erase(next);
        lock.unlock();
        (*call)();
        lock.lock();
        Running = 0;
        Changed.notify_all();
      }
    }
  }

  void End(std::uint64_t id) {
    decltype(Entries)::node_type ended;  // freed without the lock: the call may own other timers
    std::unique_lock lock(Mutex);
    ended = Entries.extract(id);
    // Waits for a call in progress to return. On the timer thread itself that would never happen,
    // so a call may end its own subscription.
    if (Thread != std::this_thread::get_id()) Changed.wait(lock, [&] { return Running != id; });
  }
};

Timers::Timers(std::string threadName) : state_(std::make_shared<State>()) {
  State* state = state_.get();
  state->Worker =
      Worker(std::move(threadName), [state](const std::stop_token& stop) { state->Run(stop); });
}

Timers::~Timers() {
  // Ended here explicitly, since a subscription being ended may hold the state a little longer
  // than this object.
  state_->Worker = {};
}

Subscription Timers::After(milliseconds delay, std::function<void()> call) {
  return Add(delay, milliseconds(0), std::move(call));
}

Subscription Timers::Every(milliseconds gap, std::function<void()> call) {
  // A gap of 0 marks an entry that runs once, so repeating ones get at least 1 ms.
  gap = std::max(gap, milliseconds(1));
  return Add(gap, gap, std::move(call));
}

Subscription Timers::Add(milliseconds delay, milliseconds gap, std::function<void()> call) {
  std::uint64_t id;
  {
    std::lock_guard lock(state_->Mutex);
    id = ++state_->Last;
    state_->Entries[id] = {Clock::now() + delay, gap,
                           std::make_shared<std::function<void()>>(std::move(call))};
  }
  state_->Changed.notify_all();
  return Subscription([id, weak = std::weak_ptr(state_)] {
    if (const auto state = weak.lock()) state->End(id);
  });
}

}  // namespace engine
