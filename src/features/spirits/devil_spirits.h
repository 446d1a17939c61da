#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "features/basics.h"
#include "hud/panels/berserk/spirit_button.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct SpiritResult;
}  // namespace net

namespace features {

class QuickSlots;

// The spirit that the own character wears: it grants skills while it has time left. When that is
// over, they leave the quick slots. Owned by the app; main thread only.
class DevilSpirits {
 public:
  using Item = net::InventoryItem;
  DevilSpirits(const Basics& basics, QuickSlots& slots);

  const Item* WornDevilSpiritItem() const;                          // null: none
  static double SecondsLeft(const Item& spirit);                    // 0: its time is over
  std::vector<std::uint32_t> SpiritSkills(const Item& item) const;  // of one that has time left

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnOtherCharacter();
  void Tick(double now);

 private:
  void TakeOffSlots();
  void HandleDevilSpiritTimeOver(const Item* worn);
  void AwakenDevilSpirit(const net::SpiritResult& result);
  bool IsSpirit(const Item& item) const;

  Basics basics_;
  QuickSlots& slots_;
  hud::SpiritButton button_;
  std::vector<engine::Subscription> heard_;
  double next_ = 0;                    // look, once a second
  std::vector<std::uint32_t> active_;  // as of the last look
  bool runs_ = false;
};

}  // namespace features
