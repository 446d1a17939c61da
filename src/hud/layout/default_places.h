#pragma once

#include <span>
#include <string_view>

#include "hud/layout/hud_screen.h"

namespace hud {

// One element of the HUD that the player can move, with its usual place in screen pixels. In the
// order in which the layout editor shows them.
struct HudElement {
  std::string_view Name;
  engine::Rect (*Place)(const HudScreen& screen);
  bool Round = false;  // a disc: its corners are free
};
std::span<const HudElement> HudElements();
// All but the main menu's button, through which everything else comes back.
constexpr bool MayBeHidden(std::string_view element) {
  return element != "burger";
}

// Edges that parts without an element of their own keep to.
float ChatLeftEdge(const HudScreen& screen);
float MinimapLeftEdge(const HudScreen& screen);
float LeftOfMinimapX(const HudScreen& screen);  // where the quest tracker begins
engine::Rect BagButtonRect(const HudScreen& screen);
engine::Rect SkillButtonRect(const HudScreen& screen);
engine::Rect BurgerButtonRect(const HudScreen& screen);

}  // namespace hud
