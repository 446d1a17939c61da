#pragma once

#include <compare>
#include <cstdint>
#include <vector>

#include "net/records/items.h"

namespace net {

// Everywhere that things lie which a player can move.
enum class BagKind : std::uint8_t {
  Own,  // what is worn lies in its first slots
  Costumes,
  Storage,
  GuildStorage,
  Pet,  // also a transport's
  Exchange,
  PartnersExchange,
  Stall,
  BuyBack,  // what was sold in a shop
};

struct BagId {
  BagKind Kind = BagKind::Own;
  std::uint32_t Owner = 0;  // the pet or transport
  auto operator<=>(const BagId&) const = default;
};

struct Bag {
  std::vector<InventoryItem> Items;
  std::uint8_t Size = 0;
  std::uint64_t Gold = 0;
};

}  // namespace net
