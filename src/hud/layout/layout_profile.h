#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace hud {

// What the player has changed of one element of the HUD.
struct ElementChange {
  engine::Vec2 Offset{0};  // in shares of the reference height
  float Scale = 1;
  float Opacity = 1;
  float Turn = 0;  // degrees
  bool Hidden = false;
  bool Locked = false, Marked = false;  // kept for the editor
};

// One layout of the HUD, in the form in which layouts are stored and shared. What reads a text
// throws `std::runtime_error` when it is none.
struct LayoutProfile {
  std::string Name;
  bool FloatingStick = true;  // the joystick comes to the thumb
  bool GridOfSlots = false;   // in place of the arc
  bool SquareSlots = false;   // in place of round ones
  std::map<std::string, ElementChange, std::less<>> Elements;

  static LayoutProfile FromText(std::string_view text);
  std::string Text() const;
  // "round" or "square", "arc" or "grid", "float" or "fixed"; "fresh" forgets everything. False:
  // none of these.
  bool TakeStyle(std::string_view word);
};

// All layouts of a player.
struct LayoutDocument {
  std::int64_t SavedAt = 0;  // seconds since 1970
  std::size_t Active = 0;
  bool KeptOnAccount = false;
  std::vector<LayoutProfile> Profiles;

  static LayoutDocument FromText(std::string_view text);
  std::string Text() const;
};

}  // namespace hud
