#pragma once

#include <cstdint>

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

 private:
  void Stand(net::EntityKind kind, std::uint32_t refId, const net::Place& at, float heading);

  Realm& realm_;
  bool here_ = false, open_ = false;
};

}  // namespace realm
