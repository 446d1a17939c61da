#pragma once

#include <functional>

#include "realm/things/item_uses.h"
#include "realm/world/entities.h"

namespace realm {

// Scrolls that lead somewhere take their time, in which the reader stands still. A blow or he
// himself ends it, and the scroll stays his; else it is gone with him.
class Scrolls {
 public:
  explicit Scrolls(Realm& realm);

  using Arrived = std::function<void(const Client&)>;
  void Read(Client& client, const gamedata::ObjectRow& scroll, const net::Place& to,
            Arrived arrived = {});
  void BreakOff(Entity& one);
  static bool Reads(Entity& one);

 private:
  void Arrive(Client& client, std::uint32_t scroll, const net::Place& to, const Arrived& arrived);
  Realm& realm_;
};

}  // namespace realm
