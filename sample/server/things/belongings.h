#pragma once

#include <vector>

#include "net/records/characters.h"
#include "net/records/own_character.h"

namespace gamedata {
struct ObjectRow;
}

// What characters of the practice server own and know.
namespace sample {

net::InventoryItem MakeItem(const gamedata::ObjectRow& row, std::uint8_t slot, std::uint8_t plus,
                            std::uint16_t count);

// What one wears, in its slots, and something to drink in the bag.
std::vector<net::InventoryItem> FirstBelongings(const std::vector<net::WornItem>& worn);

// Jewels, costumes, a bag full of all kinds of things, masteries and skills; for characters that
// have been about for a while.
void FillPockets(net::OwnCharacterState& state);

}  // namespace sample
