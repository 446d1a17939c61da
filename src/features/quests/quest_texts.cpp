/*
 * Turns the state of a quest into a point on the map and its keys into words. QuestPlace chooses
 * between givers, takers and the open goal, and GoalPlace between hunting areas and people. Both
 * end in a point in game coordinates, or in none when the tables know no place. NameOfQuestAt goes
 * the other way, by working out the place of each held quest until one lies near the point.
 */
#include "features/quests/quest_texts.h"

#include <algorithm>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/texts/game_text.h"
#include "net/records/own_character.h"
#include "net/records/places.h"
#include "rules/passages.h"
#include "rules/quests/quests.h"
#include "world/terrain/region_place.h"

namespace features {
namespace {

using gamedata::QuestWalkTable;
using Point = std::optional<engine::Vec2>;

// Nobody knows his way below the ground by the map of the land: it shows the door.
Point PointOf(std::uint16_t region, float x, float z) {
  // The high bit marks a region below the ground: 0x8001 gives no point, 0x0001 goes on to the
  // map.
  if ((region & 0x8000) != 0) return {};
  const world::MapFrame map{world::RegionPlace::Of(region)};
  return map.GameCoordinates({x, 0, z});
}

Point PointOfSomebody(const QuestWalkTable& walks, const std::vector<std::string_view>& people) {
  // The first one with a known place decides. If he stands below the ground the result is none,
  // even if a later one stands on the land.
  for (const std::string_view npc : people)
    if (const gamedata::NpcPlace* place = walks.PlaceOf(npc))
      return PointOf(place->Region, place->X, place->Z);
  return {};
}

Point DoorOf(const gamedata::ReferenceData& data, std::uint16_t dungeon) {
  // A dungeon without a known door gives no point.
  const gamedata::TeleportPlaceRow* door = rules::DoorTo(data, dungeon);
  return door ? PointOf(door->Region, door->Position.x, door->Position.z) : Point();
}

Point PointOfField(const gamedata::ReferenceData& data,
                   const std::vector<std::string_view>& monsters) {
  // The order of the areas counts, not that of the monsters: the first area with any of them is
  // taken. Its X and Y are used as they are, while a dungeon is replaced by its door.
  for (const gamedata::HuntingArea& area : data.QuestWalks->Areas())
    if (std::ranges::find(monsters, area.Monster) != monsters.end())
      return area.Dungeon != 0 ? DoorOf(data, area.Dungeon) : engine::Vec2(area.X, area.Y);
  return {};
}

}  // namespace

gamedata::ParsedText QuestWords(const gamedata::GameDataContext& data, std::string_view key) {
  return gamedata::ParseGameText(data.LookUpTextOr(key, ""));
}

std::string QuestText(const gamedata::GameDataContext& data, std::string_view key) {
  return QuestWords(data, key).Text;
}

std::optional<engine::Vec2> QuestPlace(const gamedata::GameDataContext& data,
                                       const gamedata::QuestRow& quest,
                                       const net::QuestEntry* held) {
  const gamedata::ReferenceData& tables = data.Data();
  // A quest that isn't held yet leads to those who give it.
  if (!held) return PointOfSomebody(*tables.QuestWalks, quest.Givers);
  // Goals are searched in the order held: with the first closed and the second open, the second
  // one's Step picks the row.
  const auto open = std::ranges::find(held->Goals, true, &net::QuestGoal::Open);
  // The end is tested before open is read. Finished quests and those without an open goal get null
  // and so lead to the takers, as does a step that the table lacks.
  const gamedata::QuestGoalRow* goal =
      rules::IsFinished(*held) || open == held->Goals.end() ? nullptr : quest.Goal(open->Step);
  if (!goal) return PointOfSomebody(*tables.QuestWalks, quest.Takers);
  return GoalPlace(data, *goal);
}

std::optional<engine::Vec2> GoalPlace(const gamedata::GameDataContext& data,
                                      const gamedata::QuestGoalRow& goal) {
  return goal.IsHunt() ? PointOfField(data.Data(), goal.Hunted)
                       : PointOfSomebody(*data.Data().QuestWalks, goal.Codes);
}

std::string NameOfQuestAt(const gamedata::GameDataContext& data, const net::OwnCharacterState& own,
                          engine::Vec2 point) {
  constexpr float Near = 2;
  // The first held quest that is near enough wins. With a place at (10, 10), the point (11, 11) is
  // 1.4 away and fits; (12, 12) is 2.8 away and doesn't.
  for (const net::QuestEntry& entry : own.Quests) {
    const auto* quest = data.Data().QuestWalks->Quests().Find(entry.QuestId);
    const auto place = quest ? QuestPlace(data, *quest, &entry) : std::nullopt;
    if (place && glm::length(*place - point) <= Near) return QuestText(data, quest->NameKey);
  }
  return {};
}

}  // namespace features
