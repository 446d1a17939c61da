/*
 * Fills the realm with the people and gates that the game's tables list, and takes them away
 * again. Come and OpenGates walk through the tables and call Stand for each usable row, which adds
 * the entity and notes its id under its kind. Whether a kind has an entry in there_ tells if it is
 * already present.
 */
#include "realm/world/people.h"

#include <cmath>

#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "realm/realm.h"

namespace realm {
namespace {

constexpr float HighUp = 60;  // from where the ground is looked for

}  // namespace

void People::Stand(net::EntityKind kind, std::uint32_t refId, const net::Place& at, float heading) {
  net::SpawnRecord shown;
  shown.Kind = kind;
  shown.RefId = refId;
  shown.Position = realm_.Ground.OnGround(at);
  // From degrees to 65,536 parts of a turn: 90 becomes 16,384, and 360 wraps to 0.
  shown.Angle = static_cast<std::uint16_t>(std::lround(heading * 65'536 / 360));
  shown.GateFlag = 1;
  const auto* row = realm_.Tables.Items().Find(refId);
  if (row && row->AsCreature() && row->AsCreature()->Instance) {
    constexpr std::uint8_t OpensAnew = 7;
    shown.GateType = OpensAnew;
    shown.GateInstanceRef = refId;
  }
  there_[kind].push_back(realm_.Entities.Add(std::move(shown)).Id());
}

void People::Leave(net::EntityKind kind) {
  for (const std::uint32_t id : there_[kind]) realm_.Entities.Remove(id);
  // The entry itself must go, not only its ids, or Come and OpenGates would take them for present.
  there_.erase(kind);
}

void People::Come() {
  if (there_.contains(net::EntityKind::Npc)) return;
  const gamedata::ReferenceData& data = realm_.Tables.Data();
  // Those whose name has no object row are left out. The search from high up needs the files:
  // without them OnGround returns the height as given, and they would hang in the air.
  for (const gamedata::NpcPlace& place : data.QuestWalks->Npcs())
    if (const auto* row = data.ObjectByCodeName(place.Npc))
      Stand(net::EntityKind::Npc, row->Id,
            {place.Region, place.X, realm_.Settings.Files ? HighUp : 0, place.Z}, place.Heading);
}

void People::OpenGates() {
  if (there_.contains(net::EntityKind::Gate)) return;
  for (const gamedata::TeleportPlaceRow& place : realm_.Tables.Data().TeleportPlaces->All())
    if (place.Object != 0)
      Stand(net::EntityKind::Gate, place.Object,
            {place.Region, place.Position.x, place.Position.y, place.Position.z}, place.Heading);
}

// "!people" and "!gates": they come, if they aren't there; with "off" behind it they go.
void AddPeople(Realm& realm) {
  auto& people = realm.Use<People>();
  if (realm.Settings.People) people.Come();
  // Asking for the people brings the gates too.
  if (realm.Settings.People || realm.Settings.Gates) people.OpenGates();
  realm.OnOrder("people", [&people](Client&, const Order& order) {
    order.Text == "off" ? people.Leave(net::EntityKind::Npc) : people.Come();
  });
  realm.OnOrder("gates", [&people](Client&, const Order& order) {
    order.Text == "off" ? people.Leave(net::EntityKind::Gate) : people.OpenGates();
  });
}

}  // namespace realm
