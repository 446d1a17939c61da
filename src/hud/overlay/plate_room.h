#pragma once

#include <array>
#include <utility>
#include <vector>

#include "engine/core/geometry.h"
#include "hud/overlay/heads_on_screen.h"

namespace hud {

// In a crowd names would lie on one another, and none could be read: the farther ones give way.
class PlateRoom {
 public:
  // That a plate wants for itself.
  static engine::Rect For(const Plate& plate);
  // The farthest comes first. Changes how much of each plate is free, bit by bit. `now`: in real
  // seconds.
  void Share(const std::vector<HeadsOnScreen::Head*>& heads, engine::Vec2 screen, double now);

 private:
  using Row = std::vector<engine::Rect>;  // what lies in this strip of the screen, or reaches in
  std::pair<std::size_t, std::size_t> RowsOf(const engine::Rect& at) const;
  bool IsFree(const engine::Rect& at) const;
  void Take(const engine::Rect& at);

  std::array<Row, 32> rows_;
  float rowHeight_ = 1;
  double sharedAt_ = 0;
};

}  // namespace hud
