/*
 * Runs what pets do by themselves. Every 300 milliseconds Step looks at each pet of each player
 * and lets it fight, fetch or follow, in that order. Orders mostly leave a note in the servant,
 * such as the id in Fetches, and later steps carry it out. Fights owns the real target, and
 * TargetId is a copy that Step renews. Blows against the master set willing pets on the attacker,
 * and beaten monsters bring them experience.
 */
#include "realm/pets/pet_deeds.h"

#include <algorithm>

#include "gamedata/tables/level_table.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/movement.h"
#include "net/records/own_groups.h"
#include "net/records/pet_orders.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/drops.h"
#include "realm/things/ledger.h"
#include "realm/things/possessions.h"
#include "realm/world/movement.h"
#include "rules/trade_goods.h"

namespace realm {
namespace {

using Command = net::PetCommandAnswer::Order;

// Refusals, as the game messages of skills and of pets know them.
constexpr std::uint16_t NoTarget = 0x3011, CannotAttackNow = 0x3020, NotWhileRiding = 0x3021;
constexpr std::uint16_t TooFar = 0x1899, NotTheOwner = 0x189C, NeedsCart = 0x1839;

constexpr std::chrono::milliseconds Pause{300};  // between two looks around
constexpr float Near = 50;                       // to its master
constexpr float Leash = 700;                     // so far it fights, and catches up by itself
constexpr float LooksFor = 300, Grasp = 14;      // for things, and from where it takes them

// Trade goods are for carts.
bool MayTake(const Realm& realm, const Client& master, const Entity& thing) {
  // A thing whose row isn't known can't be checked for being trade goods, so it is left alone.
  const auto* row = realm.Tables.Items().Find(thing.Shown.RefId);
  return net::PickRightOf(master.Character->State, thing.Shown) == net::PickRight::Free && row &&
         !rules::IsTradeGood(*row);
}

}  // namespace

PetDeeds::PetDeeds(Realm& realm) : realm_(realm) {
  realm.Clock.Every(Pause, [this] {
    for (Entity* player : realm_.Entities.Players())
      for (Servant& servant : Servants::Of(*player->Player)) Step(*player->Player, servant);
    return true;
  });
  // Who strikes a horse strikes its rider.
  realm.Keep(realm.Use<Blows>().Struck.Subscribe([this](Entity* one, Entity* by) {
    Client* master = one->Player;
    // If it wasn't a player who was struck, ServantOf looks for the master. A pet counts only
    // while he rides it; blows against his other pets don't call for defence.
    if (!master && (!realm_.Use<Servants>().ServantOf(*one, master) ||
                    master->Body->Shown.RideId != one->Id()))
      return;
    Defend(*master, *by);
  }));
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity* by) {
    // Only monsters teach, and only if a player is named as the one who beat them.
    if (by && by->Player && one->Kind() == net::EntityKind::Monster) Learn(*by->Player, *one);
  }));
}

// Checks the pet first, then the target, so the first reason found is the one told. The last word
// is about the master's body: what he may not strike, his pet may not either.
std::uint16_t PetDeeds::RefusalOfAttack(Client& master, const Servant& servant,
                                        const Entity* target) const {
  const Entity* body = realm_.Use<Servants>().BodyOf(servant);
  if (!body || !body->Alive()) return CannotAttackNow;
  if (!servant.Fights()) return rules::IsHired(servant.Kind) ? NotWhileRiding : CannotAttackNow;
  if (!target || !target->Alive()) return NoTarget;
  return realm_.Use<Fights>().RefusalOfBlow(*master.Body, *target);
}

// Needs a RefusalOfAttack of 0 just before, for that is what makes sure of the body dereferenced
// here. Whatever the pet was fetching is forgotten.
void PetDeeds::Attack(Servant& servant, const Entity& target) {
  servant.Fetches = 0;
  servant.Pet.TargetId = target.Id();
  realm_.Use<Fights>().Attack(*realm_.Use<Servants>().BodyOf(servant), target);
}

// Drops both target and errand, even if the pet has no body. It doesn't walk yet; the next Step
// finds it free and brings it to its master.
void PetDeeds::Follow(Servant& servant) {
  servant.Fetches = servant.Pet.TargetId = 0;
  if (Entity* body = realm_.Use<Servants>().BodyOf(servant)) realm_.Use<Fights>().End(*body);
}

void PetDeeds::Defend(Client& master, Entity& attacker) {
  for (Servant& servant : Servants::Of(master)) {
    // Those of kind None always help, fighters only when set to be aggressive. One that has a
    // target already keeps it.
    const bool willing = servant.Kind == rules::PetKind::None ||
                         (servant.Kind == rules::PetKind::Fighter &&
                          (servant.Pet.Options & net::PetRecord::Aggressive) != 0);
    if (willing && servant.Pet.TargetId == 0 && RefusalOfAttack(master, servant, &attacker) == 0)
      Attack(servant, attacker);
  }
}

