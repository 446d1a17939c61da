/*
 * Runs the stall window for both sides, the player's own stall and one he visits, with stall_ as
 * the one picture of either. Window callbacks mostly just send a request; stall_ changes when the
 * server's messages arrive, and Changed then tells the window. Goods in the own stall stay in the
 * bag and are held there, so a change to the own goods has to reach both stall_ and the held
 * slots, which Check compares. Begin and Forget frame a stay in a stall, and Forget can be called
 * whether or not there is one.
 */
#include "features/players/player_stall.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/platform/texts.h"
#include "features/chat/chat.h"
#include "features/items/bag.h"
#include "features/items/grid_items.h"
#include "features/items/item_info.h"
#include "features/items/item_use.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/players/people_in_view.h"
#include "features/trade/silk_prices.h"
#include "features/trade/stall_network.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/grouped_amount.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/exchange.h"
#include "net/records/outward_changes.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/capes.h"
#include "rules/market.h"
#include "rules/revival.h"
#include "rules/stalls.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace features {
namespace {

constexpr std::uint8_t Things = 1, Restricted = 18;  // categories of messages
constexpr std::size_t LongestTitle = 40, LongestGreeting = 64;

}  // namespace

PlayerStall::PlayerStall(const Services& services)
    : services_(services), kit_(services.Kit), window_(services.Kit) {
  FillWindow();
  ItemTargets::Door& door = services_.Bag.Targets[ItemTarget::OwnStall];
  // Goods can be added from the bag only to the own stall, and only while it isn't open for trade.
  door.IsOpen = [this] { return window_.Open && stall_.Own && !stall_.Operating; };
  // A thing that comes straight from the bag brings no chosen place with it, hence -1.
  door.Take = [this](const net::InventoryItem& item) { RegisterStallItem(item, -1); };
  kit_.Show(window_);
}

void PlayerStall::FillWindow() {
  window_.Laid = [this] { return Laid(); };
  window_.StallOpen = [this] { StallOpen(); };
  window_.AskStallName = [this] {
    // Starts from the present title, or from the default one when there is none. What is entered
    // goes to Rename, not to OpenNamed.
    AskTitle(stall_.Title.empty() ? DefaultStallTitle() : stall_.Title, &PlayerStall::Rename);
  };
  window_.AskStallOwnerMessage = [this] { AskOwnerMessage(); };
  window_.ToggleStallOperating = [this] { ToggleStallOperating(); };
  // Without a guard value the button stays hidden. It also goes once the stall has been taken
  // offline, so that this isn't asked for twice.
  window_.ShowOfflineStallButton = [this] {
    return session_->IsOnline() && !goesOffline_ &&
           services_.Guard.GuardValueOf(rules::OfflineStalls).value_or(0) != 0;
  };
  window_.AskOfflineStall = [this] { AskOfflineStall(); };
  window_.CloseOrLeaveStall = [this] { CloseOrLeaveStall(); };
  window_.RegisterStallItem = [this](const net::InventoryItem& item, int place) {
    RegisterStallItem(item, place);
  };
  window_.EditStallEntry = [this](int place) { EditStallEntry(place); };
  window_.RemoveGoods = [this](int place) {
    // A wish for a silk price must go with its goods; left behind, it would keep
    // ToggleStallOperating from opening until it ran out.
    silkWishes_.erase(static_cast<std::uint8_t>(place));
    session_->Send(net::UpdateStall{
        .What = net::StallChange::Removed, .Slot = static_cast<std::uint8_t>(place), .Text = {}});
  };
  window_.BuyStallSlot = [this](int place) { BuyStallSlot(place); };
  window_.SendStallChat = [this](const std::string& text) { SendStallChat(text); };
}

