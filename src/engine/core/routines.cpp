/*
 * Runs the coroutines of components and resumes them as frames go by. Start takes a routine to its
 * first wait at once; GoOn then turns that wait into a frame number and a due time in the
 * routine's slot, which RunDue and RunFrameEnd compare with the clock. End empties the slot, and
 * Sweep closes the gaps at the next RunDue, so indices hold steady in between. RoutineSteps steps
 * a single routine by hand, without slots or clock.
 */
#include "engine/core/routines.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/log/log.h"

namespace engine {

namespace {

// A sum of frame times may stay a hair below the seconds that it stands for.
constexpr double TimeTolerance = 1e-6;

}  // namespace

RoutineHandle::operator bool() const {
  return state_ && !state_->Ended;
}

// A routine can stop itself while it runs, and destroying its coroutine at that point would pull
// the frame from under it. So a running one is just marked, and GoOn or IsDue ends it once control
// is back.
void RoutineHandle::Stop() const {
  if (!*this) return;
  state_->Stopping = true;
  if (!state_->Running) state_->Routines->End(*state_);
}

RoutineSteps::RoutineSteps(Routine routine)
    : routine_(std::move(routine)), state_(std::make_shared<RoutineState>()) {
  state_->Innermost = routine_.body_;
  routine_.body_.promise().State = state_.get();
}

bool RoutineSteps::Next() {
  if (routine_.body_.done()) return false;
  state_->Innermost.resume();
  if (routine_.body_.promise().Error) std::rethrow_exception(routine_.body_.promise().Error);
  return !routine_.body_.done();
}

Wait RoutineSteps::Pause() const {
  return state_->Wait;
}

Routines::~Routines() {
  for (std::size_t i = 0; i < slots_.size(); ++i)
    if (auto state = slots_[i].State) End(*state);
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
  auto state = std::make_shared<RoutineState>();
  state->Body = std::exchange(routine.body_, nullptr);
  state->Innermost = state->Body;
  state->Body.promise().State = state.get();
  state->Owner = &owner;
  state->Routines = this;
  state->IndexInOwner = owner.routines_.size();
  owner.routines_.push_back(state.get());
  state->Slot = slots_.size();
  ++live_;
  slots_.push_back({state});
  // Runs the first part before the caller gets its handle, so the handle may already belong to an
  // ended routine.
  GoOn(state->Slot);
  return RoutineHandle(std::move(state));
}

void Routines::EndAll(Component& owner) {
  while (!owner.routines_.empty()) {
    RoutineState& state = *owner.routines_.back();
    if (state.Running) {  // its own work destroys the component: it ends at its next wait
      state.Stopping = true;
      owner.routines_.pop_back();
      state.Owner = nullptr;
    } else {
      End(state);
    }
  }
}

void Routines::GoOn(std::size_t index) {
  // A copy of the pointer, because the resumed code may start routines and so move slots_; the
  // slot is looked up again afterwards.
  const auto state = slots_[index].State;
  state->Running = true;
  state->Innermost.resume();
  state->Running = false;
  if (state->Stopping || state->Body.done()) {
    End(*state);
    return;
  }
  Slot& slot = slots_[index];
  const Wait& wait = state->Wait;
  const std::int64_t frame = time_.Frame();
  slot.Kind = wait.Kind;
  slot.Earliest = frame + 1;
  switch (wait.Kind) {
    case WaitKind::Frames:
      // In frame 10, an Amount of 3 gives 13, and an Amount of 0 gives 11.
      slot.Earliest = frame + std::max<std::int64_t>(1, static_cast<std::int64_t>(wait.Amount));
      break;
    case WaitKind::GameTime:
      slot.Due = time_.Time() + wait.Amount - TimeTolerance;
      break;
    case WaitKind::RealTime:
      slot.Due = time_.RealTime() + wait.Amount - TimeTolerance;
      break;
    case WaitKind::FrameEnd:
      slot.Earliest = frame + (endedFrame_ == frame ? 1 : 0);
      break;
    case WaitKind::RoutineEnd:
      // Due in this same frame, so that the second pass of RunDue can resume the waiter.
      slot.Earliest = frame;
      break;
    case WaitKind::Check:
      break;
  }
}

void Routines::End(RoutineState& ending) {
  if (ending.Ended) return;
  // Keeps the state alive to the last line, even when no handle is left.
  const std::shared_ptr<RoutineState> state = std::exchange(slots_[ending.Slot].State, nullptr);
  state->Ended = true;
  // Saved before destroy(), which takes the promise with it.
  state->Error = state->Body.promise().Error;
  if (state->Error) failed_.push_back(state);
  if (Component* owner = std::exchange(state->Owner, nullptr)) {
    // Fills the gap with the owner's last routine: when index 0 of three ends, the one at 2 moves
    // to 0.
    owner->routines_.back()->IndexInOwner = state->IndexInOwner;
    std::swap(owner->routines_[state->IndexInOwner], owner->routines_.back());
    owner->routines_.pop_back();
  }
  --live_;
  someEnded_ = true;
  awaitedEnded_ |= state->Waiting > 0;
  // Comes last, because destructors of the routine's locals may call back into this class.
  std::exchange(state->Body, nullptr).destroy();
}

bool Routines::IsDue(const Slot& slot) {
  if (slot.Earliest > time_.Frame() || !slot.State) return false;
  switch (slot.Kind) {
    case WaitKind::FrameEnd:
      return false;
    case WaitKind::GameTime:
      if (time_.Time() < slot.Due) return false;
      break;
    case WaitKind::RealTime:
      if (time_.RealTime() < slot.Due) return false;
      break;
    default:
      break;
  }
  // Running is asked first: EndAll sets the Owner of a running routine to null, which the last
  // test would follow.
  if (slot.State->Running || slot.State->ResumedIn == time_.Frame() ||
      !slot.State->Owner->Owner().Active())
    return false;
  if (!slot.State->Wait.Check) return true;
  // Over() may start routines and move slots_, so slot isn't touched after it.
  const auto state = slot.State;
  state->Running = true;  // the question may stop the routine that asks it
  const bool over = state->Wait.Check->Over();
  state->Running = false;
  if (state->Stopping) End(*state);
  return over && !state->Ended;
}

void Routines::RunDue() {
  Sweep();
  awaitedEnded_ = false;
  const auto run = [this](std::size_t index) {
    slots_[index].State->ResumedIn = time_.Frame();
    GoOn(index);
  };
  for (std::size_t i = 0, count = slots_.size(); i < count; ++i)
    if (IsDue(slots_[i])) run(i);
  // Whoever waited for a routine that started later, and has just ended, goes on in this frame.
  while (std::exchange(awaitedEnded_, false))
    for (std::size_t i = 0; i < slots_.size(); ++i)
      if (slots_[i].Kind == WaitKind::RoutineEnd && IsDue(slots_[i])) run(i);
}

void Routines::RunFrameEnd() {
  const std::int64_t frame = time_.Frame();
  endedFrame_ = frame;
  for (std::size_t i = 0, count = slots_.size(); i < count; ++i) {
    const Slot& slot = slots_[i];
    if (slot.Kind == WaitKind::FrameEnd && slot.State && slot.Earliest <= frame &&
        slot.State->Owner->Owner().Active())
      GoOn(i);
  }
  // An error whose routine is still awaited stays in failed_ until it is heard or nobody waits any
  // more; in the latter case it is logged.
  for (std::size_t i = 0; i < failed_.size(); ++i) {
    const auto failed = failed_[i];
    if (!failed->ErrorHeard && failed->Waiting == 0) LogException(failed->Error);
  }
  std::erase_if(failed_, [](const auto& each) { return each->ErrorHeard || each->Waiting == 0; });
}

// Renumbers the slots, so it must not run while an index into slots_ is in use.
void Routines::Sweep() {
  if (!std::exchange(someEnded_, false)) return;
  std::erase_if(slots_, [](const Slot& slot) { return !slot.State; });
  for (std::size_t i = 0; i < slots_.size(); ++i) slots_[i].State->Slot = i;
}

}  // namespace engine
