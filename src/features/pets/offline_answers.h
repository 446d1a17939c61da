#pragma once

#include <cstdint>

#include "world/player/surroundings.h"

namespace net {
class GameSession;
}
namespace rules {
class Tables;
}

namespace features {

class PetList;

// What the own pets do when they are told something, where no server answers. Nobody fights there.
// Owned by the app; main thread only.
class PetAnswers {
 public:
  PetAnswers(const PetList& pets, const rules::Tables& tables) : pets_(pets), tables_(tables) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Ride(bool mounts, std::uint32_t pet) const;
  void LetGo(std::uint32_t pet) const;
  void Sell() const;

  const PetList& pets_;
  const rules::Tables& tables_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
};

}  // namespace features
