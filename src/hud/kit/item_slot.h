#pragma once

#include <cstdint>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

constexpr float SlotSide = 44;

enum class SlotFrame : std::uint8_t {
  Plain,
  Fine,
  Rare,
  Chosen,
  Bad,  // can't be worn, or wears out
};

// A thing in its slot. Number 0 is an empty one.
struct SlotItem {
  std::uint32_t RefId = 0;
  int Count = 1;
  int Plus = 0;
  SlotFrame Frame = SlotFrame::Plain;
  float Waiting = 0;  // 1: just used, 0: ready
  bool Broken = false;
  bool Held = false;  // by a stall or an exchange
};
void DrawSlot(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, const SlotItem& item);
// One that the player doesn't have (yet).
void DrawShutSlot(engine::Gui& gui, engine::Rect at);

}  // namespace hud
