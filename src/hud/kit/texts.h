#pragma once

#include <span>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/colors.h"

namespace hud {

// The size classes of texts, in window units.
namespace text_size {
inline constexpr float Count = 13, Note = 15, List = 17, Title = 20, Heading = 24;
}

struct TextLook {
  float Size = text_size::List;
  engine::Color Ink = ink::Linen;
  engine::Align At = engine::Align::MiddleLeft;
  bool Bold = false;
  bool Wrap = false;
  float LeastSize = 0;  // a line that is too long shrinks down to this before it is cut
  engine::GuiStyle::TextEffect Effect = engine::GuiStyle::TextEffect::None;
};
engine::GuiStyle StyleOf(const TextLook& look);

// One line ends in "…" when it is too long for its rectangle. Spans are for texts that wrap.
void DrawText(engine::Gui& gui, engine::Rect at, std::string_view text, const TextLook& look = {},
              std::span<const engine::TextSpan> spans = {});

// A row with a label at the left and its value at the right.
void DrawPair(engine::Gui& gui, engine::Rect at, std::string_view label, std::string_view value,
              engine::Color ink = ink::Linen);

}  // namespace hud
