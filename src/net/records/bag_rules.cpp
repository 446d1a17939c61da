/*
 * Keeps a character's bags in step with moves that have succeeded, and answers questions about
 * slots, stacks and counts. ApplyMove is the way in for moves: kinds listed in Ways go through
 * Shift, the others through a switch that changes gold or ends in Put, Reduce or SetCount. A bag
 * is an unordered vector whose items carry their own slot, so finding one is a search, which
 * relies on at most one item per slot. Erasing or adding can shift items in memory, so a pointer
 * from ItemIn must not be used after Take, Reduce or Put.
 */
#include "net/records/bag_rules.h"

#include <algorithm>
#include <bitset>
#include <span>
#include <utility>

#include "net/records/exchange.h"

namespace net {
namespace {

// The index comes from pointer arithmetic, so item must point into this very vector, not at a
// copy.
void Take(std::vector<InventoryItem>& items, const InventoryItem* item) {
  items.erase(items.begin() + (item - items.data()));
}

// Read in both directions: WayOf searches by kind, KindOfMove by the two bags. Each kind may stand
// here once, as the first match wins.
constexpr BagWay Ways[] = {
    {MoveKind::Inside, BagKind::Own, BagKind::Own},
    {MoveKind::InStorage, BagKind::Storage, BagKind::Storage},
    {MoveKind::Deposit, BagKind::Own, BagKind::Storage},
    {MoveKind::Withdraw, BagKind::Storage, BagKind::Own},
    {MoveKind::InPetBag, BagKind::Pet, BagKind::Pet},
    {MoveKind::PetToBag, BagKind::Pet, BagKind::Own},
    {MoveKind::BagToPet, BagKind::Own, BagKind::Pet},
    {MoveKind::InGuildStorage, BagKind::GuildStorage, BagKind::GuildStorage},
    {MoveKind::GuildDeposit, BagKind::Own, BagKind::GuildStorage},
    {MoveKind::GuildWithdraw, BagKind::GuildStorage, BagKind::Own},
    {MoveKind::BuyBack, BagKind::BuyBack, BagKind::Own},
    {MoveKind::AvatarOff, BagKind::Costumes, BagKind::Own},
    {MoveKind::AvatarOn, BagKind::Own, BagKind::Costumes},
};

// Creates the bag if it isn't there yet, unlike FindItems. The pet's id counts only for Pet; other
// kinds are kept under owner 0, so a stray id can't split them.
std::vector<InventoryItem>& ItemsOf(OwnCharacterState& own, BagKind kind, std::uint32_t pet) {
  if (kind == BagKind::Own) return own.Inventory;
  if (kind == BagKind::Costumes) return own.AvatarItems;
  return own.Bags[{kind, kind == BagKind::Pet ? pet : 0}].Items;
}
// Any kind but the two guild ones leads to the character's own storage.
Bag& StoreOf(OwnCharacterState& own, MoveKind kind) {
  const bool guild = kind == MoveKind::GuildTakeGold || kind == MoveKind::GuildStoreGold;
  return own.Bags[{guild ? BagKind::GuildStorage : BagKind::Storage}];
}

// Taking as many as there are, or more, erases the item, so no stack is left at 0. The reference
// is dead after that.
void Reduce(std::vector<InventoryItem>& items, InventoryItem& item, std::uint16_t by) {
  if (by >= item.Count)
    Take(items, &item);
  else
    item.Count = static_cast<std::uint16_t>(item.Count - by);
}

// From one slot to another, in one bag or between two; a count of 0 means all of it. Equal things
// are joined, others change places.
void Shift(std::vector<InventoryItem>& from, std::vector<InventoryItem>& to, std::uint8_t source,
           std::uint8_t target, std::uint16_t count) {
  // Compares addresses, since within one bag a change of slot is enough, while two bags need the
  // item itself to cross.
  const bool same = &from == &to;
  InventoryItem* item = ItemIn(from, source);
  if (!item || (same && source == target)) return;
  // Asking for more than there is takes what is there: 50 of a stack of 20 gives 20.
  count = count == 0 ? item->Count : std::min(count, item->Count);
  if (InventoryItem* other = ItemIn(to, target)) {
    // The target grows before the source shrinks, because Reduce may erase the source and so move
    // the target in memory.
    if (Joins(*item, *other)) {
      other->Count = static_cast<std::uint16_t>(other->Count + count);
      return Reduce(from, *item, count);
    }
    // Part of a stack can't change places with a different thing, so nothing happens.
    if (count < item->Count) return;
    // Between two bags the contents are swapped, which carries the old slots along; the lines
    // below then set them right. In one bag only the slot numbers are exchanged.
    if (!same) std::swap(*item, *other);
    other->Slot = same ? source : target;
    item->Slot = same ? target : source;
    return;
  }
  if (same && count == item->Count) {
    item->Slot = target;
    return;
  }
  // Copied before Reduce, which may erase the original. 20 of a stack of 50 leaves 30 in the
  // source and makes a new item of 20.
  InventoryItem moved = *item;
  moved.Slot = target;
  moved.Count = count;
  Reduce(from, *item, count);
  to.push_back(std::move(moved));
}

// 256 bits cover each slot that one byte can name.
std::bitset<256> TakenSlots(const std::vector<InventoryItem>& items) {
  std::bitset<256> taken;
  for (const InventoryItem& item : items) taken.set(item.Slot);
  return taken;
}

// Whatever lies in the slot is replaced, not joined, so the item must come with its final count.
void Put(std::vector<InventoryItem>& items, InventoryItem item, std::uint8_t slot) {
  item.Slot = slot;
  if (InventoryItem* there = ItemIn(items, slot))
    *there = std::move(item);
  else
    items.push_back(std::move(item));
}

}  // namespace

const BagWay* WayOf(MoveKind kind) {
  const auto found = std::ranges::find(Ways, kind, &BagWay::Kind);
  return found == std::end(Ways) ? nullptr : found;
}

// Looks whether the answer's body for this kind has a Count part. ApplyMove passes 0 for kinds
// without one, which Shift takes as the whole stack.
bool MayTakePart(MoveKind kind) {
  const auto* body = FindBody(std::span<const moves::Body>(moves::Answers), kind);
  return body && std::ranges::find(body->Parts, MovePart::Count) != body->Parts.end();
}

bool Joins(const InventoryItem& item, const InventoryItem& other) {
  return item.RefId == other.RefId && item.Class == ItemClass::Stackable &&
         item.MagicOptions == other.MagicOptions;
}

const InventoryItem* ItemIn(const std::vector<InventoryItem>& items, int slot) {
  const auto found = std::ranges::find(items, slot, &InventoryItem::Slot);
  return found == items.end() ? nullptr : &*found;
}
InventoryItem* ItemIn(std::vector<InventoryItem>& items, int slot) {
  // as_const picks the const overload; without it this would call itself without end. The cast
  // only gives back the access the caller already had.
  return const_cast<InventoryItem*>(ItemIn(std::as_const(items), slot));
}

// Starts behind the worn slots: with 13 and 14 taken and a BagSize of 45 it gives 15. Empty when
// the bag is full.
std::optional<std::uint8_t> FirstFreeSlot(const OwnCharacterState& own) {
  const auto taken = TakenSlots(own.Inventory);
  for (std::size_t slot = FirstBagSlot; slot < own.BagSize; ++slot)
    if (!taken[slot]) return static_cast<std::uint8_t>(slot);
  return {};
}

int CountFreeBagSlots(const OwnCharacterState& own) {
  const auto taken = TakenSlots(own.Inventory);
  int free = 0;
  for (std::size_t slot = FirstBagSlot; slot < own.BagSize; ++slot) free += !taken[slot];
  return free;
}

bool ShieldAllowedWith(int weaponKind) {
  constexpr int OneHanded[] = {0, 2, 3, 7, 10, 15};  // none, swords, a blade, wands
  return std::ranges::find(OneHanded, weaponKind) != std::end(OneHanded);
}

int CountBagItems(const OwnCharacterState& own, std::uint32_t refId) {
  int count = 0;
  // Worn things are left out, and an item with a count of 0 still counts as one.
  for (const InventoryItem& item : own.Inventory)
    if (item.RefId == refId && item.Slot >= FirstBagSlot) count += std::max<int>(1, item.Count);
  return count;
}

// An empty slot is left as it is: a count alone can't make an item.
void SetCount(OwnCharacterState& own, std::uint8_t slot, std::uint16_t count) {
  InventoryItem* item = ItemIn(own.Inventory, slot);
  if (!item) return;
  if (count > 0)
    item->Count = count;
  else
    Take(own.Inventory, item);
}

const std::vector<InventoryItem>* FindItems(const OwnCharacterState& own, const BagId& bag) {
  if (bag.Kind == BagKind::Own) return &own.Inventory;
  if (bag.Kind == BagKind::Costumes) return &own.AvatarItems;
  // Uses find, not [], so that asking never creates a bag. The owner must match too.
  const auto found = own.Bags.find(bag);
  return found == own.Bags.end() ? nullptr : &found->second.Items;
}

// End is one past the last slot, so costumes lie in 0 to 4. A missing bag gives an empty range.
SlotRange SlotsOf(const OwnCharacterState& own, const BagId& bag) {
  constexpr int Costumes = 5;
  if (bag.Kind == BagKind::Own) return {FirstBagSlot, own.BagSize};
  if (bag.Kind == BagKind::Costumes) return {0, Costumes};
  const auto found = own.Bags.find(bag);
  return {0, found == own.Bags.end() ? 0 : found->second.Size};
}

std::optional<MoveKind> KindOfMove(BagKind from, BagKind to) {
  // BuyBack is passed over, so that pair of bags gives no kind here, though WayOf still knows it.
  for (const BagWay& way : Ways)
    if (way.From == from && way.To == to && way.Kind != MoveKind::BuyBack) return way.Kind;
  return {};
}

void ApplyMove(OwnCharacterState& own, const ItemMoveRecord& moved) {
  // A refused move changes nothing.
  if (!moved.Result.Done()) return;
  if (const BagWay* way = WayOf(moved.Kind))
    return Shift(ItemsOf(own, way->From, moved.PetId), ItemsOf(own, way->To, moved.PetId),
                 moved.Source, moved.Target, MayTakePart(moved.Kind) ? moved.Count : 0);
  switch (moved.Kind) {
    case MoveKind::Gained:
      // A target of PurseSlot means gold was gained, and Item isn't looked at.
      if (moved.Target == PurseSlot)
        own.Gold += moved.Gold;
      else
        Put(own.Inventory, moved.Item, moved.Target);
      return;
    case MoveKind::OpenCube:
      // The cube goes first: if its content lands in the same slot, the other order would delete
      // what was just put there.
      SetCount(own, moved.Source, 0);
      return Put(own.Inventory, moved.Item, moved.Target);
    case MoveKind::Drop:
      return SetCount(own, moved.Source, 0);
    case MoveKind::DropGold:
      // Gold is unsigned, so the loss is capped at what is there: 100 less 150 gives 0 instead of
      // wrapping round.
      own.Gold -= std::min(own.Gold, moved.Gold);
      return;
    case MoveKind::Gone:
      // Unlike in Shift, a count of 0 doesn't mean all here: it leaves a stack untouched.
      if (InventoryItem* item = ItemIn(own.Inventory, moved.Source))
        Reduce(own.Inventory, *item, moved.Count);
      return;
    case MoveKind::UseInPlace:
      if (InventoryItem* item = ItemIn(own.Inventory, moved.Source))
        Reduce(own.Inventory, *item, 1);
      return;
    case MoveKind::Buy:
    case MoveKind::BuyWithTokens:
    case MoveKind::BuyFromMall:
      for (const InventoryItem& item : moved.Items) Put(own.Inventory, item, item.Slot);
      return;
    case MoveKind::Sell:
      if (InventoryItem* item = ItemIn(own.Inventory, moved.Source)) {
        // Copied before Reduce can erase it. The index becomes its slot in the BuyBack bag, where
        // a later BuyBack move looks for it as Source.
        InventoryItem sold = *item;
        sold.Count = std::min(moved.Count, item->Count);
        Reduce(own.Inventory, *item, moved.Count);
        if (moved.BuyBackIndex != NeverBack)
          Put(own.Bags[{BagKind::BuyBack}].Items, std::move(sold), moved.BuyBackIndex);
      }
      return;
    case MoveKind::IntoExchange:
    case MoveKind::OutOfExchange:
    case MoveKind::ExchangeGold:
      return ApplyOwnOffer(own, moved);
    case MoveKind::TakeGold:
    case MoveKind::GuildTakeGold: {
      Bag& store = StoreOf(own, moved.Kind);
      store.Gold -= std::min(store.Gold, moved.Gold);
      own.Gold += moved.Gold;
      return;
    }
    case MoveKind::StoreGold:
    case MoveKind::GuildStoreGold:
      own.Gold -= std::min(own.Gold, moved.Gold);
      StoreOf(own, moved.Kind).Gold += moved.Gold;
      return;
    case MoveKind::BuyIntoTransport:
      return Put(ItemsOf(own, BagKind::Pet, moved.PetId), moved.Item, moved.Target);
    case MoveKind::DropFromPet:
    case MoveKind::SellFromTransport: {
      std::vector<InventoryItem>& bag = ItemsOf(own, BagKind::Pet, moved.PetId);
      // A drop takes the whole stack whatever Count says; a sale takes only Count.
      if (InventoryItem* item = ItemIn(bag, moved.Source))
        Reduce(bag, *item, moved.Kind == MoveKind::DropFromPet ? item->Count : moved.Count);
      return;
    }
    default:
      return;  // between two bags: done above
  }
}

}  // namespace net
