#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "net/records/items.h"

namespace gamedata {
struct ObjectRow;
struct ReferenceData;
struct SkillRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
}

// Things that change what somebody is under the influence of.
namespace rules {

class Tables;

inline constexpr int Remedy = 2;  // the third type number of a consumable
inline constexpr std::array RemedyKinds{1, 2};

// The abnormal states that it takes away, as `SpawnRecord::StateBits` has them; 0: it is none.
std::uint32_t CuredBy(const gamedata::ObjectRow& item);

// A premium ticket, by its category; 0: it is none.
std::uint8_t TicketCategoryOf(const gamedata::ObjectRow& item);
// Whoever uses it is under a skill afterwards: this one. Null: the game has none of its name.
bool GrantsSkill(const gamedata::ObjectRow& item);
const gamedata::SkillRow* SkillOfItem(const gamedata::ReferenceData& data,
                                      const gamedata::ObjectRow& item);

// Worn in a place of its own, and grants skills while it has time left.
bool IsSpirit(const gamedata::ObjectRow& item);
inline constexpr std::uint8_t SpiritSlot = 4;  // among the costumes
bool RenewsSpirit(const gamedata::ObjectRow& item);
// The one that gets new time: of the bag, or else the worn one. Null: he has none.
net::InventoryItem* SpiritToRenew(net::OwnCharacterState& own, const Tables& tables,
                                  std::uint8_t slot);
const net::InventoryItem* SpiritToRenew(const net::OwnCharacterState& own, const Tables& tables,
                                        std::uint8_t slot);
std::uint32_t SpiritSeconds(const gamedata::ObjectRow& spirit);  // that it gets each time
// By its plus, whether its time is over or not.
std::vector<std::uint32_t> SkillsOfSpirit(const gamedata::ReferenceData& data,
                                          const net::InventoryItem& spirit);

}  // namespace rules
