/*
 * Runs the market window: it fetches pages of listings and orders, and sends what the player buys,
 * orders, lists or withdraws. One question for a page is under way at a time in asked_; a newer
 * one waits in wanted_ until the first is answered or Tick gives it up. A page says which kind of
 * contents it holds but not which question it answers, so Hear has to work out whether it is a
 * late one. The window draws its contents through callbacks such as Laid, and is told by Changed
 * when these may differ. OnSession has to come before the window is used, as session_ isn't
 * tested.
 */
#include "features/npc/open_market.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/platform/texts.h"
#include "features/check_wait.h"
#include "features/items/grid_items.h"
#include "features/items/item_info.h"
#include "features/items/item_mark.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/trade/silk_prices.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/game_hud.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "net/records/same_item.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "net/session/session_events.h"
#include "rules/laid_out.h"
#include "rules/market.h"
#include "rules/stalls.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace features {
namespace {

// How long a question waits for its page before Tick gives it up, counted from the time of the
// last Tick.
constexpr double Patience = 8;             // seconds
constexpr std::uint8_t ThingMessages = 1;  // a category of messages

// Silk prices are looked up by the listing's id alone. Asking for a price and reading it both have
// to build the key here, or the price would not be found again.
net::PricedThing ThingOf(const net::MarketListing& listing) {
  return {.Serial = listing.ListingId};
}

}  // namespace

OpenMarket::OpenMarket(const Services& services)
    : services_(services), window_(services.Kit), alarm_(services.Kit) {
  FillWindow();
  alarm_.Waiting = [this] { return WaitingForOwner(); };
  // Open stays empty because picking the option merely sends the request; HearState opens the
  // window once the server has answered.
  services_.Menu.Offer(net::TalkOption::OpenMarket,
                       {.Pick = [this] { OpenOpenMarket(); }, .Open = {}});
  // The window closes with the talk only if it was opened through the keeper. Opened from the side
  // notice it holds no talk, and the end of some other talk leaves it alone.
  ended_ = services_.Talk.Ended.Subscribe([this] {
    if (std::exchange(talk_, nullptr)) window_.Open = false;
  });
  services_.Kit.Show(window_);
  services_.Kit.Show(alarm_);
}

// Called from the constructor, when there is no session yet. The callbacks therefore read session_
// when they are called.
void OpenMarket::FillWindow() {
  window_.Laid = [this] { return Laid(); };
  window_.Trades = [this] { return IsAtKeeper(); };
  window_.Things = [this] { return Things(); };
  window_.Search = [this](std::uint32_t group, const std::string& text) { Search(group, text); };
  // The words name a question: Ask compares them, with the page, to see whether the same thing is
  // already under way.
  window_.AskOrders = [this] { Ask(Contents::Orders, "orders", net::OwnOrders()); };
  window_.AskOwn = [this] { Ask(Contents::Own, "own", net::OwnListings()); };
  window_.TurnTo = [this](int page) { AskPage(page); };
  window_.Buy = [this](const auto& listing) { AskToBuy(listing); };
  window_.Order = [this](std::uint32_t refId) { AskToOrder(refId); };
  window_.OrderByName = [this](const std::string& name) { AskToOrder(name); };
  window_.SendListing = [this](const net::InventoryItem& item) { AskToList(item); };
  // Withdrawing and collecting don't go through Ask, as no page answers them. A MarketResult or
  // MarketError makes the page be asked for again.
  window_.Withdraw = [this](std::uint64_t id) { session_->Send(net::CancelListing{id}); };
  window_.Collect = [this] { session_->Send(net::TakeProceeds{}); };
}

