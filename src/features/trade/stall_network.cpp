/*
 * Runs searches and purchases between the window and the session. A search asks for one page at a
 * time: each answer fills the results, asks for the silk prices and requests the next page until
 * the results are complete. A purchase goes from AskToBuy through a question box to
 * SendStallNetworkBuy and its answer. What is under way stands in asked_, wanted_ and bought_;
 * Tick ends what has waited too long, and OnLeaveWorld drops it all. OnSession has to come before
 * whatever uses session_.
 */
#include "features/trade/stall_network.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "features/chat/chat.h"
#include "features/check_wait.h"
#include "features/items/item_info.h"
#include "features/items/item_mark.h"
#include "features/messages/game_messages.h"
#include "features/trade/silk_prices.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/goods_tree.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/hud_kit.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "net/session/session_events.h"
#include "rules/market.h"
#include "rules/stalls.h"
#include "rules/tables.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {
namespace {

using Mode = net::SearchNetwork::Mode;

// How long a search or a purchase waits for its answer before Tick gives it up.
constexpr double Patience = 8;  // seconds
constexpr std::string_view TownsOnly = "UIIT_MSG_WARENETWORK_USE_CITY";

// The serial belongs to the key, so goods put into the same slot later don't inherit the price.
net::PricedThing ThingOf(const net::StallNetworkOffer& offer) {
  return {offer.SellerId, offer.Slot, offer.Serial};
}

}  // namespace

// The callbacks hold the address of this object, so it has to stay where it was made. They are set
// before Show, so that the kit gets a window that is ready for use.
StallNetwork::StallNetwork(const Services& services) : services_(services), window_(services.Kit) {
  window_.OpenStallNetwork = [this] { OpenStallNetwork(); };
  // Whichever way it was opened.
  window_.MayOpen = [this] { return std::exchange(mayStay_, false) || MayOpen(); };
  // A search that is only held back counts as waiting too.
  window_.Waits = [this] { return asked_.has_value() || wanted_.has_value(); };
  // A gold price of 0 marks an offer that only silk buys, so its price reads as pending until it
  // is known.
  window_.SilkOf = [this](const net::StallNetworkOffer& offer) {
    return services_.Silk.Of(ThingOf(offer), offer.Price == 0);
  };
  window_.Search = [this](std::uint32_t type, std::uint8_t degree) {
    RequestStallNetworkSearch({.Type = type, .Degree = degree});
  };
  window_.EndSearch = [this] { EndSearch(); };
  window_.Buy = [this](const hud::ShownOffer& shown) { return AskToBuy(shown); };
  window_.Whisper = [this](const std::string& seller) { services_.Talks.WhisperTo(seller); };
  services_.Kit.Show(window_);
}

void StallNetwork::OnSession(net::GameSession& session) {
  session_ = &session;
  // Clearing drops the listener for silk prices too, so that one is added again below with those
  // of the session.
  heard_.clear();
  heard_.push_back(session.On<net::NetworkPage>(
      [this](const net::NetworkPage& page) { OnStallNetworkSearchAnswer(page); }));
  heard_.push_back(session.On<net::NetworkBought>(
      [this](const net::NetworkBought& bought) { OnStallNetworkBuyAnswer(bought); }));
  // Quotes come after the offers are already shown, so the window has to hear of them separately.
  heard_.push_back(services_.Silk.Changed.Subscribe([this] { window_.Changed(); }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    // What he may wear, and what he wears now: the goods are compared with that.
    if (changed.HasAny({net::OwnPart::Level, net::OwnPart::Bag})) window_.Changed();
  }));
  heard_.push_back(session.On<net::SessionLost>([this](const auto&) { OnLeaveWorld(); }));
}

void StallNetwork::OnLeaveWorld() {
  window_.Open = false;
  // With these three empty, Tick has nothing to time out, and a page that still comes in is turned
  // away by Answers.
  asked_.reset();
  wanted_.reset();
  bought_.reset();
  // The purchase question was asked under this key; its offer belongs to the world that is being
  // left.
  services_.Kit.Questions.CloseBoxByKey(this);
}

// Measures against the time of the last Tick, and passes on only the waits that are under way.
void StallNetwork::Check() const {
  if (asked_) CheckWait("A search in the stall network", asked_->Until, now_);
  if (bought_) CheckWait("A purchase in the stall network", bought_->Until, now_);
}

