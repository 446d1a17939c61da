/*
 * Keeps commands in the order they were added; Step clears answered ones off the front before each
 * start, so a command answered at once lets the next run in the same call.
 */
#include "devtools/console/line_runner.h"

#include "devtools/console/dev_console.h"

namespace devtools {

void LineRunner::Add(std::string_view line) {
  if (auto command = ParseDevCommandLine(line)) lines_.push_back(std::move(*command));
}

void LineRunner::TakeAnswers() {
  constexpr std::string_view Fail = "fail: ";
  // The first begun_ entries are the started ones; an unanswered one holds back those behind it.
  for (; begun_ > 0 && *lines_.front().Answered; --begun_) {
    const std::string& answer = **lines_.front().Answered;
    if (answer.starts_with(Fail))
      failures_.push_back(lines_.front().Text + ": " + answer.substr(Fail.size()));
    lines_.pop_front();
  }
}

void LineRunner::Step() {
  for (TakeAnswers(); begun_ < lines_.size() && (begun_ == 0 || !Waits); TakeAnswers())
    console_.RunDevCommand(lines_[begun_++]);
}

}  // namespace devtools
