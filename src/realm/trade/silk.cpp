/*
 * Keeps the silk balances and moves silk between characters. The purse belongs to the account, so
 * all of its characters share it, and a character without an account has his own. Balance makes
 * that choice for both payments and queries, and after a payment Tell sends the new balances.
 * Price questions are passed on to the market or the stalls.
 */
#include "realm/trade/silk.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "net/records/mall.h"
#include "realm/groups/stalls.h"
#include "realm/realm.h"
#include "realm/trade/market.h"

namespace realm {
namespace {

// Everybody has got some.
struct Purse {
  std::uint32_t Premium = 1'250, Gift = 80, Points = 12;
};
}  // namespace

// Compares addresses, so it needs the account's own character and not a copy. Null means that he
// belongs to no account.
Account* Silk::AccountOf(const PracticeCharacter& one) {
  for (Account& account : realm_.Accounts)
    for (const PracticeCharacter& character : account.Characters)
      if (&character == &one) return &account;
  return nullptr;
}

std::uint32_t& Silk::Balance(PracticeCharacter& one) {
  Account* account = AccountOf(one);
  return (account ? account->Kept : one.Kept).Of<Purse>().Premium;
}

std::uint32_t Silk::Of(PracticeCharacter& one) {
  return Balance(one);
}

// Counts each account once, then the characters without one. Two characters sharing 1250 add 1250,
// not 2500.
std::uint64_t Silk::Total() {
  std::uint64_t all = 0;
  for (Account& account : realm_.Accounts) all += account.Kept.Of<Purse>().Premium;
  realm_.Characters.Each([&](PracticeCharacter& one) {
    if (!AccountOf(one)) all += one.Kept.Of<Purse>().Premium;
  });
  return all;
}

// The second test keeps the receiver's 32-bit balance from wrapping around.
bool Silk::MayPay(PracticeCharacter& from, PracticeCharacter& to, std::uint32_t amount) {
  return Balance(from) >= amount &&
         amount <= std::numeric_limits<std::uint32_t>::max() - Balance(to);
}

// MayPay has to be asked first, as nothing is checked here. Between characters of one account the
// balance ends up unchanged.
void Silk::Pay(PracticeCharacter& from, PracticeCharacter& to, std::uint32_t amount) {
  Balance(from) -= amount;
  Balance(to) += amount;
  Tell(from);
  Tell(to);
}

// Whoever plays for that account, whichever of its characters it is.
void Silk::Tell(PracticeCharacter& one) {
  Account* account = AccountOf(one);
  const Purse& purse = (account ? account->Kept : one.Kept).Of<Purse>();
  const net::MallBalances balances{purse.Premium, purse.Gift, purse.Points};
  if (!account) return one.Send(balances);
  for (const PracticeCharacter& character : account->Characters) character.Send(balances);
}

void Silk::Promise(PracticeCharacter& buyer, const net::BuyWithCurrency& wish) const {
  buyer.Kept.Of<Promised>() = wish;
}

// Empties the promise as it hands it out, so one promise serves for one purchase at most.
Silk::Promised Silk::TakePromise(PracticeCharacter& buyer) const {
  return std::exchange(buyer.Kept.Of<Promised>(), std::nullopt);
}

void AddSilk(Realm& realm) {
  auto& silk = realm.Use<Silk>();
  realm.On<net::AskBalances>(
      [&silk](Client& client, const net::AskBalances&) { silk.Tell(*client.Character); });
  realm.On<net::AskPrices>([&realm](Client& client, const net::AskPrices& asked) {
    net::PriceQuotes answer;
    // Seller 0 stands for the market, and any other seller for a stall. The quotes keep the order
    // of the questions.
    for (const net::PricedThing& thing : asked.Things)
      answer.Quotes.push_back(thing.SellerId == 0 ? realm.Use<Market>().QuoteOf(thing)
                                                  : realm.Use<Stalls>().QuoteOf(thing));
    client.Send(answer);
  });
  realm.On<net::SetStallPrice>([&realm](Client& client, const net::SetStallPrice& wish) {
    realm.Use<Stalls>().AskSilk(*client.Character, wish.Slot, wish.Price);
  });
  realm.On<net::BuyWithCurrency>([&silk](Client& client, const net::BuyWithCurrency& wish) {
    // No silk moves yet; the wish is only remembered, and a later one replaces it.
    silk.Promise(*client.Character, wish);
  });
}

}  // namespace realm
