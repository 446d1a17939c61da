#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/layout/hud_screen.h"
#include "hud/layout/layout_profile.h"

namespace hud {

// Where each element of the HUD stands: by itself, or where the player has put it. Elements have
// fixed names: "hpmp", "minimap", "skill1". Part of the `GameHud`; main thread only.
class HudLayout {
 public:
  // All elements at their usual places; before anything is drawn, in each pass.
  void SetScreen(const HudScreen& screen);
  // Its usual place in screen pixels; whoever draws an element that places itself says so each
  // time.
  void Register(std::string_view element, engine::Rect at);
  engine::Rect DefaultRect(std::string_view element) const;  // empty: no such element now
  engine::Rect RectOf(std::string_view element) const;       // as the player sees it
  // The room for quests: it begins at their element and ends above whatever stands below.
  engine::Rect LayoutQuestTracker() const;

  const ElementChange* FindChange(std::string_view element) const;  // by the player; null: none
  bool IsHidden(std::string_view element) const;

  // Moves what is drawn and pressed inside from the usual place to the player's.
  class [[nodiscard]] Scope {
   public:
    Scope(engine::Gui& gui, engine::Vec2 middle, const ElementChange& change, float refHeight);

   private:
    engine::Gui::Scope move_, scale_, turn_, opacity_;
  };
  Scope In(engine::Gui& gui, std::string_view element) const;
  // What grows out of its element, moved in the current matrix so far that all of it is on the
  // screen; its lower edge, where it is too high.
  engine::Rect IntoView(const engine::Gui& gui, engine::Rect grown) const;

  LayoutProfile Profile;  // the player's

 private:
  HudScreen screen_;
  std::map<std::string, engine::Rect, std::less<>> places_;
};

}  // namespace hud
