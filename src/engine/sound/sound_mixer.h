#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <span>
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
  bool Live = false;  // made while it is heard; from before it starts

  int Rate() const { return stream_->Rate(); }
  // Adds its next frames, left and right; `read` has room for as many.
  void AddTo(std::span<float> mixed, std::span<float> read);
  void Pass(double seconds);  // in its place, for one that is unheard

 private:
  std::unique_ptr<SoundStream> stream_;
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
  void EndListener(const std::shared_ptr<SoundFeed>& listener);  // unless another one has come
  // All but live sounds stand still, and go on from there.
  void SetOnlyLive(bool on) { onlyLive_ = on; }

 private:
  // Sounds of one rate are added up first: bringing them to that of the card is the costly part.
  struct Bus {
    int Rate;
    std::vector<float> Frames = {0, 0};  // from one before the next to be heard
    double At = 1;                       // in them, between two when the rates differ
    bool Plays = true;                   // else only the rest of its frames is heard
  };
  bool Moves(const PlayingSound& sound) const { return sound.Live || !onlyLive_; }
  Bus& BusOf(int rate);
  void MixBus(Bus& bus, float* stereo, std::size_t frames);
  void Limit(float* stereo, std::size_t frames);

  const int rate_;
  const bool mixes_;
  std::mutex mutex_;
  std::vector<std::shared_ptr<PlayingSound>> sounds_;
  std::vector<Bus> buses_;
  std::vector<float> read_;
  std::shared_ptr<SoundFeed> listener_;
  std::atomic<bool> onlyLive_ = false;
  float limit_ = 1;
};

}  // namespace engine
