#include "hud/layout/hud_layout.h"

#include "hud/layout/default_places.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

void HudLayout::SetScreen(const HudScreen& screen) {
  if (screen.Size == screen_.Size && screen.Safe == screen_.Safe && GridOfSlots == screen_.Grid)
    return;
  screen_ = screen;
  screen_.Grid = GridOfSlots;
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
  const Change* change = FindChange(element);
  if (!change) return usual;
  const Vec2 middle = usual.Center() + change->Offset * screen_.RefHeight();
  const Vec2 size = Vec2(usual.width, usual.height) * change->Scale;
  return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

void HudLayout::SetChange(std::string_view element, const Change& change) {
  changes_.insert_or_assign(std::string(element), change);
}

const HudLayout::Change* HudLayout::FindChange(std::string_view element) const {
  const auto found = changes_.find(element);
  return found == changes_.end() ? nullptr : &found->second;
}

bool HudLayout::IsHidden(std::string_view element) const {
  const Change* change = FindChange(element);
  return change && change->Hidden;
}

HudLayout::Scope::Scope(engine::Gui& gui, Vec2 middle, const Change& change, float refHeight)
    : move_(gui.Move(change.Offset * refHeight)),
      scale_(gui.Scale(change.Scale, middle)),
      turn_(gui.Turn(change.Turn, middle)),
      opacity_(gui.Opacity(change.Opacity)) {}

HudLayout::Scope HudLayout::In(engine::Gui& gui, std::string_view element) const {
  const Change* change = FindChange(element);
  return {gui, DefaultRect(element).Center(), change ? *change : Change{}, screen_.RefHeight()};
}

}  // namespace hud
