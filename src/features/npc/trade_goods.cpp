/*
 * Buys trade goods into the own transport and sells them out of it, one stack or the whole load.
 * Each deal first shows a price and is checked again when it is confirmed, because shop, cart and
 * prices can change while the question is open. Prices are the usual ones scaled by percentages
 * that the server tells, kept for the session. Selling everything works through a queue: each sale
 * is sent when the server has confirmed the one before, and a refusal, a changed price, silence or
 * the end of the talk empties it. The talk must offer the trade, and a living transport must be
 * out.
 */
#include "features/npc/trade_goods.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/npc/shop.h"
#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_page.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/shop_table.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "net/records/bag_rules.h"
#include "net/records/party.h"
#include "net/records/trade_prices.h"
#include "net/session/game_session.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "rules/trade_goods.h"

namespace hud {
class InventoryWindow;
}

namespace features {

namespace {

constexpr std::uint8_t Things = 1;  // the category of their game messages

}  // namespace

TradeGoods::TradeGoods(const Services& services)
    : services_(services), deal_(services.Kit), info_(services.Kit) {
  FillWindows();
  services_.Store.TradeOpened = [this] { ShowCart(); };
  services_.Store.AskTradeGood = [this](int tab, int slot) { AskTradeGoodsBuyAmount(tab, slot); };
  services_.Store.SellTradeGood = [this](const Item& item) { AskTransportSellAmount(item); };
  services_.Page.MaySellGoods = [this] { return MaySell(); };
  services_.Page.SellGood = [this](const Item& item) { AskTransportSellAmount(item); };
  services_.Page.SellAllGoods = [this] { SellAllTradeGoods(); };
  // With the talk gone no deal can be closed any more, so the windows shut, the cart gives the
  // bag's place back and unsent sales are dropped.
  ended_ = services_.Talk.Ended.Subscribe([this] {
    deal_.Open = info_.Open = false;
    services_.Page.LeaveBagsPlace();
    queue_.clear();
  });
  services.Kit.Show(deal_);
  services.Kit.Show(info_);
}

void TradeGoods::FillWindows() {
  info_.Goods = [this] {
    std::vector<hud::TradeInfoPanel::Good> goods;
    const gamedata::GameDataContext& data = services_.Kit.Skin().Data();
    // The panel lists every trade good in the game data, not just those sold here. A good that the
    // server hasn't priced yet stands at 100 percent.
    for (const gamedata::ObjectRow& row : services_.Tables.Data().Objects->All())
      if (rules::IsTradeGood(row))
        goods.push_back({row.Id, std::string(data.LookUpText(row.NameKey)), PercentOf(row.Id)});
    return goods;
  };
  info_.AskPrice = [this](std::uint32_t refId) { session_->Send(net::AskTradePrices{refId}); };
  services_.Menu.AddRows([this](NpcMenu::Rows& rows) {
    if (services_.Talk.Offers(net::TalkOption::TradeGoods))
      rows.push_back({.Text = std::string(services_.Kit.Skin().Word("Trade info")),
                      .Key = "TVM_W_TRADE_INFO",
                      .Act = [this] {
                        // The panel opens before the prices are there; the answer comes as
                        // TradePrices and refreshes it.
                        info_.Open = true;
                        info_.AskPrice(0);
                      }});
  });
}

void TradeGoods::OnSession(net::GameSession& session) {
  session_ = &session;
  // Percentages and waiting sales hold for one session only. Until the new one tells its prices,
  // PercentOf falls back to 100.
  percents_.clear();
  queue_.clear();
  heard_.clear();
  heard_.push_back(session.On<net::TradePrices>([this](const net::TradePrices& told) {
    // The told prices are merged in, so goods that an answer doesn't name keep the percentage
    // heard before.
    for (const net::TradePrices::Price& price : told.Prices) percents_[price.Good] = price.Percent;
    info_.Changed();
  }));
  heard_.push_back(
      session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { Hear(moved); }));
}

// The prices belong to the menu that has opened them.
void TradeGoods::Tick(double now) {
  constexpr double Patience = 5;  // seconds, for the server's answer
  now_ = now;
  // The time runs from the last sale sent, not from the start of the queue, so a long load may
  // take longer in all. A sale sent at 20 without an answer drops the rest at 25.
  if (now - soldAt_ >= Patience) queue_.clear();
  // During a talk, closing the menu closes the price panel too.
  if (info_.Open && services_.Talk.Current() && !services_.Menu.Window().Open) info_.Open = false;
}

const gamedata::ObjectRow* TradeGoods::RowOf(std::uint32_t refId) const {
  return services_.Tables.Data().ObjectById(refId);
}

const net::PetRecord* TradeGoods::Transport() const {
  const net::PetRecord* pet = services_.Pets.FirstOf(rules::PetKind::Transport);
  // Only the first transport is looked at. One that is dead or has no inventory counts as none,
  // for buying and selling alike.
  return pet && pet->HasInventory && pet->Hp > 0 ? pet : nullptr;
}

