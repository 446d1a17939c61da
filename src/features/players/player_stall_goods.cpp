/*
 * Lays goods out in the player's own stall, prices them in gold or silk, and buys from the stalls
 * of others. Laying out and editing both ask for a price and a count in kit_.StoreBox, and the
 * answer goes through SendGoods. A gold price travels with the goods, while a silk price waits in
 * silkWishes_ until SetSilkPrices finds the goods in stall_. Buying checks the rules first, then
 * asks by amount box for gold or by a yes-or-no question for silk. Answers come later than the
 * questions, so the callbacks keep copies and places instead of pointers into the stall.
 */
#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "features/items/bag.h"
#include "features/messages/game_messages.h"
#include "features/players/player_stall.h"
#include "features/trade/silk_prices.h"
#include "gamedata/store/reference_data.h"
#include "hud/hud_kit.h"
#include "hud/kit/grouped_amount.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/same_item.h"
#include "net/session/game_session.h"
#include "rules/stalls.h"
#include "rules/tables.h"
#include "rules/things.h"

// What lies in a stall: how it is laid out and priced, and bought by others.
namespace features {
namespace {

constexpr std::uint8_t Things = 1;  // the messages about them

}  // namespace

// What he has just put somewhere lies there soon, however late the answer is.
int PlayerStall::FreePlace(int wanted) const {
  // A copy, so that stall_ keeps only what has been confirmed. With place 3 in awaited_, the copy
  // has a slot 3 too, and a second thing laid out before the answer isn't given that place.
  net::StallInfo soon = stall_;
  for (const int place : awaited_)
    soon.Slots.emplace_back().Index = static_cast<std::uint8_t>(place);
  return rules::FreeStallPlace(soon, wanted);
}

void PlayerStall::RegisterStallItem(const net::InventoryItem& item, int wanted) {
  // This place only shows that there is room and marks the question. The callback looks again from
  // wanted, since the place may be taken by the time the player answers.
  const int place = FreePlace(wanted);
  if (place < 0 || services_.Bag.IsHeld(item)) return;
  if (const std::uint16_t code =
          rules::RefusalOfGoods(session_->OwnCharacter(), services_.Tables, item.Slot))
    return services_.Messages.ShowGameMessage(Things, code);
  // A thing whose Count is 0 still counts as one piece.
  const int most = std::max<int>(1, item.Count);
  const std::uint32_t group =
      rules::MarketGroupOf(services_.Tables.Data().ObjectById(item.RefId), services_.Tables);
  kit_.StoreBox->AskStallPrice(
      {.Name = NameOf(item), .RefId = item.RefId}, !services_.Guard.Empty(), most, most,
      [this, wanted, item, group](const hud::StoreAmountBox::StallPrice& price,
                                  std::int64_t count) {
        if (!price.Valid || count < 1) return;
        if (group == 0) return Refused(rules::StallListsNoSuch);
        // Something else may lie in its slot by now.
        const net::InventoryItem* there =
            net::ItemIn(session_->OwnCharacter().Inventory, item.Slot);
        // The callback holds its own copy of the item, to compare with whatever is in that bag
        // slot now.
        if (!net::IsStill(there, item) || services_.Bag.IsHeld(item))
          return services_.Messages.ShowGameMessage(Things, rules::ItemGone);
        // The stack may have shrunk while the box was open: if 50 were entered and 30 are left, 30
        // are offered.
        count = std::min<std::int64_t>(count, std::max<int>(1, there->Count));
        const int place = FreePlace(wanted);
        if (place < 0) return;
        // Noted before sending, so that the next FreePlace already counts this place as taken.
        awaited_.push_back(place);
        SendGoods({.What = net::StallChange::Added,
                   .Slot = static_cast<std::uint8_t>(place),
                   .BagSlot = item.Slot,
                   .Count = static_cast<std::uint16_t>(count),
                   .MarketGroup = group,
                   .Text = {}},
                  price);
      });
  Asks(place);
}

void PlayerStall::EditStallEntry(int place) {
  const net::StallSlot* slot = stall_.Find(place);
  // Goods can be changed only in his own stall, and only while it isn't operating.
  if (!slot || !stall_.Own || stall_.Operating) return;
  const net::InventoryItem* item = net::ItemIn(session_->OwnCharacter().Inventory, slot->BagSlot);
  // The bag's stack sets the limit, not what is on offer: with 10 laid out of a stack of 30, the
  // box starts at 10 and allows 30. If the bag slot is empty, the offered count is the limit.
  const int most = std::max<int>(1, item ? item->Count : slot->Count);
  kit_.StoreBox->AskStallPrice(
      {.Name = NameOf(slot->Item), .RefId = slot->Item.RefId}, !services_.Guard.Empty(),
      std::min<int>(slot->Count, most), most,
      [this, place](const hud::StoreAmountBox::StallPrice& price, std::int64_t count) {
        if (price.Valid && count > 0)
          SendGoods({.What = net::StallChange::Goods,
                     .Slot = static_cast<std::uint8_t>(place),
                     .Count = static_cast<std::uint16_t>(count),
                     .Text = {}},
                    price);
      });
  // For goods sold for silk the gold field may hold only the unpayable price, so the box is filled
  // from MallPrice.
  const bool silk = slot->MallPrice > 0;
  kit_.StoreBox->FillAmounts(silk ? slot->MallPrice : static_cast<std::int64_t>(slot->Price),
                             slot->Count, silk);
  Asks(place);
}

void PlayerStall::SendGoods(net::UpdateStall goods, const hud::StoreAmountBox::StallPrice& price) {
  constexpr double Patience = 8;  // seconds
  // Goods meant for silk first go out at a gold price that PriceOf shows as "…"; the silk price
  // follows in a message of its own.
  goods.Price =
      price.InSilk ? rules::UnpayablePrice(goods.Count) : static_cast<std::uint64_t>(price.Price);
  // A wish left from an earlier change would otherwise put its silk price on goods that now cost
  // gold.
  silkWishes_.erase(goods.Slot);
  if (!session_->Send(goods) || !price.InSilk) return;
  const net::StallSlot* there = stall_.Find(goods.Slot);
  const bool isNew = goods.What == net::StallChange::Added;
  // An edit leaves BagSlot unset in the message, so it is taken from the slot that lies there. New
  // goods bring their own. A wish made at 100 seconds has its Until at 108.
  silkWishes_[goods.Slot] = {isNew || !there ? goods.BagSlot : there->BagSlot, goods.Count,
                             static_cast<std::uint32_t>(price.Price), now_ + Patience};
}

// Such a price names a place alone: it waits until the thing that it is for lies there.
void PlayerStall::SetSilkPrices() {
  // Bag slot, count and unpayable price must all match: a wish for 5 pieces waits while the place
  // still shows 10. A wish is erased in the same pass that sends its price, so it is sent once.
  std::erase_if(silkWishes_, [this](const auto& wish) {
    const auto& [place, wanted] = wish;
    const net::StallSlot* slot = stall_.Find(place);
    const bool lies = slot && slot->BagSlot == wanted.BagSlot && slot->Count == wanted.Count &&
                      slot->Price == rules::UnpayablePrice(wanted.Count);
    if (lies) session_->Send(net::SetStallPrice{place, wanted.Price});
    return lies;
  });
}

// A place that was sold for silk before may cost gold now.
hud::SilkPrice PlayerStall::SilkOf(const net::StallSlot& slot) const {
  if (slot.MallPrice == 0) return {};
  return services_.Silk.Of({stall_.OwnerId, slot.Index}, true);
}

std::string PlayerStall::PriceOf(const net::StallSlot& slot) const {
  const hud::SilkPrice silk = SilkOf(slot);
  // In his own stall the silk price shows at once, as AskSilkPrices doesn't ask about his own
  // goods. A visitor sees it when its stage is Set, and "…" until then.
  if (slot.MallPrice > 0 && (stall_.Own || silk.Is == hud::SilkPrice::Stage::Set))
    return services_.Silk.TextOf(slot.MallPrice);
  const bool isPriced =
      silk.Is == hud::SilkPrice::Stage::None && slot.Price < rules::UnpayablePrice(slot.Count);
  return isPriced ? hud::GroupedAmount(static_cast<std::int64_t>(slot.Price)) : "…";
}

void PlayerStall::AskSilkPrices() {
  std::vector<net::PricedThing> things;
  for (const net::StallSlot& slot : stall_.Slots)
    if (!stall_.Own && slot.MallPrice > 0) things.push_back({stall_.OwnerId, slot.Index});
  services_.Silk.Ask(things);
}

void PlayerStall::BuyStallSlot(int place) {
  const net::StallSlot* slot = stall_.Find(place);
  if (!slot || stall_.Own) return;
  // Rules that can be checked here are checked before any question opens, and the player reads the
  // reason.
  if (const rules::Purchase why = rules::RefusalOfPurchase(
          session_->OwnCharacter(), services_.Tables, stall_, static_cast<std::uint8_t>(place));
      why != rules::May)
    return services_.Messages.ShowGameMessage(rules::PurchaseMessages, why);
  const net::PricedThing thing{stall_.OwnerId, slot->Index};
  const hud::SilkPrice silk = SilkOf(*slot);
  if (silk.Is == hud::SilkPrice::Stage::None) return OpenStallEntryBuyBox(*slot);
  // The address of stall_ is the key of the question below, so a second click while it is open
  // doesn't ask again.
  if (!services_.Silk.MayPay(thing, silk) || kit_.Questions.IsAsked(&stall_)) return;
  std::string name = NameOf(slot->Item);
  if (slot->Count > 1) name += fmt::format(" x{}", slot->Count);
  kit_.Questions.Ask({.Text = services_.Silk.SilkStallConfirmText(),
                      .Note = name + "  " + services_.Silk.TextOf(silk.Amount),
                      .Answers = kit_.Questions.YesNo([this, thing, silk] {
                        // What has changed since isn't bought at the new price.
                        if (services_.Silk.Of(thing, true) != silk)
                          return services_.Silk.SilkPriceBusy();
                        // A silk purchase takes two messages in this order: the price with its
                        // tag, then the same BuyFromStall that a gold purchase sends alone.
                        session_->Send(net::BuyWithCurrency{
                            thing.SellerId, thing.Slot, net::PriceAndTag(silk.Amount, silk.Tag)});
                        session_->Send(net::BuyFromStall{thing.Slot});
                      }),
                      .Strip = hud::Dye::Moss,
                      .Key = &stall_});
  asksAbout_ = place;
}

void PlayerStall::OpenStallEntryBuyBox(const net::StallSlot& slot) {
  // The entry is bought whole, so the callback ignores the amount. It copies the index, as the
  // slot may be gone when the player answers.
  kit_.StoreBox->AskTradeOfAll(
      {.Name = NameOf(slot.Item), .RefId = slot.Item.RefId}, "UIIT_STT_BUY",
      static_cast<std::int64_t>(slot.Price), slot.Count,
      [this, place = slot.Index](std::int64_t) { session_->Send(net::BuyFromStall{place}); });
  Asks(slot.Index);
}

}  // namespace features
