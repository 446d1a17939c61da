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

// "quest": lists the character's quests, takes them and turns them in at whoever he talks to. Owned
// by the app; main thread only.
class QuestCommands {
 public:
  QuestCommands(DevConsole& console, const TownCommands& town, Stage& stage);

 private:
  enum class Line : std::uint8_t { Accept, TurnIn, Confirm };
  void DevCommandQuest(const DevCommandLine& command);
  void ShowState(const DevCommandLine& command);
  void Press(const DevCommandLine& command, bool turnsIn);
  void TakeReward(const DevCommandLine& command);
  const gamedata::QuestRow* Find(std::string_view text) const;
  bool Holds(const gamedata::QuestRow* quest) const;
  int PickQuestOption(Line kind, std::string_view code) const;  // -1: there is no such line
  std::string HeldCount() const;

  DevConsole& console_;
  const TownCommands& town_;
  Stage& stage_;
};

}  // namespace devtools
