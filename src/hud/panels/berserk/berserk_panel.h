#pragma once

#include <random>

#include "hud/kit/masked_picture.h"
#include "hud/panels/berserk/berserk_gauge.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// The points around the own portrait, which becomes a button when they are full.
class BerserkPanel final : public HudPanel {
 public:
  explicit BerserkPanel(HudKit& kit) : HudPanel("Berserk", kit) {}

  // How long berserk lasts at the own level; negative: unknown.
  engine::Callback<int()> BerserkFilterSeconds{*this, "BerserkFilterSeconds"};

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void ForgetCharacter() override { gauge_.Forget(); }

 private:
  void UpdateBerserkGauge(double now);
  void DrawPoints(engine::Gui& gui, std::string_view design);
  void DrawBerserkButton(engine::Gui& gui, std::string_view design);

  BerserkGauge gauge_;
  std::minstd_rand chance_;
  MaskedPicture round_;
};

}  // namespace hud
