#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/gui/gui.h"

namespace hud {

// Labels beside each other, one of them chosen, with a line that slides below it. More than fit
// scroll sideways. Whoever shows them keeps one; main thread only.
class TabRow {
 public:
  enum class Kind : std::uint8_t { Main, Sub, Small };  // the last one on the HUD
  static constexpr float Height = 40, SubHeight = 34, SmallHeight = 24;

  // Bits of those that are grey: they can be chosen, and their page says what is wrong.
  std::uint32_t Grey = 0;

  // True when another one was chosen.
  bool Draw(engine::Gui& gui, engine::GuiId id, engine::Rect at,
            std::span<const std::string_view> labels, int& chosen, Kind kind = Kind::Main);

 private:
  engine::Vec2 LineNow(double now) const;
  void DrawLine(engine::Gui& gui, engine::Rect tab, int chosen);

  engine::Vec2 scrolled_{0};
  engine::Vec2 from_{0}, to_{0};  // left end and width of the line
  double since_ = -1;
  int chosen_ = -1;
};

}  // namespace hud