void PlayerStall::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  // Takes the message type from the parameter of the method it is given, so a handler is
  // subscribed by its name alone.
  const auto hear = [&]<class Message>(void (PlayerStall::*step)(const Message&)) {
    heard_.push_back(
        session.On<Message>([this, step](const Message& message) { (this->*step)(message); }));
  };
  hear(&PlayerStall::HearOpened);
  hear(&PlayerStall::HearSign);
  hear(&PlayerStall::HearEntered);
  hear(&PlayerStall::HearUpdated);
  hear(&PlayerStall::HearSale);
  hear(&PlayerStall::HearOffline);
  HearNetwork(session);
  // Prices in silk arrive separately from the goods, so the window has to be told when they do.
  heard_.push_back(services_.Silk.Changed.Subscribe([this] { Changed(); }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.Has(net::OwnPart::Level)) Changed();  // what he may wear
  }));
  heard_.push_back(
      session.On<net::StallClosed>([this](const net::StallClosed& closed) { HearClosed(closed); }));
  // The stall is given up only when the server agrees. After a refusal he is still in it, and the
  // window stays.
  heard_.push_back(session.On<net::StallLeft>([this](const net::StallLeft& left) {
    left.Result.Done() ? Forget() : Refused(left.Result.Code);
  }));
  heard_.push_back(session.On<net::StallVisitor>([this](const net::StallVisitor& visitor) {
    net::ApplyStall(stall_, visitor);
    Changed();
  }));
  // Two groups of codes share this answer: those up to and including JustChanged are looked up
  // among the purchase messages, those above it among the stall's. A purchase that worked shows
  // nothing here.
  heard_.push_back(session.On<net::StallBought>([this](const net::StallBought& bought) {
    if (!bought.Result.Done())
      services_.Messages.ShowGameMessage(
          bought.Result.Code <= rules::JustChanged ? rules::PurchaseMessages : rules::StallMessages,
          bought.Result.Code);
  }));
  // Goes back to the own bag, so it means nothing while he visits somebody else's stall.
  heard_.push_back(session.On<net::StallGoodsBack>([this](const net::StallGoodsBack& back) {
    if (!stall_.Own) return;
    net::TakeBackGoods(session_->ChangeOwn({net::OwnPart::Bag}), stall_, back.Slot);
    Changed();
  }));
  heard_.push_back(
      session.On<net::StallError>([this](const net::StallError& error) { Refused(error.Code); }));
  heard_.push_back(session.On<net::ChatLineReceived>([this](const net::ChatLineReceived& line) {
    const std::string& own = session_->OwnCharacter().Name;
    // Lines count only while he is in a stall, and those of blocked senders are left out.
    if (line.Kind == net::ChatKind::Stall && stall_.Open &&
        !services_.Talks.Blocked.IsBlocked(line.Kind, line.Sender, own))
      window_.AddLine(line.Sender + ":" + line.Text, hud::ink::Linen);
  }));
  // The own line is written when the server has taken it, not when it is sent, so a refused one
  // never shows up as said.
  heard_.push_back(session.On<net::ChatSent>([this](const net::ChatSent& sent) {
    if (sent.Kind == net::ChatKind::Stall && sent.Result.Done())
      window_.AddLine(session_->OwnCharacter().Name + ":" + sent.Text, hud::ink::Second);
  }));
  heard_.push_back(session.On<net::HeldStallAvatars>([this](const net::HeldStallAvatars& look) {
    // One entry for each ItemId: news about a known one replaces it and moves it to the end. The
    // box offers the front, so the one heard of longest ago comes first.
    std::erase_if(looks_, [&](const auto& known) { return known.ItemId == look.ItemId; });
    looks_.push_back(look);
  }));
  heard_.push_back(session.On<net::StallAvatarUsed>([](const net::StallAvatarUsed& used) {
    engine::LogGame(fmt::format("STALLAVATAR 0xB160 result {} item {}", used.Result, used.RefId));
  }));
  // looks_ outlasts a lost connection and a closed stall, but not a restart or another character.
  heard_.push_back(session.On<net::SessionLost>([this](const net::SessionLost&) { Forget(); }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const net::SessionRestarted&) {
    Forget();
    looks_.clear();
  }));
}

void PlayerStall::Tick(double now) {
  now_ = now;
  // A wish whose answer never comes ends at its time; otherwise the stall could not be opened for
  // trade any more.
  std::erase_if(silkWishes_, [now](const auto& wish) { return now >= wish.second.Until; });
}

void PlayerStall::OnLeaveWorld() {
  Forget();
}

// These belong to one character: the next must not open his stall with the look or the greeting of
// the last.
void PlayerStall::OnOtherCharacter() {
  looks_.clear();
  look_.reset();
  greeting_.clear();
}

