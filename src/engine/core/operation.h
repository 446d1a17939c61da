#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <utility>

#include "engine/core/routine.h"

namespace engine {

// Work that ends elsewhere, with success or an error; copies speak of the same work. A routine
// waits for it: `if (co_await download) ...` is true after success. Any thread.
class Operation {
 public:
  void Succeed() const { End({}, State::Succeeded); }
  void Fail(std::string error) const { End(std::move(error), State::Failed); }
  bool Done() const { return shared_->State.load(std::memory_order_acquire) >= State::Succeeded; }
  bool Failed() const { return shared_->State.load(std::memory_order_acquire) == State::Failed; }
  std::string Error() const { return Failed() ? shared_->Error : std::string(); }

  auto operator co_await() const {
    struct Ended final : WaitCheck {
      Operation Awaited;
      explicit Ended(const Operation& of) : Awaited(of) {}
      Ended(const Ended&) = delete;
      bool Over() noexcept override { return Awaited.Done(); }
      bool await_ready() noexcept { return Awaited.Done(); }
      void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) noexcept {
        waiting.promise().State->Wait = {WaitKind::Check, 0, this};
      }
      bool await_resume() noexcept { return !Awaited.Failed(); }
    };
    return Ended(*this);
  }

 private:
  enum class State { Running, Ending, Succeeded, Failed };
  struct Shared {
    std::atomic<Operation::State> State{State::Running};
    std::string Error;
  };
  // The first end counts.
  void End(std::string error, State state) const {
    State running = State::Running;
    if (!shared_->State.compare_exchange_strong(running, State::Ending)) return;
    shared_->Error = std::move(error);
    shared_->State.store(state, std::memory_order_release);
  }
  std::shared_ptr<Shared> shared_ = std::make_shared<Shared>();
};

}  // namespace engine
