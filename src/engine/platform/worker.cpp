#include "engine/platform/worker.h"

#include <atomic>
#include <exception>
#include <pthread.h>
#include <thread>
#include <utility>

namespace engine {

struct Worker::State {
  std::exception_ptr error;
  std::atomic<bool> running = true;
  std::jthread thread;  // last: it uses the others
};

Worker::Worker(std::string name, Job job) : state_(std::make_unique<State>()) {
  State* state = state_.get();
  state->thread = std::jthread(
      [state, name = std::move(name), job = std::move(job)](std::stop_token stop) mutable {
        NameThisThread(name);
        try {
          job(std::move(stop));
        } catch (...) {
          state->error = std::current_exception();
        }
        job = nullptr;
        state->running = false;
      });
}

Worker::Worker() = default;
Worker::Worker(Worker&&) noexcept = default;
Worker& Worker::operator=(Worker&&) noexcept = default;
Worker::~Worker() = default;

void Worker::Cancel() {
  if (state_) state_->thread.request_stop();
}

void Worker::Join() {
  if (!state_ || !state_->thread.joinable()) return;
  state_->thread.join();
  if (auto error = std::exchange(state_->error, nullptr)) std::rethrow_exception(error);
}

bool Worker::Running() const {
  return state_ && state_->running;
}

void NameThisThread(const std::string& name) {
  pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
}

}  // namespace engine
