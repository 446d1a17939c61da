#pragma once

#include <cstddef>
#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/handle.h"
#include "engine/platform/files.h"
#include "engine/sound/sound_clip.h"

namespace engine {

class PlayingSound;
class SoundFeed;
class SoundMixer;
class SoundStream;

// Plays one sound at a time, always flat: distance and side are the caller's arithmetic. Owned by
// whoever made it, and silent once gone; may outlive the `Sound`. Main thread only.
class SoundSource : public Mortal {
 public:
  ~SoundSource();

  void Play(std::shared_ptr<const SoundClip> clip);  // from its start, in place of the old one
  void Play(std::shared_ptr<SoundFeed> feed);        // what comes in, until stopped
  void Stop();
  bool IsPlaying() const;

  float Volume() const { return volume_; }
  void SetVolume(float volume);  // 0 to 1
  // -1 to 1. Above 0 the right side stays and the left is multiplied by 1 - pan; below 0 mirrored.
  void SetPan(float pan);
  float Pan() const { return pan_; }
  void SetLoop(bool loop);
  bool Loop() const { return loop_; }
  void SetMute(bool mute);  // plays on unheard
  bool Mute() const { return mute_; }

  static std::size_t LiveCount();

 private:
  friend class Sound;
  explicit SoundSource(std::shared_ptr<SoundMixer> mixer);
  PlayingSound& Next();  // the last one, once it has ended, or a new one
  void Start();

  std::shared_ptr<SoundMixer> mixer_;
  std::shared_ptr<PlayingSound> playing_;
  std::shared_ptr<PlayingSound> fading_;  // the mixer still needs it for a moment
  float volume_ = 1, pan_ = 0;
  bool loop_ = false, mute_ = false;
};

struct SoundSettings {
  bool Device = true;
  bool Mixes = true;  // false: nobody will ever hear or read it, and sounds only take their time
  int Rate = 48000;
};

// The sound card and the mixer before it, which goes on while no frames run. Without a card, sounds
// still take their time and end; what would be heard can be read. The engine owns it. Main thread
// only.
class Sound {
 public:
  explicit Sound(const SoundSettings& settings = {});
  ~Sound();

  std::unique_ptr<SoundSource> MakeSource();
  // Reads the file on a worker. The future brings the clip, or throws why there is none.
  std::future<std::shared_ptr<const SoundClip>> Load(Path file);

  // What plays stands still, and goes on from there; live sounds, such as voices, may go on. If
  // they don't, the card is closed meanwhile: it would write silence. One that can't be opened
  // again is tried from time to time, and sounds end unheard.
  void SetPaused(bool paused, bool liveGoesOn = false);

  bool HasDevice() const { return device_ != 0; }
  const std::string& Problem() const { return problem_; }  // why there is none
  int Rate() const;
  // By the frame loop, with the real time since the last call: does the card's work where there is
  // none.
  void Advance(double seconds);
  // Without a card: what was heard since the last call, at most the last `KeptSeconds`; left and
  // right.
  static constexpr double KeptSeconds = 5;
  std::vector<float> TakeHeard();

  const std::shared_ptr<SoundMixer>& Mixer() const { return mixer_; }

 private:
  struct Loader;
  void Open();  // the card, or whatever is done without one
  void Close();
  std::shared_ptr<SoundMixer> mixer_;
  std::unique_ptr<Loader> loader_;
  const bool wantsDevice_;
  std::uint32_t device_ = 0;  // 0: none is open
  std::string problem_;
  std::unique_ptr<SoundFeed> heard_;  // only without a card
  double owed_ = 0;                   // part of a frame
  bool hadDevice_ = false;            // before it was closed
  double without_ = 0;                // seconds since it was last tried
  bool paused_ = false;               // the card
};

}  // namespace engine
