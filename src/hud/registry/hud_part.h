#pragma once

#include <string_view>

#include "engine/core/callback.h"
#include "engine/gui/gui.h"
#include "hud/layout/hud_screen.h"
#include "hud/registry/member_table.h"

namespace hud {

class HudKit;
class SkinPainter;

// Whatever the HUD draws: its panels and its windows. Shows values that others write into it, and
// tells what the player wants through its public callbacks; sends nothing, and reads no packet.
// Main thread only.
class HudPart : public engine::CallbackOwner {
 public:
  HudPart(std::string_view name, HudKit& kit);
  virtual ~HudPart() = default;

  // A literal: the row of this part in the table of windows or of panels.
  std::string_view Name() const { return name_; }

  // What is reached by name: values, operations, inner parts.
  virtual void Members(MemberTable&) {}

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
