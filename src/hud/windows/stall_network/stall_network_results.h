#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/stall_network.h"

namespace hud {

// An offer as the player reads it.
struct ShownOffer {
  net::StallNetworkOffer Offer;
  std::string Name;
  int Level = 0;       // that it takes to use it
  bool Usable = true;  // by the own character
  bool Own = false;    // of the own stall
};

// What a search in the network of stalls has found. It comes page by page and is kept whole, so
// that sorting and turning pages ask nobody.
class StallNetworkResults {
 public:
  enum class Order : std::uint8_t { Number, Level, Name, Quantity, Price };
  static constexpr int PerPage = net::NetworkPage::MostRows;

  void Clear();
  void Take(int pages, std::vector<ShownOffer> offers);  // the next page, of so many
  void Remove(std::uint64_t serial);
  void Sort(Order order, bool descending);

  int PagesHeld() const { return held_; }
  bool IsComplete() const { return held_ >= promised_; }
  int Count() const { return static_cast<int>(offers_.size()); }
  int Pages() const;  // one at least
  // In the order that the player wants; fewer on the last page.
  int CountOn(int page) const;
  const ShownOffer& At(int page, int row) const;
  const ShownOffer* Find(std::uint64_t serial) const;  // null: it is gone

 private:
  void Sort();

  std::vector<ShownOffer> offers_;  // as they came
  std::vector<int> order_;
  int held_ = 0, promised_ = 0;  // pages
  Order by_ = Order::Number;
  bool descending_ = false;
};

}  // namespace hud