const std::vector<net::InventoryItem>* TradeGoods::Carried() const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const net::PetRecord* transport = Transport();
  // Null without an own character or a usable transport. A result that isn't null therefore means
  // that Transport() gives one as well, which Sell relies on.
  return own && transport ? net::FindItems(*own, {net::BagKind::Pet, transport->UniqueId})
                          : nullptr;
}

// In place of the own bag, which takes no trade goods.
void TradeGoods::ShowCart() {
  const net::PetRecord* transport = Transport();
  // Without a transport the own bag stays open, as there would be nothing to put in its place.
  if (!transport) return;
  services_.Kit.Close<hud::InventoryWindow>();
  services_.Page.ShowInBagsPlace(transport->UniqueId);
}

bool TradeGoods::MaySell() const {
  // An open deal or a running queue blocks a new sale, so single sales and selling everything
  // don't mix.
  return services_.Store.ShowsTradeGoods() && !deal_.Open && queue_.empty();
}

int TradeGoods::PercentOf(std::uint32_t refId) const {
  const auto found = percents_.find(refId);
  return found == percents_.end() ? 100 : found->second;
}

std::int64_t TradeGoods::TradeSellPrice(const gamedata::ObjectRow& row) const {
  return rules::TradePriceOf(row, PercentOf(row.Id));
}

int TradeGoods::PartySize() const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // Who is in no party counts as a party of one.
  return own && own->Party->InParty ? static_cast<int>(own->Party->Members.size()) : 1;
}

std::string TradeGoods::Describe(const net::PetRecord& transport) const {
  const gamedata::ObjectRow* row = RowOf(transport.RefId);
  const auto* carried = Carried();
  return fmt::format(
      "{}: {} / {}",
      row ? services_.Kit.Skin().Data().LookUpText(row->NameKey) : std::string_view(),
      carried ? carried->size() : 0, transport.BagSize);
}

void TradeGoods::RefuseWithoutTransport() const {
  hud::HudKit& kit = services_.Kit;
  kit.ShowGameMessage(Things, rules::NotHere);
  kit.AddSystemLogLine(kit.Skin().TextOr("UIIT_MSG_COS_CANNOT_BUY_SPECIALTY_TO_INVENTORY",
                                         "Trade goods need a transport."),
                       0);
}

void TradeGoods::AskTradeGoodsBuyAmount(int tab, int slot) {
  // It is also the largest number that fits the 16-bit count which Buy sends.
  constexpr std::int64_t Most = 0xFFFF;  // in one purchase
  const gamedata::ShopGood* good = services_.Store.FindGood(tab, slot);
  const gamedata::ObjectRow* row = good ? RowOf(good->RefId) : nullptr;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!row || !own) return;
  const net::PetRecord* transport = Transport();
  if (!transport) return RefuseWithoutTransport();
  // A stack of at least one keeps the starting amount above zero.
  const int tax = services_.Store.ShopTaxRate(), stack = std::max(1, row->AsItem()->MaxStack);
  const std::int64_t price = rules::PriceOf(*good, tax);
  const auto purse = static_cast<std::int64_t>(own->Gold);
  // The purse sets the limit, and the divisor is at least 1 so that a free good doesn't divide by
  // zero. With 10,000 gold and a price of 300 the limit is 33, and a stack of 50 then makes the
  // box start at 33.
  const std::int64_t limit = std::min(purse / std::max<std::int64_t>(1, price), Most);
  deal_.Ask({.Name = std::string(services_.Kit.Skin().Data().LookUpText(row->NameKey)),
             .RefId = row->Id,
             .Buys = true,
             .UsualPrice = good->Price,
             .Price = price,
             .Start = std::min<std::int64_t>(stack, std::max<std::int64_t>(1, limit)),
             .Limit = limit,
             .Stack = stack,
             .Tax = tax,
             .PartySize = PartySize(),
             .Transport = Describe(*transport)},
            [this, tab, slot, refId = row->Id, price](std::int64_t count) {
              // The item and the price that were shown travel along with the place in the shop, so
              // that Buy can tell whether they still hold.
              Buy(tab, slot, refId, price, count);
            });
}

// Only what was shown, at that price, into whatever cart is there now.
void TradeGoods::Buy(int tab, int slot, std::uint32_t refId, std::int64_t price,
                     std::int64_t count) {
  // Looked up anew by its place, since the shop may offer something else there by now.
  const gamedata::ShopGood* good = services_.Store.FindGood(tab, slot);
  const net::PetRecord* transport = Transport();
  if (!transport) return RefuseWithoutTransport();
  // The tax is part of the compared price, so a new tax rate alone stops the purchase, too.
  if (!good || good->RefId != refId ||
      rules::PriceOf(*good, services_.Store.ShopTaxRate()) != price)
    return SayPriceChanged();
  session_->Send(net::ItemMove{.Kind = net::MoveKind::BuyIntoTransport,
                               .Count = static_cast<std::uint16_t>(count),
                               .NpcId = services_.Talk.NpcId(),
                               .PetId = transport->UniqueId,
                               .Tab = static_cast<std::uint8_t>(tab),
                               .ShopSlot = static_cast<std::uint8_t>(slot)});
}

