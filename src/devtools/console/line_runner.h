#pragma once

#include <cstddef>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "devtools/console/dev_command_line.h"

namespace devtools {

class DevConsole;

// Runs lines of the console one after another, each once the last was answered, and keeps what went
// wrong. Main thread only.
class LineRunner {
 public:
  explicit LineRunner(DevConsole& console) : console_(console) {}

  bool Waits = true;  // false: for no answer

  void Add(std::string_view line);  // blank lines and comments are left out
  void Step();                      // runs what may run by now
  bool IsDone() const { return lines_.empty(); }
  const std::vector<std::string>& Failures() const {  // "open Nobody: no member Nobody on GameHud"
    return failures_;
  }

 private:
  void TakeAnswers();

  DevConsole& console_;
  std::deque<DevCommandLine> lines_;  // without those that were answered
  std::size_t begun_ = 0;
  std::vector<std::string> failures_;
};

}  // namespace devtools
