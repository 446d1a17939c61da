#pragma once

#include <cstdint>

namespace hud {
class HudKit;
}
namespace world {
class EntityManager;
}

namespace features {

// Whether somebody else has caught that creature, so that nobody may strike it; the player is told.
bool HandleCapturedMonsterRefusal(const hud::HudKit& kit, const world::EntityManager& registry,
                                  std::uint32_t id);

}  // namespace features
