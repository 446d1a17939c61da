#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// Where somebody stands for good.
struct NpcPlace {
  std::string_view Npc;  // code name
  std::uint16_t Region = 0;
  float X = 0, Z = 0;  // in the region
  bool Usable = true;
  float Heading = 0;  // degrees, from the east towards the north
};

// Where creatures of a kind live, in map coordinates.
struct HuntingArea {
  std::string_view Monster;  // code name
  float X = 0, Y = 0, Radius = 0;
};

// Where quests lead; file "questwalkdata.txt", whose rows say by their first word what they are.
class QuestWalkTable {
 public:
  QuestWalkTable() = default;
  explicit QuestWalkTable(TextTableReader& table);

  std::span<const NpcPlace> Npcs() const { return npcs_; }
  std::span<const HuntingArea> Areas() const { return areas_; }

 private:
  TextArena texts_;
  std::vector<NpcPlace> npcs_;
  std::vector<HuntingArea> areas_;
};

}  // namespace gamedata
