#pragma once

#include <string>

namespace automation {
class AutoHuntEngine;
class HuntSettings;
}  // namespace automation

namespace devtools {

class DevConsole;
class OwnCommands;
class Stage;
class StateCommands;
struct DevCommandLine;

// "macro": has the own character hunt, and says how; and its line of "state". Owned by the app;
// main thread only.
class HuntCommands {
 public:
  HuntCommands(DevConsole& console, StateCommands& state, const OwnCommands& own, Stage& stage);

 private:
  void DevCommandMacro(const DevCommandLine& command);
  std::string Switch(const std::string& what, const DevCommandLine& command);
  std::string Set(const DevCommandLine& command);
  std::string DescribeMacro() const;
  std::string DescribeState() const;

  DevConsole& console_;
  const OwnCommands& own_;
  automation::AutoHuntEngine& engine_;
  automation::HuntSettings& settings_;
};

}  // namespace devtools
