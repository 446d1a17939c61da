#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "devtools/console/dev_command_line.h"

namespace devtools {

class DevConsole;

// Runs lines of the console one after another, each once the last was answered, and keeps what was
// answered. Main thread only.
class LineRunner {
 public:
  explicit LineRunner(DevConsole& console) : console_(console) {}

  void Add(std::string_view line);  // blank lines and comments are left out
  void Step();                      // runs what may run by now
  bool IsDone() const;
  std::vector<std::string> Failures() const;  // "open Nobody: no member Nobody on GameHud"

 private:
  DevConsole& console_;
  std::vector<DevCommandLine> lines_;
  std::size_t begun_ = 0;
};

}  // namespace devtools
