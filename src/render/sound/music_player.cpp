/*
 * Two looping sources trade roles: one plays the current track, the other carries the old one
 * while it fades. PlayMusic finds the track, starts the fade and hands the reading to the loader's
 * thread; Tick moves the fade on and starts the new track once its future is ready. The loader's
 * task works on copies of the names and paths it needs, so it shares no member with the main
 * thread.
 */
#include "render/sound/music_player.h"

#include <algorithm>
#include <fmt/format.h>
#include <system_error>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "engine/sound/sound.h"
#include "gamedata/archives/file_slice.h"
#include "gamedata/store/game_data_context.h"
#include "render/sound/sound_levels.h"

namespace render {
namespace {

constexpr double FadePause = 0.25;  // seconds between two steps

// Names may hold folders.
engine::Path FileOf(const engine::Path& storage, std::string name) {
  // A flat name needs no folders below the storage: "a/b" becomes "music_a_b.ogg". The throw below
  // happens in the loader's task and comes out of the future in TakeLoaded, which logs it.
  std::ranges::replace(name, '/', '_');
  name = "music_" + name + ".ogg";
  if (!engine::IsSafeFileName(name)) throw std::runtime_error("not a name for a file");
  return storage / name;
}

}  // namespace

MusicPlayer::MusicPlayer(const gamedata::GameDataContext& data, engine::Sound& sound,
                         const engine::Clocks& time, engine::Path storage)
    : data_(data),
      time_(time),
      storage_(std::move(storage)),
      current_(sound.MakeSource()),
      previous_(sound.MakeSource()),
      loader_("music", 1) {
  for (engine::SoundSource* source : {current_.get(), previous_.get()}) {
    source->SetLoop(true);
    source->SetVolume(0);
  }
}
MusicPlayer::~MusicPlayer() = default;

void MusicPlayer::PlayMusic(std::string_view name) {
  if (name.empty() || name == name_) return;
  name_ = name;
  if (LogsMusic) engine::AppendLogLine(fmt::format("Music {}.ogg vol {:.2f} 2D", name_, Volume));
  const auto snapshot = data_.Snapshot();
  auto track = snapshot ? snapshot->TryOpenFile(name_ + ".ogg") : std::nullopt;
  if (!track) return;
  // While one fade still runs no second one starts; a track that already plays in `current_` then
  // stays there until the new clip replaces it.
  if (fadeStep_ < 0 && current_->IsPlaying()) {
    std::swap(current_, previous_);
    current_->Stop();
    fadeFrom_ = previous_->Volume();
    fadeStep_ = 0;
    nextFadeStep_ = time_.Time() + FadePause;
  }
  loadingName_ = name_;
  loading_ = loader_.Run([file = std::move(*track), name = name_, storage = storage_] {
    const engine::Path copy = FileOf(storage, name);
    std::error_code missing;
    if (std::filesystem::file_size(copy, missing) == file.Size && !missing)
      return engine::SoundClip::FromFile(name, engine::ReadFile(copy));
    const engine::Bytes track = file.ReadAll();
    // A copy that can't be written costs only a log line, since the track plays from the bytes in
    // memory.
    try {
      engine::MakeFolders(storage);
      engine::ReplaceFile(copy, track);
    } catch (const std::exception& error) {
      engine::PostWorkerLine(std::string("Music without a copy: ") + error.what());
    }
    return engine::SoundClip::FromFile(name, track);
  });
}

void MusicPlayer::Tick(double) {
  Fade(time_.Time());
  TakeLoaded();
  if (current_->IsPlaying()) current_->SetVolume(Volume);
}

void MusicPlayer::TakeLoaded() {
  if (!loading_.valid() || loading_.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
    return;
  try {
    const Clip clip = loading_.get();
    // Another one was asked for meanwhile, which the game lacks.
    if (loadingName_ != name_) return;
    engine::AppendLogLine(fmt::format("Music {} {:.0f} s", name_, clip->Seconds()));
    current_->SetVolume(Volume);
    current_->Play(clip);
  } catch (const std::exception& error) {
    engine::AppendLogLine(fmt::format("Music {}: {}", loadingName_, error.what()));
  }
}

void MusicPlayer::Fade(double now) {
  if (fadeStep_ < 0) return;
  // Steps keep to their schedule after a long frame: one second without a tick makes four steps at
  // once. A whole fade takes 10 steps of 0.25 s, so 2.5 s.
  while (now >= nextFadeStep_ && fadeStep_ < sound_levels::FadeSteps) {
    ++fadeStep_;
    nextFadeStep_ += FadePause;
  }
  previous_->SetVolume(sound_levels::FadeVolume(fadeFrom_, fadeStep_));
  if (fadeStep_ < sound_levels::FadeSteps) return;
  previous_->Stop();
  fadeStep_ = -1;
}

}  // namespace render
