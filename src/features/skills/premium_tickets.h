#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/premium/buff_tip_box.h"

namespace engine {
class Clocks;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

// The premium tickets of the account: how long each lasts, how long it works today, and whether the
// player lets it rest. One a category. Owned by the app; main thread only.
class PremiumTickets {
 public:
  PremiumTickets(hud::HudKit& kit, const engine::Clocks& time);

  const std::vector<hud::PremiumTicket>& All() const { return tickets_; }
  void ShowPremiumBox() { box_.Open = true; }

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnOtherCharacter() { tickets_.clear(); }
  static constexpr bool RunsInBackground = true;  // their time passes there, too
  void Tick(double now);

 private:
  hud::PremiumTicket& OfCategory(std::uint8_t category, std::uint32_t refId);

  hud::HudKit& kit_;
  const engine::Clocks& time_;
  hud::BuffTipBox box_;
  net::GameSession* session_ = nullptr;
  std::vector<hud::PremiumTicket> tickets_;
  std::vector<engine::Subscription> heard_;
  bool fights_ = false;  // only then today's time passes
  double now_ = 0;       // of the last tick, in real time
};

}  // namespace features
