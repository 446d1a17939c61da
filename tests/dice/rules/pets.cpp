/*
 * Checks during play that the orders offered for pets, the orders sent to them and what they
 * gather agree with the records the client holds. A rule gets a Witness and hooks lambdas on it:
 * Asks for what the client sends, Hears for what reaches it, EachFrame for a look at every frame.
 * The lambdas go on running after the rule has returned, so what several of them share lies in a
 * shared_ptr, and what one needs for itself in its own captures.
 */
#include "rules/pets.h"

#include <fmt/format.h>
#include <map>
#include <memory>

#include "app/session/session_owner.h"
#include "dice/rules.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "features/pets/pet_pick_up.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/records/pet_orders.h"
#include "rules/trade_goods.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace dice {
namespace {

using hud::PetCommand;
using rules::PetKind;

// Whoever is with him can be told what such a one does.
void MayOrderThem(Witness& see) {
  see.EachFrame([&see] {
    const auto& pets = see.Client.Get<features::PetList>();
    const auto& orders = see.Client.Get<features::PetOrders>();
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    if (!registry || !see.IsQuiet()) return;
    for (const net::PetRecord& pet : pets.All()) {
      const PetKind kind = pets.KindOf(pet);
      const bool lives = pet.Hp > 0, ridden = registry->OwnMount == pet.UniqueId,
                 fights = kind == PetKind::Fighter,
                 hired = kind == PetKind::Ride || kind == PetKind::Transport,
                 angry = pet.Options == net::PetRecord::Aggressive;
      // What ought to be possible is worked out here from the pet's record and the registry, apart
      // from PetOrders, so that the two can disagree. A living fighter that isn't ridden and isn't
      // aggressive gets Page, SendAway, Follow and Aggressive; GetOff, SetFree and Defensive must
      // be refused.
      const std::pair<PetCommand, bool> all[] = {
          {PetCommand::Page, true},
          {PetCommand::GetOff, ridden},
          {PetCommand::SendAway, !hired},
          {PetCommand::SetFree, hired},
          {PetCommand::Follow, lives && !ridden},
          {PetCommand::Aggressive, fights && !angry},
          {PetCommand::Defensive, fights && angry},
      };
      for (const auto& [command, may] : all)
        if (orders.MayDo(command, pet) != may)
          see.Fail(fmt::format("Order {} to {}: it {}", static_cast<int>(command), pet.RefId,
                               may ? "can do that, and isn't told" : "can't do that"));
      // For a fighter, Attack must be granted exactly while it has Hp: refusing it to a living one
      // fails just as granting it to a dead one does.
      if (fights && lives != orders.MayDo(PetCommand::Attack, pet))
        see.Fail("His wolf fights just when it can't");
      if (kind == PetKind::Ride && lives && !ridden && !orders.MayDo(PetCommand::Mount, pet))
        see.Fail("His horse stands there, and he can't mount it");
    }
  });
}

// Whoever has fallen or is out of sight keeps no pet busy.
bool IsBusy(const net::PetRecord& pet, const world::EntityManager& registry) {
  const world::EntityRecord* foe = registry.Entities.Find(pet.TargetId);
  return foe && !foe->Dead;
}

// One that defends him does so whenever he is struck, unless it fights already.
void DefendsHim(Witness& see) {
  // The verdict falls at the moment the blow is heard, so the order to the pet must have gone out
  // before this lambda runs; Since<net::PetAttack> is then close to 0, and nothing fails.
  see.Hears<net::ActionStarted>([&see](const net::ActionStarted& action) {
    constexpr double Patience = 6;  // for the answer to the last order
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    const auto* foe = registry ? registry->Entities.Find(action.CasterId) : nullptr;
    const bool strikes =
        foe && !foe->Dead && foe->Kind() == net::EntityKind::Monster && action.Success &&
        !foe->Spawn.HasOwner && std::ranges::any_of(action.Hits, [&](const net::HitRecord& hit) {
          return registry->IsOwn(hit.TargetId) && (hit.Flags & net::HitRecord::Hit) != 0;
        });
    if (!strikes || !see.IsQuiet()) return;
    const auto& pets = see.Client.Get<features::PetList>();
    for (const net::PetRecord& pet : pets.All()) {
      const auto* body = registry->Entities.Find(pet.UniqueId);
      // An attack order within the last 6 seconds or a follow order within the last second excuses
      // the pet. With an attack sent 4 seconds ago, 4 > 6 is false and nothing fails.
      if (pets.KindOf(pet) == PetKind::Fighter && pet.Hp > 0 && body && !body->Dead &&
          pet.Options == net::PetRecord::Aggressive && !IsBusy(pet, *registry) &&
          see.Since<net::PetAttack>() > Patience && see.Since<net::PetFollow>() > 1)
        see.Fail("He is struck, and his wolf looks on");
    }
  });
}

// Whom he sends it against stands there, and isn't himself.
void FightsSomebody(Witness& see) {
  see.Asks<net::PetAttack>([&see](const net::PetAttack& ask) {
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    const auto* foe = registry ? registry->Entities.Find(ask.TargetId) : nullptr;
    if (!foe || foe->Dead || registry->IsOwnServant(foe->Spawn))
      see.Fail("His pet is sent against nobody whom it could fight");
  });
}

// The server has it gather all that lies there, or the client what he has chosen; never both.
void GathersOneWay(Witness& see) {
  see.EachFrame([&see, since = 0.0]() mutable {
    constexpr double Longest = 5;
    const net::PetRecord* pet = see.Client.Get<features::PetList>().FirstOf(PetKind::Gatherer);
    // What he has told it while answers were spoilt it may never have heard.
    const double told = see.Since<net::SetPetOptions>();
    // Both tests compare ages: the options were sent before the quiet began, and after the pet was
    // last summoned. With 40 s of quiet, options 60 s old and a summons 100 s old, 60 >= 40 and 60
    // < 100 hold, and the record isn't relied on. A summons 50 s old would make it count again.
    const bool unheard = told >= see.Quiet() && told < see.Since<net::PetSummoned>();
    const bool both = pet && !unheard && see.Quiet() > 2 * Longest &&
                      (pet->Options & net::PetRecord::PicksUp) != 0 &&
                      !see.Client.Get<features::PetPickUp>().Filter().TakesAll();
    // The mark moves along while nothing is wrong, so it takes more than 5 seconds of unbroken
    // contradiction to fail, and a short overlap while options change does no harm.
    if (!both) since = see.Now();
    if (see.Now() - since > Longest)
      see.Fail("He has chosen what his pet gathers, and it takes all");
  });
}

// What has just been called to ride on is the one that his buttons mean. One that he has had before
// only comes along.
void MeansWhomHeHasCalled(Witness& see) {
  see.Hears<net::PetSummoned>([&see, last = 0u](const net::PetSummoned& pet) mutable {
    // The order of the tests matters: last is renewed for a pet of SecondKind 1 even when it isn't
    // quiet, and other pets don't touch it. The same horse announced twice in a row is passed
    // over.
    if (pet.SecondKind != 1 || std::exchange(last, pet.UniqueId) == pet.UniqueId || !see.IsQuiet())
      return;
    see.Expect("His buttons mean the horse that has just come", [&see, id = pet.UniqueId] {
      const auto& pets = see.Client.Get<features::PetList>();
      return !pets.Find(id) || see.Client.Get<features::OwnServants>().Current() == id;
    });
  });
}

// Whom he has chosen his buttons mean until he chooses another, calls a horse, or that one has
// gone: also after a journey, and whatever befalls the others.
void MeansWhomHeHasChosen(Witness& see) {
  const auto chosen = std::make_shared<std::uint32_t>(0);
  see.Hears<net::PetSummoned>([chosen, last = 0u](const net::PetSummoned& pet) mutable {
    if (pet.SecondKind == 1 && std::exchange(last, pet.UniqueId) != pet.UniqueId) *chosen = 0;
  });
  see.EachFrame([&see, chosen, current = 0u]() mutable {
    const auto& servants = see.Client.Get<features::OwnServants>();
    const std::vector<std::uint32_t>& all = servants.Ids();
    const auto isThere = [&all](std::uint32_t id) { return std::ranges::count(all, id) > 0; };
    const std::uint32_t before = std::exchange(current, servants.Current());
    // A change counts as his choice if the former pet is still there, for otherwise the change was
    // forced, and if his hand moved within the last 0.1 s. This comes before the quiet check, so
    // that a choice made in troubled times is remembered too.
    if (before != current && isThere(before) && see.HandsIdle() < 0.1) *chosen = current;
    if (!see.IsQuiet()) return;  // they may still be on their way to him
    if (!isThere(*chosen)) *chosen = 0;
    if (*chosen != 0 && current != *chosen)
      see.Fail("He has chosen one of his pets, and his buttons mean another");
  });
}

// It fetches what he has chosen, one thing after another, and nothing twice before it had time to.
void GathersWhatHeWants(Witness& see) {
  // Time of the last order for an item. An answer takes its item out, and a summoned pet clears
  // the whole map.
  const auto asked = std::make_shared<std::map<std::uint32_t, double>>();
  see.Hears<net::PetCommandAnswer>(
      [asked](const net::PetCommandAnswer& answer) { asked->erase(answer.ItemId); });
  see.Hears<net::PetSummoned>([asked](const auto&) { asked->clear(); });
  see.Asks<net::PetGrab>([&see, asked](const net::PetGrab& ask) {
    constexpr double Again = 9;
    using enum features::PetFilter::Kind;
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    const auto* thing = registry ? registry->Entities.Find(ask.ItemId) : nullptr;
    if (!thing) return see.Fail("His pet is to fetch what isn't there");
    const auto last = asked->find(ask.ItemId);
    // An order at 100 and another for the same thing at 105 give 5 < 9 and fail, unless an answer
    // came between them.
    if (last != asked->end() && see.Now() - last->second < Again)
      see.Fail("His pet is told once more what it is doing already");
    (*asked)[ask.ItemId] = see.Now();
    const features::PetFilter filter = see.Client.Get<features::PetPickUp>().Filter();
    const std::uint32_t own = see.Client.Session().OwnCharacter().UniqueId;
    const auto* row =
        see.Client.Get<gamedata::GameDataContext>().Data().ObjectById(thing->Spawn.RefId);
    const bool his = thing->Spawn.HasOwner && thing->Spawn.OwnerId == own;
    if (!filter.Has(PicksUp)) see.Fail("His pet gathers, and isn't to");
    if (filter.Has(OwnDrops) && !his) see.Fail("His pet takes what isn't his, and isn't to");
    if (thing->Spawn.HasOwner && !his && !see.Client.Session().OwnCharacter().Party->InParty)
      see.Fail("His pet is to take what belongs to somebody else");
    // The shift drops the two lowest bits of the mask. If none of the higher ones is set, nothing
    // narrower was chosen, and gold passes even without Gold.
    if (row && row->CodeName.starts_with("ITEM_ETC_GOLD") && filter.Mask() >> 2 != 0 &&
        !filter.Has(Gold))
      see.Fail("His pet fetches gold, and he has chosen other things");
  });
}

// Where the server doesn't have it gather all, the client tells it what to fetch: as soon as
// something that he wants lies beside it, and it has room.
void LeavesNothingLying(Witness& see) {
  // Things stay in here once an order for them has gone out, so one that the pet couldn't bring
  // isn't demanded again.
  const auto refused = std::make_shared<std::map<std::uint32_t, double>>();
  const auto waits = std::make_shared<double>(-1);
  see.Asks<net::PetGrab>([refused, &see](const auto& ask) { (*refused)[ask.ItemId] = see.Now(); });
  see.EachFrame([&see, refused, waits] {
    constexpr double Longest = 8;
    constexpr float Near = 100;
    const auto idle = [&] { *waits = see.Now(); };
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    const auto& pets = see.Client.Get<features::PetList>();
    const net::PetRecord* pet = pets.FirstOf(PetKind::Gatherer);
    const features::PetFilter filter = see.Client.Get<features::PetPickUp>().Filter();
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    using enum features::PetFilter::Kind;
    // Whatever is true here starts the wait afresh. A filter with narrower choices is left alone,
    // because what lies there needn't be wanted then, and an order less than 8 s old shows that
    // the pet is at work.
    if (!registry || !registry->OwnFigure() || !pet || pet->Hp == 0 || see.Quiet() < 20 ||
        (pet->Options & net::PetRecord::PicksUp) != 0 || !filter.Has(PicksUp) ||
        filter.Has(OwnDrops) || filter.Mask() >> 2 != 0 || see.Since<net::PetGrab>() < Longest)
      return idle();
    const auto bag = own.Bags.find({net::BagKind::Pet, pet->UniqueId});
    if (bag == own.Bags.end() || bag->second.Items.size() >= bag->second.Size) return idle();
    const engine::Vec3 here = registry->OwnFigure()->Position;
    bool lies = false;
    registry->Entities.Each([&](const world::EntityRecord& thing) {
      const auto* row =
          see.Client.Get<gamedata::GameDataContext>().Data().ObjectById(thing.Spawn.RefId);
      // With an owner, the thing must be his; without one, it mustn't be something he dropped
      // himself. The distance is measured from his own figure, and a thing whose row isn't known
      // doesn't count.
      lies =
          lies || (thing.Kind() == net::EntityKind::Item && !refused->contains(thing.UniqueId()) &&
                   (thing.Spawn.HasOwner ? thing.Spawn.OwnerId == own.UniqueId
                                         : thing.Spawn.DropperId != own.UniqueId) &&
                   row && !rules::IsTradeGood(*row) && glm::distance(thing.Position, here) < Near);
    });
    if (!lies) return idle();
    // The wait holds the last idle moment: idle at 100, and the rule fails from just after 108.
    if (see.Now() - *waits > Longest) see.Fail("Things lie beside his pet, and it has room");
  });
}

constexpr Rule Rows[] = {MayOrderThem,   DefendsHim,    GathersWhatHeWants,   LeavesNothingLying,
                         FightsSomebody, GathersOneWay, MeansWhomHeHasCalled, MeansWhomHeHasChosen};

}  // namespace

// The span points into a constant with static storage, so callers may keep it.
std::span<const Rule> PetRules() {
  return Rows;
}

}  // namespace dice
