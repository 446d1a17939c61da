#pragma once

#include <algorithm>

#include "engine/core/geometry.h"

namespace hud {

inline bool Overlap(const engine::Rect& a, const engine::Rect& b) {
  return a.x < b.Right() && b.x < a.Right() && a.y < b.Bottom() && b.y < a.Bottom();
}

// The smallest that holds both.
inline engine::Rect UnionRect(const engine::Rect& a, const engine::Rect& b) {
  const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
  return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Bottom(), b.Bottom()) - y};
}

inline engine::Rect Moved(const engine::Rect& rect, engine::Vec2 by) {
  return {rect.x + by.x, rect.y + by.y, rect.width, rect.height};
}

inline engine::Rect CenteredRect(const engine::Rect& in, float width, float height) {
  const engine::Vec2 middle = in.Center();
  return {middle.x - width / 2, middle.y - height / 2, width, height};
}

inline engine::Rect ScaleRectAboutCenter(const engine::Rect& rect, float factor) {
  return CenteredRect(rect, rect.width * factor, rect.height * factor);
}

// A part of a panel that lays itself out in units of its own.
struct PanelFrame {
  engine::Vec2 Corner{0};  // of the panel on the screen
  float Scale = 1;
};
inline engine::Rect MapPanelRect(const PanelFrame& panel, const engine::Rect& part) {
  return {panel.Corner.x + panel.Scale * part.x, panel.Corner.y + panel.Scale * part.y,
          panel.Scale * part.width, panel.Scale * part.height};
}

}  // namespace hud
