#pragma once

#include <cstdint>
#include <vector>

namespace net {

// Traders pay more for some goods today, and less for others.
struct AskTradePrices {
  std::uint32_t Good = 0;  // by the object table
  void Fields(auto& f) { f("Good", Good); }
};
struct TradePrices {
  struct Price {
    std::uint32_t Good = 0;
    std::uint16_t Percent = 100;  // of what one usually gets for it
    void Fields(auto& f) {
      f("Good", Good);
      f("Percent", Percent);
    }
  };
  std::vector<Price> Prices;
  void Fields(auto& f) { f.Many("Prices", Prices); }
};

}  // namespace net