// What lies in the own stall is in the bag, and nothing else is held.
void PlayerStall::Check() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  if (window_.Open && !stall_.Open)
    throw std::logic_error("He is in no stall, and a window shows one");
  // An exchange marks its things in the same LaidOut, so the count says nothing about the stall
  // while one is running.
  if (own.Exchange->Active) return;
  // Only own goods are held: visiting a stall with five things, the bag must hold 0. In the own
  // stall with three things, exactly three slots must be held.
  const std::size_t laid = stall_.Own ? stall_.Slots.size() : 0;
  if (laid != own.LaidOut.count())
    throw std::logic_error(
        fmt::format("{} things are in the stall, {} held", laid, own.LaidOut.count()));
}

void PlayerStall::Begin() {
  // Each stay starts afresh, or the offline button would stay hidden in the next stall.
  goesOffline_ = false;
  window_.Begin();
}

void PlayerStall::Forget() {
  // Has to come before stall_ is emptied, as Own is read from it. An empty stall handed to
  // HoldGoods leaves nothing in the bag held.
  if (stall_.Own) net::HoldGoods(session_->ChangeOwn({net::OwnPart::Bag}), {});
  stall_ = {};
  awaited_.clear();
  silkWishes_.clear();
  // Two keys: `this` is for questions about the stall as a whole, &stall_ for those about goods in
  // it. HearUpdated closes only the second kind.
  kit_.Questions.CloseBoxByKey(this);
  kit_.Questions.CloseBoxByKey(&stall_);
  CloseAmountBox();
  window_.Open = false;
}

// Notes the place in question and which question the shared amount box is at, for CloseAmountBox
// and HearUpdated to compare later.
void PlayerStall::Asks(int place) {
  asksAbout_ = place;
  asked_ = kit_.StoreBox->Asked();
}

void PlayerStall::CloseAmountBox() {
  // The box also serves others, such as the exchange. If Asked() gave 7 when it was noted and
  // gives 8 now, a later question is in it, and it stays open.
  if (asked_ == kit_.StoreBox->Asked()) kit_.StoreBox->Close();
}

void PlayerStall::Changed() {
  window_.Changed();
}

void PlayerStall::Refused(std::uint16_t code) const {
  services_.Messages.ShowGameMessage(rules::StallMessages, code);
}

std::string PlayerStall::NameOf(const net::InventoryItem& item) const {
  return ItemName(services_.Data, item);
}

std::optional<hud::StallWindow::Contents> PlayerStall::Laid() const {
  if (!stall_.Open) return std::nullopt;
  std::vector<net::InventoryItem> things;
  for (const net::StallSlot& slot : stall_.Slots) {
    things.push_back(slot.Item);
    // The grid places things by Slot, so the index in the stall replaces whatever slot the thing
    // carried.
    things.back().Slot = slot.Index;
  }
  // The own character goes to GridItems only for a visited stall, where it matters what he could
  // wear himself.
  hud::StallWindow::Contents shown{
      .Own = stall_.Own,
      .Operating = stall_.Operating,
      .Keeper = stall_.Own ? "" : services_.People.ShownNameOf(stall_.OwnerId),
      .Title = stall_.Title,
      .Greeting = stall_.Greeting,
      .Visitors = {},
      .Goods = GridItems(services_.Data, things, stall_.Own ? nullptr : &session_->OwnCharacter())};
  // Pairs goods and prices by position, so GridItems must give back one entry for each thing, in
  // the order of stall_.Slots.
  for (std::size_t i = 0; i < shown.Goods.size(); ++i)
    shown.Goods[i].Below = PriceOf(stall_.Slots[i]);
  // The own name comes from the own character, the others from who is in view. Visitors without a
  // name are left out, and the comma comes only from the second name on: "A, B".
  for (const std::uint32_t visitor : stall_.Visitors) {
    const std::string name = visitor == session_->OwnCharacter().UniqueId
                                 ? session_->OwnCharacter().Name
                                 : services_.People.ShownNameOf(visitor);
    if (!name.empty()) shown.Visitors += (shown.Visitors.empty() ? "" : ", ") + name;
  }
  return shown;
}

// Tells the player the reason itself, so a caller that gets true has only to stop. Being dead, in
// an exchange or busy with an item is told before the job suit.
bool PlayerStall::RefuseStallNow() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const bool suit = rules::WearsJobSuit(own);
  if (rules::IsDead(own) || own.Exchange->Active || services_.Use.Busy())
    services_.Messages.ShowGameMessage(Things, rules::CannotLieThere);
  else if (suit)
    Refused(rules::StallInJobSuit);
  else
    return false;
  return true;
}

