#pragma once

#include "realm/things/item_uses.h"
#include "realm/world/entities.h"

namespace realm {

// Scrolls that lead somewhere take their time, in which the reader stands still. A blow or he
// himself ends it, and the scroll stays his; else it is gone with him.
class Scrolls {
 public:
  explicit Scrolls(Realm& realm);

  void Read(Client& client, const gamedata::ObjectRow& scroll, const net::Place& to);
  void BreakOff(Entity& one);
  static bool Reads(Entity& one);

 private:
  void Arrive(Client& client, std::uint32_t scroll, const net::Place& to);
  Realm& realm_;
};

}  // namespace realm
