#include "features/targets/captured_monsters.h"

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "world/entities/entity_manager.h"

namespace features {

bool HandleCapturedMonsterRefusal(const hud::HudKit& kit, const world::EntityManager& registry,
                                  std::uint32_t id) {
  const world::EntityRecord* entity = registry.Entities.Find(id);
  if (!entity || entity->Kind() != net::EntityKind::Pet || entity->Spawn.CaptureState == 0 ||
      registry.IsOwnServant(entity->Spawn))
    return false;
  const std::string_view text =
      kit.Skin().Data().LookUpTextOr("UIIT_MSG_QUEST_ERR_CAPTUREMONSTER_ATTACK", "");
  if (!text.empty()) kit.AddSystemLogLine(text, 0);
  return true;
}

}  // namespace features