void TradeGoods::AskTransportSellAmount(const Item& item) {
  const gamedata::ObjectRow* row = RowOf(item.RefId);
  const net::PetRecord* transport = Transport();
  if (!row || !transport || !MaySell()) return;
  // The cart may carry other things than trade goods; those aren't sold this way.
  if (!rules::IsTradeGood(*row)) return services_.Kit.ShowGameMessage(Things, rules::NotHere);
  const int count = std::max<int>(1, item.Count);
  // Start, limit and stack are all the whole pile, so the box proposes to sell everything that
  // lies in this slot. The offer keeps a copy of the item and its price for the check in Sell.
  deal_.Ask(
      {.Name = std::string(services_.Kit.Skin().Data().LookUpText(row->NameKey)),
       .RefId = row->Id,
       .Buys = false,
       .UsualPrice = rules::SellPriceOf(*row),
       .Price = TradeSellPrice(*row),
       .Start = count,
       .Limit = count,
       .Stack = count,
       .PartySize = PartySize(),
       .Transport = Describe(*transport)},
      [this, offer = Offer{item, TradeSellPrice(*row)}](std::int64_t sold) { Sell(offer, sold); });
}

void TradeGoods::SayPriceChanged() const {
  services_.Kit.AddSystemLogLine(services_.Kit.Skin().Text("TVM_STOREERR_CHANGED"), 0);
}

// If it still lies there, at the price that was shown.
void TradeGoods::Sell(const Offer& offer, std::int64_t count) {
  // The offer may be the front of the queue itself. Nothing may read it once the queue has been
  // cleared.
  const Item& item = offer.Thing;
  const auto* carried = Carried();
  const Item* there = carried ? net::ItemIn(*carried, item.Slot) : nullptr;
  // The slot alone isn't enough, as another good may lie there by now. The sale is then dropped
  // without a word, together with all that waited behind it.
  if (!there || there->RefId != item.RefId || !services_.Store.ShowsTradeGoods())
    return queue_.clear();
  // The row exists, because offers are made only for items that have one and the item there is of
  // the same kind.
  if (TradeSellPrice(*RowOf(item.RefId)) != offer.Price) {
    queue_.clear();
    return SayPriceChanged();
  }
  // Each sale starts the wait for an answer afresh; without this Tick would drop a queue just
  // begun.
  soldAt_ = now_;
  // Never more than still lies there: if 20 were offered and 12 are left, 12 are sold.
  session_->Send(net::ItemMove{
      .Kind = net::MoveKind::SellFromTransport,
      .Source = item.Slot,
      .Count = static_cast<std::uint16_t>(std::min<std::int64_t>(count, there->Count)),
      .NpcId = services_.Talk.NpcId(),
      .PetId = Transport()->UniqueId});
}

void TradeGoods::SellAllTradeGoods() {
  const auto* carried = Carried();
  if (!carried || !MaySell()) return;
  std::deque<Offer> offers;
  // The load and its prices are noted now, and the sales later are held to them. Anything that is
  // no trade good stays in the cart.
  for (const Item& item : *carried)
    if (const gamedata::ObjectRow* row = RowOf(item.RefId); row && rules::IsTradeGood(*row))
      offers.push_back({item, TradeSellPrice(*row)});
  std::ranges::sort(offers, {}, [](const Offer& offer) { return offer.Thing.Slot; });
  std::int64_t worth = 0;
  // Price times count, summed over the stacks: 20 at 150 and 5 at 400 make 5,000. A sum of zero,
  // as with an empty cart, asks nothing.
  for (const Offer& offer : offers) worth += offer.Price * offer.Thing.Count;
  if (worth == 0) return;
  const hud::SkinPainter& skin = services_.Kit.Skin();
  services_.Talk.AskYesNo(
      std::string(skin.TextOr("UIIT_MSG_SPECIALTY_ALLSELL_WINDOW", "Sell all trade goods here?")),
      fmt::format("{} {}", std::string_view(hud::GroupedNumber(worth)),
                  skin.TextOr("UIIT_STT_GOLD", "Gold")),
      [this, offers = std::move(offers)] {
        // The answer may come late, when the cart is gone or another deal has begun, so the
        // conditions are tested again.
        if (!Carried() || !MaySell()) return;
        queue_ = offers;
        SellNextTradeGood();
      });
}

void TradeGoods::SellNextTradeGood() {
  if (!queue_.empty()) Sell(queue_.front(), queue_.front().Thing.Count);
}

// Each sale waits for the one before; a refusal ends them all.
void TradeGoods::Hear(const net::ItemMoveRecord& moved) {
  // Without a queue it was a single sale or some other move, and nothing has to follow.
  if (queue_.empty()) return;
  // A failed move of whatever kind ends the queue, since the kind is looked at only afterwards.
  if (!moved.Result.Done()) return queue_.clear();
  // Other moves may succeed in between. Only the sale out of the slot at the front counts as the
  // awaited answer.
  if (moved.Kind != net::MoveKind::SellFromTransport || moved.Source != queue_.front().Thing.Slot)
    return;
  // The finished offer must go first, or the same slot would be sold again.
  queue_.pop_front();
  SellNextTradeGood();
}

}  // namespace features
