#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "features/basics.h"
#include "hud/windows/growth/skill_withdrawal_window.h"

namespace gamedata {
struct ObjectRow;
}
namespace hud {
class SkillsWindow;
}  // namespace hud
namespace net {
class GameSession;
struct Result;
}  // namespace net

namespace features {

class ItemUse;
class NpcMenu;
class Practice;
class QuickSlots;

// Takes skills and masteries back, for a potion or for what an NPC wants. While it does, taps in
// the skills window choose what goes; that ends with that window. Owned by the app; main thread
// only.
class SkillWithdrawal {
 public:
  static constexpr bool RunsInBackground = false;

  struct Services {
    hud::SkillsWindow& Skills;
    ItemUse& Use;
    NpcMenu& Menu;
    Practice& Learning;
    QuickSlots& Slots;
  };
  SkillWithdrawal(const Basics& basics, const Services& services);

  void OnSession(net::GameSession& session);
  void Tick();

  // What asks for it; the numbers are the servers'.
  enum class Type : std::uint8_t { Offer = 2, Potion = 3 };
  void SetWithdrawalPotion(const gamedata::ObjectRow& potion, Type type);  // and begins
  void OpenForMastery(std::uint32_t mastery);

 private:
  void OnSkillWithdrawal();
  void End();
  int PotionCount() const;
  std::string_view Line();
  void Choose(std::uint32_t skill, std::uint32_t mastery);
  hud::SkillWithdrawalWindow::Contents Chosen() const;
  hud::SkillWithdrawalWindow::Price PriceOf(int level) const;
  void SendSkillWithdraw(int level);
  void Heard(const net::Result& answer);

  Basics basics_;
  Services services_;
  hud::SkillWithdrawalWindow window_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  Type type_ = Type::Offer;
  std::uint32_t potion_ = 0;  // what it costs; 0: nothing is taken back now
  std::uint32_t skill_ = 0, mastery_ = 0;
  std::string line_;
};

}  // namespace features