// Who fights for him learns from whatever the two have beaten.
void PetDeeds::Learn(Client& master, const Entity& beaten) {
  constexpr int Share = 15;
  constexpr float Takes = 600;
  const auto* row = realm_.Tables.Items().Find(beaten.Shown.RefId);
  if (!row) return;
  const Time now = realm_.Now();
  for (Servant& servant : Servants::Of(master)) {
    Entity* body = realm_.Use<Servants>().BodyOf(servant);
    // The distance counts from the pet to the beaten one, wherever the master stands.
    if (servant.Kind != rules::PetKind::Fighter || !body || !body->Alive() ||
        Distance(body->Walk.PointAt(now), beaten.Walk.PointAt(now)) > Takes)
      continue;
    net::PetUpdated told;
    told.PetId = servant.Id();
    told.Kind = net::PetUpdated::Change::Experience;
    told.SourceId = beaten.Id();
    // Whole numbers only: a monster worth 100 brings 6.
    told.Experience =
        static_cast<std::int64_t>(realm_.Tables.Data().Levels->Experience(row->Level)) / Share;
    master.Send(told);
    net::PetRecord& pet = servant.Pet;
    // The gain has been told already; what follows is only for a pet that has risen a level.
    if (net::MoveExperience(pet.Level, pet.Exp, told.Experience, realm_.Tables) <= 0) continue;
    body->Shown.Level = pet.Level;
    // Record and body must agree on level and greatest health, so both are set before others are
    // told. Then it is healed by its whole new health.
    body->Shown.MaxHp = pet.MaxHp = rules::GreatestHealth(*servant.Row, pet.Level);
    realm_.Entities.Tell(*body, net::LevelUp{servant.Id()});
    realm_.Use<Health>().Heal(*body, pet.MaxHp);
    realm_.Use<Servants>().TellHealth(master, servant);
  }
}

void PetDeeds::Step(Client& master, Servant& servant) {
  Entity* body = realm_.Use<Servants>().BodyOf(servant);
  // A pet that is ridden goes where its rider goes and does nothing by itself.
  if (!body || !body->Alive() || master.Body->Shown.RideId == servant.Id()) return;
  // Once the fight is over this becomes 0, and the pet is free for other things in the same step.
  servant.Pet.TargetId = Fights::TargetOf(*body);
  if (servant.Pet.TargetId != 0) {
    const Time now = realm_.Now();
    // More than 700 from its master it gives up the fight, and the next step brings it back.
    if (Distance(body->Walk.PointAt(now), master.Body->Walk.PointAt(now)) > Leash) Follow(servant);
    return;
  }
  if (servant.Kind == rules::PetKind::Gatherer) Gather(master, servant, *body);
  // Asked only after Gather, which may have found something to fetch or just finished with it.
  if (servant.Fetches == 0) StayNear(master, servant, *body);
}

// Up to 50 away it stays where it is, up to 700 it walks, and beyond that or in another dungeon it
// is put beside its master at once.
void PetDeeds::StayNear(Client& master, const Servant& servant, Entity& body) {
  auto& movement = realm_.Use<Movement>();
  const Time now = realm_.Now();
  // Whoever carries the master, so that a pet keeps up with the horse and not with the rider's own
  // pace.
  const Entity& legs = movement.LegsOf(*master.Body);
  const WorldPoint at = body.Walk.PointAt(now), there = legs.Walk.PointAt(now);
  const float distance = Distance(at, there);
  if (distance <= Near) return;
  const net::Place goal = realm_.Use<Servants>().PlaceBeside(master, servant);
  if (distance > Leash || at.Dungeon != there.Dungeon) return movement.Put(body, goal);
  // It keeps up with whoever rides.
  const float speed = std::max(static_cast<float>(servant.Row->RunSpeed),
                               1.1f * (legs.Own() ? legs.Own()->RunSpeed : legs.Shown.RunSpeed));
  // With legs at 100, a pet of 80 runs at 110; with legs at 50 it keeps its 80. Others are told
  // only when the speed changes.
  if (speed != body.Shown.RunSpeed) {
    body.Shown.RunSpeed = speed;
    realm_.Entities.Tell(body, net::SpeedChanged{body.Id(), body.Shown.WalkSpeed, speed});
  }
  // A new walk begins only if the pet stands still or its goal has shifted by more than 12.
  // Otherwise each step would send it off anew.
  constexpr float Moved = 12;
  if (!body.Walk.Walks(now) || Distance(body.Walk.Goal(), goal) > Moved)
    movement.WalkTo(body, goal, speed);
}

