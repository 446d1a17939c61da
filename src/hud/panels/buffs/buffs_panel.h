#pragma once

#include <vector>

#include "hud/panels/buffs/buff_icon_row.h"
#include "hud/panels/buffs/exp_boost_bar.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// What the own character is under the influence of, beside its frame.
class BuffsPanel final : public HudPanel {
 public:
  explicit BuffsPanel(HudKit& kit) : HudPanel("Buffs", kit), Icons(*this, kit), Boost(kit) {}

  std::vector<BuffIcon> Buffs;  // written by whoever knows
  BuffIconRow Icons;
  ExpBoostBar Boost;

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override {
    constexpr float Width = 150;
    const auto corner = gui.Move({at.x, at.y});
    const auto units = gui.Scale(screen.HudUnit());
    const float above = Boost.Draw(gui, {0, 0});
    const float height = (above + Icons.Draw(gui, {0, above}, Buffs)) * screen.HudUnit();
    return height > 0 ? engine::Rect{at.x, at.y, Width * screen.HudUnit(), height} : engine::Rect{};
  }
};

}  // namespace hud
