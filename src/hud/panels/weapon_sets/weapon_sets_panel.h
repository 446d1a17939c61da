#pragma once

#include <filesystem>
#include <utility>

#include "hud/kit/built_in_art.h"
#include "hud/kit/item_drag.h"
#include "hud/panels/hud_panel.h"
#include "hud/panels/weapon_sets/weapon_set_store.h"

namespace hud {

// A badge for each set of weapon and shield, an element of the layout each: a tap puts the set on,
// a hold opens its box. Things for the hands are dropped on them, and a badge that is pulled gives
// its shield. While such a thing is carried, the active set shows both its places.
class WeaponSetsPanel final : public HudPanel {
 public:
  WeaponSetsPanel(HudKit& kit, std::filesystem::path pictures)
      : HudPanel("WeaponSets", kit), art_(std::move(pictures)) {}

  WeaponSetStore Sets;  // of the own character

  engine::Callback<void(int set)> SwitchWeaponSet{*this, "SwitchWeaponSet"};
  engine::Callback<void(int set)> OpenWeaponSetWindow{*this, "OpenWeaponSetWindow"};
  engine::Callback<void(int set, const ItemDragState::Cargo&)> StoreDroppedInSet{
      *this, "StoreDroppedInSet"};
  // A weapon or a shield, wherever it comes from.
  engine::Callback<bool(const ItemDragState::Cargo&)> IsForHands{*this, "IsForHands"};
  engine::Callback<bool(int set, const ItemDragState::Cargo&)> MayTake{*this, "MayTake"};

  void FlashSetRefused(int set);  // for a second
  int RefusedSet() const { return refused_; }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  void DrawWeaponSetButton(engine::Gui& gui, int set);
  void DrawBadge(engine::Gui& gui, engine::Rect at, int set);
  void DrawSetDropPlate(engine::Gui& gui, engine::Rect badge, int set);
  void DrawPlace(engine::Gui& gui, engine::Rect at, std::uint32_t item, std::string_view sign,
                 bool active);
  static void DrawRefused(engine::Gui& gui, engine::Rect at);
  void HearSet(engine::Gui& gui, engine::Rect at, int set);

  BuiltInArt art_;
  float unit_ = 1;  // a touch unit, in pixels
  engine::Rect covered_;
  int refused_ = -1;
  double refusedSince_ = -1;  // real seconds; below 0: from the next repaint on
};

}  // namespace hud
