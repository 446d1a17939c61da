/*
 * Feeds made-up microphone and loudspeaker signals through VoiceCleaner and compares the loudness
 * with and without each kind of cleaning. It then opens the capture devices that the machine
 * lists, which may be none.
 */
#include <cmath>
#include <gmock/gmock.h>
#include <random>

#include "engine/sound/capture_source.h"
#include "engine/sound/sound.h"
#include "engine/sound/voice_cleaner.h"

namespace engine {
namespace {

constexpr int Rate = 16000;
// 160 samples, which is 10 milliseconds. The cleaner takes its input in pieces of this size.
constexpr std::size_t Frame = Rate / 100;

// Cleans six seconds and gives the loudness of the last one.
template <class Heard, class Played>
double LoudnessAfter(const VoiceCleaning& cleaning, Heard heard, Played played) {
  VoiceCleaner cleaner(Rate, cleaning);
  EXPECT_EQ(cleaner.FrameSize(), Frame);
  double sum = 0;
  for (std::size_t at = 0; at < 6 * Rate; at += Frame) {
    std::vector<float> frame(Frame), other(Frame);
    for (std::size_t i = 0; i < Frame; ++i) {
      frame[i] = heard(at + i);
      other[i] = played(at + i);
    }
    // Clean writes its result back into frame, which is what gets measured below.
    cleaner.Clean(frame, other);
    // The cleaner needs time to adapt to its input, so the first five seconds are run but not
    // counted.
    if (at >= 5 * Rate)
      for (const float sample : frame) sum += sample * sample;
  }
  return std::sqrt(sum / Rate);
}

TEST(VoiceCleaner, EachSwitchDoesItsWork) {
  // The fixed seed gives the same noise in each run, so the limits below don't depend on luck.
  std::mt19937 random(7);
  std::uniform_real_distribution<float> spread(-1, 1);
  std::vector<float> noise(6 * Rate);
  for (float& sample : noise) sample = spread(random);
  const auto silence = [](std::size_t) { return 0.0f; };
  // The loudspeaker's sound comes back 30 ms later at a third.
  const auto speaker = [&](std::size_t i) { return noise[i] * 0.5f; };
  // 480 samples are 30 milliseconds at this rate. The test for i < 480 also keeps the unsigned
  // difference from wrapping around.
  const auto echo = [&](std::size_t i) { return i < 480 ? 0 : noise[i - 480] * 0.17f; };
  const auto hiss = [&](std::size_t i) { return noise[i] * 0.02f; };
  const auto quietVoice = [](std::size_t i) {
    const double t = static_cast<double>(i) / Rate;
    // Cutting off the negative half of a 3 Hz wave leaves bursts with pauses between them, more
    // like speech than a steady tone.
    const double syllable = std::max(0.0, std::sin(2 * M_PI * 3 * t));
    return static_cast<float>(0.02 * syllable *
                              (std::sin(2 * M_PI * 180 * t) + std::sin(2 * M_PI * 540 * t)));
  };
  const VoiceCleaning off;
  // Each switch is turned on alone and measured against the same signal passed through with all of
  // them off, so the limits are ratios: a fifth, a half and three times the loudness.
  EXPECT_LT(LoudnessAfter({.Echo = true}, echo, speaker), LoudnessAfter(off, echo, speaker) / 5);
  EXPECT_LT(LoudnessAfter({.Noise = true}, hiss, silence), LoudnessAfter(off, hiss, silence) / 2);
  EXPECT_GT(LoudnessAfter({.Gain = true}, quietVoice, silence),
            LoudnessAfter(off, quietVoice, silence) * 3);
}

TEST(CaptureSource, OpensTheListedDevices) {
  Sound sound({.Device = false});
  // Without a microphone the list is empty and the loop does nothing, so the test also passes on
  // such machines.
  for (const std::string& device : CaptureSource::Devices()) {
    CaptureSource source(sound, device, {.Echo = true, .Noise = true, .Gain = true});
    source.Start();
    source.Take();
  }
  EXPECT_THROW(CaptureSource(sound, "no such device"), std::runtime_error);
}

}  // namespace
}  // namespace engine
