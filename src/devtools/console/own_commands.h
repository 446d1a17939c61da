#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"

namespace net {
class GameSession;
struct InventoryItem;
}  // namespace net

namespace devtools {

class DevConsole;
class Stage;
class StateCommands;
struct DevCommandLine;

// "inv", "skills", "skillbar" and "useitem": what the own character has, knows and uses; and who he
// is in "state". Owned by the app; main thread only.
class OwnCommands {
 public:
  OwnCommands(DevConsole& console, StateCommands& state, Stage& stage);

  void OnSession(net::GameSession& session);

  std::uint32_t ResolveMacroSkill(std::string_view text) const;  // 0: none that he may use
  const net::InventoryItem* FindBagItemByText(std::string_view text) const;  // null: none

 private:
  void DevCommandInventory(const DevCommandLine& command);
  void DevCommandSkills(const DevCommandLine& command);
  void DevCommandSkillbar(const DevCommandLine& command);
  void DevCommandUseItem(const DevCommandLine& command);
  std::string DescribeOwn() const;
  bool MayUse(std::uint32_t skill) const;

  DevConsole& console_;
  Stage& stage_;
  std::vector<engine::Subscription> heard_;
  int uses_ = 0, moves_ = 0;  // of things, that the server hasn't answered yet
};

}  // namespace devtools