void OpenMarket::OnSession(net::GameSession& session) {
  session_ = &session;
  // Drops the subscriptions to the former session, so that nothing is heard twice.
  heard_.clear();
  heard_.push_back(session.On<net::OpenMarketState>(
      [this](const net::OpenMarketState& state) { HearState(state); }));
  heard_.push_back(session.On<net::MarketPageReceived>(
      [this](const net::MarketPageReceived& page) { Hear(page); }));
  heard_.push_back(session.On<net::MarketError>(
      [this](const net::MarketError& error) { HearError(error.Code); }));
  heard_.push_back(session.On<net::MarketResult>([this](const net::MarketResult& result) {
    Tell(result.TextKey, result.RefId, result.Count);
    AskAgain();
  }));
  heard_.push_back(
      session.On<net::MarketSold>([this](const net::MarketSold& sold) { HearSold(sold); }));
  // The bag decides what can be offered for sale, and the character's level may change which
  // listings are marked as usable.
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.HasAny({net::OwnPart::Bag, net::OwnPart::Level})) window_.Changed();
  }));
  heard_.push_back(services_.Silk.Changed.Subscribe([this] { window_.Changed(); }));
  heard_.push_back(session.On<net::SessionLost>([this](const auto&) { OnLeaveWorld(); }));
}

void OpenMarket::OnHud(hud::GameHud& hud) {
  // The notice shows 1 at most, however many things were sold; alarm_ gets the full number.
  hud.SideNotices->OpenMarketAlarm.Count = [this] { return std::min(1, WaitingForOwner()); };
  hud.SideNotices->OpenMarketAlarm.Tapped = [this](int) {
    // Set before the window opens, so that it starts on the player's own goods. A window that is
    // already open has to be switched with ShowTab.
    window_.Page = hud::OpenMarketWindow::OwnGoods;
    if (window_.Open)
      window_.ShowTab(hud::OpenMarketWindow::OwnGoods);
    else
      services_.Kit.Open<hud::OpenMarketWindow>();
  };
}

// An order that has run out leaves gold alone.
int OpenMarket::WaitingForOwner() const {
  // Proceeds count as one thing when no sale is reported: 3 sold with gold waiting gives 3, none
  // sold with gold waiting gives 1.
  return std::max<int>(state_.Sold, state_.Proceeds > 0 ? 1 : 0);
}

// Ends every wait, also when the session is lost. state_ stays, because it belongs to the
// character and not to the visit; OnOtherCharacter clears it.
void OpenMarket::OnLeaveWorld() {
  window_.Open = false;
  opens_ = false;
  asked_.reset();
  wanted_.reset();
  missed_.reset();
  last_.reset();
  lateUntil_ = 0;
  page_ = {.Listings = {}, .Orders = {}};
  // The question of AskToBuy carries this as its key, so it can't be confirmed after leaving.
  services_.Kit.Questions.CloseBoxByKey(this);
}

void OpenMarket::OnOtherCharacter() {
  state_ = {};
}

void OpenMarket::Check() const {
  // Tick clears a question once until_ has passed, so one that stands much longer means that Tick
  // isn't doing its work.
  if (asked_) CheckWait("A question at the market", until_, now_);
}

void OpenMarket::Tick(double now) {
  now_ = now;
  // Gives back the hold on the talk as soon as the window is closed, by whatever means, so that
  // the talk can end.
  if (!window_.Open) talk_.reset();
  if (!asked_ || now < until_) return;
  constexpr double Latest = 60;  // seconds
  // The question is kept as missed_, so that Hear can still take its page if the player asks for
  // nothing else meanwhile.
  missed_ = std::exchange(asked_, std::nullopt);
  askedTwice_ = false;
  // With a question sent at 100, it is given up at 108, and until 168 a page that arrives may
  // still belong to it.
  lateUntil_ = now_ + Latest;
  services_.Messages.AddSystemLogLine(
      std::string(services_.Kit.Skin().Word("No answer yet. Try again.")));
  window_.Changed();
  // asked_ is empty by now, so the waiting question is sent at once and not put back in line.
  if (auto next = std::exchange(wanted_, std::nullopt)) Ask(std::move(*next));
}

