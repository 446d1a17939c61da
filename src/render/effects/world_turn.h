#pragma once

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace render {

// Keeps its object turned the same way in the world, however those above it turn.
class WorldTurn : public engine::Component {
 public:
  static constexpr int LateOrder = 96;  // all who are seen are posed, effects still follow

  engine::Quat Turn{1, 0, 0, 0};

  void CopyFields(const WorldTurn& from) { Turn = from.Turn; }
  void OnLateStep() override { Owner().SetRotation(Turn); }
};

}  // namespace render
