#pragma once

#include "engine/input/input.h"

namespace engine {

// The left one or the right one.
inline bool HoldsAlt(const Input& input) {
  return input.IsHeld(Key::LeftAlt) || input.IsHeld(Key::RightAlt);
}

}  // namespace engine
