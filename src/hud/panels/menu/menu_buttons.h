#pragma once

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_layout.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// The buttons in the upper right corner: skills, bag, and the main menu.
class MenuButtons final : public HudPanel {
 public:
  MenuButtons(const SkinPainter& skin, const HudLayout& layout)
      : HudPanel("MenuButtons"), skin_(skin), layout_(layout) {}

  engine::Callback<void()> ToggleSkills, ToggleBag, ToggleMenu;
  engine::Callback<bool()> HasNews;  // something in the menu is new

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void Members(MemberTable& table) override;

 private:
  bool DrawElement(engine::Gui& gui, std::string_view element, std::string_view picture,
                   bool marked = false);

  const SkinPainter& skin_;
  const HudLayout& layout_;
  engine::Rect covered_;  // in this pass
};

}  // namespace hud
