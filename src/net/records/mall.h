#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/result.h"

// What the account has bought and may spend.
namespace net {

struct AskBalances : Empty {};
struct MallBalances {
  std::uint32_t Premium = 0, Gift = 0, Points = 0;
  void Fields(auto& f) {
    f("Premium", Premium);
    f("Gift", Gift);
    f("Points", Points);
  }
};

// Something has come that lies in no bag.
struct GainReceived {
  enum class What : std::uint8_t { Silk = 2 };
  What Kind = What::Silk;
  std::uint32_t Amount = 0;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("Amount", Amount);
  }
};

// Things that wait outside the bag.
struct ItemMailEntry {
  std::int32_t EntryId = 0;
  std::uint32_t RefId = 0, Count = 0;
  std::string Sender, Date;
  void Fields(auto& f) {
    f("EntryId", EntryId);
    f("RefId", RefId);
    f("Count", Count);
    f("Sender", Sender);
    f("Date", Date);
  }
};

enum class ChestWish : std::uint8_t { Take = 0, Open = 1, MarkRead = 3, TakeAll = 4 };

struct ItemChest {
  ChestWish Wish = ChestWish::Open;
  std::uint8_t List = 0;  // 1: what comes from the mall
  std::int32_t EntryId = 0;
  void Fields(auto& f) {
    f("Wish", Wish);
    f("List", List);
    if (Wish == ChestWish::Take) f("EntryId", EntryId);
  }
};

struct ItemChestAnswer {
  ChestWish Wish = ChestWish::Open;
  std::uint8_t Result = 0;  // 1: no room in the bag, when the code is 0
  std::int32_t Code = 0;
  std::string Text;
  std::uint8_t List = 0, Page = 0, Pages = 0;
  std::vector<ItemMailEntry> Entries;
  void Fields(auto& f) {
    f("Wish", Wish);
    f("Result", Result);
    f("Code", Code);
    f("Text", Text);
    if (Wish != ChestWish::Open) return;
    f("List", List);
    f("Page", Page);
    f("Pages", Pages);
    f.Many("Entries", Entries);
  }
};

}  // namespace net
