#pragma once

#include "engine/core/geometry.h"

namespace engine {

enum class GuiEventKind {
  Layout,   // before each other event, for components with automatic layout
  Repaint,  // the only one that draws
  Press,
  Drag,
  Release,
  Move,
  Wheel,
  KeyDown,
  KeyUp,
  Used,  // what a consumed event has become
};

struct GuiEvent {
  GuiEventKind kind = GuiEventKind::Repaint;
  Vec2 point{0};  // pixels from the upper left corner; see `Gui::Pointer` for the current matrix
  Vec2 delta{0};  // of moves, drags and the wheel
  int finger = 0;
  int button = 0;  // a touch is 0
  int key = 0;     // codes: input/keys.h
  char32_t character = 0;
  bool control = false, shift = false, alt = false;
  bool cancelled = false;  // a release that presses nothing: the finger was lost
};

inline bool IsPointerEvent(GuiEventKind kind) {
  return kind >= GuiEventKind::Press && kind <= GuiEventKind::Wheel;
}

}  // namespace engine
