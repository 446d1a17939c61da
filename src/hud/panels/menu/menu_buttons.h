#pragma once

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_layout.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// The buttons in the upper right corner: skills, bag, and the main menu.
class MenuButtons final : public HudPanel {
 public:
  explicit MenuButtons(HudKit& kit) : HudPanel("MenuButtons", kit) {}

  engine::Callback<void()> ToggleSkills{*this, "ToggleSkills"}, ToggleBag{*this, "ToggleBag"},
      ToggleMenu{*this, "ToggleMenu"};
  engine::Callback<bool()> HasNews{*this, "HasNews"};  // something in the menu is new

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  bool DrawElement(engine::Gui& gui, std::string_view element, std::string_view picture,
                   bool marked = false);

  engine::Rect covered_;  // in this pass
};

}  // namespace hud
