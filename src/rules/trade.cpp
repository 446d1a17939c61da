/*
 * Reckons prices and plans purchases, sales, buying back and repairs, without touching the
 * character it is given. Each plan first checks the wish against the tables and the bag, then the
 * gold, and answers either with what is to happen and the change of gold, or with a single refusal
 * and no gold. Where several things must fit one after another, they are tried on a copy of the
 * bag. The repair plans and the shown costs share one formula, so that what is displayed is also
 * what is charged.
 */
#include "rules/trade.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/shop_table.h"
#include "net/records/bag_rules.h"
#include "rules/bag_moves.h"
#include "rules/laid_out.h"
#include "rules/pets.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace rules {

using gamedata::ObjectRow;
using net::InventoryItem;
using net::ItemMoveRecord;
using net::MoveKind;
using net::OwnCharacterState;

namespace {

// Prices from the tables are held within this, so that multiplying one by a 16-bit count still
// fits into 64 bits.
constexpr std::int64_t MostGold = 1'000'000'000'000;  // that one thing may cost
constexpr std::size_t MostSold = 30;                  // one page of what can be bought back

std::int64_t Sane(std::int64_t price) {
  return std::clamp<std::int64_t>(price, 0, MostGold);
}

// Expects no amount below 0: the cast would turn it into a huge one.
bool HasGold(const OwnCharacterState& own, std::int64_t gold) {
  return static_cast<std::uint64_t>(gold) <= FreeGold(own);
}

// The refusal is the only record, because Trade::Done looks at the first one.
Trade RefusedTrade(std::uint16_t code) {
  return {{{.Result = net::Result::Refused(code)}}};
}

template <class Answer>
Paid<Answer> RefusedWith(std::uint16_t code) {
  return {{.Result = net::Result::Refused(code)}};
}

// The bag alone, to try what fits.
OwnCharacterState BagOf(const OwnCharacterState& own) {
  OwnCharacterState bag;
  bag.BagSize = own.BagSize;
  bag.Inventory = own.Inventory;
  bag.LaidOut = own.LaidOut;
  return bag;
}

// False: there are too few of them.
bool TakeTokens(OwnCharacterState& bag, const Tables& tables, std::int64_t count,
                std::vector<ItemMoveRecord>& moves) {
  // ApplyMove changes the inventory of the bag, so the loop runs over a copy of it.
  const std::vector<InventoryItem> before = bag.Inventory;
  for (const InventoryItem& item : before) {
    const ObjectRow* row = tables.Data().ObjectById(item.RefId);
    if (count == 0 || item.Slot < net::FirstBagSlot || IsLaidOut(bag, item.Slot) || !row ||
        !IsToken(*row))
      continue;
    // A price of 7 with stacks of 5 and 4 takes 5 and then 2. If the tokens run out, the bag and
    // the moves are left half done, and the caller has to throw both away.
    const auto taken = static_cast<std::uint16_t>(std::min<std::int64_t>(count, item.Count));
    moves.push_back({.Kind = MoveKind::Gone, .Source = item.Slot, .Count = taken});
    net::ApplyMove(bag, moves.back());
    count -= taken;
  }
  return count == 0;
}

// False: there is no room for all of it.
bool PutGoods(OwnCharacterState& bag, const Tables& tables, const gamedata::ShopGood& good,
              const ObjectRow& row, ItemMoveRecord& bought) {
  const int stack = row.TypeId2 == 3 ? std::max(1, row.AsItem()->MaxStack) : 1;
  // 250 pieces with a stack of 100 become 100, 100 and 50. Each part is laid into the bag before
  // the next is planned, so that the next one sees the room already taken.
  for (int left = good.Count * bought.Count; left > 0;) {
    const int count = std::min(left, stack);
    InventoryItem item = NewItem(row, 0, static_cast<std::uint16_t>(count));
    item.PlusLevel = good.Plus;
    const auto gained = PlanGain(bag, tables, std::move(item));
    if (!gained) return false;
    net::ApplyMove(bag, *gained);
    bought.Items.push_back(gained->Item);
    left -= count;
  }
  return true;
}

const InventoryItem* FindSold(const OwnCharacterState& own, std::uint8_t entry) {
  const auto* sold = net::FindItems(own, {net::BagKind::BuyBack});
  return sold ? net::ItemIn(*sold, entry) : nullptr;
}

}  // namespace

const gamedata::FortressRow* FortressOver(const Tables& tables, std::string_view npcCode) {
  for (const gamedata::FortressRow& fortress : tables.Data().Fortresses->All())
    if (std::ranges::find(fortress.Npcs, npcCode) != fortress.Npcs.end()) return &fortress;
  return nullptr;
}

// Only a tax above 0 is waived for the holder, a discount stays: 15 becomes 0, but -5 remains -5.
int TaxFor(int tax, bool holdsFortress) {
  return holdsFortress ? std::min(tax, 0) : tax;
}

// Hundreds and the rest apart: a dear thing must not overflow.
std::int64_t WithTax(std::int64_t price, int tax) {
  // 250 with a tax of 10 is 250 + 2 * 10 + 50 * 10 / 100 = 275. Fractions are dropped, and a
  // discount of more than 100 percent ends at 0 instead of paying the buyer.
  return std::max<std::int64_t>(0, price + price / 100 * tax + price % 100 * tax / 100);
}