// Only notes the errand, in place of any earlier one; Gather walks there and takes the thing.
// Trade goods are asked about before MayTake, which would refuse them too, but as belonging to
// somebody else. The distance counts from the master.
std::uint16_t PetDeeds::Fetch(Client& master, Servant& servant, std::uint32_t id, bool byOrder) {
  const Entity* thing = realm_.Entities.Find(id);
  if (!thing || thing->Kind() != net::EntityKind::Item) return ItemGone;
  if (const auto* row = realm_.Tables.Items().Find(thing->Shown.RefId);
      row && rules::IsTradeGood(*row))
    return NeedsCart;
  if (!MayTake(realm_, master, *thing)) return NotTheOwner;
  const Time now = realm_.Now();
  if (Distance(thing->Walk.PointAt(now), master.Body->Walk.PointAt(now)) > Leash) return TooFar;
  servant.Fetches = id;
  servant.Fetched = byOrder;
  return 0;
}

void PetDeeds::Gather(Client& master, Servant& servant, Entity& body) {
  const Time now = realm_.Now();
  // Looks for something by itself only when it is free and told to pick up. It searches 300 around
  // the master but chooses what lies nearest to the pet. What he threw away himself is passed
  // over, or it would come straight back to him.
  if (servant.Fetches == 0 && (servant.Pet.Options & net::PetRecord::PicksUp) != 0) {
    const WorldPoint at = body.Walk.PointAt(now);
    const Entity* nearest = nullptr;
    for (Entity* one : realm_.Entities.Near(master.Body->Walk.PointAt(now), LooksFor))
      if (one->Kind() == net::EntityKind::Item && MayTake(realm_, master, *one) &&
          !Drops::IsThrownAwayBy(*one, master.UniqueId()) &&
          (!nearest ||
           Distance(one->Walk.PointAt(now), at) < Distance(nearest->Walk.PointAt(now), at)))
        nearest = one;
    if (nearest) Fetch(master, servant, nearest->Id(), false);
  }
  if (servant.Fetches == 0) return;
  Entity* thing = realm_.Entities.Find(servant.Fetches);
  auto& movement = realm_.Use<Movement>();
  if (thing && Distance(body.Walk.PointAt(now), thing->Walk.PointAt(now)) > Grasp) {
    // Sets off again only if it stands still or the thing isn't where it was heading.
    if (!body.Walk.Walks(now) || Distance(body.Walk.Goal(), thing->Walk.Goal()) > 1)
      movement.WalkTo(body, thing->Walk.Goal(), body.Shown.RunSpeed);
    // Where the land doesn't let it through it turns back.
    if (Distance(body.Walk.Goal(), thing->Walk.Goal()) <= Grasp) return;
    // Ends below with ItemGone, as if the thing had vanished.
    thing = nullptr;
  }
  // The errand is cleared whether it succeeds or not, so the pet is free again.
  net::PetCommandAnswer answer{.PetId = servant.Id(), .ItemId = std::exchange(servant.Fetches, 0)};
  answer.Code = thing ? Take(master, servant, *thing) : ItemGone;
  if (answer.Code != 0) answer.Result = 2;
  // With a full bag it would try the same thing at every step, so picking up is switched off and
  // the client told. This answer goes out even if nobody gave an order.
  if (answer.Code == rules::PetBagFull && (servant.Pet.Options & net::PetRecord::PicksUp) != 0) {
    servant.Pet.Options &= ~net::PetRecord::PicksUp;
    master.Send(net::PetSettingsAnswer{.Kind = net::PetSettingsAnswer::Setting::Options,
                                       .PetId = servant.Id(),
                                       .Value = servant.Pet.Options});
    return master.Send(answer);
  }
  if (servant.Fetched) return master.Send(answer);
  // What it took is gone from the world, so each round finds one thing fewer. It ends when nothing
  // is left or the next thing is out of reach and has to be walked to.
  if (answer.Done()) Gather(master, servant, body);  // all that lies there
}

std::uint16_t PetDeeds::Take(Client& master, Servant& servant, Entity& thing) {
  // Asked again, for the right to it may have changed while the pet was on its way.
  if (!MayTake(realm_, master, thing)) return NotTheOwner;
  const net::InventoryItem item = realm_.Use<Drops>().ThingIn(thing);
  // A RefId of 0 means gold, which goes to the master and needs no room in the pet's bag.
  if (item.RefId == 0) {
    const Ledger::Entry entry(master, Ledger::Found);
    realm_.Use<Possessions>().GiveGold(master, thing.Shown.Amount);
  } else {
    // Leaves before anything is removed, so the thing stays on the ground.
    if (!realm_.Use<Servants>().Load(master, servant, item)) return rules::PetBagFull;
  }
  realm_.Use<Drops>().TellParty(*master.Character, item, thing.Shown.Amount);
  // Comes last, for `thing` mustn't be used once it is removed.
  realm_.Entities.Remove(thing.Id());
  return 0;
}

}  // namespace realm
