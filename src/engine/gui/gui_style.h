#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"
#include "engine/text/text_style.h"

namespace engine {

struct Edges {
  float Left = 0, Top = 0, Right = 0, Bottom = 0;

  static constexpr Edges All(float size) { return {size, size, size, size}; }
  bool Any() const { return Left != 0 || Top != 0 || Right != 0 || Bottom != 0; }
  Rect Inside(const Rect& outer) const {
    return {outer.x + Left, outer.y + Top, outer.width - Left - Right, outer.height - Top - Bottom};
  }
};

// Looks of a control. Cheap to copy.
struct GuiStyle {
  struct Look {
    Color Text{1, 1, 1, 1};
    Handle<Texture> Background;  // none: a box of the colours below
    Color Fill{0, 0, 0, 0};
    Color FillBelow{0, 0, 0, 0};  // at the lower edge, where `gradient` is set
    Color Line{0, 0, 0, 0};
    bool Gradient = false;
  };
  enum class TextEffect : std::uint8_t { None, Shadow, Outline };

  TextStyle Text;
  TextEffect Effect = TextEffect::None;
  Look Normal;
  std::optional<Look> Hover, Pressed, Focused, Disabled;  // none: as `normal`
  Edges Border;         // of the background picture, in its pixels: a nine-slice
  float Radius = 0;     // of a background without a picture
  float LineWidth = 0;  // the same
  Edges Padding;
  Edges Margin;  // kept free by automatic layout
  // Counted up by whoever changes a style that others have built something from.
  std::uint32_t Version = 0;
};

// What controls look like where nothing else is said.
struct GuiSkin {
  GuiStyle Label, Button, TextField, Toggle, Slider, ScrollBar, Hint;
  Handle<engine::Font> Font, BoldFont;  // of every style that names none
  Color Accent;                         // what is on or chosen, and the caret
};
GuiSkin DefaultSkin();

}  // namespace engine
