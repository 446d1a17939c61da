#pragma once

#include <cstdint>
#include <string>

#include "hud/registry/framed_window.h"

namespace hud {

// What the guild's next level costs, and what it brings.
class GuildLevelUpWindow final : public FramedWindow {
 public:
  struct Contents {
    std::string Guild;  // empty: there is none
    int Level = 0, Members = 0, MembersThen = 0;
    std::uint64_t Gold = 0, OwnGold = 0;
    std::uint32_t Points = 0, GuildPoints = 0;  // needed, and there
  };
  explicit GuildLevelUpWindow(HudKit& kit) : FramedWindow("GuildLevelUp", kit) {}

  engine::Callback<Contents()> Next{*this, "Next"};
  engine::Callback<void()> Confirm{*this, "Confirm"};

 protected:
  void AskRows() override { shown_ = Next(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  Contents shown_;
};

}  // namespace hud
