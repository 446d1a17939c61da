/*
 * Turns down an attack on a pet that has a capture state and isn't the player's own servant, and
 * says so in the system log.
 */
#include "features/targets/captured_monsters.h"

#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "world/entities/entity_manager.h"

namespace features {

bool HandleCapturedMonsterRefusal(const hud::HudKit& kit, const world::EntityManager& registry,
                                  std::uint32_t id) {
  const world::EntityRecord* entity = registry.Entities.Find(id);
  // An id the registry doesn't know gives false as well, so the caller goes on as with any other
  // target.
  if (!entity || entity->Kind() != net::EntityKind::Pet || entity->Spawn.CaptureState == 0 ||
      registry.IsOwnServant(entity->Spawn))
    return false;
  const gamedata::GameDataContext& data = kit.Skin().Data();
  const gamedata::ObjectRow* row = data.Data().ObjectById(entity->Spawn.RefId);
  const std::string_view text = data.LookUpTextOr("UIIT_MSG_QUEST_ERR_CAPTUREMONSTER_ATTACK", "");
  // The fallback is empty, so a missing text adds no line for the player, while the game log below
  // is written either way.
  if (!text.empty()) kit.AddSystemLogLine(text, 0);
  engine::LogGame(fmt::format("CAPTUREDMONSTER attack on {} ({}) refused: {}", id,
                              row ? row->CodeName : "", text));
  return true;
}

}  // namespace features
