#pragma once

#include <optional>

#include "net/records/item_moves.h"
#include "net/records/own_character.h"

// How things lie in a bag, and what a move makes of it: the same on both sides of a line. Whether
// one may move them so is a rule of the game (`rules/bag_moves.h`).
namespace net {

inline constexpr std::uint8_t FirstBagSlot = 13;  // those before it are worn
inline constexpr std::uint8_t WeaponSlot = 6, ShieldSlot = 7;
inline constexpr std::uint8_t FirstRingSlot = 11, SecondRingSlot = 12;

InventoryItem* ItemIn(std::vector<InventoryItem>& items, int slot);  // null: the slot is empty
const InventoryItem* ItemIn(const std::vector<InventoryItem>& items, int slot);
std::optional<std::uint8_t> FirstFreeSlot(const OwnCharacterState& own);  // of the bag
bool Joins(const InventoryItem& item, const InventoryItem& other);  // they may lie in one stack
int CountFreeBagSlots(const OwnCharacterState& own);

bool ShieldAllowedWith(int weaponKind);
// Where things of a bag may lie.
struct SlotRange {
  int First = 0, End = 0;
};
SlotRange SlotsOf(const OwnCharacterState& own, const BagId& bag);
// Null: there is no such bag now.
const std::vector<InventoryItem>* FindItems(const OwnCharacterState& own, const BagId& bag);
// Between which bags a kind of move leads; null: between none.
struct BagWay {
  MoveKind Kind;
  BagKind From, To;
};
const BagWay* WayOf(MoveKind kind);
// What leads from one kind of bag to another; none: one can't carry things that way.
std::optional<MoveKind> KindOfMove(BagKind from, BagKind to);
// Whether such a move can take some of a stack; others always take all of it.
bool MayTakePart(MoveKind kind);

int CountBagItems(const OwnCharacterState& own, std::uint32_t refId);

// Whatever has moved, from any bag to any other.
void ApplyMove(OwnCharacterState& own, const ItemMoveRecord& moved);
void SetCount(OwnCharacterState& own, std::uint8_t slot, std::uint16_t count);  // 0: it is gone

}  // namespace net
