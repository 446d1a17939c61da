/*
 * Draws the graphics options and carries a change in one row over to the values that depend on it.
 * Draw hands the changed row to Follow, which applies a level or a preset, or marks the level as
 * custom once the values no longer match it.
 */
#include "hud/windows/options/graphics_settings_page.h"

#include <algorithm>

#include "options/graphics_levels.h"

namespace hud {

using options::OptionValues;
using options::VideoEntry;

GraphicsSettingsPage::GraphicsSettingsPage(const SkinPainter& skin) : List(skin) {
  List.Offers = [this](const OptionRow& row, int number) {
    // Only the frame limit is filtered; its choice 0 is withheld on phones.
    if (row.Number != &OptionValues::FpsLimit) return true;
    return number == 0 ? !On.IsPhone
                       : OptionValues::IsFpsChoiceAllowed(number, On.IsPhone, On.ScreenRate);
  };
}

void GraphicsSettingsPage::Follow(const OptionRow& changed, OptionValues& values) const {
  constexpr int OwnPreset = 4;
  constexpr int PresetEntries = static_cast<int>(VideoEntry::Unused);
  int& preset = values.Video[static_cast<std::size_t>(VideoEntry::Preset)];
  if (changed.Number == &OptionValues::GraphicsLevel)
    return options::ApplyGraphicsLevel(values, values.GraphicsLevel, values.GraphicsAuto,
                                       On.ScreenRate, false);
  if (changed.Number == &OptionValues::RenderPercent)
    values.RenderScaleIndex = OptionValues::NearestRenderScaleIndex(values.RenderPercent);
  if (changed.Number == &OptionValues::FpsLimit) values.GraphicsFps = false;
  // A row with neither is an entry of Video. Changing one selects preset 4 and keeps a copy of all
  // entries, which choosing preset 4 later brings back.
  if (!changed.Number && !changed.Switch) {
    if (changed.Entry != VideoEntry::Preset) {
      preset = OwnPreset;
      values.VideoUserRows = values.Video;
    } else if (preset == OwnPreset) {
      values.Video = values.VideoUserRows;
      // preset refers into Video, which has just been overwritten.
      preset = OwnPreset;
    } else {
      // Entries from Unused onwards keep their values.
      std::copy_n(options::VideoPresetTable(preset).begin(), PresetEntries, values.Video.begin());
    }
  }
  if (!options::MatchesGraphicsLevel(values, On.ScreenRate, true))
    values.GraphicsLevel = options::CustomGraphicsLevel;
}

bool GraphicsSettingsPage::Draw(engine::Gui& gui, Form& form, engine::Rect at,
                                OptionValues& values) {
  // A record without a percentage goes by the scale's table.
  if (values.RenderPercent == 0) values.RenderPercent = values.EffectiveRenderPercent();
  const OptionRow* changed = List.Draw(gui, form, at, GraphicsRows(), values);
  if (changed) Follow(*changed, values);
  return changed != nullptr;
}

}  // namespace hud
