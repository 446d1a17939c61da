/*
 * Keeps the list of servants that each character has out, from the call until they are put away or
 * dismissed. Call and Bring fill a record and show it through Appear; PutAway stores the record
 * under the number of its scroll and then goes through Vanish, while Dismiss goes there without
 * storing. Settle brings health and hunger up to date from the body and the clock. The list
 * belongs to the character and not to the body, so StayBehind can remove the bodies when he leaves
 * a place and ComeAlong can make new ones from the same records.
 */
#include "realm/pets/servants.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "net/guard/guard_values.h"
#include "net/records/item_use.h"
#include "realm/pets/riding.h"
#include "realm/realm.h"
#include "realm/things/drops.h"
#include "realm/things/ledger.h"
#include "realm/world/movement.h"

namespace realm {
namespace {

using rules::PetKind;

constexpr std::uint8_t Summoned = 1, Away = 2, Dead = 3;  // states of scrolls
constexpr std::uint8_t HareBag = 28, CartBag = 60;        // slots

// A size of 0 also means that NewPet gives it no inventory.
std::uint8_t BagSizeOf(PetKind kind) {
  return kind == PetKind::Gatherer    ? HareBag
         : kind == PetKind::Transport ? CartBag
                                      : std::uint8_t{0};
}

net::PetRecord NewPet(const gamedata::ObjectRow& row, PetKind kind) {
  net::PetRecord pet;
  pet.RefId = row.Id;
  pet.Level = 1;
  pet.Hp = pet.MaxHp = rules::GreatestHealth(row, 1);
  // Less means hungrier, as the test against HungryBelow in Call shows, so a fighter starts full.
  // For the other kinds Settle leaves hunger alone.
  pet.Hunger = kind == PetKind::Fighter ? rules::FullHunger : std::uint16_t{0};
  pet.SecondKind = rules::IsHired(kind) ? 1 : 0;
  pet.BagSize = BagSizeOf(kind);
  pet.HasInventory = pet.BagSize > 0;
  if (kind == PetKind::Fighter) pet.Options = net::PetRecord::Aggressive;
  if (kind == PetKind::Gatherer) pet.Options = net::PetRecord::PicksUp;
  return pet;
}

}  // namespace

Servants::Servants(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Entered.Subscribe([this](Client& client) { ComeAlong(client); }));
  realm.Keep(realm.Left.Subscribe([this](Client& client) { StayBehind(client); }));
  realm.Keep(realm.Quit.Subscribe([this](Client& client) {
    // Somebody whose body stays in the world after he has quit keeps his servants out.
    if (!client.Character->Body) GoHome(*client.Character);
  }));
}

std::list<Servant>& Servants::Of(PracticeCharacter& master) {
  return master.Kept.Of<std::list<Servant>>();
}

Servant* Servants::Find(Client& client, std::uint32_t id) {
  auto& all = Of(client);
  // The servants are in a std::list, so a pointer to one holds while others come and go, until
  // that one itself is removed.
  const auto found = std::ranges::find(all, id, &Servant::Id);
  return found == all.end() ? nullptr : &*found;
}

Servant* Servants::HiredBy(Client& client) {
  auto& all = Of(client);
  const auto found = std::ranges::find_if(
      all, [](const Servant& servant) { return rules::IsHired(servant.Kind); });
  return found == all.end() ? nullptr : &*found;
}

Entity* Servants::BodyOf(const Servant& servant) const {
  return realm_.Entities.Find(servant.Id());
}

Servant* Servants::ServantOf(const Entity& body, Client*& master) const {
  // The master is set even when the answer is null: he may be found and yet not have this body in
  // his list.
  master = body.Shown.HasOwner ? realm_.Entities.FindPlayer(body.Shown.OwnerId) : nullptr;
  return master ? Find(*master, body.Id()) : nullptr;
}

net::InventoryItem* Servants::ScrollOf(PracticeCharacter& master, const Servant& servant) {
  auto& items = master.State.Inventory;
  const auto found = std::ranges::find_if(items, [&servant](const net::InventoryItem& item) {
    // The link to the id is cleared by PutAway, so a scroll has to be looked up before that.
    return rules::IsOut(item) && item.LinkedPetId == servant.Id();
  });
  return found == items.end() ? nullptr : &*found;
}

