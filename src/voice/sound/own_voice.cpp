/*
 * Cuts the microphone's samples into whole frames, encodes them and sends each with its place in
 * time; a remainder waits for the next call.
 */
#include "voice/sound/own_voice.h"

#include <algorithm>
#include <utility>

#include "voice/sound/heard_voice.h"

namespace voice {
namespace {

constexpr std::size_t MostWaiting = 6 * FrameSamples;  // what is older nobody wants to hear late

}  // namespace

void OwnVoice::Say(std::span<const float> heard, double now, const Send& send) {
  if (heard.empty()) return;
  if (begins_) waiting_.clear();
  waiting_.insert(waiting_.end(), heard.begin(), heard.end());
  std::size_t at = 0;
  if (waiting_.size() > MostWaiting) {
    // Of seven and a half waiting frames only the newest one is kept, and its number is taken from
    // the clock again.
    at = waiting_.size() - FrameSamples;
    begins_ = true;
  }
  // Time has passed while nothing was heard. Else the microphone's own clock counts.
  if (std::exchange(begins_, false))
    frame_ = std::max(frame_, static_cast<std::int64_t>(now / FrameSeconds));
  for (; at + FrameSamples <= waiting_.size(); at += FrameSamples) {
    const auto frame = std::span(waiting_).subspan(at, FrameSamples);
    if (LoudnessOf(frame) > SpeechLoudness) loudAt_ = now;
    const engine::Bytes packet = encoder_.Encode(frame);
    if (!packet.empty()) send(static_cast<std::uint32_t>(frame_ * FrameSamples), packet);
    // Counts unsent frames too, so the receiver sees how long a pause was.
    ++frame_;
  }
  waiting_.erase(waiting_.begin(), waiting_.begin() + static_cast<std::ptrdiff_t>(at));
}

bool OwnVoice::Speaks(double now) const {
  return loudAt_ >= 0 && now - loudAt_ < SpeechSeconds;
}

}  // namespace voice
