#pragma once

#include "engine/core/callback.h"
#include "hud/registry/framed_window.h"

namespace hud {

// The small menu of the game itself: options, help, the ways out.
class SystemMenuWindow final : public FramedWindow {
 public:
  explicit SystemMenuWindow(const SkinPainter& skin) : FramedWindow("System", skin) {}

  engine::Callback<void()> OpenOptions, OptionsAction, OpenGameGuide, ChangePasscode, Restart, Exit;
  engine::Callback<bool()> GuideOffered, PasscodeOffered;
  engine::Callback<bool()> IsLeaving;  // then `Restart` calls it off

  void Sample(std::string_view) override { Open = true; }
  void Members(MemberTable& table) override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;
  engine::Vec2 Size() const override;

 private:
  int RowCount() const { return 4 + GuideOffered() + PasscodeOffered() - IsLeaving(); }
};

}  // namespace hud
