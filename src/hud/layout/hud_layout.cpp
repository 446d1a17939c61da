/*
 * Joins the usual places with the player's changes. SetScreen fills places_ first; the other
 * methods look an element up there and in the Profile by name. RectOf gives the changed place as a
 * rectangle, while In changes the matrix so that code drawing at the usual place lands there.
 */
#include "hud/layout/hud_layout.h"

#include <algorithm>
#include <glm/common.hpp>

#include "hud/layout/default_places.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

void HudLayout::SetScreen(const HudScreen& screen) {
  const bool grid = Profile.GridOfSlots;
  // The grid comes from the profile, not from the caller's screen, so switching it places
  // everything anew even on the same screen.
  if (screen.Size == screen_.Size && screen.Safe == screen_.Safe && grid == screen_.Grid) return;
  screen_ = screen;
  screen_.Grid = grid;
  // Runs after Grid is set, since the places are worked out from screen_. It also overwrites what
  // self-placing elements have registered.
  for (const HudElement& element : HudElements()) Register(element.Name, element.Place(screen_));
}

void HudLayout::Register(std::string_view element, Rect at) {
  const auto found = places_.find(element);
  if (found != places_.end())
    found->second = at;
  else
    places_.emplace(element, at);
}

Rect HudLayout::DefaultRect(std::string_view element) const {
  const auto found = places_.find(element);
  return found == places_.end() ? Rect{} : found->second;
}

Rect HudLayout::RectOf(std::string_view element) const {
  const Rect usual = DefaultRect(element);
  const ElementChange* change = FindChange(element);
  if (!change) return usual;
  // Offsets are shares of the reference height: 0.1 of 1000 moves by 100 pixels. The size changes
  // about the moved middle, and a turn isn't included.
  const Vec2 middle = usual.Center() + change->Offset * screen_.RefHeight();
  const Vec2 size = Vec2(usual.width, usual.height) * change->Scale;
  return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

Rect HudLayout::LayoutQuestTracker() const {
  Rect room = DefaultRect("quest");
  float end = screen_.Safe.Bottom();
  for (const auto& [name, at] : places_) {
    // Counts what starts below the quests and shares some of their width; the one pixel forgives
    // rounding. The nearest one sets the end, else the safe area does.
    const bool below = at.y >= room.Bottom() - 1 && at.x < room.Right() && room.x < at.Right();
    if (below && name != "notices") end = std::min(end, at.y);  // those are lines that come and go
  }
  room.height = end - room.y;
  return room;
}

const ElementChange* HudLayout::FindChange(std::string_view element) const {
  const auto found = Profile.Elements.find(element);
  return found == Profile.Elements.end() ? nullptr : &found->second;
}

bool HudLayout::IsHidden(std::string_view element) const {
  const ElementChange* change = FindChange(element);
  return change && change->Hidden && MayBeHidden(element);
}

// The move comes first and so lies outside the scale: the offset isn't enlarged, and the result
// agrees with RectOf. The members' order in the class decides this, not the order written here.
HudLayout::Scope::Scope(engine::Gui& gui, Vec2 middle, const ElementChange& change, float refHeight)
    : move_(gui.Move(change.Offset * refHeight)),
      scale_(gui.Scale(change.Scale, middle)),
      turn_(gui.Turn(change.Turn, middle)),
      opacity_(gui.Opacity(change.Opacity)) {}

HudLayout::Scope HudLayout::In(engine::Gui& gui, std::string_view element) const {
  const ElementChange* change = FindChange(element);
  return {gui, DefaultRect(element).Center(), change ? *change : ElementChange{},
          screen_.RefHeight()};
}

Rect HudLayout::IntoView(const engine::Gui& gui, Rect grown) const {
  const Rect at = gui.ToScreen(grown), &safe = screen_.Safe;
  const Vec2 end{at.Right(), at.Bottom()}, last{safe.Right(), safe.Bottom()};
  // Capped at the far corner, as clamp needs its least to be no greater than its last. What is too
  // large thus keeps its right or lower edge in view.
  const Vec2 least = glm::min(Vec2(safe.x + at.width, safe.y + at.height), last);
  // The difference of two undone points leaves only the way. An edge at 1150 on a screen ending at
  // 1000 goes back 150 pixels, or 75 units at a factor of 2.
  const Vec2 way = gui.Matrix().Undo(glm::clamp(end, least, last)) - gui.Matrix().Undo(end);
  return {grown.x + way.x, grown.y + way.y, grown.width, grown.height};
}

}  // namespace hud
