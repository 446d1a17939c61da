#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/items.h"

// The own pets, rides and transports.
namespace net {

struct PetRecord {
  std::uint32_t UniqueId = 0, RefId = 0, Hp = 0, MaxHp = 0;
  std::uint64_t Exp = 0;
  std::uint8_t Level = 0;
  std::uint16_t Hunger = 0;
  std::string Name;
  bool HasInventory = false;
  std::uint8_t SecondKind = 0;  // 1: hired, a ride or transport
  std::uint8_t BagSize = 0, SummonSlot = 0;
  static constexpr std::uint32_t Aggressive = 1, PicksUp = 1 << 7;
  std::uint32_t Options = 0;
  std::uint32_t TargetId = 0;
  std::vector<InventoryItem> BagItems;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("RefId", RefId);
    f("Hp", Hp);
    f("MaxHp", MaxHp);
    f("Exp", Exp);
    f("Level", Level);
    f("Hunger", Hunger);
    f("Name", Name);
    f("HasInventory", HasInventory);
    f("SecondKind", SecondKind);
    f("BagSize", BagSize);
    f("SummonSlot", SummonSlot);
    f("Options", Options);
    f("TargetId", TargetId);
    f("BagItems", BagItems);
  }
};

struct PetSummoned : PetRecord {};

struct PetGone {
  std::uint32_t PetId = 0;
  void Fields(auto& f) { f("PetId", PetId); }
};

struct PetHp {
  std::uint32_t PetId = 0, RefId = 0, Hp = 0, MaxHp = 0;
  void Fields(auto& f) {
    f("PetId", PetId);
    f("RefId", RefId);
    f("Hp", Hp);
    f("MaxHp", MaxHp);
  }
};

// What has changed on one of them.
struct PetUpdated {
  enum class Change : std::uint8_t { Bag = 2, Experience = 3, Health = 4, Name = 5, Warning = 7 };
  std::uint32_t PetId = 0;
  Change Kind = Change::Bag;
  std::uint8_t BagSize = 0;
  std::vector<InventoryItem> BagItems;  // all that it carries now
  std::int64_t Experience = 0;          // that it has gained or lost,
  std::uint32_t SourceId = 0;           // by whom
  std::uint32_t Hp = 0, MaxHp = 0;
  std::uint16_t Hunger = 0;
  std::string Name;
  std::uint8_t Warning = 0;  // 1: it is hungry
  void Fields(auto& f) {
    f("PetId", PetId);
    f("Kind", Kind);
    switch (Kind) {
      case Change::Bag:
        f("BagSize", BagSize);
        return f("BagItems", BagItems);
      case Change::Experience:
        f("Experience", Experience);
        return f("SourceId", SourceId);
      case Change::Health:
        f("Hp", Hp);
        f("Hunger", Hunger);
        return f("MaxHp", MaxHp);
      case Change::Name:
        return f("Name", Name);
      case Change::Warning:
        return f("Warning", Warning);
    }
  }
};

// Game messages of pets: why one didn't come or went by itself, and why an order was refused.
struct PetSummonMessage {
  static constexpr std::uint8_t Messages = 14;  // their category
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};
struct PetError {
  static constexpr std::uint8_t Messages = 12;
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};

// One that the guild lends follows the own character; reference 0: it is gone.
struct GuildSoldier {
  std::uint32_t UniqueId = 0, RefId = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("RefId", RefId);
  }
};

}  // namespace net
