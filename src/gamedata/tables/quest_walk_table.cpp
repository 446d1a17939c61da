/*
 * Sorts the rows of one mixed file into lists by the word in their first column, and answers from
 * those lists where people stand and what a quest hunts. Given all files, it then builds the
 * quests on top of the steps just read and loads the teleport links. The texts of its own rows are
 * kept in one arena, which the codes that quests take from the steps also point into.
 */
#include "gamedata/tables/quest_walk_table.h"

#include <algorithm>

#include "gamedata/tables/table_files.h"
#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

// From this single table, the quests and ways stay empty.
QuestWalkTable::QuestWalkTable(TextTableReader& table) {
  Read(table);
}

QuestWalkTable::QuestWalkTable(const TableFiles& files) {
  // Has to come before the quests, which take their givers, takers and hunted monsters from
  // `steps_`.
  if (auto table = files.Open("questwalkdata.txt")) Read(*table);
  auto goals = files.Open("questcontentsdata.txt");
  if (auto quests = files.Open("questdata.txt"))
    quests_ = QuestTable(*quests, goals ? &*goals : nullptr, steps_);
  if (auto ways = files.Open("teleportlink.txt")) ways_ = RowTable<TeleportLinkRow>(*ways);
}

void QuestWalkTable::Read(TextTableReader& table) {
  while (table.Next()) {
    // The meaning of a column depends on this word: column 5 is a flag for "npc", the dungeon for
    // "area" and a list of codes for "step". Rows with a word not handled below are skipped.
    const std::string_view kind = table.Field(0);
    if (kind == "npc") {
      npcs_.push_back({.Npc = texts_.Keep(table.TextField(1)),
                       .Region = table.NumberField<std::uint16_t>(2).value_or(0),
                       .X = table.MeasureField(3),
                       .Z = table.MeasureField(4),
                       .Usable = table.FlagField(5),
                       .Heading = table.MeasureField(6)});
    } else if (kind == "area" || kind == "fold") {
      (kind == "area" ? areas_ : folds_)
          .push_back({texts_.Keep(table.TextField(1)), table.MeasureField(2), table.MeasureField(3),
                      table.MeasureField(4), table.NumberField<std::uint16_t>(5).value_or(0)});
    } else if (kind == "step") {
      QuestWalkStep step{.Quest = texts_.Keep(table.TextField(1)),
                         .Number = table.IntField(2),
                         .Kind = static_cast<QuestWalkStepKind>(table.ByteField(3)),
                         .TextKey = texts_.Keep(table.TextField(4)),
                         .Codes = {},
                         .Count = table.IntField(6)};
      for (const std::string_view code : SplitList(table.TextField(5), ','))
        step.Codes.push_back(texts_.Keep(code));
      steps_.push_back(std::move(step));
    } else if (kind == "hunt") {
      hunts_.push_back(
          {texts_.Keep(table.TextField(1)), table.IntField(2), texts_.Keep(table.TextField(3))});
    } else if (kind == "town") {
      towns_.push_back(
          {texts_.Keep(table.TextField(1)), table.MeasureField(2), table.MeasureField(3)});
    } else if (kind == "gate") {
      gates_.push_back({table.IntField(1), table.NumberField<std::uint16_t>(2).value_or(0),
                        table.MeasureField(3), table.MeasureField(4), table.MeasureField(5),
                        table.FlagField(6)});
    }
  }
  // `HuntsOf` relies on this order. Equal indices keep the order of the file: A, B, C with 2, 1, 1
  // become B, C, A.
  std::ranges::stable_sort(hunts_, {}, &Hunt::Index);
}

std::vector<std::string_view> QuestWalkTable::HuntsOf(std::string_view quest) const {
  std::vector<std::string_view> monsters;
  for (const Hunt& hunt : hunts_)
    if (hunt.Quest == quest) monsters.push_back(hunt.Monster);
  return monsters;
}

// Of several usable places, the first in the file's order wins.
const NpcPlace* QuestWalkTable::PlaceOf(std::string_view npc) const {
  const auto found = std::ranges::find_if(
      npcs_, [npc](const NpcPlace& place) { return place.Usable && place.Npc == npc; });
  return found == npcs_.end() ? nullptr : &*found;
}

}  // namespace gamedata
