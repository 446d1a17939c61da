#pragma once

#include <string_view>
#include <vector>

#include "net/records/buffs.h"

namespace gamedata {
struct ObjectRow;
struct ReferenceData;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
}

// Worn things that belong together do more when none of them is missing.
namespace rules {

class Tables;

// All things of one set code, in the order of the tables.
std::vector<const gamedata::ObjectRow*> ThingsOfSet(const gamedata::ReferenceData& data,
                                                    std::string_view code);
bool IsWorn(const net::OwnCharacterState& own, std::uint32_t refId);

// The whole sets that he wears, each by the number of its first thing.
std::vector<net::SetItemBuff> WholeSets(const net::OwnCharacterState& own, const Tables& tables);
// What a change of clothes begins and ends.
std::vector<net::SetItemBuff> SetChanges(const std::vector<net::SetItemBuff>& before,
                                         const std::vector<net::SetItemBuff>& now);

}  // namespace rules
