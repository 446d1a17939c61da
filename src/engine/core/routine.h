#pragma once

#include <coroutine>
#include <functional>
#include <memory>

namespace engine {

class Component;
struct RoutineState;

// Refers to a started routine; reads as none once that has ended.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit operator bool() const;
  void Stop();  // legal from inside the routine itself: it ends at its next wait

 private:
  friend class Routine;
  friend class Routines;
  friend struct RoutineState;
  std::weak_ptr<RoutineState> state_;
};

// A function that goes on over several frames. It is started on a component, runs to its first wait
// at once, and ends by finishing, by its handle, or with its component; its locals are destroyed
// properly on every way. Waits are awaited:
//
//   co_await NextFrame();          co_await Seconds(0.5);       co_await EndOfFrame();
//   co_await Frames(3);            co_await RealSeconds(2);     co_await other;  // a RoutineHandle
//   co_await Until([&] { return door.IsOpen(); });
//
// What it throws reaches whoever waits for it, else the log.
class Routine {
 public:
  struct promise_type;
  Routine(Routine&&) noexcept;
  Routine& operator=(Routine&&) noexcept;
  ~Routine();

 private:
  friend class Routines;
  explicit Routine(std::coroutine_handle<promise_type> body) : body_(body) {}
  std::coroutine_handle<promise_type> body_;
};

}  // namespace engine
