#pragma once

#include <cstdint>

#include "net/records/stalls.h"

namespace gamedata {
struct ObjectRow;
}
namespace net {
enum class GuardFeature : std::uint32_t;
}

// What may stand in a stall, and who may buy it. Server and client decide by the same.
namespace rules {

class Tables;

inline constexpr std::uint8_t StallMessages = 10, PurchaseMessages = 27;  // categories
inline constexpr std::uint16_t StallNotNow = 15401, StallIsClosed = 15402, StallTooFar = 15403,
                               StallTooDear = 15404, StallBadWord = 15416, StallInJobSuit = 15419,
                               StallListsNoSuch = 15426;
// Why somebody can't buy: the other category.
enum Purchase : std::uint16_t {
  May = 0,
  StallRests = 1,
  GoodsGone = 2,
  TooLittleGold = 3,
  NoRoom = 4,
  JustChanged = 5
};

inline constexpr net::GuardFeature OfflineStalls{0x1014D420};

// The price of one; what all of them cost must fit into a purse.
bool MayCost(std::uint64_t price, std::uint16_t count);
// The highest price in gold, which nobody has: it keeps what will cost silk until the server knows.
std::uint64_t UnpayablePrice(std::uint16_t count);
inline std::uint64_t TotalOf(const net::StallSlot& slot) {
  return slot.Price * slot.Count;
}

// A game message about things; 0: it may lie there.
std::uint16_t RefusalOfGoods(const net::OwnCharacterState& own, const Tables& tables,
                             std::uint8_t slot);
// Where the lists of a market have it; 0: it can't be sold there.
std::uint32_t MarketGroupOf(const gamedata::ObjectRow* thing, const Tables& tables);
Purchase RefusalOfPurchase(const net::OwnCharacterState& buyer, const Tables& tables,
                           const net::StallInfo& stall, std::uint8_t slot);
int FreeStallPlace(const net::StallInfo& stall, int wanted = -1);  // -1: there is none

enum class StallReadiness : std::uint8_t { None, SetUp, Empty, Sells };
StallReadiness ReadinessOf(const net::StallInfo& own);

}  // namespace rules
