#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "net/records/places.h"
#include "net/records/spawn_record.h"

namespace realm {

class Realm;

// The people of the town at their doors and stalls, gates and boats where they lead from: the
// game's own tables say where.
class People {
 public:
  explicit People(Realm& realm) : realm_(realm) {}
  // Each stands there once.
  void Come();
  void OpenGates();
  void Leave(net::EntityKind kind);  // the people, or the gates

 private:
  void Stand(net::EntityKind kind, std::uint32_t refId, const net::Place& at, float heading);

  Realm& realm_;
  std::map<net::EntityKind, std::vector<std::uint32_t>> there_;
};

}  // namespace realm