Servant& Servants::Call(Client& client, const gamedata::ObjectRow& whom,
                        net::InventoryItem* scroll) {
  const PetKind kind = rules::PetKindOf(whom);
  Servant servant;
  servant.Row = &whom;
  servant.Kind = kind;
  if (scroll) {
    // What tells weapons apart isn't sent for these, and goes with them into every bag.
    if (scroll->Variance == 0) scroll->Variance = ++lastNumber_;
    servant.Number = scroll->Variance;
    // This leaves a blank record under the number for as long as the servant is out. A number that
    // was not yet stored gives a blank one too, and its RefId of 0 leads to NewPet below.
    servant.Pet = std::exchange(kept_[servant.Number], {});
  }
  if (servant.Pet.RefId == 0) servant.Pet = NewPet(whom, kind);
  // Hunger counts from now on, so the time that it was away costs nothing.
  Feed(servant, servant.Pet.Hunger);
  servant.ToldHunger = servant.Pet.Hunger;
  servant.Warned = servant.Pet.Hunger < rules::HungryBelow;
  // Each call gives a new id. The key of the bag, the link in the scroll and the entity all use
  // it, so it has to be set before them.
  servant.Pet.UniqueId = realm_.Entities.NewId();
  servant.Pet.TargetId = 0;
  // What it carries moves out of the record into the master's table of bags; PutAway moves it
  // back.
  if (servant.Pet.HasInventory)
    client.Character->State.Bags[{net::BagKind::Pet, servant.Id()}] = {
        std::exchange(servant.Pet.BagItems, {}), servant.Pet.BagSize, 0};
  if (scroll) {
    scroll->LinkedPetId = servant.Id();
    scroll->LinkedPetRef = whom.Id;
    servant.Pet.SummonSlot = scroll->Slot;
  }
  // It has to be in the list before it appears, because PlaceBeside works out its side from its
  // place there.
  Servant& called = Of(client).emplace_back(std::move(servant));
  Appear(client, called);
  TellScroll(client, called);
  return called;
}

// Unlike Call, this keeps the id it was given and does nothing when that one is out already.
// Number stays 0, so putting it away stores no record.
void Servants::Bring(Client& client, const net::PetSummoned& pet) {
  const gamedata::ObjectRow* row = realm_.Tables.Items().Find(pet.RefId);
  if (!row || !row->AsCreature() || Find(client, pet.UniqueId)) return;
  Servant servant;
  servant.Pet = pet;
  servant.Row = row;
  servant.Kind = rules::PetKindOf(*row);
  Feed(servant, pet.Hunger);
  servant.ToldHunger = pet.Hunger;
  servant.Warned = pet.Hunger < rules::HungryBelow;
  if (pet.HasInventory)
    client.Character->State.Bags[{net::BagKind::Pet, pet.UniqueId}] = {pet.BagItems, pet.BagSize,
                                                                       0};
  Appear(client, Of(client).emplace_back(std::move(servant)));
}

void Servants::Dismiss(Client& client, std::uint32_t id) {
  Servant* servant = Find(client, id);
  if (!servant) return;
  // The load is lost with the bag; LetGo spills it first for those who want it on the ground.
  client.Character->State.Bags.erase({net::BagKind::Pet, id});
  Vanish(*client.Character, *servant);
}

net::Place Servants::PlaceBeside(Client& client, const Servant& servant) const {
  constexpr float Nearest = 20, Next = 12, Ahead = 6;
  const Entity& legs = realm_.Use<Movement>().LegsOf(*client.Body);
  const Time now = realm_.Now();
  const WorldPoint at = legs.Walk.PointAt(now);
  // On the way somewhere, the direction of the goal counts and not the angle of the body.
  const std::uint16_t angle =
      legs.Walk.Walks(now) ? AngleTo(at, ToWorld(legs.Walk.Goal())) : legs.Angle();
  const float heading = static_cast<float>(angle) * 2 * std::numbers::pi_v<float> / 65'536;
  const auto& all = Of(client);
  const auto place = std::distance(all.begin(), std::ranges::find(all, servant.Id(), &Servant::Id));
  // Even places go to one side and odd ones to the other, each pair farther out: places 0, 1, 2
  // and 3 give 20, -20, 32 and -32. One that isn't in the list gets the place after the last.
  const float side =
      (place % 2 == 0 ? 1.f : -1.f) * (Nearest + Next * static_cast<float>(place / 2));
  // As far as the land has room for it: no wall between the two.
  const net::Place goal = Aside(ToPlace(at), std::cos(heading) * Ahead - std::sin(heading) * side,
                                std::sin(heading) * Ahead + std::cos(heading) * side);
  return ToPlace(realm_.Ground.WayTo(ToPlace(at), goal).back());
}

