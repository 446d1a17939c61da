#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"

namespace engine {

class Font;

// Row by row from the upper left corner.
enum class Align : std::uint8_t {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};

// How a text is set. Cheap to copy.
struct TextStyle {
  Handle<engine::Font> Font;  // none: the skin's font
  float Size = 0;             // pixels; 0: the font's own
  float SizeFactor = 1;       // on top of `size`
  bool Bold = false;
  bool Wrap = false;
  bool Clip = false;  // to the rectangle it is drawn in
  engine::Align Align = Align::UpperLeft;

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

}  // namespace engine
