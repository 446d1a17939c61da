/*
 * Plays computed tones through a Sound without a device and measures the samples it would have
 * sent to the card. Advance moves the sound's time on and mixes that stretch; TakeHeard hands over
 * the mixed samples and empties the store. That makes loudness, pitch, looping, pausing and
 * limiting exact to check without a clock. The last tests use SDL's device handling instead,
 * partly with its dummy driver.
 */
#include "engine/sound/sound.h"

#include <cmath>
#include <gmock/gmock.h>
#include <sndfile.h>

#include "engine/sound/sound_feed.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

constexpr int Rate = 48000;

std::vector<float> Tone(double hertz, int rate, double seconds, float volume = 0.5f) {
  std::vector<float> samples(static_cast<std::size_t>(rate * seconds));
  for (std::size_t i = 0; i < samples.size(); ++i)
    samples[i] = volume * static_cast<float>(std::sin(2 * M_PI * hertz * i / rate));
  return samples;
}

class SoundTest : public testing::Test {
 protected:
  struct Sides {
    float Left = 0, Right = 0;
  };
  // The loudest samples of the next stretch, after changed volumes have been reached.
  Sides Listen(double seconds = 0.1) {
    // Volume changes glide to their new value, so 20 milliseconds are played and thrown away
    // before measuring.
    sound_.Advance(0.02);
    sound_.TakeHeard();
    sound_.Advance(seconds);
    Sides sides;
    const std::vector<float> heard = sound_.TakeHeard();
    // Samples alternate between left and right, so each step of 2 is one moment in time.
    for (std::size_t i = 0; i < heard.size(); i += 2) {
      sides.Left = std::max(sides.Left, std::abs(heard[i]));
      sides.Right = std::max(sides.Right, std::abs(heard[i + 1]));
    }
    return sides;
  }

  Sound sound_{{.Device = false, .Rate = Rate}};
};

TEST_F(SoundTest, VolumeAndPanFollowTheirLaw) {
  const auto source = sound_.MakeSource();
  source->SetLoop(true);
  source->Play(SoundClip::FromSamples("tone", 1, Rate, Tone(480, Rate, 1, 0.8f)));
  struct Case {
    float Volume, Pan;
    bool Mute;
    float Left, Right;
  };
  // Pan lowers the far side and leaves the near one at full volume: at 0.25 the left gets 0.8 *
  // 0.75 = 0.6 and the right keeps 0.8. Volume 7 is clamped to 1 and pan -9 to -1, while a NaN
  // volume is silent.
  for (const Case& c : {Case{1, 0, false, 0.8f, 0.8f}, Case{0.5f, 0, false, 0.4f, 0.4f},
                        Case{1, 0.25f, false, 0.6f, 0.8f}, Case{1, 1, false, 0, 0.8f},
                        Case{1, -0.75f, false, 0.8f, 0.2f}, Case{1, 0, true, 0, 0},
                        Case{NAN, 0, false, 0, 0}, Case{7, -9, false, 0.8f, 0}}) {
    source->SetVolume(c.Volume);
    source->SetPan(c.Pan);
    source->SetMute(c.Mute);
    const Sides heard = Listen();
    EXPECT_NEAR(heard.Left, c.Left, 0.002) << c.Volume << " " << c.Pan;
    EXPECT_NEAR(heard.Right, c.Right, 0.002) << c.Volume << " " << c.Pan;
  }
}

TEST_F(SoundTest, LoopsAndStopsWithoutAClick) {
  // The second and third rate have to be converted to 48000, which must not leave a step where the
  // loop starts over.
  for (const int rate : {48000, 44100, 22050}) {
    const auto source = sound_.MakeSource();
    source->SetLoop(true);
    source->Play(SoundClip::FromSamples("tone", 1, rate, Tone(300, rate, 0.1)));  // whole waves
    // Five and a half rounds of the 0.1 second clip, so the seam is crossed several times.
    sound_.Advance(0.55);
    source->SetVolume(0.3f);
    sound_.Advance(0.1);
    source->Stop();
    // The source counts as stopped at once, although its sound still has to fade out over the
    // following samples.
    EXPECT_FALSE(source->IsPlaying());
    sound_.Advance(0.1);
    const std::vector<float> heard = sound_.TakeHeard();
    // The steepest step of the sine between two neighbouring samples: 0.5 * 2 * pi * 300 / 48000,
    // about 0.02. A click would be a far larger jump; the 15 percent allowed on top leave room for
    // rate conversion and volume glides.
    const float steepest = 0.5f * 2 * static_cast<float>(M_PI) * 300 / Rate;
    // Compares each sample with the one before it on the same side, hence the distance of 2.
    for (std::size_t i = 2; i < heard.size(); ++i)
      ASSERT_LT(std::abs(heard[i] - heard[i - 2]), steepest * 1.15f) << rate << " at " << i / 2;
    EXPECT_EQ(heard.back(), 0);
  }
}

