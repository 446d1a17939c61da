#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/windows/options/option_rows.h"

namespace hud {

// Comfort, alerts, and the ways to the pickers that belong to them. Part of the `OptionsWindow`.
class GameSettingsPage {
 public:
  GameSettingsPage(engine::CallbackOwner& owner, const SkinPainter& skin)
      : List(skin),
        Uniques(owner, "Uniques"),
        SelectUnique(owner, "SelectUnique"),
        CustomizeHud(owner, "CustomizeHud"),
        MayCustomizeHud(owner, "MayCustomizeHud"),
        skin_(skin) {}

  OptionList List;
  // A monster whose coming everybody hears of; ticked: the player is alerted to it.
  struct Unique {
    std::string Name;
    std::vector<std::uint32_t> RefIds;
    bool Ticked = false;
  };
  engine::Callback<std::vector<Unique>()> Uniques;
  engine::Callback<void(const Unique&)> SelectUnique;  // or no more; counts at once
  engine::Callback<void()> CustomizeHud;
  engine::Callback<bool()> MayCustomizeHud;

  bool Draw(engine::Gui& gui, Form& form, engine::Rect at, options::OptionValues& values);
  void ShowUniques(bool shown);  // in place of the options

 private:
  void DrawUniques(engine::Gui& gui, Form& form, engine::Rect at);

  const SkinPainter& skin_;
  bool choosing_ = false;
  std::vector<Unique> uniques_;
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
