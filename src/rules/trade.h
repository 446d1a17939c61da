#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "net/records/item_moves.h"
#include "net/records/merchants.h"

namespace gamedata {
struct FortressRow;
struct ObjectRow;
struct ShopGood;
}  // namespace gamedata

// What merchants and smiths ask, and what comes of it. The practice server decides by it, so does
// the client where there is no server, and its windows show the same prices.
namespace rules {

class Tables;

// Refusals: the first ones as the game messages of things know them, the others as those of stores.
inline constexpr std::uint16_t NotEnoughTokens = 0x1810, NotHere = 0x183B, TakeItOffFirst = 0x183F;
inline constexpr std::uint16_t CannotBeRepaired = 0x1C11, NothingToRepair = 0x1C12;

// The fortress that takes its taxes of that merchant; null: none does.
const gamedata::FortressRow* FortressOver(const Tables& tables, std::string_view npcCode);
// Taxes are percents; below 0 they make a thing cheaper. Whoever holds the fortress pays none.
int TaxFor(int tax, bool holdsFortress);
std::int64_t WithTax(std::int64_t price, int tax);

// For one of it.
std::int64_t PriceOf(const gamedata::ShopGood& good, int tax);
std::int64_t SellPriceOf(const gamedata::ObjectRow& item);
std::int64_t BuyBackPriceOf(const gamedata::ObjectRow& item, int tax);
int MostForOnePurchase(const gamedata::ObjectRow& item);
bool IsToken(const gamedata::ObjectRow& item);  // some goods cost such things

// 0: it may be sold, as far as its kind goes, and as this one is.
std::uint16_t RefusalOfSale(const gamedata::ObjectRow& row);
std::uint16_t RefusalOfSale(const gamedata::ObjectRow& row, const net::InventoryItem& item);
bool ComesBack(const gamedata::ObjectRow& item);  // what was sold can be bought back

// A smith works on what wears out, unless it is only lent.
bool WearsOut(const gamedata::ObjectRow& item);
bool MayBeRepaired(const gamedata::ObjectRow& row, const net::InventoryItem& item);
std::int64_t RepairCost(const gamedata::ObjectRow& row, const net::InventoryItem& item);
std::int64_t RepairCostOfAll(const net::OwnCharacterState& own, const Tables& tables);

// What moves, in this order, or one refusal; and the gold that comes into the purse, below 0 out of
// it.
struct Trade {
  std::vector<net::ItemMoveRecord> Moves;
  std::int64_t Gold = 0;
  bool Done() const { return Moves.front().Result.Done(); }
};
Trade PlanPurchase(const net::OwnCharacterState& own, const Tables& tables,
                   const gamedata::ShopGood& good, const net::ItemMove& wish, int tax);
Trade PlanSale(const net::OwnCharacterState& own, const Tables& tables, const net::ItemMove& wish);

template <class Answer>
struct Paid {
  Answer Message;
  std::int64_t Gold = 0;
};
Paid<net::BoughtBack> PlanBuyBack(const net::OwnCharacterState& own, const Tables& tables,
                                  std::uint8_t entry, int tax);
Paid<net::Repaired> PlanRepair(const net::OwnCharacterState& own, const Tables& tables,
                               std::uint8_t slot);
Paid<net::Repaired> PlanRepairOfAll(const net::OwnCharacterState& own, const Tables& tables);

// The newest ones can be bought back. Numbered anew, the oldest first, with room for one more.
net::SoldThings StillThere(const net::OwnCharacterState& own);

}  // namespace rules
