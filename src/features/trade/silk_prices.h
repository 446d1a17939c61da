#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/kit/silk_price.h"
#include "net/guard/mall_prices.h"

namespace net {
class GameSession;
}

namespace features {

class GameMessages;

// What other players ask in the mall's currency for their goods, as far as the server has said it,
// and what the own account has of it. Owned by the app; main thread only.
class SilkPrices {
 public:
  explicit SilkPrices(GameMessages& messages) : messages_(messages) {}

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { Forget(); }

  engine::Event<> Changed;

  // Of things that begin to show: whatever was known of them is asked for anew.
  void Ask(const std::vector<net::PricedThing>& things);
  // `forSilk`: gold doesn't buy it, so that it has a price even if that isn't known yet.
  hud::SilkPrice Of(const net::PricedThing& thing, bool forSilk) const;
  // False, and the player reads why: the price isn't known, which is asked for once more, or he
  // hasn't so much.
  bool MayPay(const net::PricedThing& thing, const hud::SilkPrice& price);
  void SilkPriceBusy() const;

  // The question before one pays in silk, and the sum in words.
  std::string SilkStallConfirmText() const;
  std::string TextOf(std::uint32_t amount) const;

 private:
  void Forget();

  GameMessages& messages_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::map<net::PricedThing, hud::SilkPrice> known_;
  std::int64_t own_ = -1;  // negative: unknown
};

}  // namespace features
