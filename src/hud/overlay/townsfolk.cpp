/*
 * Builds a test of whether a part of the screen overlaps the body or name plate of an NPC no
 * farther than 250 world units.
 */
#include "hud/overlay/townsfolk.h"

#include <algorithm>

#include "hud/game_hud.h"
#include "hud/layout/rects.h"
#include "world/entities/figure.h"

namespace hud {

std::function<bool(const engine::Gui&, engine::Rect)> FindsTownsfolk(GameHud& hud) {
  return [&hud](const engine::Gui& gui, engine::Rect part) {
    constexpr float Near = 250, Slender = 0.3f;  // world units; of his height
    const auto isThere = [&](const HeadsOnScreen::Head* head) {
      if (head->Of->Kind() != net::EntityKind::Npc || head->Distance > Near) return false;
      // Screen y grows downwards: feet at 300 and head at 200 make 100, so at least 30 wide.
      const float tall = head->Feet.y - head->At.y;
      const float wide = std::max(Slender * tall, head->Plate.Room.width);
      return Overlap(part,
                     {head->At.x - wide / 2, head->At.y - head->Above, wide, tall + head->Above});
    };
    return part.width > 0 && std::ranges::any_of(hud.Heads.All(gui), isThere);
  };
}

}  // namespace hud
