/*
 * Counts the seconds since the last touch while he hunts, warns through the last 15 of them and
 * then has the power save screen come up. The count starts at the later of since_ and the last
 * touch, and warned_ remembers which number is on the screen, so that the text is built once for
 * each second.
 */
#include "automation/company/sleep_mode.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <utility>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/powersave/power_save_screen.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/texts/format_game_text.h"

namespace automation {

SleepMode::SleepMode(const Services& services)
    : services_(services),
      permit_(services.App, HuntFeature::SleepMode),
      paused_(services.Engine.Phone().Paused.Subscribe([this](bool) { wasAway_ = true; })) {}

void SleepMode::OnLeaveWorld() {
  Calm();
}

void SleepMode::Calm() {
  if (std::exchange(warned_, 0) != 0) services_.Screen.Warning.clear();
}

void SleepMode::Warn(int left, int minutes) {
  if (std::exchange(warned_, left) == left) return;
  services_.Screen.Warning = fmt::format(
      "{}\n{}", gamedata::FormatGameText(services_.Data.LookUpText("SLEEP_SOON"), {left}),
      gamedata::FormatGameText(services_.Data.LookUpText("SLEEP_WHY"), {minutes}));
}

void SleepMode::UpdateAutoHuntSleepMode(double now) {
  constexpr int WarnsFor = 15, Minute = 60;
  touches_.Look(services_.Engine.Inputs(), services_.Engine.Time().Frame(), now);
  // Coming back from another app counts as a touch, and the flag is used up by it.
  if (std::exchange(wasAway_, false)) touches_.Touch(now);  // nobody comes back without a finger
  const MacroSettings& macro = services_.Settings.Macro();
  const bool hunts = services_.Hunt.IsHunting() && !services_.Screen.IsAsleep();
  const bool may = permit_.Ask(macro.SleepMode) && hunts && services_.Rights.PremiumSeconds() > 0;
  if (!hunts) since_ = now;
  // Between two places he may do nothing, and his rights come a moment later: that is no touch. But
  // he is always warned.
  if (!may) {
    // With 5 minutes set and now at 1000, since_ becomes at least 715: 285 s have gone by, so 15
    // are left for the warning once he may again.
    since_ = std::max(since_, now - macro.SleepMinutes * Minute + WarnsFor);
    return Calm();
  }
  const double rests = now - std::max(since_, touches_.Last());
  const double left = macro.SleepMinutes * Minute - rests;
  if (left > WarnsFor) return Calm();
  // Rounded up, 0.2 s still shows 1; a 0 would mean in warned_ that no warning is shown.
  if (left > 0) return Warn(static_cast<int>(std::ceil(left)), macro.SleepMinutes);
  Calm();
  since_ = now;
  services_.Screen.EnterPowerSave();
  engine::AppendLogLine(
      fmt::format("MACRO sleep mode: on after {} s without a touch", macro.SleepMinutes * Minute));
}

}  // namespace automation