// Whoever hears nothing may ask once more; the pages that come by themselves end without a word.
void StallNetwork::Tick(double now) {
  // Requests made between two ticks count their deadline from this: one sent at 100 is given up at
  // 108.
  now_ = now;
  const bool searchOver = asked_ && now >= asked_->Until,
             buyOver = bought_ && now >= bought_->Until;
  if (!searchOver && !buyOver) return;
  // If the purchase isn't over, the search must be, so asked_ has a value when it is read here.
  if (buyOver || asked_->Wish.Wish == Mode::New)
    services_.Messages.AddSystemLogLine(
        std::string(services_.Kit.Skin().Word("No answer yet. Try again.")));
  // Set before the held-back search goes out, as a new search clears it again.
  refusal_ = "no answer";
  if (buyOver) bought_.reset();
  if (searchOver) {
    // Has to be empty before the next request, which would otherwise go back into wanted_ instead
    // of being sent.
    asked_.reset();
    if (const auto next = std::exchange(wanted_, std::nullopt)) RequestStallNetworkSearch(*next);
  }
  window_.Changed();
}

bool StallNetwork::IsStallNetworkAvailable() const {
  // Without a server there is no town to test, so Staged alone decides.
  if (!session_->IsOnline()) return Staged;
  return around_.World && around_.Player &&
         rules::IsTown(services_.Data.Data(),
                       around_.World->ToRegion(around_.Player->Position).Region);
}

// Not a silent test: a refusal puts a line before the player, so asking twice for one opening
// would tell him twice.
bool StallNetwork::MayOpen() const {
  const bool may = IsStallNetworkAvailable();
  if (!may) services_.Messages.AddSystemLogLine(services_.Messages.TextOf(TownsOnly));
  engine::LogGame(may ? "STALLNET open" : "STALLNET refused: not in town");
  return may;
}

// After a passed test mayStay_ takes the result of Kit.Open. The window's MayOpen callback uses
// that mark up instead of testing again, so an opening by another way is still tested for itself.
void StallNetwork::OpenStallNetwork() {
  if (window_.Open)
    window_.Close();
  else if (MayOpen())
    mayStay_ = services_.Kit.Open<hud::StallNetworkWindow>();
}

void StallNetwork::AskStallNetworkRegister(const void* key,
                                           std::function<void(bool joins)> answer) {
  // A question that stands under this key is left as it is, and the new `answer` isn't called.
  if (services_.Kit.Questions.IsAsked(key)) return;
  const GameMessages& messages = services_.Messages;
  // Makes two callbacks out of one. Each holds its own copy of `answer`, since the player decides
  // long after this call has returned.
  const auto answered = [answer = std::move(answer)](bool joins) {
    return [answer, joins] {
      engine::LogGame(fmt::format("STALLNET register {} (0x70BA 5 net {})", joins ? "yes" : "no",
                                  joins ? 1 : 0));
      answer(joins);
    };
  };
  services_.Kit.Questions.Ask(
      {.Text = messages.TextOf("UIIT_MSG_WARENETWORK_REGIST_01"),
       .Note = messages.TextOf("UIIT_MSG_WARENETWORK_REGIST_02") + " " +
               messages.TextOf("UIIT_MSG_WARENETWORK_REGIST_03"),
       .Answers = services_.Kit.Questions.YesNo(answered(true), answered(false)),
       .Strip = hud::Dye::Moss,
       .Key = key});
}

// ---- searching

void StallNetwork::RequestStallNetworkSearch(const net::SearchNetwork& wish) {
  // Noted even if the wish is then held back or can't be sent.
  request_ = fmt::format("0x7461 mode {} page {} type {} degree {}", static_cast<int>(wish.Wish),
                         wish.Page, wish.Type, wish.Degree);
  // A following page leaves the refusal as it is.
  if (wish.Wish == Mode::New) refusal_.clear();
  // The same question is already on its way and its answer will do. Another wish held back in
  // between is dropped, because the last one counts.
  if (asked_ && asked_->Wish == wish) return wanted_.reset();
  if (asked_) {
    // There is room for one: with A under way, B and then C leave only C to be sent after A.
    wanted_ = wish;
    return;
  }
  engine::LogGame("STALLNET " + request_);
  // The wait begins only if the wish was sent; otherwise asked_ stays empty and the next request
  // can go out at once.
  if (session_->Send(wish)) asked_ = Asked{wish, now_ + Patience};
}

void StallNetwork::EndSearch() {
  // asked_ stays, so that a search begun before the old answer is in is held back until then.
  wanted_.reset();
  services_.Kit.Questions.CloseBoxByKey(this);
  if (!session_->IsInWorld()) return;
  engine::LogGame("STALLNET 0x7462");
  session_->Send(net::CloseNetwork{});
}

