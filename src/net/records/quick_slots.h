#pragma once

#include <cstdint>
#include <vector>

#include "net/records/own_character.h"

// Which slots of the quick-slot bar there are, and what fits into them.
namespace net {

struct ItemMoveRecord;

// What a slot's entry is; the numbers are the servers'.
enum class QuickSlotKind : std::uint8_t {
  Empty = 0,
  PetCommand = 0x25,
  BagItem = 0x46,   // its place in the bag, counted from 0
  WornItem = 0x47,  // its inventory slot
  Skill = 0x49,
  Action = 0x4A,
};

enum class QuickSlotRow : std::uint8_t { Anything, Consumables, Page };

inline constexpr int QuickSlotCount = 51, QuickSlotPages = 4;
inline constexpr int FirstExtraSlot = 41, DashSlot = 50;

QuickSlotRow RowOfSlot(int slot);
// The type numbers are those of an item.
bool RowTakes(QuickSlotRow row, QuickSlotKind kind, int typeId1, int typeId2);

// The slot that a place of the bar shows: 0 to 3 are the draughts, 4 to 11 a page of skills.
int SlotAtPlace(int place, int page);

// The thing that an entry stands for; null: it is for none, or that has gone.
const InventoryItem* ThingOf(const OwnCharacterState& own, const QuickSlotRecord& record);

QuickSlotRecord RecordOf(const std::vector<QuickSlotRecord>& slots, int slot);
void SetRecord(std::vector<QuickSlotRecord>& slots, const QuickSlotRecord& record);
// Those of a row that older clients had go where that one is free now. False: there were none.
bool MoveRetiredRow(std::vector<QuickSlotRecord>& slots);
// Entries stay with their things when those have moved in the bag. False: nothing changed.
bool FollowMove(OwnCharacterState& own, const ItemMoveRecord& moved);
// Entries whose things have gone go as well, before others lie there. False: the same.
bool ForgetGone(OwnCharacterState& own);

}  // namespace net
