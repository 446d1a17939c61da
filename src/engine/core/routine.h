#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

namespace engine {

class Component;
class Routines;
struct RoutineState;

// Asked once a frame whether a wait is over.
class WaitCheck {
 public:
  virtual bool Over() noexcept = 0;

 protected:
  ~WaitCheck() = default;
};

// What a routine waits for; made by the functions below.
struct Wait {
  enum class Kind : std::uint8_t { Frames, GameTime, RealTime, FrameEnd, RoutineEnd, Check };
  Kind kind = Kind::Frames;
  double amount = 1;           // frames or seconds
  WaitCheck* check = nullptr;  // lives in the waiting routine

  bool await_ready() const noexcept { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiting) const noexcept {
    waiting.promise().state->wait = *this;
  }
  void await_resume() const noexcept {}
};

// Refers to a started routine; reads as none once that has ended. `co_await handle` waits for the
// end and throws what the routine threw.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit operator bool() const;
  void Stop() const;  // legal from inside the routine itself: it ends at its next wait
  auto operator co_await() const;

 private:
  friend class Routines;
  explicit RoutineHandle(std::shared_ptr<RoutineState> state) : state_(std::move(state)) {}
  std::shared_ptr<RoutineState> state_;
};

// A function that goes on over several frames. It is started on a component, runs to its first wait
// at once, and ends by finishing, by its handle, or with its component; its locals are destroyed
// properly on every way. Waits are awaited:
//
//   co_await NextFrame();          co_await Seconds(0.5);       co_await EndOfFrame();
//   co_await Frames(3);            co_await RealSeconds(2);     co_await other;  // a RoutineHandle
//   co_await Until([&] { return door.IsOpen(); });              co_await operation;
//   co_await OpenDoor(3);          // another routine, run as a part of this one
//
// What it throws reaches whoever waits for it, else the log.
class Routine {
 public:
  struct promise_type;
  Routine(Routine&& other) noexcept : body_(std::exchange(other.body_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(body_, other.body_);
    return *this;
  }
  ~Routine() {
    if (body_) body_.destroy();
  }
  auto operator co_await() &&;

 private:
  friend class Routines;
  friend class RoutineSteps;
  using Body = std::coroutine_handle<promise_type>;
  explicit Routine(Body body) : body_(body) {}
  Body body_;
};

// Runs a routine by hand from inside another one, which hands on its waits:
//   RoutineSteps steps(OpenDoor(3));
//   while (steps.Next()) co_await steps.Pause();
class RoutineSteps {
 public:
  explicit RoutineSteps(Routine routine);
  bool Next();  // up to the next wait; false once it has ended. Throws what the routine throws
  Wait Pause() const;

 private:
  Routine routine_;
  std::shared_ptr<RoutineState> state_;
};

inline Wait NextFrame() {
  return {};
}
inline Wait Frames(int count) {
  return {Wait::Kind::Frames, static_cast<double>(count)};
}
// These last one frame at least.
inline Wait Seconds(double scaled) {
  return {Wait::Kind::GameTime, scaled};
}
inline Wait RealSeconds(double seconds) {
  return {Wait::Kind::RealTime, seconds};
}
// The picture of the frame is complete then, the interface included.
inline Wait EndOfFrame() {
  return {Wait::Kind::FrameEnd};
}

// What is behind a handle.
struct RoutineState {
  Wait wait;
  std::coroutine_handle<> innermost;  // the one to go on with
  std::coroutine_handle<Routine::promise_type> body;
  Component* owner = nullptr;
  Routines* routines = nullptr;
  std::size_t slot = 0;
  std::size_t indexInOwner = 0;
  std::int64_t resumedIn = -1;  // frame
  std::exception_ptr error;
  int waiting = 0;          // routines that will hear of the error
  bool errorHeard = false;  // by one of them
  bool running = false;
  bool stopping = false;
  bool ended = false;
};

struct Routine::promise_type {
  RoutineState* state = nullptr;
  std::coroutine_handle<promise_type> outer;  // that runs this one as a part of itself
  std::exception_ptr error;

  Routine get_return_object() { return Routine(Body::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  auto final_suspend() noexcept {
    struct GoOnOutside {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(Body ended) noexcept {
        const auto& promise = ended.promise();
        if (!promise.outer) return std::noop_coroutine();
        promise.state->innermost = promise.outer;
        return promise.outer;
      }
      void await_resume() noexcept {}
    };
    return GoOnOutside{};
  }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }
};

inline auto Routine::operator co_await() && {
  struct Part {
    Routine part;
    bool await_ready() noexcept { return !part.body_; }
    std::coroutine_handle<> await_suspend(Body waiting) noexcept {
      auto& promise = part.body_.promise();
      promise.outer = waiting;
      promise.state = waiting.promise().state;
      promise.state->innermost = part.body_;
      return part.body_;
    }
    void await_resume() {
      if (part.body_ && part.body_.promise().error)
        std::rethrow_exception(part.body_.promise().error);
    }
  };
  return Part{std::move(*this)};
}

inline auto RoutineHandle::operator co_await() const {
  struct End final : WaitCheck {
    std::shared_ptr<RoutineState> of;
    bool counted = false;
    explicit End(std::shared_ptr<RoutineState> state) : of(std::move(state)) {}
    End(const End&) = delete;
    ~End() {
      if (counted) --of->waiting;
    }
    bool Over() noexcept override { return of->ended; }
    bool await_ready() noexcept { return !of || of->ended; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) noexcept {
      counted = true;
      ++of->waiting;
      waiting.promise().state->wait = {Wait::Kind::RoutineEnd, 0, this};
    }
    void await_resume() {
      if (!of || !of->error) return;
      of->errorHeard = true;
      std::rethrow_exception(of->error);
    }
  };
  return End(state_);
}

// Asks once a frame, from the next one on.
inline auto Until(std::function<bool()> condition) {
  struct Condition final : WaitCheck {
    std::function<bool()> holds;
    std::exception_ptr error;
    explicit Condition(std::function<bool()> condition) : holds(std::move(condition)) {}
    Condition(const Condition&) = delete;
    bool Over() noexcept override {
      try {
        return holds();
      } catch (...) {
        error = std::current_exception();
        return true;
      }
    }
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) noexcept {
      waiting.promise().state->wait = {Wait::Kind::Check, 0, this};
    }
    void await_resume() {
      if (error) std::rethrow_exception(error);
    }
  };
  return Condition(std::move(condition));
}

}  // namespace engine
