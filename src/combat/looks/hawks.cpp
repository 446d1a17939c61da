/*
 * Gives a bird to each buff whose skill has a hawk row, and sends it out when a blow is reported
 * for that buff's token. LateShow keeps the list in step with the buffs: it clears the Wanted
 * marks, lets Look set or add them, moves the birds and removes what stayed unmarked. While
 * nothing is seen, blows land at once instead of flying.
 */
#include "combat/looks/hawks.h"

#include <algorithm>

#include "combat/effects/row_player.h"
#include "combat/looks/skill_traits.h"
#include "world/body/body_model.h"
#include "world/entities/entity_manager.h"

namespace combat {

using world::Figure;

void Hawks::SendBuffHawk(std::uint32_t token, std::uint32_t target, std::uint32_t damage) {
  const auto hawk = std::ranges::find(hawks_, token, &Hawk::Token);
  if (hawk == hawks_.end() || !hawk->Bird) return;
  net::HitRecord hit;
  hit.TargetId = target;
  hit.Flags = 1;
  hit.Damage = damage;
  if (!registry_.IsSeen()) return Strikes(hawk->OwnerId, hawk->SkillId, hit);
  // The callbacks hold ids and copies instead of pointers, because the target or the entry in
  // hawks_ may be gone before the bird arrives.
  hawk->Bird->SendHawkTo(
      [this, target]() -> const Figure* {
        const Figure* one = registry_.FigureOf(target);
        return one && one->Body && !one->Dead ? one : nullptr;
      },
      [this, owner = hawk->OwnerId, skill = hawk->SkillId, hit] { Strikes(owner, skill, hit); });
}

void Hawks::Look(const Figure& owner) {
  for (const net::SpawnBuff& buff : owner.Spawn.Buffs) {
    const SkillEffectSetRow* const row = traits_.Of(buff.SkillId).Hawk;
    if (!row) continue;
    const auto known = std::ranges::find(hawks_, buff.Token, &Hawk::Token);
    if (known != hawks_.end()) {
      known->Wanted = true;
      continue;
    }
    auto body = rows_.LoadModel(*row);
    // An entry is added even if the model can't be loaded. It has no bird, but it keeps the next
    // Look from loading again.
    hawks_.push_back({buff.Token, buff.SkillId, owner.UniqueId(),
                      body ? std::make_unique<HawkFollower>(std::move(body), owner) : nullptr});
  }
}

void Hawks::LateShow(double now, float seconds) {
  for (Hawk& hawk : hawks_) hawk.Wanted = false;
  registry_.Entities.Each([this](const world::EntityRecord& one) {
    if (one.Body) Look(one);
  });
  if (const Figure* own = registry_.OwnFigure(); own && own->Body) Look(*own);
  // Goes by index, so no iterator is held while LandBlow and Step run callbacks.
  for (std::size_t i = 0; i < hawks_.size(); ++i) {
    const Figure* owner = registry_.FigureOf(hawks_[i].OwnerId);
    HawkFollower* const bird = hawks_[i].Bird.get();
    if (!bird || !owner) continue;
    // The buff is over and the entry is removed below, so a blow on its way has to land now.
    if (!hawks_[i].Wanted && owner->Body) bird->LandBlow();
    bird->Step(*owner, now, seconds);
    // The bird fades in and out along with its owner.
    if (owner->Body) bird->Body().SetSight(world::BodyModel::Sight::Presence, owner->Body->Alpha());
  }
  // Without a body for a moment, he keeps it.
  std::erase_if(hawks_, [this](const Hawk& hawk) {
    const Figure* owner = registry_.FigureOf(hawk.OwnerId);
    // Look skips an owner without a body, so a missing mark says nothing about his buffs then.
    return !hawk.Wanted && (!owner || owner->Body);
  });
}

void Hawks::SightChanged(bool seen) {
  for (const Hawk& hawk : hawks_)
    if (!seen && hawk.Bird) hawk.Bird->LandBlow();
}

void Hawks::Forget(std::uint32_t uniqueId) {
  // Goes by owner alone: a blow on its way is dropped with the bird. A target that vanishes is
  // noticed by the bird's own lookup.
  std::erase_if(hawks_, [uniqueId](const Hawk& hawk) { return hawk.OwnerId == uniqueId; });
}

}  // namespace combat
