/*
 * Runs a job on its own thread, or in the constructor when work is done at once. In that second
 * mode, a worker with the held name only stores its job, which runs later through `ReleaseWork` or
 * `Join`, on the calling thread. Each path goes through `Do`, which keeps an exception for `Join`
 * to rethrow.
 */
#include "engine/platform/worker.h"

#include <atomic>
#include <exception>
#include <pthread.h>
#include <thread>
#include <utility>
#include <vector>

#include "engine/platform/held_work.h"

namespace engine {
namespace {

bool worksAtOnce = false;
std::string heldWorker;
std::vector<std::function<void()>*> heldJobs;  // of workers that live

}  // namespace

void WorkAtOnce(bool on) {
  worksAtOnce = on;
}
bool WorksAtOnce() {
  return worksAtOnce;
}

void HoldWork(std::string worker) {
  heldWorker = std::move(worker);
}

void ReleaseWork() {
  heldWorker.clear();
  // One at a time: each may end the worker of another.
  while (!heldJobs.empty()) {
    const auto* job = heldJobs.front();
    // Removed before the call, since the job may change the list or join its own worker.
    heldJobs.erase(heldJobs.begin());
    (*job)();
  }
}

struct Worker::State {
  std::exception_ptr Error;
  std::atomic<bool> Running = true;
  std::function<void()> Held;
  std::jthread Thread;  // last: it uses the others

  State() = default;
  State(const State&) = delete;
  State& operator=(const State&) = delete;
  // Takes the pointer to `Held` off the list, so that `ReleaseWork` can't call a job whose worker
  // is gone.
  ~State() { TakeHeld(); }

  void Hold(Job job) {
    Held = [this, job = std::move(job)]() mutable { Do(job, {}); };
    heldJobs.push_back(&Held);
  }
  // False: its job was never held, or is done.
  bool TakeHeld() { return Held && std::erase(heldJobs, &Held) > 0; }
  void Do(Job& job, std::stop_token stop) {
    try {
      job(std::move(stop));
    } catch (...) {
      Error = std::current_exception();
    }
    // What the job captured is freed before `Running` turns false, so whoever sees false knows it
    // is gone.
    job = nullptr;
    Running = false;
  }
};

Worker::Worker(std::string name, Job job) : state_(std::make_unique<State>()) {
  State* state = state_.get();
  if (worksAtOnce) {
    if (!heldWorker.empty() && name == heldWorker)
      state->Hold(std::move(job));
    else
      state->Do(job, {});
    return;
  }
  state->Thread = std::jthread(
      [state, name = std::move(name), job = std::move(job)](std::stop_token stop) mutable {
        NameThisThread(name);
        state->Do(job, std::move(stop));
      });
}

Worker::Worker() = default;
Worker::Worker(Worker&&) noexcept = default;
Worker& Worker::operator=(Worker&&) noexcept = default;
Worker::~Worker() = default;

void Worker::Cancel() {
  if (state_) state_->Thread.request_stop();
}

void Worker::Join() {
  if (!state_) return;
  // A held job has no thread to wait for, so the caller runs it here.
  if (state_->TakeHeld()) state_->Held();
  if (state_->Thread.joinable()) state_->Thread.join();
  if (auto error = std::exchange(state_->Error, nullptr)) std::rethrow_exception(error);
}

bool Worker::Running() const {
  return state_ && state_->Running;
}

void NameThisThread(const std::string& name) {
  // A longer name would be refused altogether, so it is cut.
  pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
}

}  // namespace engine
