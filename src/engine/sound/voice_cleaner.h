#pragma once

#include <cstdint>
#include <span>
#include <vector>

struct SpeexEchoState_;
struct SpeexPreprocessState_;

namespace engine {

struct VoiceCleaning {
  bool Echo = false;   // takes out what the loudspeaker plays
  bool Noise = false;  // turns steady noise down
  bool Gain = false;   // brings quiet and loud speakers to one level
};

// Cleans one channel of speech, ten milliseconds at a time. One thread.
class VoiceCleaner {
 public:
  VoiceCleaner(int rate, const VoiceCleaning& cleaning);
  ~VoiceCleaner();
  VoiceCleaner(const VoiceCleaner&) = delete;
  VoiceCleaner& operator=(const VoiceCleaner&) = delete;

  std::size_t FrameSize() const { return frame_; }
  // Both hold `FrameSize` samples; `played` is what the loudspeaker played meanwhile.
  void Clean(std::span<float> heard, std::span<const float> played);

 private:
  std::size_t frame_;
  SpeexEchoState_* echo_ = nullptr;
  SpeexPreprocessState_* noise_ = nullptr;
  std::vector<std::int16_t> heard_, played_, cleaned_;
};

}  // namespace engine
