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
  Handle<Font> font;     // none: the skin's font
  float size = 0;        // pixels; 0: the font's own
  float sizeFactor = 1;  // on top of `size`
  bool bold = false;
  bool wrap = false;
  bool clip = false;  // to the rectangle it is drawn in
  Align align = Align::UpperLeft;

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

}  // namespace engine
