/*
 * Shows a client things on demand: a letter, worn-out equipment, a ping, a quest mark or a party.
 * Obey splits what he said into words, picks the order by the first and reads the others as
 * numbers. Most orders just send a message with made-up content, but "/wear" also changes the
 * items that the server keeps. Places are given as distances from the client, which Aside turns
 * into a position.
 */
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "net/guard/map_pings.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/letters.h"
#include "net/records/party.h"
#include "net/records/quests.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// What the client points at beside the game itself, for whoever wants to see it and says so:
// signs on the map, letters, things that wear out. Places lie to the east and north of him.
namespace sample {
namespace {

void WearOut(Client& client, std::uint32_t durability) {
  for (net::InventoryItem& item : client.Character->State.Inventory) {
    // Touches only equipment that is worn, which lies in the slots before the bag. The loop goes
    // by reference, so the character's own items change along with what the client is told.
    if (item.Slot >= net::FirstBagSlot || item.Class != net::ItemClass::Equipment) continue;
    item.Durability = durability;
    client.Send(net::ItemChanged{item});
  }
}

void Point(Client& client, float east, float north) {
  const net::Place place = client.Aside(east, north);
  const WorldPoint at = ToWorld(place);
  // A ping counts from the map's zero point in tenths of world units: 1,200 to the east of zero is
  // sent as 120. In a dungeon a default WorldPoint takes the place of that zero.
  const WorldPoint zero = place.InDungeon() ? WorldPoint() : ToWorld(PlaceOnMap(0, 0));
  net::PartyPinged ping;
  ping.Sender = "Tamsin";
  ping.X = (at.X - zero.X) / 10;
  ping.Y = (at.Z - zero.Z) / 10;
  client.Send(ping);
}

void MarkQuest(Client& client, float east, float north) {
  constexpr std::uint8_t Shows = 2;
  client.Send(net::QuestMarksReceived{
      {{.Key = 1, .Flags = Shows, .Position = net::PlaceF(client.Aside(east, north))}}});
}

// One made-up companion, who stays where he is.
void JoinParty(Client& client, float east, float north) {
  const net::OwnCharacterState& own = client.Character->State;
  net::PartyReceived party;
  party.InParty = true;
  party.LeaderId = party.OwnMemberId = own.UniqueId;
  party.MaxMembers = 8;
  // One number serves as member id and unique id. That is why the party's leader and own member,
  // set above to the player's unique id, match the first member added below.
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
  add(own.UniqueId, own.Name, client.Aside(0, 0));
  add(1, "Isolde", client.Aside(east, north));
  client.Send(party);
}

bool Obey(Client& client, std::string_view said) {
  const auto words = engine::Split(said, ' ');
  // Word 0 is the order itself. A number that is left out or can't be read counts as 0, so "/ping
  // 100" points 100 to the east and 0 to the north.
  const auto number = [&](std::size_t word) {
    const auto value = words.size() > word ? engine::ParseNumber(words[word]) : std::nullopt;
    return static_cast<float>(value.value_or(0));
  };
  // For "/wear" the number is clamped before the cast, because a negative float has no defined
  // value as an unsigned one: -3 gives 0, and 5,000 gives 1,000.
  const std::string_view order = words.front();
  if (order == "/letter")
    client.Send(net::LetterArrived{1, "Tamsin"});
  else if (order == "/wear")
    WearOut(client, static_cast<std::uint32_t>(std::clamp(number(1), 0.f, 1'000.f)));
  else if (order == "/ping")
    Point(client, number(1), number(2));
  else if (order == "/quest")
    MarkQuest(client, number(1), number(2));
  else if (order == "/mate")
    JoinParty(client, number(1), number(2));
  else
    return false;
  return true;
}

}  // namespace

void AddSigns(Realm& realm) {
  realm.OnOrder([](Client& client, std::string_view said) { return Obey(client, said); });
}

}  // namespace sample
