#pragma once

#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace login {

// The screen in units of the start screens, 720 along its lesser side. What the player reads and
// presses stays in the safe part.
struct StartArea {
  engine::Vec2 Size;
  engine::Rect Safe;
  float Unit = 1;  // pixels

  static StartArea Of(engine::Vec2 screen, engine::Rect safe);
  bool Upright() const { return Size.y > Size.x; }
};

constexpr float BarHeight = 66;  // with its tear

// The dark paper above and below every start screen, with a title picture of "interface/outer/".
void DrawBars(engine::Gui& gui, const hud::SkinPainter& skin, const StartArea& area,
              std::string_view title);

// A picture of words, which is in one language, unless the game's texts tell them by its path.
void DrawPictureOfWords(engine::Gui& gui, const hud::SkinPainter& skin, std::string_view path,
                        engine::Rect at, float textSize);

// The one line of news, on a band of its own just above the lower bar. Empty: nothing.
void DrawMessageLine(engine::Gui& gui, const StartArea& area, std::string_view text, bool isError);

}  // namespace login
