#include "devtools/console/line_runner.h"

#include "devtools/console/dev_console.h"

namespace devtools {

void LineRunner::Add(std::string_view line) {
  if (auto command = ParseDevCommandLine(line)) lines_.push_back(std::move(*command));
}

void LineRunner::Step() {
  while (begun_ < lines_.size() && (begun_ == 0 || *lines_[begun_ - 1].Answered))
    console_.RunDevCommand(lines_[begun_++]);
}

bool LineRunner::IsDone() const {
  return begun_ == lines_.size() && (lines_.empty() || *lines_.back().Answered);
}

std::vector<std::string> LineRunner::Failures() const {
  constexpr std::string_view Fail = "fail: ";
  std::vector<std::string> failures;
  for (const DevCommandLine& line : lines_)
    if (const auto& answer = *line.Answered; answer && answer->starts_with(Fail))
      failures.push_back(line.Text + ": " + answer->substr(Fail.size()));
  return failures;
}

}  // namespace devtools
