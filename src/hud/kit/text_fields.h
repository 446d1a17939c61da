#pragma once

#include <string>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

struct FieldOptions {
  std::size_t GreatestLength = 0;  // letters; 0: unlimited
  bool Masked = false;             // a password
  bool Framed = true;              // false: the picture behind it shows the field already
  float TextSize = 17;
  bool Lines = false;  // several, wrapped; Return begins a new one
  std::string_view Placeholder;
};
// What the player types, by keys or the phone's keyboard. True when it changed.
bool DrawTextField(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
                   std::string& text, const FieldOptions& options = {});

// Return sends a form off. Call it after the fields; true once.
bool SendsForm(engine::Gui& gui);

// How far a form moves up so that the phone's keyboard leaves its focused field free, in the
// current matrix; 0 without a keyboard. `form` is where it stands.
float KeyboardLift(const engine::Gui& gui, engine::Rect form, float keyboardHeight);

}  // namespace hud
