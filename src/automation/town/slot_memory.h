#pragma once

#include <array>
#include <cstdint>

#include "net/records/quick_slots.h"

namespace hud {
class HudKit;
}

namespace automation {

// A quick slot forgets what has been used up. This puts the same back as soon as he has some again;
// what the player has taken out stays out. Part of the `TownLoop`.
class SlotMemory {
 public:
  void Look(const net::OwnCharacterState& own, const hud::HudKit& kit);
  void Forget() { known_ = {}; }

 private:
  struct Known {
    std::uint32_t Item = 0;  // 0: nothing that is used up
    std::uint32_t Place = 0;
  };
  std::array<Known, net::QuickSlotCount> known_{};
};

}  // namespace automation
