#pragma once

#include <chrono>
#include <map>

#include "net/records/item_use.h"
#include "realm/client.h"
#include "realm/desk/answers.h"
#include "realm/desk/timetable.h"

namespace gamedata {
struct ObjectRow;
}

namespace realm {

class Realm;

// Things that are used. Whoever knows what a kind of them does answers for it: the type numbers
// behind "3.3", a consumable. The first step has taken one of them out of the bag by then.
struct UsedItem {
  const gamedata::ObjectRow& Row;
  const net::UseItem& Wish;
};
class ItemUses : public Answers<std::pair<int, int>, Client&, const UsedItem&> {
 public:
  explicit ItemUses(Realm& realm);
  static constexpr std::pair<int, int> CallsPet{0, 0};  // in place of type numbers: "3.2.1"
  void Use(Client& client, const net::UseItem& wish);
  // Such things have to wait between two uses.
  bool IsReady(Client& client, const gamedata::ObjectRow& row) const;
  // Of a thing whose skill somebody casts: it is kept.
  void BreakOff(const Entity& one) const;
  // Why such a thing can't be used now, before anything is taken; 0: it can.
  using Check = std::function<std::uint16_t(Client&, const UsedItem&)>;
  void Before(std::pair<int, int> kind, Check check) { checks_[kind] = std::move(check); }

 private:
  void EndCast(Client& client);

  Realm& realm_;
  std::map<std::pair<int, int>, Check> checks_;
};

}  // namespace realm