void PlayerStall::StallOpen() {
  // A look chosen earlier, whose name box was then left alone, must not go with this stall.
  look_.reset();
  if (stall_.Open) {
    // In a stall already, own or visited, this only brings its window back.
    window_.Open = true;
    static_cast<void>(kit_.Open<hud::InventoryWindow>());
  } else if (!RefuseStallNow() && !OfferStallAvatarBox()) {
    AskTitle(DefaultStallTitle(), &PlayerStall::OpenNamed);
  }
}

bool PlayerStall::OfferStallAvatarBox() {
  if (kit_.Questions.IsOpen()) return true;  // of whatever kind: one thing after another
  // Looks whose item is no longer in the bag are dropped first; if none is left, StallOpen goes
  // straight to the title.
  std::erase_if(looks_, [this](const net::HeldStallAvatars& look) {
    return net::CountBagItems(session_->OwnCharacter(), look.RefId) == 0;
  });
  if (looks_.empty()) return false;
  engine::LogGame(
      fmt::format("STALLAVATAR box (item {}, {} held)", looks_.front().RefId, looks_.size()));
  kit_.Questions.Ask({.Text = services_.Messages.TextOf("UIIT_MSG_PREMIUM_AVATAR_SHOP_USE"),
                      .Answers = kit_.Questions.YesNo([this] { SendStallAvatarChoice(true); },
                                                      [this] { SendStallAvatarChoice(false); }),
                      .Key = this});
  return true;
}

void PlayerStall::SendStallAvatarChoice(bool use) {
  // Asked a second time, because he may have died or begun an exchange while the box was open.
  if (RefuseStallNow()) return;
  // looks_ may have been emptied since the question. A yes then leads to a plain stall.
  if (use && !looks_.empty()) {
    engine::LogGame("STALLAVATAR yes: 0x7160 x1");
    look_ = looks_.front();
  } else {
    engine::LogGame("STALLAVATAR no: the plain stall");
  }
  AskTitle(DefaultStallTitle(), &PlayerStall::OpenNamed);
}

std::string PlayerStall::DefaultStallTitle() const {
  return services_.Messages.TextOf("UIIT_STT_STALL_DEFAULT_TITLE", {session_->OwnCharacter().Name});
}

std::string PlayerStall::DefaultGreeting() const {
  return services_.Messages.TextOf("UIIT_STT_STALL_DEFAULT_OWNERMSG",
                                   {session_->OwnCharacter().Name});
}

// One of blanks alone would tell the others that there is no stall.
void PlayerStall::AskTitle(std::string preset, void (PlayerStall::*entered)(std::string)) {
  kit_.Questions.AskText(services_.Messages.TextOf("UIIT_STT_INSERT_STALL_NAME"), std::move(preset),
                         LongestTitle, hud::QuestionBoxes::TextMode::Nickname,  // may be emptied
                         [this, entered](const std::string& text) {
                           // Blanks at the ends are cut off before the rest is tested: "   "
                           // becomes empty and gives the default title, and only then is the
                           // wording checked.
                           std::string title(engine::Trim(text));
                           if (title.empty()) title = DefaultStallTitle();
                           if (services_.Talks.IsRefused(title))
                             return Refused(rules::StallBadWord);
                           (this->*entered)(std::move(title));
                         });
}

void PlayerStall::OpenNamed(std::string title) {
  // Kept because HearOpened takes the title from here when the server agrees.
  title_ = std::move(title);
  // With the stall that it is for: he may have let the name box be, and open a plain one later.
  if (const auto look = std::exchange(look_, std::nullopt))
    session_->Send(net::UseStallAvatar{look->ItemId, look->RefId});
  session_->Send(net::OpenStall{title_});
}

void PlayerStall::Rename(std::string title) {
  session_->Send(net::UpdateStall{.What = net::StallChange::Title, .Text = std::move(title)});
}

