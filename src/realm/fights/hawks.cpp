/*
 * Each blow that lands may send the striker's hawk after the same victim. The hawk is found
 * through the buffs he wears, and a time kept with him holds it back between flights. Its attack
 * is told at once, while the damage waits on the clock for the flight and goes straight to Health.
 */
#include "gamedata/tables/skill_row.h"
#include "net/records/buffs.h"
#include "realm/features.h"
#include "realm/fights/blows.h"
#include "realm/life/health.h"
#include "realm/realm.h"

// Whoever has a hawk above him doesn't strike alone.
namespace realm {
namespace {

constexpr std::chrono::seconds Rests{7};

// Kept with the owner: before this time his strokes send no hawk.
struct Rested {
  Time From{};
};

struct Hawk {
  std::uint32_t Token = 0, Damage = 0;  // 0: he has none
};
// The first buff whose skill has a "hawk" parameter above 0 counts; buffs of unknown skills are
// passed over. The token names that buff to the clients.
Hawk HawkOf(const Realm& realm, const Entity& one) {
  for (const net::SpawnBuff& buff : one.Shown.Buffs) {
    const gamedata::SkillRow* skill = realm.Tables.Data().SkillById(buff.SkillId);
    const int damage = skill ? skill->Parameters.Value(gamedata::SkillTag("hawk")) : 0;
    if (damage > 0) return {buff.Token, static_cast<std::uint32_t>(damage)};
  }
  return {};
}

// It takes its time to get there, and so does the blow.
void Send(Realm& realm, Entity& owner, const Entity& target) {
  constexpr float Speed = 100;
  constexpr std::chrono::milliseconds Stoops{700};
  const Hawk hawk = HawkOf(realm, owner);
  if (hawk.Token == 0 || realm.Now() < owner.Kept.Of<Rested>().From) return;
  owner.Kept.Of<Rested>().From = realm.Now() + Rests;
  realm.Entities.Tell(owner, net::HawkAttack{hawk.Token, target.Id(), hawk.Damage});
  // Seconds of flight, measured once at the start: 50 units give 0.5, so the blow falls after 700
  // + 500 = 1200 ms, wherever the victim has gone by then.
  const float way =
      Distance(owner.Walk.PointAt(realm.Now()), target.Walk.PointAt(realm.Now())) / Speed;
  realm.Clock.After(Stoops + std::chrono::milliseconds(static_cast<int>(way * 1000)),
                    [&realm, id = target.Id(), by = owner.Id(), damage = hawk.Damage] {
                      // Only ids are kept over the flight, since either of them may be gone by
                      // now. A dead victim is spared; a missing owner is passed on as null.
                      Entity* one = realm.Entities.Find(id);
                      if (one && one->Alive())
                        realm.Use<Health>().Hurt(*one, damage, realm.Entities.Find(by));
                    });
}

}  // namespace

void AddHawks(Realm& realm) {
  realm.Keep(realm.Use<Blows>().Struck.Subscribe(
      [&realm](Entity* one, Entity* by) { Send(realm, *by, *one); }));
}

}  // namespace realm
