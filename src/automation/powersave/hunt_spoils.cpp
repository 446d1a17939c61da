/*
 * Listens to the messages of a session and raises `Killed` for monsters that are his, and `Found`
 * for things that he or his pets gained. Blows go through `HearBlow` and deaths through
 * `HearDeath`; both meet in `Fall`, which sees to it that the several messages about one monster
 * count once. Things are found by comparing the bags with the last count, so `CountBags` has to
 * run after the comparison and whenever the bags may have changed otherwise. `OnSession` renews
 * the subscriptions, and `OnWorld` drops what was remembered about the former surroundings.
 */
#include "automation/powersave/hunt_spoils.h"

#include <algorithm>

#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "features/players/player_stall.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/exchange.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "world/entities/entity_manager.h"

namespace automation {

// Leaves one entry for each kind, sorted by kind, which `Of` needs for its binary search. Slots
// below `firstSlot` are skipped, and a thing with a count of 0 is taken as one piece.
void PieceCount::Take(const std::vector<net::InventoryItem>& things, int firstSlot) {
  pieces_.clear();
  for (const net::InventoryItem& thing : things)
    if (thing.Slot >= firstSlot) pieces_.emplace_back(thing.RefId, std::max<int>(1, thing.Count));
  std::ranges::sort(pieces_);
  std::size_t kinds = 0;
  // Sums up neighbors of the same kind in place: (7, 3), (7, 5), (9, 1) becomes (7, 8), (9, 1).
  // The write position never overtakes the one being read, and `resize` cuts off the rest.
  for (const auto& [kind, count] : pieces_)
    if (kinds > 0 && pieces_[kinds - 1].first == kind)
      pieces_[kinds - 1].second += count;
    else
      pieces_[kinds++] = {kind, count};
  pieces_.resize(kinds);
}

int PieceCount::Of(std::uint32_t kind) const {
  const auto found =
      std::ranges::lower_bound(pieces_, kind, {}, &std::pair<std::uint32_t, int>::first);
  return found != pieces_.end() && found->first == kind ? found->second : 0;
}

void HuntSpoils::OnSession(net::GameSession& session) {
  // Has to come first, or handlers for the former session would stay beside the new ones. The one
  // for hawks even holds a reference to its session.
  heard_.clear();
  HearFights(session);
  HearThings(session);
}

// The remembered casts and monsters are known by ids of the world that he leaves. The counts of
// the bags stay, since he takes those along.
void HuntSpoils::OnWorld(const world::Surroundings& around) {
  around_ = around;
  ownCasts_.clear();
  struck_.clear();
  fallen_.clear();
  exchanges_ = false;
}

// ---- Fights

void HuntSpoils::HearFights(net::GameSession& session) {
  heard_.push_back(session.On<net::ActionStarted>(
      [this](const net::ActionStarted& begun) { HearBegun(begun); }));
  heard_.push_back(session.On<net::ActionResult>(
      [this](const net::ActionResult& result) { HearResult(result); }));
  heard_.push_back(session.On<net::HawkAttack>([this, &session](const net::HawkAttack& hawk) {
    // The message names no attacker that could be asked for with `IsOurs`. The hawk is his if its
    // token belongs to one of his own buffs.
    const auto& buffs = session.OwnCharacter().Buffs;
    const bool ours = std::ranges::find(buffs, hawk.Token, &net::OwnBuff::Token) != buffs.end();
    HearBlow({.TargetId = hawk.TargetId, .Damage = hawk.Damage}, ours);
  }));
  heard_.push_back(
      session.On<net::SkillImpact>([this](const net::SkillImpact& impact) { HearImpact(impact); }));
  heard_.push_back(session.On<net::EntityStateChanged>([this](const auto& change) {
    if (change.Kind == net::EntityStateChanged::Change::Life &&
        change.Value == world::Figure::DeadState)
      HearDeath(change.UniqueId);
  }));
  // A death may be told as a change of state, as a status with no health left, or as both. `Fall`
  // copes with the second one.
  heard_.push_back(session.On<net::EntityStatus>([this](const net::EntityStatus& status) {
    if (status.HasHp() && status.Hp == 0) HearDeath(status.UniqueId);
  }));
  heard_.push_back(session.On<net::EntitiesDespawned>([this](const net::EntitiesDespawned& gone) {
    for (const std::uint32_t id : gone.UniqueIds) struck_.erase(id);
  }));
}

bool HuntSpoils::IsOurs(std::uint32_t fighter) const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  return (own && fighter == own->UniqueId) || services_.Pets.Find(fighter);
}

