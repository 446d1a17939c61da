/*
 * Loads, migrates and saves the player's options and applies their frame rate to the engine.
 * Loading runs once and keeps three versions: the player's own values, those after the launch
 * switches, and the current ones. Saving compares them to keep untouched switches out of the
 * record. The frame rate is held by waiting for screen refreshes where the limit fits the screen,
 * otherwise by a target rate. `CheckFramePacing`, called once per frame, measures whether the wait
 * holds and gives it up if not.
 */
#include "options/options_store.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/frame_pacing.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/json_record.h"
#include "engine/preferences/preferences.h"
#include "options/graphics_levels.h"

namespace options {

namespace {

constexpr const char* Key = "tornvale_options";
constexpr const char* UnreadableKey = "tornvale_options_unreadable";
// Only its presence counts: it marks that the phone's scale default has been dealt with.
constexpr const char* ScaleKey = "tornvale_scale65_default";

int NearestRate(double rate) {
  const int nearest = static_cast<int>(engine::RoundToEven(rate));
  // 59.94 gives 60, and so does anything outside 30 to 240, such as 0.
  return nearest < 30 || nearest > 240 ? 60 : nearest;
}

}  // namespace

OptionsStore::OptionsStore(engine::Preferences& stored, engine::FramePacing& pacing,
                           const engine::PhoneLayer& phone)
    : stored_(stored), pacing_(pacing), phone_(phone) {}

bool OptionsStore::IsPhone() const {
  return phone_.Identity().OnPhone;
}
int OptionsStore::CurrentRefreshRate() const {
  return NearestRate(pacing_.Refresh().PerSecond());
}
int OptionsStore::MaxRefreshRate() const {
  return NearestRate(pacing_.HighestRate());
}

GameOptions OptionsStore::Read(bool& stored) {
  stored = stored_.Has(Key);
  GameOptions options;
  if (!stored) return options;
  const std::string text = stored_.Text(Key);
  try {
    const engine::Json json = engine::ParseJson(text);
    if (!json.is_object()) throw std::runtime_error("the stored text is no object");
    engine::FromJson(json, static_cast<OptionValues&>(options));
  } catch (const std::exception& error) {
    engine::AppendLogLine(std::string("options: ") + error.what());
    stored_.SetText(UnreadableKey, text);  // the next save replaces the first one
    // Makes `LoadOptions` treat the record as fresh; whatever was read so far is dropped.
    stored = false;
    return {};
  }
  return options;
}

const GameOptions& OptionsStore::LoadOptions() {
  if (loaded_) return current_;
  bool stored = false;
  GameOptions options = Read(stored);
  if (!stored) {
    options.ApplyPlatformDefaults(IsPhone());
    // Set now, so that the next load doesn't run the scale migration on a record that began with
    // the new defaults.
    if (IsPhone()) stored_.SetNumber(ScaleKey, 1);
    // Before `NormalizeValues`, which would take it for a record from before the levels.
    ApplyGraphicsLevel(options, 0, DetectedLevel, CurrentRefreshRate(), true);
  }
  // Tells a migration in this load from an earlier one. Only the load that migrates turns dynamic
  // resolution off, so a later choice stays.
  const bool migrated = options.GraphicsMigrated;
  options.NormalizeValues();
  if (options.GraphicsMigrated && !migrated) options.DynamicResolution = false;
  if (stored && IsPhone()) MigratePhoneDefaults(options);
  // Taken before the switches, and `launched_` after them: `SaveOptions` needs the difference.
  own_ = options;
  options.ApplySetOptionSwitches(SetOptions);
  launched_ = options;
  // Any other text leaves the override empty, and the stored option decides.
  if (Bloom == "0" || Bloom == "1") options.BloomOverride = Bloom == "1";
  current_ = std::move(options);
  loaded_ = true;
  engine::AppendLogLine((stored ? "options loaded: " : "options fresh: ") +
                        current_.DescribeOptions());
  return current_;
}

void OptionsStore::MigratePhoneDefaults(GameOptions& options) {
  bool changed = false;
  const int cap = OptionValues::PhoneFpsCap(options.FpsLimit);
  // A rate that came with a graphics level is left alone; otherwise 0 or 120 becomes 60.
  if (!options.GraphicsFps && cap != options.FpsLimit) {
    engine::AppendLogLine(fmt::format(
        "options: FPS Limit {} -> {} (a phone draws at most {})",
        options.FpsLimit == 0 ? "Max" : std::to_string(options.FpsLimit), cap, PhoneFpsMost));
    options.FpsLimit = cap;
    changed = true;
  }
  constexpr int OldDefault = 1;
  // Index 1 with 80 per cent is the old default and moves to 65; index 1 with 85 per cent is a
  // choice and stays.
  if (!stored_.Has(ScaleKey)) {
    // What the player has chosen between the old steps stays.
    if (options.RenderScaleIndex == OldDefault &&
        options.EffectiveRenderPercent() == RenderScales[OldDefault]) {
      engine::AppendLogLine(fmt::format("options: Render Scale {} % -> {} % (the phone's default)",
                                        RenderScales[OldDefault], RenderScales[0]));
      options.RenderScaleIndex = 0;
      // A per cent other than 0 outranks the index, so it has to change as well.
      if (options.RenderPercent != 0) options.RenderPercent = RenderScales[0];
      changed = true;
    }
    // Set even if nothing changed, so that a player who picks 80 later keeps it.
    stored_.SetNumber(ScaleKey, 1);
  }
  // Written directly, because `SaveOptions` returns at once while `loaded_` is still false.
  if (changed) stored_.SetText(Key, engine::RecordText<OptionValues>(options));
  stored_.Save();
}

void OptionsStore::SetCurrentOptions(const GameOptions& options, bool save) {
  current_ = options;
  // Only the row lengths are repaired; the other values are taken as given.
  current_.EnsureVideoArrays();
  // From here on `LoadOptions` returns these values and doesn't read the record.
  loaded_ = true;
  if (save) SaveOptions();
}

void OptionsStore::SaveOptions() {
  if (!loaded_) return;
  engine::Json json = engine::ToJson<OptionValues>(current_);
  const engine::Json own = engine::ToJson(own_), launched = engine::ToJson(launched_);
  // A field that still has its launch value gets the player's own back. With 30 stored and
  // `Bgm=70` at launch, an untouched 70 is saved as 30, while a change to 40 is saved as 40.
  for (const auto& [name, value] : launched.items())
    if (json[name] == value) json[name] = own[name];
  stored_.SetText(Key, engine::JsonText(json));
  stored_.Save();
  engine::AppendLogLine("options saved: " + current_.DescribeOptions());
}

// Gives the refreshes to wait per frame, 0 for no wait. At 120 Hz a limit of 60 gives 2 and 30
// gives 4. At 144 Hz a limit of 60 doesn't divide the rate and gives 0, as does 30 at 240 Hz,
// which would need 8.
int OptionsStore::SyncCountFor(int limit) const {
  constexpr int Most = 4;
  const int rate = CurrentRefreshRate();
  if (syncFailed_) return 0;
  // Also keeps a limit of 0 away from the division below.
  if (limit == 0 || limit >= rate) return 1;
  return rate % limit == 0 && rate / limit <= Most ? rate / limit : 0;
}

void OptionsStore::SetResting(bool rests) {
  // Applying restarts the measurement, so it happens only on a change.
  if (std::exchange(rests_, rests) != rests) ApplyFrameRate();
}

void OptionsStore::ApplyFrameRate() {
  constexpr int Resting = 30;
  const GameOptions& options = Current();
  int limit = IsPhone() && !options.GraphicsFps ? OptionValues::PhoneFpsCap(options.FpsLimit)
                                                : options.FpsLimit;
  // Resting lowers the limit but doesn't raise it: 60 and no limit become 30.
  if (rests_) limit = limit == 0 ? Resting : std::min(limit, Resting);
  const int rate = CurrentRefreshRate();
  const int count = SyncCountFor(limit);
  int target = engine::FramePacing::PlatformDecides;
  // Without a wait the target rate has to hold the limit: 60 at 144 Hz gives a target of 60.
  if (count == 0 && limit != 0)
    target = std::min(limit, rate);
  else if (count == 0 && !syncFailed_)
    target = rate;
  pacing_.SetSyncCount(count);
  pacing_.SetTargetRate(target);
  // New settings need a new measurement; without a wait there is nothing to measure.
  window_ = {};
  pacingDone_ = count == 0;
}

void OptionsStore::CheckFramePacing(double now) {
  constexpr double WindowSeconds = 3;
  constexpr double FastShare = 0.25;  // of the frames, at which the wait doesn't hold
  if (pacingDone_) return;
  // The first call only sets the start, as there is no earlier frame to measure from.
  if (window_.Since < 0) {
    window_ = {.Since = now, .Last = now};
    return;
  }
  const int rate = CurrentRefreshRate();
  const int count = pacing_.SyncCount();
  ++window_.Frames;
  // A frame is fast if it took less than two thirds of the wait. At 60 Hz with a count of 1 that
  // is under 11.1 ms instead of 16.7.
  window_.Fast += (now - window_.Last) * rate * 1.5 < count;
  window_.Last = now;
  const double seconds = now - window_.Since;
  if (seconds < WindowSeconds) return;
  pacingDone_ = true;
  // Of 180 frames, 44 fast ones still pass and 45 don't.
  const bool holds = window_.Frames == 0 || window_.Fast < FastShare * window_.Frames;
  std::string line = fmt::format("Frame pacing: vsync {} at {} Hz, {} fps", count, rate,
                                 engine::FormatNumber(window_.Frames / seconds, "0"));
  const int limit = Current().FpsLimit;
  if (!holds)
    line += fmt::format(", the wait does not hold: frame rate {}",
                        limit == 0 ? rate : std::min(limit, rate));
  engine::AppendLogLine(std::move(line));
  if (holds) return;
  // Must be set before the call: it makes `SyncCountFor` return 0, which drops the wait and also
  // ends the measuring.
  syncFailed_ = true;
  ApplyFrameRate();
}

}  // namespace options
