#pragma once

#include <string>
#include <vector>

#include "hud/registry/hud_window.h"

namespace hud {

// A premium ticket of the account, as the player sees it.
struct PremiumTicket {
  std::uint8_t Category = 0;
  std::uint32_t RefId = 0;  // of the thing that has given it
  std::string Name;
  double Until = 0;       // real time
  double TodayLeft = -1;  // seconds for which it still works today; negative: always
  bool Works = true;      // else it rests
};

// All tickets with their time, and a switch for each that can rest. A press beside it closes it.
class BuffTipBox final : public HudWindow {
 public:
  explicit BuffTipBox(HudKit& kit) : HudWindow("BuffTip", kit) {}

  engine::Callback<std::vector<PremiumTicket>()> Tickets{*this, "Tickets"};
  engine::Callback<void(const PremiumTicket&)> TogglePremiumBuff{*this, "TogglePremiumBuff"};

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;

 private:
  void DrawTicket(engine::Gui& gui, engine::Rect at, const PremiumTicket& ticket);
};

}  // namespace hud
