/*
 * Plays an effect, and for the own pet a sound, when a pet is called to a master already in view,
 * and an effect when a beast is captured. Spawn and despawn messages keep cameAt_, the times at
 * which players appeared, and IsCalled uses it to tell a summoned pet from one that merely comes
 * into view. OnWorld supplies the entities; until then, and after OnLeaveWorld, nothing is played.
 */
#include "features/heads/arrivals.h"

#include "combat/effects/skill_effect_player.h"
#include "engine/core/clock.h"
#include "net/records/entities.h"
#include "net/records/outward_changes.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"

namespace features {

void Arrivals::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // Stamps oneself too, so that IsCalled finds a time for the own pet's master.
  cameAt_[around.Entities->OwnUniqueId] = time_.RealTime();
}

void Arrivals::OnLeaveWorld() {
  around_ = {};
  cameAt_.clear();
}

void Arrivals::OnSession(net::GameSession& session) {
  const auto show = [this](std::uint32_t id, std::string_view effect) {
    if (!around_.Entities) return;
    auto* player = around_.Entities->FindService<combat::SkillEffectPlayer>();
    if (player) player->PlayNamedEffect(id, effect);
  };
  heard_.clear();
  heard_.push_back(session.On<net::EntitiesSpawned>([this, show](const auto& spawned) {
    for (const net::SpawnRecord& one : spawned.Entities) {
      // Stamped before IsCalled looks, so a pet listed after its master in one message finds him 0
      // seconds old and stays quiet.
      if (one.Kind == net::EntityKind::Character) cameAt_[one.UniqueId] = time_.RealTime();
      if (!IsCalled(one)) continue;
      show(one.UniqueId, "SYSTEM_PET_APPEAR");
      if (around_.Entities->IsOwn(one.OwnerId)) sounds_.PlayUiSound("SND_COS_SUMMON");
    }
  }));
  heard_.push_back(session.On<net::EntitiesDespawned>([this](const auto& gone) {
    for (const std::uint32_t id : gone.UniqueIds) cameAt_.erase(id);
  }));
  heard_.push_back(session.On<net::HeadMark>([show](const net::HeadMark& mark) {
    if (mark.On && mark.Kind == net::HeadMark::What::Captured)
      show(mark.UniqueId, "SYSTEM_MONSTER_CAPTURE");
  }));
}

bool Arrivals::IsCalled(const net::SpawnRecord& pet) const {
  constexpr double Settled = 3;  // seconds
  constexpr float Beside = 100;
  if (pet.Kind != net::EntityKind::Pet || !around_.Entities) return false;
  const auto came = cameAt_.find(pet.OwnerId);
  const world::Figure* master = around_.Entities->FigureOf(pet.OwnerId);
  const auto at = around_.Entities->RegionToWorld(pet.Position);
  // More than 3 seconds: a master who came at 10.0 counts at 13.5 but not at 13.0. An unknown
  // master or position gives false.
  return came != cameAt_.end() && time_.RealTime() - came->second > Settled && master && at &&
         glm::distance(*at, master->Position) < Beside;
}

}  // namespace features
