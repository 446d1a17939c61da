#include "features/targets/target_mode.h"

#include <algorithm>

#include "engine/preferences/preferences.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/panels/target_modes/target_modes_panel.h"

namespace features {

namespace {

constexpr const char* Key = "tornvale.targetmode";
constexpr int Modes = 3;

}  // namespace

int TargetMode::Now() const {
  return std::clamp(stored_.Number(Key), 0, Modes - 1);
}

void TargetMode::Set(int mode) {
  stored_.SetNumber(Key, (mode % Modes + Modes) % Modes);
  stored_.Save();
}

void TargetMode::OnHud(hud::GameHud& hud) {
  hud.TargetModeNow = [this] { return Now(); };
  hud.SetTargetMode = [this, &hud](int mode) {
    constexpr const char* Names[Modes] = {"TVM_TARGET_AUTO", "TVM_TARGET_MONSTERS",
                                          "TVM_TARGET_PLAYERS"};
    Set(mode);
    hud.AddSystemLogLine(data_.LookUpText(Names[Now()]), 0);
  };
  hud.TargetModes = std::make_shared<hud::TargetModesPanel>(hud.Layout, hud);
}

}  // namespace features
