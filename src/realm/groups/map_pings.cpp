/*
 * Passes on a place that a player points at on the map to the people of his guild or his party.
 * Two kinds of request come in, each with its own test of who belongs together; Relay puts that
 * test to the players in the realm and sends the news to those who pass. Nothing is kept between
 * two pings.
 */
#include "net/guard/map_pings.h"

#include "realm/groups/parties.h"
#include "realm/realm.h"

// People of a guild or a party point at places on the map.
namespace realm {
namespace {

// He is one of them.
template <class News, class Together>
void Relay(Realm& realm, const Client& client, const net::PingedPlace& place, Together together) {
  // Whoever points passes the test himself, so he gets his own ping back; without a guild or a
  // party nobody gets it.
  News news;
  news.Sender = client.Character->State.Name;
  news.X = place.X;
  news.Y = place.Y;
  for (const Entity* player : realm.Entities.Players())
    if (together(*client.Character, *player->Character)) player->Player->Send(news);
}

}  // namespace

void AddMapPings(Realm& realm) {
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    realm.Grant(client, net::GuildPings, 1);
    realm.Grant(client, net::PartyPings, 1);
  }));
  const auto inGuild = [&realm](const PracticeCharacter& one, const PracticeCharacter& other) {
    const Guild* guild = realm.Guilds.Of(one);
    return guild && guild == realm.Guilds.Of(other);
  };
  const auto inParty = [&realm](const PracticeCharacter& one, const PracticeCharacter& other) {
    return realm.Use<Parties>().AreTogether(one, other);
  };
  realm.On<net::PingGuild>([&realm, inGuild](Client& client, const net::PingGuild& wish) {
    Relay<net::GuildPinged>(realm, client, wish, inGuild);
  });
  realm.On<net::PingParty>([&realm, inParty](Client& client, const net::PingParty& wish) {
    Relay<net::PartyPinged>(realm, client, wish, inParty);
  });
}

}  // namespace realm
