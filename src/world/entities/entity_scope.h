#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "net/records/places.h"
#include "world/entities/entity_ground.h"
#include "world/entities/entity_list.h"
#include "world/entities/side_questions.h"

namespace net {
struct OwnCharacterState;
}

namespace world {

// What all services of the registry share: who is in view, the own character, and the world around
// them. Part of the `EntityManager`.
struct EntityScope {
  EntityList Entities;
  const EntityGround* World = nullptr;  // none: entities wait

  std::uint32_t OwnUniqueId = 0;
  std::uint32_t OwnMount = 0;  // 0: on foot
  std::uint32_t Selected = 0;  // always in view; 0: nobody
  // As the session keeps it; none without a session.
  const net::OwnCharacterState* OwnState = nullptr;
  SideQuestions Side;
  engine::Callback<bool(const net::SpawnRecord&)> IsEntityHidden;  // not drawn now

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
    return Side.FortressUniformOf(player.GuildId).value_or(NoUniform);
  }
  bool IsOwn(std::uint32_t uniqueId) const { return uniqueId != 0 && uniqueId == OwnUniqueId; }
  bool IsInParty(std::string_view name) const;
  // A pet, a mount or a soldier of the own character: never a foe of his.
  bool IsOwnServant(const net::SpawnRecord& one) const;
  // By a finger on the screen; nobody else keeps the ground below him from being tapped.
  bool CanBeTapped(const EntityRecord& one) const;
  // Who sits on it, also the own character; null: nobody.
  Figure* RiderOf(std::uint32_t mount) const;

  // The own character, or an entity in view; null: neither.
  Figure* FigureOf(std::uint32_t uniqueId) const;
  // Null while no world is open. It isn't among the entities.
  Figure* OwnFigure() const { return ownLife_ ? own_ : nullptr; }
  const net::SpawnRecord& OwnLook() const;  // neutral meanwhile

 protected:
  void PutOwnFigure(Figure* own);

 private:
  Figure* own_ = nullptr;
  engine::Handle<Figure::Life> ownLife_;
};

// Lays a thing flat on the ground at this point.
engine::Quat GroundSlopeRotation(const EntityGround* world, engine::Vec3 point);

}  // namespace world
