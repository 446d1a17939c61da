#pragma once

#include <memory>
#include <vector>

#include "voice/sound/voice_buffer.h"
#include "voice/sound/voice_coder.h"

namespace engine {
class SoundFeed;
}

namespace voice {

// One other member's voice, from his packets to the loudspeaker's feed. One thread; another one
// plays the feed, and so says how fast time passes.
class HeardVoice {
 public:
  HeardVoice();

  void Put(const VoicePacket& packet, double now) { buffer_.Put(packet, now); }
  void Play(double now);  // fills the feed as far as it is needed soon
  bool IsAwake() const { return buffer_.HoldsAny(); }
  bool Speaks(double now) const;

  const std::shared_ptr<engine::SoundFeed>& Feed() const { return feed_; }
  const VoiceBuffer& Buffer() const { return buffer_; }

 private:
  VoiceBuffer buffer_;
  VoiceDecoder decoder_;
  std::shared_ptr<engine::SoundFeed> feed_;
  std::vector<float> frame_;
  bool quiet_ = true;
  double loudAt_ = -1;
};

// Whether that is speech, which is what "speaks" means everywhere.
constexpr float SpeechLoudness = 0.01f;
constexpr double SpeechSeconds = 0.4;  // between words he still speaks
float LoudnessOf(std::span<const float> frame);

}  // namespace voice
