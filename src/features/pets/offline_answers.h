#pragma once

#include <cstdint>

#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct PetGrab;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

class ItemAnswers;
class PetList;

// What the own pets do when they are told something, where no server answers. Nobody fights there.
// Owned by the app; main thread only.
class PetAnswers {
 public:
  PetAnswers(const PetList& pets, const rules::Tables& tables, ItemAnswers& things)
      : pets_(pets), tables_(tables), things_(things) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Ride(bool mounts, std::uint32_t pet) const;
  void LetGo(std::uint32_t pet) const;
  void Sell() const;
  void Fetch(const net::PetGrab& wish) const;

  const PetList& pets_;
  const rules::Tables& tables_;
  ItemAnswers& things_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
};

}  // namespace features
