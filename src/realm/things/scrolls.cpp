/*
 * Lets scrolls take their reader home, back to an earlier or shared place, or call the fallen to
 * life. A journey starts in Read, which sets a timer; Arrive then takes the scroll and sends him
 * off, unless BreakOff came first. The Reading kept with his body connects the three: its number
 * tells a timer whether it still counts. AddScrolls registers a check and a deed for each kind of
 * scroll, and the deeds lean on what the checks have found. Calling to life needs no reading time.
 */
#include "realm/things/scrolls.h"

#include <algorithm>

#include "net/records/bag_rules.h"
#include "net/records/item_casts.h"
#include "net/records/revival.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/groups/shared_locations.h"
#include "realm/life/health.h"
#include "realm/life/revival.h"
#include "realm/realm.h"
#include "realm/things/possessions.h"
#include "realm/world/movement.h"
#include "realm/world/returns.h"
#include "rules/journeys.h"
#include "rules/laid_out.h"

namespace realm {
namespace {

constexpr int Scroll = 3, Home = 1, Back = 3, ToLife = 6;  // type numbers
constexpr std::uint16_t NotNow = rules::CannotLieThere;

// Last only grows, so an old timer can't be mistaken for a new one. The first reading has number
// 1; broken off, Number is 0; the next has 2, and the timer that still carries 1 does nothing.
struct Reading {
  int Number = 0;  // of the one that counts; 0: none
  int Last = 0;
};

// Oneself, or somebody who has fallen near by; null: nobody.
Entity* WhoIsCalled(Realm& realm, const Client& client, const net::UseItem& wish) {
  // Measured between where both are at this moment, walking included; exactly 400 is too far.
  constexpr float Near = 400;
  Entity* one = realm.Entities.Find(wish.TargetId);
  if (!one || !one->Character || one->Alive()) return nullptr;
  const Time now = realm.Now();
  return Distance(one->Walk.PointAt(now), client.Body->Walk.PointAt(now)) < Near ? one : nullptr;
}

}  // namespace

// Blows, giving up, death and walking all end in BreakOff, which does no harm to somebody who
// isn't reading.
Scrolls::Scrolls(Realm& realm) : realm_(realm) {
  auto& fights = realm.Use<Fights>();
  realm.Keep(realm.Use<Blows>().Struck.Subscribe([this](Entity* one, Entity*) { BreakOff(*one); }));
  realm.Keep(fights.GivenUp.Subscribe([this](Entity* one) { BreakOff(*one); }));
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) { BreakOff(*one); }));
  realm.Keep(
      realm.Use<Movement>().Walked.Subscribe([this](Client& client) { BreakOff(*client.Body); }));
}

void Scrolls::Read(Client& client, const gamedata::ObjectRow& scroll, const net::Place& to,
                   Arrived arrived) {
  Reading& reading = client.Body->Kept.Of<Reading>();
  reading.Number = ++reading.Last;
  // Whoever is still on his way is stopped first, since walking and reading exclude each other.
  if (client.Body->Walk.Walks(realm_.Now()))
    realm_.Use<Movement>().Stop(*client.Body, client.Body->Angle());
  // The timer keeps his id and not the client, who may have left by the time it runs out. The
  // destination is copied as well, so it is the one that held when he began.
  realm_.Clock.After(rules::ReadingTime(scroll),
                     [this, id = client.UniqueId(), scroll = scroll.Id, number = reading.Number, to,
                      arrived = std::move(arrived)] {
                       Client* one = realm_.Entities.FindPlayer(id);
                       if (one && one->Body->Kept.Of<Reading>().Number == number)
                         Arrive(*one, scroll, to, arrived);
                     });
}

bool Scrolls::Reads(Entity& one) {
  return one.Kept.Of<Reading>().Number != 0;
}

void Scrolls::BreakOff(Entity& one) {
  realm_.Use<ItemUses>().BreakOff(one);
  // Setting the number to 0 is what makes the timer void. The exchange also sees to it that he is
  // told once, though a deadly blow may come here twice.
  if (one.Player && std::exchange(one.Kept.Of<Reading>().Number, 0) != 0)
    one.Player->Send(net::TeleportCancelled{});
}

