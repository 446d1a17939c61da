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
  return state_ && !state_->ended;
}

void RoutineHandle::Stop() const {
  if (!*this) return;
  state_->stopping = true;
  if (!state_->running) state_->routines->End(*state_);
}

RoutineSteps::RoutineSteps(Routine routine)
    : routine_(std::move(routine)), state_(std::make_shared<RoutineState>()) {
  state_->innermost = routine_.body_;
  routine_.body_.promise().state = state_.get();
}

bool RoutineSteps::Next() {
  if (routine_.body_.done()) return false;
  state_->innermost.resume();
  if (routine_.body_.promise().error) std::rethrow_exception(routine_.body_.promise().error);
  return !routine_.body_.done();
}

Wait RoutineSteps::Pause() const {
  return state_->wait;
}

Routines::~Routines() {
  for (std::size_t i = 0; i < slots_.size(); ++i)
    if (auto state = slots_[i].state) End(*state);
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
  auto state = std::make_shared<RoutineState>();
  state->body = std::exchange(routine.body_, nullptr);
  state->innermost = state->body;
  state->body.promise().state = state.get();
  state->owner = &owner;
  state->routines = this;
  state->indexInOwner = owner.routines_.size();
  owner.routines_.push_back(state.get());
  state->slot = slots_.size();
  ++live_;
  slots_.push_back({state});
  GoOn(state->slot);
  return RoutineHandle(std::move(state));
}

void Routines::EndAll(Component& owner) {
  while (!owner.routines_.empty()) {
    RoutineState& state = *owner.routines_.back();
    if (state.running) {  // its own work destroys the component: it ends at its next wait
      state.stopping = true;
      owner.routines_.pop_back();
      state.owner = nullptr;
    } else {
      End(state);
    }
  }
}

void Routines::GoOn(std::size_t index) {
  const auto state = slots_[index].state;
  state->running = true;
  state->innermost.resume();
  state->running = false;
  if (state->stopping || state->body.done()) {
    End(*state);
    return;
  }
  Slot& slot = slots_[index];
  const Wait& wait = state->wait;
  const std::int64_t frame = clocks_.Frame();
  slot.kind = wait.kind;
  slot.earliest = frame + 1;
  switch (wait.kind) {
    case Wait::Kind::Frames:
      slot.earliest = frame + std::max<std::int64_t>(1, static_cast<std::int64_t>(wait.amount));
      break;
    case Wait::Kind::GameTime:
      slot.due = clocks_.Time() + wait.amount - TimeTolerance;
      break;
    case Wait::Kind::RealTime:
      slot.due = clocks_.RealTime() + wait.amount - TimeTolerance;
      break;
    case Wait::Kind::FrameEnd:
      slot.earliest = frame + (endedFrame_ == frame ? 1 : 0);
      break;
    case Wait::Kind::RoutineEnd:
      slot.earliest = frame;
      break;
    case Wait::Kind::Check:
      break;
  }
}

void Routines::End(RoutineState& ending) {
  if (ending.ended) return;
  const std::shared_ptr<RoutineState> state = std::exchange(slots_[ending.slot].state, nullptr);
  state->ended = true;
  state->error = state->body.promise().error;
  if (state->error) failed_.push_back(state);
  if (Component* owner = std::exchange(state->owner, nullptr)) {
    owner->routines_.back()->indexInOwner = state->indexInOwner;
    std::swap(owner->routines_[state->indexInOwner], owner->routines_.back());
    owner->routines_.pop_back();
  }
  --live_;
  someEnded_ = true;
  awaitedEnded_ |= state->waiting > 0;
  std::exchange(state->body, nullptr).destroy();
}

bool Routines::IsDue(const Slot& slot) {
  if (slot.earliest > clocks_.Frame() || !slot.state) return false;
  switch (slot.kind) {
    case Wait::Kind::FrameEnd:
      return false;
    case Wait::Kind::GameTime:
      if (clocks_.Time() < slot.due) return false;
      break;
    case Wait::Kind::RealTime:
      if (clocks_.RealTime() < slot.due) return false;
      break;
    default:
      break;
  }
  if (slot.state->running || slot.state->resumedIn == clocks_.Frame() ||
      !slot.state->owner->Owner().Active())
    return false;
  if (!slot.state->wait.check) return true;
  const auto state = slot.state;
  state->running = true;  // the question may stop the routine that asks it
  const bool over = state->wait.check->Over();
  state->running = false;
  if (state->stopping) End(*state);
  return over && !state->ended;
}

void Routines::RunDue() {
  Sweep();
  awaitedEnded_ = false;
  const auto run = [this](std::size_t index) {
    slots_[index].state->resumedIn = clocks_.Frame();
    GoOn(index);
  };
  for (std::size_t i = 0, count = slots_.size(); i < count; ++i)
    if (IsDue(slots_[i])) run(i);
  // Whoever waited for a routine that started later, and has just ended, goes on in this frame.
  while (std::exchange(awaitedEnded_, false))
    for (std::size_t i = 0; i < slots_.size(); ++i)
      if (slots_[i].kind == Wait::Kind::RoutineEnd && IsDue(slots_[i])) run(i);
}

void Routines::RunFrameEnd() {
  const std::int64_t frame = clocks_.Frame();
  endedFrame_ = frame;
  for (std::size_t i = 0, count = slots_.size(); i < count; ++i) {
    const Slot& slot = slots_[i];
    if (slot.kind == Wait::Kind::FrameEnd && slot.state && slot.earliest <= frame &&
        slot.state->owner->Owner().Active())
      GoOn(i);
  }
  for (std::size_t i = 0; i < failed_.size(); ++i) {
    const auto failed = failed_[i];
    if (!failed->errorHeard && failed->waiting == 0) LogException(failed->error);
  }
  std::erase_if(failed_, [](const auto& each) { return each->errorHeard || each->waiting == 0; });
}

void Routines::Sweep() {
  if (!std::exchange(someEnded_, false)) return;
  std::erase_if(slots_, [](const Slot& slot) { return !slot.state; });
  for (std::size_t i = 0; i < slots_.size(); ++i) slots_[i].state->slot = i;
}

}  // namespace engine
