#pragma once

#include <chrono>
#include <cstdint>
#include <optional>

#include "net/records/places.h"

namespace gamedata {
struct ObjectRow;
struct ReferenceData;
}  // namespace gamedata

namespace net {
struct UseItem;
}

// Scrolls that carry whoever reads them away.
namespace rules {

// Refusals, as the game messages of things know them.
inline constexpr std::uint16_t NowhereToGo = 0x1844, NobodyFallen = 0x1846;

bool LeadsHome(const gamedata::ObjectRow& item);
bool LeadsBack(const gamedata::ObjectRow& item);  // to where one has been
// How long it is read. It is used up at the end, and stays with whoever breaks off; 0: at once.
std::chrono::milliseconds ReadingTime(const gamedata::ObjectRow& item);
// The same of a thing with a skill of its own, which its user casts.
std::chrono::milliseconds CastingTime(const gamedata::ObjectRow& item,
                                      const gamedata::ReferenceData& data);

// Where he has been; none: nowhere yet.
struct Travels {
  std::optional<net::Place> LastReturn, LastDeath;
};
// Where a scroll leads him that leads back; none: nowhere.
std::optional<net::Place> WayBack(const net::UseItem& wish, const Travels& travels,
                                  const gamedata::ReferenceData& data);

}  // namespace rules
