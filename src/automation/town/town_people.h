#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "automation/town/macro_towns.h"
#include "automation/town/supplies.h"

namespace automation {

// Who does what in a town, as far as the game's tables tell it. Kinds of people, by their numbers.
struct TownPeople {
  MacroTown Town;
  std::vector<std::uint32_t> Merchants;  // who buy things, too
  std::vector<std::uint32_t> Smiths;     // they sell weapons: so they may mend them
  std::vector<std::uint32_t> Keepers;    // one of these has a storage; the likeliest first
  std::vector<ShopOffer> Offers;         // what one uses up, for gold; without taxes
};

// All towns, one after the other.
std::vector<TownPeople> ListTownPeople(const gamedata::ReferenceData& data);

}  // namespace automation
