/*
 * Runs the store window: it lists a merchant's goods and what can be bought back, and turns clicks
 * into purchases, sales and rebuys. Each deal takes two steps: an Ask method opens the amount box
 * with a price, and its answer goes to a method that looks everything up again before sending,
 * since stock, taxes and bags may change meanwhile. The tradeGoods_ flag switches the same window
 * to goods for other towns, which are handed to callbacks set from outside. Prices depend on the
 * current talk, through its merchant and tax.
 */
#include "features/npc/shop.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>
#include <utility>

#include "features/items/bag.h"
#include "features/items/item_info.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/npc/repairs.h"
#include "features/own/own_character.h"
#include "features/targets/own_side.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/shop_table.h"
#include "hud/hud_kit.h"
#include "hud/kit/bag_items.h"
#include "hud/kit/short_text.h"
#include "net/records/bag_rules.h"
#include "net/records/fortress.h"
#include "net/records/merchants.h"
#include "net/records/same_item.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/things.h"
#include "rules/trade.h"

namespace features {

namespace {

constexpr std::uint8_t Things = 1;  // the category of their game messages

std::string Grouped(std::int64_t number) {
  return std::string(std::string_view(hud::GroupedNumber(number)));
}

}  // namespace

Shop::Shop(const Services& services)
    : services_(services),
      kit_(services.Kit),
      data_(services.Data),
      talk_(services.Talk),
      window_(services.Kit) {
  talk_.Keep(window_);
  // Both options open the same window; the flag passed to Open tells them apart afterwards.
  for (const net::TalkOption option : {net::TalkOption::Shop, net::TalkOption::TradeGoods})
    services_.Menu.Offer(option,
                         {.Open = [this, option] { Open(option == net::TalkOption::TradeGoods); }});
  window_.Tabs = [this] { return Tabs(); };
  window_.Sold = [this] { return Sold(); };
  window_.LinesOf = [this](const hud::ItemGrid::Item& good) { return LinesOf(good); };
  window_.AskBuy = [this](int tab, int slot) { AskBuyAmount(tab, slot); };
  window_.AskRebuy = [this](int entry) { AskRebuy(entry); };
  // Items given to the window itself aren't quick, while those that come through the bag's door
  // below are. QuickSellItem refuses things of the mall in the quick case.
  window_.TakeItem = [this](const Item& item) { TakeItem(item, false); };
  window_.TakeGoods = [this](const Item& item) {
    if (tradeGoods_) SellTradeGood(item);
  };
  window_.RepairAll = [this] { services_.Mends.RepairAllItems(); };
  window_.TakesPets = [this] { return SellsPets(); };
  window_.SellPet = [this] { SellPet(); };
  window_.Link = [this](const Item& item) { services_.Bag.Link(item); };
  ItemTargets::Door& door = services_.Bag.Targets[ItemTarget::Store];
  // IsOpen is false while trade goods are shown, so the bag doesn't see a store to sell to then.
  door.IsOpen = [this] { return IsOpen(); };
  door.Take = [this](const Item& item) { TakeItem(item, true); };
  door.TakesWorn = [] { return true; };  // to be mended, or to hear that it must come off first
  door.Title = [this] {
    return window_.Repairing ? kit_.Skin().Word("Repair")
                             : data_.LookUpTextOr("UIIT_STT_SELL", "Sell");
  };
  door.Whose = [this] { return std::string_view(window_.Merchant); };
  kit_.Show(window_);
}

void Shop::OnSession(net::GameSession& session) {
  session_ = &session;
  // Drops the subscriptions to an earlier session, so that a message isn't handled twice after a
  // reconnect.
  heard_.clear();
  heard_.push_back(session.On<net::StoreRefused>([this](const net::StoreRefused& refused) {
    kit_.ShowGameMessage(net::StoreRefused::Messages, refused.Code);
  }));
  heard_.push_back(session.On<net::BoughtBack>([this](const net::BoughtBack& bought) {
    if (!bought.Result.Done()) kit_.ShowGameMessage(Things, bought.Result.Code);
  }));
  // What can be had back, what he may wear, and whether his guild spares him the taxes.
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.HasAny({net::OwnPart::Storage, net::OwnPart::Level, net::OwnPart::Guild}))
      window_.Changed();
  }));
  // Holding a fortress decides the tax, so a change in the war can change the prices on show.
  heard_.push_back(
      session.On<net::FortressWar>([this](const net::FortressWar&) { window_.Changed(); }));
}

