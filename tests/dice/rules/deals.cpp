/*
 * Checks trade in exchanges, stalls, the stall network, the market and the merchant's store. Some
 * rules judge a request as it goes out, by the time since the hands were used or since the other
 * side changed something; others compare each frame what the session holds with what a window
 * reports through Laid(). Some differences may last a moment, as while an answer is on its way;
 * those are timed, and reported only if they stay. HudOf may yield null, so the rules test it
 * before they look at a window. DealRules hands the rules out.
 */
#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <memory>
#include <optional>

#include "app/session/session_owner.h"
#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "features/chat/chat.h"
#include "features/players/player_stall.h"
#include "hud/game_hud.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/windows/exchange/exchange_window.h"
#include "hud/windows/market/open_market_window.h"
#include "hud/windows/stall/stall_window.h"
#include "hud/windows/stall_network/stall_network_window.h"
#include "hud/windows/store/store_window.h"
#include "net/guard/duels.h"
#include "net/records/bag_rules.h"
#include "net/records/capes.h"
#include "net/records/chat.h"
#include "net/records/exchange.h"
#include "net/records/market.h"
#include "net/records/own_character.h"
#include "net/records/stall_network.h"
#include "net/records/stalls.h"
#include "net/records/world.h"
#include "world/entities/entity_manager.h"

