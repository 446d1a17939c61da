#pragma once

#include <cstdint>
#include <optional>

#include "net/guard/mall_prices.h"
#include "realm/entry/accounts.h"

namespace realm {

class Realm;

// The currency of the mall: what every account has of it, and who is about to pay in it.
class Silk {
 public:
  explicit Silk(Realm& realm) : realm_(realm) {}

  std::uint32_t Of(PracticeCharacter& one);
  std::uint64_t Total();  // over everybody
  // The one has as much, and the other can take it.
  bool MayPay(PracticeCharacter& from, PracticeCharacter& to, std::uint32_t amount);
  void Pay(PracticeCharacter& from, PracticeCharacter& to, std::uint32_t amount);
  void Tell(PracticeCharacter& one);

  // What he means to pay for something in a stall; none: gold. Each purchase uses it up, whatever
  // comes of that.
  using Promised = std::optional<net::BuyWithCurrency>;
  void Promise(PracticeCharacter& buyer, const net::BuyWithCurrency& wish) const;
  Promised TakePromise(PracticeCharacter& buyer) const;

 private:
  std::uint32_t& Balance(PracticeCharacter& one);
  Account* AccountOf(const PracticeCharacter& one);  // null: he was made up

  Realm& realm_;
};

}  // namespace realm
