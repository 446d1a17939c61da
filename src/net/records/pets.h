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
  std::uint8_t SecondKind = 0;  // 1: it fights
  std::uint8_t BagSize = 0, SummonSlot = 0;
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

// One that the guild lends follows the own character; reference 0: it is gone.
struct GuildSoldier {
  std::uint32_t UniqueId = 0, RefId = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("RefId", RefId);
  }
};

}  // namespace net
