/*
 * Leads a trade between two players while its data stays in the own character's Exchange record.
 * Session messages, window callbacks and Tick read that record through GetExchangeState and change
 * it through ChangeOwn. A request goes out through Send, which sets a lock of three seconds; the
 * rules get the lock together with now_ and decide whether a next step is allowed. OnSession has
 * to come before the window or Tick is used, and Tick has to keep running, since it sets the clock
 * and lets the main button go again. The window is open exactly while the record is active, and
 * Check throws where the two disagree.
 */
#include "features/players/player_exchange.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>

#include "features/check_wait.h"
#include "features/items/bag.h"
#include "features/items/grid_items.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/players/people_in_view.h"
#include "hud/game_hud.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/spawn_record.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {
namespace {

constexpr std::uint8_t Things = 1;  // the category of their messages

}  // namespace

// The door and the window callbacks keep `this`, so the object must stay where it is for as long
// as the bag and the window can call them.
PlayerExchange::PlayerExchange(const Services& services)
    : services_(services), kit_(services.Kit), window_(services.Kit) {
  FillWindow();
  ItemTargets::Door& door = services_.Bag.Targets[ItemTarget::Exchange];
  // Both are asked because the window can still be open when the record is no longer active;
  // AskToCallOff deals with the same moment.
  door.IsOpen = [this] { return window_.Open && GetExchangeState().Active; };
  door.Take = [this](const net::InventoryItem& item) { PlaceExchangeItem(item); };
  kit_.Show(window_);
}

void PlayerExchange::FillWindow() {
  window_.Laid = [this] { return Laid(); };
  window_.NextStep = [this] { return NextStep(); };
  window_.TakeStep = [this] { TakeStep(); };
  window_.Cancel = [this] { AskToCallOff(); };
  window_.RemoveItem = [this](int place) { RemoveExchangeItem(place); };
  window_.DropItem = [this](const hud::ItemDragState::Cargo& cargo) {
    // Only a thing from the own main bag can be laid out. A drag from anywhere else ends here
    // without a message.
    if (cargo.From == hud::DragSource::BagItem && cargo.Bag == net::BagId{})
      PlaceExchangeItem(cargo.Item);
  };
  window_.AskGold = [this] { AskExchangeGold(); };
}

void PlayerExchange::OnSession(net::GameSession& session) {
  session_ = &session;
  // The subscriptions to the former session go first, or a message could be handled twice.
  heard_.clear();
  heard_.push_back(session.On<net::ExchangeOpened>([this](const net::ExchangeOpened& opened) {
    // An opening that was refused, or that comes while the window is open, starts nothing.
    if (opened.Result.Done() && !window_.Open) OnExchangeStarted(opened.PartnerId);
  }));
  heard_.push_back(
      session.On<net::PartnerOffer>([this](const net::PartnerOffer& offer) { HearOffer(offer); }));
  // A confirmation on either side can turn Confirm into Approve. A tap meant for the old word must
  // not count for the new one, so the button rests until the next tick.
  heard_.push_back(
      session.On<net::PartnerConfirmed>([this](const net::PartnerConfirmed&) { rests_ = true; }));
  heard_.push_back(
      session.On<net::OwnConfirmed>([this](const net::OwnConfirmed&) { rests_ = true; }));
  // Once Forget has shut the window, a late ending is passed over, so the result isn't told twice.
  heard_.push_back(session.On<net::ExchangeEnded>([this](const net::ExchangeEnded& ended) {
    if (window_.Open) ShowExchangeResult(ended.Code, ended.Success);
  }));
  // A refused move sets the lock back to zero, so the player can try again without waiting for the
  // rest of the three seconds. The kind of move isn't looked at: any refused one does this.
  heard_.push_back(session.On<net::ItemMoved>([this](const net::ItemMoved& moved) {
    // The own approval still waits for its answer, whatever else is refused.
    if (!moved.Result.Done() && GetExchangeState().Active && !GetExchangeState().Pending)
      session_->ChangeOwn({}).Exchange->LockedUntil = {};
  }));
  // Laid looks up the offered things in the bag, so a changed bag can change what the window has
  // to show.
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.Has(net::OwnPart::Bag)) window_.Changed();
  }));
  // Nobody is left who could say how it ends: it has.
  heard_.push_back(session.On<net::SessionLost>([this](const net::SessionLost&) {
    if (!GetExchangeState().Active) return;
    // Goes first: ShowExchangeResult clears up only when the record is inactive, and Forget makes
    // it so. The second Forget that follows finds nothing left to end.
    Forget();
    ShowExchangeResult(rules::ExchangeCalledOff, false);
  }));
  heard_.push_back(
      session.On<net::SessionRestarted>([this](const net::SessionRestarted&) { Forget(); }));
}

