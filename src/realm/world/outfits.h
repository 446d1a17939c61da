#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "net/records/spawn_record.h"

namespace realm {

// Caps, coats, trousers and boots by the first number of their set, and a weapon.
inline std::vector<std::uint32_t> Outfit(std::uint32_t set, std::uint32_t weapon) {
  return {set, set + 72, set + 108, set + 144, set + 180, set + 216, weapon};
}

// Somebody made up, who stands nowhere yet.
inline net::SpawnRecord MadeUpPlayer(std::string_view name, bool woman) {
  constexpr std::uint32_t Man = 1907, Woman = 1920;
  net::SpawnRecord one;
  one.RefId = woman ? Woman : Man;
  one.Name = name;
  one.Hp = one.MaxHp = 500;
  one.SizeByte = 0x22;
  one.Level = 30;
  for (const std::uint32_t item : Outfit(woman ? 5010 : 4254, woman ? 4110 : 71))
    one.WornItems.push_back({item, 0});
  return one;
}

inline net::SpawnRecord MadeUpPlayer(std::string_view name) {
  return MadeUpPlayer(name, name.ends_with('a') || name == "Isolde");
}

}  // namespace realm
