/*
 * Plays the exchange of goods between the player and a partner, from the asking to its end.
 * Exchange and AskEachOther open one; LayOut, OfferGold, TakeOneBack and TakeBack change what he
 * offers; PartnerActs gives the other side orders by chat; Agree and CallOff lead to the end. They
 * share the session's exchange state and the witness's record of recent messages. Where a press
 * should send a request, the expectation is set before the press. He often presses even when no
 * request can be foretold, and then none is expected.
 */
#include "rules/exchanges.h"

#include <algorithm>
#include <fmt/format.h>

#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/exchange/exchange_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/exchange.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

// Whoever is there; or she who agrees to everything.
bool Exchange(Player& player) {
  if (!player.Hud().Chat || player.Own().Exchange->Active) return false;
  constexpr double Pause = 6;  // somewhat longer than he has to wait
  // Most are patient; some tap on.
  if (player.Sees.Since<net::AskExchange>() < Pause && !player.OneIn(3)) return false;
  // Zero stands for nobody. In seven of eight draws, or when Somebody finds none, the companion is
  // taken.
  const std::uint32_t other = player.OneIn(8) ? player.Somebody() : 0;
  const std::uint32_t partner = other != 0 ? other : player.Companion();
  if (partner == 0) return true;
  constexpr std::uint8_t Alive = 1;
  // Impatient calls got past the check above inside the pause. They still ask below, but no
  // request is expected of them, nor when he is dead or busy with an item.
  if (player.Own().LifeState == Alive && !player.Get<features::ItemUse>().Busy() &&
      player.Sees.Since<net::AskExchange>() > Pause)
    player.Sees.ExpectAsk<net::AskExchange>(
        "Somebody is asked for an exchange",
        [partner](const net::AskExchange& ask) { return ask.UniqueId == partner; });
  player.Hud().PlayerMenu->AskExchange(partner);
  const world::EntityRecord* one = player.Registry().Entities.Find(partner);
  // Tells whether the call just above really sent the request: a message younger than 0.01 must
  // stem from it.
  const bool isAsked = player.Sees.Since<net::AskExchange>() < 0.01;
  // An answer can be foretold for the companion alone, and just when the request went out, she is
  // known here and she keeps no stall.
  if (other == 0 && isAsked && one && one->Spawn.StallTitle.empty())
    player.Sees.Expect(
        "She who agrees to everything exchanges things with him, or he reads why not",
        [&see = player.Sees, words = player.Sees.Words()] {
          return see.Client.Session().OwnCharacter().Exchange->Active || see.Words() != words;
        },
        6);
  return true;
}

// Both at the same moment, for an exchange or a party; now and then she is gone before he answers.
bool AskEachOther(Player& player) {
  // Both sides ask within one call, so the two requests can cross. She gets her order first and he
  // asks right after.
  if (!player.Hud().Chat || player.Own().Exchange->Active) return false;
  const std::uint32_t she = player.Companion();
  if (she == 0) return true;
  const std::string orders = std::string("!as ") + Player::CompanionsName;
  if (player.OneIn(2)) {
    player.Say("!partner ask");
    player.Hud().PlayerMenu->AskExchange(she);
  } else {
    player.Say(orders + " party " + player.Own().Name);
    player.Hud().PlayerMenu->InviteToParty(she);
  }
  // Comes after either kind of asking, so the leave may reach her while his invitation is still
  // open.
  if (player.OneIn(3)) player.Say(orders + " party leave");
  return true;
}

// Each change waits for its answer, or for the time when none can come.
bool MayChange(Player& player) {
  // Tells whether a change now should be sent. The deeds use it to decide what to expect, and not
  // whether to press.
  constexpr double Patience = 3.5;
  const net::ExchangeState& exchange = *player.Own().Exchange;
  // The smallest of the three times belongs to the latest message. With an item move 10 ago and a
  // confirmation 2 ago the minimum is 2, which isn't above 3.5, so he has to wait.
  return exchange.Active && !exchange.OwnConfirmed &&
         std::min({player.Sees.Since<net::ItemMove>(), player.Sees.Since<net::ConfirmExchange>(),
                   player.Sees.Since<net::ApproveExchange>()}) > Patience;
}

bool PartnerActs(Player& player) {
  // Drawn without regard to the state of the exchange, so that orders also come at moments when
  // they don't fit.
  constexpr const char* Deeds[] = {"offer 61401 5", "offer 71", "gold 500", "take 0",
                                   "take 1",        "confirm",  "approve",  "cancel"};
  if (!player.Hud().Chat || !player.Own().Exchange->Active) return false;
  player.Say(std::string("!partner ") + *player.Any(Deeds));
  return true;
}

