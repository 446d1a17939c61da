#pragma once

#include "hud/registry/hud_window.h"

namespace hud {

// On the notice beside the minimap that leads to the market: how much waits there for its owner.
class OpenMarketAlarm final : public HudWindow {
 public:
  explicit OpenMarketAlarm(HudKit& kit) : HudWindow("OpenMarketAlarm", kit) {}

  engine::Callback<int()> Waiting{*this, "Waiting"};

  bool IsOpen() const override { return Count() > 0; }
  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Sample(std::string_view text) override;
  void Close() override { sample_ = 0; }
  void Members(MemberTable& table) override;

 private:
  int Count() const { return sample_ > 0 ? sample_ : Waiting(); }
  int sample_ = 0;
};

}  // namespace hud
