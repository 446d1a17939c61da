#pragma once

#include <string>

#include "options/game_options.h"

namespace engine {
class FramePacing;
class PhoneLayer;
class Preferences;
}  // namespace engine

namespace options {

// Keeps the current options: loads them once, stores them, and paces the frames by them. Owned by
// the app; main thread only.
class OptionsStore {
 public:
  static constexpr bool RunsInBackground = false;

  OptionsStore(engine::Preferences& stored, engine::FramePacing& pacing,
               const engine::PhoneLayer& phone);

  // Of the launch; they count when the options are loaded.
  std::string SetOptions, Bloom;
  int DetectedLevel = 0;  // graphics level that suits the device, 1 to 4; 0: unknown

  const GameOptions& LoadOptions();  // the first call reads them
  const GameOptions& Current() { return LoadOptions(); }
  void SetCurrentOptions(const GameOptions& options, bool save);
  void SaveOptions();

  void ApplyFrameRate();
  void SetResting(bool rests);  // at most 30 frames a second, whatever the player has chosen
  // Measures for a few seconds whether the display truly waits, and paces without it if not.
  void CheckFramePacing(double now);
  void Tick(double now) { CheckFramePacing(now); }

  int CurrentRefreshRate() const;
  int MaxRefreshRate() const;

 private:
  GameOptions Read(bool& stored);
  void MigratePhoneDefaults(GameOptions& options);
  bool IsPhone() const;
  int SyncCountFor(int limit) const;

  engine::Preferences& stored_;
  engine::FramePacing& pacing_;
  const engine::PhoneLayer& phone_;
  GameOptions current_;
  // As they were before `SetOptions`, and with them: what the player leaves so is never stored.
  OptionValues own_, launched_;
  bool loaded_ = false;

  struct Window {
    double Since = -1, Last = 0;
    int Frames = 0, Fast = 0;
  };
  Window window_;
  bool pacingDone_ = true;
  bool syncFailed_ = false;  // for the rest of the run
  bool rests_ = false;
};

}  // namespace options