bool OfferGold(Player& player) {
  // Taken before any press, so it describes the state that the press meets.
  const bool may = MayChange(player) && player.Own().Gold > 0;
  hud::StoreAmountBox& box = *player.Hud().StoreBox;
  // The box counts how often it was asked. If the number is the same after AskGold, the box didn't
  // open for him, and he must not type into it.
  const int asked = box.Asked();
  player.Hud().Exchange->AskGold();
  if (box.Asked() == asked || player.OneIn(3)) return true;  // somebody else types it
  // The smaller of what he owns and what the rules let him offer. With 300 gold and a limit of
  // 1000, all is 300; with 5000 gold it is 1000.
  const auto all = static_cast<std::int64_t>(std::min(
      player.Own().Gold, rules::MostExchangeGold(player.Get<net::GuardValueTable>().GuardValueOf(
                             net::GuardFeature::ExchangeGold))));
  box.FillAmounts(0, all);
  // The box has to accept the whole permitted sum unchanged, and anything else is reported as a
  // failure.
  if (box.Value() != all)
    player.Sees.Fail(fmt::format("He has {} gold, and may offer {}", all, box.Value()));
  box.FillAmounts(0, player.Dice.Integer(0, 900));
  // Read back from the box after it was filled again, because it may have cut the sum to what he
  // has. The expectation has to name the sum that is really sent.
  const auto gold = static_cast<std::uint64_t>(box.Value());
  player.With = fmt::format("{} gold", gold);
  if (may)
    player.Sees.ExpectAsk<net::ItemMove>("So much gold is offered", [gold](const auto& ask) {
      return ask.Kind == net::MoveKind::ExchangeGold && ask.Gold == gold;
    });
  box.ConfirmAmount();
  return true;
}

// Taps one of his things while an exchange is open, or offers gold in one of four calls.
bool LayOut(Player& player) {
  const net::InventoryItem* item = player.Thing();
  if (!player.Own().Exchange->Active || !item) return false;
  if (player.OneIn(4)) return OfferGold(player);
  const auto& exchange = *player.Own().Exchange;
  const auto* row = player.Get<gamedata::GameDataContext>().Data().ObjectById(item->RefId);
  auto& targets = player.Get<features::Bag>().Targets;
  // The request is foretold when everything lets it through: the tap leads to the exchange, no
  // change is pending, a place is free, the thing isn't laid out yet and its kind may be traded.
  // Otherwise he taps all the same and nothing is expected.
  if (targets.FindOpen().Way == &targets[features::ItemTarget::Exchange] && MayChange(player) &&
      rules::FreePlace(exchange) && !player.Own().LaidOut[item->Slot] && row &&
      rules::MayBeTraded(*row, *item, rules::TradedBy::Exchange))
    player.Sees.ExpectAsk<net::ItemMove>(
        "What he has tapped is offered", [slot = item->Slot](const auto& ask) {
          return ask.Kind == net::MoveKind::IntoExchange && ask.Source == slot;
        });
  player.Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*item));
  return true;
}

// One that lies there, and no other.
bool TakeOneBack(Player& player) {
  const auto laid = player.Hud().Exchange->Laid();
  if (!player.Own().Exchange->Active || !laid) return false;
  const hud::ItemGrid::Item* one = player.Any(laid->Own.Things);
  if (!one) return false;
  // Copied before the removal, since the expectation is checked later, when the grid's entry may
  // be gone.
  const std::uint32_t thing = one->Thing.RefId;
  player.With = fmt::format("{}", thing);
  if (MayChange(player))
    player.Sees.ExpectAsk<net::ItemMove>(
        "What he has tapped is taken back", [&see = player.Sees, thing](const auto& ask) {
          const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
          // The request names a place in the exchange, not in the bag. If Source is 2 and
          // OwnItemSlots[2] is 17, the thing in inventory slot 17 is compared. A place out of
          // range gives slot 0, which stands for none, so it doesn't match.
          const std::uint8_t slot = ask.Source < own.Exchange->OwnItemSlots.size()
                                        ? own.Exchange->OwnItemSlots[ask.Source]
                                        : std::uint8_t{0};
          const net::InventoryItem* back = slot == 0 ? nullptr : net::ItemIn(own.Inventory, slot);
          return ask.Kind == net::MoveKind::OutOfExchange && back && back->RefId == thing;
        });
  player.Hud().Exchange->RemoveItem(one->Thing.Slot);
  return true;
}

