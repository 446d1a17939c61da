#pragma once

#include <cstdint>

namespace realm {

class Entity;
class Realm;

// Characters learn and rise. What a level needs besides its points is the game's business, not
// practice.
class Growth {
 public:
  explicit Growth(Realm& realm) : realm_(realm) {}

  // Below 0 it forgets. `from`: who gave it; 0: nobody in view.
  void Learn(Entity& one, std::int64_t experience, std::int64_t skill, std::uint32_t from = 0);

 private:
  void Rise(Entity& one, int levels);
  Realm& realm_;
};

}  // namespace realm
