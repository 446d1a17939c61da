#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/callback.h"
#include "engine/core/geometry.h"
#include "world/entities/directions.h"

namespace world {

class BodyModel;

// What the registry asks about the own character, which is none of its entities. Filled by whoever
// knows; all answer neutrally until then.
struct OwnCharacterQuestions {
  engine::Callback<engine::Vec3()> SelfPosition;
  engine::Callback<BodyModel*()> SelfModel;
  engine::Callback<std::uint32_t()> SelfRefObjId;
  engine::Callback<std::string()> SelfName;
  engine::Callback<bool()> SelfDead;
  engine::Callback<bool()> SelfStopKept;  // a stop of the server's changes nothing
  engine::Callback<std::optional<engine::Vec3>()> SelfPlateAnchor;
};

// Why the own place is corrected.
enum class CorrectionKind : std::uint8_t { Turned, Moved, Stopped, Placed };

// What the servers make of the own character, for whoever moves it.
struct OwnCharacterOrders {
  engine::Callback<void(engine::Vec3 destination)> SelfMoveOrder;
  engine::Callback<void(engine::Vec3 position, CorrectionKind why)> SelfCorrected;
  engine::Callback<void(engine::Vec3 destination)> SelfEchoNoSource;
  engine::Callback<void()> SelfStopOrder;
  engine::Callback<void(Yaw facing)> SelfFaced;
  engine::Callback<void(bool dead, bool knockedDown, bool instant)> SelfKilled;
};

}  // namespace world
