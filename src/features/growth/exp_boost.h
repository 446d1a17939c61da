#pragma once

#include <vector>

#include "engine/core/event.h"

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
  static constexpr bool RunsInBackground = true;

  void OnHud(hud::GameHud& hud);
  void OnSession(net::GameSession& session);
  void OnOtherCharacter();
  void Tick(double now) { now_ = now; }

 private:
  hud::ExpBoostBar* bar_ = nullptr;
  std::vector<engine::Subscription> heard_;
  double now_ = 0;
};

}  // namespace features
