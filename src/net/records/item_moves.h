#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "net/records/items.h"
#include "net/records/result.h"
#include "net/records/variant.h"

// Things on their way between bags, slots, hands and the ground.
namespace net {

enum class MoveKind : std::uint8_t {
  Inside = 0,  // the bag: putting on and taking off too
  InStorage = 1,
  Deposit = 2,
  Withdraw = 3,
  IntoExchange = 4,
  OutOfExchange = 5,
  Gained = 6,  // picked up, or a reward
  Drop = 7,
  Buy = 8,
  Sell = 9,
  DropGold = 10,
  TakeGold = 11,  // out of the storage
  StoreGold = 12,
  ExchangeGold = 13,
  Gone = 14,  // used up, run out, taken
  InPetBag = 16,
  DropFromPet = 18,
  BuyIntoTransport = 19,
  SellFromTransport = 20,
  BuyFromMall = 24,
  PetToBag = 26,
  BagToPet = 27,
  InGuildStorage = 29,
  GuildDeposit = 30,
  GuildWithdraw = 31,
  GuildTakeGold = 32,
  GuildStoreGold = 33,
  BuyBack = 34,  // never sent: the client makes it of what a shop has given back
  AvatarOff = 35,
  AvatarOn = 36,
  OpenCube = 40,
  UseInPlace = 42,
  BuyWithTokens = 43,
};

// In place of a slot: gold was gained.
inline constexpr std::uint8_t PurseSlot = 0xFE;
// In place of an entry: what was sold can't be bought back.
inline constexpr std::uint8_t NeverBack = 0xFF;

// What the bodies of moves are made of.
enum class MovePart : std::uint8_t {
  End,
  Source,
  Target,
  Count,
  Gold,
  Npc,
  Pet,
  Tab,
  ShopSlot,
  BuyBack,
  Goods,     // of the mall: the shop and the goods' place
  Purchase,  // their code and price
  Item,
  Items,
  Gain,  // a slot and its item, or gold
};

// What the mall sells.
struct MallGoods {
  std::uint16_t Shop = 0;
  std::uint8_t Menu = 0, SubMenu = 0, Place = 0;
  std::string Code;
  std::uint64_t Price = 0;  // 0: as listed
  std::uint32_t Number = 0;
};

namespace moves {
using Body = VariantBody<MoveKind, MovePart>;
using enum MovePart;

inline constexpr Body Requests[] = {
    {MoveKind::Inside, {Source, Target, Count}},
    {MoveKind::InStorage, {Source, Target, Count, Npc}},
    {MoveKind::Deposit, {Source, Target, Npc}},
    {MoveKind::Withdraw, {Source, Target, Npc}},
    {MoveKind::IntoExchange, {Source}},
    {MoveKind::OutOfExchange, {Source}},
    {MoveKind::Drop, {Source}},
    {MoveKind::Buy, {Tab, ShopSlot, Count, Npc}},
    {MoveKind::BuyWithTokens, {Tab, ShopSlot, Count, Npc}},
    {MoveKind::Sell, {Source, Count, Npc}},
    {MoveKind::DropGold, {Gold}},
    {MoveKind::TakeGold, {Gold, Npc}},
    {MoveKind::StoreGold, {Gold, Npc}},
    {MoveKind::ExchangeGold, {Gold}},
    {MoveKind::InPetBag, {Pet, Source, Target, Count}},
    {MoveKind::DropFromPet, {Pet, Source}},
    {MoveKind::BuyIntoTransport, {Pet, Tab, ShopSlot, Count, Npc}},
    {MoveKind::SellFromTransport, {Pet, Source, Count, Npc}},
    {MoveKind::BuyFromMall, {Goods, Purchase}},
    {MoveKind::PetToBag, {Pet, Source, Target}},
    {MoveKind::BagToPet, {Pet, Source, Target}},
    {MoveKind::InGuildStorage, {Source, Target, Count, Npc}},
    {MoveKind::GuildDeposit, {Source, Target, Count, Npc}},
    {MoveKind::GuildWithdraw, {Source, Target, Count, Npc}},
    {MoveKind::GuildTakeGold, {Gold, Npc}},
    {MoveKind::GuildStoreGold, {Gold, Npc}},
    {MoveKind::AvatarOff, {Source, Target}},
    {MoveKind::AvatarOn, {Source, Target}},
    {MoveKind::OpenCube, {Source}},
    {MoveKind::UseInPlace, {Source}},
};

inline constexpr Body Answers[] = {
    {MoveKind::Inside, {Source, Target, Count}},
    {MoveKind::InStorage, {Source, Target, Count}},
    {MoveKind::Deposit, {Source, Target}},
    {MoveKind::Withdraw, {Source, Target}},
    {MoveKind::IntoExchange, {Source, Target}},
    {MoveKind::OutOfExchange, {Source}},
    {MoveKind::Gained, {Gain}},
    {MoveKind::Drop, {Source}},
    {MoveKind::Buy, {Tab, ShopSlot, Count, Items}},
    {MoveKind::BuyWithTokens, {Tab, ShopSlot, Count, Items}},
    {MoveKind::Sell, {Source, Count, BuyBack}},
    {MoveKind::DropGold, {Gold}},
    {MoveKind::TakeGold, {Gold}},
    {MoveKind::StoreGold, {Gold}},
    {MoveKind::ExchangeGold, {Gold}},
    {MoveKind::Gone, {Source, Count}},
    {MoveKind::InPetBag, {Pet, Source, Target, Count}},
    {MoveKind::DropFromPet, {Pet, Source}},
    {MoveKind::BuyIntoTransport, {Pet, Tab, ShopSlot, Count, Target, Item}},
    {MoveKind::SellFromTransport, {Pet, Source, Count}},
    {MoveKind::BuyFromMall, {Goods, Count, Items}},
    {MoveKind::PetToBag, {Pet, Source, Target}},
    {MoveKind::BagToPet, {Pet, Source, Target}},
    {MoveKind::InGuildStorage, {Source, Target, Count}},
    {MoveKind::GuildDeposit, {Source, Target, Count}},
    {MoveKind::GuildWithdraw, {Source, Target, Count}},
    {MoveKind::GuildTakeGold, {Gold}},
    {MoveKind::GuildStoreGold, {Gold}},
    {MoveKind::AvatarOff, {Source, Target}},
    {MoveKind::AvatarOn, {Source, Target}},
    {MoveKind::OpenCube, {Source, Target, Item}},
    {MoveKind::UseInPlace, {Source}},
};
}  // namespace moves

// A wish. Its kind decides which of the others are sent.
struct ItemMove {
  MoveKind Kind = MoveKind::Inside;
  std::uint8_t Source = 0, Target = 255;
  std::uint16_t Count = 1;
  std::uint64_t Gold = 0;
  std::uint32_t NpcId = 0, PetId = 0;
  std::uint8_t Tab = 0, ShopSlot = 0;
  MallGoods Goods = {};