void Servants::Appear(Client& client, Servant& servant) {
  const net::PetRecord& pet = servant.Pet;
  const bool soldier = servant.Kind == PetKind::None;
  net::SpawnRecord shown;
  shown.Kind = soldier ? net::EntityKind::Monster : net::EntityKind::Pet;
  shown.RefId = pet.RefId;
  shown.UniqueId = pet.UniqueId;
  shown.Position = PlaceBeside(client, servant);
  shown.Angle = client.Body->Angle();
  shown.Name = pet.Name;
  shown.Level = pet.Level;
  shown.Hp = pet.Hp;
  shown.MaxHp = pet.MaxHp;
  // One without health is shown as well, lying dead: a fallen fighter still comes along with its
  // master.
  shown.LifeState = pet.Hp == 0 ? 2 : 1;
  shown.Running = true;
  shown.WalkSpeed = static_cast<float>(servant.Row->WalkSpeed);
  shown.RunSpeed = static_cast<float>(servant.Row->RunSpeed);
  shown.PetMarker = 1;
  shown.HasOwner = true;
  shown.OwnerId = client.UniqueId();
  shown.OwnerName = client.Character->State.Name;
  realm_.Entities.Add(std::move(shown));
  // A soldier is told by a message of its own, with the id of its row; Vanish sends the same
  // message with 0 to end it.
  if (soldier) return client.Send(net::GuildSoldier{servant.Id(), servant.Row->Id});
  net::PetSummoned told{pet};
  // The record of a called servant has no items while it is out, so a copy is filled from the
  // table of bags before it is sent.
  if (pet.HasInventory)
    told.BagItems = client.Character->State.Bags[{net::BagKind::Pet, servant.Id()}].Items;
  client.Send(told);
  if (rules::IsHired(servant.Kind))
    client.Send(net::PetHp{servant.Id(), pet.RefId, pet.Hp, pet.MaxHp});
}

void Servants::Settle(Servant& servant) const {
  // Without a body the health last known stays.
  if (const Entity* body = BodyOf(servant)) servant.Pet.Hp = body->Hp();
  if (servant.Kind != PetKind::Fighter) return;
  // Reckoned afresh from the last feeding and not from the last result, so settling twice doesn't
  // count the same time twice.
  servant.Pet.Hunger = rules::HungerAfter(
      servant.FedTo, *servant.Row,
      std::chrono::duration_cast<std::chrono::milliseconds>(realm_.Now() - servant.Fed));
}

void Servants::Feed(Servant& servant, std::uint16_t hunger) const {
  // Hunger must be changed through here. Pet.Hunger set alone would be overwritten by the next
  // Settle of a fighter, which starts from FedTo and Fed.
  servant.Pet.Hunger = servant.FedTo = hunger;
  servant.Fed = realm_.Now();
}

void Servants::TellHealth(Client& client, Servant& servant) {
  Settle(servant);
  // Remembers what the master is being told, so that a later change can be measured against it.
  servant.ToldHunger = servant.Pet.Hunger;
  const net::PetRecord& pet = servant.Pet;
  if (rules::IsHired(servant.Kind))
    return client.Send(net::PetHp{pet.UniqueId, pet.RefId, pet.Hp, pet.MaxHp});
  net::PetUpdated told;
  told.PetId = pet.UniqueId;
  told.Kind = net::PetUpdated::Change::Health;
  told.Hp = pet.Hp;
  told.MaxHp = pet.MaxHp;
  told.Hunger = pet.Hunger;
  client.Send(told);
}

void Servants::TellBag(Client& client, const Servant& servant) {
  const net::Bag& bag = client.Character->State.Bags[{net::BagKind::Pet, servant.Id()}];
  net::PetUpdated told;
  told.PetId = servant.Id();
  told.Kind = net::PetUpdated::Change::Bag;
  told.BagSize = bag.Size;
  told.BagItems = bag.Items;
  client.Send(told);
}

bool Servants::Load(Client& client, const Servant& servant, const net::InventoryItem& item) const {
  net::Bag& bag = client.Character->State.Bags[{net::BagKind::Pet, servant.Id()}];
  // When there is no room, nothing is booked in the ledger and nothing is told.
  if (!rules::LayInto(bag, realm_.Tables, item)) return false;
  Ledger::Loads(*client.Character, item);
  TellBag(client, servant);
  return true;
}

void Servants::TellScroll(Client& client, const Servant& servant) {
  net::InventoryItem* scroll = ScrollOf(*client.Character, servant);
  // Soldiers and those whose scroll is used up have none to tell about.
  if (!scroll) return;
  // This reads the record and not the body, so a caller who needs the present health settles
  // first.
  scroll->PetState = servant.Pet.Hp == 0 ? Dead : Summoned;
  scroll->PetName = servant.Pet.Name;
  client.Send(net::ItemChanged{*scroll});
}

void Servants::TellAll(Client& client) {
  for (Servant& servant : Of(client)) {
    if (servant.Kind == PetKind::None) continue;
    Settle(servant);
    net::PetSummoned told{servant.Pet};
    if (told.HasInventory)
      told.BagItems = client.Character->State.Bags[{net::BagKind::Pet, servant.Id()}].Items;
    client.Send(told);
  }
}

