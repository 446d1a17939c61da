#include <algorithm>
#include <string>

#include "gamedata/tables/object_row.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "realm/fights/fights.h"
#include "realm/pets/riding.h"
#include "realm/realm.h"
#include "realm/world/movement.h"
#include "realm/world/stand_ins.h"

// What those whom nobody plays do when others go hunting with them.
namespace realm {
namespace {

void Fight(Realm& realm, Entity& one, std::string_view whom) {
  if (const PracticeCharacter* foe = realm.Characters.Find(whom)) {
    if (foe->Body) realm.Use<Fights>().Attack(one, *foe->Body);
    return;
  }
  const WorldPoint at = one.Walk.PointAt(realm.Now());
  const Entity* nearest = nullptr;
  for (const Entity* each : realm.Entities.Near(at, Entities::SeenWithin))
    if (each->Kind() == net::EntityKind::Monster && each->Alive() &&
        (!nearest || Distance(each->Walk.PointAt(realm.Now()), at) <
                         Distance(nearest->Walk.PointAt(realm.Now()), at)))
      nearest = each;
  if (nearest) realm.Use<Fights>().Attack(one, *nearest);
}

// Onto a horse that comes for it, or off and away with it.
void Saddle(Realm& realm, Entity& one) {
  auto& riding = realm.Use<Riding>();
  if (const std::uint32_t ride = riding.GetOff(one); ride != 0) return realm.Entities.Remove(ride);
  realm.Use<Movement>().Stop(one, one.Angle());
  constexpr std::uint32_t Horse = 2190;
  const gamedata::ObjectRow* row = realm.Tables.Data().ObjectById(Horse);
  if (!row) return;
  net::SpawnRecord horse;
  horse.Kind = net::EntityKind::Pet;
  horse.RefId = row->Id;
  horse.Position = one.Walk.At(realm.Now());
  horse.WalkSpeed = static_cast<float>(row->WalkSpeed);
  horse.RunSpeed = static_cast<float>(row->RunSpeed);
  horse.Hp = horse.MaxHp = 500;
  horse.HasOwner = true;
  horse.OwnerId = one.Id();
  horse.OwnerName = one.Own()->Name;
  riding.Seat(one, realm.Entities.Add(std::move(horse)).Id());
}

}  // namespace

void AddCompanions(Realm& realm) {
  const auto alone = [&realm](const char* name, void (*deed)(Realm&, Entity&)) {
    realm.OnDeed(name, [&realm, deed](Entity& one, const Order&) {
      if (one.Character && !one.Player) deed(realm, one);
    });
  };
  // "!as Isolde fight": the monster that is nearest to her; "fight Corvin": him.
  realm.OnDeed("fight", [&realm](Entity& one, const Order& order) {
    if (one.Character && !one.Player) Fight(realm, one, order.Text);
  });
  // "!as Isolde whisper Corvin Hello!"
  realm.OnDeed("whisper", [&realm](Entity& one, const Order& order) {
    const PracticeCharacter* to =
        order.Words.size() < 2 ? nullptr : realm.Characters.Find(order.Words[0]);
    if (!to || !one.Character) return;
    net::ChatLineReceived line;
    line.Kind = net::ChatKind::Whisper;
    line.Sender = one.Own()->Name;
    line.Text = order.Text.substr(order.Words[0].size() + 1);
    to->Send(line);
  });
  alone("saddle", Saddle);
  alone("vanish", [](Realm& all, Entity& one) { all.Use<StandIns>().Go(*one.Character); });
  // "!as Isolde travel 6600 1052": she is there at once, as by a ferry.
  realm.OnDeed("travel", [&realm](Entity& one, const Order& order) {
    const auto place = PlaceIn(order);
    if (place && !one.Player) realm.Use<Movement>().Put(one, *place);
  });
  // A game master hides himself, and is seen by whoever sees through that.
  alone("master", [](Realm& all, Entity& one) {
    constexpr std::uint8_t HidesHimself = 4;
    one.Shown.ShowLevel = HidesHimself;
    all.Entities.Tell(one,
                      net::EntityStateChanged{one.Id(), net::EntityStateChanged::Change::Visibility,
                                              HidesHimself});
  });
}

}  // namespace realm
