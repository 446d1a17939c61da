/*
 * Lets a player load a transport cart with trade goods from a trader's shop and sell them out of
 * it again, and tells clients what percentage each good brings. A wish goes through Load or
 * Unload, which check the trader and the cart and get a plan from the rules. The handlers in
 * AddTraders then enter a done trade in the ledger and hand the plan to Settle. The percentages
 * lie in the realm's TradeFair, which Unload reads and the price order writes.
 */
#include "realm/town/traders.h"

#include "gamedata/tables/shop_table.h"
#include "net/records/bag_rules.h"
#include "net/records/trade_prices.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/moves.h"
#include "realm/town/counter.h"
#include "realm/town/fortresses.h"
#include "realm/world/talks.h"
#include "rules/things.h"
#include "rules/trade_goods.h"

// Who buys and sells what only carts carry.
namespace realm {
namespace {

using net::ItemMove;
using net::MoveKind;
using net::TalkOption;

// The cart that the wish names has to be his.
bool HasCart(Client& client, std::uint32_t id) {
  const Servant* hired = Servants::HiredBy(client);
  // A cart with no Hp left neither loads nor sells, even while it is still hired.
  return hired && hired->Id() == id && hired->Kind == rules::PetKind::Transport &&
         hired->Pet.Hp > 0;
}

// This only plans. The good comes from the shop table, by the trader's code name and the wished
// tab and slot, and the plan also gets the tax for this client and trader.
rules::Trade Load(Realm& realm, Client& client, const ItemMove& wish) {
  const rules::Trade refused{{{.Result = net::Result::Refused(rules::NotHere)}}};
  const Entity* trader = PartnerFor(realm, client, wish.NpcId, TalkOption::TradeGoods);
  if (!trader || !HasCart(client, wish.PetId)) return refused;
  const rules::Tables& tables = realm.Tables;
  const auto* good = tables.Data().Shops->Find(tables.Items().Find(trader->Shown.RefId)->CodeName,
                                               wish.Tab, wish.ShopSlot);
  if (!good) return refused;
  return rules::PlanLoading(client.Character->State, tables, *good, wish,
                            realm.Use<Fortresses>().TaxFor(client, *trader));
}

rules::Trade Unload(Realm& realm, Client& client, const ItemMove& wish) {
  if (!PartnerFor(realm, client, wish.NpcId, TalkOption::TradeGoods) ||
      !HasCart(client, wish.PetId))
    return {{{.Result = net::Result::Refused(rules::NotHere)}}};
  // With nothing in that slot the percentage of good 0 is asked for, and PlanUnloading still gets
  // the wish to answer it.
  const auto* carried = net::FindItems(client.Character->State, {net::BagKind::Pet, wish.PetId});
  const net::InventoryItem* item = carried ? net::ItemIn(*carried, wish.Source) : nullptr;
  return rules::PlanUnloading(client.Character->State, realm.Tables, wish,
                              realm.Use<TradeFair>().PercentOf(item ? item->RefId : 0));
}

// So much of it, for the books: a cart is nobody's bag.
net::InventoryItem Loaded(net::InventoryItem item, std::uint16_t count) {
  // The stack may be larger than what was traded: 20 sold out of 50 are booked as 20.
  item.Count = count;
  return item;
}

}  // namespace

bool DealsInTradeGoods(const gamedata::ObjectRow& npc) {
  return npc.CodeName == "NPC_CH_SPECIALTY";
}

std::uint16_t TradeFair::PercentOf(std::uint32_t good) const {
  const auto found = percents_.find(good);
  return found == percents_.end() ? 100 : found->second;
}

void TradeFair::Tell(Client& client) const {
  net::TradePrices told;
  // The whole list goes out each time, with 100 for goods that have no entry.
  for (const gamedata::ObjectRow& item : realm_.Tables.Items().All())
    if (rules::IsTradeGood(item)) told.Prices.push_back({item.Id, PercentOf(item.Id)});
  client.Send(told);
}

void AddTraders(Realm& realm) {
  auto& fair = realm.Use<TradeFair>();
  realm.Use<Talks>().Offer(TalkOption::TradeGoods, DealsInTradeGoods,
                           [&fair](Client& client, Entity&) { fair.Tell(client); });
  auto& moves = realm.Use<ItemMoves>();
  moves.On(MoveKind::BuyIntoTransport, [&realm](Client& client, const ItemMove& wish) {
    const rules::Trade trade = Load(realm, client, wish);
    if (trade.Done())
      for (const net::ItemMoveRecord& move : trade.Moves)
        realm.Use<Ledger>().Appears(Loaded(move.Item, move.Count), 0);
    Settle(client, trade);
  });
  moves.On(MoveKind::SellFromTransport, [&realm](Client& client, const ItemMove& wish) {
    const rules::Trade trade = Unload(realm, client, wish);
    if (trade.Done()) {
      const auto* carried =
          net::FindItems(client.Character->State, {net::BagKind::Pet, wish.PetId});
      // The books come before Settle, because the thing is read from its slot in the cart as it
      // was before the trade. This relies on a done trade having a move.
      realm.Use<Ledger>().Vanishes(
          Loaded(*net::ItemIn(*carried, wish.Source), trade.Moves.front().Count), 0);
    }
    Settle(client, trade);
  });
  realm.On<net::AskTradePrices>(
      [&fair](Client& client, const net::AskTradePrices&) { fair.Tell(client); });
  // "!price 2147 130": traders pay 130 percent for that.
  realm.OnOrder("price", [&fair](Client& client, const Order& order) {
    // The new percentage counts at once for sales by everybody, but only whoever gave the order is
    // told here.
    fair.Set(order.Number(0), order.Number<std::uint16_t>(1, 100));
    fair.Tell(client);
  });
}

}  // namespace realm
