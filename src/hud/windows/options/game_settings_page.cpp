#include "hud/windows/options/game_settings_page.h"

#include "hud/kit/buttons.h"

namespace hud {

bool GameSettingsPage::Draw(engine::Gui& gui, Form& form, engine::Rect at,
                            options::OptionValues& values) {
  constexpr float Buttons = 48, Width = 190, Height = 36;
  const engine::Rect list{at.x, at.y, at.width, at.height - Buttons};
  const bool changed = List.Draw(gui, form, list, GameRows(), values) != nullptr;
  const float top = list.Bottom() + (Buttons - Height) / 2;
  if (DrawButton(gui, skin_, "uniques", {at.x, top, Width, Height}, skin_.Word("Select uniques"),
                 {.Enabled = static_cast<bool>(SelectUniques)}))
    SelectUniques();
  if (DrawButton(gui, skin_, "layout", {at.x + Width + 12, top, Width, Height},
                 skin_.Word("HUD layout"), {.Enabled = CustomizeHud && MayCustomizeHud()}))
    CustomizeHud();
  return changed;
}

}  // namespace hud
