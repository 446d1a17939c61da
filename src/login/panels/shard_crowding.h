#pragma once

#include <string_view>

#include "engine/core/geometry.h"
#include "hud/kit/skin_painter.h"
#include "net/records/login.h"

namespace login {

// How crowded a server is, from empty to full; 0: it isn't open to players.
enum class Crowding : std::uint8_t { Closed, Easy, Populated, Crowded, Full };

Crowding CrowdingOf(const net::ShardEntry& shard, double populatedFrom, double crowdedFrom);
// With the limits that the game's texts hold.
Crowding CrowdingOf(const net::ShardEntry& shard, const hud::SkinPainter& texts);

std::string_view NameOf(Crowding crowding, const hud::SkinPainter& texts);
engine::Color ColorOf(Crowding crowding);

}  // namespace login