void HuntSpoils::HearBegun(const net::ActionRecord& begun) {
  constexpr std::size_t MostCasts = 16;
  if (!begun.Success) return;
  const bool ours = IsOurs(begun.CasterId);
  // The result names the cast but is not asked for its caster, so his own casts are remembered
  // here for `HearResult`. A cast with id 0 can't be told from others and is left out. Beyond 16
  // the oldest is forgotten, and its late result would count as somebody else's.
  if (ours && begun.CastId != 0) {
    ownCasts_.push_back(begun.CastId);
    if (ownCasts_.size() > MostCasts) ownCasts_.pop_front();
  }
  for (const net::HitRecord& hit : begun.Hits) HearBlow(hit, ours);
}

void HuntSpoils::HearResult(const net::ActionRecord& result) {
  const bool ours = std::ranges::find(ownCasts_, result.CastId) != ownCasts_.end();
  for (const net::HitRecord& hit : result.Hits) HearBlow(hit, ours);
}

// By a trap that lies there for somebody, or by who sends back what was thrown at him.
void HuntSpoils::HearImpact(const net::SkillImpactRecord& impact) {
  const world::EntityManager* registry = around_.Entities.Get();
  // When no owner is known, the body itself is taken for the fighter.
  const std::uint32_t owner = registry ? registry->Skills.OwnerOf(impact.BodyId) : 0;
  const bool ours = IsOurs(owner != 0 ? owner : impact.BodyId);
  for (const net::HitRecord& hit : impact.Hits) HearBlow(hit, ours);
}

// A monster is his whose blow is told to end it, from that word on: neither a lost line nor a way
// to another place undoes it, though the blow may land later. One that falls without such a word,
// by a hawk or a curse, is his who struck it last.
void HuntSpoils::HearBlow(const net::HitRecord& blow, bool ours) {
  // A blow without damage, or one that was blocked or resisted, changes nothing about whose
  // monster it is. Neither does one at a target that isn't a known monster.
  const bool lands = blow.Damage > 0 && blow.Kind != net::HitRecord::Way::Blocked &&
                     (blow.Flags & net::HitRecord::Resisted) == 0;
  const world::EntityManager* registry = around_.Entities.Get();
  const world::EntityRecord* one = registry ? registry->Entities.Find(blow.TargetId) : nullptr;
  if (!lands || !one || one->Kind() != net::EntityKind::Monster) return;
  if (blow.Ends)
    Fall(blow.TargetId, ours, true);
  else
    struck_[blow.TargetId] = ours;
}

void HuntSpoils::HearDeath(std::uint32_t one) {
  // Takes the entry out, so a second message about the same death finds no striker and passes
  // `ours` as false. A monster that nobody was seen to strike isn't his.
  const auto struck = struck_.extract(one);
  Fall(one, struck && struck.mapped(), false);
}

// `told`: whose it is, which may come after its death.
void HuntSpoils::Fall(std::uint32_t one, bool ours, bool told) {
  constexpr std::size_t MostFallen = 64;
  auto fallen = std::ranges::find(fallen_, one, &Fallen::UniqueId);
  // The list is short and drops its oldest entry at 64. The iterator is fetched anew by the
  // insertion, after the removal.
  if (fallen == fallen_.end()) {
    if (fallen_.size() == MostFallen) fallen_.pop_front();
    fallen = fallen_.insert(fallen_.end(), {one});
  }
  if (fallen->Settled) return;
  // A death that is not his stays open, since the word about the last blow may still come: if that
  // names him, `Killed` is raised then. If it names another, the matter is closed without an
  // event. Once settled, later messages end at the line above, so no monster in the list is raised
  // twice.
  fallen->Settled = ours || told;
  if (ours) Killed.Raise(one);
}