// Whatever of the window his finger finds, such as a thing that he has laid there.
bool TakeBack(Player& player) {
  // Control points and the window's rectangle count y from opposite edges. A point at y 100 is
  // tested as 620, while the unflipped point is kept for the tap.
  constexpr float Height = 720;
  if (!player.Own().Exchange->Active) return false;
  const engine::Rect at = player.Hud().Exchange->DrawnAt;
  std::vector<engine::Vec2> points;
  for (const engine::Vec2 point : player.Engine().Interface().ControlPoints())
    if (at.Contains({point.x, Height - point.y})) points.push_back(point);
  const engine::Vec2* point = player.Any(points);
  if (point) player.Tap(*point);
  return point != nullptr;
}

// As fast as a finger can, whatever the button means by then.
void TapOn(Player& player) {
  constexpr int Taps = 5, Apart = 7;  // frames
  // If the button can't be found, the loop below doesn't run and no taps are scripted.
  const auto at = player.Engine().Interface().PointOn(
      player.Hud(), engine::GuiId("step").In(engine::GuiId("Exchange")));
  const std::int64_t now = player.Engine().Time().Frame();
  for (int tap = 1; at && tap <= Taps; ++tap) {
    engine::InputScript& script = player.Engine().Inputs().Script();
    // Frames are counted from now: presses fall on 7, 14, 21, 28 and 35, each released one frame
    // later, so a tap has ended long before the next begins.
    script.Press(engine::ScriptMoment::Frame(now + tap * Apart), 1, *at);
    script.Release(engine::ScriptMoment::Frame(now + tap * Apart + 1), 1, *at);
  }
  // Holds back until the scripted taps are through and the finger is free for other deeds.
  player.Then("His finger rests", [](Player& then) { return then.HasFreeHands(); });
}

// She does as he does: so some come to a good end before something comes between.
bool Agree(Player& player) {
  constexpr double Settled = 4;
  const net::ExchangeState& exchange = *player.Own().Exchange;
  if (!exchange.Active) return false;
  const Witness& see = player.Sees;
  // The latest of these seven events must lie more than 4 back. Any change by either side starts
  // the wait anew, so he isn't expected to confirm something that has just changed.
  const bool may = std::min({see.Since<net::PartnerOffer>(), see.Since<net::PartnerConfirmed>(),
                             see.Since<net::OwnConfirmed>(), see.Since<net::ExchangeOpened>(),
                             see.Since<net::ApproveExchange>(), see.Since<net::ConfirmExchange>(),
                             see.Since<net::ItemMove>()}) > Settled;
  const auto any = [](const auto&) { return true; };
  // First comes his confirmation; approval needs both sides to have confirmed. While he waits for
  // hers, neither is expected, though he still presses the button.
  if (may && !exchange.OwnConfirmed)
    player.Sees.ExpectAsk<net::ConfirmExchange>("He confirms what he offers", any);
  else if (may && exchange.PartnerConfirmed && !exchange.Approved)
    player.Sees.ExpectAsk<net::ApproveExchange>("He approves what he gets", any);
  player.Hud().Exchange->PressExchangeAction();
  if (player.OneIn(3)) TapOn(player);
  return true;
}

// By the cross or the button. When both have confirmed he is asked once more.
bool CallOff(Player& player) {
  const net::ExchangeState& exchange = *player.Own().Exchange;
  if (!exchange.Active || !player.OneIn(4)) return false;
  // Both expectations are set here, before Cancel, since the press may send the request at once.
  // With both sides confirmed the press leads to a question instead, so nothing is expected yet.
  if (!exchange.OwnConfirmed || !exchange.PartnerConfirmed) {
    player.Sees.ExpectAsk<net::CancelExchange>("The exchange is called off",
                                               [](const auto&) { return true; });
    player.Sees.Expect("The exchange that he has called off ends", [&see = player.Sees] {
      return !see.Client.Session().OwnCharacter().Exchange->Active;
    });
  }
  player.Hud().Exchange->Cancel();
  return true;
}

constexpr Deed Rows[] = {{"exchange", 8, Exchange},
                         {"ask each other", 6, AskEachOther},
                         {"the partner acts", 16, PartnerActs},
                         {"lay out", 30, LayOut},
                         {"take back", 20, TakeBack},
                         {"take one back", 16, TakeOneBack},
                         {"call it off", 6, CallOff},
                         {"agree", 60, Agree}};

}  // namespace

// Hands out a view of the static table, which needs no copy and no owner.
std::span<const Deed> ExchangeDeeds() {
  return Rows;
}

}  // namespace dice