void PlayerStall::AskOwnerMessage() {
  kit_.Questions.AskText(
      services_.Messages.TextOf("UIIT_STT_INSERT_OWNER_MESSAGE"),
      stall_.Greeting.empty() ? DefaultGreeting() : stall_.Greeting, LongestGreeting,
      hud::QuestionBoxes::TextMode::Plain, [this](const std::string& text) {
        if (services_.Talks.IsRefused(text)) return Refused(rules::StallBadWord);
        // Kept beyond this stall: BeginOwn sends it again for the next one. An empty text makes
        // that one use the default.
        greeting_ = text;
        session_->Send(net::UpdateStall{.What = net::StallChange::Greeting, .Text = text});
      });
}

// Where there is a network, a stall may join it whenever it opens for trade.
void PlayerStall::ToggleStallOperating() {
  // Only opening needs goods; closing for trade gets past this check and the next.
  if (!stall_.Operating && stall_.Slots.empty())
    return kit_.Questions.ShowMessageBox("UIIT_STT_STALL",
                                         services_.Messages.TextOf("TVM_STALL_OFF_NO_ITEMS"));
  // While a silk price is still under way, the goods would be on sale without it.
  if (!stall_.Operating && !silkWishes_.empty()) return services_.Silk.SilkPriceBusy();
  // Reads Operating when it runs, which after the network question is later than the tap.
  const auto send = [this](bool joins) {
    session_->Send(net::UpdateStall{.Operating = !stall_.Operating,
                                    .Network = joins ? std::uint16_t{1} : std::uint16_t{0},
                                    .Text = {}});
  };
  // Closing, or opening where there is no network, is sent at once with Network 0. Otherwise the
  // answer to the question decides between 1 and 0.
  if (stall_.Operating || !services_.Network.IsStallNetworkAvailable()) return send(false);
  services_.Network.AskStallNetworkRegister(this, send);
}

void PlayerStall::HearOpened(const net::StallOpened& opened) {
  if (!opened.Result.Done()) return Refused(opened.Result.Code);
  // If the sign came first, HearSign has already begun the stall. Beginning again would empty
  // stall_ and send the greeting twice.
  if (!stall_.Own) BeginOwn(title_);
}

// All see by it whether he keeps a stall, and so does he when the answer to himself was lost: else
// he couldn't close it.
void PlayerStall::HearSign(const net::StallSign& sign) {
  if (sign.UniqueId != session_->OwnCharacter().UniqueId) return;
  // An empty title is the sign that the stall is gone. For a visited stall it means nothing, as
  // the sign is his own.
  if (sign.Title.empty()) {
    if (stall_.Own) Forget();
    return;
  }
  // Begins the stall only if the answer hasn't done so; a new title for a running stall just
  // replaces the old one.
  if (!stall_.Own) BeginOwn(sign.Title);
  stall_.Title = sign.Title;
  if (sign.Decoration != 0)
    engine::LogGame(
        fmt::format("STALLAVATAR own stand '{}' decoration {}", sign.Title, sign.Decoration));
  Changed();
}

void PlayerStall::BeginOwn(std::string title) {
  // Starts from an empty stall, so nothing of one visited before is left in it.
  stall_ = {};
  stall_.Open = stall_.Own = true;
  stall_.Title = std::move(title);
  Begin();
  static_cast<void>(kit_.Open<hud::InventoryWindow>());
  // The server gets the greeting with each new stall: the one last entered, or the default.
  session_->Send(net::UpdateStall{.What = net::StallChange::Greeting,
                                  .Text = greeting_.empty() ? DefaultGreeting() : greeting_});
}

// Tells the player itself when he keeps a stall, so a caller only has to stop on false.
bool PlayerStall::MayVisit() const {
  if (!stall_.Own) return true;
  services_.Messages.ShowGameMessage(Restricted, 0x5417);
  return false;
}

void PlayerStall::EnterStall(std::uint32_t ownerId) {
  session_->Send(net::RequestEnterStall{ownerId});
}

void PlayerStall::HearEntered(const net::StallEntered& entered) {
  if (!entered.Result.Done()) return Refused(entered.Result.Code);
  stall_ = entered.Stall;
  // Set after the copy, which would otherwise overwrite it.
  stall_.Open = true;
  Begin();
  AskSilkPrices();
  // Follows Begin, so the keeper's greeting is a line of this stay and not of the one before.
  if (!stall_.Greeting.empty()) window_.AddLine(stall_.Greeting, hud::ink::Second);
}

