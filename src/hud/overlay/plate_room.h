#pragma once

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/core/geometry.h"
#include "hud/overlay/heads_on_screen.h"

namespace world {
struct EntityScope;
}

namespace hud {

// In a crowd names would lie on one another, and none could be read: passers-by give way to the
// town's people, those to whoever has something for the player, and the farther ones to the nearer.
class PlateRoom {
 public:
  // That a plate wants for itself.
  static engine::Rect For(const Plate& plate);
  // The farthest comes first. Changes how much of each plate is free, bit by bit. `now`: in real
  // seconds.
  void Share(const std::vector<HeadsOnScreen::Head*>& heads, const world::EntityScope& people,
             engine::Vec2 screen, double now);

 private:
  using Row = std::vector<engine::Rect>;  // what lies in this strip of the screen, or reaches in
  std::pair<std::size_t, std::size_t> RowsOf(const engine::Rect& at) const;
  // Who gives way to whom, before it counts who is nearer.
  enum Weight : std::uint8_t { Anybody, OfTown, HasSomething };
  static Weight WeightOf(const HeadsOnScreen::Head& head, const world::EntityScope& people);
  void Place(HeadsOnScreen::Head& head, float step);
  bool IsFree(const engine::Rect& at) const;
  void Take(const engine::Rect& at);

  std::array<Row, 32> rows_;
  std::vector<std::pair<HeadsOnScreen::Head*, Weight>> waiting_;  // in this frame
  float rowHeight_ = 1;
  double sharedAt_ = 0;
};

}  // namespace hud
