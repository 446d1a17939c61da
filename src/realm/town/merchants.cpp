/*
 * Trades with merchants: buying, selling, buying back what was sold, and mending. The handlers
 * check that the client is in talk with a fitting NPC, let a rules function plan the outcome from
 * the character's state, and only then settle, send and pay. A plan carries its own refusal, so a
 * failed one still reaches the client, but costs nothing. AddMerchants hooks the handlers to item
 * moves and messages, after OfferAll has told the talks which NPC offers what.
 */
#include "net/records/merchants.h"

#include "gamedata/tables/shop_table.h"
#include "net/records/bag_rules.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/moves.h"
#include "realm/town/counter.h"
#include "realm/town/fortresses.h"
#include "realm/town/traders.h"
#include "realm/world/talks.h"
#include "rules/things.h"
#include "rules/trade.h"

// Who buys and sells, and who mends what is worn down.
namespace realm {
namespace {

using net::ItemMove;
using net::MoveKind;
using net::TalkOption;

const gamedata::ShopTable& ShopsOf(const Realm& realm) {
  return *realm.Tables.Data().Shops;
}

bool HasShop(const Realm& realm, const gamedata::ObjectRow& npc) {
  return !ShopsOf(realm).TabsOf(npc.CodeName).empty();
}

// The buy-back bag is filled from the very list that is sent, so the server and the client see the
// same entries. It has to run after each change to that list, and it also runs when a shop is
// opened.
void TellSold(Client& client) {
  net::OwnCharacterState& own = client.Character->State;
  const net::SoldThings sold = rules::StillThere(own);
  own.Bags[{net::BagKind::BuyBack}].Items = net::ItemsOf(sold);
  client.Send(sold);
}

void Buy(Realm& realm, Client& client, const ItemMove& wish) {
  const Entity* merchant = PartnerFor(realm, client, wish.NpcId, TalkOption::Shop);
  // Each step passes null on to the next, so a missing merchant, row or good all end in the one
  // refusal below.
  const gamedata::ObjectRow* row =
      merchant ? realm.Tables.Items().Find(merchant->Shown.RefId) : nullptr;
  const auto* good = row ? ShopsOf(realm).Find(row->CodeName, wish.Tab, wish.ShopSlot) : nullptr;
  if (!good) return client.Send(net::StoreRefused{rules::ItemGone});
  // The entry lives until the function returns, so the settling happens within its scope.
  const Ledger::Entry entry(client, Ledger::Bought);
  // The merchant can't be null here, since a good was found through him. He is needed once more
  // for the tax of the fortress he stands under.
  Settle(client, rules::PlanPurchase(client.Character->State, realm.Tables, *good, wish,
                                     realm.Use<Fortresses>().TaxFor(client, *merchant)));
}

// There is no check for a merchant in here; callers that need one make it first. That is what lets
// "!sell" work anywhere.
void Sell(Realm& realm, Client& client, const ItemMove& wish) {
  const Ledger::Entry entry(client, Ledger::Sold);
  const rules::Trade sale = rules::PlanSale(client.Character->State, realm.Tables, wish);
  Settle(client, sale);
  if (sale.Done()) TellSold(client);
}

void GiveBack(Realm& realm, Client& client, const net::BuyBack& wish) {
  const Entity* merchant = PartnerFor(realm, client, wish.NpcId, TalkOption::Shop);
  if (!merchant) return client.Send(net::BoughtBack{net::Result::Refused(rules::ItemGone)});
  const auto bought = rules::PlanBuyBack(client.Character->State, realm.Tables, wish.Entry,
                                         realm.Use<Fortresses>().TaxFor(client, *merchant));
  const Ledger::Entry entry(client, Ledger::Back);
  // The message is applied and sent before its result is looked at, so a refusal takes the same
  // way to the client. Gold and the list of sold things change only after success.
  net::ApplyBoughtBack(client.Character->State, bought.Message);
  client.Send(bought.Message);
  if (!bought.Message.Result.Done()) return;
  Pay(client, bought.Gold);
  TellSold(client);
}

void Repair(Realm& realm, Client& client, std::uint32_t npc,
            const std::function<rules::Paid<net::Repaired>(const net::OwnCharacterState&)>& plan) {
  // Mending asks for another talk option than the shop does; OfferAll gives it to the smith alone.
  if (!PartnerFor(realm, client, npc, TalkOption::CloseWithStore))
    return client.Send(net::Repaired{net::Result::Refused(rules::ItemGone)});
  // The plan is called right here and not kept, so callers may capture their message by reference.
  // It sees the state as it was before the mending.
  const auto repaired = plan(client.Character->State);
  net::ApplyRepaired(client.Character->State, repaired.Message);
  client.Send(repaired.Message);
  if (!repaired.Message.Result.Done()) return;
  // Opened only after a success, so a refused repair makes no entry.
  const Ledger::Entry entry(client, Ledger::Used);
  Pay(client, repaired.Gold);
  // Worked out after ApplyRepaired, so the stats are those of the mended things.
  client.Send(StatsOf(*client.Character, realm.Tables));
}

void OfferAll(Realm& realm) {
  auto& talks = realm.Use<Talks>();
  talks.Offer(
      TalkOption::Shop,
      [&realm](const gamedata::ObjectRow& npc) {
        // Dealers in trade goods have shop tabs too, but are left out here.
        return HasShop(realm, npc) && !DealsInTradeGoods(npc);
      },
      [](Client& client, Entity&) { TellSold(client); });
  const auto only = [&talks](TalkOption option, std::string_view who) {
    // The name is kept as a view inside the stored test, so it must outlive the talks. String
    // literals do; a temporary string would not.
    talks.Offer(option, [who](const gamedata::ObjectRow& npc) { return npc.CodeName == who; });
  };
  only(TalkOption::CloseWithStore, "NPC_CH_SMITH");
  only(TalkOption::Guild, "NPC_CH_GUILD_MANAGER");
  only(TalkOption::Gacha, "NPC_CH_GACHA_MACHINE");
}

}  // namespace

void AddMerchants(Realm& realm) {
  OfferAll(realm);
  auto& moves = realm.Use<ItemMoves>();
  // Both ways of buying share one handler; the wish carries its kind on to PlanPurchase.
  for (const MoveKind kind : {MoveKind::Buy, MoveKind::BuyWithTokens})
    moves.On(kind, [&realm](Client& client, const ItemMove& wish) { Buy(realm, client, wish); });
  moves.On(MoveKind::Sell, [&realm](Client& client, const ItemMove& wish) {
    if (!PartnerFor(realm, client, wish.NpcId, TalkOption::Shop))
      return client.Send(net::StoreRefused{rules::ItemGone});
    Sell(realm, client, wish);
  });
  // "!sell 13 14": what lies there is sold, wherever he is.
  realm.OnOrder("sell", [&realm](Client& client, const Order& order) {
    // Each word is a sale of its own, with its own ledger entry and its own list of sold things:
    // "13 14" makes two.
    for (std::size_t i = 0; i < order.Words.size(); ++i) {
      const auto slot = order.Number<std::uint8_t>(i);
      const net::InventoryItem* item = net::ItemIn(client.Character->State.Inventory, slot);
      // Empty slots and those before the first bag slot are passed over. The whole stack goes: a
      // count of 30 sells 30, and a count of 0 is raised to 1.
      if (item && slot >= net::FirstBagSlot)
        Sell(realm, client,
             {.Kind = MoveKind::Sell,
              .Source = slot,
              .Count = std::max<std::uint16_t>(1, item->Count)});
    }
  });
  realm.On<net::BuyBack>(
      [&realm](Client& client, const net::BuyBack& wish) { GiveBack(realm, client, wish); });
  realm.On<net::RepairItem>([&realm](Client& client, const net::RepairItem& wish) {
    Repair(realm, client, wish.NpcId, [&](const net::OwnCharacterState& own) {
      return rules::PlanRepair(own, realm.Tables, wish.Slot);
    });
  });
  realm.On<net::RepairAll>([&realm](Client& client, const net::RepairAll& wish) {
    Repair(realm, client, wish.NpcId, [&realm](const net::OwnCharacterState& own) {
      return rules::PlanRepairOfAll(own, realm.Tables);
    });
  });
}

}  // namespace realm
