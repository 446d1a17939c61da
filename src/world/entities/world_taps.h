#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "engine/core/shapes.h"
#include "world/entities/entity_scope.h"

namespace world {

struct EntitySettings;

// A finger or the mouse has touched the world, and was lifted near where it went down.
struct WorldTap {
  engine::Vec2 Point{0};  // pixels from the lower left corner, where it went down
  engine::Ray Ray;        // through that point, as the camera stood then
  bool Long = false;      // more than 0.4 s
  bool ByFinger = true;
  bool Force = false;  // Alt is held: attack whoever it is
};

// What a tap on the world means: who was hit decides. Does none of it; whoever can, fills the
// callbacks. Part of the `EntityManager`.
class WorldTaps {
 public:
  WorldTaps(EntityScope& scope, const EntitySettings& settings)
      : scope_(scope), settings_(settings) {}

  engine::Callback<bool()> InputBusy;  // the interface holds the input
  engine::Callback<std::uint32_t(engine::Vec2 point, bool own)> PickEntityAtScreenPoint;  // 0: none
  engine::Callback<void(std::uint32_t id)> SelectEntity;
  engine::Callback<bool(std::uint32_t id, bool force)> MayAttack;

  engine::Callback<void(const WorldTap& tap)> GroundTapped;
  engine::Event<std::uint32_t, engine::Vec2> EntityTapped;  // before anything comes of it
  engine::Event<> TakesOver;  // a tap on the ground, from whatever else leads the character
  // He is to strike, cast or pick up, by whatever part of the interface: he talks to nobody.
  engine::Event<> TurnsAway;
  engine::Callback<void(std::uint32_t id)> PickupRequested, StallTapped, AttackRequested;
  engine::Callback<void(std::uint32_t id, engine::Vec2 point)> NpcClicked, PlayerMenu;
  engine::Callback<void()> SelfPicked, PlayerMenuClose;

  // Where the last tap on the ground leads, until the own character has no order any more.
  std::optional<engine::Vec3> GroundMark;
  std::uint32_t TappedDropId = 0;  // the one whose name stays; 0: none

  void HandleWorldTap(const WorldTap& tap);
  void TapEntity(std::uint32_t id, const WorldTap& tap);  // which has hit somebody else
  // The player menu's mouse button was let go where it went down.
  void OpenPlayerMenuOnClick(engine::Vec2 point);

 private:
  void TapPlayer(const EntityRecord& player, const WorldTap& tap);
  void AttackAtOnce(std::uint32_t id);
  void SelectThenAttack(std::uint32_t id);

  EntityScope& scope_;
  const EntitySettings& settings_;
};

}  // namespace world
