#pragma once

#include <vector>

#include "engine/core/event.h"

namespace engine {
class Clocks;
}
namespace hud {
class ExpBoostBar;
class GameHud;
}  // namespace hud
namespace net {
class GameSession;
}

namespace features {

// Shows, beside the buffs, that the own character learns faster for a while. Owned by the app; main
// thread only.
class ExpBoost {
 public:
  explicit ExpBoost(const engine::Clocks& time) : time_(time) {}

  void OnHud(hud::GameHud& hud);
  void OnSession(net::GameSession& session);
  void OnOtherCharacter();

 private:
  const engine::Clocks& time_;
  hud::ExpBoostBar* bar_ = nullptr;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
