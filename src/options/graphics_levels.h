#pragma once

#include "options/option_values.h"

namespace options {

// What one of the fixed levels 1 to 4 stands for.
struct GraphicsLevelPreset {
  int Video;      // a row of `VideoPresetTable`
  int FrameRate;  // 0: no limit
  int RenderPercent;
  bool DynamicResolution;
  int ShadowDetail, WaterDetail;
  int MaxPlayers, OtherEffects;
  bool BatterySaver;
};

GraphicsLevelPreset GraphicsLevelPresetOf(int level);  // any other number gives level 2's
// The level that counts when the player has left the choice to the device.
int EffectiveGraphicsLevel(int level, int automatic);

// Custom and unknown levels change nothing. `screenRate` decides which frame rates fit;
// `alwaysSetRate` picks one also for levels without a limit.
void ApplyGraphicsLevel(OptionValues& values, int level, int automatic, int screenRate,
                        bool alwaysSetRate);
// Whether the values are still what their level would make of them.
bool MatchesGraphicsLevel(const OptionValues& values, int screenRate, bool compareRate);

}  // namespace options
