#pragma once

#include "engine/core/geometry.h"

namespace hud {

// The height on which all sizes of the interface rest: on a screen less wide than 16:9 it shrinks,
// so that nothing is ever squeezed in from the sides.
constexpr float HudRefHeight(engine::Vec2 screen) {
  const float fromWidth = screen.x * 9 / 16;
  return screen.y < fromWidth ? screen.y : fromWidth;
}

// How large things are on this screen, in pixels. Every part is laid out in units of its own.
struct HudScreen {
  engine::Vec2 Size{0};
  engine::Rect Safe;  // free of notches and round corners: its edges are those to keep to
  bool Grid = false;  // the skills stand in rows, in place of an arc around the attack button

  float RefHeight() const { return HudRefHeight(Size); }
  float WindowUnit() const { return RefHeight() / 525; }
  float HudUnit() const { return RefHeight() / 580; }    // frames, minimap, notices
  float TouchUnit() const { return RefHeight() / 810; }  // buttons for thumbs
};

}  // namespace hud
