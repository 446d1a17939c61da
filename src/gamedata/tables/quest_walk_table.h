#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "gamedata/tables/quest_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "gamedata/text_arena.h"

namespace gamedata {

class TableFiles;
class TextTableReader;

// Where somebody stands for good.
struct NpcPlace {
  std::string_view Npc;  // code name
  std::uint16_t Region = 0;
  float X = 0, Z = 0;  // in the region
  bool Usable = true;
  float Heading = 0;  // degrees, from the east towards the north
};

// Where creatures of a kind live: in map coordinates, or below the ground in those of the dungeon.
struct HuntingArea {
  std::string_view Monster;  // code name
  float X = 0, Y = 0, Radius = 0;
  std::uint16_t Dungeon = 0;  // its region; 0: under the sky
};

// A town that one comes back to; in map coordinates.
struct TownPlace {
  std::string_view NameKey;
  float X = 0, Y = 0;
};

// Where a dungeon is left.
struct DungeonGate {
  int World = 0;
  std::uint16_t Region = 0;
  float X = 0, Y = 0, Z = 0;  // in the region
  bool Excluded = false;      // it leads nowhere
};

// The quests, where they lead, and the gates and boats on the way; file "questwalkdata.txt", whose
// rows say by their first word what they are.
class QuestWalkTable {
 public:
  QuestWalkTable() = default;
  explicit QuestWalkTable(TextTableReader& table);
  explicit QuestWalkTable(const TableFiles& files);  // with the quests and the ways

  std::span<const NpcPlace> Npcs() const { return npcs_; }
  std::span<const HuntingArea> Areas() const { return areas_; }
  // Behind a fence: creatures live there too, but nobody is led to them.
  std::span<const HuntingArea> Folds() const { return folds_; }
  std::span<const QuestWalkStep> Steps() const { return steps_; }
  std::span<const TownPlace> Towns() const { return towns_; }
  std::span<const DungeonGate> ReadDungeonGates() const { return gates_; }
  // The monsters that a quest is about, by their code names, in its own order.
  std::vector<std::string_view> HuntsOf(std::string_view quest) const;
  const QuestTable& Quests() const { return quests_; }
  const RowTable<TeleportLinkRow>& Ways() const { return ways_; }

  const NpcPlace* PlaceOf(std::string_view npc) const;  // one that can be used; null: none

 private:
  struct Hunt {
    std::string_view Quest;
    int Index = 0;
    std::string_view Monster;
  };
  void Read(TextTableReader& table);

  TextArena texts_;
  std::vector<NpcPlace> npcs_;
  std::vector<HuntingArea> areas_, folds_;
  std::vector<QuestWalkStep> steps_;
  std::vector<Hunt> hunts_;
  std::vector<TownPlace> towns_;
  std::vector<DungeonGate> gates_;
  QuestTable quests_;
  RowTable<TeleportLinkRow> ways_;
};

}  // namespace gamedata
