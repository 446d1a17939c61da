#pragma once

#include <vector>

#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/spawn_record.h"

namespace gamedata {
struct ObjectRow;
struct ReferenceData;
}  // namespace gamedata

// What comes of the wishes of a character about his things. The practice server decides by it, and
// so does the client where there is no server.
namespace rules {

class Tables;

// Refusals, as the game messages of things know them.
inline constexpr std::uint16_t BagFull = 0x1807, NotEnoughGold = 0x180F, ItemGone = 0x1812,
                               CannotLieThere = 0x1834, CannotBeDropped = 0x1838,
                               NotThisThing = 0x1843, NotReadyYet = 0x185B;

// As it comes from its maker.
net::InventoryItem NewItem(const gamedata::ObjectRow& row, std::uint8_t slot,
                           std::uint16_t count = 1);

// What somebody wears, each in its place; what the game doesn't know is left out.
std::vector<net::InventoryItem> WornThings(const gamedata::ReferenceData& data,
                                           const std::vector<net::WornItem>& worn);

bool MayWear(const net::OwnCharacterState& own, const gamedata::ObjectRow& item);
// He would gain by wearing it in place of what he has there: by its degree, then by its plus.
bool IsBetterThanWorn(const net::OwnCharacterState& own, const Tables& tables,
                      const net::InventoryItem& item);
bool MayBeStored(const gamedata::ObjectRow& item, net::BagKind storage);

// What moves, in this order; or one refusal.
std::vector<net::ItemMoveRecord> PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                                            const net::ItemMove& wish);

// What a draught gives to whoever drinks it; nothing: it is none.
struct Draught {
  std::uint32_t Health = 0, Mana = 0;
  explicit operator bool() const { return Health > 0 || Mana > 0; }
};
Draught DraughtOf(const gamedata::ObjectRow& item);
// Something comes of it; what waits for its feature stays in the bag.
bool HasUse(const gamedata::ObjectRow& item);
bool IsFirework(const gamedata::ObjectRow& item);  // all around see it burst

// One of them is used up, or why not.
net::ItemUsed PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                         const net::UseItem& wish);
// A bell, for a line to everybody.
bool IsBell(const gamedata::ObjectRow& item);
net::ItemUsed PlanRing(const net::OwnCharacterState& own, const Tables& tables, std::uint8_t slot);

// Of the own bag or a pet's, by what the wish says; null: nothing that could fall.
const net::InventoryItem* ThingToDrop(const net::OwnCharacterState& own, const net::ItemMove& wish);
// How it lies on the ground, without a place and an owner.
net::SpawnRecord DroppedThing(const Tables& tables, const net::InventoryItem& item);
net::SpawnRecord DroppedGold(std::uint64_t gold);

}  // namespace rules
