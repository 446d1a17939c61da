#pragma once

#include <cstdint>
#include <optional>

#include "net/records/places.h"
#include "world/entities/entity_ground.h"
#include "world/entities/entity_list.h"
#include "world/entities/world_links.h"

namespace world {

// What all services of the registry share: who is in view, the world around them, and the ways to
// the own character. Part of the `EntityManager`.
struct EntityScope {
  EntityList Entities;
  const EntityGround* World = nullptr;  // none: entities wait

  std::uint32_t OwnUniqueId = 0;
  std::uint32_t OwnMount = 0;  // 0: on foot
  std::uint32_t Selected = 0;  // always in view; 0: nobody
  OwnCharacterQuestions Self;
  OwnCharacterOrders Orders;
  OwnSideQuestions Side;
  engine::Callback<bool(const net::SpawnRecord&)> IsEntityHidden;  // not drawn now
  // Somebody came with a countdown over its head.
  engine::Callback<void(std::uint32_t uniqueId, std::int32_t seconds)> HeadCountdownStarted;

  // Places of the loaded world; without one, all outdoors.
  bool IsRegionUsable(std::uint16_t region) const {
    const bool dungeon = (region & 0x8000) != 0;
    return dungeon == (World && World->IsDungeon());
  }
  // On the floor that fits the place's height. None where it can't be.
  std::optional<engine::Vec3> RegionToWorld(const net::Place& place) const;
  // The same point on its floor; as it is where nothing is loaded.
  engine::Vec3 OnFloor(engine::Vec3 point) const;

  int UniformOf(const net::SpawnRecord& player) const {
    return Self.FortressUniformOf
               ? Self.FortressUniformOf(player.GuildId, player.FortressUniform, player.Team)
               : NoUniform;
  }
  bool IsOwn(std::uint32_t uniqueId) const { return uniqueId != 0 && uniqueId == OwnUniqueId; }
};

// Lays a thing flat on the ground at this point.
engine::Quat GroundSlopeRotation(const EntityGround* world, engine::Vec3 point);

}  // namespace world
