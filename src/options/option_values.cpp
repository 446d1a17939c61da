/*
 * Keeps the video presets and the rules that hold option values in range. `Fields` is the one list
 * of names behind both the text description and the change test in `NormalizeValues`. Rows can
 * arrive with a wrong length, so `EnsureVideoArrays` has to run before they are indexed. The
 * active video profile lies in the main fields, and a switch swaps it with the waiting one.
 */
#include "options/option_values.h"

#include <algorithm>
#include <type_traits>
#include <utility>

#include "engine/platform/numbers.h"

namespace options {
namespace {

using PresetRow = std::array<int, VideoEntries>;
// The columns follow `VideoEntry`, and the first repeats the row's own number. Each number must
// stay below its column in `VideoChoices`, or normalizing would alter a preset.
constexpr std::array<PresetRow, 4> VideoPresets{{
    {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0},
    {1, 1, 2, 2, 0, 1, 1, 1, 1, 1, 1, 1, 1, 2, 0, 0},
    {2, 2, 4, 4, 1, 2, 1, 1, 1, 2, 1, 1, 1, 2, 0, 0},
    {3, 0, 2, 4, 0, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0},
}};
constexpr PresetRow VideoChoices{5, 3, 5, 5, 2, 3, 2, 2, 2, 3, 2, 2, 2, 3, 1, 2};
// 3 and 4 are missing, so a range check would not do.
constexpr std::array Languages{2, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};
constexpr std::array PlayerLimits{0, 10, 25, 50};

bool IsOneOf(const auto& choices, int value) {
  return std::ranges::find(choices, value) != choices.end();
}

std::string FieldText(const VideoRows& rows) {
  std::string text;
  for (int entry : rows) text += (text.empty() ? "" : ",") + std::to_string(entry);
  return text;
}
std::string FieldText(int value) {
  return std::to_string(value);
}
std::string FieldText(bool value) {
  return engine::TruthText(value);
}

}  // namespace

// The span points into a constant table and stays valid. A preset of 7 gives the last row.
std::span<const int, VideoEntries> VideoPresetTable(int preset) {
  return VideoPresets[std::clamp(preset, 0, 3)];
}

VideoRows PresetRows(int preset) {
  const auto row = VideoPresetTable(preset);
  return {row.begin(), row.end()};
}

int OptionValues::EffectiveRenderPercent() const {
  // The index is limited here too, so a value not yet normalized can't read past the table. Per
  // cent 0 with index 1 gives 80.
  return RenderPercent > 0 ? RenderPercent : RenderScales[ClampInt(RenderScaleIndex, 0, 2)];
}

int OptionValues::NearestRenderScaleIndex(int percent) {
  const auto distance = [&](int scale) { return std::abs(scale - percent); };
  // The first minimum counts: 90 is as far from 80 as from 100 and gives index 1.
  return static_cast<int>(std::ranges::min_element(RenderScales, {}, distance) -
                          RenderScales.begin());
}

int OptionValues::PhoneFpsCap(int fps) {
  // No limit counts as too fast: 0 and 120 both give 60, while 30 stays.
  return fps <= 0 ? PhoneFpsMost : std::min(fps, PhoneFpsMost);
}

bool OptionValues::IsFpsChoiceAllowed(int fps, bool isPhone, int maxScreenRate) {
  return fps <= maxScreenRate && (!isPhone || fps <= PhoneFpsMost);
}

int OptionValues::ClampInt(int value, int low, int high) {
  return value < low ? low : std::min(value, high);
}

void OptionValues::EnsureVideoArrays() {
  // A row of a wrong length is replaced whole, not padded.
  for (VideoRows* rows : {&Video, &VideoUserRows, &VideoOther, &VideoUserOther})
    if (rows->size() != VideoEntries) *rows = PresetRows(1);
}

bool OptionValues::NormalizeValues() {
  const std::string before = DescribeFields();
  EnsureVideoArrays();
  for (VideoRows* rows : {&Video, &VideoUserRows, &VideoOther, &VideoUserOther})
    for (int i = 0; i < VideoEntries; ++i)
      (*rows)[i] = ClampInt((*rows)[i], 0, VideoChoices[i] - 1);

  VideoProfile = ClampInt(VideoProfile, 0, 1);
  for (int* value : {&BrightnessOther, &Brightness}) *value = ClampInt(*value, 0, 4);
  for (int* value : {&Bgm, &Effects, &Environment, &VoiceVolume, &CameraSensitivity})
    *value = ClampInt(*value, 0, 100);
  for (int* value : {&CameraMode, &RenderScaleIndex}) *value = ClampInt(*value, 0, 2);
  // A rate outside the list becomes no limit, not the nearest choice: 45 gives 0.
  if (!IsOneOf(FpsChoices, FpsLimit)) FpsLimit = 0;
  if (!IsOneOf(Languages, Language)) Language = 8;
  if (!IsOneOf(PlayerLimits, MaxPlayers)) MaxPlayers = 0;
  if (CameraRotate != 2) CameraRotate = 1;
  // Happens once per record: the raised revision protects a later choice of the player.
  if (Revision < 1) {
    OwnBars = true;
    Revision = 1;
  }
  // Must come before the clamp below, which would turn -1 into 0, automatic, and after
  // `RenderScaleIndex` was limited, since it is used as an index here.
  if (GraphicsLevel == -1) {  // stored before there were levels: keep what the player had chosen
    GraphicsLevel = CustomGraphicsLevel;
    RenderPercent = RenderScales[RenderScaleIndex];
    MaxPlayers = 0;
    OtherEffects = 0;
    BatterySaver = false;
    GraphicsFps = false;
    DynamicResolution = true;
    GraphicsMigrated = true;
  }
  GraphicsLevel = ClampInt(GraphicsLevel, 0, CustomGraphicsLevel);
  GraphicsAuto = ClampInt(GraphicsAuto, 0, 4);
  // Rounds to steps of 5 after limiting: 62 gives 60, 63 gives 65, 40 gives 50. 0 stays, as it
  // leaves the choice to `RenderScaleIndex`.
  if (RenderPercent != 0) RenderPercent = (ClampInt(RenderPercent, 50, 100) + 2) / 5 * 5;
  OtherEffects = ClampInt(OtherEffects, 0, 2);
  return DescribeFields() != before;
}

void OptionValues::SwitchVideoProfile(int profile) {
  const int wanted = profile > 0 ? 1 : 0;
  if (wanted == VideoProfile) return;
  EnsureVideoArrays();
  // A second switch restores the first state. The graphics level and the frame rate are not
  // swapped; both profiles share them.
  std::swap(Video, VideoOther);
  std::swap(VideoUserRows, VideoUserOther);
  std::swap(Brightness, BrightnessOther);
  VideoProfile = wanted;
}

void OptionValues::ApplyPlatformDefaults(bool isPhone) {
  // The index counts only while `RenderPercent` is 0, as it is in a fresh record.
  RenderScaleIndex = isPhone ? 0 : 2;
  if (!isPhone) return;
  Video = VideoUserRows = PresetRows(1);
  FpsLimit = PhoneFpsMost;
}

std::string OptionValues::DescribeFields() const {
  std::string text;
  // The type of the field picks the `FieldText`. Without the one for bool, flags would print as
  // numbers.
  Fields(*this, [&](const char* name, const auto& value) {
    text.append(name).append("=").append(FieldText(value)).append(";");
  });
  return text;
}

}  // namespace options
