/*
 * Collects offers that arrive page by page and serves them sorted, in pages of its own. The offers
 * stay in order of arrival while order_ holds their sorted indices, so each change to offers_ must
 * be followed by Sort, as Take and Remove do.
 */
#include "hud/windows/stall_network/stall_network_results.h"

#include <algorithm>
#include <iterator>
#include <numeric>

namespace hud {

void StallNetworkResults::Clear() {
  offers_.clear();
  order_.clear();
  held_ = promised_ = 0;
}

void StallNetworkResults::Take(int pages, std::vector<ShownOffer> offers) {
  promised_ = pages;
  // Counts even a page without offers.
  ++held_;
  std::ranges::move(offers, std::back_inserter(offers_));
  Sort();
}

void StallNetworkResults::Remove(std::uint64_t serial) {
  std::erase_if(offers_, [serial](const ShownOffer& one) { return one.Offer.Serial == serial; });
  Sort();
}

void StallNetworkResults::Sort(Order order, bool descending) {
  by_ = order;
  descending_ = descending;
  Sort();
}

void StallNetworkResults::Sort() {
  order_.resize(offers_.size());
  // Starting afresh from arrival order, the stable sorts leave equal offers in that order,
  // descending too.
  std::iota(order_.begin(), order_.end(), 0);
  const auto sortBy = [this](auto value) {
    const auto of = [&](int row) { return value(offers_[static_cast<std::size_t>(row)]); };
    if (descending_)
      std::ranges::stable_sort(order_, std::ranges::greater(), of);
    else
      std::ranges::stable_sort(order_, {}, of);
  };
  switch (by_) {
    case Order::Number:
      if (descending_) std::ranges::reverse(order_);
      return;
    case Order::Level:
      return sortBy([](const ShownOffer& one) { return one.Level; });
    case Order::Name:
      return sortBy([](const ShownOffer& one) { return std::string_view(one.Name); });
    case Order::Quantity:
      return sortBy([](const ShownOffer& one) { return one.Offer.Count; });
    case Order::Price:  // what costs silk has no price in gold, and stands behind all that has
      // Relies on an unsigned price: 0 less 1 wraps to the greatest value, while 250 becomes 249.
      return sortBy([](const ShownOffer& one) { return one.Offer.Price - 1; });
  }
}

int StallNetworkResults::Pages() const {
  const int held = (Count() + PerPage - 1) / PerPage;
  // Promised pages count only until all have come; an empty result still has one page.
  return std::max({1, held, IsComplete() ? 0 : promised_});
}

int StallNetworkResults::CountOn(int page) const {
  // A page past the end has 0 rows.
  return std::clamp(Count() - page * PerPage, 0, PerPage);
}

const ShownOffer& StallNetworkResults::At(int page, int row) const {
  // Unchecked: row must be below CountOn(page).
  return offers_[static_cast<std::size_t>(order_[static_cast<std::size_t>(page * PerPage + row)])];
}

const ShownOffer* StallNetworkResults::Find(std::uint64_t serial) const {
  const auto found =
      std::ranges::find(offers_, serial, [](const ShownOffer& one) { return one.Offer.Serial; });
  return found == offers_.end() ? nullptr : &*found;
}

}  // namespace hud
