#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// What the own character does in one place for a while, and how long it still takes. Several may go
// on at once: what has begun last is seen, and each ends by itself. Whoever owns the bar lets the
// time pass, also while nothing is drawn.
class CastingBar final : public HudPanel {
 public:
  // `name`: of one of the two that the HUD has.
  CastingBar(std::string_view name, HudKit& kit) : HudPanel(name, kit) {}

  engine::Callback<bool()> MayCancel{*this, "MayCancel"};
  engine::Callback<void()> Cancel{*this, "Cancel"};

  // `whose`: by which whoever shows it ends it, and nobody else's.
  void Show(const void* whose, std::string caption, std::chrono::milliseconds length,
            std::function<void()> done = {});  // then it ends
  void End(const void* whose);
  void Hide() { works_.clear(); }
  bool IsShowing() const { return !works_.empty(); }
  bool Shows(const void* whose) const;
  void Step(double now);

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void ForgetCharacter() override { Hide(); }

 private:
  struct Work {
    const void* Whose;
    std::string Caption;
    std::function<void()> Done;
    double Seconds;
    double Since = -1;  // its first step; below 0: none yet
    double Passed = 0;
  };
  std::vector<Work> works_;  // in the order in which they began
};

}  // namespace hud
