#pragma once

#include <cstdint>
#include <vector>

#include "net/records/own_character.h"
#include "net/records/places.h"

namespace gamedata {
struct ReferenceData;
struct TeleportLinkRow;
struct TeleportPlaceRow;
}  // namespace gamedata

// Where gates and boats lead, for whom, and at what fare. The practice server decides by it, so
// does the client where there is no server, and its rows show the same fares.
namespace rules {

class Tables;

// Refusals, as those of stores.
inline constexpr std::uint16_t NotOfThatLevel = 0x6404, NobodyDoesThat = 0x6405;

struct Passage {
  const gamedata::TeleportLinkRow* Way = nullptr;
  const gamedata::TeleportPlaceRow* To = nullptr;
};
// Of a gate, or of whoever takes people along, by the number of his kind.
std::vector<Passage> PassagesOf(const Tables& tables, std::uint32_t object);
bool IsOpenTo(const net::OwnCharacterState& own, const gamedata::TeleportLinkRow& way);
std::int64_t FareOf(const gamedata::TeleportLinkRow& way, int tax);
// 0: he may go.
std::uint16_t RefusalOf(const net::OwnCharacterState& own, const gamedata::TeleportLinkRow& way,
                        int tax);
// Where one gets into a dungeon from outside; null: nowhere.
const gamedata::TeleportPlaceRow* DoorTo(const gamedata::ReferenceData& data,
                                         std::uint16_t dungeon);
// Beside the gate that stands there.
net::Place ArrivalAt(const gamedata::TeleportPlaceRow& place);

}  // namespace rules
