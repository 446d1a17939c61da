#pragma once

#include <future>
#include <memory>
#include <string>
#include <string_view>

#include "engine/platform/files.h"
#include "engine/platform/thread_pool.h"

namespace engine {
class Clocks;
class Sound;
class SoundClip;
class SoundSource;
}  // namespace engine
namespace gamedata {
class GameDataContext;
}

namespace render {

// Plays the background music, one track at a time and over and over; the one before fades away. A
// track is unpacked while it plays, from a copy of its own in `storage`. Owned by the app; main
// thread only.
class MusicPlayer {
 public:
  static constexpr bool RunsInBackground = false;

  MusicPlayer(const gamedata::GameDataContext& data, engine::Sound& sound,
              const engine::Clocks& time, engine::Path storage);
  ~MusicPlayer();

  float Volume = 0.6f;  // of the track; heard in the next frame
  bool LogsMusic = false;

  // By its name in the game's archives, without ".ogg". A name that was asked for last changes
  // nothing; one that the game lacks only lets the old track play on.
  void PlayMusic(std::string_view name);
  const std::string& Name() const { return name_; }  // asked for last

  void Tick(double now);

 private:
  using Clip = std::shared_ptr<const engine::SoundClip>;
  void TakeLoaded();
  void Fade(double now);

  const gamedata::GameDataContext& data_;
  const engine::Clocks& time_;
  engine::Path storage_;
  std::unique_ptr<engine::SoundSource> current_, previous_;
  std::string name_;
  std::string loadingName_;
  std::future<Clip> loading_;
  int fadeStep_ = -1;  // -1: nothing fades
  float fadeFrom_ = 0;
  double nextFadeStep_ = 0;
  engine::ThreadPool loader_;  // last, so that it ends first
};

}  // namespace render