void Shop::Open(bool tradeGoods) {
  const gamedata::ObjectRow* npc = RowOf(talk_.NpcRef());
  // A merchant without a row or without tabs opens nothing, and the flag of the window shown
  // before stays as it was.
  if (!npc || data_.Data().Shops->TabsOf(npc->CodeName).empty()) return;
  // Set before the window is shown and before TradeOpened is called, because IsOpen and
  // ShowsTradeGoods read it.
  tradeGoods_ = tradeGoods;
  window_.BuysBack = !tradeGoods;
  window_.MayRepair = talk_.Offers(net::TalkOption::CloseWithStore);
  window_.ShowShop(std::string(data_.LookUpText(npc->NameKey)), FirstTab(*npc));
  if (tradeGoods) TradeOpened();
}

// The merchant's, or the next one that doesn't begin with what is cut for the other sex.
int Shop::FirstTab(const gamedata::ObjectRow& npc) const {
  // Current is read without a test here, so this may run only while a talk is going on.
  const int told = talk_.Current()->FirstTab;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const gamedata::ObjectRow* body = own ? RowOf(own->RefObjId) : nullptr;
  if (!body) return told;
  const bool isWoman = body->CodeName.find("WOMAN") != body->CodeName.npos;
  // The marks in the code names decide: a woman's body skips tabs whose first good has _M_ in its
  // name, another body those with _W_.
  const std::string_view others = isWoman ? "_M_" : "_W_";
  const auto tabs = data_.Data().Shops->TabsOf(npc.CodeName);
  // Looks from the merchant's tab onward and doesn't wrap round. Told 0, with _M_ first in tab 0
  // and _W_ first in tab 1, a woman starts at tab 1. Empty tabs are skipped, and if none fits the
  // merchant's own choice stands.
  for (int tab = told; tab < static_cast<int>(tabs.size()); ++tab) {
    const auto& goods = tabs[static_cast<std::size_t>(tab)].Goods;
    const gamedata::ObjectRow* first = goods.empty() ? nullptr : RowOf(goods.front().RefId);
    if (first && first->CodeName.find(others) == first->CodeName.npos) return tab;
  }
  return told;
}

const gamedata::ObjectRow* Shop::RowOf(std::uint32_t refId) const {
  return data_.Data().ObjectById(refId);
}

// The merchant is looked up anew on each call, so after the talk has moved to another one the same
// tab and slot may give a different good or null. Both numbers are narrowed to 8 bits and have to
// lie within 0 to 255.
const gamedata::ShopGood* Shop::FindGood(int tab, int slot) const {
  const gamedata::ObjectRow* npc = RowOf(talk_.NpcRef());
  return npc ? data_.Data().Shops->Find(npc->CodeName, static_cast<std::uint8_t>(tab),
                                        static_cast<std::uint8_t>(slot))
             : nullptr;
}

int Shop::ShopTaxRate() const {
  const net::NpcSelectAnswer* npc = talk_.Current();
  // Without a talk the rate is 0, so a price worked out then is free of tax.
  return npc ? rules::TaxFor(npc->Tax, services_.Side.HoldsFortress(npc->FortressId)) : 0;
}

std::string Shop::PriceText(const gamedata::ShopGood& good) const {
  const std::string price = Grouped(rules::PriceOf(good, ShopTaxRate()));
  // Token prices carry their unit already; gold prices stay bare numbers, and LinesOf adds the
  // word for them.
  return good.PaidIn == gamedata::Currency::Tokens
             ? fmt::format("{} {}", price, kit_.Skin().Word("tokens"))
             : price;
}

hud::ItemGrid::Item Shop::Shown(const Item& item, const gamedata::ObjectRow& row,
                                std::string price) const {
  hud::ItemGrid::Item shown{.Thing = item, .Shown = hud::SlotItemOf(data_, item)};
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // The warning frame needs the character's state. Until that is there, nothing is marked as
  // unwearable.
  if (own && row.TypeId2 == 1 && !rules::MayWear(*own, row))
    shown.Shown.Frame = hud::SlotFrame::Bad;
  shown.Below = std::move(price);
  return shown;
}

std::vector<hud::StoreWindow::Tab> Shop::Tabs() const {
  std::vector<hud::StoreWindow::Tab> tabs;
  const gamedata::ObjectRow* npc = RowOf(talk_.NpcRef());
  if (!npc) return tabs;
  for (const gamedata::ShopTab& offered : data_.Data().Shops->TabsOf(npc->CodeName)) {
    hud::StoreWindow::Tab& tab = tabs.emplace_back();
    tab.Name = data_.LookUpText(offered.NameKey);
    for (const gamedata::ShopGood& good : offered.Goods) {
      const gamedata::ObjectRow& row = *RowOf(good.RefId);
      // The good's shop slot becomes the item's slot. LinesOf relies on that to find the good
      // again from the item under the pointer.
      Item item = rules::NewItem(row, good.Slot, good.Count);
      item.PlusLevel = good.Plus;
      tab.Goods.push_back(Shown(item, row, PriceText(good)));
    }
  }
  return tabs;
}

