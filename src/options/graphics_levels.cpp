/*
 * Translates a graphics level into concrete option values and tells whether the values still agree
 * with it. Both directions go through `EffectiveGraphicsLevel` to a row of `Levels` and from there
 * to a video preset. The frame rate also depends on the screen, which is why the caller passes its
 * rate.
 */
#include "options/graphics_levels.h"

#include <algorithm>
#include <array>

namespace options {
namespace {

// The shadow and water details must equal those in the video preset that the row names.
// `MatchesGraphicsLevel` compares with the preset alone, so a differing number here would make a
// level fail to match right after it was applied.
constexpr std::array<GraphicsLevelPreset, 4> Levels{{
    {0, 60, 55, true, 0, 0, 25, 1, true},
    {1, 60, 65, true, 1, 1, 50, 0, false},
    {2, 60, 85, true, 2, 2, 0, 0, false},
    {2, 0, 100, false, 2, 2, 0, 0, false},
}};

// The highest choice that neither the level nor the screen exceeds; the lowest if none fits.
int FittedRate(int levelRate, int screenRate) {
  int fitted = FpsChoices.front();
  // The choices ascend, so the last fitting one wins: a level rate of 60 on a 75 Hz screen gives
  // 60, and no level rate on 144 Hz gives 120.
  for (int choice : FpsChoices)
    if (choice <= screenRate && (levelRate == 0 || choice <= levelRate)) fitted = choice;
  return fitted;
}

// Level 4 on a 144 Hz screen gives 0, or 120 with `alwaysSetRate`.
int FpsLimitOf(const GraphicsLevelPreset& level, int screenRate, bool alwaysSetRate) {
  return level.FrameRate == 0 && !alwaysSetRate ? 0 : FittedRate(level.FrameRate, screenRate);
}

}  // namespace

GraphicsLevelPreset GraphicsLevelPresetOf(int level) {
  return Levels[level >= 1 && level <= 4 ? level - 1 : 1];
}

// Level 0 gives 3 if the device's level is 3, and 2 if that is not known yet.
int EffectiveGraphicsLevel(int level, int automatic) {
  if (level != 0) return level;
  return automatic >= 1 && automatic <= 4 ? automatic : 2;
}

void ApplyGraphicsLevel(OptionValues& values, int level, int automatic, int screenRate,
                        bool alwaysSetRate) {
  if (level < 0 || level > 4) return;
  // An unknown device level keeps the one noted earlier, and the preset is then chosen by that
  // one.
  if (automatic >= 1 && automatic <= 4) values.GraphicsAuto = automatic;
  values.GraphicsLevel = level;
  const auto preset = GraphicsLevelPresetOf(EffectiveGraphicsLevel(level, values.GraphicsAuto));

  // The copies below go by position, so the arrays need their full length first.
  values.EnsureVideoArrays();
  const auto row = VideoPresetTable(preset.Video);
  // The last two entries belong to no preset: the player's own stay.
  constexpr int PresetEntries = static_cast<int>(VideoEntry::Unused);
  std::copy_n(row.begin(), PresetEntries, values.Video.begin());
  std::copy(values.VideoUserRows.begin() + PresetEntries, values.VideoUserRows.end(),
            values.Video.begin() + PresetEntries);
  values.Video[static_cast<int>(VideoEntry::ShadowDetail)] = preset.ShadowDetail;
  values.Video[static_cast<int>(VideoEntry::WaterDetail)] = preset.WaterDetail;

  values.FpsLimit = FpsLimitOf(preset, screenRate, alwaysSetRate);
  values.GraphicsFps = true;
  values.RenderPercent = preset.RenderPercent;
  // Keeps the index close to the per cent: 85 gives the step of 80.
  values.RenderScaleIndex = OptionValues::NearestRenderScaleIndex(preset.RenderPercent);
  values.DynamicResolution = preset.DynamicResolution;
  values.MaxPlayers = preset.MaxPlayers;
  values.OtherEffects = preset.OtherEffects;
  values.BatterySaver = preset.BatterySaver;
}

bool MatchesGraphicsLevel(const OptionValues& values, int screenRate, bool compareRate) {
  // Levels 5 and -1 never match. The length is checked because the comparison reads the first 14
  // entries.
  if (values.GraphicsLevel < 0 || values.GraphicsLevel > 4 || values.Video.size() != VideoEntries)
    return false;
  const auto preset =
      GraphicsLevelPresetOf(EffectiveGraphicsLevel(values.GraphicsLevel, values.GraphicsAuto));
  const auto row = VideoPresetTable(preset.Video);
  return std::equal(row.begin(), row.begin() + static_cast<int>(VideoEntry::Unused),
                    values.Video.begin()) &&
         values.RenderPercent == preset.RenderPercent &&
         values.DynamicResolution == preset.DynamicResolution &&
         values.MaxPlayers == preset.MaxPlayers && values.OtherEffects == preset.OtherEffects &&
         values.BatterySaver == preset.BatterySaver &&
         (!compareRate || values.FpsLimit == FpsLimitOf(preset, screenRate, false));
}

}  // namespace options
