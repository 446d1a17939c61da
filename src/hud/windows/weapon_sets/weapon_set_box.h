#pragma once

#include "hud/panels/weapon_sets/weapon_set_store.h"
#include "hud/registry/hud_window.h"

namespace hud {

// Saves what the hands hold into a set, or empties it. A press beside it closes it.
class WeaponSetBox final : public HudWindow {
 public:
  explicit WeaponSetBox(HudKit& kit) : HudWindow("WeaponSetBox", kit) {}

  engine::Callback<WeaponSet()> InHands{*this, "InHands"};
  engine::Callback<bool(int set)> HoldsAnything{*this, "HoldsAnything"};
  engine::Callback<void(int set)> Save{*this, "Save"}, Clear{*this, "Clear"};

  void OpenFor(int set);

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;

 private:
  void DrawBody(engine::Gui& gui);

  int set_ = 0;
};

}  // namespace hud
