/*
 * Shares out the screen among plates so that those without room fade away. Share empties the
 * strips, lets the plates that must stay take their places unasked, then offers room to the rest
 * by weight, the nearer first. Place asks IsFree, takes the room if it can, and moves the head's
 * Free towards 1 or 0. The strips spare a test against every plate on the screen.
 */
#include "hud/overlay/plate_room.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "hud/layout/rects.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_search.h"

namespace hud {

using engine::Rect;
using Head = HeadsOnScreen::Head;

// A little of a line may lie on another one; beside each other they keep apart.
Rect PlateRoom::For(const Plate& plate) {
  Rect all;
  for (const Rect* part : {&plate.Main.At, &plate.Second.At, &plate.Below.At, &plate.GaugesAt,
                           &plate.FortressMarkAt, &plate.CountdownAt})
    if (part->width > 0) all = all.width > 0 ? UnionRect(all, *part) : *part;
  const float line = plate.Main.At.height, spare = line * 0.12f, apart = line * 0.15f;
  // Signs beside the name widen the claim by 1.2 lines each. With a line of 20 and two signs, the
  // left side grows by 3 + 48 = 51, while 2.4 is given up above and below.
  const int before = !plate.Flag.empty() + (plate.Job != 0) + plate.PartyMark;
  const float left = apart + static_cast<float>(before) * line * 1.2f;
  const float right = apart + (plate.State != 0 ? line : 0);
  return {all.x - left, all.y + spare, all.width + left + right,
          std::max(0.0f, all.height - 2 * spare)};
}

std::pair<std::size_t, std::size_t> PlateRoom::RowsOf(const Rect& at) const {
  const auto row = [this](float y) {
    // Clamped, so a plate beyond the screen's edge lands in the first or last strip and the index
    // stays valid. With strips 30 high, 45 to 70 covers strips 1 and 2.
    return static_cast<std::size_t>(std::clamp(y / rowHeight_, 0.0f, rows_.size() - 1.0f));
  };
  return {row(at.y), row(at.Bottom())};
}

bool PlateRoom::IsFree(const Rect& at) const {
  const auto [first, last] = RowsOf(at);
  for (std::size_t row = first; row <= last; ++row)
    for (const Rect& taken : rows_[row])
      if (Overlap(at, taken)) return false;
  return true;
}

void PlateRoom::Take(const Rect& at) {
  const auto [first, last] = RowsOf(at);
  // Kept in every strip it touches, so IsFree need only look through the strips of the plate that
  // asks.
  for (std::size_t row = first; row <= last; ++row) rows_[row].push_back(at);
}

PlateRoom::Weight PlateRoom::WeightOf(const Head& head, const world::EntityScope& people) {
  if (head.Of->Kind() != net::EntityKind::Npc) return Anybody;
  return world::HasQuestSign(people, head.Of->UniqueId()) ? HasSomething : OfTown;
}

void PlateRoom::Place(Head& head, float step) {
  const Rect wanted = Moved(head.Plate.Room, head.At);
  const bool free = IsFree(wanted);
  if (free) Take(wanted);
  // Below 0 the head is new and gets its value at once; later it moves by steps. The room is taken
  // in full even while the plate is still fading in.
  head.Free = head.Free < 0 ? (free ? 1.0f : 0.0f)
                            : std::clamp(head.Free + (free ? step : -step), 0.0f, 1.0f);
}

void PlateRoom::Share(const std::vector<Head*>& heads, const world::EntityScope& people,
                      engine::Vec2 screen, double now) {
  constexpr double Fade = 0.25;  // seconds
  // The part of a whole fade since the last call: 0.05 seconds give 0.2.
  const auto step = static_cast<float>((now - std::exchange(sharedAt_, now)) / Fade);
  rowHeight_ = screen.y / static_cast<float>(rows_.size());
  for (Row& row : rows_) row.clear();
  waiting_.clear();
  // Backwards, since the farthest comes first: the nearer ones enter `waiting_` earlier, and that
  // order holds within each weight below.
  for (Head* head : heads | std::views::reverse) {
    if (head->Plate.Keeps) {
      // Taken without a test, so these may lie on one another, but all later ones must keep clear
      // of them.
      Take(Moved(head->Plate.Room, head->At));
      head->Free = 1;
    } else if (head->Plate.Room.height > 0) {
      waiting_.emplace_back(head, WeightOf(*head, people));
    }
  }
  for (const Weight weight : {HasSomething, OfTown, Anybody})
    for (const auto& [head, own] : waiting_)
      if (own == weight) Place(*head, step);
}

}  // namespace hud
