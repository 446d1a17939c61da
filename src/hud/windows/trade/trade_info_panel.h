#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "hud/registry/framed_window.h"

namespace hud {

// What traders pay for their goods today. A tap on one asks once more.
class TradeInfoPanel final : public FramedWindow {
 public:
  explicit TradeInfoPanel(HudKit& kit) : FramedWindow("TradeInfo", kit) {}

  struct Good {
    std::uint32_t RefId = 0;
    std::string Name;
    int Percent = 100;  // of what one usually gets
  };
  engine::Callback<std::vector<Good>()> Goods{*this, "Goods"};
  engine::Callback<void(std::uint32_t refId)> AskPrice{*this, "AskPrice"};

 protected:
  void AskRows() override { goods_ = Goods(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  std::vector<Good> goods_;
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
