#include <cmath>

#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "realm/features.h"
#include "realm/realm.h"

// The people of the town stand at their doors and stalls, gates and boats where they lead from: the
// game's own tables say where.
namespace realm {
namespace {

constexpr float HighUp = 60;  // from where the ground is looked for

void Stand(Realm& realm, net::EntityKind kind, std::uint32_t refId, const net::Place& at,
           float heading) {
  net::SpawnRecord shown;
  shown.Kind = kind;
  shown.RefId = refId;
  shown.Position = realm.Ground.OnGround(at);
  shown.Angle = static_cast<std::uint16_t>(std::lround(heading * 65'536 / 360));
  shown.GateFlag = 1;
  const auto* row = GameTables::Get().Items().Find(refId);
  if (row && row->AsCreature() && row->AsCreature()->Instance) {
    constexpr std::uint8_t OpensAnew = 7;
    shown.GateType = OpensAnew;
    shown.GateInstanceRef = refId;
  }
  realm.Entities.Add(std::move(shown));
}

}  // namespace

void AddPeople(Realm& realm) {
  if (!realm.Settings.People) return;
  const gamedata::ReferenceData& data = GameTables::Get().Data();
  for (const gamedata::NpcPlace& place : data.QuestWalks->Npcs())
    if (const auto* row = data.ObjectByCodeName(place.Npc))
      Stand(realm, net::EntityKind::Npc, row->Id,
            {place.Region, place.X, realm.Settings.Land.empty() ? 0 : HighUp, place.Z},
            place.Heading);
  for (const gamedata::TeleportPlaceRow& place : data.TeleportPlaces->All())
    if (place.Object != 0)
      Stand(realm, net::EntityKind::Gate, place.Object,
            {place.Region, place.Position.x, place.Position.y, place.Position.z}, place.Heading);
}

}  // namespace realm
