/*
 * Decodes one member's buffered packets into a feed that somebody else plays. `Play` has to be
 * called often, as it tops the feed up to about one frame at a time.
 */
#include "voice/sound/heard_voice.h"

#include <cmath>

#include "engine/sound/sound_feed.h"

namespace voice {
namespace {

constexpr float QuietLoudness = 0.003f;
constexpr double LongestWait = 0.2;  // seconds of sound in the feed, should nobody play it

}  // namespace

float LoudnessOf(std::span<const float> frame) {
  float sum = 0;
  for (const float sample : frame) sum += sample * sample;
  return frame.empty() ? 0 : std::sqrt(sum / static_cast<float>(frame.size()));
}

HeardVoice::HeardVoice()
    : feed_(std::make_shared<engine::SoundFeed>(1, VoiceRate, LongestWait)), frame_(FrameSamples) {}

void HeardVoice::Play(double now) {
  while (IsAwake()) {
    const std::size_t waiting = feed_->Waiting();
    if (waiting >= FrameSamples) return;
    // The new piece is heard only after what still waits in the feed.
    const double heard = now + static_cast<double>(waiting) / VoiceRate;
    const VoiceBuffer::Piece piece = buffer_.Next(heard, quiet_);
    if (piece.What == VoiceBuffer::Piece::Kind::Nothing) return;
    if (piece.What == VoiceBuffer::Piece::Kind::Sound)
      decoder_.Decode(piece.Sound, frame_);
    else
      decoder_.Mend(piece.Sound, frame_);
    const float loudness = LoudnessOf(frame_);
    // Tells the buffer where a shift in time goes unnoticed. A loudness of 0.005 is neither quiet
    // nor speech.
    quiet_ = loudness < QuietLoudness;
    if (loudness > SpeechLoudness) loudAt_ = now;
    feed_->Push(frame_);
  }
}

bool HeardVoice::Speaks(double now) const {
  return loudAt_ >= 0 && now - loudAt_ < SpeechSeconds;
}

}  // namespace voice
