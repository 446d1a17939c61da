#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/fields.h"

namespace net {

struct ItemOption {
  std::uint32_t Id = 0, Value = 0;
  bool operator==(const ItemOption&) const = default;
  void Fields(auto& f) {
    f("Id", Id);
    f("Value", Value);
  }
};

struct ItemSocket {
  std::uint8_t Slot = 0;
  std::uint32_t Option = 0, Value = 0;
  bool operator==(const ItemSocket&) const = default;
  void Fields(auto& f) {
    f("Slot", Slot);
    f("Option", Option);
    f("Value", Value);
  }
};

struct PetService {
  std::uint8_t Kind = 0, SubKind = 0;
  std::uint32_t Milliseconds = 0;
  bool operator==(const PetService&) const = default;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("SubKind", SubKind);
    f("Milliseconds", Milliseconds);
  }
};

// The second type number of an item's object row; it decides what follows the reference.
enum class ItemClass : std::uint8_t { Equipment = 1, Pet = 2, Stackable = 3 };

// One item in a bag, a storage, a stall or a trade. The game's tables say by its reference what it
// is, so an unknown reference ends the reading.
struct InventoryItem {
  std::uint8_t Slot = 0;
  std::uint32_t RentKind = 0, RemainingSeconds = 0;
  std::int64_t EndTime = 0;  // Unix seconds
  std::uint32_t RefId = 0;
  ItemClass Class = ItemClass::Stackable;  // not sent

  std::uint8_t PlusLevel = 0;
  std::uint64_t Variance = 0;
  std::uint32_t Durability = 0;
  std::vector<ItemOption> MagicOptions;
  std::vector<ItemSocket> Sockets;
  std::vector<ItemOption> Blues;

  std::uint8_t PetState = 0;  // 0 new, 1 summoned, 2 put away, 3 dead
  std::uint32_t LinkedPetId = 0, LinkedPetRef = 0;
  std::string PetName;
  std::vector<PetService> Services;

  std::uint16_t Count = 1;
  bool HasOptions = false;  // an alchemy stone or elixir; not sent

  bool operator==(const InventoryItem&) const = default;

  void Fields(auto& f) {
    f("Slot", Slot);
    f("RentKind", RentKind);
    if (RentKind != 0) {
      f("RemainingSeconds", RemainingSeconds);
      f("EndTime", EndTime);
    }
    f("RefId", RefId);
    if (const RecordTables* tables = f.Tables()) {
      auto kind = tables->ItemKindOf(RefId);
      if (!kind) f.Stop("unknown item " + std::to_string(RefId));
      Class = static_cast<ItemClass>(kind->TypeId2);
      HasOptions = kind->CarriesOptions;
    }
    switch (Class) {
      case ItemClass::Equipment:
        f("PlusLevel", PlusLevel);
        f("Variance", Variance);
        f("Durability", Durability);
        f("MagicOptions", MagicOptions);
        f("Sockets", Sockets);
        f("Blues", Blues);
        return;
      case ItemClass::Pet:
        f("PetState", PetState);
        if (PetState == 0) return;
        f("LinkedPetId", LinkedPetId);
        f("LinkedPetRef", LinkedPetRef);
        f("PetName", PetName);
        f("Services", Services);
        return;
      case ItemClass::Stackable:
        f("Count", Count);
        if (HasOptions) f("MagicOptions", MagicOptions);
        return;
    }
    f.Stop("item " + std::to_string(RefId) + " has TypeID2 " +
           std::to_string(static_cast<int>(Class)));
  }
};

}  // namespace net
