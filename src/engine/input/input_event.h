#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/geometry.h"

union SDL_Event;

namespace engine {

enum class InputEventKind {
  TouchDown,
  TouchMove,
  TouchUp,
  TouchLost,
  MouseMove,
  MouseDown,
  MouseUp,
  Wheel,
  KeyDown,
  KeyUp,
  Text,
  FocusLost,
};

// Something a player did, as it comes from the system or from a script. Points are pixels from the
// lower left corner.
struct InputEvent {
  InputEventKind Kind;
  std::int64_t Device = 0;  // tells fingers apart
  Vec2 Point{0};
  // Of the wheel in notches, positive away from the player; of the mouse in pixels, and none where
  // only the points count.
  std::optional<Vec2> Delta;
  int Code = 0;      // mouse button (0 left, 1 right, 2 middle) or key
  std::string Text;  // what was typed
};

// None for what is no input. `screen` is its size in pixels.
std::optional<InputEvent> ReadSystemEvent(const SDL_Event& event, Vec2 screen);

}  // namespace engine
