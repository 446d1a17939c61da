#include "net/records/bag_rules.h"

#include <algorithm>
#include <utility>

namespace net {
namespace {

bool Joins(const InventoryItem& item, const InventoryItem& other) {
  return item.RefId == other.RefId && item.Class == ItemClass::Stackable &&
         item.MagicOptions == other.MagicOptions;
}

bool MayLie(const InventoryItem& item, const RecordTables& tables, std::uint8_t slot) {
  if (slot >= FirstBagSlot) return true;
  const auto kind = tables.ItemKindOf(item.RefId);
  return kind && !kind->Costume && kind->WornSlot >= 0 &&
         (kind->WornSlot == slot || (kind->WornSlot == FirstRingSlot && slot == SecondRingSlot));
}

int MostInStack(const InventoryItem& item, const RecordTables& tables) {
  const auto kind = tables.ItemKindOf(item.RefId);
  return kind ? std::max(1, kind->MostInStack) : 1;
}

void Take(std::vector<InventoryItem>& items, const InventoryItem* item) {
  items.erase(items.begin() + (item - items.data()));
}

void MoveInside(OwnCharacterState& own, const ItemMoveRecord& moved) {
  InventoryItem* item = ItemIn(own.Inventory, moved.Source);
  if (!item || moved.Source == moved.Target) return;
  const std::uint16_t count = moved.Count == 0 ? item->Count : std::min(moved.Count, item->Count);
  InventoryItem* other = ItemIn(own.Inventory, moved.Target);
  if (other && Joins(*item, *other)) {
    other->Count = static_cast<std::uint16_t>(other->Count + count);
    return SetCount(own, moved.Source, static_cast<std::uint16_t>(item->Count - count));
  }
  if (count == item->Count) {
    if (other) other->Slot = moved.Source;
    item->Slot = moved.Target;
    return;
  }
  if (other) return;
  InventoryItem part = *item;
  part.Slot = moved.Target;
  part.Count = count;
  item->Count = static_cast<std::uint16_t>(item->Count - count);
  own.Inventory.push_back(std::move(part));
}

// Both have slots of their own.
void MoveBetween(std::vector<InventoryItem>& from, std::vector<InventoryItem>& to,
                 const ItemMoveRecord& moved) {
  const InventoryItem* item = ItemIn(from, moved.Source);
  if (!item) return;
  InventoryItem taken = *item;
  Take(from, item);
  if (const InventoryItem* other = ItemIn(to, moved.Target)) {
    from.push_back(*other);
    from.back().Slot = moved.Source;
    Take(to, other);
  }
  taken.Slot = moved.Target;
  to.push_back(std::move(taken));
}

}  // namespace

const InventoryItem* ItemIn(const std::vector<InventoryItem>& items, int slot) {
  const auto found = std::ranges::find(items, slot, &InventoryItem::Slot);
  return found == items.end() ? nullptr : &*found;
}
InventoryItem* ItemIn(std::vector<InventoryItem>& items, int slot) {
  return const_cast<InventoryItem*>(ItemIn(std::as_const(items), slot));
}

std::optional<std::uint8_t> FirstFreeSlot(const OwnCharacterState& own) {
  for (int slot = FirstBagSlot; slot < own.BagSize; ++slot)
    if (!ItemIn(own.Inventory, slot)) return static_cast<std::uint8_t>(slot);
  return {};
}

std::optional<ItemMoveRecord> PlanMove(const OwnCharacterState& own, const RecordTables& tables,
                                       std::uint8_t from, std::uint8_t to, std::uint16_t count) {
  const InventoryItem* item = ItemIn(own.Inventory, from);
  if (!item || from == to || to >= own.BagSize || !MayLie(*item, tables, to)) return {};
  if (count == 0 || count > item->Count) count = item->Count;
  if (const InventoryItem* other = ItemIn(own.Inventory, to)) {
    if (Joins(*item, *other)) {
      const int room = MostInStack(*item, tables) - other->Count;
      if (room <= 0) return {};
      count = static_cast<std::uint16_t>(std::min<int>(count, room));
    } else if (count < item->Count || !MayLie(*other, tables, from)) {
      return {};
    }
  }
  return ItemMoveRecord{.Source = from, .Target = to, .Count = count};
}

bool ShieldAllowedWith(int weaponKind) {
  constexpr int OneHanded[] = {0, 2, 3, 7, 10, 15};  // none, swords, a blade, wands
  return std::ranges::find(OneHanded, weaponKind) != std::end(OneHanded);
}

std::vector<ItemMoveRecord> PlanMoves(const OwnCharacterState& own, const RecordTables& tables,
                                      std::uint8_t from, std::uint8_t to, std::uint16_t count) {
  const auto move = PlanMove(own, tables, from, to, count);
  if (!move) return {};
  OwnCharacterState after;
  after.BagSize = own.BagSize;
  after.Inventory = own.Inventory;
  ApplyMove(after, *move);
  const InventoryItem* weapon = ItemIn(after.Inventory, WeaponSlot);
  const auto kind = weapon ? tables.ItemKindOf(weapon->RefId) : std::nullopt;
  if (!kind || ShieldAllowedWith(kind->WeaponKind) || !ItemIn(after.Inventory, ShieldSlot))
    return {*move};
  const auto free = FirstFreeSlot(after);
  if (!free) return {};
  const bool newWeapon = from == WeaponSlot || to == WeaponSlot;
  return {*move, {.Source = newWeapon ? ShieldSlot : WeaponSlot, .Target = *free}};
}

std::optional<ItemMoveRecord> PlanCostumeOn(const OwnCharacterState& own,
                                            const RecordTables& tables, std::uint8_t from) {
  const InventoryItem* item = from < FirstBagSlot ? nullptr : ItemIn(own.Inventory, from);
  const auto kind = item ? tables.ItemKindOf(item->RefId) : std::nullopt;
  if (!kind || !kind->Costume || kind->WornSlot < 0) return {};
  return ItemMoveRecord{.Kind = MoveKind::AvatarOn,
                        .Source = from,
                        .Target = static_cast<std::uint8_t>(kind->WornSlot)};
}

std::optional<ItemMoveRecord> PlanCostumeOff(const OwnCharacterState& own, std::uint8_t from,
                                             std::uint8_t to) {
  const bool free = to >= FirstBagSlot && to < own.BagSize && !ItemIn(own.Inventory, to);
  if (!free || !ItemIn(own.AvatarItems, from)) return {};
  return ItemMoveRecord{.Kind = MoveKind::AvatarOff, .Source = from, .Target = to};
}

std::optional<ItemMoveRecord> PlanGain(const OwnCharacterState& own, const RecordTables& tables,
                                       InventoryItem item) {
  ItemMoveRecord gained{.Kind = MoveKind::Gained};
  const int most = MostInStack(item, tables);
  for (const InventoryItem& other : own.Inventory) {
    if (other.Slot < FirstBagSlot || !Joins(item, other) || other.Count + item.Count > most)
      continue;
    gained.Target = item.Slot = other.Slot;
    item.Count = static_cast<std::uint16_t>(item.Count + other.Count);
    gained.Item = std::move(item);
    return gained;
  }
  const auto free = FirstFreeSlot(own);
  if (!free) return {};
  gained.Target = item.Slot = *free;
  gained.Item = std::move(item);
  return gained;
}

int CountBagItems(const OwnCharacterState& own, std::uint32_t refId) {
  int count = 0;
  for (const InventoryItem& item : own.Inventory)
    if (item.RefId == refId && item.Slot >= FirstBagSlot) count += std::max<int>(1, item.Count);
  return count;
}

void SetCount(OwnCharacterState& own, std::uint8_t slot, std::uint16_t count) {
  InventoryItem* item = ItemIn(own.Inventory, slot);
  if (!item) return;
  if (count > 0)
    item->Count = count;
  else
    Take(own.Inventory, item);
}

void ApplyMove(OwnCharacterState& own, const ItemMoveRecord& moved) {
  if (!moved.Result.Done()) return;
  const InventoryItem* item = ItemIn(own.Inventory, moved.Source);
  switch (moved.Kind) {
    case MoveKind::Inside:
      return MoveInside(own, moved);
    case MoveKind::Gained:
      if (moved.Target == PurseSlot) {
        own.Gold += moved.Gold;
        return;
      }
      SetCount(own, moved.Target, 0);
      own.Inventory.push_back(moved.Item);
      own.Inventory.back().Slot = moved.Target;
      return;
    case MoveKind::Drop:
      return SetCount(own, moved.Source, 0);
    case MoveKind::DropGold:
      own.Gold -= std::min(own.Gold, moved.Gold);
      return;
    case MoveKind::Gone:
      if (item)
        SetCount(own, moved.Source,
                 static_cast<std::uint16_t>(item->Count - std::min(item->Count, moved.Count)));
      return;
    case MoveKind::AvatarOff:
      return MoveBetween(own.AvatarItems, own.Inventory, moved);
    case MoveKind::AvatarOn:
      return MoveBetween(own.Inventory, own.AvatarItems, moved);
  }
}

}  // namespace net
