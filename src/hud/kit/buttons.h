#pragma once

#include <optional>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

struct ButtonLook {
  // "interface/outer/button" has pictures of its own; empty: the common button, in its dye.
  std::string_view Picture;
  std::optional<Dye> Main;  // none: walnut, as every button but the main one
  float TextSize = 17;
  bool Enabled = true;
  std::string_view Sign;  // a picture before the text
};

// A button of the game in its looks: plain, under the pointer, pressed, disabled. True once, on
// release inside it.
bool DrawButton(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
                std::string_view text, const ButtonLook& look = {});

}  // namespace hud
