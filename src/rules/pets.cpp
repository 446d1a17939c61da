/*
 * Covers a pet from its scroll to its sale: which creature an item calls, whether it may come out,
 * which items help it, and how hunger, health and price are reckoned. PetKindOf reads the kind
 * from the creature's row, and most rules hang on it. For an item of care, PetAidOf tells the kind
 * of aid, WhomItHelps finds a pet by way of Helps, and Help then changes the record. LayInto puts
 * things into a bag where SlotFor finds room.
 */
#include "rules/pets.h"

#include <algorithm>
#include <fmt/format.h>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/records/bag_rules.h"
#include "rules/tables.h"
#include "rules/trade.h"

namespace rules {

using gamedata::ObjectRow;
using net::InventoryItem;
using net::PetRecord;

namespace {

PetKind KindOf(const PetRecord& pet, const Tables& tables) {
  const ObjectRow* row = tables.Data().ObjectById(pet.RefId);
  return row ? PetKindOf(*row) : PetKind::None;
}

}  // namespace

// A number above Other becomes None, so the cast yields no kind beyond that.
PetKind PetKindOf(const ObjectRow& pet) {
  const std::uint8_t kind = pet.CosKind();
  return kind <= static_cast<std::uint8_t>(PetKind::Other) ? static_cast<PetKind>(kind)
                                                           : PetKind::None;
}

bool IsHired(PetKind kind) {
  return kind == PetKind::Ride || kind == PetKind::Transport;
}

bool CallsPet(const ObjectRow& item) {
  constexpr int Item = 3, OfPets = 2, Call = 1;
  return item.TypeId1 == Item && item.TypeId2 == OfPets && item.TypeId3 == Call;
}

const ObjectRow* WhomItCalls(const ObjectRow& item, const Tables& tables) {
  if (!CallsPet(item) || item.AsItem()->SkillCode.empty()) return nullptr;
  // In a scroll that calls a pet, SkillCode holds the code name of the creature, not that of a
  // skill.
  const ObjectRow* called = tables.Data().ObjectByCodeName(item.AsItem()->SkillCode);
  return called && PetKindOf(*called) != PetKind::None ? called : nullptr;
}

bool IsOut(const InventoryItem& scroll) {
  return scroll.Class == net::ItemClass::Pet && scroll.LinkedPetId != 0;
}

// A scroll linked to this very pet wins wherever it stands. The first one of the same kind whose
// pet is put away is only remembered, and returned if the search ends without a match.
const InventoryItem* ScrollOf(std::span<const InventoryItem> items, const PetRecord& pet) {
  const InventoryItem* away = nullptr;
  for (const InventoryItem& item : items) {
    if (item.Class != net::ItemClass::Pet || item.PetState == 0) continue;
    if (item.LinkedPetId == pet.UniqueId) return &item;
    if (!away && item.LinkedPetId == 0 && item.LinkedPetRef == pet.RefId) away = &item;
  }
  return away;
}

std::uint16_t RefusalOfCall(const InventoryItem& scroll, const ObjectRow& called,
                            std::span<const PetRecord> out, const Tables& tables,
                            std::int64_t now) {
  if (IsOut(scroll)) return PetIsOut;
  // An end of 0 means that the time never runs out; one equal to now is over already.
  if (scroll.EndTime != 0 && scroll.EndTime <= now) return PetTimeIsOver;
  const bool hired = std::ranges::any_of(
      out, [&tables](const PetRecord& pet) { return IsHired(KindOf(pet, tables)); });
  // Only a second hired pet is refused; other kinds may come out beside one.
  return hired && IsHired(PetKindOf(called)) ? OneIsHired : std::uint16_t{0};
}

PetAid PetAidOf(const ObjectRow& item) {
  constexpr int Item = 3, Stackable = 3, Draughts = 1, OfTheMall = 13;
  if (item.TypeId1 != Item || item.TypeId2 != Stackable) return PetAid::None;
  // TypeId4 has its meaning only within a TypeId3: 8 is time among things of the mall, but nothing
  // among draughts.
  if (item.TypeId3 == OfTheMall) return item.TypeId4 == 8 ? PetAid::Time : PetAid::None;
  if (item.TypeId3 != Draughts) return PetAid::None;
  switch (item.TypeId4) {
    case 4:
      return PetAid::Remedy;
    case 5:
      return PetAid::Revival;
    case 9:
      return PetAid::Food;
    default:
      return PetAid::None;
  }
}

// Health 0 means dead. Food is for living fighters that aren't full, a remedy for any living pet
// that is hurt, and revival for dead ones that aren't hired. Time asks only for the kind, so it
// works on a dead gatherer too.
bool Helps(PetAid aid, const PetRecord& pet, const Tables& tables) {
  const PetKind kind = KindOf(pet, tables);
  const bool alive = pet.Hp > 0;
  switch (aid) {
    case PetAid::None:
      return false;
    case PetAid::Food:
      return alive && kind == PetKind::Fighter && pet.Hunger < FullHunger;
    case PetAid::Remedy:
      return alive && pet.Hp < pet.MaxHp;
    case PetAid::Revival:
      return !alive && !IsHired(kind);
    case PetAid::Time:
      return kind == PetKind::Gatherer;
  }
  return false;
}

// The chosen pet comes first if the aid does something for it; otherwise the first one it helps is
// taken. Null: it would be wasted on all of them.
const PetRecord* WhomItHelps(PetAid aid, std::span<const PetRecord> pets, std::uint32_t chosen,
                             const Tables& tables) {
  const PetRecord* first = nullptr;
  for (const PetRecord& pet : pets) {
    if (!Helps(aid, pet, tables)) continue;
    if (pet.UniqueId == chosen) return &pet;
    if (!first) first = &pet;
  }
  return first;
}

// Doesn't ask whether the aid fits, so Helps has to be asked before. Time changes nothing in the
// record here.
void Help(PetRecord& pet, const ObjectRow& item) {
  const std::uint32_t strength = item.AsItem() ? item.AsItem()->ScrollValue : 0;
  switch (PetAidOf(item)) {
    case PetAid::Food:
      // The sum is made in 32 bits and capped before it is narrowed, so a strong food can't wrap
      // it round.
      pet.Hunger =
          static_cast<std::uint16_t>(std::min<std::uint32_t>(FullHunger, pet.Hunger + strength));
      return;
    case PetAid::Remedy:
      pet.Hp = std::min(pet.MaxHp, pet.Hp + strength);
      return;
    case PetAid::Revival:  // its strength is a share of the health
      // Of 2550 health, a strength of 50 restores 25 * 50 = 1250. Below 100 health the division
      // gives 0, and the max keeps the revived pet from staying dead.
      pet.Hp = std::max(1u, pet.MaxHp / 100 * std::min(strength, 100u));
      return;
    default:
      return;
  }
}

// A stack that takes the whole count goes before a free slot, even one further on. Nothing is
// split: with 50 to a stack, 20 don't join 40. An unknown kind counts as not stackable.
std::optional<std::uint8_t> SlotFor(const net::Bag& bag, const Tables& tables,
                                    const InventoryItem& item) {
  const auto kind = tables.ItemKindOf(item.RefId);
  const int stack = kind ? kind->MostInStack : 1;
  std::optional<std::uint8_t> free;
  for (int slot = 0; slot < bag.Size; ++slot) {
    const InventoryItem* there = net::ItemIn(bag.Items, slot);
    if (there && net::Joins(*there, item) && there->Count + item.Count <= stack)
      return static_cast<std::uint8_t>(slot);
    if (!there && !free) free = static_cast<std::uint8_t>(slot);
  }
  return free;
}

bool LayInto(net::Bag& bag, const Tables& tables, InventoryItem item) {
  const auto slot = SlotFor(bag, tables, item);
  if (!slot) return false;
  item.Slot = *slot;
  // SlotFor returns an occupied slot only if the item joins what lies there, so finding something
  // means adding to its count.
  if (InventoryItem* there = net::ItemIn(bag.Items, *slot))
    there->Count = static_cast<std::uint16_t>(there->Count + item.Count);
  else
    bag.Items.push_back(std::move(item));
  return true;
}

std::uint16_t HungerAfter(std::uint16_t hunger, const ObjectRow& pet,
                          std::chrono::milliseconds passed) {
  constexpr std::int64_t Minute = 60'000;
  const std::int64_t perMinute = pet.AsCreature() ? std::max(0, pet.AsCreature()->GrowthFactor) : 0;
  // Loss per minute times the time, rounded down: 10 a minute over 90,000 ms takes 15. At that
  // rate 5,000 ms take nothing, so many short steps can lose less than one long one.
  const std::int64_t lost = perMinute * std::max<std::int64_t>(0, passed.count()) / Minute;
  // No more is taken than there is, so hunger stops at 0.
  return static_cast<std::uint16_t>(hunger - std::min<std::int64_t>(hunger, lost));
}

std::uint32_t GreatestHealth(const ObjectRow& pet, int level) {
  const int first = pet.AsCreature() ? std::max(1, pet.AsCreature()->MaxHp) : 1;
  // Each level above the first adds a tenth, rounded down: 155 at level 3 gives 155 + 15 * 2 =
  // 185. Levels below 1 count as 1.
  return static_cast<std::uint32_t>(first + first / 10 * (std::max(1, level) - 1));
}

bool IsPetName(std::string_view name) {
  constexpr std::size_t Shortest = 2, Longest = 12;
  const auto fits = [](char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= '0' && letter <= '9') || letter == '_';
  };
  // Counts bytes, which equals letters here, as every character allowed takes one byte.
  return name.size() >= Shortest && name.size() <= Longest && std::ranges::all_of(name, fits);
}

