#pragma once

#include <compare>
#include <cstdint>
#include <vector>

// What players ask for their goods in the currency of the mall.
namespace net {

// A place of a stall by its keeper, with its serial when the network has said it; a listing of the
// market by its id alone.
struct PricedThing {
  std::uint32_t SellerId = 0;
  std::uint8_t Slot = 0;
  std::uint64_t Serial = 0;
  auto operator<=>(const PricedThing&) const = default;
  void Fields(auto& f) {
    f("SellerId", SellerId);
    f("Slot", Slot);
    f("Serial", Serial);
  }
};

struct AskPrices {
  std::vector<PricedThing> Things;
  void Fields(auto& f) { f("Things", Things); }
};
struct PriceQuote {
  PricedThing Thing;
  std::uint32_t Amount = 0;  // for all of it; 0: it costs gold
  std::uint32_t Tag = 0;     // another one with each new price
  void Fields(auto& f) {
    f("Thing", Thing);
    f("Amount", Amount);
    f("Tag", Tag);
  }
};
struct PriceQuotes {
  std::vector<PriceQuote> Quotes;
  void Fields(auto& f) { f("Quotes", Quotes); }
};

// Of a place in the own stall.
struct SetStallPrice {
  std::uint8_t Slot = 0;
  std::uint32_t Price = 0;  // of one piece
  void Fields(auto& f) {
    f("Slot", Slot);
    f("Price", Price);
  }
};
// Goes before the request that buys.
struct BuyWithCurrency {
  std::uint32_t SellerId = 0;
  std::uint8_t Slot = 0;
  std::uint64_t Price = 0;  // the amount above, its tag below
  void Fields(auto& f) {
    f("SellerId", SellerId);
    f("Slot", Slot);
    f("Price", Price);
  }
};

// How such a price travels in one number.
constexpr std::uint64_t PriceAndTag(std::uint32_t amount, std::uint32_t tag) {
  return static_cast<std::uint64_t>(amount) << 32 | tag;
}

}  // namespace net
