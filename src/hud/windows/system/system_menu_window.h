#pragma once

#include "engine/core/callback.h"
#include "hud/registry/framed_window.h"

namespace hud {

// The small menu of the game itself: options, help, the ways out.
class SystemMenuWindow final : public FramedWindow {
 public:
  explicit SystemMenuWindow(HudKit& kit) : FramedWindow("System", kit) {}

  engine::Callback<void()> OpenOptions{*this, "OpenOptions"}, OptionsAction{*this, "OptionsAction"},
      OpenGameGuide{*this, "OpenGameGuide"}, ChangePasscode{*this, "ChangePasscode"},
      Restart{*this, "Restart"}, Exit{*this, "Exit"};
  engine::Callback<bool()> GuideOffered{*this, "GuideOffered"},
      PasscodeOffered{*this, "PasscodeOffered"};
  engine::Callback<bool()> IsLeaving{*this, "IsLeaving"};  // then `Restart` calls it off
  engine::Callback<bool()> IsAlone{*this,
                                   "IsAlone"};  // without a server: it leads back to the start

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;
  engine::Vec2 Size() const override;

 private:
  int RowCount() const { return 4 + GuideOffered() + PasscodeOffered() - IsLeaving(); }
};

}  // namespace hud
