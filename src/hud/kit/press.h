#pragma once

#include <cstdint>

#include "engine/gui/gui.h"

namespace hud {

// What a finger has done with a button. Each finger is for itself.
enum class Press : std::uint8_t {
  None,
  Tap,
  Hold,  // for half a second: once, and its release is no tap any more
};
// `holds`: whether holding means anything now; else even a long press is a tap.
Press PressOn(engine::Gui& gui, engine::GuiId id, engine::Rect at, bool holds);

}  // namespace hud
