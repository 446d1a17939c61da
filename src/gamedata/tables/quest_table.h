#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "gamedata/tables/coded_rows.h"
#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// What has to be done, by the numbers of the game's tables.
enum class QuestWalkStepKind : std::uint8_t { None, Kill, Collect, Talk, Deliver, Fetch, Reach };

// One step of a quest, as those know it who walk by themselves.
struct QuestWalkStep {
  static constexpr int Take = -2, TurnIn = -1;  // no goals: where it begins and ends

  std::string_view Quest;  // code name
  int Number = 0;
  QuestWalkStepKind Kind = QuestWalkStepKind::None;
  std::string_view TextKey;
  std::vector<std::string_view> Codes;  // monsters or people
  int Count = 0;

  bool IsHunt() const {
    return Kind == QuestWalkStepKind::Kill || Kind == QuestWalkStepKind::Collect;
  }
  int Wanted() const {
    constexpr int Usual = 3;
    return Count > 0 ? Count : IsHunt() ? Usual : 1;
  }
};

struct QuestGoalRow : QuestWalkStep {
  std::string_view Scene;                // told once this has been done; empty: none
  std::vector<std::string_view> Hunted;  // who has the things that are wanted; else as `Codes`
};

struct QuestRow {
  std::uint32_t Id = 0;
  std::string_view CodeName, NameKey, OfferKey;
  int LevelFrom = 0, LevelTo = 0;  // 0: any
  int Country = -1;                // -1: any
  std::uint32_t Before = 0;        // the quest that has to be finished; 0: none
  std::vector<QuestGoalRow> Goals;
  std::vector<std::string_view> Givers, Takers;  // people, by their code names
  std::string_view TurnInKey;                    // what is left to do once all goals are reached

  const QuestGoalRow* Goal(int number) const;  // null: it has none of that number
};

// All quests of the game: files "questdata.txt" and "questcontentsdata.txt", joined with the steps
// that lead to them.
class QuestTable {
 public:
  QuestTable() = default;
  QuestTable(TextTableReader& quests, TextTableReader* goals, std::span<const QuestWalkStep> steps);

  // Null when there's none.
  const QuestRow* Find(std::uint32_t id) const { return rows_.Find(id); }
  const QuestRow* FindByCode(std::string_view codeName) const { return rows_.FindByCode(codeName); }
  std::span<const QuestRow> All() const { return rows_.All(); }

 private:
  TextArena texts_;
  CodedRows<QuestRow> rows_;
};

}  // namespace gamedata