// The order decides which reason is told: a ridden pet is refused as ridden even if it is unknown.
// The row has to be tested before the last check reads it. Only that last refusal belongs to the
// messages of things.
CosSaleVerdict DecideCosSale(const CosSaleFacts& facts) {
  using enum CosSaleOutcome;
  constexpr std::uint8_t Pets = net::PetError::Messages, Things = 1;
  if (!facts.TakesPets) return {NotHere};
  if (facts.Riding) return {Refused, Pets, PetRidden};
  if (!facts.Known) return {Refused, Pets, PetUnknown};
  if (facts.Loaded) return {Refused, Pets, PetLoaded};
  if (!facts.Row) return {Refused, Pets, PetUnknown};
  if (facts.Row->CanSell == 0 || !IsHired(PetKindOf(*facts.Row)))
    return {Refused, Things, NotForSale};
  return {};
}

std::string ToText(const CosSaleVerdict& verdict) {
  switch (verdict.Outcome) {
    case CosSaleOutcome::Allowed:
      return "allowed";
    case CosSaleOutcome::NotHere:
      return "not here";
    case CosSaleOutcome::Refused:
      break;
  }
  return fmt::format("refused ({}, 0x{:04X})", verdict.Category, verdict.Code);
}

// A pet is worth what the scroll that calls it sells for. The first such scroll in the table
// counts; without one the price is 0.
std::int64_t SellPriceOfPet(const ObjectRow& pet, const Tables& tables) {
  for (const ObjectRow& item : tables.Data().Objects->All())
    if (CallsPet(item) && item.AsItem()->SkillCode == pet.CodeName) return SellPriceOf(item);
  return 0;
}

}  // namespace rules
