#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/core/callback.h"

namespace world {

inline constexpr int NoUniform = -1;  // else the number of a fortress war's side

// How a guild stands to the own one about fortresses.
enum class FortressRelation : std::uint8_t { Ally, Enemy, Holder };
struct FortressSide {
  bool WarRunning = false, TakesPart = false;  // the own guild
};

// Who is with the own character and who against it, as far as his own state doesn't say: fortresses
// and pets. Neutral until somebody answers.
struct SideQuestions {
  engine::Callback<bool()> ArenaRunning;
  engine::Callback<bool(std::string_view name)> RecentOpponent;
  engine::Callback<bool(std::uint32_t guildId)> GuildMarked;
  engine::Callback<std::optional<FortressRelation>(std::uint32_t guildId)> FortressRelationOf;
  engine::Callback<FortressSide()> OwnFortressSide;
  // Which side's uniform a guild's players wear in a fortress war, or `NoUniform`.
  engine::Callback<std::optional<int>(std::uint32_t guildId)> FortressUniformOf;
  // Whether somebody's place in his guild is told beside his name.
  engine::Callback<bool(std::string_view name)> GuildPostShown;

  engine::Callback<bool(std::uint32_t refId)> IsCart;    // with trade goods
  engine::Callback<bool(std::uint32_t id)> OwnCosKnown;  // pets, rides, transports, soldiers
  engine::Callback<std::optional<float>(std::uint32_t id)> OwnCosHp;  // 0 to 1; none: dead too
};

}  // namespace world
