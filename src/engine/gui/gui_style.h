#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"
#include "engine/text/text_style.h"

namespace engine {

struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;

  static constexpr Edges All(float size) { return {size, size, size, size}; }
  bool Any() const { return left != 0 || top != 0 || right != 0 || bottom != 0; }
  Rect Inside(const Rect& outer) const {
    return {outer.x + left, outer.y + top, outer.width - left - right, outer.height - top - bottom};
  }
};

// Looks of a control. Cheap to copy.
struct GuiStyle {
  struct Look {
    Color text{1, 1, 1, 1};
    Handle<Texture> background;  // none: a box of the colours below
    Color fill{0, 0, 0, 0};
    Color fillBelow{0, 0, 0, 0};  // at the lower edge, where `gradient` is set
    Color line{0, 0, 0, 0};
    bool gradient = false;
  };
  enum class TextEffect : std::uint8_t { None, Shadow, Outline };

  TextStyle text;
  TextEffect effect = TextEffect::None;
  Look normal;
  std::optional<Look> hover, pressed, focused, disabled;  // none: as `normal`
  Edges border;         // of the background picture, in its pixels: a nine-slice
  float radius = 0;     // of a background without a picture
  float lineWidth = 0;  // the same
  Edges padding;
  Edges margin;  // kept free by automatic layout
  // Counted up by whoever changes a style that others have built something from.
  std::uint32_t version = 0;
};

// What controls look like where nothing else is said.
struct GuiSkin {
  GuiStyle label, button, textField, toggle, slider, scrollBar, hint;
  Handle<Font> font, boldFont;  // of every style that names none
  Color accent;                 // what is on or chosen, and the caret
};
GuiSkin DefaultSkin();

}  // namespace engine
