/*
 * Puts the townspeople and gates of the game's tables into the realm and turns a person towards
 * whoever selects him. Each entity keeps a Talk with the ids of the players who have selected him
 * and the angle he was placed with. Selecting somebody ends the talk with the one before and
 * begins a new one. When the last player has gone, a timer turns him back.
 */
#include <cmath>
#include <set>
#include <utility>

#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "net/records/selection.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"
#include "sample/server/world/movement.h"

// The people of the town stand at their doors and stalls, gates and boats where they lead from: the
// game's own tables say where. Whoever talks to somebody has his face.
namespace sample {
namespace {

constexpr std::chrono::seconds Lingers{3};  // before he turns to his work again

// A full circle is 65,536 steps: 90 degrees give 16,384, and -90 wraps to 49,152. 360 wraps to 0.
std::uint16_t AngleOf(float degrees) {
  return static_cast<std::uint16_t>(std::lround(degrees * 65'536 / 360));
}

struct Talk {
  std::set<std::uint32_t> With;  // players
  std::uint16_t Usually = 0;     // where he looks
};

class People {
 public:
  explicit People(Realm& realm) : realm_(realm) {
    if (!realm.Settings.People) return;
    const gamedata::ReferenceData& data = GameTables::Get().Data();
    // These places get no height from the table: where land is set the ground is looked for from
    // 60, else from 0.
    for (const gamedata::NpcPlace& place : data.QuestWalks->Npcs())
      if (const auto* row = data.ObjectByCodeName(place.Npc))
        Stand(net::EntityKind::Npc, row->Id,
              {place.Region, place.X, realm.Settings.Land.empty() ? 0 : HighUp, place.Z},
              place.Heading);
    for (const gamedata::TeleportPlaceRow& place : data.TeleportPlaces->All())
      if (place.Object != 0)
        Stand(net::EntityKind::Gate, place.Object,
              {place.Region, place.Position.x, place.Position.y, place.Position.z}, place.Heading);
  }

  void Begin(const Client& client, std::uint32_t npc) {
    Entity* one = realm_.Entities.Find(npc);
    if (!one || one->Kind() != net::EntityKind::Npc) return;
    Talk& talk = one->Kept.Of<Talk>();
    talk.With.insert(client.Body->Id());
    realm_.Use<Movement>().Turn(
        *one, AngleTo(one->Walk.PointAt(realm_.Now()), client.Body->Walk.PointAt(realm_.Now())));
  }

  void End(const Client& client, std::uint32_t npc) {
    Entity* one = realm_.Entities.Find(npc);
    // Erase gives 0 for a player who wasn't talking to him, so a second end starts no timer.
    if (!one || one->Kept.Of<Talk>().With.erase(client.Body->Id()) == 0) return;
    // The timer keeps the id and looks the entity up again, since he may be gone after three
    // seconds. If somebody talks to him by then, With isn't empty and he keeps his angle.
    realm_.Clock.After(Lingers, [this, npc] {
      Entity* now = realm_.Entities.Find(npc);
      const Talk* talk = now ? &now->Kept.Of<Talk>() : nullptr;
      if (talk && talk->With.empty() && now->Angle() != talk->Usually)
        realm_.Use<Movement>().Turn(*now, talk->Usually);
    });
  }

 private:
  static constexpr float HighUp = 60;  // from where the ground is looked for

  void Stand(net::EntityKind kind, std::uint32_t refId, const net::Place& at, float heading) {
    net::SpawnRecord shown;
    shown.Kind = kind;
    shown.RefId = refId;
    shown.Position = realm_.Ground.OnGround(at);
    shown.Angle = AngleOf(heading);
    shown.GateFlag = 1;
    Entity& one = realm_.Entities.Add(std::move(shown));
    one.Kept.Of<Talk>().Usually = one.Angle();
  }

  Realm& realm_;
};

}  // namespace

void AddPeople(Realm& realm) {
  auto& people = realm.Use<People>();
  // Ending comes first, so that selecting the same person again leaves the player in With.
  realm.Keep(realm.Selected.Subscribe([&people](Client& client, std::uint32_t before) {
    people.End(client, before);
    people.Begin(client, client.Selected);
  }));
  // The selection is set to 0 while it is handed over, so it can't be ended twice.
  realm.Keep(realm.Left.Subscribe(
      [&people](Client& client) { people.End(client, std::exchange(client.Selected, 0)); }));
  realm.On<net::EndTalk>([&people](Client& client, const net::EndTalk& wish) {
    people.End(client, wish.NpcId);
    client.Send(net::NpcTalkEnded{});
  });
}

}  // namespace sample
