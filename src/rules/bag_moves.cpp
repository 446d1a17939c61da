/*
 * Plans moves of items and gold from the character's records and leaves these records unchanged.
 * Each planner checks slots, stacks and room, then returns a record of the move with its final
 * count, or nothing when the move can't be made. PlanMoves builds on PlanMove and adds a second
 * move where weapon and shield don't go together.
 */
#include "rules/bag_moves.h"

#include <algorithm>
#include <utility>

#include "net/records/bag_rules.h"
#include "rules/laid_out.h"

namespace rules {
namespace {

// Bag slots take everything; the slots before them take only the item's own kind of wear. Rings
// are listed under the first ring slot but fit the second as well. The upper end of the bag isn't
// tested here, so PlanMove does that itself.
bool MayLie(const net::InventoryItem& item, const net::RecordTables& tables, std::uint8_t slot) {
  if (slot >= net::FirstBagSlot) return true;
  const auto kind = tables.ItemKindOf(item.RefId);
  return kind && !kind->Costume && kind->WornSlot >= 0 &&
         (kind->WornSlot == slot ||
          (kind->WornSlot == net::FirstRingSlot && slot == net::SecondRingSlot));
}

// An unknown item, or one whose table entry says 0, counts as a stack of one.
int MostInStack(const net::InventoryItem& item, const net::RecordTables& tables) {
  const auto kind = tables.ItemKindOf(item.RefId);
  return kind ? std::max(1, kind->MostInStack) : 1;
}

}  // namespace

// A count of 0, or more than there is, means the whole stack. On a stack that joins, only what
// fits is moved: 30 onto 40 with at most 50 gives a count of 10, and a full stack gives no move.
// Different items trade places, which needs the whole stack and a slot `from` where the other may
// lie.
std::optional<net::ItemMoveRecord> PlanMove(const net::OwnCharacterState& own,
                                            const net::RecordTables& tables, std::uint8_t from,
                                            std::uint8_t to, std::uint16_t count) {
  const net::InventoryItem* item = net::ItemIn(own.Inventory, from);
  if (!item || from == to || to >= own.BagSize || !MayLie(*item, tables, to)) return {};
  if (count == 0 || count > item->Count) count = item->Count;
  if (const net::InventoryItem* other = net::ItemIn(own.Inventory, to)) {
    if (net::Joins(*item, *other)) {
      const int room = MostInStack(*item, tables) - other->Count;
      if (room <= 0) return {};
      count = static_cast<std::uint16_t>(std::min<int>(count, room));
    } else if (count < item->Count || !MayLie(*other, tables, from)) {
      return {};
    }
  }
  return net::ItemMoveRecord{.Source = from, .Target = to, .Count = count};
}

std::vector<net::ItemMoveRecord> PlanMoves(const net::OwnCharacterState& own,
                                           const net::RecordTables& tables, std::uint8_t from,
                                           std::uint8_t to, std::uint16_t count) {
  const auto move = PlanMove(own, tables, from, to, count);
  if (!move) return {};
  // The move is tried on a copy with just the bag in it, so that the check below sees weapon and
  // shield as they would be afterwards.
  net::OwnCharacterState after;
  after.BagSize = own.BagSize;
  after.Inventory = own.Inventory;
  net::ApplyMove(after, *move);
  const net::InventoryItem* weapon = net::ItemIn(after.Inventory, net::WeaponSlot);
  const auto kind = weapon ? tables.ItemKindOf(weapon->RefId) : std::nullopt;
  if (!kind || net::ShieldAllowedWith(kind->WeaponKind) ||
      !net::ItemIn(after.Inventory, net::ShieldSlot))
    return {*move};
  // Searched after the first move, so a slot which that one empties counts as free. Without a free
  // slot the whole plan fails, rather than leaving a weapon and shield that don't go together.
  const auto free = net::FirstFreeSlot(after);
  if (!free) return {};
  // What was just put on stays and the other goes: a move that touches the weapon slot sends the
  // shield to the bag, any other sends the weapon.
  const bool newWeapon = from == net::WeaponSlot || to == net::WeaponSlot;
  return {*move, {.Source = newWeapon ? net::ShieldSlot : net::WeaponSlot, .Target = *free}};
}

std::optional<net::ItemMoveRecord> PlanCostumeOn(const net::OwnCharacterState& own,
                                                 const net::RecordTables& tables,
                                                 std::uint8_t from) {
  const net::InventoryItem* item =
      from < net::FirstBagSlot ? nullptr : net::ItemIn(own.Inventory, from);
  const auto kind = item ? tables.ItemKindOf(item->RefId) : std::nullopt;
  if (!kind || !kind->Costume || kind->WornSlot < 0) return {};
  return net::ItemMoveRecord{.Kind = net::MoveKind::AvatarOn,
                             .Source = from,
                             .Target = static_cast<std::uint8_t>(kind->WornSlot)};
}

// Costumes lie in a list of their own, so `from` counts in `AvatarItems` and `to` in the bag. The
// target must be empty, as nothing is swapped here.
std::optional<net::ItemMoveRecord> PlanCostumeOff(const net::OwnCharacterState& own,
                                                  std::uint8_t from, std::uint8_t to) {
  const bool free = to >= net::FirstBagSlot && to < own.BagSize && !net::ItemIn(own.Inventory, to);
  if (!free || !net::ItemIn(own.AvatarItems, from)) return {};
  return net::ItemMoveRecord{.Kind = net::MoveKind::AvatarOff, .Source = from, .Target = to};
}

// Joins the first stack that can take the whole gain, else uses a free slot; a gain is never
// split. With at most 50, 10 more don't go onto 45 but do go onto 20, and the record then holds
// the new total of 30. Worn items and those laid out are passed over.
std::optional<net::ItemMoveRecord> PlanGain(const net::OwnCharacterState& own,
                                            const net::RecordTables& tables,
                                            net::InventoryItem item) {
  net::ItemMoveRecord gained{.Kind = net::MoveKind::Gained};
  const int most = MostInStack(item, tables);
  for (const net::InventoryItem& other : own.Inventory) {
    if (other.Slot < net::FirstBagSlot || IsLaidOut(own, other.Slot) || !net::Joins(item, other) ||
        other.Count + item.Count > most)
      continue;
    gained.Target = item.Slot = other.Slot;
    item.Count = static_cast<std::uint16_t>(item.Count + other.Count);
    gained.Item = std::move(item);
    return gained;
  }
  const auto free = net::FirstFreeSlot(own);
  if (!free) return {};
  gained.Target = item.Slot = *free;
  gained.Item = std::move(item);
  return gained;
}

std::optional<net::ItemMoveRecord> PlanTransfer(const net::OwnCharacterState& own,
                                                const net::RecordTables& tables,
                                                const net::ItemMove& wish) {
  net::ItemMoveRecord planned{.Kind = wish.Kind, .Source = wish.Source, .Target = wish.Target};
  planned.PetId = wish.PetId;
  const net::BagWay* way = net::WayOf(wish.Kind);
  if (!way) return {};
  const auto name = [&](net::BagKind kind) {
    // Only pets' bags are told apart by an id; the others are looked up with 0, whatever the wish
    // holds.
    return net::BagId{kind, kind == net::BagKind::Pet ? wish.PetId : 0};
  };
  const std::vector<net::InventoryItem>* from = net::FindItems(own, name(way->From));
  const std::vector<net::InventoryItem>* to = net::FindItems(own, name(way->To));
  const net::SlotRange slots = net::SlotsOf(own, name(way->To));
  const net::InventoryItem* item = from ? net::ItemIn(*from, wish.Source) : nullptr;
  const bool stays = way->From == way->To && wish.Source == wish.Target;
  // The source needs no upper bound, since an item was found there. The target may be empty and so
  // is tested at both ends.
  if (!item || !to || stays || wish.Source < net::SlotsOf(own, name(way->From)).First ||
      wish.Target < slots.First || wish.Target >= slots.End)
    return {};
  const bool part = net::MayTakePart(wish.Kind);
  int count = part && wish.Count > 0 ? std::min(wish.Count, item->Count) : item->Count;
  if (const net::InventoryItem* other = net::ItemIn(*to, wish.Target)) {
    if (net::Joins(*item, *other)) {
      const int room = MostInStack(*item, tables) - other->Count;
      // Kinds that can't take a part must fit whole: 30 onto 40 with at most 50 is refused, while
      // the others move 10.
      if (room <= 0 || (!part && room < count)) return {};
      count = std::min(count, room);
    } else if (count < item->Count) {
      return {};
    }
  }
  planned.Count = static_cast<std::uint16_t>(count);
  return planned;
}

std::optional<net::ItemMoveRecord> PlanGold(const net::OwnCharacterState& own,
                                            const net::ItemMove& wish) {
  // Two choices come from the kind: which store is meant, and whether gold leaves it. Taking is
  // limited by the gold in the store, putting in by what FreeGold allows; a store that isn't among
  // the character's bags gives no move.
  const bool guild =
      wish.Kind == net::MoveKind::GuildTakeGold || wish.Kind == net::MoveKind::GuildStoreGold;
  const auto store = own.Bags.find({guild ? net::BagKind::GuildStorage : net::BagKind::Storage});
  const bool out =
      wish.Kind == net::MoveKind::TakeGold || wish.Kind == net::MoveKind::GuildTakeGold;
  if (store == own.Bags.end() || wish.Gold == 0) return {};
  if (wish.Gold > (out ? store->second.Gold : FreeGold(own))) return {};
  return net::ItemMoveRecord{.Kind = wish.Kind, .Gold = wish.Gold};
}

}  // namespace rules
