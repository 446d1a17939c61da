/*
 * Keeps the target mode as a number in the preferences and gives the HUD kit the functions to read
 * and switch it. Nothing is cached here, so Now reads the stored number at each call.
 */
#include "features/targets/target_mode.h"

#include <algorithm>

#include "engine/preferences/preferences.h"
#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"

namespace features {

namespace {

constexpr const char* Key = "tornvale.targetmode";
constexpr int Modes = 3;

}  // namespace

TargetMode::TargetMode(hud::HudKit& kit, const gamedata::GameDataContext& data,
                       engine::Preferences& stored)
    : data_(data), stored_(stored), panel_(kit) {
  kit.TargetModeNow = [this] { return Now(); };
  kit.SetTargetMode = [this, &kit](int mode) {
    constexpr const char* Names[Modes] = {"TVM_TARGET_AUTO", "TVM_TARGET_MONSTERS",
                                          "TVM_TARGET_PLAYERS"};
    // The wish may lie past the last mode, so the name is taken from Now() after Set has wrapped
    // it.
    Set(mode);
    kit.AddSystemLogLine(data_.LookUpText(Names[Now()]), 0);
  };
  kit.Show(panel_);
}

int TargetMode::Now() const {
  // The result indexes Names, so a stored number out of range must not get through.
  return std::clamp(stored_.Number(Key), 0, Modes - 1);
}

void TargetMode::Set(int mode) {
  // The second remainder brings negative numbers into range, too: 3 gives 0, and -1 gives (-1 + 3)
  // % 3 = 2.
  stored_.SetNumber(Key, (mode % Modes + Modes) % Modes);
  stored_.Save();
}

}  // namespace features
