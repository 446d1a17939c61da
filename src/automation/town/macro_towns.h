#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "automation/hunt/auto_hunt_callbacks.h"

namespace gamedata {
struct ReferenceData;
}

namespace automation {

// A town that hunters come back to, and who stands there. Points are X and Y, as the player reads
// them; names live as long as the game's data.
struct MacroTown {
  struct Npc {
    std::uint32_t RefId = 0;
    engine::Vec2 At{0};
  };
  std::string_view NameKey;
  engine::Vec2 At{0};
  std::vector<Npc> Npcs;
};

// As far as distances go: whoever is below the ground comes out at its door.
HuntPlace OnLand(const gamedata::ReferenceData& data, const HuntPlace& place);
// Its middle alone, for whoever asks often.
std::optional<engine::Vec2> MiddleOfNearestTown(const gamedata::ReferenceData& data,
                                                engine::Vec2 to);
std::vector<MacroTown> ListMacroTowns(const gamedata::ReferenceData& data);
// None: the game has no towns.
std::optional<MacroTown> NearestTown(const gamedata::ReferenceData& data, engine::Vec2 to);
// None: that point lies outside. Dungeons have points of their own, and no towns.
std::optional<MacroTown> GetCurrentTown(const gamedata::ReferenceData& data, engine::Vec2 at);
bool IsInTown(const gamedata::ReferenceData& data, engine::Vec2 at);

}  // namespace automation