void PlayerExchange::Tick(double now) {
  // Set before the early return, so that OnExchangeStarted finds a current time even though no
  // exchange was running until then.
  now_ = std::chrono::duration_cast<rules::ExchangeTime>(std::chrono::duration<double>(now));
  const net::ExchangeState& exchange = GetExchangeState();
  if (!exchange.Active) return;
  // However many messages came since the last tick, they count as one change, dated now. The
  // partner's wait thus starts in the same tick in which the button is let go.
  if (std::exchange(rests_, false)) session_->ChangeOwn({}).Exchange->PartnerChangedAt = now_;
  // The answer has got lost: he may say it again.
  if (exchange.Pending && now_ >= exchange.LockedUntil)
    session_->ChangeOwn({}).Exchange->Pending = false;
}

void PlayerExchange::OnLeaveWorld() {
  Forget();
}

// What lies on the table is in the bag, and nothing else is held.
void PlayerExchange::Check() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const net::ExchangeState& exchange = *own.Exchange;
  // Either both are true or neither is. The text of the error tells which of them is ahead.
  if (window_.Open != exchange.Active)
    throw std::logic_error(exchange.Active ? "He exchanges things, and sees nothing of it"
                                           : "The exchange has ended, and its window is open");
  std::size_t laid = 0;
  // Slot 0 marks an empty place on the table. With {13, 0, 20}, laid becomes 2, and both 13 and 20
  // must be held and filled in the bag.
  for (const std::uint8_t slot : exchange.OwnItemSlots) {
    if (slot == 0) continue;
    ++laid;
    if (!exchange.Active || !own.LaidOut[slot] || !net::ItemIn(own.Inventory, slot))
      throw std::logic_error(fmt::format("slot {} is offered, and can't be", slot));
  }
  const auto seconds = [](rules::ExchangeTime time) {
    return std::chrono::duration<double>(time).count();
  };
  if (exchange.Pending)
    CheckWait("The own answer in an exchange", seconds(exchange.LockedUntil), seconds(now_));
  // Catches what the loop can't see: with 13 and 20 offered and 13, 20 and 21 held it is 2 against
  // 3. Asked only during an exchange, because the own stall marks its goods in the same LaidOut.
  if (exchange.Active && laid != own.LaidOut.count())
    throw std::logic_error(
        fmt::format("{} things are offered, {} held", laid, own.LaidOut.count()));
}

// May be called at any time and more than once: before the first session, without an exchange, or
// after one has ended.
void PlayerExchange::Forget() {
  if (session_ && GetExchangeState().Active)
    net::EndExchange(session_->ChangeOwn({net::OwnPart::Bag}));
  kit_.Questions.CloseBoxByKey(this);
  // The amount box is shared with the stall, so it is closed only if this window was open. That
  // has to be asked before the next line clears Open.
  if (window_.Open) kit_.StoreBox->Close();  // how much gold, or how many
  window_.Open = false;
}

const net::ExchangeState& PlayerExchange::GetExchangeState() const {
  return *services_.Own.Session().OwnCharacter().Exchange;
}

