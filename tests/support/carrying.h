/*
 * Finds a slot on the screen and carries what lies there to another place with a scripted finger.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "hud/game_hud.h"

namespace tests {

// Where a finger meets that slot of a window or panel.
inline engine::Vec2 SlotOf(hud::GameHud& hud, const char* part, int slot) {
  const auto point = hud.OwnEngine().Interface().PointOn(
      hud, engine::GuiId("slot", static_cast<std::uint64_t>(slot)).In(part));
  EXPECT_TRUE(point) << part << " " << slot;
  // A slot out of reach fails the test but gives the corner, so the test goes on.
  return point.value_or(engine::Vec2(0));
}

inline void Carry(engine::Engine& engine, engine::Vec2 from, engine::Vec2 to) {
  const auto now = engine::ScriptMoment::Frame(engine.Time().Frame() + 1);
  engine::InputScript& script = engine.Inputs().Script();
  script.Press(now, 1, from);
  script.Move(now.After(1), 1, (from + to) / 2.0f);
  script.Move(now.After(2), 1, to);
  script.Release(now.After(4), 1, to);
  // The release comes in the fifth frame; two more let the interface act on it.
  for (int i = 0; i < 7; ++i) engine.StepFrame();
}

}  // namespace tests