// ---- its keeper

void OpenMarket::OpenOpenMarket() {
  // Remembers that the window is wanted, but only if the request went out. States also arrive at
  // other times and must not open it then.
  opens_ = session_->Send(net::OpenMarket{services_.Talk.NpcId()});
  if (opens_) services_.Menu.Wait();
}

// The window may be open without the keeper, through the side notice. Trading depends on whether
// the current talk offers the market.
bool OpenMarket::IsAtKeeper() const {
  return services_.Talk.Offers(net::TalkOption::OpenMarket);
}

void OpenMarket::HearState(const net::OpenMarketState& state) {
  state_ = state;
  window_.Changed();
  // Does nothing while the window is closed, so the first opening causes no question here.
  AskAgain();
  // The flag is cleared first, whether or not the menu agrees, so one request opens the window
  // once at most. The menu isn't consulted about a state that nobody asked for.
  if (!std::exchange(opens_, false) || !services_.Menu.IsGranted({}, rules::MarketMessages)) return;
  window_.Page = hud::OpenMarketWindow::Buying;
  // Taken before the window opens, so that the talk is kept without a gap; Tick releases it.
  talk_ = services_.Talk.Hold();
  services_.Kit.Open<hud::OpenMarketWindow>();
}

void OpenMarket::HearError(std::uint16_t code) {
  // A refusal of the opening itself goes to the menu that is waiting for it. With the window open
  // it is treated as the refusal of a deed.
  if (std::exchange(opens_, false) && !window_.Open) {
    services_.Menu.IsGranted(net::Result::Refused(code), rules::MarketMessages);
    return;
  }
  services_.Messages.ShowGameMessage(rules::MarketMessages, code);
  // A refused deed may mean that the page shown is out of date.
  AskAgain();
}

void OpenMarket::Tell(std::string_view key, std::uint32_t refId, std::uint32_t count) {
  const std::string text = services_.Messages.TextOf(key, {NameOf(refId), std::to_string(count)});
  // A key without a text is passed over silently.
  if (text.empty()) return;
  services_.Kit.AddNotice(text);
  services_.Messages.AddSystemLogLine(text, hud::SystemLogPanel::Gain);
}

void OpenMarket::HearSold(const net::MarketSold& sold) {
  // Each thing sold gets its own notice, with a count of 0 told as 1. The page is asked for once,
  // after all of them.
  for (const net::MarketSold::Thing& thing : sold.Things)
    Tell("UIIT_STT_OPEN_MARKET_SELL_COMMODITY", thing.Item.RefId,
         std::max<std::uint32_t>(1, thing.Item.Count));
  AskAgain();
}

std::string OpenMarket::NameOf(std::uint32_t refId) const {
  // A kind without a translated name shows its code name, an unknown kind an empty string.
  const gamedata::ObjectRow* row = services_.Tables.Items().Find(refId);
  return row ? std::string(services_.Data.LookUpTextOr(row->NameKey, row->CodeName))
             : std::string();
}

// ---- pages

template <class Message>
void OpenMarket::Ask(Contents kind, std::string words, const Message& message) {
  // Such a question starts at page 0. The message is copied into Send, because Hear may have to
  // send it a second time.
  Ask({std::move(words), 0, kind, [this, message] { return session_->Send(message); }});
}

void OpenMarket::AskPage(int page) {
  // MarketPage carries nothing but the number, so words and kind come from the last question that
  // was answered. Before the first answer there is nothing to turn.
  if (last_)
    Ask({last_->Words, page, last_->Kind,
         [this, page] { return session_->Send(net::MarketPage{page}); }});
}

