#pragma once

#include <optional>
#include <vector>

#include "net/records/item_moves.h"
#include "net/records/own_character.h"

// What comes of the wish to move things, in and between bags: nothing has moved yet.
namespace rules {

// What comes of the wish to move an item; a count of 0 means all of it. Equal things are joined as
// far as a stack goes, others change places. None: it can't lie there.
std::optional<net::ItemMoveRecord> PlanMove(const net::OwnCharacterState& own,
                                            const net::RecordTables& tables, std::uint8_t from,
                                            std::uint8_t to, std::uint16_t count);
// The same with what has to make room: a shield is put away for a weapon that needs both hands, and
// such a weapon for a shield. Empty: it can't be.
std::vector<net::ItemMoveRecord> PlanMoves(const net::OwnCharacterState& own,
                                           const net::RecordTables& tables, std::uint8_t from,
                                           std::uint8_t to, std::uint16_t count);
// A costume of the bag on, or one that is worn off into a free slot.
std::optional<net::ItemMoveRecord> PlanCostumeOn(const net::OwnCharacterState& own,
                                                 const net::RecordTables& tables,
                                                 std::uint8_t from);
std::optional<net::ItemMoveRecord> PlanCostumeOff(const net::OwnCharacterState& own,
                                                  std::uint8_t from, std::uint8_t to);
// Where something that comes into the bag lies, with what is there already; none: it is full.
std::optional<net::ItemMoveRecord> PlanGain(const net::OwnCharacterState& own,
                                            const net::RecordTables& tables,
                                            net::InventoryItem item);

// Between any two bags, by the same rules; whoever wears something asks those above. None: it can't
// lie there.
std::optional<net::ItemMoveRecord> PlanTransfer(const net::OwnCharacterState& own,
                                                const net::RecordTables& tables,
                                                const net::ItemMove& wish);
// Between the purse and a storage; none: it isn't open, or there isn't so much.
std::optional<net::ItemMoveRecord> PlanGold(const net::OwnCharacterState& own,
                                            const net::ItemMove& wish);

}  // namespace rules
