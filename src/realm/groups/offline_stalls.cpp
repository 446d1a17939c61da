/*
 * Lets a stall trade on in the world after its keeper's player has gone. Start notes the keeper in
 * started_, and from then on the realm's question whether he stays behind is answered with yes.
 * The entry goes when his stall closes, whatever has closed it, and a keeper whom nobody plays is
 * then taken out of the world. A timer from Start ends it after a day at the latest.
 */
#include "realm/groups/offline_stalls.h"

#include "realm/groups/stalls.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "rules/market.h"
#include "rules/stalls.h"

namespace realm {
namespace {

// What the operator of this realm allows.
constexpr std::uint8_t FromLevel = 5;
constexpr std::size_t Most = 3;
constexpr std::chrono::hours Longest{24};

}  // namespace

OfflineStalls::OfflineStalls(Realm& realm) : realm_(realm) {
  realm.StaysBehind = [this](const PracticeCharacter& one) { return GoesOn(one); };
  realm.Keep(realm.Use<Stalls>().Closed.Subscribe([this](PracticeCharacter& one) { Forget(one); }));
}

net::OfflineStallAnswer::Outcome OfflineStalls::Start(PracticeCharacter& keeper) {
  using enum net::OfflineStallAnswer::Outcome;
  const net::StallInfo* stall = realm_.Use<Stalls>().Of(keeper);
  if (!stall || !stall->Operating) return NotOpen;
  if (stall->Slots.empty()) return NoGoods;
  if (keeper.State.Level < FromLevel) return Level;
  if (!rules::IsTown(realm_.Tables.Data(), keeper.Body->Walk.At(realm_.Now()).Region))
    return NotInTown;
  // Asking again neither takes a second place nor starts the day anew, and it still works when all
  // places are taken.
  if (GoesOn(keeper)) return Started;
  if (started_.size() >= Most) return ServerFull;
  // Each start has its own number: a stall begun as 4, closed, and begun again as 5 isn't ended by
  // the timer of 4.
  const int time = started_[keeper.Number] = ++last_;
  realm_.Clock.After(Longest, [this, number = keeper.Number, time] {
    const auto found = started_.find(number);
    if (found != started_.end() && found->second == time) End(*realm_.Characters.Find(number));
  });
  return Started;
}

PracticeCharacter* OfflineStalls::KeeperOf(Account& account) const {
  for (PracticeCharacter& one : account.Characters)
    if (GoesOn(one) && !one.Player) return &one;
  return nullptr;
}

void OfflineStalls::End(PracticeCharacter& keeper) {
  realm_.Use<Stalls>().Close(keeper);
  TakeAway(keeper);
}

// Something else has closed it, maybe in the middle of what happens to him.
void OfflineStalls::Forget(PracticeCharacter& keeper) {
  if (started_.erase(keeper.Number) == 0 || keeper.Player) return;
  // By number, since he may no longer be found when this runs.
  realm_.Clock.After({}, [this, number = keeper.Number] {
    if (PracticeCharacter* one = realm_.Characters.Find(number)) TakeAway(*one);
  });
}

void OfflineStalls::TakeAway(PracticeCharacter& keeper) {
  // The delayed call from Forget may find him out of the world already, or played again; then he
  // is left as he is.
  if (!keeper.Body || keeper.Player) return;
  realm_.Use<Servants>().GoHome(keeper);
  realm_.TakeAway(keeper);
}

void AddOfflineStalls(Realm& realm) {
  auto& stalls = realm.Use<OfflineStalls>();
  realm.Keep(realm.Joined.Subscribe(
      [&realm](Client& client) { realm.Grant(client, rules::OfflineStalls, 1); }));
  realm.On<net::StartOfflineStall>([&stalls](Client& client, const net::StartOfflineStall&) {
    client.Send(net::OfflineStallAnswer{stalls.Start(*client.Character)});
  });
}

}  // namespace realm
