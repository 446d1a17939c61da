#pragma once

#include <string>

#include "devtools/console/line_runner.h"

namespace devtools {

class DevConsole;

// Feeds the console from a file or a named pipe, whose lines may come at any time. Those of a file
// run one after another, each when the one before it has been answered, from the first world on;
// who writes into a pipe can wait for that himself, or for several answers at once. Owned by the
// app; main thread only.
class CommandSource {
 public:
  static constexpr bool RunsInBackground = true;

  explicit CommandSource(DevConsole& console) : console_(console), lines_(console) {}
  CommandSource(const CommandSource&) = delete;
  CommandSource& operator=(const CommandSource&) = delete;
  ~CommandSource();

  std::string Path;  // empty: no commands; from the launch
  void Tick(double now);

 private:
  void Read(double now);

  DevConsole& console_;
  int file_ = -1;
  double nextTry_ = 0;
  std::string waiting_;  // the begin of a line that has been read
  double readAt_ = 0;    // the last of it
  bool pipe_ = false, begun_ = false;
  LineRunner lines_;
};

}  // namespace devtools
