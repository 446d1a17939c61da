#include "engine/sound/sound_clip.h"

#include <algorithm>
#include <stdexcept>

#include "engine/sound/sound_file.h"
#include "engine/sound/sound_stream.h"

namespace engine {
namespace {

void ToStereo(const float* from, int channels, std::size_t frames, float* stereo) {
  const int right = channels > 1 ? 1 : 0;
  for (std::size_t i = 0; i < frames; ++i, from += channels) {
    *stereo++ = from[0];
    *stereo++ = from[right];
  }
}

class SampleStream final : public SoundStream {
 public:
  SampleStream(std::shared_ptr<const SoundClip> clip, const std::vector<float>& samples)
      : clip_(std::move(clip)), samples_(&samples) {}
  int Rate() const override { return clip_->Rate(); }
  std::size_t Read(float* stereo, std::size_t frames, bool loop) override {
    std::size_t done = 0;
    while (done < frames && clip_->Frames() > 0) {
      if (at_ == clip_->Frames()) {
        if (!loop) break;
        at_ = 0;
      }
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
  const std::vector<float>* samples_;
  std::size_t at_ = 0;
};

class PackedStream final : public SoundStream {
 public:
  PackedStream(std::shared_ptr<const SoundClip> clip, ByteView file)
      : clip_(std::move(clip)), file_(file) {}
  int Rate() const override { return clip_->Rate(); }
  std::size_t Read(float* stereo, std::size_t frames, bool loop) override {
    unpacked_.resize(frames * clip_->Channels());
    std::size_t done = 0;
    bool rewound = false;
    while (done < frames) {
      const std::size_t count = file_.Read(unpacked_.data(), frames - done);
      ToStereo(unpacked_.data(), clip_->Channels(), count, stereo + done * 2);
      done += count;
      if (count > 0) {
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
  std::shared_ptr<const SoundClip> clip_;
  SoundFile file_;
  std::vector<float> unpacked_;
};

}  // namespace

std::shared_ptr<const SoundClip> SoundClip::FromSamples(std::string name, int channels, int rate,
                                                        std::vector<float> samples) {
  if (channels < 1 || rate < 1) throw std::invalid_argument("A sound without channels or rate");
  std::shared_ptr<SoundClip> clip(new SoundClip);
  clip->name_ = std::move(name);
  clip->channels_ = channels;
  clip->rate_ = rate;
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
    std::vector<float> samples;
    samples.reserve(std::min(frames * info.channels, file.size()));
    constexpr std::size_t AtOnce = 65536;
    for (std::size_t got = AtOnce; got == AtOnce;) {
      const std::size_t filled = samples.size();
      samples.resize(filled + AtOnce * info.channels);
      got = opened.Read(samples.data() + filled, AtOnce);
      samples.resize(filled + got * info.channels);
    }
    samples.shrink_to_fit();
    return FromSamples(std::move(name), info.channels, info.samplerate, std::move(samples));
  }
  std::shared_ptr<SoundClip> clip(new SoundClip);
  clip->name_ = std::move(name);
  clip->channels_ = info.channels;
  clip->rate_ = info.samplerate;
  clip->frames_ = frames;
  clip->packed_ = std::move(file);
  return clip;
}

std::unique_ptr<SoundStream> SoundClip::Open(std::shared_ptr<const SoundClip> clip,
                                             std::unique_ptr<SoundStream> used) {
  const SoundClip& opened = *clip;
  if (opened.packed_.empty()) {
    SampleStream samples(std::move(clip), opened.samples_);
    auto* again = dynamic_cast<SampleStream*>(used.get());
    if (!again) return std::make_unique<SampleStream>(std::move(samples));
    *again = std::move(samples);
    return used;
  }
  return std::make_unique<PackedStream>(std::move(clip), opened.packed_);
}

}  // namespace engine
