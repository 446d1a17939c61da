#pragma once

#include "hud/windows/ask/ask_box.h"

namespace hud {

// Asks whether the phone may stop saving its battery on the game.
class BatteryAskBox final : public AskBox {
 public:
  explicit BatteryAskBox(HudKit& kit) : AskBox("BatteryAsk", kit) {}

  void Sample(std::string_view) override;
};

}  // namespace hud
