#pragma once

#include <optional>
#include <string>

#include "devtools/console/dev_command_line.h"

namespace devtools {

class DevConsole;

// Feeds the console from a file or a named pipe, whose lines may come at any time. Each command
// waits until the one before it has been answered. Owned by the app; main thread only.
class CommandSource {
 public:
  explicit CommandSource(DevConsole& console) : console_(console) {}
  CommandSource(const CommandSource&) = delete;
  CommandSource& operator=(const CommandSource&) = delete;
  ~CommandSource();

  std::string Path;  // empty: no commands; from the launch
  void Tick(double now);

 private:
  void Read();

  DevConsole& console_;
  int file_ = -1;
  double nextTry_ = 0;
  std::string waiting_;  // what has been read and not yet run
  std::optional<DevCommandLine> running_;
};

}  // namespace devtools
