/*
 * Gathers the marks for a character's quests: takers of finished ones, the next goal of running
 * ones, and givers of those he could take. QuestMarks puts them into one Signs object in the order
 * it meets them, and Sorted then ranks and numbers them and hands them over. Nothing is kept
 * between calls, so each call builds the whole list, and SameMarks tells whether two lists differ
 * in what counts.
 */
#include "rules/quests/quest_marks.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "rules/passages.h"
#include "rules/tables.h"

namespace rules {

using gamedata::QuestGoalRow;
using gamedata::QuestRow;
using net::OwnCharacterState;
using net::QuestEntry;

namespace {

// Of those over somebody's head; the first of them counts.
enum class Sign : std::uint8_t { Start = 1, Going = 2, End = 3 };

// Good for one list: Sorted has to come last, as it gives the marks away.
class Signs {
 public:
  explicit Signs(const Tables& tables) : data_(tables.Data()), walks_(*data_.QuestWalks) {}

  // Somebody without a known place or without a row gets no mark.
  void Add(Sign sign, std::string_view npc) {
    const gamedata::NpcPlace* place = walks_.PlaceOf(npc);
    const gamedata::ObjectRow* row = data_.ObjectByCodeName(npc);
    if (place && row) Put(sign, row->Id, {place->Region, place->X, 0, place->Z});
  }
  // The first field of the first creature that is wanted.
  void AddField(const std::vector<std::string_view>& monsters) {
    // The order of the areas decides which field is taken, not the order of the names in monsters.
    const auto area = std::ranges::find_if(walks_.Areas(), [&](const gamedata::HuntingArea& one) {
      return Names(monsters, one.Monster);
    });
    if (area == walks_.Areas().end()) return;
    // Fields outside a dungeon are kept in map coordinates and have to be turned into a region and
    // a place in it.
    if (area->Dungeon == 0) return Put(Sign::Going, 0, OnMap(area->X, area->Y));
    // In a dungeon its number serves as the region, and the second coordinate goes into Z. The
    // door gets a mark of its own, if one is known.
    Put(Sign::Going, 0, {area->Dungeon, area->X, 0, area->Y});
    if (const gamedata::TeleportPlaceRow* door = DoorTo(data_, area->Dungeon))
      Put(Sign::Going, 0, {door->Region, door->Position.x, door->Position.y, door->Position.z});
  }
  std::vector<net::QuestMapMark> Sorted() {
    // End counts as 0 here, so the order is End, Start, Going. The sort is stable: marks of one
    // kind stay in the order they were added.
    std::ranges::stable_sort(marks_, {}, [](const net::QuestMapMark& mark) {
      return mark.Kind == static_cast<std::uint8_t>(Sign::End) ? 0 : mark.Kind;
    });
    // Keys are places in the sorted list, from 1, so the same mark may have another key next time.
    for (std::size_t i = 0; i < marks_.size(); ++i)
      marks_[i].Key = static_cast<std::uint32_t>(i + 1);
    return std::move(marks_);
  }

 private:
  // As players read places.
  static net::Place OnMap(float x, float y) {
    constexpr float Units = 192, Width = 1920;
    // For x 96 and y -192 the column is 135.5 and the row 91. The region is then 91 * 256 + 135 =
    // 23431, and the half column becomes 960 of the 1920 that a region is wide.
    const float column = x / Units + 135, row = y / Units + 92;
    return {static_cast<std::uint16_t>(static_cast<int>(row) << 8 | static_cast<int>(column)),
            (column - std::floor(column)) * Width, 0, (row - std::floor(row)) * Width};
  }
  // A refId of 0 marks a bare place, such as a field or a door.
  void Put(Sign sign, std::uint32_t refId, const net::Place& at) {
    constexpr std::uint8_t Shows = 2;
    net::QuestMapMark mark;
    mark.Flags = Shows;
    mark.Kind = static_cast<std::uint8_t>(sign);
    mark.RefId = refId;
    mark.Position = at;
    marks_.push_back(mark);
  }

  const gamedata::ReferenceData& data_;
  const gamedata::QuestWalkTable& walks_;
  std::vector<net::QuestMapMark> marks_;
};

}  // namespace

std::vector<net::QuestMapMark> QuestMarks(const OwnCharacterState& own, const Tables& tables) {
  Signs signs(tables);
  for (const QuestEntry& entry : own.Quests) {
    const QuestRow* quest = tables.Data().QuestWalks->Quests().Find(entry.QuestId);
    if (!quest) continue;
    if (IsFinished(entry)) {
      for (const std::string_view npc : quest->Takers) signs.Add(Sign::End, npc);
      continue;
    }
    // Only the first open goal is shown, even if more are open.
    const auto next = std::ranges::find(entry.Goals, true, &net::QuestGoal::Open);
    const QuestGoalRow* goal = next == entry.Goals.end() ? nullptr : quest->Goal(next->Step);
    if (goal && goal->IsHunt())
      signs.AddField(goal->Hunted);
    else if (goal)
      for (const std::string_view npc : goal->Codes) signs.Add(Sign::Going, npc);
  }
  // CanTakeQuest turns down what is held already, so no quest is marked both here and above.
  for (const QuestRow& quest : tables.Data().QuestWalks->Quests().All())
    if (IsOfCountry(own, tables, quest.Country) && CanTakeQuest(own, quest))
      for (const std::string_view npc : quest.Givers) signs.Add(Sign::Start, npc);
  return signs.Sorted();
}

// The order matters, and lists of different length differ. Keys and kinds of creature are not
// compared.
bool SameMarks(const std::vector<net::QuestMapMark>& some,
               const std::vector<net::QuestMapMark>& others) {
  return std::ranges::equal(some, others, [](const auto& one, const auto& other) {
    return one.EntityId == other.EntityId && one.Kind == other.Kind &&
           one.Position == other.Position;
  });
}

}  // namespace rules
