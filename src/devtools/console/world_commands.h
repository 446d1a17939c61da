#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"

namespace net {
class GameSession;
struct RequestRefused;
}  // namespace net

namespace devtools {

class DevConsole;
class Stage;
class StateCommands;
struct DevCommandLine;

// "select", "attack" and "camera", and where the own character stands, whom he faces and how one
// looks at him in "state". Owned by the app; main thread only.
class WorldCommands {
 public:
  WorldCommands(DevConsole& console, StateCommands& state, Stage& stage);

  void OnSession(net::GameSession& session);

 private:
  void DevCommandSelect(const DevCommandLine& command);
  void DevCommandAttack(const DevCommandLine& command);
  void DevCommandCamera(const DevCommandLine& command);
  std::string DescribePlace() const;
  std::string DescribeTarget() const;
  std::string DescribeCamera() const;  // "yaw 45.0 pitch 20.5 dist 40.0"

  DevConsole& console_;
  Stage& stage_;
  std::vector<engine::Subscription> heard_;
  int begun_ = 0, refusals_ = 0;  // attacks that the server has granted, and hasn't
};

}  // namespace devtools