// ---- Things

void HuntSpoils::HearThings(net::GameSession& session) {
  heard_.push_back(
      session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { HearMove(moved); }));
  heard_.push_back(session.On<net::ItemUsed>([this](const net::ItemUsed&) { CountBags(); }));
  heard_.push_back(session.On<net::OwnCharacterReceived>(
      [this](const net::OwnCharacterReceived&) { CountBags(); }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& parts) {
    if (parts.HasAny({net::OwnPart::Bag, net::OwnPart::PetBags})) CountBags();
  }));
  // It may find something at once, before the step has ended.
  heard_.push_back(session.On<net::PetSummoned>([this](const net::PetSummoned&) { CountBags(); }));
  heard_.push_back(session.On<net::PetUpdated>([this](const net::PetUpdated& pet) {
    if (pet.Kind == net::PetUpdated::Change::Bag) HearPetBag(pet.PetId);
  }));
  heard_.push_back(session.On<net::ExchangeOpened>([this](const net::ExchangeOpened& opened) {
    // An exchange that failed to open must not set this, or his finds would be held back as traded
    // goods.
    if (opened.Result.Done()) exchanges_ = true;
  }));
  // What was agreed on comes before this.
  heard_.push_back(
      session.On<net::ExchangeEnded>([this](const net::ExchangeEnded&) { exchanges_ = false; }));
}

void HuntSpoils::HearMove(const net::ItemMoveRecord& moved) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own || !moved.Result.Done()) return;
  const bool trades = exchanges_ || services_.Stall.GetStallState().Open;
  const std::uint32_t kind = moved.Item.RefId;
  // Money is no find. While he trades, a gain counts only if a thing of that kind lies in view.
  if (moved.Kind == net::MoveKind::Gained && moved.Target != net::PurseSlot &&
      (!trades || LiesInView(kind))) {
    // The message says how many lie there now.
    const int gained = net::CountBagItems(*own, kind) - bag_.Of(kind);
    // `bag_` still holds the count from before the move. If 20 pieces lay there and 25 do now, 5
    // were found. The new count is taken below, for other kinds of moves as well, so that the next
    // comparison starts from the right number.
    if (gained > 0) Found.Raise(kind, gained);
  }
  CountBags();
}

// What comes while he trades has its price, but for what he picks up beside that.
bool HuntSpoils::LiesInView(std::uint32_t kind) const {
  const world::EntityManager* registry = around_.Entities.Get();
  return registry && registry->Entities.First([kind](const world::EntityRecord& one) {
    return one.Kind() == net::EntityKind::Item && one.Spawn.RefId == kind;
  });
}

// All that it carries is told each time. What it brings along isn't found.
void HuntSpoils::HearPetBag(std::uint32_t pet) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto* things = own ? net::FindItems(*own, {net::BagKind::Pet, pet}) : nullptr;
  const auto before = petBags_.find(pet);
  // Without an earlier count there is nothing to compare with: the contents become the starting
  // point through `CountBags` and raise nothing. With one, 3 pieces before and 5 now raise 2;
  // fewer than before raise nothing.
  if (things && before != petBags_.end()) {
    PieceCount now;
    now.Take(*things, 0);
    now.Against(before->second,
                [this](std::uint32_t kind, int pieces) { Found.Raise(kind, pieces); });
  }
  CountBags();
}

void HuntSpoils::CountBags() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return;
  bag_.Take(own->Inventory, net::FirstBagSlot);
  // A pet whose bag is gone loses its count. When it comes back, its load is a new starting point
  // and isn't taken for a find.
  std::erase_if(petBags_, [own](const auto& bag) {
    return !own->Bags.contains({net::BagKind::Pet, bag.first});
  });
  // Also creates the entry for a pet seen for the first time, which `HearPetBag` needs before it
  // can report anything.
  for (const auto& [id, bag] : own->Bags)
    if (id.Kind == net::BagKind::Pet) petBags_[id.Owner].Take(bag.Items, 0);
}

}  // namespace automation
