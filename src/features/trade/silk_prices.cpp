/*
 * Keeps the silk prices that the server has quoted and the account's own silk, and judges from
 * them what a thing costs and whether it can be paid. Ask sends a question, the quotes come later
 * through the session's handler, and Changed then tells listeners to look again. OnSession has to
 * come before Ask, which uses the session unchecked.
 */
#include "features/trade/silk_prices.h"

#include <algorithm>
#include <fmt/format.h>

#include "features/messages/game_messages.h"
#include "hud/kit/grouped_amount.h"
#include "net/records/mall.h"
#include "net/session/game_session.h"
#include "net/session/session_events.h"
#include "rules/market.h"

namespace features {

void SilkPrices::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  Forget();
  heard_.push_back(session.On<net::PriceQuotes>([this](const net::PriceQuotes& told) {
    using enum hud::SilkPrice::Stage;
    // An amount of 0 is kept as None, which is an answer too; a thing missing from the map hasn't
    // been answered.
    for (const net::PriceQuote& quote : told.Quotes)
      known_[quote.Thing] = {quote.Amount == 0 ? None : Set, quote.Amount, quote.Tag};
    Changed.Raise();
  }));
  heard_.push_back(session.On<net::MallBalances>(
      [this](const net::MallBalances& balances) { own_ = balances.Premium; }));
  heard_.push_back(
      session.On<net::SessionRestarted>([this](const net::SessionRestarted&) { Forget(); }));
}

void SilkPrices::Forget() {
  known_.clear();
  own_ = -1;
}

void SilkPrices::Ask(const std::vector<net::PricedThing>& things) {
  constexpr std::size_t Most = 2'000;
  if (things.empty() || !session_->IsInWorld()) return;
  if (known_.size() > Most) known_.clear();
  // Forgotten before the answer is in, so that an old price isn't offered meanwhile.
  for (const net::PricedThing& thing : things) known_.erase(thing);
  session_->Send(net::AskPrices{things});
}

hud::SilkPrice SilkPrices::Of(const net::PricedThing& thing, bool forSilk) const {
  using enum hud::SilkPrice::Stage;
  const auto found = known_.find(thing);
  // With `forSilk` a quote of 0 still gives Pending, as gold can't buy the thing either.
  if (found != known_.end() && (found->second.Is == Set || !forSilk)) return found->second;
  return {.Is = forSilk ? Pending : None};
}

void SilkPrices::SilkPriceBusy() const {
  messages_.AddSystemLogLine(messages_.TextOf("TVM_SILK_PRICE_BUSY"));
}

bool SilkPrices::MayPay(const net::PricedThing& thing, const hud::SilkPrice& price) {
  if (price.Is == hud::SilkPrice::Stage::Pending) {
    SilkPriceBusy();
    Ask({thing});
    return false;
  }
  // An unknown balance, -1, lets the purchase go on; 50 owned against a price of 80 ends here.
  if (own_ >= 0 && own_ < price.Amount) {
    messages_.ShowGameMessage(rules::MarketMessages, rules::TooLittleSilk);
    return false;
  }
  return true;
}

std::string SilkPrices::SilkStallConfirmText() const {
  const std::string game = messages_.TextOf("UIIT_MSG_FLEAMARKET_SILK_STALL_CONFIRM");
  return game.empty() ? messages_.TextOf("TVM_SILK_STALL_CONFIRM") : game;
}

std::string SilkPrices::TextOf(std::uint32_t amount) const {
  return fmt::format("{} {}", hud::GroupedAmount(amount), messages_.TextOf("TVM_W_SILK"));
}

}  // namespace features
