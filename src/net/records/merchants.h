#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/items.h"
#include "net/records/result.h"

// What merchants, smiths and gates do for whoever talks to them, beyond moving things to and fro.
namespace net {

struct OwnCharacterState;

// Why a merchant or storekeeper refuses, by a game message.
struct StoreRefused {
  static constexpr std::uint8_t Messages = 13;  // their category
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};

// What was sold and can be had back; replaces all that was known.
struct SoldThing {
  std::uint8_t Entry = 0;
  InventoryItem Item;
  void Fields(auto& f) {
    f("Entry", Entry);
    f("Item", Item);
  }
};
struct SoldThings {
  std::vector<SoldThing> Things;
  void Fields(auto& f) { f("Things", Things); }
};

std::vector<InventoryItem> ItemsOf(const SoldThings& sold);  // each in the slot of its entry

struct BuyBack {
  std::uint32_t NpcId = 0;
  std::uint8_t Entry = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Entry", Entry);
  }
};
struct BoughtBack {
  net::Result Result;
  std::uint8_t Entry = 0, Target = 0;  // the slot of the bag
  InventoryItem Item;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Entry", Entry);
    f("Target", Target);
    f("Item", Item);
  }
};

void ApplyBoughtBack(OwnCharacterState& own, const BoughtBack& bought);

struct RepairItem {
  std::uint32_t NpcId = 0;
  std::uint8_t Slot = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Slot", Slot);
  }
};
struct RepairAll {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) { f("NpcId", NpcId); }
};
// Answers both.
struct Repaired {
  struct Thing {
    std::uint8_t Slot = 0;
    std::uint32_t Durability = 0;
    void Fields(auto& f) {
      f("Slot", Slot);
      f("Durability", Durability);
    }
  };
  net::Result Result;
  std::vector<Thing> Things;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("Things", Things);
  }
};

void ApplyRepaired(OwnCharacterState& own, const Repaired& repaired);

// Away, by a gate or by whoever takes people along.
struct Teleport {
  enum class Way : std::uint8_t { ToPlace = 2, IntoInstance = 3 };
  std::uint32_t NpcId = 0;
  Way Leads = Way::ToPlace;
  std::uint32_t Destination = 0;  // a place of the table
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Leads", Leads);
    if (Leads == Way::ToPlace) f("Destination", Destination);
  }
};
struct GateAnswered {
  std::uint32_t NpcId = 0;
  std::uint8_t Value = 1;  // 1: done
  std::uint16_t Code = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Value", Value);
    f("Code", Code);
  }
};

// The open menu is another one now.
struct NpcServicesChanged : Empty {};
// The server wants the talk to end.
struct TalkBroken {
  std::uint8_t Reason = 0;
  void Fields(auto& f) { f("Reason", Reason); }
};
// What comes of something that an event asks of its NPC.
struct NpcEventAnswer {
  std::uint8_t Kind = 0;
  std::uint16_t Code = 0;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("Code", Code);
  }
};

// Lines that a server's operator adds to somebody's menu.
struct CustomMenuEntry {
  std::uint8_t Line = 0;
  std::uint32_t Color = 0xFFFFFFFF;  // ARGB
  std::string Label;
  void Fields(auto& f) {
    f("Line", Line);
    f("Color", Color);
    f("Label", Label);
  }
};
struct NpcLines {
  std::uint32_t NpcRef = 0;
  std::vector<CustomMenuEntry> Lines;
  void Fields(auto& f) {
    f("NpcRef", NpcRef);
    f("Lines", Lines);
  }
};
struct PickNpcLine {
  std::uint32_t NpcId = 0;
  std::uint8_t Line = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Line", Line);
  }
};

}  // namespace net
