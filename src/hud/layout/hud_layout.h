#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/layout/hud_screen.h"

namespace hud {

// Where each element of the HUD stands: by itself, or where the player has put it. Elements have
// fixed names: "hpmp", "minimap", "skill1". Part of the `GameHud`; main thread only.
class HudLayout {
 public:
  // What the player has changed of an element.
  struct Change {
    engine::Vec2 Offset{0};  // in shares of the reference height
    float Scale = 1;
    float Opacity = 1;
    float Turn = 0;  // degrees
    bool Hidden = false;
    bool Locked = false, Marked = false;  // kept for the editor
  };

  // All elements at their usual places; before anything is drawn, in each pass.
  void SetScreen(const HudScreen& screen);
  // Its usual place in screen pixels; whoever draws an element that places itself says so each
  // time.
  void Register(std::string_view element, engine::Rect at);
  engine::Rect DefaultRect(std::string_view element) const;  // empty: no such element now
  engine::Rect RectOf(std::string_view element) const;       // as the player sees it

  void SetChange(std::string_view element, const Change& change);
  // One profile in the form in which layouts are stored and shared. Throws `std::runtime_error`
  // when it isn't one, and then changes nothing.
  void ReadProfile(std::string_view text);
  std::string ProfileText() const;
  const Change* FindChange(std::string_view element) const;
  bool IsHidden(std::string_view element) const;

  // Moves what is drawn and pressed inside from the usual place to the player's.
  class [[nodiscard]] Scope {
   public:
    Scope(engine::Gui& gui, engine::Vec2 middle, const Change& change, float refHeight);

   private:
    engine::Gui::Scope move_, scale_, turn_, opacity_;
  };
  Scope In(engine::Gui& gui, std::string_view element) const;

  std::string ProfileName;
  bool FloatingStick = true;  // the joystick comes to the thumb
  bool GridOfSlots = false;   // in place of the arc
  bool SquareSlots = false;   // in place of round ones

 private:
  HudScreen screen_;
  std::map<std::string, engine::Rect, std::less<>> places_;
  std::map<std::string, Change, std::less<>> changes_;
};

}  // namespace hud
