#pragma once

#include <string_view>

#include "engine/gui/gui.h"
#include "hud/layout/hud_screen.h"
#include "hud/registry/member_table.h"

namespace hud {

// Whatever the HUD draws: its panels and its windows. Shows values that others write into it, and
// tells what the player wants through its public callbacks; sends nothing, and reads no packet.
// Main thread only.
class HudPart {
 public:
  explicit HudPart(std::string_view name) : name_(name) {}
  virtual ~HudPart() = default;
  HudPart(const HudPart&) = delete;
  HudPart& operator=(const HudPart&) = delete;

  // A literal: the row of this part in the table of windows or of panels.
  std::string_view Name() const { return name_; }

  // What is reached by name: values, callbacks, operations, inner parts.
  virtual void Members(MemberTable&) {}

  // In screen pixels, at the last repaint in which it showed anything.
  engine::Rect DrawnAt;

 private:
  std::string_view name_;
};

}  // namespace hud
