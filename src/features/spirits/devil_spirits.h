#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "features/basics.h"
#include "hud/panels/berserk/spirit_button.h"

namespace gamedata {
struct ObjectRow;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct SpiritResult;
}  // namespace net

namespace features {

class ItemUse;
class QuickSlots;
class ServerTime;

// The spirit that the own character wears: it grants skills while it has time left. When that is
// over, they leave the quick slots. Owned by the app; main thread only.
class DevilSpirits {
 public:
  using Item = net::InventoryItem;
  DevilSpirits(const Basics& basics, const ServerTime& time, QuickSlots& slots, ItemUse& use);

  const Item* WornDevilSpiritItem() const;                          // null: none
  std::vector<std::uint32_t> SpiritSkills(const Item& item) const;  // of one that has time left

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnOtherCharacter();
  static constexpr bool RunsInBackground = true;  // who hunts there has no more of its skills
  void Tick(double now);

 private:
  void TakeOffSlots();
  void HandleDevilSpiritTimeOver();
  void AwakenDevilSpirit(const net::SpiritResult& result);
  // A thread that gives new time: to which of them, if he has several.
  bool AskWhichToRenew(const Item& thread, const gamedata::ObjectRow& row);
  std::vector<Item> AllSpirits() const;  // the worn one first
  bool IsSpirit(const Item& item) const;

  Basics basics_;
  const ServerTime& time_;
  QuickSlots& slots_;
  ItemUse& use_;
  hud::SpiritButton button_;
  std::vector<engine::Subscription> heard_;
  double next_ = 0;                    // look, once a second
  std::vector<std::uint32_t> active_;  // as of the last look
  std::vector<std::int64_t> run_;      // the same: when each of them will end
};

}  // namespace features
