#pragma once

#include <string_view>

#include "engine/core/callback.h"
#include "engine/gui/gui.h"
#include "engine/platform/member_table.h"
#include "hud/layout/hud_screen.h"

namespace hud {

using engine::MemberTable;

class HudKit;
class SkinPainter;

// Whatever the HUD draws: its panels and its windows. Shows values that others write into it, and
// tells what the player wants through its public callbacks; sends nothing, and reads no packet.
// Main thread only.
class HudPart : public engine::CallbackOwner, public engine::NamedMembers {
 public:
  HudPart(std::string_view name, HudKit& kit);
  virtual ~HudPart() = default;

  // A literal: the row of this part in the table of windows or of panels.
  std::string_view Name() const { return name_; }

  // Another character comes: whatever the last one has left here goes.
  virtual void ForgetCharacter() {}

  // In screen pixels, at the last repaint in which it showed anything.
  engine::Rect DrawnAt;

 protected:
  HudKit& kit_;
  const SkinPainter& skin_;  // the kit's

 private:
  std::string_view name_;
};

}  // namespace hud