// One that comes late may belong to a question that nobody waits for any more.
bool StallNetwork::Answers(const net::NetworkPage& page) const {
  if (!asked_) return false;
  // A failure is matched by nothing but the fact that something is asked.
  if (!page.Result.Done()) return true;
  const net::SearchNetwork& wish = asked_->Wish;
  // The page number alone isn't enough, as page 0 of an earlier search may come late. So each
  // offer has to fit the type and degree wished for; degree 0 fits all of them. A page without
  // offers is judged by its number alone.
  return page.Page == wish.Page &&
         std::ranges::all_of(page.Offers, [&](const net::StallNetworkOffer& offer) {
           const gamedata::ObjectRow* row = services_.Tables.Items().Find(offer.Item.RefId);
           return (wish.Degree == 0 || offer.Degree == wish.Degree) &&
                  services_.Data.Data().Goods->Holds(wish.Type,
                                                     rules::MarketGroupOf(row, services_.Tables));
         });
}

hud::ShownOffer StallNetwork::Describe(const net::StallNetworkOffer& offer) const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const gamedata::ObjectRow* row = services_.Tables.Items().Find(offer.Item.RefId);
  // An item without a row gets level 0. Own compares the seller with the player's character, and
  // AskToBuy refuses by it.
  return {.Offer = offer,
          .Name = ItemName(services_.Data, offer.Item),
          .Level = row ? row->Level : 0,
          .Usable = InventoryItemMark(services_.Data, offer.Item, &own) == ItemMark::None,
          .Own = offer.SellerId == own.UniqueId};
}

void StallNetwork::OnStallNetworkSearchAnswer(const net::NetworkPage& page) {
  // Logged before the match, so that pages which are then ignored show up too. Pages count from 0:
  // page 0 of 3 is logged as 1/3.
  if (!page.Result.Done())
    engine::LogGame(fmt::format("STALLNET 0xB461 error 0x{:04X}", page.Result.Code));
  else
    engine::LogGame(fmt::format("STALLNET 0xB461 ok {} rows, page {}/{}", page.Offers.size(),
                                page.Page + 1, page.Pages));
  // A page that doesn't fit leaves asked_ and its deadline alone, so the right one can still come.
  if (!Answers(page)) return;
  // Emptied before anything below sends, since RequestStallNetworkSearch holds a wish back while
  // asked_ is set. Answers has made sure that there is a value.
  const Asked asked = *std::exchange(asked_, std::nullopt);
  window_.Changed();
  if (!page.Result.Done()) {
    // A refusal ends the held-back search as well, instead of sending it into the same refusal.
    wanted_.reset();
    refusal_ = fmt::format("0x{:04X}", page.Result.Code);
    services_.Messages.ShowGameMessage(rules::StallMessages, page.Result.Code);
    if (page.Result.Code == rules::NetworkIsClosed) window_.Close();
    return;
  }
  // A newer wish goes first, and this page is dropped unseen, so that goods of two searches don't
  // mix.
  if (const auto next = std::exchange(wanted_, std::nullopt))
    return RequestStallNetworkSearch(*next);
  // If the window was closed meanwhile, the chain of pages ends here.
  if (!window_.Open) return;
  // The old results stand until the first page of a new search is in; later pages are added to
  // them.
  if (asked.Wish.Wish == Mode::New) window_.Results.Clear();
  std::vector<hud::ShownOffer> shown;
  std::vector<net::PricedThing> things;
  for (const net::StallNetworkOffer& offer : page.Offers) {
    shown.push_back(Describe(offer));
    things.push_back(ThingOf(offer));
  }
  window_.Results.Take(page.Pages, std::move(shown));
  // One question for the whole page, offers with a gold price included, as those may have a silk
  // price too.
  services_.Silk.Ask(things);
  if (window_.Results.IsComplete()) return;
  // Same type and degree, one page on: after page 0 comes page 1. asked_ is empty by now, so it is
  // sent at once.
  net::SearchNetwork next = asked.Wish;
  next.Wish = Mode::OtherPage;
  ++next.Page;
  RequestStallNetworkSearch(next);
}

// ---- buying

