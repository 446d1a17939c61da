#pragma once

#include <bit>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "net/records/spawn_record.h"

// Who comes into view and goes, and what changes on them.
namespace net {

std::string_view NameOf(EntityKind kind);  // "Monster"

struct EntitiesSpawned {
  std::vector<SpawnRecord> Entities;
  void Fields(auto& f) { f.Many("Entities", Entities); }
};

struct EntitiesDespawned {
  std::vector<std::uint32_t> UniqueIds;
  void Fields(auto& f) { f.Many("UniqueIds", UniqueIds); }
};

struct EntityStateChanged {
  // The values: life 1 alive, 2 dead; motion 0 standing, 2 walking, 3 running, 4 seated; battle 1
  // on.
  enum class Change : std::uint8_t {
    Life = 0,
    Motion = 1,
    Visibility = 4,
    Pvp = 7,
    Battle = 8,
    ItemCast = 11
  };
  std::uint32_t UniqueId = 0;
  Change Kind = Change::Life;
  std::uint8_t Value = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Kind", Kind);
    f("Value", Value);
  }
};

struct EntityStateRecord {
  std::uint32_t UniqueId = 0;
  std::uint16_t ChangeKind = 0;
  std::uint8_t Flags = 0;  // which of the others follow
  std::uint32_t Hp = 0, Mp = 0, StateBits = 0;
  std::vector<std::uint8_t> Levels;  // one for each set bit, the lowest first
  bool HasHp() const { return Flags & 1; }
  bool HasMp() const { return Flags & 2; }
  bool HasStates() const { return Flags & 4; }
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("ChangeKind", ChangeKind);
    f("Flags", Flags);
    if (HasHp()) f("Hp", Hp);
    if (HasMp()) f("Mp", Mp);
    if (!HasStates()) return;
    f("StateBits", StateBits);
    auto levels = static_cast<std::size_t>(std::popcount(StateBits));
    if (Levels.size() != levels) Levels.resize(levels);
    for (auto& level : Levels) f("Level", level);
  }
};

struct EntityStatus : EntityStateRecord {};

struct LevelUp {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

// Something that somebody wears shows what is in it.
struct ItemLook {
  std::uint32_t UniqueId = 0, RefId = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("RefId", RefId);
  }
};

struct EntityLookRecord {
  std::uint32_t UniqueId = 0, Model = 0;  // model 0: unchanged
  std::optional<std::vector<WornItem>> Items;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Model", Model);
    f("Items", Items);
  }
};

struct EntityLook : EntityLookRecord {};

struct WornItemChanged {
  std::uint32_t UniqueId = 0;
  WornItem Item;
  bool Worn = false;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    Item.Fields(f);
    f("Worn", Worn);
  }
};

// Somebody mounts or leaves a ride; a ride that isn't in view yet may be told first.
struct RideChanged {
  std::uint32_t RiderId = 0;
  bool Mounted = false;
  std::uint32_t RideId = 0;
  void Fields(auto& f) {
    f("RiderId", RiderId);
    f("Mounted", Mounted);
    f("RideId", RideId);
  }
};

}  // namespace net
