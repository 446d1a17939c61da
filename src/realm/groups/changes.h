#pragma once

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

 private:
  Realm& realm_;
  int last_ = 0;
};

}  // namespace realm