void Scrolls::Arrive(Client& client, std::uint32_t scroll, const net::Place& to,
                     const Arrived& arrived) {
  const auto& bag = client.Character->State.Inventory;
  // Looked for anew by its kind, as it may have changed its slot during the reading. Worn places
  // don't count, nor does what he has laid out.
  const auto item = std::ranges::find_if(bag, [&](const net::InventoryItem& one) {
    return one.RefId == scroll && one.Slot >= net::FirstBagSlot &&
           !rules::IsLaidOut(client.Character->State, one.Slot);
  });
  if (item == bag.end()) return BreakOff(*client.Body);  // he has given it away meanwhile
  client.Body->Kept.Of<Reading>().Number = 0;
  // Fetched before the scroll is taken, because the item may be gone from the bag afterwards.
  const gamedata::ObjectRow& row = *realm_.RowOf(*item);
  realm_.Use<Possessions>().Take(client, item->Slot, 1);
  // Must come before Travel: it notes the spot he leaves, for a later scroll that leads back.
  if (rules::LeadsHome(row))
    client.Character->Kept.Of<Returns>().LastReturn = client.Body->Walk.At(realm_.Now());
  if (arrived) arrived(client);
  realm_.Use<Movement>().Travel(client, to);
}

void AddScrolls(Realm& realm) {
  auto& scrolls = realm.Use<Scrolls>();
  auto& uses = realm.Use<ItemUses>();
  const auto placesOf = [](Client& client) -> Returns& {
    return client.Character->Kept.Of<Returns>();
  };
  constexpr std::uint8_t ToShared = net::UseItem::ToShared;
  const auto wayBack = [&realm, placesOf](Client& client, const UsedItem& used) {
    if (used.Wish.ReturnTo == ToShared)
      return realm.Use<SharedLocations>().PlaceOf(*client.Character, used.Wish.Point);
    return rules::WayBack(used.Wish, placesOf(client), realm.Tables.Data());
  };
  // A check answers 0 when the scroll may be used, and otherwise the code of the refusal.
  uses.Before({Scroll, Home}, [](Client& client, const UsedItem&) {
    return Scrolls::Reads(*client.Body) ? NotNow : std::uint16_t{0};
  });
  uses.On({Scroll, Home}, [&scrolls, placesOf](Client& client, const UsedItem& used) {
    scrolls.Read(client, used.Row, *placesOf(client).Home);
  });
  uses.Before({Scroll, Back}, [wayBack](Client& client, const UsedItem& used) {
    if (Scrolls::Reads(*client.Body)) return NotNow;
    return wayBack(client, used) ? std::uint16_t{0} : rules::NowhereToGo;
  });
  uses.On({Scroll, Back}, [&realm, &scrolls, wayBack](Client& client, const UsedItem& used) {
    Scrolls::Arrived arrived;
    // Told to the shared locations only on arrival, so a reading that is broken off uses none of
    // them up.
    if (used.Wish.ReturnTo == ToShared)
      arrived = [&realm, offer = used.Wish.Point](const Client& one) {
        realm.Use<SharedLocations>().Use(*one.Character, offer);
      };
    // The way is dereferenced without a question, which relies on the check above having found
    // one.
    scrolls.Read(client, used.Row, *wayBack(client, used), std::move(arrived));
  });
  uses.Before({Scroll, ToLife}, [&realm](Client& client, const UsedItem& used) {
    return WhoIsCalled(realm, client, used.Wish) ? std::uint16_t{0} : rules::NobodyFallen;
  });
  uses.On({Scroll, ToLife}, [&realm](Client& client, const UsedItem& used) {
    constexpr std::uint8_t ByScroll = net::ResurrectionOffered::ByScroll;
    Entity* one = WhoIsCalled(realm, client, used.Wish);
    auto& revival = realm.Use<Revival>();
    // Who calls himself rises at once; anybody else is only made an offer.
    if (one == client.Body) return revival.Rise(client, rules::RisingByHelp(ByScroll));
    revival.Offer(client.UniqueId(), *one, ByScroll);
  });
}

}  // namespace realm
