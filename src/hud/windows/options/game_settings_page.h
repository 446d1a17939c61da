#pragma once

#include "engine/core/callback.h"
#include "hud/registry/member_table.h"
#include "hud/windows/options/option_rows.h"

namespace hud {

// Comfort, alerts, and the ways to the pickers that belong to them. Part of the `OptionsWindow`.
class GameSettingsPage {
 public:
  explicit GameSettingsPage(const SkinPainter& skin) : List(skin), skin_(skin) {}

  OptionList List;
  engine::Callback<void()> SelectUniques;  // of which the alerts tell
  engine::Callback<void()> CustomizeHud;
  engine::Callback<bool()> MayCustomizeHud;

  void Members(MemberTable& table);
  bool Draw(engine::Gui& gui, Form& form, engine::Rect at, options::OptionValues& values);

 private:
  const SkinPainter& skin_;
};

}  // namespace hud