void PlayerExchange::OnExchangeStarted(std::uint32_t partner) {
  GameMessages& messages = services_.Messages;
  // Null when the partner isn't in view. The exchange goes on all the same, without a guild name
  // and with the warning for strangers.
  const net::SpawnRecord* one = services_.People.Find(partner);
  const std::string name = services_.People.ShownNameOf(partner);
  rests_ = true;
  warned_ = false;
  session_->ChangeOwn({}).Exchange->OpenedAt = now_;
  // Comes before Begin; afterwards it could close the exchange window along with the others.
  if (hud_) hud_->CloseOpenWindows();
  window_.Begin(name, one ? one->GuildName : std::string());
  std::string opening = messages.TextOf("TVM_EXCHANGE_BEGINS", {name});
  messages.AddSystemLogLine(opening);
  window_.AddLine(std::move(opening), hud::ink::Second);
  // Whoever the rules call known gets the opening line only. The warning for all others goes both
  // to the game's messages and into the window.
  if (one && rules::IsKnown(session_->OwnCharacter(), *one)) return;
  std::string warning = messages.TextOf("TVM_EXCHANGE_STRANGER", {name});
  messages.Tell(warning);
  window_.AddLine(std::move(warning), hud::ink::Bad);
}

// The message itself isn't read: TakenBack and LessGold come from the record, which must already
// hold the new offer. The button rests after each offer, while the warning is given once in an
// exchange.
void PlayerExchange::HearOffer(const net::PartnerOffer&) {
  const net::ExchangeState& exchange = GetExchangeState();
  rests_ = true;
  if (exchange.TakenBack.none() && !exchange.LessGold) return;
  if (!std::exchange(warned_, true))
    window_.AddLine(services_.Messages.TextOf("TVM_EXCHANGE_CHANGED", {window_.Partner()}),
                    hud::ink::Bad);
}

std::optional<hud::ExchangeWindow::Offers> PlayerExchange::Laid() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const net::ExchangeState& exchange = *own.Exchange;
  if (!exchange.Active) return std::nullopt;
  std::vector<net::InventoryItem> mine;
  for (std::size_t place = 0; place < exchange.OwnItemSlots.size(); ++place) {
    // A place whose slot is 0, or whose bag slot is empty, is left out of the grid.
    const std::uint8_t slot = exchange.OwnItemSlots[place];
    const net::InventoryItem* item = slot == 0 ? nullptr : net::ItemIn(own.Inventory, slot);
    if (!item) continue;
    mine.push_back(*item);
    // The window counts places on the table, not slots of the bag. With OwnItemSlots {0, 17}, the
    // thing from bag slot 17 is shown as Slot 1, and RemoveExchangeItem gets that 1 back.
    mine.back().Slot = static_cast<std::uint8_t>(place);
  }
  hud::ExchangeWindow::Offers offers;
  offers.Own = {.Things = GridItems(services_.Data, mine, nullptr),
                .Gold = exchange.OwnGold,
                .Confirmed = exchange.OwnConfirmed};
  offers.Partners = {.Things = GridItems(services_.Data, exchange.PartnerItems, nullptr),
                     .Gold = exchange.PartnerGold,
                     .Confirmed = exchange.PartnerConfirmed,
                     .Changed = exchange.TakenBack.any() || exchange.LessGold};
  // Marks what now lies in a place from which the partner had taken something back.
  for (hud::ItemGrid::Item& item : offers.Partners.Things)
    if (exchange.TakenBack[item.Thing.Slot]) item.Shown.Frame = hud::SlotFrame::Bad;
  return offers;
}

hud::ExchangeWindow::Step PlayerExchange::NextStep() const {
  const net::ExchangeState& exchange = GetExchangeState();
  const hud::SkinPainter& skin = kit_.Skin();
  // The same two conditions as in TakeStep, so the button looks usable just when a tap would do
  // something.
  const bool may = !rests_ && rules::MayTakeStep(exchange, now_);
  switch (rules::NextStep(exchange)) {
    case rules::ExchangeStep::Confirm:
      return {skin.Word("Confirm"), may};
    case rules::ExchangeStep::Approve:
      return {skin.Word("Approve"), may};
    case rules::ExchangeStep::Wait:
      break;
  }
  return {skin.Word("Waiting"), false};
}

template <class Message>
void PlayerExchange::Send(const Message& message) {
  constexpr std::chrono::seconds Patience{3};
  // The lock is set only if the message went out; otherwise the player may try again at once. Sent
  // at 100 s, it lasts until 103 s.
  if (session_->Send(message)) session_->ChangeOwn({}).Exchange->LockedUntil = now_ + Patience;
}

