#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/pets.h"

namespace net {
class GameSession;
}

namespace features {

// The own pets, rides and transports that are out, as the server tells them. Owned by the app; main
// thread only.
class PetList {
 public:
  void OnSession(net::GameSession& session);

  const std::vector<net::PetRecord>& All() const { return pets_; }  // in order of arrival
  const net::PetRecord* Find(std::uint32_t uniqueId) const;         // null: none of ours
  // Its share of its health; none for the dead and for strangers.
  std::optional<float> HpOf(std::uint32_t uniqueId) const;

 private:
  std::vector<net::PetRecord> pets_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
