#pragma once

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_fade.h"
#include "hud/layout/hud_layout.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// The buttons in the upper right corner: skills, bag, and the main menu. Each one that a window
// leaves free stays there.
class MenuButtons final : public HudPanel {
 public:
  explicit MenuButtons(HudKit& kit) : HudPanel("MenuButtons", kit) {}

  engine::Callback<void()> ToggleSkills{*this, "ToggleSkills"}, ToggleBag{*this, "ToggleBag"},
      ToggleMenu{*this, "ToggleMenu"};
  engine::Callback<bool()> HasNews{*this, "HasNews"};  // something in the menu is new
  engine::Callback<bool(engine::Rect screenPart)> IsCovered{*this, "IsCovered"};  // by a window

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  struct Button {
    std::string_view Element, Picture;
    HudFade Shown = SteadyHudFade(1);
  };
  bool DrawElement(engine::Gui& gui, Button& button, bool marked = false);

  Button skills_{"skillbtn", "interface/underbar/ub_new_skill"};
  Button bag_{"bag", "interface/underbar/ub_new_inventory"};
  Button menu_{"burger", "interface/underbar/ub_new_menu"};
  engine::Rect drawn_;  // in this pass
};

}  // namespace hud