void OpenMarket::Ask(Question question) {
  // Coming back to what is already under way cancels the question waiting behind it: after A, then
  // B, then A again, just the first A remains.
  if (asked_ && asked_->Words == question.Words && asked_->Page == question.Page)
    return wanted_.reset();
  if (asked_) {
    // There is one place in line, so of several questions asked meanwhile the last one wins.
    wanted_ = std::move(question);
  } else if (question.Send()) {
    // Once a new question is out, a page for the missed one is no longer what the player wants. If
    // sending fails, all stays as it was.
    missed_.reset();
    asked_ = std::move(question);
    until_ = now_ + Patience;
  }
  window_.Changed();
}

// The answer that is on its way may be older than the change.
void OpenMarket::AskAgain() {
  // A question that already waits will be sent after the change and brings fresh contents by
  // itself.
  if (!window_.Open || wanted_) return;
  if (!asked_) return AskPage(page_.Page);
  // Put in line directly, because Ask would take it for the one under way and drop it. It goes out
  // as a mere page request, since the search itself has been answered by then.
  wanted_ = asked_;
  wanted_->Send = [this, page = asked_->Page] { return session_->Send(net::MarketPage{page}); };
}

void OpenMarket::Hear(const net::MarketPageReceived& page) {
  // The first page to arrive uses up the late period, whatever it turns out to be.
  const bool late = now_ < std::exchange(lateUntil_, 0);
  // He has asked for nothing else since: that is what he looks at.
  const bool missed = !asked_ && missed_ && missed_->Kind == page.Kind;
  // Makes the missed question the current one again, so that the rest treats its page as an
  // ordinary answer; missed_ is empty afterwards.
  if (missed) asked_.swap(missed_);
  if (!asked_ || asked_->Kind != page.Kind) return;  // nobody waits for it any more
  // The page may answer the question that was given up. Say a search for swords was given up at
  // 108 and one for bows sent at 110: a page of finds at 111 could show either, so the bows are
  // asked for once more and the next page is taken. If that can't be sent, this page has to do.
  if (late && !missed && asked_->Send()) {
    askedTwice_ = true;
    until_ = now_ + Patience;
    return;
  }
  // This may be the answer to the first time.
  if (std::exchange(askedTwice_, false)) lateUntil_ = now_ + Patience;
  // Remembered for turning pages, even when a waiting question keeps this page from being shown.
  last_ = std::exchange(asked_, std::nullopt);
  window_.Changed();
  if (auto next = std::exchange(wanted_, std::nullopt)) return Ask(std::move(*next));
  page_ = page;
  std::vector<net::PricedThing> things;
  // Listings priced in gold carry their price with them; the others need one from the silk prices
  // before they can be bought.
  for (const net::MarketListing& listing : page.Listings)
    if (listing.MallPrice > 0) things.push_back(ThingOf(listing));
  services_.Silk.Ask(things);
}

// When the text fits exactly one kind, the search goes by that kind's number and the chosen group
// plays no part. With no match or several, the server gets group and text.
void OpenMarket::Search(std::uint32_t group, const std::string& text) {
  const std::string wanted(engine::Trim(text));
  // The server may know other languages than the player: a name that fits one kind of thing is
  // asked for as that.
  if (const auto kinds = wanted.empty() ? std::vector<std::uint32_t>() : KindsNamed(wanted);
      kinds.size() == 1)
    return Ask(Contents::Found, fmt::format("kind {}", kinds[0]), net::SearchMarketItem{kinds[0]});
  // Group and text are both part of the words, so that a change in either counts as a new
  // question.
  Ask(Contents::Found, fmt::format("group {} [{}]", group, wanted),
      net::SearchMarket{.Group = group, .Text = wanted});
}

