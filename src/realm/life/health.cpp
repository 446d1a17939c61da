#include "realm/life/health.h"

#include <algorithm>

#include "net/records/entities.h"
#include "net/records/movement.h"
#include "realm/fights/last_fight.h"
#include "realm/realm.h"

namespace realm {
namespace {

constexpr std::uint8_t Alive = 1, Dead = 2;

}  // namespace

void Health::Hurt(Entity& one, std::uint32_t hp, Entity* by) {
  if (!one.Alive()) return;
  one.Kept.Of<LastPain>().Until = realm_.Now() + LastPain::Pause;
  if (hp >= one.Hp()) return Kill(one, by);
  one.SetHp(one.Hp() - hp);
  Tell(one);
}

void Health::Heal(Entity& one, std::uint32_t hp, std::uint32_t mp) {
  if (!one.Alive()) return;
  one.SetHp(std::min(one.MaxHp(), one.Hp() + hp));
  if (net::OwnCharacterState* own = one.Own()) own->Mp = std::min(own->MaxMp, own->Mp + mp);
  Tell(one);
}

void Health::TireOut(Entity& one, std::uint32_t mp) {
  net::OwnCharacterState* own = one.Own();
  if (!own || mp == 0) return;
  own->Mp -= std::min(own->Mp, mp);
  Tell(one);
}

void Health::Kill(Entity& one, Entity* by) {
  if (!one.Alive()) return;
  one.SetHp(0);
  one.SetLife(Dead);
  if (net::OwnCharacterState* own = one.Own()) own->MotionState = 0;  // he doesn't sit any more
  const bool walked = one.Walk.Walks(realm_.Now()) && one.Shown.RideId == 0;
  one.Walk.StopAt(one.Walk.At(realm_.Now()));
  Tell(one);
  ShowLife(one);
  // Nobody else knows where on his way he has fallen, nor that he had come to its end: whoever
  // looked away hears of both at once.
  if (one.Shown.RideId == 0)
    realm_.Entities.Tell(one, net::EntityStopped{{one.Id(), one.Walk.Goal(), one.Angle()}},
                         walked ? nullptr : one.Player);
  Died.Raise(&one, realm_.Entities.DoerOf(by));
}

void Health::Raise(Entity& one, int percent) {
  const auto part = [percent](std::uint32_t whole) {
    return std::max(1u, whole * static_cast<std::uint32_t>(percent) / 100);
  };
  one.SetHp(part(one.MaxHp()));
  one.SetLife(Alive);
  if (net::OwnCharacterState* own = one.Own()) own->Mp = part(own->MaxMp);
  Tell(one);
  ShowLife(one);
}

void Health::Tell(const Entity& one) const {
  net::EntityStatus status;
  status.UniqueId = one.Id();
  status.Flags = 1;
  status.Hp = one.Hp();
  if (const net::OwnCharacterState* own = one.Own()) {
    status.Flags |= 2;
    status.Mp = own->Mp;
  }
  realm_.Entities.Tell(one, status);
  Felt.Raise(&one);
}

void Health::ShowLife(const Entity& one) const {
  realm_.Entities.Tell(one, net::EntityStateChanged{one.Id(), net::EntityStateChanged::Change::Life,
                                                    one.Alive() ? Alive : Dead});
}

// "!hurt 500" takes so much health and mana, but not the last of it; "!strike 500" does it to whom
// one faces, to the end. "!die" and "!rise".
void AddHealth(Realm& realm) {
  auto& health = realm.Use<Health>();
  realm.OnDeed("hurt", [&health](Entity& one, const Order& order) {
    const std::uint32_t hp = one.Hp();
    health.TireOut(one, order.Number(0));
    if (hp > 1) health.Hurt(one, std::min(order.Number(0), hp - 1));
  });
  // "!strike 90 nobody": as if nobody had done it.
  realm.OnOrder("strike", [&realm, &health](Client& client, const Order& order) {
    Entity* target = realm.Entities.Find(client.Selected);
    if (target && target->MaxHp() > 0)
      health.Hurt(*target, order.Number(0), order.Words.size() > 1 ? nullptr : client.Body);
  });
  realm.OnDeed("die", [&health](Entity& one, const Order&) { health.Kill(one); });
  realm.OnDeed("rise", [&health](Entity& one, const Order&) { health.Raise(one); });
}

}  // namespace realm
