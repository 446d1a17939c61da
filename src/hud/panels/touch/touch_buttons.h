#pragma once

#include <string_view>

#include "engine/core/callback.h"
#include "hud/kit/built_in_art.h"
#include "hud/layout/hud_fade.h"
#include "hud/layout/sight_fade.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// The round buttons for the right thumb: attack, next target, automatic hunt, power save. Most are
// elements of the layout. Those that nobody answers are grey.
class TouchButtons final : public HudPanel {
 public:
  TouchButtons(HudKit& kit, std::filesystem::path pictures)
      : HudPanel("TouchButtons", kit), art_(std::move(pictures)) {}

  engine::Callback<void()> Attack{*this, "Attack"};  // as soon as the thumb is down
  engine::Callback<void()> SwitchTarget{*this, "SwitchTarget"},
      SwitchTargetMode{*this, "SwitchTargetMode"};
  engine::Callback<void()> ToggleHuntMenu{*this, "ToggleHuntMenu"}, ToggleHunt{*this, "ToggleHunt"},
      EnterPowerSave{*this, "EnterPowerSave"}, ToggleHideOthers{*this, "ToggleHideOthers"};
  engine::Callback<void()> OpenHuntOptions{*this, "OpenHuntOptions"};  // its button is held
  engine::Callback<bool()> HuntIsOff{*this, "HuntIsOff"};  // the operator has no hunt: no button
  engine::Callback<bool()> IsHunting{*this, "IsHunting"}, OthersHidden{*this, "OthersHidden"};

  engine::Callback<bool(engine::Rect screenPart)> IsCovered{*this, "IsCovered"};  // by a window

  SightFade Sight;

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  // What the thumb reaches, and the plate at the edge: each stays while no window covers it.
  struct Group {
    engine::Rect Place;  // while it was last shown
    HudFade Shown = SteadyHudFade(1);
  };
  template <class Buttons>
  void DrawGroup(engine::Gui& gui, Group& group, const Buttons& buttons);
  void DrawAttack(engine::Gui& gui);
  void DrawSwitchTarget(engine::Gui& gui, const HudScreen& screen);
  void DrawPair(engine::Gui& gui, const HudScreen& screen);
  // The sign is called like the element.
  void DrawRoundIconButton(engine::Gui& gui, std::string_view element,
                           const engine::Callback<void()>& action, bool lit = false,
                           const engine::Callback<void()>* held = nullptr);
  void DrawFace(engine::Gui& gui, engine::Rect at, std::string_view sign, bool lit, bool pressed);
  void DrawSign(engine::Gui& gui, engine::Rect at, std::string_view sign, float share,
                engine::Color ink);
  void Cover(engine::Rect part);
  engine::Handle<engine::Texture> Picture(std::string_view name);

  BuiltInArt art_;
  Group thumb_, plate_;
  engine::Rect covered_;  // by the group that is drawn
  engine::Rect drawn_;    // in this pass
};

}  // namespace hud