TEST_F(SoundTest, GoesOnFromWhereItWasPaused) {
  const auto source = sound_.MakeSource();
  source->Play(SoundClip::FromSamples("tone", 1, Rate, Tone(300, Rate, 0.2)));
  sound_.Advance(0.1);
  sound_.TakeHeard();
  sound_.SetPaused(true);
  // A second is longer than the whole clip. Had time gone on during the pause, the clip would be
  // over; instead it stands at 0.1 + 0.05 of its 0.2 seconds at the end.
  sound_.Advance(1);
  EXPECT_TRUE(sound_.TakeHeard().empty());
  sound_.SetPaused(false);
  sound_.Advance(0.05);
  EXPECT_TRUE(source->IsPlaying());
}

TEST_F(SoundTest, KeepsThePitchOfOtherRates) {
  const auto source = sound_.MakeSource();
  source->Play(SoundClip::FromSamples("tone", 1, 22050, Tone(1000, 22050, 1)));
  sound_.Advance(0.5);
  const std::vector<float> heard = sound_.TakeHeard();
  int waves = 0;
  // Counts the upward zero crossings on the left side. Played without conversion, all 1000 waves
  // of the clip would pass within 0.46 seconds, instead of 500 in half a second.
  for (std::size_t i = 2; i < heard.size(); i += 2) waves += heard[i - 2] < 0 && heard[i] >= 0;
  EXPECT_NEAR(waves, 500, 1);
  // 0.99 seconds of the one-second clip have now been played, and the next step takes it past its
  // end.
  sound_.Advance(0.49);
  EXPECT_TRUE(source->IsPlaying());
  sound_.Advance(0.02);
  EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, MixesFortySourcesAndTurnsDownWhatIsTooLoud) {
  std::vector<std::unique_ptr<SoundSource>> sources;
  for (int i = 0; i < 40; ++i) {
    sources.push_back(sound_.MakeSource());
    sources.back()->SetLoop(true);
    sources.back()->SetVolume(0.02f);
    // The sources begin at the same moment with the same tone, so their peaks coincide and add up:
    // 40 * 0.02 = 0.8.
    sources.back()->Play(SoundClip::FromSamples("tone", 1, Rate, Tone(480, Rate, 0.1, 1)));
  }
  EXPECT_NEAR(Listen().Left, 0.8, 0.002);
  for (const auto& source : sources) source->SetVolume(1);
  // The plain sum would now be 40, and the mixer has to bring it down to the full scale of 1.
  EXPECT_NEAR(Listen().Left, 1, 0.01);
  sources.clear();
  EXPECT_EQ(Listen().Left, 0);
}

TEST_F(SoundTest, PlaysWhatIsFedLive) {
  const auto source = sound_.MakeSource();
  // A feed has no length of its own. The source plays what was pushed, gives silence when nothing
  // is waiting, and goes on playing all the same.
  const auto feed = std::make_shared<SoundFeed>(1, Rate);
  source->Play(feed);
  EXPECT_EQ(Listen().Left, 0);
  // 0.12 seconds are exactly what Listen uses up: 0.02 thrown away and 0.1 measured. The next
  // Listen therefore finds the feed empty.
  feed->Push(Tone(480, Rate, 0.12, 0.5f));
  EXPECT_NEAR(Listen().Right, 0.5, 0.001);
  EXPECT_EQ(Listen(0.2).Left, 0) << "the sender is late";
  EXPECT_TRUE(source->IsPlaying());
  feed->Push(Tone(480, Rate, 3, 0.5f));
  // Of the 3 seconds pushed, half a second is kept, so a sender that is too fast can't make the
  // delay or the memory grow without limit.
  EXPECT_EQ(feed->Waiting(), Rate / 2u);
}

// Adds a folder of its own and a writer for real sound files, so that decoding is tested on what
// libsndfile produces.
class SoundFileTest : public SoundTest {
 protected:
  // Writes one channel at 44100, so a frame is a single sample and the length of the vector is the
  // number of frames.
  void Write(const Path& path, int format, const std::vector<float>& samples) {
    SF_INFO info{};
    info.channels = 1;
    info.samplerate = 44100;
    info.format = format;
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    ASSERT_NE(file, nullptr) << sf_strerror(nullptr);
    sf_writef_float(file, samples.data(), static_cast<sf_count_t>(samples.size()));
    sf_close(file);
  }