hud::OpenMarketWindow::Contents OpenMarket::Laid() const {
  // In the order of the window's tabs, whose number is used as the index.
  const Contents kinds[] = {Contents::Found, Contents::Orders, Contents::Own};
  hud::OpenMarketWindow::Contents laid{
      .Listings = {}, .Orders = {}, .Waiting = asked_.has_value(), .State = state_};
  // The page held belongs to another tab, for instance just after switching. The window then gets
  // empty lists, but still learns whether an answer is awaited and what state the market is in.
  if (page_.Kind != kinds[std::clamp(window_.Page, 0, 2)]) return laid;
  laid.Page = page_.Page;
  // An empty result still counts as one page.
  laid.Pages = std::max<int>(1, page_.Pages);
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // A listing is his own by the seller's name, and on the page of own goods without looking at it.
  for (const net::MarketListing& listing : page_.Listings)
    laid.Listings.push_back(
        {.Is = listing,
         .Name = ItemName(services_.Data, listing.Item),
         .Silk = services_.Silk.Of(ThingOf(listing), listing.MallPrice > 0),
         .Own = listing.Seller == own.Name || page_.Kind == Contents::Own,
         .Usable = InventoryItemMark(services_.Data, listing.Item, &own) == ItemMark::None});
  for (const net::MarketOrder& order : page_.Orders)
    laid.Orders.push_back({order, NameOf(order.RefId)});
  return laid;
}

std::vector<hud::ItemGrid::Item> OpenMarket::Things() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  std::vector<net::InventoryItem> bag;
  // Slots before the first bag slot are left out, so what lies there can't be offered.
  for (const net::InventoryItem& item : own.Inventory)
    if (item.Slot >= net::FirstBagSlot) bag.push_back(item);
  auto items = GridItems(services_.Data, bag, nullptr);
  // The same rule is applied again in AskToList, so a thing marked here is also refused there.
  for (hud::ItemGrid::Item& item : items)
    item.Shown.Held = rules::RefusalOfListing(own, services_.Tables, item.Thing.Slot) != 0;
  return items;
}

// ---- deeds

void OpenMarket::AskToBuy(const hud::OpenMarketWindow::Listing& listing) {
  const net::MarketListing& is = listing.Is;
  const hud::SilkPrice silk = services_.Silk.Of(ThingOf(is), is.MallPrice > 0);
  const bool inSilk = silk.Is != hud::SilkPrice::Stage::None;
  // Stops before the question is put when the silk price can't be paid as it stands.
  if (inSilk && !services_.Silk.MayPay(ThingOf(is), silk)) return;
  const std::string thing =
      is.Count > 1 ? fmt::format("{} x{}", listing.Name, is.Count) : listing.Name;
  // Everything is captured by value, because the page may have been replaced by the time he
  // answers. The silk price is compared once more: if he was shown 50 and it is 60 by then,
  // nothing is bought.
  const auto buy = [this, id = is.ListingId, thing = ThingOf(is), silk, inSilk] {
    if (inSilk && services_.Silk.Of(thing, true) != silk) return services_.Silk.SilkPriceBusy();
    session_->Send(net::BuyListing{id, inSilk ? net::PriceAndTag(silk.Amount, silk.Tag) : 0});
  };
  // Price is for one piece, so 5 pieces at 200 show 1000 gold. A price in silk stands in the note
  // instead, and Gold is -1. The key lets OnLeaveWorld close the box.
  services_.Kit.Questions.Ask(
      {.Text = services_.Messages.TextOf("TVM_MARKET_BUY_ASK", {is.Seller}),
       .Note = inSilk ? fmt::format("{}  {}", thing, services_.Silk.TextOf(silk.Amount))
                      : std::string(),
       .Answers = services_.Kit.Questions.YesNo(buy),
       .Strip = hud::Dye::Moss,
       .Plate = inSilk ? std::string() : thing,
       .Gold = inSilk ? -1 : static_cast<std::int64_t>(is.Price * is.Count),
       .Key = this});
}

std::vector<std::uint32_t> OpenMarket::KindsNamed(std::string_view text) const {
  std::vector<std::uint32_t> found;
  // Goes through all items and takes those that have a group at the market, compared by the name
  // in the player's language and without regard to case.
  for (const gamedata::ObjectRow& row : services_.Tables.Items().All())
    if (row.AsItem() && rules::MarketGroupOf(&row, services_.Tables) != 0 &&
        engine::ContainsIgnoringCase(services_.Data.LookUpTextOr(row.NameKey, ""), text))
      found.push_back(row.Id);
  return found;
}

