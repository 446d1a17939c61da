#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/items.h"
#include "net/records/result.h"

// What all stalls of the town have: found, and bought, without walking from one to the next.
namespace net {

// A place of somebody's stall, as it is while that serial stands.
struct StallNetworkOffer {
  std::uint32_t Row = 0;  // counted from 1 over all that a search has found
  InventoryItem Item;
  std::uint32_t SellerId = 0;
  std::string SellerName;
  std::uint8_t Slot = 0;
  std::uint16_t Count = 0;
  std::uint8_t Degree = 0;
  std::uint64_t Price = 0, Serial = 0;  // of one piece; 0: silk alone buys it
  void Fields(auto& f) {
    f("Row", Row);
    f("Item", Item);
    f("SellerId", SellerId);
    f("SellerName", SellerName);
    f("Slot", Slot);
    f("Count", Count);
    f("Degree", Degree);
    f("Price", Price);
    f("Serial", Serial);
  }
};

struct SearchNetwork {
  enum class Mode : std::uint8_t { New = 0, OtherPage = 1 };  // of what was found before
  Mode Wish = Mode::New;
  std::uint8_t Page = 0;    // from 0
  std::uint32_t Type = 0;   // a class or type of goods; 0: all
  std::uint8_t Degree = 0;  // 0: any
  bool operator==(const SearchNetwork&) const = default;
  void Fields(auto& f) {
    f("Wish", Wish);
    f("Page", Page);
    f("Type", Type);
    f("Degree", Degree);
  }
};
struct NetworkPage {
  static constexpr std::size_t MostRows = 15;
  net::Result Result;
  std::uint8_t Pages = 0, Page = 0;
  std::vector<StallNetworkOffer> Offers;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Pages", Pages);
    f("Page", Page);
    f("Offers", Offers);
  }
};
struct CloseNetwork : Empty {};

// Refused unless all of it is still so.
struct BuyFromNetwork {
  std::uint32_t SellerId = 0;
  std::uint8_t Slot = 0;
  std::uint64_t Price = 0;
  std::uint16_t Count = 0;
  std::uint8_t Degree = 0;
  std::uint64_t Serial = 0;
  void Fields(auto& f) {
    f("SellerId", SellerId);
    f("Slot", Slot);
    f("Price", Price);
    f("Count", Count);
    f("Degree", Degree);
    f("Serial", Serial);
  }
};
struct NetworkBought {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};

// Through the network; to whoever has bought or sold.
struct NetworkSale {
  std::string Other;
  std::uint32_t RefId = 0;
  bool Bought = false;
  void Fields(auto& f) {
    f("Other", Other);
    f("RefId", RefId);
    f("Bought", Bought);
  }
};
struct NetworkFee {
  std::uint64_t Gold = 0;
  void Fields(auto& f) { f("Gold", Gold); }
};
struct NetworkRegistered {
  static constexpr std::uint16_t Done = 1;
  std::uint16_t Code = Done;
  void Fields(auto& f) { f("Code", Code); }
};

}  // namespace net
