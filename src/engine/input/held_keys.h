#pragma once

#include "engine/input/input.h"

namespace engine {

inline bool HoldsAlt(const Input& input) {
  return input.IsHeld(Key::LeftAlt) || input.IsHeld(Key::RightAlt);
}

}  // namespace engine
