#pragma once

#include <map>

#include "net/records/fortress.h"
#include "realm/world/entities.h"
#include "rules/revival.h"

namespace gamedata {
struct FortressRow;
}

namespace realm {

class Realm;

// Whose the fortresses are: they take taxes of the merchants under them.
class Fortresses {
 public:
  explicit Fortresses(Realm& realm);

  const gamedata::FortressRow* Over(const Entity& npc) const;  // null: none
  int TaxFor(const Client& client, const Entity& npc) const;
  void GiveTo(std::uint32_t fortress, net::FortressHolder holder);
  void TellTo(Client& client) const;
  bool Holds(const Client& client, std::uint32_t fortress) const;  // his guild, or its union
  void FightAbout(std::uint32_t fortress);                         // 0: peace
  // Where somebody may rise who has fallen in that region; none: there is no war.
  std::span<const rules::FortressWay> WaysFor(const Client& client, std::uint16_t region) const;

 private:
  Realm& realm_;
  std::map<std::uint32_t, net::FortressHolder> holders_;
  std::uint32_t atWar_ = 0;
};

}  // namespace realm