void PlayerStall::HearUpdated(const net::StallUpdated& updated) {
  const bool answers = !updated.Result.Done() || updated.What == net::StallChange::Added;
  // Requests are answered in their order, so a refusal or added goods take the oldest waiting one
  // away. This happens before the check for an open stall, so the queue keeps step either way.
  if (answers && !awaited_.empty()) awaited_.erase(awaited_.begin());
  if (!updated.Result.Done()) return Refused(updated.Result.Code);
  if (!stall_.Open) return;
  // What the player saw in the place he is being asked about: price and thing. Nothing if the
  // place is empty, or if a visited stall isn't open for trade.
  const auto seen = [this]() -> std::optional<std::pair<std::uint64_t, net::InventoryItem>> {
    const net::StallSlot* slot = stall_.Find(asksAbout_);
    if (!slot || !(stall_.Own || stall_.Operating)) return {};
    return std::pair(slot->Price + slot->MallPrice, slot->Item);
  };
  // Has to be read before ApplyStall changes the stall, or there would be nothing to compare.
  const auto before = seen();
  net::ApplyStall(stall_, updated);
  if (stall_.Own) {
    // Holds the goods anew after each change, so that bag and stall agree, as Check demands.
    net::HoldGoods(session_->ChangeOwn({net::OwnPart::Bag}), stall_);
    SetSilkPrices();
  }
  // The answer would be about something else than what was asked.
  if (before && before != seen()) {
    CloseAmountBox();
    kit_.Questions.CloseBoxByKey(&stall_);
  }
  // Opening or closing for trade leaves the goods as they are, so their silk prices needn't be
  // asked again.
  if (updated.What != net::StallChange::Operating) AskSilkPrices();
  Changed();
}

void PlayerStall::HearSale(const net::StallSaleMade& sale) {
  const gamedata::ObjectRow* row = services_.Tables.Data().ObjectById(sale.RefId);
  // For a RefId that the game data doesn't know the name stays empty, but the sale is still told.
  const std::string thing =
      row ? NameOf(rules::NewItem(*row, 0, static_cast<std::uint16_t>(sale.Count))) : std::string();
  // An amount in MallCurrency makes it a sale for silk; then that amount is shown, otherwise the
  // gold.
  const bool silk = sale.MallCurrency > 0;
  std::string line = services_.Messages.TextOf(
      silk ? "TVM_STALL_SOLD_SILK" : "TVM_STALL_SOLD",
      {sale.Buyer, std::to_string(sale.Count), thing,
       hud::GroupedAmount(silk ? sale.MallCurrency : static_cast<std::int64_t>(sale.Gold))});
  services_.Messages.AddSystemLogLine(line, hud::SystemLogPanel::Gain);
  window_.AddLine(std::move(line), hud::ink::Good);
}

void PlayerStall::HearNetwork(net::GameSession& session) {
  // Copied into the handlers below, which run long after this method has returned.
  const auto tell = [this](std::string line) {
    services_.Messages.AddSystemLogLine(line, hud::SystemLogPanel::Gain);
    window_.AddLine(std::move(line), hud::ink::Good);
  };
  heard_.push_back(session.On<net::NetworkSale>([this, tell](const net::NetworkSale& sale) {
    const gamedata::ObjectRow* row = services_.Tables.Data().ObjectById(sale.RefId);
    tell(services_.Messages.TextOf(
        sale.Bought ? "UIIT_MSG_WARENETWORK_BUY_SUCCESS" : "UIIT_MSG_STREET_STORE_SELL_COMMODITY",
        {sale.Other, row ? NameOf(rules::NewItem(*row, 0)) : std::string()}));
  }));
  heard_.push_back(session.On<net::NetworkFee>([this, tell](const net::NetworkFee& fee) {
    tell(services_.Messages.TextOf("UIIT_MSG_WARENETWORK_CHARGE",
                                   {hud::GroupedAmount(static_cast<std::int64_t>(fee.Gold))}));
  }));
  heard_.push_back(session.On<net::NetworkRegistered>([this](const net::NetworkRegistered& told) {
    // The success is a line in the own stall only, while the refusal outside a town comes in a box
    // whichever stall is open.
    if (told.Code == net::NetworkRegistered::Done && stall_.Own)
      window_.AddLine(services_.Messages.TextOf("UIIT_MSG_WARENETWORK_REGIST_SUCCESS"),
                      hud::ink::Good);
    if (told.Code == rules::NotInATown)
      kit_.Questions.ShowMessageBox("UIIT_STT_STALL",
                                    services_.Messages.TextOf("UIIT_MSG_WARENETWORK_USE_CITY"));
  }));
}