std::vector<hud::ItemGrid::Item> Shop::Sold() const {
  std::vector<hud::ItemGrid::Item> sold;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto* items = own ? net::FindItems(*own, {net::BagKind::BuyBack}) : nullptr;
  if (!items) return sold;
  // Entries whose row isn't known are left out of the list.
  for (const Item& item : *items)
    if (const gamedata::ObjectRow* row = RowOf(item.RefId))
      sold.push_back(Shown(
          item, *row,
          Grouped(rules::BuyBackPriceOf(*row, ShopTaxRate()) * std::max<int>(1, item.Count))));
  return sold;
}

// In place of its value in one's own bag: what it costs here.
std::vector<hud::InfoLine> Shop::LinesOf(const hud::ItemGrid::Item& good) const {
  auto lines = kit_.ItemLines(good.Thing);
  const std::string_view value = kit_.Skin().Word("Value");
  // The line is recognised by its text, so the word has to be the same one that ItemLines writes.
  std::erase_if(lines, [&](const hud::InfoLine& line) { return line.Text == value; });
  // Things to be bought back aren't in the merchant's table, and their slots could match a good by
  // chance. They get no lookup and are priced in gold.
  const gamedata::ShopGood* offered =
      window_.ShowsSold() ? nullptr : FindGood(window_.Page, good.Thing.Slot);
  const bool tokens = offered && offered->PaidIn == gamedata::Currency::Tokens;
  lines.push_back({.Is = hud::InfoLine::Kind::Strong,
                   .Text = tokens ? good.Below
                                  : fmt::format("{} {}", good.Below,
                                                data_.LookUpTextOr("UIIT_STT_GOLD", "Gold")),
                   .Ink = hud::ink::Rare});
  return lines;
}

// Adds up the counts of all token stacks in the inventory, whatever their kind: stacks of 30 and
// 12 make 42. Without a character it is 0.
std::int64_t Shop::TokensHeld() const {
  std::int64_t held = 0;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  for (const Item& item : own ? own->Inventory : std::vector<Item>())
    if (const auto* row = RowOf(item.RefId); row && rules::IsToken(*row)) held += item.Count;
  return held;
}

void Shop::AskBuyAmount(int tab, int slot) {
  const gamedata::ShopGood* good = FindGood(tab, slot);
  const gamedata::ObjectRow* row = good ? RowOf(good->RefId) : nullptr;
  if (!row) return;
  // Trade goods leave here after the lookup, so AskTradeGood is called only for a slot that holds
  // a known good.
  if (tradeGoods_) return AskTradeGood(tab, slot);
  hud::StoreAmountBox::Thing thing{std::string(data_.LookUpText(row->NameKey)), row->Id};
  // For gold the unit and the amount held are left at the box's defaults.
  if (good->PaidIn == gamedata::Currency::Tokens) {
    thing.PaidIn = kit_.Skin().Word("tokens");
    thing.Has = TokensHeld();
  }
  const std::int64_t price = rules::PriceOf(*good, ShopTaxRate());
  kit_.StoreBox->AskTrade(std::move(thing), "UIIT_STT_BUY", price, 1,
                          rules::MostForOnePurchase(*row),
                          [this, tab, slot, shown = *good, price](std::int64_t count) {
                            BuyFromShop(tab, slot, shown, price, count);
                          });
}

void Shop::BuyFromShop(int tab, int slot, const gamedata::ShopGood& shown, std::int64_t price,
                       std::int64_t count) {
  const gamedata::ShopGood* good = FindGood(tab, slot);
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // The slot must still hold the same kind, in the same currency, at the same price. If a tax
  // change lifts 100 to 110 while the box is open, nothing is bought and he is told that it
  // changed.
  if (!good || !own || good->RefId != shown.RefId || good->PaidIn != shown.PaidIn ||
      rules::PriceOf(*good, ShopTaxRate()) != price)
    return kit_.AddSystemLogLine(data_.LookUpText("TVM_STOREERR_CHANGED"), 0);
  const bool tokens = good->PaidIn == gamedata::Currency::Tokens;
  // Only a total above what he has is refused: 4 at 250 pass with exactly 1000. This comes after
  // the price check, so the total rests on a price that still holds.
  if (tokens ? price * count > TokensHeld() : static_cast<std::uint64_t>(price * count) > own->Gold)
    return kit_.ShowGameMessage(Things, tokens ? rules::NotEnoughTokens : rules::NotEnoughGold);
  session_->Send(net::ItemMove{.Kind = tokens ? net::MoveKind::BuyWithTokens : net::MoveKind::Buy,
                               .Count = static_cast<std::uint16_t>(count),
                               .NpcId = talk_.NpcId(),
                               .Tab = static_cast<std::uint8_t>(tab),
                               .ShopSlot = static_cast<std::uint8_t>(slot)});
}

