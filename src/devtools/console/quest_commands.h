#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace gamedata {
struct QuestRow;
}

namespace devtools {

class DevConsole;
class Stage;
class TownCommands;
struct DevCommandLine;

// "quest": lists the character's quests, takes them and turns them in at whoever he talks to, or
// has him do them by himself. Owned by the app; main thread only.
class QuestCommands {
 public:
  QuestCommands(DevConsole& console, const TownCommands& town, Stage& stage);

 private:
  void DevCommandQuest(const DevCommandLine& command);
  void ShowState(const DevCommandLine& command);
  void Press(const DevCommandLine& command, bool turnsIn);
  void Walk(const DevCommandLine& command, bool asks);
  void StartAuto(const DevCommandLine& command);
  void TakeReward(const DevCommandLine& command);
  const gamedata::QuestRow* Find(std::string_view text) const;
  bool Holds(const gamedata::QuestRow* quest) const;
  std::string HeldCount() const;

  DevConsole& console_;
  const TownCommands& town_;
  Stage& stage_;
};

}  // namespace devtools
