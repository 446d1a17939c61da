#pragma once

#include <cstddef>
#include <exception>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace engine {

// Where a thread was. Taking one is quick; its text is made when somebody asks for it. Any thread.
class StackTrace {
 public:
  explicit StackTrace(std::vector<void*> frames) : frames_(std::move(frames)) {}

  // Of the caller, without its `skip` innermost frames.
  static std::shared_ptr<const StackTrace> Here(std::size_t skip = 0);
  // Of the place that threw it; none when that is too long ago.
  static std::shared_ptr<const StackTrace> Of(const std::exception_ptr& error);

  // "at Name () in file:line", one frame a line, without absolute addresses. The first call takes
  // long: it reads symbols.
  const std::string& Text() const;

 private:
  std::vector<void*> frames_;
  mutable std::once_flag resolved_;
  mutable std::string text_;
};

}  // namespace engine
