#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "automation/hunt/target_finder.h"

namespace gamedata {
struct QuestGoalRow;
struct QuestRow;
struct ReferenceData;
struct TeleportLinkRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
struct QuestEntry;
}  // namespace net

namespace automation {

// Where a quest goes on.
struct QuestWalkGoal {
  enum class Kind : std::uint8_t { Hunt, Npc, TurnIn };
  // Why he can't be led there: nobody has written down where it is, it lies below the ground and
  // has no door, or he is too young for that.
  enum class Obstacle : std::uint8_t { Free, NoData, Dungeon, Level };

  Kind Is = Kind::Hunt;
  Obstacle Why = Obstacle::Free;
  HuntGround Ground;           // where it is; of a hunt with what is hunted and fetched there
  std::uint32_t ObjectId = 0;  // who waits or lives there, by his kind
  std::string Label;           // his name, as it is shown
  int Step = 0;                // of the quest's goals; below 0: none of them
  int Had = 0, Needed = 0;

  bool CanWalk() const { return Why == Obstacle::Free; }
  bool IsSameTask(const QuestWalkGoal& other) const { return Is == other.Is && Step == other.Step; }
};
std::string ToText(const QuestWalkGoal& goal);  // a line for the log

// Knows where quests are given, worked and turned in: the tables about that, joined once. Lives no
// longer than the data that it is made of.
class QuestAtlas {
 public:
  explicit QuestAtlas(const gamedata::ReferenceData& data);

  // The next thing to do for a quest that he holds. None: there is no place for it.
  std::optional<QuestWalkGoal> PlanQuestWalk(const net::OwnCharacterState& own,
                                             const net::QuestEntry& entry,
                                             const HuntPlace& from) const;
  // To whoever gives it.
  std::optional<QuestWalkGoal> PlanToGiver(const gamedata::QuestRow& quest,
                                           const HuntPlace& from) const;

 private:
  using Codes = std::vector<std::string_view>;
  struct Stand {
    std::uint32_t RefId = 0;
    HuntPlace At;
    std::size_t Town = 0;  // the nearest one
  };
  struct Field {
    HuntPlace At;
    float Radius = 0;
  };
  std::size_t TownNear(engine::Vec2 point) const;
  std::optional<QuestWalkGoal> PlanTo(const Codes& people, const HuntPlace& from) const;
  std::optional<QuestWalkGoal> PlanHunt(const net::OwnCharacterState& own,
                                        const gamedata::QuestGoalRow& goal,
                                        const HuntPlace& from) const;

  const gamedata::ReferenceData& data_;
  std::unordered_set<std::string_view> known_;  // quests whose ways are written down
  std::unordered_map<std::string_view, std::vector<Stand>> people_;
  std::unordered_map<std::string_view, std::vector<Field>> fields_;  // by who lives there
  // Into a dungeon, from the land.
  std::unordered_multimap<std::uint16_t, const gamedata::TeleportLinkRow*> doors_;
};

}  // namespace automation
