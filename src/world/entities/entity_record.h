#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/geometry.h"
#include "net/records/spawn_record.h"
#include "world/body/body_model.h"
#include "world/entities/directions.h"

namespace world {

// Somebody or something that the server has announced. The record says where it is; its body only
// shows that. Owned by the `EntityList`.
struct EntityRecord {
  net::SpawnRecord Spawn;  // later messages write into it

  // None until its model is read.
  std::unique_ptr<BodyModel> Body;
  std::string CodeName;            // of its object; empty: unknown
  float PlateHeight = 0;           // of its name, above the position
  float PickWidth = 0;             // a finger hits it so far from its middle
  std::uint32_t Creep = 0;         // how it leans with the ground; 0: not at all
  engine::Quat Lying{1, 0, 0, 0};  // of things on the ground
  float AddedYaw = 0;              // some models stand turned

  engine::Vec3 Position{0};
  Yaw Facing;
  std::optional<Yaw> PendingYaw;            // turns there while it stands
  std::optional<engine::Vec3> Destination;  // none: it stands
  float Speed = 0;
  float SpeedScale = 1;    // to catch up with the server
  bool FastMover = false;  // runs whenever it can

  std::uint32_t Hp = 0, MaxHp = 0, ShownHp = 0;
  bool Dead = false;
  std::uint32_t ActsOn = 0;    // whom it last acted on
  double ActionUntil = 0;      // game time; an action's clips go before those of moving
  bool FailureLogged = false;  // of a step

  std::uint32_t UniqueId() const { return Spawn.UniqueId; }
  net::EntityKind Kind() const { return Spawn.Kind; }
  // By its own skill: for everybody but itself.
  bool Hidden() const {
    return Spawn.ShowLevel == 4 || Spawn.ShowLevel == 6 || Spawn.ShowLevel == 7;
  }
  bool Walking() const { return Destination.has_value(); }
};

}  // namespace world
