#pragma once

#include <deque>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "devtools/console/dev_command_line.h"
#include "engine/core/routine.h"

namespace devtools {

// Runs short text commands, each answered by one line in the log: "ok ..." or "fail: ...". Rooms
// add their verbs. Owned by the app; main thread only.
class DevConsole {
 public:
  using Handler = std::function<void(const DevCommandLine&)>;
  static constexpr std::string_view NotInWorld = "fail: not in the world";
  // Two verbs are the first letter of a word: "-fakeguild", "!war".
  static constexpr std::string_view Scene = "-", Order = "!";

  explicit DevConsole(std::function<bool()> isInWorld);

  // `anywhere`: also outside the world.
  void Add(std::string verb, Handler handler, bool anywhere = false);
  bool IsInWorld() const { return isInWorld_(); }

  void RunDevCommand(const DevCommandLine& command);
  // Only the first reply to a command counts.
  void ReplyDevCommand(const DevCommandLine& command, std::string_view reply);
  void LogDevCommandLines(std::span<const std::string> lines);

  // For a handler to start on the app: they answer later. The texts are made then.
  using Text = std::function<std::string()>;
  engine::Routine ReplyDevCommandWhen(DevCommandLine command, double seconds,
                                      std::function<bool()> condition, Text ok, Text fail);
  engine::Routine ReplyDevCommandAfter(DevCommandLine command, double seconds, Text text);

  static std::span<const std::string> HelpLines();

 private:
  struct Verb {
    Handler Run;
    bool Anywhere;
  };
  void Help(const DevCommandLine& command);

  std::function<bool()> isInWorld_;
  std::map<std::string, Verb, std::less<>> verbs_;
};

}  // namespace devtools
