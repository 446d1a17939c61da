#pragma once

#include "engine/core/callback.h"
#include "engine/core/geometry.h"
#include "world/entities/directions.h"

namespace world {

// What the own character asks of the server, filled by whoever knows the session.
struct WalkRequests {
  engine::Callback<void(engine::Vec3 goal)> WalkTo;
  engine::Callback<void(Heading direction)> WalkAhead;  // on and on
  engine::Callback<void(Heading facing)> Turn;
  engine::Callback<void(Heading facing)> Stop;
};

}  // namespace world
