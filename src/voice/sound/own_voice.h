#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "voice/sound/voice_coder.h"

namespace voice {

// What the own microphone hears, cut into packets. One thread.
class OwnVoice {
 public:
  explicit OwnVoice(const CodingOptions& options) : encoder_(options) {}

  // `time`: where the packet stands in this voice, in samples.
  using Send = std::function<void(std::uint32_t time, engine::ByteView sound)>;
  void Say(std::span<const float> heard, double now, const Send& send);
  void Pause() { begins_ = true; }  // the microphone has closed
  bool Speaks(double now) const;

 private:
  VoiceEncoder encoder_;
  std::vector<float> waiting_;
  std::int64_t frame_ = 0;
  bool begins_ = true;
  double loudAt_ = -1;
};

}  // namespace voice
