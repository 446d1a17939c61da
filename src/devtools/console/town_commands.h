#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/routine.h"

namespace devtools {

class DevConsole;
class Stage;
class StateCommands;
struct DevCommandLine;

// "talk" to somebody of the town and "npcmenu", which reads and presses the lines of his window.
// Owned by the app; main thread only.
class TownCommands {
 public:
  TownCommands(DevConsole& console, StateCommands& state, Stage& stage);

  std::string DescribeNpcWindow() const;

 private:
  void DevCommandTalk(const DevCommandLine& command);
  void DevCommandNpcMenu(const DevCommandLine& command);
  void TalkAfterWalk(const DevCommandLine& command, std::uint32_t refId);  // who is out of sight
  bool IsFar(std::uint32_t id) const;  // the map walk leads to him
  engine::Routine MakeDevTalkRoutine(DevCommandLine command, std::uint32_t id);
  bool AnyOpen() const;                    // of the windows that belong to a talk
  std::vector<std::string> Lines() const;  // "2. Storage [UIIT_STT_STORAGEROOM]"
  std::string LinesNow() const;            // joined
  bool RewardOpen() const;                 // of a quest
  std::string WindowsBeside() const;

  DevConsole& console_;
  Stage& stage_;
};

}  // namespace devtools
