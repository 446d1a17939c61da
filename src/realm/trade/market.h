#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "net/guard/mall_prices.h"
#include "net/records/market.h"
#include "realm/desk/timetable.h"
#include "realm/entry/accounts.h"
#include "realm/things/ledger.h"

namespace realm {

class Realm;

// Things that lie with the realm until somebody buys them or their owner takes them back, and the
// gold of those who look for some. All belongs to characters by their own numbers, whether they are
// in the world or not; nothing of it is in anybody's bag or purse.
class Market {
 public:
  explicit Market(Realm& realm) : realm_(realm) {}

  // What can't be is refused.
  void List(PracticeCharacter& seller, const net::ListItem& wish);
  void Seek(PracticeCharacter& buyer, const net::SendOrder& wish);
  void Buy(PracticeCharacter& buyer, const net::BuyListing& wish);
  void TakeBack(PracticeCharacter& owner, std::uint64_t id);  // a listing, or an order's gold
  void TakeProceeds(PracticeCharacter& owner);

  // Of what he has asked for last.
  void Show(PracticeCharacter& one, int page) const;
  bool AsksForOwn(PracticeCharacter& one) const;  // his own goods are what he looks at
  void TellState(const PracticeCharacter& one) const;
  net::PriceQuote QuoteOf(const net::PricedThing& thing) const;
  // That this buyer can have for gold; null: none.
  const net::MarketListing* Cheapest(const PracticeCharacter& buyer, std::uint32_t refId) const;
  Ledger::Change Kept() const;  // all that lies here

 private:
  template <class Record>
  struct Entry {
    Record Shown;
    std::uint32_t Owner = 0;  // his number
    Time Until{};
  };
  using Goods = Entry<net::MarketListing>;
  using Wanted = Entry<net::MarketOrder>;

  std::uint16_t WhyNot(const PracticeCharacter& seller, const net::ListItem& wish) const;
  std::uint16_t WhyNot(const PracticeCharacter& buyer, const net::SendOrder& wish) const;
  std::uint16_t Sell(PracticeCharacter& buyer, const net::BuyListing& wish);
  Goods& Lay(Goods goods);
  bool IsForSale(const Goods& goods) const;  // and whoever gets its price still exists
  bool Fits(const Wanted& order, const Goods& goods) const;
  void Fill(std::uint64_t orderId, Goods& goods);
  void FillOrder(std::uint64_t orderId);
  void Sold(Goods& goods);
  void RunOut(std::uint64_t id);
  bool HasRoomFor(std::uint32_t owner, std::uint64_t gold) const;
  void Tell(std::uint32_t owner) const;
  std::vector<net::MarketListing> Asked(const PracticeCharacter& one) const;
  std::uint32_t SecondsTo(Time until) const;

  Realm& realm_;
  std::map<std::uint64_t, Goods> goods_;             // by their ids, in the order of their coming
  std::map<std::uint64_t, Wanted> orders_;           // the same, and no id is in both
  std::map<std::uint32_t, std::uint64_t> proceeds_;  // gold, by the numbers of its owners
  std::uint64_t last_ = 0;
};

}  // namespace realm
