#pragma once

#include <cstdint>
#include <vector>

#include "net/records/items.h"
#include "net/records/own_character.h"
#include "net/records/result.h"

// Things that are used, lie about or change, and the quick slots that hold them.
namespace net {

struct UseItem {
  std::uint8_t Slot = 0;
  std::uint16_t TypeWord = 0;  // of its object row
  void Fields(auto& f) {
    f("Slot", Slot);
    f("TypeWord", TypeWord);
  }
};

struct ItemUsed {
  net::Result Result;
  std::uint8_t Slot = 0;
  std::uint16_t CountLeft = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Slot", Slot);
    f("CountLeft", CountLeft);
  }
};

// Takes the place of what lay in its slot.
struct ItemChanged : InventoryItem {};

struct ItemGained {
  std::uint32_t RefId = 0, Count = 0;
  void Fields(auto& f) {
    f("RefId", RefId);
    f("Count", Count);
  }
};

struct PickUp {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

// The whole bar.
struct SaveQuickSlots {
  std::vector<QuickSlotRecord> Slots;
  void Fields(auto& f) { f("Slots", Slots); }
};

// States that change what the quick slots offer.
struct OwnStateNotice {
  static constexpr std::uint8_t Last = 12;
  std::uint8_t State = 0;
  void Fields(auto& f) { f("State", State); }
};

}  // namespace net
