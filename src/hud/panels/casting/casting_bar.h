#pragma once

#include <chrono>
#include <functional>
#include <string>

#include "engine/core/callback.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// What the own character does in one place for a while, and how long it still takes. Whoever shows
// it lets the time pass, also while nothing is drawn.
class CastingBar final : public HudPanel {
 public:
  // `name`: of one of the two that the HUD has.
  CastingBar(std::string_view name, HudKit& kit) : HudPanel(name, kit) {}

  engine::Callback<bool()> MayCancel{*this, "MayCancel"};
  engine::Callback<void()> Cancel{*this, "Cancel"};

  void Show(std::string caption, std::chrono::milliseconds length,
            std::function<void()> done = {});  // then it hides
  void Hide() { seconds_ = 0; }
  bool IsShowing() const { return seconds_ > 0; }
  void Step(double now);

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void ForgetCharacter() override { Hide(); }

 private:
  std::string caption_;
  std::function<void()> done_;
  double seconds_ = 0;  // 0: it doesn't show
  double since_ = -1;   // its first step; below 0: none yet
  double passed_ = 0;
};

}  // namespace hud
