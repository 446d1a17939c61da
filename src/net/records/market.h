#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/items.h"
#include "net/records/result.h"

// The market: things lie with the server until somebody buys them, wherever their sellers are.
namespace net {

struct OpenMarketState {
  bool LimitsOn = false;
  std::uint8_t ListingLimit = 0, OrderLimit = 0;
  std::uint64_t Proceeds = 0;  // to be collected
  std::uint8_t OpenListings = 0;
  std::uint8_t Sold = 0;  // or run out: those that wait for their owner
  void Fields(auto& f) {
    f("LimitsOn", LimitsOn);
    f("ListingLimit", ListingLimit);
    f("OrderLimit", OrderLimit);
    f("Proceeds", Proceeds);
    f("OpenListings", OpenListings);
    f("Sold", Sold);
  }
};

struct MarketListing {
  enum class Stage : std::uint8_t { Open = 0, Sold = 1, RunOut = 2 };
  std::uint64_t ListingId = 0;
  std::string Seller;
  std::uint64_t Price = 0;      // of one piece; 0: silk alone buys it
  std::uint32_t MallPrice = 0;  // the same in silk; 0: gold alone
  std::uint16_t Count = 0;
  std::uint32_t SecondsLeft = 0;
  Stage State = Stage::Open;
  InventoryItem Item;
  void Fields(auto& f) {
    f("ListingId", ListingId);
    f("Seller", Seller);
    f("Price", Price);
    f("MallPrice", MallPrice);
    f("Count", Count);
    f("SecondsLeft", SecondsLeft);
    f("State", State);
    f("Item", Item);
  }
};

// Somebody looks for things of a kind, at that price or less. Its gold lies with the server.
struct MarketOrder {
  std::uint64_t OrderId = 0;
  std::uint32_t RefId = 0;
  std::uint64_t Price = 0;  // of one piece
  std::uint16_t Count = 0;
  std::uint32_t SecondsLeft = 0;
  void Fields(auto& f) {
    f("OrderId", OrderId);
    f("RefId", RefId);
    f("Price", Price);
    f("Count", Count);
    f("SecondsLeft", SecondsLeft);
  }
};

struct OpenMarket {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) { f("NpcId", NpcId); }
};
struct SearchMarket {
  static constexpr UpTo LongestText{64};
  std::uint32_t Group = 0;  // 0: all
  std::uint8_t Page = 0;
  std::string Text;  // a part of the name
  void Fields(auto& f) {
    f("Group", Group);
    f("Page", Page);
    f.Chat("Text", Text, LongestText);
  }
};
struct SearchMarketItem {
  std::uint32_t RefId = 0;
  void Fields(auto& f) { f("RefId", RefId); }
};
// Of whatever was asked for last.
struct MarketPage {
  std::int32_t Page = 0;
  void Fields(auto& f) { f("Page", Page); }
};
struct OwnListings : Empty {};
struct OwnOrders : Empty {};
struct SoldListings : Empty {};

// Answers all of these.
struct MarketPageReceived {
  enum class Contents : std::uint8_t { Found = 1, Own = 2, Orders = 3 };
  std::uint16_t Pages = 0, Page = 0;
  Contents Kind = Contents::Found;
  std::vector<MarketListing> Listings;
  std::vector<MarketOrder> Orders;
  void Fields(auto& f) {
    f("Pages", Pages);
    f("Page", Page);
    f("Kind", Kind);
    switch (Kind) {
      case Contents::Found:
      case Contents::Own:
        return f("Listings", Listings);
      case Contents::Orders:
        return f("Orders", Orders);
    }
    f.Fail("an unknown page of the market");
  }
};

struct TakeProceeds : Empty {};
struct ListItem {
  std::uint8_t BagSlot = 0;
  std::uint16_t Count = 0;
  std::uint64_t Price = 0;  // one of the two is 0
  std::uint32_t MallPrice = 0;
  void Fields(auto& f) {
    f("BagSlot", BagSlot);
    f("Count", Count);
    f("Price", Price);
    f("MallPrice", MallPrice);
  }
};
struct CancelListing {
  std::uint64_t Id = 0;  // or of an order
  void Fields(auto& f) { f("Id", Id); }
};
struct SendOrder {
  std::uint32_t RefId = 0;
  std::uint16_t Count = 0;
  std::uint64_t Price = 0;
  void Fields(auto& f) {
    f("RefId", RefId);
    f("Count", Count);
    f("Price", Price);
  }
};
struct BuyListing {
  std::uint64_t ListingId = 0;
  std::uint64_t Silk = 0;  // the price above, its tag below; 0: for gold
  void Fields(auto& f) {
    f("ListingId", ListingId);
    f("Silk", Silk);
  }
};

struct MarketError {
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};
// Something is done: a text about so many of a thing.
struct MarketResult {
  std::string TextKey;
  std::uint32_t RefId = 0, Count = 0;
  void Fields(auto& f) {
    f("TextKey", TextKey);
    f("RefId", RefId);
    f("Count", Count);
  }
};
struct MarketSold {
  struct Thing {
    std::uint64_t ListingId = 0;
    InventoryItem Item;
    void Fields(auto& f) {
      f("ListingId", ListingId);
      f("Item", Item);
    }
  };
  std::vector<Thing> Things;
  void Fields(auto& f) { f("Things", Things); }
};

}  // namespace net
