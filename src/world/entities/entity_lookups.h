#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "world/entities/entity_scope.h"

namespace engine {
class Camera;
}

// Small questions that many have about who is in view.
namespace world {

// That of a structure for the own id and for one that isn't in view: whether somebody is oneself is
// asked by id.
net::EntityKind GetEntityKind(const EntityScope& scope, std::uint32_t uniqueId);
std::uint32_t RefObjIdOf(const EntityScope& scope, std::uint32_t uniqueId);  // 0: not in view
std::uint32_t FirstUniqueIdOfKind(const EntityScope& scope, net::EntityKind kind);  // 0: none

// The first monster, NPC or pet closer than 20 units to a point that can be tapped, but none of
// one's own; 0: none. A tap there is meant for them.
std::uint32_t FindEntityNearPoint(const EntityScope& scope, engine::Vec3 point);

// The player of exactly this name; null: he isn't in view.
const EntityRecord* FindPlayerByName(const EntityScope& scope, std::string_view name);
// The first of exactly this name; none for an empty one.
std::optional<engine::Vec3> FindEntityPositionByName(const EntityScope& scope,
                                                     std::string_view name);
// The skills whose buffs the first of this name came with.
std::vector<std::uint32_t> FindEntityIdsByName(const EntityScope& scope, std::string_view name);
// A pet, a cart or a soldier of somebody in the party.
bool IsPartyServant(const EntityScope& scope, const net::SpawnRecord& one);

void RenamePet(const EntityScope& scope, std::uint32_t uniqueId, std::string name);

// Of the number that shows a hit.
engine::Color FloatingTextColor(bool onOneself, bool fromOneself);

// In pixels, from a point of the screen to the line between the own feet and head; the largest
// number there is when the body can't be seen.
float OwnBodyScreenDistance(const EntityScope& scope, const engine::Camera& camera,
                            engine::Vec2 point);

}  // namespace world
