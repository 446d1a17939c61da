#pragma once

#include <cstdint>

namespace realm {

class Client;
class Realm;

// Gates and boats that lead somewhere for a fare, and the place that everybody returns to.
class Passages {
 public:
  explicit Passages(Realm& realm);

  void Take(Client& client, std::uint32_t gate, std::uint32_t destination);

 private:
  void OfferReturns();
  Realm& realm_;
};

}  // namespace realm
