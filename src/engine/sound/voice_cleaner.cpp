/*
 * Runs speech through Speex one frame at a time: to 16-bit samples, through the echo canceller if
 * wanted, through the preprocessor, and back to floats in place. `noise_` exists as soon as any
 * cleaning is on, so without it Clean leaves the samples alone. Both Speex states carry over from
 * frame to frame, so frames must come in order.
 */
#include "engine/sound/voice_cleaner.h"

#include <algorithm>
#include <cmath>
#include <speex/speex_echo.h>
#include <speex/speex_preprocess.h>

namespace engine {
namespace {

constexpr float EchoSeconds = 0.2f;  // how late an echo may come
constexpr float SpeechLevel = 12000;

// Fills all of `to`, with silence where `from` is too short. Clamping comes first, as 1.5 would
// not fit into 16 bits; it becomes 32767.
void ToWhole(std::span<const float> from, std::vector<std::int16_t>& to) {
  for (std::size_t i = 0; i < to.size(); ++i) {
    const float sample = i < from.size() ? from[i] : 0;
    to[i] = static_cast<std::int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767));
  }
}

}  // namespace

VoiceCleaner::VoiceCleaner(int rate, const VoiceCleaning& cleaning)
    : frame_(static_cast<std::size_t>(rate) / 100),
      heard_(frame_),
      played_(frame_),
      cleaned_(frame_) {
  const int frame = static_cast<int>(frame_);
  if (cleaning.Echo) {
    echo_ = speex_echo_state_init(frame, static_cast<int>(EchoSeconds * rate));
    speex_echo_ctl(echo_, SPEEX_ECHO_SET_SAMPLING_RATE, &rate);
  }
  if (!cleaning.Echo && !cleaning.Noise && !cleaning.Gain) return;
  noise_ = speex_preprocess_state_init(frame, rate);
  // Speex starts out with noise reduction on, so being off has to be said as well.
  int on = cleaning.Noise ? 1 : 0;
  speex_preprocess_ctl(noise_, SPEEX_PREPROCESS_SET_DENOISE, &on);
  on = cleaning.Gain ? 1 : 0;
  speex_preprocess_ctl(noise_, SPEEX_PREPROCESS_SET_AGC, &on);
  float level = SpeechLevel;
  speex_preprocess_ctl(noise_, SPEEX_PREPROCESS_SET_AGC_LEVEL, &level);
  if (echo_) speex_preprocess_ctl(noise_, SPEEX_PREPROCESS_SET_ECHO_STATE, echo_);
}

VoiceCleaner::~VoiceCleaner() {
  // The preprocessor refers to the echo state, so it goes first.
  if (noise_) speex_preprocess_state_destroy(noise_);
  if (echo_) speex_echo_state_destroy(echo_);
}

void VoiceCleaner::Clean(std::span<float> heard, std::span<const float> played) {
  if (!noise_) return;
  ToWhole(heard, heard_);
  if (echo_) {
    ToWhole(played, played_);
    // Speex gets no sizes here and relies on all three buffers being `frame_` long. The swap puts
    // the result where the preprocessor works on it in place.
    speex_echo_cancellation(echo_, heard_.data(), played_.data(), cleaned_.data());
    heard_.swap(cleaned_);
  }
  speex_preprocess_run(noise_, heard_.data());
  for (std::size_t i = 0; i < heard.size() && i < frame_; ++i)
    heard[i] = static_cast<float>(heard_[i]) / 32768;
}

}  // namespace engine
