/*
 * Draws the game options with two buttons below them or, while choosing_ is set, the list of
 * uniques in their place. ShowUniques switches between the two and asks for the list anew each
 * time it opens. Changed options are reported by what Draw returns, a changed tick goes out
 * through SelectUnique.
 */
#include "hud/windows/options/game_settings_page.h"

#include "hud/kit/buttons.h"

namespace hud {

using engine::Rect;

void GameSettingsPage::ShowUniques(bool shown) {
  choosing_ = shown;
  uniques_ = shown ? Uniques() : std::vector<Unique>();
  scrolled_ = {0, 0};
}

void GameSettingsPage::DrawUniques(engine::Gui& gui, Form& form, Rect at) {
  constexpr float Gap = 16, BarRoom = 10;
  const float width = (at.width - Gap - BarRoom) / 2;
  // Rounded up, so the left column takes the odd one: of five uniques three stand on the left, and
  // the fourth (i = 3) starts the right column at the top. With none, the loop below never divides
  // by zero.
  const std::size_t lines = (uniques_.size() + 1) / 2;
  const auto inside =
      gui.Scroll("uniques", at, scrolled_, {at.width, FormRowHeight * static_cast<float>(lines)});
  for (std::size_t i = 0; i < uniques_.size(); ++i) {
    Unique& unique = uniques_[i];
    const Rect place{i < lines ? 0 : width + Gap, FormRowHeight * static_cast<float>(i % lines),
                     width, FormRowHeight};
    if (form.Check(gui, {"unique", i}, place, unique.Name, unique.Ticked)) SelectUnique(unique);
  }
}

bool GameSettingsPage::Draw(engine::Gui& gui, Form& form, Rect at, options::OptionValues& values) {
  constexpr float Buttons = 48, Width = 190, Height = 36;
  const Rect list{at.x, at.y, at.width, at.height - Buttons};
  const float top = list.Bottom() + (Buttons - Height) / 2;
  const Rect first{at.x, top, Width, Height};
  if (choosing_) {
    DrawUniques(gui, form, list);
    if (DrawButton(gui, skin_, "back", first, skin_.Word("Back"))) ShowUniques(false);
    return false;
  }
  const bool changed = List.Draw(gui, form, list, GameRows(), values) != nullptr;
  if (DrawButton(gui, skin_, "uniques", first, skin_.Word("Select uniques"))) ShowUniques(true);
  if (DrawButton(gui, skin_, "layout", {first.Right() + 12, top, Width, Height},
                 skin_.Word("HUD layout"), {.Enabled = CustomizeHud && MayCustomizeHud()}))
    CustomizeHud();
  return changed;
}

}  // namespace hud
