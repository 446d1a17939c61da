/*
 * Tells whether somebody in town serves a client, and settles what he trades. IsServed looks first
 * at the favours kept with his character, then at whoever he has selected. Settle applies a
 * trade's moves and leaves the gold to Pay.
 */
#include "realm/town/counter.h"

#include <set>

#include "net/records/bag_rules.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/world/talks.h"

namespace realm {
namespace {

struct Favours {
  std::set<net::TalkOption> Anywhere;
};

}  // namespace

Entity* PartnerFor(Realm& realm, Client& client, std::uint32_t npc, net::TalkOption option) {
  auto& talks = realm.Use<Talks>();
  Entity* one = talks.PartnerOf(client, npc);
  return one && talks.IsOffered(*one, option) ? one : nullptr;
}

bool IsServed(Realm& realm, Client& client, net::TalkOption option) {
  return client.Character->Kept.Of<Favours>().Anywhere.contains(option) ||
         PartnerFor(realm, client, client.Selected, option);
}

void ServeAnywhere(Client& client, net::TalkOption option) {
  client.Character->Kept.Of<Favours>().Anywhere.insert(option);
}

// Doesn't look whether the purse can bear it; that is up to the caller. With 500 in it, -120
// leaves 380, and the sum is sent.
void Pay(Client& client, std::int64_t gold) {
  if (gold == 0) return;
  std::uint64_t& purse = client.Character->State.Gold;
  purse = static_cast<std::uint64_t>(static_cast<std::int64_t>(purse) + gold);
  client.Send(net::OwnValue{net::OwnValue::Which::Gold, static_cast<std::int64_t>(purse)});
}

void Settle(Client& client, const rules::Trade& trade) {
  for (const net::ItemMoveRecord& move : trade.Moves) {
    net::ApplyMove(client.Character->State, move);
    client.Send(net::ItemMoved{move});
  }
  // A refusal is sent through the moves too, but costs nothing.
  if (trade.Done()) Pay(client, trade.Gold);
}

}  // namespace realm