namespace dice {
namespace {

hud::GameHud* HudOf(Witness& see) {
  return see.Client.Get<app::WorldHud>().Hud();
}

// Whatever else goes on by itself, what he owns changes hands only by his own.
void DealsByHand(Witness& see) {
  // The second parameter only carries the message type, which a call to a generic lambda can't
  // name conveniently; the null pointer is never read. The inner callback copies what, because
  // byHand itself is gone once this function returns, whereas the literals passed in stay.
  const auto byHand = [&]<class Message>(const char* what, const Message*) {
    constexpr double Answers = 5;  // seconds, in which what he has pressed may lead to the next
    see.Asks<Message>([&see, what](const Message&) {
      // Something pressed at 10 excuses a request at 14, but not one at 16.
      if (see.IsQuiet() && see.HandsIdle() > Answers)
        see.Fail(fmt::format("He {} without having touched anything", what));
    });
  };
  byHand("asks for an exchange", static_cast<net::AskExchange*>(nullptr));
  byHand("agrees to an exchange", static_cast<net::ConfirmExchange*>(nullptr));
  byHand("approves an exchange", static_cast<net::ApproveExchange*>(nullptr));
  byHand("changes his stall", static_cast<net::UpdateStall*>(nullptr));
  byHand("buys at a stall", static_cast<net::BuyFromStall*>(nullptr));
  byHand("buys in the network", static_cast<net::BuyFromNetwork*>(nullptr));
  byHand("buys at the market", static_cast<net::BuyListing*>(nullptr));
  byHand("sells at the market", static_cast<net::ListItem*>(nullptr));
  byHand("orders at the market", static_cast<net::SendOrder*>(nullptr));
  byHand("challenges somebody", static_cast<net::BountyChallenge*>(nullptr));
  byHand("changes his cape", static_cast<net::SetCape*>(nullptr));
}

// A finger that taps on agrees to nothing that has just changed.
void LooksBeforeHeAgrees(Witness& see) {
  // The hands aren't asked about here: a tap of his own is just what this rule is for.
  const auto check = [&see](const char* what) {
    constexpr double Rest = 0.9;
    // The latest of the three changes counts. His own confirmation is among them, so that a second
    // tap right after it can't approve as well. With an offer 0.5 s old and confirmations 8 s old,
    // since is 0.5 and the request fails.
    const double since = std::min({see.Since<net::PartnerOffer>(), see.Since<net::OwnConfirmed>(),
                                   see.Since<net::PartnerConfirmed>()});
    if (since < Rest) see.Fail(fmt::format("He {} what has changed {:.2f} s ago", what, since));
  };
  see.Asks<net::ConfirmExchange>([check](const auto&) { check("confirms"); });
  see.Asks<net::ApproveExchange>([check](const auto&) { check("approves"); });
}

// Both overloads write a thing in the same form, such as " 2: 501 x3 +0", so that what lies there
// and what is shown can be compared as strings.
std::string TextOf(const net::InventoryItem& thing, std::size_t place) {
  return fmt::format(" {}: {} x{} +{}", place, thing.RefId, thing.Count, thing.PlusLevel);
}
std::string TextOf(const std::vector<hud::ItemGrid::Item>& shown) {
  // The map puts the things in order of place, whatever order the window lists them in. Two things
  // shown at one place are appended to each other, and so can't pass for one.
  std::map<int, std::string> things;
  for (const hud::ItemGrid::Item& one : shown)
    things[one.Thing.Slot] += TextOf(one.Thing, one.Thing.Slot);
  std::string all;
  for (const auto& [place, text] : things) all += text;
  return all;
}

// Each thing lies where its owner has laid it: by its place it is taken back.
void SeesBothOffers(Witness& see) {
  // The captures last for one exchange: what the partner had laid in the frame before, his gold,
  // and whether he has taken anything back.
  see.EachFrame([&see, changed = false, before = std::vector<net::InventoryItem>(),
                 gold = std::uint64_t{0}]() mutable {
    hud::GameHud* hud = HudOf(see);
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    const net::ExchangeState& exchange = *own.Exchange;
    const auto laid = hud && exchange.Active ? hud->Exchange->Laid() : std::nullopt;
    // Nothing is shown, so the memory is emptied. Otherwise the next partner's offer would be
    // compared with the last one's.
    if (!laid) {
      changed = false;
      before.clear();
      gold = 0;
      return;
    }
    std::string mine, hers;
    // The index is the place in the exchange, the value the slot in his bag, and 0 an empty place.
    // A 17 at index 2 is written as place 2 with the thing from slot 17.
    for (std::size_t place = 0; place < exchange.OwnItemSlots.size(); ++place)
      if (const std::uint8_t slot = exchange.OwnItemSlots[place]; slot != 0)
        if (const auto* thing = net::ItemIn(own.Inventory, slot)) mine += TextOf(*thing, place);
    // Sized like his own side and filled by Slot, so an index means the same place in now and in
    // before. A RefId of 0 marks an empty place.
    std::vector<net::InventoryItem> now(exchange.OwnItemSlots.size());
    for (const net::InventoryItem& thing : exchange.PartnerItems) now[thing.Slot] = thing;
    for (std::size_t place = 0; place < now.size(); ++place)
      if (now[place].RefId != 0) hers += TextOf(now[place], place);
    // What lay there once, and doesn't any more, he is warned of to the end.
    for (std::size_t place = 0; place < before.size(); ++place)
      changed = changed || (before[place].RefId != 0 &&
                            TextOf(before[place], place) != TextOf(now[place], place));
    // Only less gold counts as taking back: from 500 to 300 sets the mark, from 300 to 500
    // doesn't. The old amount has to be compared before the next line overwrites it.
    changed = changed || exchange.PartnerGold < gold;
    gold = exchange.PartnerGold;
    // Moves now away, so hers and the comparison above have to be finished by here.
    before = std::move(now);
    const std::string ownShown = TextOf(laid->Own.Things),
                      hersShown = TextOf(laid->Partners.Things);
    if (ownShown != mine || hersShown != hers || laid->Own.Gold != exchange.OwnGold ||
        laid->Partners.Gold != exchange.PartnerGold)
      see.Fail(fmt::format("The exchange shows{} for{}, and there lie{} for{}", ownShown, hersShown,
                           mine, hers));
    // Checked in one direction only: the window may warn without this rule having seen a reason.
    if (changed && !laid->Partners.Changed)
      see.Fail("The partner has taken something back, and nothing says so");
  });
}

// Once nothing has changed for a while, the next step is his.
void MayAgreeAtLast(Witness& see) {
  see.EachFrame([&see] {
    constexpr double Settled = 6;
    hud::GameHud* hud = HudOf(see);
    const net::ExchangeState& exchange = *see.Client.Session().OwnCharacter().Exchange;
    // Needs 12 s of quiet, twice the time that the exchange itself has to rest.
    if (!hud || !exchange.Active || see.Quiet() < 2 * Settled) return;
    // Any step of either side starts the wait again, and so does moving an item.
    const double since =
        std::min({see.Since<net::PartnerOffer>(), see.Since<net::PartnerConfirmed>(),
                  see.Since<net::OwnConfirmed>(), see.Since<net::ExchangeOpened>(),
                  see.Since<net::ApproveExchange>(), see.Since<net::ConfirmExchange>(),
                  see.Since<net::ItemMove>()});
    // It is his turn until he has confirmed, and again once the partner has confirmed too and he
    // hasn't approved. In between, and after his approval, the button has to be off.
    const bool his = !exchange.OwnConfirmed || (exchange.PartnerConfirmed && !exchange.Approved);
    if (since > Settled && hud->Exchange->NextStep().Enabled != his)
      see.Fail(his ? "It is his turn in the exchange, and he can't press it"
                   : "He has agreed, and may press it once more");
  });
}

// Strips whatever the window puts around or between the digits, so that "1,250" is compared as
// "1250". A text without digits gives an empty string, which doesn't match a price of 0 either.
std::string DigitsOf(std::string_view text) {
  std::string digits;
  for (const char letter : text)
    if (letter >= '0' && letter <= '9') digits += letter;
  return digits;
}

// Everything that lies there, and what it costs in gold.
void SeesStalls(Witness& see) {
  see.EachFrame([&see] {
    hud::GameHud* hud = HudOf(see);
    const auto laid = hud && hud->Stall->Open ? hud->Stall->Laid() : std::nullopt;
    if (!laid) return;
    const world::EntityManager* registry = see.Client.Get<app::SessionOwner>().Registry();
    constexpr std::uint64_t Payable = 1'000'000'000'000;  // above, it is being set in silk
    const net::StallInfo& stall = see.Client.Get<features::PlayerStall>().GetStallState();
    if (laid->Title != stall.Title || laid->Greeting != stall.Greeting ||
        laid->Operating != stall.Operating || laid->Own != stall.Own)
      see.Fail("The stall's window shows another one: " + laid->Title);
    // Visitors without a known entity have no name to look for and are passed over.
    for (const std::uint32_t visitor : stall.Visitors)
      if (const auto* one = registry ? registry->Entities.Find(visitor) : nullptr;
          one && laid->Visitors.find(one->Spawn.Name) == std::string::npos)
        see.Fail(one->Spawn.Name + " is in the stall, and nothing says so");
    for (const net::StallSlot& slot : stall.Slots) {
      // Goods are matched by place, not by order. The first one missing ends the check for this
      // frame, while a wrong price lets the loop go on.
      const auto shown = std::ranges::find(laid->Goods, slot.Index,
                                           [](const auto& one) { return one.Thing.Slot; });
      if (shown == laid->Goods.end() || shown->Thing.RefId != slot.Item.RefId)
        return see.Fail(fmt::format("Nothing shows what lies in place {}", slot.Index));
      // The price in gold is compared only if there is no MallPrice and it lies below Payable.
      if (slot.MallPrice == 0 && slot.Price < Payable &&
          DigitsOf(shown->Below) != fmt::format("{}", slot.Price))
        see.Fail(fmt::format("{} gold are asked for something, and \"{}\" shows", slot.Price,
                             shown->Below));
    }
  });
}

// Whoever is in a stall, his own or not, reads what the others say there.
void HearsTheTalkThere(Witness& see) {
  const auto before = std::make_shared<std::size_t>(0);
  // Counts the lines before the message is handled; counted in Hears, the new line might be among
  // them already.
  see.Before<net::ChatLineReceived>([&see, before] {
    if (const hud::GameHud* hud = HudOf(see)) *before = hud->Stall->CountLines();
  });
  see.Hears<net::ChatLineReceived>([&see, before](const net::ChatLineReceived& line) {
    // Whoever is on his blocked list isn't expected to show up in the window.
    const auto& blocked = see.Client.Get<features::Chat>().Blocked.Names();
    const hud::GameHud* hud = HudOf(see);
    if (line.Kind != net::ChatKind::Stall || !hud || !hud->Stall->Open ||
        std::ranges::count(blocked, line.Sender) > 0)
      return;
    // The count is copied into the condition, since the next line of talk overwrites *before. With
    // 12 lines before, it is met at 13, and also when the window is closed in the meantime.
    see.Expect(fmt::format("{} says \"{}\" in the stall, and he reads it", line.Sender, line.Text),
               [&see, lines = *before] {
                 const hud::GameHud* now = HudOf(see);
                 return !now || !now->Stall->Open || now->Stall->CountLines() > lines;
               });
  });
}

// What he has bought isn't offered any more; and what a search has promised comes by itself.
void SeesTheNetwork(Witness& see) {
  const auto wanted = std::make_shared<std::uint64_t>(0);
  const auto halfSince = std::make_shared<double>(-1);
  see.Asks<net::BuyFromNetwork>([wanted](const net::BuyFromNetwork& ask) { *wanted = ask.Serial; });
  see.Hears<net::NetworkBought>([&see, wanted](const net::NetworkBought& bought) {
    hud::GameHud* hud = HudOf(see);
    // Taken and set to 0 at once, so that one purchase is judged by one answer; 0 means that none
    // is open.
    const std::uint64_t serial = std::exchange(*wanted, 0);
    constexpr double Patience = 7;  // later it answers nothing that he still waits for
    if (hud && serial != 0 && bought.Result.Done() && see.IsQuiet() &&
        see.Since<net::BuyFromNetwork>() < Patience && hud->StallNet->Results.Find(serial))
      see.Fail("He has bought it in the network, and it is still offered");
  });
  see.EachFrame([&see, halfSince] {
    constexpr double Longest = 2;
    hud::GameHud* hud = HudOf(see);
    // The results are incomplete, yet no request for the rest is under way.
    const bool half = hud && hud->StallNet->Open && see.Quiet() > 20 &&
                      !hud->StallNet->Results.IsComplete() && !hud->StallNet->Waits();
    // While all is well the start moves along with the clock, so only an unbroken stretch of more
    // than 2 s fails.
    if (!half) *halfSince = see.Now();
    if (see.Now() - *halfSince > Longest)
      see.Fail("The network has found more, and nobody asks for it");
  });
}

// Whatever he has at the market is listed there, and what waits for him is told beside the map.
void SeesTheMarket(Witness& see) {
  // Empty until the market has told its state, and nothing is judged before that.
  const auto state = std::make_shared<std::optional<net::OpenMarketState>>();
  const auto wrongSince = std::make_shared<double>(-1);
  see.Hears<net::OpenMarketState>([state](const auto& told) { *state = told; });
  // A character that has just come in has to be told his own state first; the old one may belong
  // to another.
  see.Hears<net::OwnCharacterReceived>([state](const auto&) { state->reset(); });
  see.EachFrame([&see, state, wrongSince] {
    constexpr double Longest = 3;
    hud::GameHud* hud = HudOf(see);
    std::string wrong;
    if (hud && *state && see.IsQuiet()) {
      // Either things sold or proceeds are enough for a notice, and without both there must be
      // none.
      const bool waits = (*state)->Sold > 0 || (*state)->Proceeds > 0;
      if (hud->SideNotices && (hud->SideNotices->OpenMarketAlarm.Count() > 0) != waits)
        wrong = waits ? "Something waits for him at the market, and no notice says so"
                      : "A notice says that something waits for him at the market";
      hud::OpenMarketWindow& market = *hud->OpenMarket;
      if (market.Open && market.Page == hud::OpenMarketWindow::OwnGoods) {
        const auto laid = market.Laid();
        // Things already sold still count among his listings: 3 open and 2 sold have to show as 5.
        const auto own = static_cast<std::size_t>((*state)->OpenListings + (*state)->Sold);
        // Whose answer was lost he has to ask for again.
        const bool isAnswered =
            see.Since<net::MarketPageReceived>() <= see.Since<net::OwnListings>();
        // With more than one page the window holds just a part of the listings, so their number
        // proves nothing.
        if (isAnswered && !laid.Waiting && laid.Pages == 1 && laid.Listings.size() != own)
          wrong =
              fmt::format("He has {} things at the market, and sees {}", own, laid.Listings.size());
      }
    }
    // One clock serves both complaints: it runs on if one replaces the other, and the text of the
    // current frame is reported.
    if (wrong.empty()) *wrongSince = see.Now();
    if (see.Now() - *wrongSince > Longest) see.Fail(wrong);
  });
}

// Who comes to a merchant and taps a thing sells it. It is mended only where he has just said so.
void SellsUnlessHeMends(Witness& see) {
  see.EachFrame([&see, open = false]() mutable {
    const hud::GameHud* hud = HudOf(see);
    // Only the frame in which the store opens is judged, so he may switch to mending afterwards.
    // An open store implies a hud, which is why the next line needs no test.
    const bool before = std::exchange(open, hud && hud->Store->Open);
    if (open && !before && hud->Store->Repairing)
      see.Fail("He comes to a merchant, and what he would sell is to be mended");
  });
}

// "Called off" is for whoever has nothing open.
void ReadsHowItStands(Witness& see) {
  see.Hears<net::ExchangeOpened>([&see](const net::ExchangeOpened& told) {
    // A refusal is out of place only while an exchange is active.
    if (see.IsQuiet() && !told.Result.Done() &&
        see.Client.Session().OwnCharacter().Exchange->Active)
      see.Fail("He exchanges things with somebody, and reads that nothing has come of it");
  });
}

constexpr Rule Rows[] = {DealsByHand,        LooksBeforeHeAgrees, SeesBothOffers, MayAgreeAtLast,
                         SeesStalls,         HearsTheTalkThere,   SeesTheNetwork, SeesTheMarket,
                         SellsUnlessHeMends, ReadsHowItStands};

}  // namespace

std::span<const Rule> DealRules() {
  return Rows;
}

}  // namespace dice