void OpenMarket::AskToOrder(const std::string& name) {
  constexpr std::size_t Most = 12;
  std::vector<std::uint32_t> kinds = KindsNamed(name);
  if (kinds.empty())
    return services_.Messages.AddSystemLogLine(services_.Messages.TextOf("TVM_MARKET_NO_KIND"));
  // A single match needs no choice and goes straight to the order for that kind.
  if (kinds.size() == 1) return AskToOrder(kinds[0]);
  // Cut to 12 before the choices are built, so that the number of a choice is also the index into
  // the captured kinds.
  kinds.resize(std::min(kinds.size(), Most));
  std::vector<hud::GameMessageBox::Choice> choices;
  for (const std::uint32_t kind : kinds) choices.push_back({NameOf(kind)});
  services_.Kit.Questions.AskChoice(
      services_.Messages.TextOf("TVM_MARKET_WHICH"), std::move(choices),
      [this, kinds](int choice) { AskToOrder(kinds[static_cast<std::size_t>(choice)]); });
}

void OpenMarket::AskToOrder(std::uint32_t refId) {
  // Stays within the 16 bits to which the count is cast when the order is sent.
  constexpr int Most = 9'999;
  services_.Kit.StoreBox->AskStallPrice(
      {.Name = NameOf(refId), .RefId = refId}, false, 1, Most,
      [this, refId](const hud::StoreAmountBox::StallPrice& price, std::int64_t count) {
        // An invalid price or a count of 0 ends it without a message.
        if (price.Valid && count > 0)
          session_->Send(net::SendOrder{refId, static_cast<std::uint16_t>(count),
                                        static_cast<std::uint64_t>(price.Price)});
      });
}

void OpenMarket::AskToList(const net::InventoryItem& item) {
  const std::uint16_t why =
      rules::RefusalOfListing(session_->OwnCharacter(), services_.Tables, item.Slot);
  // Codes have a meaning only within their own table of messages: this one belongs to the stalls,
  // the others to the things.
  if (why != 0)
    return services_.Messages.ShowGameMessage(
        why == rules::StallListsNoSuch ? rules::StallMessages : ThingMessages, why);
  // A thing with count 0 is a single piece, so the box has to allow 1.
  const int most = std::max<int>(1, item.Count);
  services_.Kit.StoreBox->AskStallPrice(
      {.Name = ItemName(services_.Data, item), .RefId = item.RefId}, !services_.Guard.Empty(), most,
      most, [this, item](const hud::StoreAmountBox::StallPrice& price, std::int64_t count) {
        // The slot is read again on confirmation, since the bag may have changed while the box was
        // open.
        const net::InventoryItem* now = net::ItemIn(session_->OwnCharacter().Inventory, item.Slot);
        if (!price.Valid || count < 1) return;
        // Something else may lie in its slot by now, and an order would buy that at once.
        if (!net::IsStill(now, item))
          return services_.Messages.ShowGameMessage(ThingMessages, rules::ItemGone);
        // The count is limited to what the slot holds now: 50 entered with 30 left would list 30.
        // Either Price or MallPrice is filled and the other is 0, which is how a listing in silk
        // is told from one in gold.
        session_->Send(
            net::ListItem{.BagSlot = item.Slot,
                          .Count = static_cast<std::uint16_t>(
                              std::min<std::int64_t>(count, std::max<int>(1, now->Count))),
                          .Price = price.InSilk ? 0 : static_cast<std::uint64_t>(price.Price),
                          .MallPrice = price.InSilk ? static_cast<std::uint32_t>(price.Price) : 0});
      });
}

}  // namespace features
