#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"
#include "engine/text/text_style.h"

namespace engine {

struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;
};

// Looks of a control. Cheap to copy.
struct GuiStyle {
  struct Look {
    Color text{1, 1, 1, 1};
    Handle<Texture> background;  // none: `fill`
    Color fill{0, 0, 0, 0};
  };
  enum class TextEffect : std::uint8_t { None, Shadow, Outline };

  TextStyle text;
  TextEffect effect = TextEffect::None;
  Look normal, hover, pressed, focused;
  Edges border;      // of the background picture, in its pixels: a nine-slice
  float radius = 0;  // of a background without a picture
  Edges padding;
  Edges margin;  // kept free by automatic layout
};

// What labels, buttons and fields look like where nothing else is said.
struct GuiSkin {
  GuiStyle label, button, textField, toggle, slider, scrollBar;
};

}  // namespace engine
