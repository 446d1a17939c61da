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

enum class WaitKind : std::uint8_t { Frames, GameTime, RealTime, FrameEnd, RoutineEnd, Check };

// What a routine waits for; made by the functions below.
struct Wait {
  WaitKind Kind = WaitKind::Frames;
  double Amount = 1;           // frames or seconds
  WaitCheck* Check = nullptr;  // lives in the waiting routine

  bool await_ready() const noexcept { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiting) const noexcept {
    waiting.promise().State->Wait = *this;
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
  return {WaitKind::Frames, static_cast<double>(count)};
}
// These last one frame at least.
inline Wait Seconds(double scaled) {
  return {WaitKind::GameTime, scaled};
}
inline Wait RealSeconds(double seconds) {
  return {WaitKind::RealTime, seconds};
}
// The picture of the frame is complete then, the interface included.
inline Wait EndOfFrame() {
  return {WaitKind::FrameEnd};
}

// What is behind a handle.
struct RoutineState {
  engine::Wait Wait;
  std::coroutine_handle<> Innermost;  // the one to go on with
  std::coroutine_handle<Routine::promise_type> Body;
  Component* Owner = nullptr;
  engine::Routines* Routines = nullptr;
  std::size_t Slot = 0;
  std::size_t IndexInOwner = 0;
  std::int64_t ResumedIn = -1;  // frame
  std::exception_ptr Error;
  int Waiting = 0;          // routines that will hear of the error
  bool ErrorHeard = false;  // by one of them
  bool Running = false;
  bool Stopping = false;
  bool Ended = false;
};

struct Routine::promise_type {
  RoutineState* State = nullptr;
  std::coroutine_handle<promise_type> Outer;  // that runs this one as a part of itself
  std::exception_ptr Error;

  Routine get_return_object() { return Routine(Body::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  auto final_suspend() noexcept {
    struct GoOnOutside {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(Body ended) noexcept {
        const auto& promise = ended.promise();
        if (!promise.Outer) return std::noop_coroutine();
        promise.State->Innermost = promise.Outer;
        return promise.Outer;
      }
      void await_resume() noexcept {}
    };
    return GoOnOutside{};
  }
  void return_void() {}
  void unhandled_exception() { Error = std::current_exception(); }
};

inline auto Routine::operator co_await() && {
  struct Part {
    Routine Part;
    bool await_ready() noexcept { return !Part.body_; }
    std::coroutine_handle<> await_suspend(Body waiting) noexcept {
      auto& promise = Part.body_.promise();
      promise.Outer = waiting;
      promise.State = waiting.promise().State;
      promise.State->Innermost = Part.body_;
      return Part.body_;
    }
    void await_resume() {
      if (Part.body_ && Part.body_.promise().Error)
        std::rethrow_exception(Part.body_.promise().Error);
    }
  };
  return Part{std::move(*this)};
}

inline auto RoutineHandle::operator co_await() const {
  struct End final : WaitCheck {
    std::shared_ptr<RoutineState> Of;
    bool Counted = false;
    explicit End(std::shared_ptr<RoutineState> state) : Of(std::move(state)) {}
    End(const End&) = delete;
    ~End() {
      if (Counted) --Of->Waiting;
    }
    bool Over() noexcept override { return Of->Ended; }
    bool await_ready() noexcept { return !Of || Of->Ended; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) noexcept {
      Counted = true;
      ++Of->Waiting;
      waiting.promise().State->Wait = {WaitKind::RoutineEnd, 0, this};
    }
    void await_resume() {
      if (!Of || !Of->Error) return;
      Of->ErrorHeard = true;
      std::rethrow_exception(Of->Error);
    }
  };
  return End(state_);
}

// Asks once a frame, from the next one on.
inline auto Until(std::function<bool()> condition) {
  struct Condition final : WaitCheck {
    std::function<bool()> Holds;
    std::exception_ptr Error;
    explicit Condition(std::function<bool()> condition) : Holds(std::move(condition)) {}
    Condition(const Condition&) = delete;
    bool Over() noexcept override {
      try {
        return Holds();
      } catch (...) {
        Error = std::current_exception();
        return true;
      }
    }
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) noexcept {
      waiting.promise().State->Wait = {WaitKind::Check, 0, this};
    }
    void await_resume() {
      if (Error) std::rethrow_exception(Error);
    }
  };
  return Condition(std::move(condition));
}

}  // namespace engine
