#pragma once

#include <map>

#include "realm/world/entities.h"
#include "rules/revival.h"

namespace realm {

class Realm;

// How players who have fallen get up again: by a way that they choose, or called back by others.
class Revival {
 public:
  explicit Revival(Realm& realm);

  void Choose(Client& client, std::uint8_t choice);
  // By somebody, whose id it is; he may think about it for a while.
  void Offer(std::uint32_t by, Client& fallen, std::uint8_t kind);
  void Answer(Client& client, std::uint8_t kind);
  void Rise(Client& client, const rules::Rising& how);

  std::uint8_t Option = 0;  // as `net::ReviveOption` has it

 private:
  struct Offered {
    std::uint32_t By = 0;
    std::uint8_t Kind = 0;
    Time Until{};
  };
  void TellWays(Client& client) const;
  void ChooseAtFortress(Client& client, std::size_t number);
  void Bring(Client& client, const net::Place& to);
  static void Refuse(Client& client, std::uint16_t request, std::uint16_t code);

  Realm& realm_;
  std::map<std::uint32_t, Offered> offers_;  // by who has fallen
};

}  // namespace realm
