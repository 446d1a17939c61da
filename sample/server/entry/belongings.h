#pragma once

#include <vector>

#include "net/records/characters.h"
#include "net/records/own_character.h"

// What characters of the practice server own and know.
namespace sample {

// What one wears, in its slots, and something to drink in the bag.
std::vector<net::InventoryItem> FirstBelongings(const std::vector<net::WornItem>& worn);

// Jewels, costumes, a bag full of all kinds of things, masteries and skills; for characters that
// have been about for a while.
void FillPockets(net::OwnCharacterState& state);

}  // namespace sample