void PlayerStall::HearClosed(const net::StallAnswer& closed) {
  if (!closed.Result.Done()) return Refused(closed.Result.Code);
  // A visitor is told that the stall has closed; the keeper closed it himself and needs no word.
  // Must be asked before Forget clears stall_.
  if (stall_.Open && !stall_.Own) Refused(rules::StallIsClosed);
  Forget();
}

// With a stall open, this only sends the request; the window goes with the server's answer.
// Without one, nobody would answer, so it closes at once.
void PlayerStall::CloseOrLeaveStall() {
  if (!stall_.Open)
    window_.Open = false;
  else if (stall_.Own)
    session_->Send(net::CloseStall{});
  else
    session_->Send(net::LeaveStall{});
}

void PlayerStall::SendStallChat(const std::string& text) const {
  session_->Send(net::SendChat{net::ChatKind::Stall, "", text, {}});
}

void PlayerStall::AskOfflineStall() {
  const GameMessages& messages = services_.Messages;
  const rules::StallReadiness ready = rules::ReadinessOf(stall_);
  // Nothing to take offline, or already on the way: no box at all. The other states short of Sells
  // get a reason.
  if (goesOffline_ || ready == rules::StallReadiness::None) return;
  if (ready != rules::StallReadiness::Sells)
    return kit_.Questions.ShowMessageBox(
        "UIIT_STT_STALL",
        messages.TextOf(ready == rules::StallReadiness::Empty ? "TVM_STALL_OFF_NO_ITEMS"
                                                              : "TVM_STALL_OFF_NOT_OPEN"));
  kit_.Questions.Ask({.Text = messages.TextOf("TVM_STALL_OFF_CONFIRM"),
                      .Answers = kit_.Questions.YesNo([this] {
                        engine::LogGame("STALL offline 0x7464");
                        session_->Send(net::StartOfflineStall{});
                      }),
                      .Key = this});
}

// The login lets go of the password at the same time: this box only leaves the world.
void PlayerStall::HearOffline(const net::OfflineStallAnswer& answer) {
  using enum net::OfflineStallAnswer::Outcome;
  constexpr std::pair<net::OfflineStallAnswer::Outcome, const char*> Reasons[] = {
      {NotOpen, "TVM_STALL_OFF_NOT_OPEN"},      {Locked, "TVM_STALL_OFF_LOCKED"},
      {AddressLimit, "TVM_STALL_OFF_IP_LIMIT"}, {NoGoods, "TVM_STALL_OFF_NO_ITEMS"},
      {Level, "TVM_STALL_OFF_LEVEL"},           {NotInTown, "TVM_STALL_OFF_TOWN"},
      {Premium, "TVM_STALL_OFF_PREMIUM"},       {ServerFull, "TVM_STALL_OFF_SERVER_FULL"},
      {Device, "TVM_STALL_OFF_DEVICE"}};
  engine::LogGame(fmt::format("STALL offline 0xAABE {}", static_cast<int>(answer.Result)));
  const GameMessages& messages = services_.Messages;
  if (answer.Result == Started) {
    // Hides the offline button and makes AskOfflineStall return at once. The connection is closed
    // only when the player presses OK.
    goesOffline_ = true;
    return kit_.Questions.Ask({.Title = messages.TextOf("UIIT_STT_STALL"),
                               .Text = messages.TextOf("TVM_STALL_OFF_SUCCESS"),
                               .Answers = {{std::string(kit_.Skin().TextOr("UIIT_CTL_OK", "OK")),
                                            [this] { session_->Close(); }}},
                               .Key = this});
  }
  // An outcome without a row in Reasons gets the general text for a failure.
  const auto reason =
      std::ranges::find(Reasons, answer.Result, [](const auto& row) { return row.first; });
  kit_.Questions.ShowMessageBox(
      "UIIT_STT_STALL",
      messages.TextOf(reason == std::end(Reasons) ? "TVM_STALL_OFF_FAILED" : reason->second));
}

}  // namespace features
