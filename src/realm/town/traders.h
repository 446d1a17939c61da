#pragma once

#include <cstdint>
#include <map>

namespace gamedata {
struct ObjectRow;
}

namespace realm {

class Client;
class Realm;

bool DealsInTradeGoods(const gamedata::ObjectRow& npc);

// What traders pay for goods now, in percent.
class TradeFair {
 public:
  explicit TradeFair(Realm& realm) : realm_(realm) {}

  std::uint16_t PercentOf(std::uint32_t good) const;
  void Set(std::uint32_t good, std::uint16_t percent) { percents_[good] = percent; }
  void Tell(Client& client) const;  // of all goods

 private:
  Realm& realm_;
  std::map<std::uint32_t, std::uint16_t> percents_;  // others: 100
};

}  // namespace realm
