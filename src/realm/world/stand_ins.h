#pragma once

#include <list>
#include <optional>
#include <string_view>

#include "realm/world/entities.h"

namespace realm {

class Realm;

// What somebody says whom nobody plays when others ask him something: kept with his character.
struct Manner {
  std::optional<bool> Accepts;  // none: he stays silent, unless an order speaks for him
};

// Made-up people. They are characters like others, with a number, a bag and a purse, and whatever
// deals with a character deals with them; what a player would do for his own, orders do for them.
class StandIns {
 public:
  explicit StandIns(Realm& realm) : realm_(realm) {}

  PracticeCharacter& Come(const net::SpawnRecord& shown);
  void Go(PracticeCharacter& one);  // for good
  PracticeCharacter* Find(std::string_view name);
  void Each(const std::function<void(PracticeCharacter&)>& what);

 private:
  Realm& realm_;
  std::list<PracticeCharacter> all_;  // they stay where they are in memory
};

}  // namespace realm