void PlayerExchange::TakeStep() {
  const net::ExchangeState& exchange = GetExchangeState();
  // Asked again at the tap, since the record may have changed after the button was drawn.
  if (rests_ || !rules::MayTakeStep(exchange, now_)) return;
  if (rules::NextStep(exchange) == rules::ExchangeStep::Confirm)
    return Send(net::ConfirmExchange{});
  Send(net::ApproveExchange{});
  // Keeps a refused item move from lifting the lock while the approval is under way. Tick takes it
  // back when the lock has run out.
  session_->ChangeOwn({}).Exchange->Pending = true;
}

void PlayerExchange::AskToCallOff() {
  const net::ExchangeState& exchange = GetExchangeState();
  if (!exchange.Active) {
    window_.Open = false;
    return;
  }
  // Only asks the server. The window stays open until ExchangeEnded comes.
  const auto callOff = [this] { session_->Send(net::CancelExchange{}); };
  // Before both have confirmed, the exchange is called off without a question; after that the
  // player has to say yes first.
  if (!exchange.OwnConfirmed || !exchange.PartnerConfirmed) return callOff();
  if (kit_.Questions.IsAsked(this)) return;
  kit_.Questions.Ask({.Text = services_.Messages.TextOf("TVM_EXCHANGE_CALL_OFF"),
                      .Answers = kit_.Questions.YesNo(callOff),
                      .Key = this});
}

void PlayerExchange::PlaceExchangeItem(const net::InventoryItem& item) {
  // Three outcomes: the move is sent, the player is told why not, or, for a silent verdict,
  // nothing happens. Nothing is laid out here; that waits for the server.
  const auto verdict =
      rules::VerdictOnPlacing(session_->OwnCharacter(), services_.Tables, item.Slot, now_);
  if (verdict.Allowed)
    Send(net::ItemMove{.Kind = net::MoveKind::IntoExchange, .Source = item.Slot});
  else if (!verdict.Silent)
    services_.Messages.ShowGameMessage(verdict.MessageCategory, verdict.MessageCode);
}

void PlayerExchange::RemoveExchangeItem(int place) {
  // `place` is the place on the table that Laid gave out, not a slot of the bag.
  if (rules::MayChangeOffer(GetExchangeState(), now_))
    Send(net::ItemMove{.Kind = net::MoveKind::OutOfExchange,
                       .Source = static_cast<std::uint8_t>(place)});
}

void PlayerExchange::AskExchangeGold() {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  if (!own.Exchange->Active || own.Exchange->OwnConfirmed || own.Gold == 0) return;
  // The smaller of purse and limit: with 5,000 gold and a limit of 3,000 the box takes up to
  // 3,000.
  const std::uint64_t most = std::min(
      own.Gold,
      rules::MostExchangeGold(services_.Guard.GuardValueOf(net::GuardFeature::ExchangeGold)));
  kit_.StoreBox->AskGold(hud::GoldAmountBox::Mode::Offer, static_cast<std::int64_t>(most),
                         [this](std::int64_t gold) {
                           // Asked again, because the offer may have been confirmed or locked
                           // while the box was open.
                           if (rules::MayChangeOffer(GetExchangeState(), now_))
                             Send(net::ItemMove{.Kind = net::MoveKind::ExchangeGold,
                                                .Gold = static_cast<std::uint64_t>(gold)});
                         });
}

void PlayerExchange::ShowExchangeResult(std::uint16_t code, bool success) {
  GameMessages& messages = services_.Messages;
  // If the record is still active, the exchange goes on, and only the message is shown. Forget
  // leaves the partner's name in the window, which is why it can still be read below.
  if (!GetExchangeState().Active) Forget();
  if (success) {
    messages.AddNoticeLine(messages.TextOf("UIIT_MSG_STGRERR_ITEM_EXCHANGE_SUCCEED"));
    messages.AddSystemLogLine(messages.TextOf("UIIT_MSG_EXCHANGE_END", {window_.Partner()}));
  } else if (code != 0) {
    messages.ShowGameMessage(Things, code);
  }
}

}  // namespace features
