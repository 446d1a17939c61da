/*
 * Gives players spoken orders that make their own client show a letter, worn things, a ping, a
 * quest mark or a party. Places are reckoned from where the player stands at that moment. Most
 * orders only send messages, but "wear" changes the durability in the character's inventory and
 * "mate" replaces the party in his state.
 */
#include <algorithm>

#include "net/guard/map_pings.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/letters.h"
#include "net/records/party.h"
#include "net/records/quests.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/town/quests.h"

// What the client points at beside the game itself, for whoever wants to see it and says so:
// signs on the map, letters, things that wear out. Places lie to the east and north of him.
namespace realm {
namespace {

void WearOut(const Realm& realm, Client& client, std::uint32_t durability) {
  for (net::InventoryItem& item : client.Character->State.Inventory) {
    // Slots from FirstBagSlot on are the bag; only equipment in the slots before it is touched.
    if (item.Slot >= net::FirstBagSlot || item.Class != net::ItemClass::Equipment) continue;
    item.Durability = durability;
    client.Send(net::ItemChanged{item});
  }
  // Reckoned once, after the loop, when every worn piece has its new durability.
  client.Send(StatsOf(*client.Character, realm.Tables));
}

void Point(Client& client, const net::Place& place) {
  const WorldPoint at = ToWorld(place);
  // Pings are measured from the map's zero point, but in dungeons from the zero of the world's own
  // coordinates.
  const WorldPoint zero = place.InDungeon() ? WorldPoint() : ToWorld(PlaceOnMap(0, 0));
  net::PartyPinged ping;
  ping.Sender = "Tamsin";
  // World units become tenths: a place 500 beyond the zero gives 50. The map's Y is the world's Z.
  ping.X = (at.X - zero.X) / 10;
  ping.Y = (at.Z - zero.Z) / 10;
  client.Send(ping);
}

// One made-up companion, who stays where he is.
void JoinParty(Client& client, const net::Place& mate) {
  const net::OwnCharacterState& own = client.Character->State;
  net::PartyReceived party;
  party.InParty = true;
  // The player leads the party himself, and his UniqueId serves as his member id too.
  party.LeaderId = party.OwnMemberId = own.UniqueId;
  party.MaxMembers = 8;
  // Both members get the player's RefId and level; only id, name and place differ.
  const auto add = [&](std::uint32_t id, const std::string& name, const net::Place& at) {
    party.Members.push_back({.MemberId = id,
                             .UniqueId = id,
                             .RefId = own.RefObjId,
                             .Name = name,
                             .GuildName = {},
                             .Level = own.Level,
                             .Hp = 10,
                             .Mp = 7,
                             .Position = net::PlaceF(at)});
  };
  add(own.UniqueId, own.Name, own.Position);
  add(1, "Isolde", mate);
  *client.Character->State.Party = party;
  client.Send(party);
}

}  // namespace

void AddSigns(Realm& realm) {
  // Takes the place from the walk as it is now, so it is right for somebody on the move too.
  // Handlers keep copies of this lambda, which itself refers to the realm.
  const auto aside = [&realm](const Client& client, const Order& order) {
    return Aside(client.Body->Walk.At(realm.Now()), order.Measure(0), order.Measure(1));
  };
  realm.OnOrder("letter", [](Client& client, const Order&) {
    client.Send(net::LetterArrived{1, "Tamsin"});
  });
  realm.OnOrder("wear", [&realm](Client& client, const Order& order) {
    // More than 1'000 counts as 1'000.
    WearOut(realm, client, std::min(order.Number(0), 1'000u));
  });
  realm.OnOrder(
      "ping", [aside](Client& client, const Order& order) { Point(client, aside(client, order)); });
  realm.OnOrder("quest", [&realm, aside](Client& client, const Order& order) {
    constexpr std::uint8_t Shows = 2;
    realm.Use<Quests>().Point(
        client, {{.Key = 1, .Flags = Shows, .Position = net::PlaceF(aside(client, order))}});
  });
  realm.OnOrder("mate", [aside](Client& client, const Order& order) {
    JoinParty(client, aside(client, order));
  });
}

}  // namespace realm