void Shop::TakeItem(const Item& item, bool quick) {
  // The window's repair mode decides what giving it an item means, whether it came from the window
  // or from the bag.
  window_.Repairing ? services_.Mends.RequestRepair(item) : OfferItemForSale(item, quick);
}

void Shop::OfferItemForSale(const Item& item, bool quick) {
  const gamedata::ObjectRow* row = RowOf(item.RefId);
  // Slots below FirstBagSlot hold what is worn. This is tested first, so a worn item gets this
  // message even when it couldn't be sold here anyway.
  if (item.Slot < net::FirstBagSlot) return kit_.ShowGameMessage(Things, rules::TakeItOffFirst);
  if (tradeGoods_ || !row) return kit_.ShowGameMessage(Things, rules::NotHere);
  // Zero means that the sale may go on; other values are the code of the message to show.
  if (const std::uint16_t refusal = rules::RefusalOfSale(*row, item))
    return kit_.ShowGameMessage(Things, refusal);
  QuickSellItem(item, quick);
}

void Shop::QuickSellItem(const Item& item, bool quick) {
  const gamedata::ObjectRow* row = RowOf(item.RefId);
  // An item that is held in the bag is passed over without a word. The refusals of
  // OfferItemForSale aren't repeated here, so a direct caller has to apply them itself.
  if (!row || services_.Bag.IsHeld(item)) return;
  if (quick && row->MallItem)
    return kit_.AddSystemLogLine(data_.LookUpTextOr("UIIT_MSG_STRGERR_CANT_QUICKSELL_CASHITEM", ""),
                                 0);
  // What can be bought back goes straight to the amount; for the rest he has to agree first that
  // it is gone for good.
  if (rules::ComesBack(*row)) return AskSellAmount(item);
  talk_.AskYesNo(std::string(data_.LookUpTextOr("UIIT_MSG_CANNOT_BUYBACK_ITEM_SELL",
                                                "This item cannot be bought back.")),
                 "", [this, item] { AskSellAmount(item); });
}

void Shop::AskSellAmount(const Item& item) {
  const int count = std::max<int>(1, item.Count);
  // He gets the money: no price is too high.
  hud::StoreAmountBox::Thing thing{ItemName(data_, item), item.RefId};
  thing.PaidIn = data_.LookUpTextOr("UIIT_STT_GOLD", "Gold");
  thing.Has = std::numeric_limits<std::int64_t>::max();
  // The whole stack is both amounts handed to the box, where a purchase passes 1 and the most
  // allowed. The item is captured by value, as the bag may change before he answers.
  kit_.StoreBox->AskTrade(std::move(thing), "UIIT_STT_SELL", rules::SellPriceOf(*RowOf(item.RefId)),
                          count, count, [this, item](std::int64_t sold) { SellItem(item, sold); });
}

void Shop::SellItem(const Item& item, std::int64_t count) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const Item* there = own ? net::ItemIn(own->Inventory, item.Slot) : nullptr;
  // If the slot has been emptied or now holds something else, nothing is sent, so a late answer
  // can't sell the wrong thing.
  if (!net::IsStill(there, item)) return;
  session_->Send(net::ItemMove{.Kind = net::MoveKind::Sell,
                               .Source = item.Slot,
                               .Count = static_cast<std::uint16_t>(
                                   std::min<std::int64_t>(count, std::max<int>(1, there->Count))),
                               .NpcId = talk_.NpcId()});
}

void Shop::AskRebuy(int entry) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto* items = own ? net::FindItems(*own, {net::BagKind::BuyBack}) : nullptr;
  // The entry is a slot in the buy-back bag, not a position in the list on show, which may have
  // left some out.
  const Item* sold = items ? net::ItemIn(*items, entry) : nullptr;
  const gamedata::ObjectRow* row = sold ? RowOf(sold->RefId) : nullptr;
  if (!row) return;
  kit_.StoreBox->AskTradeOfAll({ItemName(data_, *sold), sold->RefId}, "UIIT_STT_RE_BUY_OBJECT",
                               rules::BuyBackPriceOf(*row, ShopTaxRate()),
                               std::max<int>(1, sold->Count),
                               [this, sold = *sold](std::int64_t) { ConfirmRebuy(sold); });
}

void Shop::ConfirmRebuy(const Item& sold) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto* items = own ? net::FindItems(*own, {net::BagKind::BuyBack}) : nullptr;
  // The entry is found again by its slot. It must be the same item with the same count, or the
  // total he agreed to would no longer fit; otherwise nothing is sent. IsStill also has to answer
  // no for null, as the count is read right after it.
  const Item* there = items ? net::ItemIn(*items, sold.Slot) : nullptr;
  // All of it comes back, at the price that was shown.
  if (net::IsStill(there, sold) && there->Count == sold.Count)
    session_->Send(net::BuyBack{talk_.NpcId(), sold.Slot});
}

}  // namespace features