  tests::TemporaryFolder folder_;
};

TEST_F(SoundFileTest, LoadsFilesOnAWorker) {
  Write(folder_ / "tone.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, Tone(441, 44100, 0.5));
  Write(folder_ / "tone.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, Tone(441, 44100, 0.5));
  for (const char* name : {"tone.ogg", "tone.wav"}) {
    // Load hands back a future, and get waits for the worker that decodes the file.
    const auto clip = sound_.Load(folder_ / name).get();
    EXPECT_NEAR(clip->Seconds(), 0.5, 1e-6) << name;
    const auto source = sound_.MakeSource();
    source->SetLoop(true);
    source->Play(clip);
    // The tolerance is wide because Vorbis is lossy. This call ends at 0.32 seconds of the
    // half-second clip, so the next one runs across its end and into the repeat.
    EXPECT_NEAR(Listen(0.3).Left, 0.5, 0.03) << name;
    EXPECT_NEAR(Listen(0.4).Left, 0.5, 0.03) << name << " in its second round";
    source->Stop();
    sound_.Advance(0.01);
  }
}

TEST_F(SoundFileTest, SaysWhyAFileIsNoSound) {
  // The failure happens on the worker and reaches the caller through get.
  EXPECT_THROW(sound_.Load(folder_ / "missing.ogg").get(), std::runtime_error);
  Write(folder_ / "tone.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, Tone(441, 44100, 0.5));
  Bytes bytes = ReadFile(folder_ / "tone.ogg");
  EXPECT_THROW(SoundClip::FromFile("empty", {}), std::runtime_error);
  EXPECT_THROW(SoundClip::FromFile("text", Bytes(3000, std::byte{'a'})), std::runtime_error);
  // The first 300 bytes begin like a proper Ogg file but break off too early to be opened.
  EXPECT_THROW(SoundClip::FromFile("head", Bytes(bytes.begin(), bytes.begin() + 300)),
               std::runtime_error);
  // Broken further on: plays what there is, and begins anew.
  Write(folder_ / "long.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, Tone(441, 44100, 20));
  bytes = ReadFile(folder_ / "long.ogg");
  std::fill_n(bytes.begin() + bytes.size() / 2, 6000, std::byte{});
  const auto source = sound_.MakeSource();
  source->SetLoop(true);
  source->Play(SoundClip::FromFile("holes", bytes));
  sound_.Advance(2);
}

TEST(SoundDevice, PlaysByItselfOrSaysWhyNot) {
  Sound sound;
  // Holds with or without a sound card: a reason is given exactly when no device is open.
  EXPECT_EQ(sound.HasDevice(), sound.Problem().empty());
}

// What plays goes on after each pause, be it that the card is gone by then.
TEST(SoundDevice, IsClosedDuringAPauseAndMissedByNobody) {
  // SDL's dummy driver accepts sound without any hardware. SDL reads the variable when audio is
  // opened, so it has to be set before the Sound is made.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Sound sound;
  ASSERT_TRUE(sound.HasDevice()) << sound.Problem();
  const auto source = sound.MakeSource();
  source->Play(SoundClip::FromSamples("tone", 1, Rate, Tone(300, Rate, 60)));
  sound.SetPaused(true);
  EXPECT_FALSE(sound.HasDevice());
  sound.SetPaused(false);
  EXPECT_TRUE(sound.HasDevice());
  EXPECT_TRUE(source->IsPlaying());
  sound.SetPaused(true);
  // No driver has this name, so opening the device again after the pause must fail.
  setenv("SDL_AUDIODRIVER", "none of that name", 1);
  sound.SetPaused(false);
  EXPECT_FALSE(sound.HasDevice());
  // With no device to drive it, the clip moves on through Advance alone. Sixty seconds are enough
  // to reach its end wherever it stood.
  for (int second = 0; second < 60; ++second) sound.Advance(1);
  EXPECT_FALSE(source->IsPlaying()) << "it has ended unheard";
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  // The device is tried again as time advances, without a call to ask for it; it has to be back
  // within these six seconds.
  for (int second = 0; second < 6; ++second) sound.Advance(1);
  EXPECT_TRUE(sound.HasDevice()) << "it is there again";
}

}  // namespace
}  // namespace engine
