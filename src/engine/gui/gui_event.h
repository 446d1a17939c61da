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
  GuiEventKind Kind = GuiEventKind::Repaint;
  Vec2 Point{0};  // pixels from the upper left corner; see `Gui::Pointer` for the current matrix
  Vec2 Delta{0};  // of moves, drags and the wheel
  int Finger = 0;
  int Button = 0;  // a touch is 0
  int Key = 0;     // codes: input/keys.h
  char32_t Character = 0;
  bool Control = false, Shift = false, Alt = false;
  bool Cancelled = false;  // a release that presses nothing: the finger was lost
};

inline bool IsPointerEvent(GuiEventKind kind) {
  return kind >= GuiEventKind::Press && kind <= GuiEventKind::Wheel;
}

}  // namespace engine
