#pragma once

#include "engine/gui/gui_internals.h"

namespace engine {

// Moves the contents of a scroll view by finger, wheel and bar, and lets them coast.
class GuiScroller {
 public:
  explicit GuiScroller(GuiInternals& internals) : in_(internals) {}

  void Begin(std::uint64_t key, const Rect& at, Vec2& position, Vec2 contents, bool group);
  void End();

 private:
  void TakeOver(std::uint64_t key, const Rect& at, Vec2 range);
  void Coast(std::uint64_t key, Vec2& position, Vec2 range);
  GuiMotion& MotionOf(std::uint64_t key);

  GuiInternals& in_;
};

}  // namespace engine
