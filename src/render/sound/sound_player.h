#pragma once

#include <functional>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/platform/thread_pool.h"
#include "render/sound/effect_sound_table.h"

namespace engine {
class Random;
class Sound;
class SoundClip;
class SoundSource;
}  // namespace engine
namespace gamedata {
class GameDataContext;
}
namespace world {
struct ViewState;
}

namespace render {

// Plays every short sound of the game: flat ones, and those at a place, whose loudness and side it
// works out itself. At most 32 at once; a louder one takes the place of the quietest. Owned by the
// app; main thread only.
class SoundPlayer {
 public:
  static constexpr bool RunsInBackground = false;

  using Place = std::optional<engine::Vec3>;  // none: flat
  struct Listener {
    engine::Vec3 Position, Right;
  };

  SoundPlayer(const gamedata::GameDataContext& data, engine::Sound& sound, engine::Random& dice);
  ~SoundPlayer();

  const world::ViewState* View = nullptr;  // behind another app nothing is heard
  float Volume = 1;
  bool LogsSounds = false;
  std::function<void(std::string_view file)> OnPlay;      // for whoever watches what is played
  std::function<std::optional<Listener>()> FindListener;  // none while there is no camera

  void PlaySound(std::string_view file, int volume, Place at = {}, std::string_view key = {});
  void PlaySoundFile(std::string_view file) { PlaySound(file, 100); }
  void PlaySoundAt(std::string_view file, engine::Vec3 at);
  void PlayAlarm(std::string_view file);  // is heard from a dark screen, too

  // By the table. True when it has such a sound in earshot, also when that skips this turn; the
  // caller then needs to try no other keys.
  bool FindEffectSoundRow(const SoundKeys& keys, Place at = {});
  void PlayUiSound(std::string_view event);
  bool TryPlayUiSound(std::string_view event);  // whether it was heard
  void PlayItemSound(std::string_view event, std::string_view kind);
  struct Voice {
    std::string_view Category, Event;
    bool OfPlayer = false;
    bool Critical = false;
    std::string_view SkillSound;
  };
  void PlayVoice(const Voice& voice, engine::Vec3 at);
  std::string ResolveSoundCategory(std::string_view soundSet, std::string_view codeName);

  // From below "prim/snd/"; null when it is missing or damaged, which is logged once.
  std::shared_ptr<const engine::SoundClip> LoadClip(std::string_view file);
  // False while it is being read aside: `LoadClip` would wait for it. Long ones cost a whole frame.
  bool IsClipReady(std::string_view file);
  EffectSoundTable* LoadEffectSoundTable();  // null: the game has none

  void Tick();  // playing sounds follow `Volume`

 private:
  void Play(std::string_view file, int volume, Place at, std::string_view key);

  struct Channel {
    std::unique_ptr<engine::SoundSource> Source;
    int Distance = 0, Total = 0;
    float Fraction = 0;
  };
  using Clip = std::shared_ptr<const engine::SoundClip>;
  struct KnownClip {
    std::future<Clip> Reading;
    SoundPlayer::Clip Clip;
  };
  Channel* AcquireChannel(int total);
  void Forget();

  const gamedata::GameDataContext& data_;
  engine::Sound& sound_;
  engine::Random& dice_;
  std::uint32_t generation_ = 0;
  std::map<std::string, KnownClip, std::less<>> clips_;
  std::vector<Channel> channels_;
  std::unique_ptr<EffectSoundTable> table_;
  bool tableRead_ = false;
  float appliedVolume_ = 1;
  engine::ThreadPool reader_{"Sounds", 1};
};

}  // namespace render