  void Fields(auto& f) {
    f("Kind", Kind);
    ListVariant(f, moves::Requests, Kind, [&](MovePart part) { List(f, part); });
  }

 private:
  void List(auto& f, MovePart part) {
    switch (part) {
      case MovePart::Source:
        return f("Source", Source);
      case MovePart::Target:
        return f("Target", Target);
      case MovePart::Count:
        return f("Count", Count);
      case MovePart::Gold:
        return f("Gold", Gold);
      case MovePart::Npc:
        return f("NpcId", NpcId);
      case MovePart::Pet:
        return f("PetId", PetId);
      case MovePart::Tab:
        return f("Tab", Tab);
      case MovePart::ShopSlot:
        return f("ShopSlot", ShopSlot);
      case MovePart::Goods:
        f("Shop", Goods.Shop);
        f("Menu", Goods.Menu);
        f("SubMenu", Goods.SubMenu);
        return f("Place", Goods.Place);
      case MovePart::Purchase:
        f("Code", Goods.Code);
        f("Count", Count);
        f("Price", Goods.Price);
        return f("Number", Goods.Number);
      default:
        return;  // of answers alone
    }
  }
};

// What has moved. Also made by the client, for what it changes without a server.
struct ItemMoveRecord {
  net::Result Result;
  MoveKind Kind = MoveKind::Inside;
  std::uint8_t Source = 255, Target = 255;
  std::uint16_t Count = 1;
  std::uint64_t Gold = 0;
  InventoryItem Item;  // that came
  std::uint32_t PetId = 0;
  std::uint8_t Tab = 0, ShopSlot = 0;
  std::uint8_t BuyBackIndex = 0;     // of what was sold
  std::vector<InventoryItem> Items;  // that were bought
  MallGoods Goods = {};

  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Kind", Kind);
    ListVariant(f, moves::Answers, Kind, [&](MovePart part) { List(f, part); });
  }

 private:
  void List(auto& f, MovePart part) {
    switch (part) {
      case MovePart::Source:
        return f("Source", Source);
      case MovePart::Target:
        return f("Target", Target);
      case MovePart::Count:
        return f("Count", Count);
      case MovePart::Gold:
        return f("Gold", Gold);
      case MovePart::Pet:
        return f("PetId", PetId);
      case MovePart::Tab:
        return f("Tab", Tab);
      case MovePart::ShopSlot:
        return f("ShopSlot", ShopSlot);
      case MovePart::BuyBack:
        return f("BuyBackIndex", BuyBackIndex);
      case MovePart::Goods:
        f("Shop", Goods.Shop);
        f("Menu", Goods.Menu);
        f("SubMenu", Goods.SubMenu);
        return f("Place", Goods.Place);
      case MovePart::Item:
        return f("Item", Item);
      case MovePart::Items:
        return f("Items", Items);
      case MovePart::Gain:
        f("Target", Target);
        if (Target == PurseSlot)
          f("Gold", Gold);
        else
          f("Item", Item);
        return;
      default:
        return;  // of requests alone
    }
  }
};

struct ItemMoved : ItemMoveRecord {};

}  // namespace net
