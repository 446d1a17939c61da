#pragma once

#include <functional>
#include <string>

#include "hud/registry/framed_window.h"

namespace hud {

// Asks whether the phone may stop saving its battery on the game. Taps beside it still reach the
// world; closed without an answer it may be asked again.
class BatteryAskBox final : public FramedWindow {
 public:
  explicit BatteryAskBox(HudKit& kit) : FramedWindow("BatteryAsk", kit) {}

  void Ask(std::string question, std::function<void(bool yes)> answered);

  void Sample(std::string_view) override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  std::string question_;
  std::function<void(bool yes)> answered_;
};

}  // namespace hud
