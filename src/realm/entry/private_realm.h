#pragma once

#include <memory>

#include "net/connection/line.h"
#include "realm/realm.h"

namespace realm {

// A realm for one player, beside his client and on its thread: he alone may join, by his name, as
// soon as a session speaks through his line.
class PrivateRealm {
 public:
  // The first two outlive it.
  PrivateRealm(const Scenario& scenario, const rules::Tables& tables, net::OwnCharacterState own);

  std::shared_ptr<net::Line> TakeLine() { return std::move(line_); }
  Realm World;
  Client* Player();  // null: he isn't there yet, or has left
  // He becomes somebody else where he stands, and is told whole, as behind a gate.
  void Change(const std::function<void(net::OwnCharacterState&)>& how);

 private:
  std::shared_ptr<net::Line> line_;
};

}  // namespace realm
