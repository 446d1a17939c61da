#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "render/sound/ambient_table.h"

namespace engine {
class Random;
class Sound;
class SoundClip;
class SoundSource;
}  // namespace engine

namespace render {

class SoundPlayer;

// Wind, water and birds around the player: what an area sounds like. Game seconds. Owned by the
// app; main thread only.
class AmbientPlayer {
 public:
  AmbientPlayer(SoundPlayer& sounds, engine::Sound& sound, engine::Random& dice);
  ~AmbientPlayer();

  AmbientTable Table;

  // Empty: nowhere. The same area again changes nothing, be it night by now; unless the clock has
  // only just been set.
  void PlayAmbientFor(std::string_view area, bool night, double now);
  void ClockWasSet() { mayBeWrong_ = true; }
  void SetAmbientVolume(float volume, bool off);  // on again, the next call is heard
  void Tick(double now);

 private:
  using Source = std::unique_ptr<engine::SoundSource>;
  struct Timed {
    AmbientEntry Entry;
    Source Channel;
    std::shared_ptr<const engine::SoundClip> Clip;
    int Countdown;  // seconds
  };
  void Silence();
  void TakeComing();
  void Begin(const AmbientEntry& entry);

  SoundPlayer& sounds_;
  engine::Sound& sound_;
  engine::Random& dice_;
  std::optional<std::vector<AmbientEntry>> coming_;  // whose clips are being read
  std::vector<Source> beds_;
  std::vector<Timed> timed_;
  std::optional<std::string> area_;  // none: chosen anew by the next call
  bool night_ = false, mayBeWrong_ = false;
  float volume_ = 1;
  bool off_ = false;
  double nextTick_ = 0;
};

}  // namespace render
