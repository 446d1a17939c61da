#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/sound_feed.h"
#include "engine/sound/voice_cleaner.h"

namespace engine {

class Sound;
class SoundMixer;

// A microphone: one channel at the rate of the `Sound`. Hears while no frames run. Made and ended
// on the main thread.
class CaptureSource {
 public:
  static std::vector<std::string> Devices();

  // Throws when the device can't be opened. Hears nothing before `Start`.
  CaptureSource(Sound& sound, const std::string& device, const VoiceCleaning& cleaning = {});
  ~CaptureSource();
  CaptureSource(const CaptureSource&) = delete;
  CaptureSource& operator=(const CaptureSource&) = delete;

  void Start();
  void Stop();
  bool IsGone() const;  // unplugged
  int Rate() const { return heard_.Rate(); }
  // What was heard since the last call, at most half a second. Any thread.
  std::vector<float> Take();

 private:
  void Hear(std::span<const float> samples);

  std::shared_ptr<SoundMixer> mixer_;
  SoundFeed heard_;
  std::shared_ptr<SoundFeed> played_;  // what the mixer plays meanwhile
  VoiceCleaner cleaner_;
  std::vector<float> frame_, playedFrame_;
  std::size_t filled_ = 0;
  std::uint32_t device_ = 0;
};

}  // namespace engine
