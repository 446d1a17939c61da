#include "options/graphics_levels.h"

#include <algorithm>
#include <array>

namespace options {
namespace {

constexpr std::array<GraphicsLevelPreset, 4> kLevels{{
    {0, 60, 55, true, 0, 0, 25, 1, true},
    {1, 60, 65, true, 1, 1, 50, 0, false},
    {2, 60, 85, true, 2, 2, 0, 0, false},
    {2, 0, 100, false, 2, 2, 0, 0, false},
}};

// The highest choice that neither the level nor the screen exceeds; the lowest if none fits.
int FittedRate(int levelRate, int screenRate) {
  int fitted = kFpsChoices.front();
  for (int choice : kFpsChoices)
    if (choice <= screenRate && (levelRate == 0 || choice <= levelRate)) fitted = choice;
  return fitted;
}

int FpsLimitOf(const GraphicsLevelPreset& level, int screenRate, bool alwaysSetRate) {
  return level.frameRate == 0 && !alwaysSetRate ? 0 : FittedRate(level.frameRate, screenRate);
}

}  // namespace

GraphicsLevelPreset GraphicsLevelPresetOf(int level) {
  return kLevels[level >= 1 && level <= 4 ? level - 1 : 1];
}

int EffectiveGraphicsLevel(int level, int automatic) {
  if (level != 0) return level;
  return automatic >= 1 && automatic <= 4 ? automatic : 2;
}

void ApplyGraphicsLevel(OptionValues& values, int level, int automatic, int screenRate,
                        bool alwaysSetRate) {
  if (level < 0 || level > 4) return;
  if (automatic >= 1 && automatic <= 4) values.GraphicsAuto = automatic;
  values.GraphicsLevel = level;
  const auto preset = GraphicsLevelPresetOf(EffectiveGraphicsLevel(level, values.GraphicsAuto));

  values.EnsureVideoArrays();
  const auto row = VideoPresetTable(preset.video);
  // The last two entries belong to no preset: the player's own stay.
  constexpr int kPresetEntries = static_cast<int>(VideoEntry::Unused);
  std::copy_n(row.begin(), kPresetEntries, values.Video.begin());
  std::copy(values.VideoUserRows.begin() + kPresetEntries, values.VideoUserRows.end(),
            values.Video.begin() + kPresetEntries);
  values.Video[static_cast<int>(VideoEntry::ShadowDetail)] = preset.shadowDetail;
  values.Video[static_cast<int>(VideoEntry::WaterDetail)] = preset.waterDetail;

  values.FpsLimit = FpsLimitOf(preset, screenRate, alwaysSetRate);
  values.GraphicsFps = true;
  values.RenderPercent = preset.renderPercent;
  values.RenderScaleIndex = OptionValues::NearestRenderScaleIndex(preset.renderPercent);
  values.DynamicResolution = preset.dynamicResolution;
  values.MaxPlayers = preset.maxPlayers;
  values.OtherEffects = preset.otherEffects;
  values.BatterySaver = preset.batterySaver;
}

bool MatchesGraphicsLevel(const OptionValues& values, int screenRate, bool compareRate) {
  if (values.GraphicsLevel < 0 || values.GraphicsLevel > 4 || values.Video.size() != kVideoEntries)
    return false;
  const auto preset =
      GraphicsLevelPresetOf(EffectiveGraphicsLevel(values.GraphicsLevel, values.GraphicsAuto));
  const auto row = VideoPresetTable(preset.video);
  return std::equal(row.begin(), row.begin() + static_cast<int>(VideoEntry::Unused),
                    values.Video.begin()) &&
         values.RenderPercent == preset.renderPercent &&
         values.DynamicResolution == preset.dynamicResolution &&
         values.MaxPlayers == preset.maxPlayers && values.OtherEffects == preset.otherEffects &&
         values.BatterySaver == preset.batterySaver &&
         (!compareRate || values.FpsLimit == FpsLimitOf(preset, screenRate, false));
}

}  // namespace options
