#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "gamedata/texts/game_text.h"

namespace gamedata {
class GameDataContext;
struct QuestGoalRow;
struct QuestRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
struct Place;
struct QuestEntry;
}  // namespace net

namespace features {

// As it is shown; a line alone has neither colours nor bold words.
gamedata::ParsedText QuestWords(const gamedata::GameDataContext& data, std::string_view key);
std::string QuestText(const gamedata::GameDataContext& data, std::string_view key);

// Of the quest that he holds and that leads there, as players read places; empty: none.
std::string NameOfQuestAt(const gamedata::GameDataContext& data, const net::OwnCharacterState& own,
                          engine::Vec2 point);

// Where to go next for a quest, as players read places; none: the map doesn't show it.
std::optional<engine::Vec2> QuestPlace(const gamedata::GameDataContext& data,
                                       const gamedata::QuestRow& quest,
                                       const net::QuestEntry* held);
// The same for one of its goals.
std::optional<engine::Vec2> GoalPlace(const gamedata::GameDataContext& data,
                                      const gamedata::QuestGoalRow& goal);

}  // namespace features
