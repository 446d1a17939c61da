/*
 * Runs the gauge and the rage it pays for. A player's kills raise the gauge; a Berserk message
 * spends a full one, shows the rage and starts a clock that ends it. The rage shows in ShowLevel,
 * while a number kept with the character tells one rage from the next.
 */
#include "rules/berserk.h"

#include <algorithm>

#include "net/guard/guard_values.h"
#include "net/records/actions.h"
#include "net/records/entities.h"
#include "net/records/world.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "rules/revival.h"

// Foes who fall fill a gauge; whoever has a full one goes berserk, for a while.
namespace realm {
namespace {

// Stores and sends the same capped value, so an order beyond FullGauge just fills it.
void Fill(Client& client, std::uint8_t gauge) {
  client.Character->State.BerserkGauge = std::min(gauge, rules::FullGauge);
  client.Send(
      net::OwnValue{net::OwnValue::Which::BerserkGauge, client.Character->State.BerserkGauge});
}

// The end of one rage is not that of the next.
struct Rage {
  int Number = 0;
};

void Show(Realm& realm, Entity& one, bool rages) {
  one.Shown.ShowLevel = rages;
  realm.Entities.Tell(
      one, net::EntityStateChanged{one.Id(), net::EntityStateChanged::Change::Visibility, rages});
}

}  // namespace

void AddBerserk(Realm& realm) {
  // "!gauge 5"
  realm.OnOrder("gauge", [](Client& client, const Order& order) {
    Fill(client, order.Number<std::uint8_t>(0));
  });
  realm.Keep(realm.Use<Health>().Died.Subscribe([](Entity* one, Entity* by) {
    if (!by || !by->Player || one->Kind() != net::EntityKind::Monster) return;
    Client& client = *by->Player;
    const std::uint8_t gauge = client.Character->State.BerserkGauge;
    // A full gauge gives neither orbs nor message; below it, adding one cannot overflow.
    if (gauge >= rules::FullGauge) return;
    client.Send(net::BerserkOrbs{one->Id(), 1, 0});
    Fill(client, static_cast<std::uint8_t>(gauge + 1));
  }));
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    // The level is added to the feature's number: level 2 sends BerserkSeconds + 2. The length is
    // the one the clock below uses.
    const std::uint32_t key = static_cast<std::uint32_t>(net::GuardFeature::BerserkSeconds) +
                              client.Character->State.BerserkLevel;
    realm.Grant(client, net::GuardFeature{key},
                static_cast<std::int32_t>(rules::BerserkLength.count()));
  }));
  realm.Keep(realm.Entered.Subscribe([&realm](Client& client) {
    // A rage that outlasts a change of place is told anew to those around him there.
    if (client.Body->Shown.ShowLevel == 1) Show(realm, *client.Body, true);
  }));
  realm.On<net::Berserk>([&realm](Client& client, const net::Berserk&) {
    const net::OwnCharacterState& own = client.Character->State;
    if (rules::IsDead(own) || own.BerserkGauge < rules::FullGauge) return;
    Fill(client, 0);
    Show(realm, *client.Body, true);
    // The first rage's clock holds 1; if a second has made it 2, that clock changes nothing.
    const int number = ++client.Character->Kept.Of<Rage>().Number;
    realm.Clock.After(rules::BerserkLength, [&realm, id = client.UniqueId(), number] {
      const auto rages = [number](PracticeCharacter& one) {
        return one.Kept.Of<Rage>().Number == number;
      };
      Entity* one = realm.Entities.Find(id);
      Client* between = one ? nullptr : realm.FindPlayer(id);  // two places
      if (one && one->Character && rages(*one->Character)) Show(realm, *one, false);
      // There is no entity to tell about, but the level must be cleared or Entered would show the
      // rage again.
      if (between && rages(*between->Character)) between->Shown.ShowLevel = 0;
    });
  });
}

}  // namespace realm
