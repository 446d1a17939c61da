#pragma once

#include <functional>
#include <memory>
#include <string>

namespace devtools {

class DevConsole;
class Stage;
class StateCommands;
struct DevCommandLine;

// "walkto" and "walknpc": the way across the map, and its line of "state". They answer once it is
// known whether there is one. Owned by the app; main thread only.
class WalkCommands {
 public:
  WalkCommands(DevConsole& console, StateCommands& state, Stage& stage);

 private:
  void DevCommandWalkTo(const DevCommandLine& command);
  void DevCommandWalkNpc(const DevCommandLine& command);
  using Arrival = std::shared_ptr<bool>;  // whether he has come there
  void ReplyOnceFound(const DevCommandLine& command, const Arrival& arrived,
                      std::function<std::string()> found, std::string none);
  std::string DescribeWalk() const;

  DevConsole& console_;
  Stage& stage_;
};

}  // namespace devtools
