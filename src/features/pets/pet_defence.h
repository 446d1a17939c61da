#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct ActionRecord;
}  // namespace net

namespace features {

class PetList;
class PetOrders;

// Aggressive pets strike whoever strikes their master. It lives by what the server says alone, so
// that they also do it while nothing is drawn. Owned by the app; main thread only.
class PetDefence {
 public:
  PetDefence(PetList& pets, PetOrders& orders) : pets_(pets), orders_(orders) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  struct Cast {
    std::uint32_t Id = 0, Caster = 0;
  };
  void DefendWithPets(std::uint32_t attacker);
  bool IsFoe(std::uint32_t attacker) const;
  bool StrikesOwn(const net::ActionRecord& action) const;
  void Remember(const net::ActionRecord& action);
  void GiveUp(std::uint32_t target);  // it is dead or gone

  PetList& pets_;
  PetOrders& orders_;
  world::Surroundings around_;
  // Blows that fall later name only their cast.
  std::array<Cast, 32> casts_;
  std::size_t next_ = 0;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
