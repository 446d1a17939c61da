#include "features/heads/arrivals.h"

#include "combat/effects/skill_effect_player.h"
#include "net/records/entities.h"
#include "net/records/outward_changes.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"

namespace features {

void Arrivals::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
}

void Arrivals::OnSession(net::GameSession& session) {
  const auto show = [this](std::uint32_t id, std::string_view effect) {
    auto* player = registry_ ? registry_->FindService<combat::SkillEffectPlayer>() : nullptr;
    if (player) player->PlayNamedEffect(id, effect);
  };
  heard_.clear();
  heard_.push_back(session.On<net::EntitiesSpawned>([this, show](const auto& spawned) {
    for (const net::SpawnRecord& one : spawned.Entities) {
      if (one.Kind != net::EntityKind::Pet || one.PetMarker == 0) continue;
      show(one.UniqueId, "SYSTEM_PET_APPEAR");
      if (registry_ && registry_->IsOwn(one.OwnerId)) sounds_.PlayUiSound("SND_COS_SUMMON");
    }
  }));
  heard_.push_back(session.On<net::HeadMark>([show](const net::HeadMark& mark) {
    if (mark.On && mark.Kind == net::HeadMark::What::Captured)
      show(mark.UniqueId, "SYSTEM_MONSTER_CAPTURE");
  }));
}

}  // namespace features
