#include "engine/platform/worker.h"

#include <atomic>
#include <exception>
#include <pthread.h>
#include <thread>
#include <utility>

namespace engine {
namespace {

bool worksAtOnce = false;

}  // namespace

void WorkAtOnce() {
  worksAtOnce = true;
}
bool WorksAtOnce() {
  return worksAtOnce;
}

struct Worker::State {
  std::exception_ptr Error;
  std::atomic<bool> Running = true;
  std::jthread Thread;  // last: it uses the others

  void Do(Job& job, std::stop_token stop) {
    try {
      job(std::move(stop));
    } catch (...) {
      Error = std::current_exception();
    }
    job = nullptr;
    Running = false;
  }
};

Worker::Worker(std::string name, Job job) : state_(std::make_unique<State>()) {
  State* state = state_.get();
  if (worksAtOnce) {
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
  if (state_->Thread.joinable()) state_->Thread.join();
  if (auto error = std::exchange(state_->Error, nullptr)) std::rethrow_exception(error);
}

bool Worker::Running() const {
  return state_ && state_->Running;
}

void NameThisThread(const std::string& name) {
  pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
}

}  // namespace engine