std::string StallNetwork::AskToBuy(const hud::ShownOffer& shown) {
  // bought_ has room for one purchase, and the next answer is taken to be about that one.
  if (bought_) return "a purchase is under way";
  if (shown.Own) return "own goods";
  const net::StallNetworkOffer& offer = shown.Offer;
  const hud::SilkPrice silk = services_.Silk.Of(ThingOf(offer), offer.Price == 0);
  // None means gold, which isn't checked here. A pending price doesn't get past this, because
  // MayPay refuses it and asks for it anew.
  if (silk.Is != hud::SilkPrice::Stage::None && !services_.Silk.MayPay(ThingOf(offer), silk))
    return silk.Is == hud::SilkPrice::Stage::Pending ? "its price is being set" : "too little silk";
  const std::string thing =
      offer.Count > 1 ? fmt::format("{} x{}", shown.Name, offer.Count) : shown.Name;
  // The price is for one piece: 3 pieces at 500 are shown as 1500.
  const std::uint64_t gold = offer.Price * offer.Count;
  // A silk price that is set goes before the gold price, even if the offer has both.
  const bool inSilk = silk.Is == hud::SilkPrice::Stage::Set;
  const std::string sum = services_.Silk.TextOf(silk.Amount);
  // The answer holds copies of the offer and of the price shown, so a list that changes while the
  // box is open doesn't alter what is bought.
  services_.Kit.Questions.Ask(
      {.Text = inSilk ? services_.Silk.SilkStallConfirmText()
                      : services_.Messages.TextOf("TVM_MARKET_BUY_ASK", {offer.SellerName}),
       .Note = inSilk ? fmt::format("{}  {}", thing, sum) : std::string(),
       .Answers =
           services_.Kit.Questions.YesNo([this, offer, silk] { SendStallNetworkBuy(offer, silk); }),
       .Strip = hud::Dye::Moss,
       .Plate = inSilk ? std::string() : thing,
       .Gold = inSilk ? -1 : static_cast<std::int64_t>(gold),
       .Key = this});
  return fmt::format("confirm {} for {}", thing, inSilk ? sum : fmt::format("{} gold", gold));
}

bool StallNetwork::AnswerBuy(bool yes) {
  hud::QuestionBoxes& boxes = services_.Kit.Questions;
  // The box on show may belong to someone else, so only one with this key is answered.
  if (!boxes.IsOpen() || boxes.Shown().Key != this) return false;
  yes ? boxes.Confirm() : boxes.Close();
  return true;
}

void StallNetwork::SendStallNetworkBuy(const net::StallNetworkOffer& offer,
                                       const hud::SilkPrice& silk) {
  if (silk.Is == hud::SilkPrice::Stage::Set) {
    // What has changed since isn't bought at the new price.
    if (services_.Silk.Of(ThingOf(offer), offer.Price == 0) != silk)
      return services_.Silk.SilkPriceBusy();
    engine::LogGame(fmt::format("STALLNET op 3 + 0x7463 seller {} slot {} silk {} tag {}",
                                offer.SellerId, offer.Slot, silk.Amount, silk.Tag));
    // Silk takes two messages: the price with its tag goes first, then the purchase itself, which
    // both kinds share below.
    session_->Send(
        net::BuyWithCurrency{offer.SellerId, offer.Slot, net::PriceAndTag(silk.Amount, silk.Tag)});
  } else {
    engine::LogGame(fmt::format("STALLNET 0x7463 seller {} slot {} price {} x{} serial {}",
                                offer.SellerId, offer.Slot, offer.Price, offer.Count,
                                offer.Serial));
  }
  if (session_->Send(net::BuyFromNetwork{offer.SellerId, offer.Slot, offer.Price, offer.Count,
                                         offer.Degree, offer.Serial})) {
    refusal_.clear();
    // The serial is kept so that the answer can find its row in the results.
    bought_ = Purchase{offer.Serial, now_ + Patience};
  }
}

// What can't be had any more goes from the list at once, and a search shows what has become of it.
void StallNetwork::OnStallNetworkBuyAnswer(const net::NetworkBought& bought) {
  const std::uint16_t code = bought.Result.Code;
  engine::LogGame(bought.Result.Done() ? "STALLNET 0xB463 ok"
                                       : fmt::format("STALLNET 0xB463 error 0x{:04X}", code));
  // Emptied whatever the answer is, so that the next purchase can begin. If Tick has already given
  // up, it is empty and no row is removed.
  const auto purchase = std::exchange(bought_, std::nullopt);
  const bool gone = bought.Result.Done() || code == rules::GoodsGone || code == rules::JustChanged;
  if (purchase && gone) window_.Results.Remove(purchase->Serial);
  window_.Changed();
  if (bought.Result.Done()) return;
  const std::string refused = fmt::format("0x{:04X}", code);
  // Codes up to JustChanged have their texts among the purchase messages, higher ones among those
  // of the stalls.
  services_.Messages.ShowGameMessage(
      code <= rules::JustChanged ? rules::PurchaseMessages : rules::StallMessages, code);
  if (code == rules::NetworkIsClosed)
    window_.Close();
  else if (gone && window_.Open)
    window_.PressSearch();
  // Set last, because a search started just above clears the refusal.
  refusal_ = refused;
}

}  // namespace features
