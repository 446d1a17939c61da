/*
 * Passes hawk attacks from the session to the hawks service, and turns a hawk's strike into a
 * skill impact for the action playback. Attacks that arrive before OnRegistry are dropped.
 */
#include "features/skills/hawk_blows.h"

#include "combat/actions/action_playback.h"
#include "combat/looks/hawks.h"
#include "net/records/buffs.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

void HawkBlows::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
  // The callback holds the registry by reference, so it must not run once that registry is gone.
  registry.FindService<combat::Hawks>()->Strikes =
      [&registry](std::uint32_t owner, std::uint32_t skill, const net::HitRecord& hit) {
        auto* playback = registry.FindService<combat::ActionPlayback>();
        if (!playback) return;
        net::SkillImpactRecord blow;
        blow.Kind = net::SkillImpactRecord::Way::Strikes;
        blow.BodyId = owner;
        blow.SkillId = skill;
        // Each strike becomes an impact of its own with a single hit.
        blow.Hits = {hit};
        playback->ApplyImpact(blow);
      };
}

void HawkBlows::OnSession(net::GameSession& session) {
  heard_ = session.On<net::HawkAttack>([this](const net::HawkAttack& attack) {
    if (registry_)
      registry_->FindService<combat::Hawks>()->SendBuffHawk(attack.Token, attack.TargetId,
                                                            attack.Damage);
  });
}

}  // namespace features
