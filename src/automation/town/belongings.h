#pragma once

#include <bitset>
#include <cstdint>
#include <span>

#include "automation/hunt/hunt_records.h"

namespace gamedata {
struct ObjectRow;
}
namespace hud {
class WeaponSetStore;
}
namespace net {
struct InventoryItem;
struct OwnCharacterState;
}  // namespace net
namespace rules {
class Tables;
}

namespace automation {

// What a trip to town may take out of the bag. What he needs for the hunt, wears or has at hand
// stays with him, whatever marks he has set: quick slots, sets of weapons, calls of pets, hammers,
// scrolls. Made anew for each look, for the bag changes.
class Belongings {
 public:
  struct Owner {
    const net::OwnCharacterState& Own;
    const rules::Tables& Tables;
    const TownLoopSettings& Town;
    const MacroSettings& Macro;
    const hud::WeaponSetStore& Sets;
  };
  explicit Belongings(const Owner& owner);

  bool MayBeSold(const net::InventoryItem& item) const;
  bool MayBeStored(const net::InventoryItem& item) const;
  // The same of what a pet carries, once it lies in his own bag.
  bool IsForSale(const net::InventoryItem& item) const;
  bool IsForStorage(const net::InventoryItem& item) const;

 private:
  void KeepWhatIsAtHand();
  void KeepBetterGear();  // than what he wears, also when he is still too young for it
  bool IsNeeded(const gamedata::ObjectRow& row) const;

  Owner owner_;
  std::bitset<256> atHand_, better_;  // by slots
};

}  // namespace automation
