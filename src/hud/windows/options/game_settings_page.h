#pragma once

#include "engine/core/callback.h"
#include "hud/windows/options/option_rows.h"

namespace hud {

// Comfort, alerts, and the ways to the pickers that belong to them. Part of the `OptionsWindow`.
class GameSettingsPage {
 public:
  GameSettingsPage(engine::CallbackOwner& owner, const SkinPainter& skin)
      : List(skin),
        SelectUniques(owner, "SelectUniques"),
        CustomizeHud(owner, "CustomizeHud"),
        MayCustomizeHud(owner, "MayCustomizeHud"),
        skin_(skin) {}

  OptionList List;
  engine::Callback<void()> SelectUniques;  // of which the alerts tell
  engine::Callback<void()> CustomizeHud;
  engine::Callback<bool()> MayCustomizeHud;

  bool Draw(engine::Gui& gui, Form& form, engine::Rect at, options::OptionValues& values);

 private:
  const SkinPainter& skin_;
};

}  // namespace hud
