#include <utility>

#include "gamedata/tables/object_row.h"
#include "net/records/merchants.h"
#include "net/records/server_questions.h"
#include "realm/realm.h"
#include "realm/town/passages.h"
#include "realm/world/movement.h"
#include "realm/world/talks.h"
#include "rules/things.h"

// Doors that open for some levels only. Behind them all lies the same hall.
namespace realm {
namespace {

constexpr net::Place Hall{32786, 0, 0, 0};

// Null: he doesn't stand at such a door.
const gamedata::CreatureDetails::InstanceNumbers* DoorOf(Realm& realm, Client& client,
                                                         std::uint32_t gate) {
  const Entity* door = realm.Use<Talks>().PartnerOf(client, gate);
  const auto* row = door ? realm.Tables.Items().Find(door->Shown.GateInstanceRef) : nullptr;
  const auto* creature = row ? row->AsCreature() : nullptr;
  return creature && creature->Instance ? &*creature->Instance : nullptr;
}

// Until when he may answer whether he goes in.
struct Asked {
  Time Until{};
};

}  // namespace

void AddInstanceGates(Realm& realm) {
  // "!instance": the server asks him whether he goes into the place of a quest.
  realm.OnOrder("instance", [&realm](Client& client, const Order&) {
    constexpr std::chrono::seconds Patience{10};
    client.Character->Kept.Of<Asked>().Until = realm.Now() + Patience;
    client.Send(net::InstanceQuestion{1});
  });
  realm.On<net::AnswerInstance>([&realm](Client& client, const net::AnswerInstance& answer) {
    const Time until = std::exchange(client.Character->Kept.Of<Asked>(), {}).Until;
    if (answer.Enters && realm.Now() <= until && client.Body->Alive())
      realm.Use<Movement>().Travel(client, Hall);
  });
  realm.Use<Passages>();
  realm.On<net::Teleport>([&realm](Client& client, const net::Teleport& wish) {
    if (wish.Leads == net::Teleport::Way::ToPlace)
      return realm.Use<Passages>().Take(client, wish.NpcId, wish.Destination);
    const auto* door = DoorOf(realm, client, wish.NpcId);
    const int level = client.Character->State.Level;
    const bool opens = door && level >= door->LevelFrom && level <= door->LevelTo;
    constexpr std::uint8_t Done = 1, Refused = 2;
    client.Send(net::GateAnswered{wish.NpcId, opens ? Done : Refused,
                                  opens ? std::uint16_t{0} : rules::ItemGone});
    if (opens) realm.Use<Movement>().Travel(client, Hall);
  });
}

}  // namespace realm
