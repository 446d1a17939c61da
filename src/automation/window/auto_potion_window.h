#pragma once

#include "automation/window/hunt_lock.h"
#include "automation/window/potion_page.h"
#include "hud/registry/framed_window.h"

namespace hud {

// The hunt's page of potions by itself: both edit one draft, and closing either saves it.
class AutoPotionWindow final : public FramedWindow {
 public:
  AutoPotionWindow(HudKit& kit, automation::HuntDraft& draft,
                   const automation::LearnedSkills& skills, const automation::HuntRights& rights)
      : FramedWindow("AutoPotion", kit),
        draft_(draft),
        lock_(rights),
        page_({kit, form_, draft, skills}) {}

  void OnClosed() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  automation::HuntDraft& draft_;
  automation::HuntLock lock_;
  automation::PotionPage page_;
};

}  // namespace hud
