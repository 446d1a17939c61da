#pragma once

#include <cstdint>
#include <string>

#include "engine/core/callback.h"
#include "hud/registry/framed_window.h"

namespace hud {

// Takes levels of a skill or mastery back, for their points.
class SkillWithdrawalWindow final : public FramedWindow {
 public:
  struct Contents {
    std::string Name;  // empty: nothing was chosen yet
    std::string_view IconPath;
    int Level = 0;  // that is known
    std::string Potion;
    int Held = 0;
  };
  struct Price {
    std::uint32_t Points = 0;  // that come back
    std::uint64_t Gold = 0;
  };

  explicit SkillWithdrawalWindow(HudKit& kit) : FramedWindow("Removal", kit) {}

  engine::Callback<Contents()> Chosen{*this, "Chosen"};
  engine::Callback<Price(int level)> PriceOf{*this, "PriceOf"};  // down to that level
  engine::Callback<void(int level)> Withdraw{*this, "Withdraw"};

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  Contents shown_;
  Price price_;
  int level_ = 0;  // that is to be left
};

}  // namespace hud