// Taxes apply to gold alone; a price in tokens is a number of things and stays as it is.
std::int64_t PriceOf(const gamedata::ShopGood& good, int tax) {
  const std::int64_t price = Sane(good.Price);
  return good.PaidIn == gamedata::Currency::Gold ? WithTax(price, tax) : price;
}

std::int64_t SellPriceOf(const ObjectRow& item) {
  return item.AsItem() ? Sane(item.AsItem()->SellPrice) : 0;
}

std::int64_t BuyBackPriceOf(const ObjectRow& item, int tax) {
  return WithTax(SellPriceOf(item), tax);
}

// Also limits what PlanPurchase accepts, so a window that offers more would be refused. A stack
// size below 1 counts as 1.
int MostForOnePurchase(const ObjectRow& item) {
  constexpr int Unstacked = 5, Stackable = 3;
  return item.TypeId2 == Stackable && item.AsItem() ? std::max(1, item.AsItem()->MaxStack)
                                                    : Unstacked;
}

bool IsToken(const ObjectRow& item) {
  return item.TypeId1 == 3 && item.TypeId2 == 3 && item.TypeId3 == 5 && item.TypeId4 == 1;
}

std::uint16_t RefusalOfSale(const ObjectRow& row) {
  return row.CanSell == 0 ? NotThisThing : std::uint16_t{0};
}

// That the pet is out is told first, even if its kind could not be sold anyway.
std::uint16_t RefusalOfSale(const ObjectRow& row, const InventoryItem& item) {
  return IsOut(item) ? PetIsOut : RefusalOfSale(row);
}

bool ComesBack(const ObjectRow& item) {
  return !item.MallItem;
}

bool WearsOut(const ObjectRow& item) {
  return item.AsItem() && item.TypeId2 == 1 && item.AsItem()->MaxDurability > 0;
}

bool MayBeRepaired(const ObjectRow& row, const InventoryItem& item) {
  return WearsOut(row) && item.RentKind == 0;
}

// The share of the price that the lost durability makes up, rounded up. At a price of 1000 and 7
// of 60 missing it is (7000 + 59) / 60 = 117. Anything damaged costs at least 1, even with a price
// of 0, so that 0 can only mean that there is nothing to mend; both repair plans rely on that.
std::int64_t RepairCost(const ObjectRow& row, const InventoryItem& item) {
  if (!MayBeRepaired(row, item)) return 0;
  const std::int64_t greatest = row.AsItem()->MaxDurability;
  const std::int64_t missing = greatest - static_cast<std::int64_t>(item.Durability);
  if (missing <= 0) return 0;
  return std::max<std::int64_t>(1, (Sane(row.AsItem()->Price) * missing + greatest - 1) / greatest);
}

// Leaves out the same things as PlanRepairOfAll, so both come to the same sum.
std::int64_t RepairCostOfAll(const OwnCharacterState& own, const Tables& tables) {
  std::int64_t cost = 0;
  for (const InventoryItem& item : own.Inventory) {
    const ObjectRow* row = tables.Data().ObjectById(item.RefId);
    if (row && !IsLaidOut(own, item.Slot)) cost += RepairCost(*row, item);
  }
  return cost;
}

Trade PlanPurchase(const OwnCharacterState& own, const Tables& tables,
                   const gamedata::ShopGood& good, const net::ItemMove& wish, int tax) {
  const ObjectRow* row = tables.Data().ObjectById(good.RefId);
  const bool forTokens = good.PaidIn == gamedata::Currency::Tokens;
  // The wish must name the way of paying that the good asks for, or tokens could be passed off as
  // gold and the other way round.
  if (!row || forTokens != (wish.Kind == MoveKind::BuyWithTokens) || wish.Count == 0 ||
      wish.Count > MostForOnePurchase(*row))
    return RefusedTrade(ItemGone);
  const std::int64_t price = PriceOf(good, tax) * wish.Count;
  OwnCharacterState bag = BagOf(own);
  Trade trade;
  if (!forTokens) {
    if (!HasGold(own, price)) return RefusedTrade(NotEnoughGold);
    // Gold only changes on paper here, while tokens leave the trial bag at once, so a slot that
    // they empty can already take the goods.
    trade.Gold = -price;
  } else if (!TakeTokens(bag, tables, price, trade.Moves)) {
    return RefusedTrade(NotEnoughTokens);
  }
  ItemMoveRecord bought{
      .Kind = wish.Kind, .Count = wish.Count, .Tab = wish.Tab, .ShopSlot = wish.ShopSlot};
  // A refusal replaces the whole trade, so the token moves gathered so far are dropped with it.
  // Otherwise they come before the purchase, in the order in which they were tried.
  if (!PutGoods(bag, tables, good, *row, bought)) return RefusedTrade(BagFull);
  trade.Moves.push_back(std::move(bought));
  return trade;
}

