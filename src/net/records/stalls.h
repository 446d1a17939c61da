#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/items.h"
#include "net/records/result.h"

// A player's own shop in the world: he sets it up, opens it for trade, and others walk up and buy.
namespace net {

struct OwnCharacterState;

inline constexpr std::size_t StallPlaces = 10;
inline constexpr UpTo LongestStallText{256};  // bytes

struct StallSlot {
  std::uint8_t Index = 0, BagSlot = 0;  // of the stall, and where its keeper has it
  std::uint16_t Count = 0;
  std::uint64_t Price = 0;  // of one piece
  std::uint32_t MallPrice = 0;
  InventoryItem Item;
  void Fields(auto& f) {
    f("Index", Index);
    f("BagSlot", BagSlot);
    f("Count", Count);
    f("Price", Price);
    f("MallPrice", MallPrice);
    f("Item", Item);
  }
};

struct StallInfo {
  bool Open = false, Own = false;  // not sent: whoever shows it knows
  std::uint32_t OwnerId = 0;
  std::string Title, Greeting;
  bool Operating = false;  // open for trade; else it is being set up
  bool InNetwork = false;
  std::vector<StallSlot> Slots;  // those with goods
  std::vector<std::uint32_t> Visitors;

  const StallSlot* Find(int index) const;  // null: nothing lies there
  void Fields(auto& f) {
    f("OwnerId", OwnerId);
    f.Chat("Title", Title, LongestStallText);
    f.Chat("Greeting", Greeting, LongestStallText);
    f("Operating", Operating);
    f("InNetwork", InNetwork);
    f("Slots", Slots);
    f("Visitors", Visitors);
  }
};

struct OpenStall {
  std::string Title;
  void Fields(auto& f) { f.Chat("Title", Title, LongestStallText); }
};
struct CloseStall : Empty {};
struct RequestEnterStall {
  std::uint32_t OwnerId = 0;
  void Fields(auto& f) { f("OwnerId", OwnerId); }
};
struct BuyFromStall {
  std::uint8_t Slot = 0;
  void Fields(auto& f) { f("Slot", Slot); }
};
struct LeaveStall : Empty {};

enum class StallChange : std::uint8_t {
  Goods = 1,  // how many, and what they cost
  Added = 2,
  Removed = 3,
  Operating = 5,
  Title = 6,
  Greeting = 7
};
// A wish of the keeper's. What it is about decides which of the others are sent.
struct UpdateStall {
  StallChange What = StallChange::Operating;
  std::uint8_t Slot = 0, BagSlot = 0;
  std::uint16_t Count = 1;
  std::uint64_t Price = 0;
  std::uint32_t MarketGroup = 0;
  bool Operating = false;
  std::uint16_t Network = 0;  // 1: it joins
  std::string Text;

  void Fields(auto& f) {
    constexpr std::uint16_t Value = 0;
    f("What", What);
    switch (What) {
      case StallChange::Goods:
      case StallChange::Added:
        f("Slot", Slot);
        if (What == StallChange::Added) f("BagSlot", BagSlot);
        f("Count", Count);
        f("Price", Price);
        if (What == StallChange::Added) f("MarketGroup", MarketGroup);
        return f.Constant(Value);
      case StallChange::Removed:
        f("Slot", Slot);
        return f.Constant(Value);
      case StallChange::Operating:
        f("Operating", Operating);
        return f("Network", Network);
      case StallChange::Title:
      case StallChange::Greeting:
        return f.Chat("Text", Text, LongestStallText);
    }
    f.Fail("an unknown change of a stall");
  }
};

struct StallAnswer {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};
struct StallOpened : StallAnswer {};
struct StallClosed : StallAnswer {};  // also to whoever is inside
struct StallLeft : StallAnswer {};
struct StallEntered {
  net::Result Result;
  StallInfo Stall;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("Stall", Stall);
  }
};
struct StallBought {
  net::Result Result;
  std::uint8_t Slot = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("Slot", Slot);
  }
};
// To the keeper and all who are inside.
struct StallUpdated {
  net::Result Result;
  StallChange What = StallChange::Operating;
  std::vector<StallSlot> Slots;  // all that have goods now
  bool Operating = false;
  std::uint16_t Network = 0;
  std::string Text;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("What", What);
    switch (What) {
      case StallChange::Goods:
      case StallChange::Added:
      case StallChange::Removed:
        return f("Slots", Slots);
      case StallChange::Operating:
        f("Operating", Operating);
        return f("Network", Network);
      case StallChange::Title:
      case StallChange::Greeting:
        return f.Chat("Text", Text, LongestStallText);
    }
    f.Fail("an unknown change of a stall");
  }
};
struct StallVisitor {
  enum class Change : std::uint8_t { Entered = 1, Left = 2 };
  Change Kind = Change::Entered;
  std::uint32_t VisitorId = 0;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("VisitorId", VisitorId);
  }
};
struct StallGoodsBack {
  std::uint8_t Slot = 0;
  void Fields(auto& f) { f("Slot", Slot); }
};
struct StallError {
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};
struct StallSaleMade {
  std::string Buyer;
  std::uint32_t RefId = 0, Count = 0;
  std::uint64_t Gold = 0;
  std::uint32_t MallCurrency = 0;
  void Fields(auto& f) {
    f("Buyer", Buyer);
    f("RefId", RefId);
    f("Count", Count);
    f("Gold", Gold);
    f("MallCurrency", MallCurrency);
  }
};

// A thing that one has for the looks of his stall.
struct HeldStallAvatars {
  std::uint32_t ItemId = 0, RefId = 0;
  void Fields(auto& f) {
    f("ItemId", ItemId);
    f.Constant(std::uint32_t{0});
    f("RefId", RefId);
  }
};
struct UseStallAvatar {
  std::uint32_t ItemId = 0, RefId = 0;
  void Fields(auto& f) {
    f("ItemId", ItemId);
    f("RefId", RefId);
  }
};
struct StallAvatarUsed {
  std::uint8_t Result = 1;
  std::uint32_t ItemId = 0, RefId = 0;
  void Fields(auto& f) {
    f("Result", Result);
    f("ItemId", ItemId);
    f("RefId", RefId);
  }
};

// It goes on while its keeper is away.
struct StartOfflineStall : Empty {};
struct OfflineStallAnswer {
  enum class Outcome : std::uint8_t {
    Started = 0,
    NotOpen = 1,
    Locked = 2,
    AddressLimit = 4,
    NoGoods = 5,
    Level = 6,
    NotInTown = 7,
    Premium = 8,
    ServerFull = 9,
    Device = 10
  };
  Outcome Result = Outcome::Started;
  void Fields(auto& f) { f("Result", Result); }
};

// What a message makes of a stall, in the eyes of whoever is in it.
void ApplyStall(StallInfo& stall, const StallUpdated& updated);
void ApplyStall(StallInfo& stall, const StallVisitor& visitor);
// What lies in the own stall stays in its slots of the bag; all else is free.
void HoldGoods(OwnCharacterState& own, const StallInfo& stall);
// The stall has them no more. They are in the bag as before, and are put there if they aren't.
void TakeBackGoods(OwnCharacterState& own, StallInfo& stall, std::uint8_t slot);

}  // namespace net
