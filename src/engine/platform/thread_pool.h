#pragma once

#include <functional>
#include <future>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {

// Runs short tasks on a few threads, in the order of asking. Its end drops the tasks that have not
// begun (their futures report a broken promise) and waits for the others. Any thread.
class ThreadPool {
 public:
  explicit ThreadPool(const std::string& name, int threads = 0);  // 0: one for each core but one
  ThreadPool(const ThreadPool&) = delete;
  ThreadPool& operator=(const ThreadPool&) = delete;
  ~ThreadPool();

  // What the task answers or throws comes out of the future.
  template <class Task>
  auto Run(Task task) {
    using Result = std::invoke_result_t<Task&>;
    auto work = std::make_shared<std::packaged_task<Result()>>(std::move(task));
    auto result = work->get_future();
    Add([work] { (*work)(); });
    return result;
  }

  int Threads() const;

 private:
  struct State;
  void Add(std::function<void()> task);
  std::unique_ptr<State> state_;
};

}  // namespace engine
