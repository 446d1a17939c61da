/*
 * Holds a sound as samples of 16 bits or as a packed file, and plays either as stereo floats.
 * `FromFile` keeps Ogg data packed and reads anything else through into samples; `Open` then picks
 * `SampleStream` or `PackedStream` to match. Each stream has its own place and a share in the
 * clip, so one clip can play many times at once and lasts as long as any of them.
 */
#include "engine/sound/sound_clip.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/sound/sound_file.h"
#include "engine/sound/sound_stream.h"

namespace engine {
namespace {

constexpr float Loudest = 32768;  // of a sample in 16 bits

// One channel goes to both sides; of more than two, only the first two are used. Samples of 16
// bits are scaled to between -1 and just below 1, and floats stay as they are.
template <class Sample>
void ToStereo(const Sample* from, int channels, std::size_t frames, float* stereo) {
  constexpr float Scale = std::is_same_v<Sample, float> ? 1 : 1 / Loudest;
  const int right = channels > 1 ? 1 : 0;
  for (std::size_t i = 0; i < frames; ++i, from += channels) {
    *stereo++ = static_cast<float>(from[0]) * Scale;
    *stereo++ = static_cast<float>(from[right]) * Scale;
  }
}

// 16 bits end at 32767, so 1.0, which would be 32768, is held one lower, while -1.0 fits exactly
// as -32768.
void Append(std::vector<std::int16_t>& to, std::span<const float> samples) {
  for (const float sample : samples)
    to.push_back(static_cast<std::int16_t>(
        std::lround(std::clamp(sample * Loudest, -Loudest, Loudest - 1))));
}

class SampleStream final : public SoundStream {
 public:
  SampleStream(std::shared_ptr<const SoundClip> clip, const std::vector<std::int16_t>& samples)
      : clip_(std::move(clip)), samples_(&samples) {}
  int Rate() const override { return clip_->Rate(); }
  std::size_t Read(float* stereo, std::size_t frames, bool loop) override {
    std::size_t done = 0;
    // An empty clip gives nothing, looped or not: without the second test, a looped one would keep
    // this going forever.
    while (done < frames && clip_->Frames() > 0) {
      if (at_ == clip_->Frames()) {
        if (!loop) break;
        at_ = 0;
      }
      // Up to the end of the clip at most; the next round starts over. A looped clip of 100 frames
      // that stands at 90 and is asked for 30 gives 10, then 20 from its start.
      const std::size_t count = std::min(frames - done, clip_->Frames() - at_);
      ToStereo(samples_->data() + at_ * clip_->Channels(), clip_->Channels(), count,
               stereo + done * 2);
      at_ += count;
      done += count;
    }
    return done;
  }

 private:
  std::shared_ptr<const SoundClip> clip_;
  // Points into the clip that `clip_` keeps alive. A reference couldn't be set anew, and `Open`
  // assigns one stream to another.
  const std::vector<std::int16_t>* samples_;
  std::size_t at_ = 0;
};

class PackedStream final : public SoundStream {
 public:
  PackedStream(std::shared_ptr<const SoundClip> clip, ByteView file)
      : clip_(std::move(clip)), file_(file) {}
  int Rate() const override { return clip_->Rate(); }
  std::size_t Read(float* stereo, std::size_t frames, bool loop) override {
    // Has room for all channels of the file; `ToStereo` picks from them.
    unpacked_.resize(frames * clip_->Channels());
    std::size_t done = 0;
    bool rewound = false;
    while (done < frames) {
      const std::size_t count = file_.Read(unpacked_.data(), frames - done);
      ToStereo(unpacked_.data(), clip_->Channels(), count, stereo + done * 2);
      done += count;
      if (count > 0) {
        // Something came, so the file isn't empty and may start over again, even several times in
        // one call if it is short.
        rewound = false;
      } else {
        if (!loop || rewound) break;  // twice nothing: the file is empty
        file_.Rewind();
        rewound = true;
      }
    }
    return done;
  }

 private:
  // Keeps the bytes given to `file_` alive. Declared before it and so destroyed after it.
  std::shared_ptr<const SoundClip> clip_;
  SoundFile file_;
  std::vector<float> unpacked_;
};

}  // namespace

std::shared_ptr<const SoundClip> SoundClip::FromSamples(std::string name, int channels, int rate,
                                                        std::span<const float> samples) {
  std::vector<std::int16_t> kept;
  kept.reserve(samples.size());
  Append(kept, samples);
  return Make(std::move(name), channels, rate, std::move(kept));
}

std::shared_ptr<const SoundClip> SoundClip::Make(std::string name, int channels, int rate,
                                                 std::vector<std::int16_t> samples) {
  // Later divisions by both rely on this, here and in `Seconds`.
  if (channels < 1 || rate < 1) throw std::invalid_argument("A sound without channels or rate");
  std::shared_ptr<SoundClip> clip(new SoundClip);
  clip->name_ = std::move(name);
  clip->channels_ = channels;
  clip->rate_ = rate;
  // A last frame that isn't full doesn't count: 7 samples in two channels are 3 frames.
  clip->frames_ = samples.size() / static_cast<std::size_t>(channels);
  clip->samples_ = std::move(samples);
  return clip;
}

std::shared_ptr<const SoundClip> SoundClip::FromFile(std::string name, Bytes file) {
  SoundFile opened(file);
  const SF_INFO& info = opened.Info();
  const auto frames = static_cast<std::size_t>(info.frames);
  if ((info.format & SF_FORMAT_TYPEMASK) != SF_FORMAT_OGG) {
    // The header may promise more than the file holds.
    const auto channels = static_cast<std::size_t>(info.channels);
    std::vector<std::int16_t> samples;
    // Only room set aside, no limit: the vector grows if more samples come than the file has
    // bytes.
    samples.reserve(std::min(frames * channels, file.size()));
    constexpr std::size_t AtOnce = 4096;
    std::vector<float> some(AtOnce * channels);
    // A read that falls short is the last: 10000 frames come as 4096, 4096 and 1808. `got` starts
    // full so that the first read takes place.
    for (std::size_t got = AtOnce; got == AtOnce;) {
      got = opened.Read(some.data(), AtOnce);
      Append(samples, std::span(some).first(got * channels));
    }
    samples.shrink_to_fit();
    return Make(std::move(name), info.channels, info.samplerate, std::move(samples));
  }
  std::shared_ptr<SoundClip> clip(new SoundClip);
  clip->name_ = std::move(name);
  clip->channels_ = info.channels;
  clip->rate_ = info.samplerate;
  // As the header states it; nothing is unpacked to count them.
  clip->frames_ = frames;
  clip->packed_ = std::move(file);
  return clip;
}

std::unique_ptr<SoundStream> SoundClip::Open(std::shared_ptr<const SoundClip> clip,
                                             std::unique_ptr<SoundStream> used) {
  // Taken before `clip` is moved away. The clip itself lives on in the stream.
  const SoundClip& opened = *clip;
  if (opened.packed_.empty()) {
    SampleStream samples(std::move(clip), opened.samples_);
    // Only a `SampleStream` can serve again: the assignment gives it the new clip, samples and
    // place, with no new memory. Any other kind, or none, leads to a new stream.
    auto* again = dynamic_cast<SampleStream*>(used.get());
    if (!again) return std::make_unique<SampleStream>(std::move(samples));
    *again = std::move(samples);
    return used;
  }
  return std::make_unique<PackedStream>(std::move(clip), opened.packed_);
}

}  // namespace engine
