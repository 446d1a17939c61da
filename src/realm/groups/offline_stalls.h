#pragma once

#include <map>

#include "net/records/stalls.h"
#include "realm/entry/accounts.h"

namespace realm {

class Realm;

// Stalls that go on while nobody plays their keepers: body, bag and purse stay in the world. Until
// one is ended, its account can't log in.
class OfflineStalls {
 public:
  explicit OfflineStalls(Realm& realm);

  net::OfflineStallAnswer::Outcome Start(PracticeCharacter& keeper);
  PracticeCharacter* KeeperOf(Account& account) const;  // who stands there alone; null: nobody
  void End(PracticeCharacter& keeper);                  // he has left the world when this is done

 private:
  bool GoesOn(const PracticeCharacter& keeper) const { return started_.contains(keeper.Number); }
  void Forget(PracticeCharacter& keeper);
  void TakeAway(PracticeCharacter& keeper);  // with all who serve him

  Realm& realm_;
  std::map<std::uint32_t, int> started_;  // by their numbers; each time has one of its own
  int last_ = 0;
};

}  // namespace realm
