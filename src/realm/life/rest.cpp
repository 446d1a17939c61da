/*
 * Every two seconds Breathe goes over the players and gives them back a share of health and mana
 * through Health, which also tells others.
 */
#include <algorithm>

#include "realm/features.h"
#include "realm/fights/last_fight.h"
#include "realm/life/health.h"
#include "realm/life/states.h"
#include "realm/realm.h"
#include "realm/world/movement.h"

// Out of a fight health and mana come back by themselves, and faster for whoever sits.
namespace realm {
namespace {

constexpr std::chrono::seconds BetweenBreaths{2};
constexpr std::uint32_t Standing = 1, Sitting = 3;  // % each time

void Breathe(Realm& realm, Entity& one) {
  const net::OwnCharacterState& own = *one.Own();
  // Any of these holds him back: death, a fight or pain not yet over, an aching state, or nothing
  // to fill.
  if (!one.Alive() || realm.Now() < one.Kept.Of<LastFight>().Until ||
      realm.Now() < one.Kept.Of<LastPain>().Until || States::Aches(one) ||
      (own.Hp >= own.MaxHp && own.Mp >= own.MaxMp))
    return;
  const std::uint32_t percent = own.MotionState == Movement::Seated ? Sitting : Standing;
  // At least 1, as 3% of 20 would round down to 0.
  const auto part = [percent](std::uint32_t whole) { return std::max(1u, whole * percent / 100); };
  realm.Use<Health>().Heal(one, part(own.MaxHp), part(own.MaxMp));
}

}  // namespace

void AddRest(Realm& realm) {
  realm.Clock.Every(BetweenBreaths, [&realm] {
    for (Entity* player : realm.Entities.Players()) Breathe(realm, *player);
    return true;
  });
}

}  // namespace realm