void Servants::Vanish(PracticeCharacter& master, Servant& servant) {
  Client* client = master.Player;
  // He has to get off while the ride still has a body, since Dismount takes his place and angle
  // from it.
  if (client && client->Body && client->Body->Shown.RideId == servant.Id())
    realm_.Use<Riding>().Dismount(*client);
  if (servant.Kind == PetKind::None)
    master.Send(net::GuildSoldier{servant.Id(), 0});
  else
    master.Send(net::PetGone{servant.Id()});
  // The id is copied because the servant itself is destroyed by the next line; the reference must
  // not be used after that.
  const std::uint32_t id = servant.Id();
  Of(master).remove_if([id](const Servant& one) { return one.Id() == id; });
  realm_.Entities.Remove(id);
}

void Servants::PutAway(Client& client, std::uint32_t id) {
  if (Servant* servant = Find(client, id)) PutAway(*client.Character, *servant);
}

void Servants::PutAway(PracticeCharacter& master, Servant& servant) {
  // Health is read from the body, which Vanish removes, so the record is settled first.
  Settle(servant);
  net::InventoryItem* scroll = ScrollOf(master, servant);
  if (auto carried = master.State.Bags.extract({net::BagKind::Pet, servant.Id()}); carried)
    servant.Pet.BagItems = std::move(carried.mapped().Items);
  // Without a number there is nothing to store it under, and what it has become is lost.
  if (servant.Number != 0) kept_[servant.Number] = servant.Pet;
  if (scroll) {
    scroll->PetState = servant.Pet.Hp == 0 ? Dead : Away;
    scroll->LinkedPetId = 0;
  }
  Vanish(master, servant);
  // The scroll lies in the inventory and not in the servant, so the pointer outlives Vanish.
  if (scroll) master.Send(net::ItemChanged{*scroll});
}

void Servants::GoHome(PracticeCharacter& master) {
  auto& all = Of(master);
  for (auto next = all.begin(); next != all.end();) {
    // The iterator moves on first, because PutAway takes this servant out of the list.
    Servant& servant = *next++;
    // Starting again from the hunger last settled makes the Settle that follows count no time
    // since then.
    Feed(servant, servant.Pet.Hunger);  // while nobody plays him, nobody gets hungry
    if (!rules::IsHired(servant.Kind)) {
      PutAway(master, servant);
      continue;
    }
    // A hired one stays in the list with its bag and loses its body alone; ComeAlong shows it
    // again.
    Settle(servant);
    realm_.Entities.Remove(servant.Id());
  }
}

void Servants::Spill(Client& client, const Servant& servant) const {
  const auto carried = client.Character->State.Bags.find({net::BagKind::Pet, servant.Id()});
  const Entity* body = BodyOf(servant);
  if (carried == client.Character->State.Bags.end() || !body) return;
  // The bag is emptied before the first thing falls, so nothing is both in the bag and on the
  // ground.
  for (const net::InventoryItem& item : std::exchange(carried->second.Items, {}))
    realm_.Use<Drops>().Unload(*client.Body, *body, item);
  TellBag(client, servant);
}

void Servants::LetGo(Client& client, std::uint32_t id) {
  Servant* servant = Find(client, id);
  if (!servant) return;
  // Spilling comes first, because Dismiss erases the bag.
  Spill(client, *servant);
  Dismiss(client, id);
}

// He rides on where he rode.
void Servants::ComeAlong(Client& client) {
  // A dead horse or cart isn't brought back; other dead servants stay in the list.
  Of(client).remove_if(
      [](const Servant& one) { return one.Pet.Hp == 0 && rules::IsHired(one.Kind); });
  for (Servant& servant : Of(client)) Appear(client, servant);
  for (const Servant& servant : Of(client)) TellScroll(client, servant);
  // Cleared first, because Mount returns at once for somebody who already seems to sit on this
  // ride. If the ride isn't his any more, he goes on foot.
  const std::uint32_t ride = std::exchange(client.Body->Shown.RideId, 0);
  if (Find(client, ride)) realm_.Use<Riding>().Mount(client, ride);
}

void Servants::StayBehind(Client& client) {
  for (Servant& servant : Of(client)) {
    Settle(servant);
    // Both name things of the place that he is leaving.
    servant.Fetches = servant.Pet.TargetId = 0;
    // Realm::EndGame may let the body go before this runs. A body that nobody plays stays in the
    // world, and so do the servants beside it.
    if (client.Body->Player) realm_.Entities.Remove(servant.Id());
  }
}

void AddServants(Realm& realm) {
  realm.Use<Servants>();
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    using enum net::GuardFeature;
    const auto grant = [&](net::GuardFeature what, std::int32_t value) {
      realm.Grant(client, what, value);
    };
    grant(InventoryPages, 0);
    grant(BerserkSeconds, 60);
    for (const net::GuardFeature tidying : {PetMove, PetSort, PetOrder}) grant(tidying, 1);
    grant(PetPages, 1);
  }));
}

}  // namespace realm
