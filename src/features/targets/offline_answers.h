#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/callback.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct NpcSelectAnswer;
}  // namespace net

namespace features {

// What is known of whoever is chosen where no server tells it. Owned by the app; main thread only.
class TargetAnswers {
 public:
  // What somebody of the town offers.
  engine::Callback<void(std::uint32_t refId, net::NpcSelectAnswer& answer)> Describe;

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Select(net::GameSession& session, std::uint32_t id) const;

  world::Surroundings around_;
};

}  // namespace features
