#pragma once

#include <cstdint>
#include <functional>

#include "net/records/capes.h"

namespace realm {

class Entity;
class Realm;

// Another cape, or the suit of one's job: it takes a while, and a blow calls it off.
class Changes {
 public:
  explicit Changes(Realm& realm);

  using What = net::ChangeStarted::What;
  static bool Runs(Entity& one);
  void Begin(Entity& one, What what, std::function<void(Entity&)> done);
  void CallOff(Entity& one);
  static void End(Entity& one);  // without a word: it is done, or worn already

  static std::uint8_t CapeOf(const Entity& wearer);
  void WearCape(Entity& wearer, std::uint8_t cape);  // at once

 private:
  Realm& realm_;
  int last_ = 0;
};

}  // namespace realm