Trade PlanSale(const OwnCharacterState& own, const Tables& tables, const net::ItemMove& wish) {
  const InventoryItem* item = net::ItemIn(own.Inventory, wish.Source);
  const ObjectRow* row = item ? tables.Data().ObjectById(item->RefId) : nullptr;
  if (!row || wish.Count == 0) return RefusedTrade(ItemGone);
  if (wish.Source < net::FirstBagSlot) return RefusedTrade(TakeItOffFirst);
  if (const std::uint16_t refusal = RefusalOfSale(*row, *item)) return RefusedTrade(refusal);
  if (Disturbs(own, wish)) return RefusedTrade(CannotLieThere);
  const auto* sold = net::FindItems(own, {net::BagKind::BuyBack});
  // A wish for more than lies there sells what there is; a thing with a count of 0 is sold as one.
  const std::uint16_t count = std::min(wish.Count, std::max<std::uint16_t>(1, item->Count));
  // The sold thing goes behind the others: with four in the list it gets entry 4. StillThere
  // numbers them from 0 without gaps, so the size is then the next free entry.
  const std::size_t entry = ComesBack(*row) ? sold ? sold->size() : 0 : net::NeverBack;
  return {{{.Kind = MoveKind::Sell,
            .Source = wish.Source,
            .Count = count,
            .BuyBackIndex = static_cast<std::uint8_t>(entry)}},
          SellPriceOf(*row) * count};
}

Paid<net::BoughtBack> PlanBuyBack(const OwnCharacterState& own, const Tables& tables,
                                  std::uint8_t entry, int tax) {
  const InventoryItem* item = FindSold(own, entry);
  const ObjectRow* row = item ? tables.Data().ObjectById(item->RefId) : nullptr;
  if (!row) return RefusedWith<net::BoughtBack>(ItemGone);
  // The whole entry comes back at once, so the price is for all of its pieces.
  const std::int64_t price = BuyBackPriceOf(*row, tax) * std::max<int>(1, item->Count);
  if (!HasGold(own, price)) return RefusedWith<net::BoughtBack>(NotEnoughGold);
  const auto gained = PlanGain(own, tables, *item);
  if (!gained) return RefusedWith<net::BoughtBack>(BagFull);
  return {{.Entry = entry, .Target = gained->Target, .Item = gained->Item}, -price};
}

Paid<net::Repaired> PlanRepair(const OwnCharacterState& own, const Tables& tables,
                               std::uint8_t slot) {
  const InventoryItem* item = net::ItemIn(own.Inventory, slot);
  const ObjectRow* row = item ? tables.Data().ObjectById(item->RefId) : nullptr;
  if (!row || !MayBeRepaired(*row, *item)) return RefusedWith<net::Repaired>(CannotBeRepaired);
  if (IsLaidOut(own, slot)) return RefusedWith<net::Repaired>(CannotLieThere);
  const std::int64_t cost = RepairCost(*row, *item);
  // Asked before the gold, so that an undamaged thing is never refused for lack of money.
  if (cost == 0) return RefusedWith<net::Repaired>(NothingToRepair);
  if (!HasGold(own, cost)) return RefusedWith<net::Repaired>(NotEnoughGold);
  return {{.Things = {{slot, static_cast<std::uint32_t>(row->AsItem()->MaxDurability)}}}, -cost};
}

Paid<net::Repaired> PlanRepairOfAll(const OwnCharacterState& own, const Tables& tables) {
  Paid<net::Repaired> repaired;
  for (const InventoryItem& item : own.Inventory) {
    const ObjectRow* row = tables.Data().ObjectById(item.RefId);
    const std::int64_t cost = row && !IsLaidOut(own, item.Slot) ? RepairCost(*row, item) : 0;
    // Also skips things without a row, which the lines below would otherwise read.
    if (cost == 0) continue;
    repaired.Gold -= cost;
    repaired.Message.Things.push_back(
        {item.Slot, static_cast<std::uint32_t>(row->AsItem()->MaxDurability)});
  }
  // Costs are subtracted one by one, so 0 means that nothing was damaged. If the gold doesn't
  // reach for all of it, nothing is repaired, not even a part.
  if (repaired.Gold == 0) return RefusedWith<net::Repaired>(NothingToRepair);
  if (!HasGold(own, -repaired.Gold)) return RefusedWith<net::Repaired>(NotEnoughGold);
  return repaired;
}

net::SoldThings StillThere(const OwnCharacterState& own) {
  net::SoldThings sold;
  const auto* items = net::FindItems(own, {net::BagKind::BuyBack});
  if (!items) return sold;
  std::vector<InventoryItem> things = *items;
  std::ranges::sort(things, {}, &InventoryItem::Slot);
  // One place is kept free for the next sale: of 30 things the oldest goes, of 33 the four oldest,
  // and 29 remain.
  if (things.size() >= MostSold)
    things.erase(things.begin(),
                 things.begin() + static_cast<std::ptrdiff_t>(things.size() - MostSold + 1));
  // The size before each push is the new number, so they run from 0 in the sorted order.
  for (InventoryItem& thing : things)
    sold.Things.push_back({static_cast<std::uint8_t>(sold.Things.size()), std::move(thing)});
  return sold;
}

}  // namespace rules
