#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

namespace gamedata {
class GameDataContext;
struct QuestRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
struct Place;
struct QuestEntry;
}  // namespace net

namespace features {

// As it is shown; marks in the game's texts are followed or left out.
std::string QuestText(const gamedata::GameDataContext& data, std::string_view key);

// Where to go next for a quest, as players read places; none: the map doesn't show it.
std::optional<engine::Vec2> QuestPlace(const gamedata::GameDataContext& data,
                                       const gamedata::QuestRow& quest,
                                       const net::QuestEntry* held);

}  // namespace features
