#pragma once

#include <functional>
#include <memory>
#include <stop_token>
#include <string>

namespace engine {

// A named thread with one job. Whoever makes it owns it; its end cancels the job and waits for it.
class Worker {
 public:
  // The job looks at `stop_requested()` often, or registers a `std::stop_callback`.
  using Job = std::function<void(std::stop_token)>;
  Worker();
  Worker(std::string name, Job job);
  Worker(Worker&&) noexcept;
  Worker& operator=(Worker&&) noexcept;  // ends the old job first
  ~Worker();

  void Cancel();  // asks only
  void Join();    // rethrows, once, what the job threw
  bool Running() const;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

// For runs that must be the same again: from now on each job, also of a `ThreadPool`, is done at
// once, by whoever hands it over. Called before any is.
void WorkAtOnce();
bool WorksAtOnce();

// Shown by debuggers and crash reports; the system keeps 15 characters.
void NameThisThread(const std::string& name);

}  // namespace engine
