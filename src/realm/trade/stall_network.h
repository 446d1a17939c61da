#pragma once

#include <functional>
#include <vector>

#include "net/records/stall_network.h"
#include "realm/entry/accounts.h"

namespace realm {

class Realm;

// What the stalls of its members have, for whoever stands in a town. It has no goods of its own:
// stalls sell by their own way, so that there is one buyer of each thing.
class StallNetwork {
 public:
  explicit StallNetwork(Realm& realm) : realm_(realm) {}

  enum class Reach : std::uint8_t { Towns, Everywhere, Nowhere };
  Reach Where = Reach::Towns;
  // Made-up goods in place of those; none: the stalls have them.
  std::function<std::vector<net::StallNetworkOffer>(const net::SearchNetwork&)> Wares;

  // A keeper has just opened his stall for trade; false, and he is told: not here.
  bool Register(const PracticeCharacter& keeper) const;
  void Search(PracticeCharacter& one, const net::SearchNetwork& wish) const;
  void Buy(PracticeCharacter& buyer, const net::BuyFromNetwork& wish) const;

 private:
  bool Reaches(const PracticeCharacter& one) const;
  std::vector<net::StallNetworkOffer> Find(const net::SearchNetwork& wish) const;
  std::uint16_t Sell(PracticeCharacter& buyer, const net::BuyFromNetwork& wish) const;
  std::uint16_t SellWare(PracticeCharacter& buyer, const net::BuyFromNetwork& wish) const;

  Realm& realm_;
};

}  // namespace realm
