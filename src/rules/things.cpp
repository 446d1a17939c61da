/*
 * Plans what becomes of a wish to move, drop or use a thing, and makes records for new and dropped
 * ones. The character stays untouched: an answer is either a refusal with its code or a record of
 * the change, which somebody else must apply. One PlanAnswer takes moves, checks what holds for
 * all kinds and then hands them to the planner of their kind; the other takes uses, and PlanRing
 * does the same for bells. The order of the checks matters, because the first that fails gives the
 * code.
 */
#include "rules/things.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "rules/bag_moves.h"
#include "rules/influences.h"
#include "rules/journeys.h"
#include "rules/laid_out.h"
#include "rules/pets.h"
#include "rules/revival.h"
#include "rules/tables.h"
#include "rules/trade_goods.h"

namespace rules {

using net::InventoryItem;
using net::ItemMoveRecord;
using net::MoveKind;
using net::OwnCharacterState;

namespace {

using Moves = std::vector<ItemMoveRecord>;

// Single bits of ObjectRow::Allowed: a thing with 3 may be dropped and stored, but not put into
// the guild's storage.
constexpr int MayBeDropped = 1, Storable = 2, GuildStorable = 4;  // what is allowed with a thing

Moves Refused(std::uint16_t code) {
  return {{.Result = net::Result::Refused(code)}};
}
Moves NoRoom(const OwnCharacterState& own) {
  // While a slot is still free the bag can't be the reason, so the target is blamed.
  return Refused(net::FirstFreeSlot(own) ? CannotLieThere : BagFull);
}

// Null for an empty slot as well as for an unknown id; callers can't tell the two apart.
const gamedata::ObjectRow* RowIn(const OwnCharacterState& own, const Tables& tables, int slot) {
  const InventoryItem* item = net::ItemIn(own.Inventory, slot);
  return item ? tables.Data().ObjectById(item->RefId) : nullptr;
}

Moves PlanInside(const OwnCharacterState& own, const Tables& tables, const net::ItemMove& wish) {
  // They may change places.
  for (const auto& [from, to] : {std::pair(wish.Source, wish.Target), {wish.Target, wish.Source}}) {
    // Looks at both directions, because taking off a worn thing onto another in the bag puts that
    // other one on. Only the way from the bag to a worn slot is checked.
    const gamedata::ObjectRow* worn =
        to < net::FirstBagSlot && from >= net::FirstBagSlot ? RowIn(own, tables, from) : nullptr;
    if (worn && !MayWear(own, *worn)) return Refused(CannotLieThere);
  }
  Moves moves = PlanMoves(own, tables, wish.Source, wish.Target, wish.Count);
  // An empty plan becomes a refusal, so whoever asked always gets a record back.
  return moves.empty() ? NoRoom(own) : moves;
}

// Whoever has called somebody keeps the scroll with him, also from what changes places with it.
bool TakesCallAway(const OwnCharacterState& own, const net::ItemMove& wish) {
  const auto out = [&own](int slot) {
    const InventoryItem* item = net::ItemIn(own.Inventory, slot);
    return item && IsOut(*item);
  };
  switch (wish.Kind) {
    case MoveKind::Deposit:
    case MoveKind::GuildDeposit:
    case MoveKind::BagToPet:
    case MoveKind::Drop:
      return out(wish.Source);
    case MoveKind::Withdraw:
    case MoveKind::GuildWithdraw:
    case MoveKind::PetToBag:
      // On the way into the bag it is the thing already at the target that would leave, so that
      // one is looked at.
      return out(wish.Target);
    default:
      return false;
  }
}

// Also what lies where a stored thing is to come changes places.
Moves PlanStore(const OwnCharacterState& own, const Tables& tables, const net::ItemMove& wish) {
  const bool in = wish.Kind == MoveKind::Deposit || wish.Kind == MoveKind::GuildDeposit;
  const bool guild = wish.Kind == MoveKind::GuildDeposit || wish.Kind == MoveKind::GuildWithdraw;
  // Always the thing on the character's side: the one he stores, or the one that would go into the
  // storage in exchange for what he takes out. With no row there the check is skipped, and
  // PlanTransfer decides alone.
  const gamedata::ObjectRow* row = RowIn(own, tables, in ? wish.Source : wish.Target);
  if (row && !MayBeStored(*row, guild ? net::BagKind::GuildStorage : net::BagKind::Storage))
    return Refused(NotThisThing);
  if (const auto move = PlanTransfer(own, tables, wish)) return {*move};
  return Refused(CannotLieThere);
}

Moves PlanDrop(const OwnCharacterState& own, const Tables& tables, const net::ItemMove& wish) {
  // Null for worn slots too, which therefore end in CannotBeDropped, just like things without a
  // known row.
  const InventoryItem* item = ThingToDrop(own, wish);
  const gamedata::ObjectRow* row = item ? tables.Data().ObjectById(item->RefId) : nullptr;
  if (!row || (row->Allowed & MayBeDropped) == 0) return Refused(CannotBeDropped);
  return {{.Kind = wish.Kind, .Source = wish.Source, .PetId = wish.PetId}};
}

// Goods for other towns go neither way: only who trades in them loads and unloads them.
Moves PlanWithPet(const OwnCharacterState& own, const Tables& tables, const net::ItemMove& wish) {
  const bool in = wish.Kind == MoveKind::BagToPet;
  // Null if the character has no such pet's bag; then only his own side is checked for trade
  // goods.
  const auto* carried = net::FindItems(own, {net::BagKind::Pet, wish.PetId});
  const InventoryItem* item =
      carried ? net::ItemIn(*carried, in ? wish.Target : wish.Source) : nullptr;
  const gamedata::ObjectRow* theirs = item ? tables.Data().ObjectById(item->RefId) : nullptr;
  const gamedata::ObjectRow* ours = RowIn(own, tables, in ? wish.Source : wish.Target);
  if ((theirs && IsTradeGood(*theirs)) || (ours && IsTradeGood(*ours))) return Refused(NotHere);
  if (const auto move = PlanTransfer(own, tables, wish)) return {*move};
  return Refused(CannotLieThere);
}

// The slot must hold a thing, as it is read without a check; both callers have found its row
// before.
net::ItemUsed UseUp(const OwnCharacterState& own, std::uint8_t slot) {
  const InventoryItem* item = net::ItemIn(own.Inventory, slot);
  // Gives what is left: 5 becomes 4, and both 1 and 0 become 0. Without the lower bound a count of
  // 0 would wrap to 65535.
  return {{}, slot, static_cast<std::uint16_t>(std::max<int>(item->Count, 1) - 1)};
}

}  // namespace

// The row must be that of an item, since its details are read without a check. Whoever calls it
// with an unknown row has to test that first, as WornThings does.
InventoryItem NewItem(const gamedata::ObjectRow& row, std::uint8_t slot, std::uint16_t count) {
  InventoryItem item;
  item.Slot = slot;
  item.RefId = row.Id;
  item.Class = static_cast<net::ItemClass>(row.TypeId2);
  item.HasOptions = row.StacksWithOptions();
  item.Durability = static_cast<std::uint32_t>(row.AsItem()->MaxDurability);
  item.Count = count;
  // A pet with a limited time starts with all of it; other things with a duration get no rent
  // here.
  if (item.Class == net::ItemClass::Pet && row.AsItem()->Duration > 0) {
    item.RentKind = 1;
    item.RemainingSeconds = static_cast<std::uint32_t>(row.AsItem()->Duration);
  }
  return item;
}

const InventoryItem* ThingToDrop(const OwnCharacterState& own, const net::ItemMove& wish) {
  const bool pets = wish.Kind == MoveKind::DropFromPet;
  // From the character's own things only the bag may be dropped, while a pet's slots have no such
  // lower bound. Any other kind of move gives null.
  if (!pets && (wish.Kind != MoveKind::Drop || wish.Source < net::FirstBagSlot)) return nullptr;
  const auto* items =
      net::FindItems(own, pets ? net::BagId{net::BagKind::Pet, wish.PetId} : net::BagId{});
  return items ? net::ItemIn(*items, wish.Source) : nullptr;
}

std::vector<net::InventoryItem> WornThings(const gamedata::ReferenceData& data,
                                           const std::vector<net::WornItem>& worn) {
  std::vector<net::InventoryItem> things;
  for (const net::WornItem& one : worn) {
    const gamedata::ObjectRow* row = data.ObjectById(one.RefId);
    const gamedata::ItemDetails* item = row ? row->AsItem() : nullptr;
    // What is unknown or has no slot to be worn in is left out, so the result can be shorter than
    // the input and positions in the two lists need not match.
    if (!item || item->Slot < 0) continue;
    things.push_back(NewItem(*row, static_cast<std::uint8_t>(item->Slot)));
    things.back().PlusLevel = one.Plus;
  }
  return things;
}

bool MayWear(const OwnCharacterState& own, const gamedata::ObjectRow& item) {
  return item.Level <= own.Level;
}

bool IsBetterThanWorn(const OwnCharacterState& own, const Tables& tables,
                      const InventoryItem& item) {
  const gamedata::ObjectRow* row = tables.Data().ObjectById(item.RefId);
  // Only an unbroken thing in the bag that he may wear now can be better; costumes never count. A
  // durability of 0 matters only where the thing has a maximum above 0.
  if (!row || !row->AsItem() || row->AsItem()->Slot < 0 || item.Slot < net::FirstBagSlot ||
      row->IsCostume() || !MayWear(own, *row) ||
      (row->AsItem()->MaxDurability > 0 && item.Durability == 0))
    return false;
  const InventoryItem* worn = net::ItemIn(own.Inventory, row->AsItem()->Slot);
  const gamedata::ObjectRow* now = worn ? tables.Data().ObjectById(worn->RefId) : nullptr;
  // The degree is compared first and the plus only breaks ties: degree 5 with +0 beats degree 4
  // with +7. An equal thing isn't better, and anything suitable beats an empty slot.
  return !now || std::pair(row->AsItem()->Degree, item.PlusLevel) >
                     std::pair(now->AsItem()->Degree, worn->PlusLevel);
}

bool MayBeStored(const gamedata::ObjectRow& item, net::BagKind storage) {
  // Every kind of storage other than the guild's goes by the common bit.
  return (item.Allowed & (storage == net::BagKind::GuildStorage ? GuildStorable : Storable)) != 0;
}

Moves PlanAnswer(const OwnCharacterState& own, const Tables& tables, const net::ItemMove& wish) {
  // For planners that give one move or none.
  const auto only = [&](const std::optional<ItemMoveRecord>& move) {
    return move ? Moves{*move} : NoRoom(own);
  };
  // These three checks stand before the switch so that no planner has to repeat them. Here death
  // forbids only dropping from the bag and dropping gold.
  if (IsDead(own) && (wish.Kind == MoveKind::Drop || wish.Kind == MoveKind::DropGold))
    return Refused(CannotLieThere);
  if (Disturbs(own, wish)) return Refused(CannotLieThere);
  if (TakesCallAway(own, wish)) return Refused(NotThisThing);
  switch (wish.Kind) {
    case MoveKind::Inside:
      return PlanInside(own, tables, wish);
    case MoveKind::AvatarOn:
      return only(PlanCostumeOn(own, tables, wish.Source));
    case MoveKind::AvatarOff:
      return only(PlanCostumeOff(own, wish.Source, wish.Target));
    case MoveKind::Drop:
    case MoveKind::DropFromPet:
      return PlanDrop(own, tables, wish);
    case MoveKind::DropGold:
      // The limit is FreeGold rather than the whole purse, and 0 is refused with the same code.
      if (wish.Gold == 0 || wish.Gold > FreeGold(own)) return Refused(NotEnoughGold);
      return {{.Kind = wish.Kind, .Gold = wish.Gold}};
    case MoveKind::TakeGold:
    case MoveKind::StoreGold:
    case MoveKind::GuildTakeGold:
    case MoveKind::GuildStoreGold:
      if (const auto move = PlanGold(own, wish)) return {*move};
      return Refused(NotEnoughGold);
    case MoveKind::Deposit:
    case MoveKind::Withdraw:
    case MoveKind::GuildDeposit:
    case MoveKind::GuildWithdraw:
      return PlanStore(own, tables, wish);
    case MoveKind::BagToPet:
    case MoveKind::PetToBag:
      return PlanWithPet(own, tables, wish);
    default:
      // Kinds without a rule of their own are left to PlanTransfer; no move from it means a
      // refusal.
      if (const auto move = PlanTransfer(own, tables, wish)) return {*move};
      return Refused(CannotLieThere);
  }
}

Draught DraughtOf(const gamedata::ObjectRow& item) {
  constexpr int Stackable = 3, Draughts = 1, Red = 1, Blue = 2, Green = 3;
  if (!item.AsItem() || item.TypeId2 != Stackable || item.TypeId3 != Draughts) return {};
  const std::uint32_t strength = item.AsItem()->ScrollValue;
  // Green fills both values, red only the first and blue only the second: a green one of strength
  // 120 gives {120, 120}, a red one {120, 0}.
  return {item.TypeId4 == Red || item.TypeId4 == Green ? strength : 0,
          item.TypeId4 == Blue || item.TypeId4 == Green ? strength : 0};
}

bool HasUse(const gamedata::ObjectRow& item) {
  // PlanAnswer refuses whatever isn't listed here, so a new kind of usable thing has to be added
  // to this list as well.
  return DraughtOf(item) || IsFirework(item) || LeadsHome(item) || LeadsBack(item) ||
         CallsBack(item) || CallsPet(item) || PetAidOf(item) != PetAid::None ||
         CuredBy(item) != 0 || TicketCategoryOf(item) != 0 || RenewsSpirit(item) ||
         GrantsSkill(item);
}

bool IsFirework(const gamedata::ObjectRow& item) {
  constexpr int Consumable = 3, Event = 9, Firework = 9;
  return item.TypeId2 == Consumable && item.TypeId3 == Event && item.TypeId4 == Firework &&
         item.AsItem() && !item.EffectSet.empty();
}

net::ItemUsed PlanAnswer(const OwnCharacterState& own, const Tables& tables,
                         const net::UseItem& wish) {
  const gamedata::ObjectRow* row = RowIn(own, tables, wish.Slot);
  // The type word must match the thing that lies in the slot now; if something else has come there
  // since the wish was made, the wrong thing would be used up. Worn slots are refused the same
  // way.
  if (!row || wish.Slot < net::FirstBagSlot || row->TypeWord() != wish.TypeWord)
    return {net::Result::Refused(ItemGone)};
  if (!HasUse(*row)) return {net::Result::Refused(NotReadyYet)};
  // Renewing a spirit concerns two slots, and neither of them may be laid out.
  if (IsLaidOut(own, wish.Slot) || (RenewsSpirit(*row) && IsLaidOut(own, wish.ItemSlot)))
    return {net::Result::Refused(CannotLieThere)};
  const bool getsUp = CallsBack(*row) && wish.TargetId == own.UniqueId;
  // The fallen may use only what calls themselves back, and the living may not call themselves
  // back. Calling somebody else gives false on both sides for a living caster and passes, but a
  // fallen one is refused.
  if (IsDead(own) != getsUp) return {net::Result::Refused(CannotLieThere)};
  // Time may also be meant for one that has gone home.
  const PetAid aid = PetAidOf(*row);
  if (aid != PetAid::None && aid != PetAid::Time && wish.TargetId == 0)
    return {net::Result::Refused(NoPetNeedsIt)};
  if (RenewsSpirit(*row) && !SpiritToRenew(own, tables, wish.ItemSlot))
    return {net::Result::Refused(CannotLieThere)};
  const gamedata::ObjectRow* called = WhomItCalls(*row, tables);
  // Without a row for the pet there is nothing to call, so the thing isn't spent.
  if (CallsPet(*row) && !called) return {net::Result::Refused(NotReadyYet)};
  // What is read or cast, and what calls the same one again, stays.
  if (ReadingTime(*row).count() > 0 || CastingTime(*row, tables.Data()).count() > 0 ||
      (called && !IsHired(PetKindOf(*called))))
    return {
        {}, wish.Slot, std::max<std::uint16_t>(net::ItemIn(own.Inventory, wish.Slot)->Count, 1)};
  // Everything else is spent at once and answers with one less, whereas the branch above reports
  // the count as it is, at least 1.
  return UseUp(own, wish.Slot);
}

bool IsBell(const gamedata::ObjectRow& item) {
  return item.CodeName == "ITEM_MALL_GLOBAL_CHATTING";
}

// HasUse doesn't ask about bells, so they have this way of their own. It needs no target and
// doesn't ask whether the character has fallen.
net::ItemUsed PlanRing(const OwnCharacterState& own, const Tables& tables, std::uint8_t slot) {
  const gamedata::ObjectRow* row = RowIn(own, tables, slot);
  if (!row || !IsBell(*row)) return {net::Result::Refused(ItemGone)};
  if (IsLaidOut(own, slot)) return {net::Result::Refused(CannotLieThere)};
  return UseUp(own, slot);
}

net::SpawnRecord DroppedThing(const Tables& tables, const InventoryItem& item) {
  net::SpawnRecord shown;
  shown.Kind = net::EntityKind::Item;
  shown.RefId = item.RefId;
  shown.Amount = item.Count;
  shown.Plus = item.PlusLevel;
  // For an unknown id the rarity keeps its default; the rest is still shown.
  if (const auto* row = tables.Data().ObjectById(item.RefId)) shown.DropRarity = row->Class;
  return shown;
}

net::SpawnRecord DroppedGold(std::uint64_t gold) {
  constexpr std::uint32_t Coins = 61441, Heap = 61443;
  net::SpawnRecord shown;
  shown.Kind = net::EntityKind::Item;
  // 9,999 still lies there as Coins, 10,000 already as Heap.
  shown.RefId = gold < 10'000 ? Coins : Heap;
  // The shown amount stops at 4294967295, because a bare cast of a larger sum would wrap to a
  // small one.
  shown.Amount = static_cast<std::uint32_t>(std::min<std::uint64_t>(gold, 0xFFFFFFFF));
  return shown;
}

}  // namespace rules
