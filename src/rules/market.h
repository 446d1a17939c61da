#pragma once

#include <cstdint>

namespace gamedata {
struct ReferenceData;
}
namespace net {
struct OwnCharacterState;
}

// Goods that are bought without their seller: in the network of all stalls, and on the market.
// Server and client decide by the same.
namespace rules {

class Tables;

inline constexpr std::uint8_t MarketMessages = 34;  // a category
inline constexpr std::uint16_t NetworkIsClosed = 15433, NotInATown = 15434, TooLittleSilk = 0x1880;
// The market's own refusals; those of a `Purchase` come before them.
inline constexpr std::uint16_t ListingsFull = 16, OrdersFull = 17, OwnGoods = 18, ProceedsFull = 19;

// Whether a region belongs to a town; one below the ground never does. Where a game names no towns,
// all of its land is as good.
bool IsTown(const gamedata::ReferenceData& data, std::uint16_t region);
constexpr std::uint64_t NetworkFeeOf(std::uint64_t gold) {
  return gold / 100;
}
// What all of them cost must fit into a balance.
bool MayCostSilk(std::uint32_t price, std::uint16_t count);
// A game message about things, or that nobody can list it; 0: the market takes it.
std::uint16_t RefusalOfListing(const net::OwnCharacterState& own, const Tables& tables,
                               std::uint8_t slot);

}  // namespace rules
