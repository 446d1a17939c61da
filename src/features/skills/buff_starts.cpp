/*
 * Plays the starting look of a buff when the session announces one, but stays silent for the own
 * character during the first 5 seconds after OnWorld. Nothing plays before OnRegistry has supplied
 * the entities.
 */
#include "features/skills/buff_starts.h"

#include "combat/effects/skill_effect_player.h"
#include "engine/core/clock.h"
#include "net/records/buffs.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

void BuffStarts::OnRegistry(world::EntityManager& registry) {
  registry_ = &registry;
}

void BuffStarts::OnWorld(const world::Surroundings&) {
  constexpr double Quiet = 5;
  quietUntil_ = time_.Time() + Quiet;
}

void BuffStarts::OnSession(net::GameSession& session) {
  heard_ = session.On<net::BuffBegan>([this](const net::BuffBegan& buff) {
    if (!registry_) return;
    // In game time, entering at 100 sets the limit to 105: an own buff at 104.9 is silent, one at
    // 105 plays.
    if (registry_->IsOwn(buff.TargetId) && time_.Time() < quietUntil_) return;
    auto* effects = registry_->FindService<combat::SkillEffectPlayer>();
    const gamedata::SkillRow* skill = effects ? effects->Shows.Skill(buff.SkillId) : nullptr;
    if (skill) effects->PlayLookStep(buff.TargetId, *skill, buff.Flag == 1, true);
  });
}

}  // namespace features
