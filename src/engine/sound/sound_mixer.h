#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/sound_stream.h"

namespace engine {

class SoundFeed;

// One sound being played. The main thread changes what is atomic, the mixer does the rest.
class PlayingSound {
 public:
  // From its start; once it has ended and the mixer has let go of it, again with another stream.
  void Begin(std::unique_ptr<SoundStream> stream);
  void BeginUnheard(double seconds);  // it only takes its time
  std::unique_ptr<SoundStream> TakeStream() { return std::move(stream_); }

  std::atomic<float> Volume = 1, Pan = 0;
  std::atomic<bool> Loop = false, Mute = false;
  std::atomic<bool> Stopping = false;  // fades within a block, so that nothing clicks
  std::atomic<bool> Ended = false;

  // Adds itself to `mixed`, left and right.
  void MixInto(float* mixed, std::size_t frames, int rate);
  void Pass(double seconds);  // in its place, for one that is unheard

 private:
  void Read(std::size_t frames);

  std::unique_ptr<SoundStream> stream_;
  std::vector<float> input_;  // frames read, from one before the next to be heard
  double at_ = 1;             // in `input_`, between frames when the rates differ
  std::size_t inputEnd_ = 0;  // where the sound ends in `input_`, once known
  bool streamEnded_ = false;
  double secondsLeft_ = 0;
  float left_ = -1, right_ = -1;  // as last heard; -1: not yet
};

// Adds up all sounds being played. Starting one is for any thread; one thread mixes.
class SoundMixer {
 public:
  explicit SoundMixer(int rate, bool mixes = true) : rate_(rate), mixes_(mixes) {}

  int Rate() const { return rate_; }
  void Start(std::shared_ptr<PlayingSound> sound);
  void Mix(float* stereo, std::size_t frames);
  bool Mixes() const { return mixes_; }
  void Pass(double seconds);  // in place of mixing
  // Whoever must know what is heard, to take it out of what a microphone hears.
  void SetListener(std::shared_ptr<SoundFeed> listener);

 private:
  void Limit(float* stereo, std::size_t frames);

  const int rate_;
  const bool mixes_;
  std::mutex mutex_;
  std::vector<std::shared_ptr<PlayingSound>> sounds_;
  std::shared_ptr<SoundFeed> listener_;
  float limit_ = 1;
};

}  // namespace engine
