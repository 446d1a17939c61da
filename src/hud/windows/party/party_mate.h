#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace hud {

// A member of the own party, as its rows and its window show him.
struct PartyMate {
  std::uint32_t Number = 0;  // that he keeps
  std::string Name, Guild;
  std::string Country;  // in two letters; empty: nobody knows
  std::uint8_t Level = 0;
  float Health = 1, Mana = 1;  // shares
  float Distance = -1;         // in units of the map; below 0: in another world
  bool Own = false;            // the player himself
  bool Leads = false, Dead = false, Chosen = false;
  bool Lost = false;                 // his line is, and he may come back
  std::vector<std::uint32_t> Buffs;  // skills that he is under, while one sees him
};

}  // namespace hud
