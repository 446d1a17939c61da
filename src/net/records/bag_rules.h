#pragma once

#include <optional>

#include "net/records/item_moves.h"
#include "net/records/own_character.h"

// How things lie in a bag. Both sides keep to these rules, so that a move leads to the same bag
// everywhere; without a server the client keeps to them alone.
namespace net {

inline constexpr std::uint8_t FirstBagSlot = 13;  // those before it are worn
inline constexpr std::uint8_t WeaponSlot = 6, ShieldSlot = 7;
inline constexpr std::uint8_t FirstRingSlot = 11, SecondRingSlot = 12;

InventoryItem* ItemIn(std::vector<InventoryItem>& items, int slot);  // null: the slot is empty
const InventoryItem* ItemIn(const std::vector<InventoryItem>& items, int slot);
std::optional<std::uint8_t> FirstFreeSlot(const OwnCharacterState& own);  // of the bag
bool Joins(const InventoryItem& item, const InventoryItem& other);  // they may lie in one stack
int CountFreeBagSlots(const OwnCharacterState& own);

// What comes of the wish to move an item; a count of 0 means all of it. Equal things are joined as
// far as a stack goes, others change places. None: it can't lie there.
std::optional<ItemMoveRecord> PlanMove(const OwnCharacterState& own, const RecordTables& tables,
                                       std::uint8_t from, std::uint8_t to, std::uint16_t count);
// The same with what has to make room: a shield is put away for a weapon that needs both hands, and
// such a weapon for a shield. Empty: it can't be.
std::vector<ItemMoveRecord> PlanMoves(const OwnCharacterState& own, const RecordTables& tables,
                                      std::uint8_t from, std::uint8_t to, std::uint16_t count);
bool ShieldAllowedWith(int weaponKind);
// A costume of the bag on, or one that is worn off into a free slot.
std::optional<ItemMoveRecord> PlanCostumeOn(const OwnCharacterState& own,
                                            const RecordTables& tables, std::uint8_t from);
std::optional<ItemMoveRecord> PlanCostumeOff(const OwnCharacterState& own, std::uint8_t from,
                                             std::uint8_t to);
// Where something that comes into the bag lies, with what is there already; none: it is full.
std::optional<ItemMoveRecord> PlanGain(const OwnCharacterState& own, const RecordTables& tables,
                                       InventoryItem item);

// Where things of a bag may lie.
struct SlotRange {
  int First = 0, End = 0;
};
SlotRange SlotsOf(const OwnCharacterState& own, const BagId& bag);
// Null: there is no such bag now.
const std::vector<InventoryItem>* FindItems(const OwnCharacterState& own, const BagId& bag);
// What leads from one kind of bag to another; none: one can't carry things that way.
std::optional<MoveKind> KindOfMove(BagKind from, BagKind to);
// Between any two bags, by the same rules; whoever wears something asks those above. None: it can't
// lie there.
std::optional<ItemMoveRecord> PlanTransfer(const OwnCharacterState& own, const RecordTables& tables,
                                           const ItemMove& wish);
// Between the purse and a storage; none: it isn't open, or there isn't so much.
std::optional<ItemMoveRecord> PlanGold(const OwnCharacterState& own, const ItemMove& wish);

// Whether such a move can take some of a stack; others always take all of it.
bool MayTakePart(MoveKind kind);

int CountBagItems(const OwnCharacterState& own, std::uint32_t refId);

// Whatever has moved, from any bag to any other.
void ApplyMove(OwnCharacterState& own, const ItemMoveRecord& moved);
void SetCount(OwnCharacterState& own, std::uint8_t slot, std::uint16_t count);  // 0: it is gone

}  // namespace net
