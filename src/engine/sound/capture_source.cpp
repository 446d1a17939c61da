/*
 * Records a microphone in one channel and cleans the sound before it can be read. SDL calls `Hear`
 * on a thread of its own with blocks of any length; `Hear` gathers them into frames of the
 * cleaner's size, cleans each and pushes it into `heard_`, which `Take` empties. If the echo is to
 * go, `played_` listens to the mixer and gives the cleaner what was played.
 */
#include "engine/sound/capture_source.h"

#include <SDL.h>
#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/sound/sound.h"
#include "engine/sound/sound_mixer.h"

namespace engine {
namespace {

constexpr double PlayedSeconds = 0.1;  // longer, and the echo would come before its cause

}  // namespace

std::vector<std::string> CaptureSource::Devices() {
  std::vector<std::string> names;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return names;
  for (int i = 0; i < SDL_GetNumAudioDevices(1); ++i)
    if (const char* name = SDL_GetAudioDeviceName(i, 1)) names.emplace_back(name);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return names;
}

CaptureSource::CaptureSource(Sound& sound, const std::string& device, const VoiceCleaning& cleaning)
    : mixer_(sound.Mixer()),
      heard_(1, sound.Rate()),
      cleaner_(sound.Rate(), cleaning),
      frame_(cleaner_.FrameSize()),
      playedFrame_(cleaner_.FrameSize() * 2) {
  SDL_AudioSpec wanted{};
  wanted.freq = sound.Rate();
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 1;
  wanted.samples = 512;
  wanted.userdata = this;
  wanted.callback = [](void* self, Uint8* bytes, int count) {
    static_cast<CaptureSource*>(self)->Hear(
        {reinterpret_cast<const float*>(bytes), static_cast<std::size_t>(count) / sizeof(float)});
  };
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    // Without a place for the actual format SDL converts, so `Hear` can count on floats in one
    // channel at this rate.
    device_ = SDL_OpenAudioDevice(device.c_str(), 1, &wanted, nullptr, 0);
    if (device_ == 0) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  if (device_ == 0)
    throw std::runtime_error(fmt::format("No microphone \"{}\": {}", device, SDL_GetError()));
  if (cleaning.Echo) {
    // The device is still paused, so `Hear` can't run while `played_` is set.
    played_ = std::make_shared<SoundFeed>(2, sound.Rate(), PlayedSeconds);
    mixer_->SetListener(played_);
  }
}

CaptureSource::~CaptureSource() {
  // Waits for a running callback, so `Hear` is done before the members go.
  SDL_CloseAudioDevice(device_);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  if (played_) mixer_->EndListener(played_);
}

// What was heard and played before is over: its echo, too.
void CaptureSource::Start() {
  // Paused first, so that `Hear` doesn't use `filled_` and the feeds while they are emptied.
  SDL_PauseAudioDevice(device_, 1);
  filled_ = 0;
  heard_.Clear();
  if (played_) played_->Clear();
  SDL_PauseAudioDevice(device_, 0);
}

void CaptureSource::Stop() {
  SDL_PauseAudioDevice(device_, 1);
}

bool CaptureSource::IsGone() const {
  return SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED;
}

void CaptureSource::Hear(std::span<const float> samples) {
  while (!samples.empty()) {
    const std::size_t count = std::min(samples.size(), frame_.size() - filled_);
    std::copy_n(samples.begin(), count, frame_.begin() + static_cast<std::ptrdiff_t>(filled_));
    samples = samples.subspan(count);
    filled_ += count;
    // Too little for a frame waits for the next call: with frames of 480, a block of 512 gives one
    // and leaves 32.
    if (filled_ < frame_.size()) return;
    filled_ = 0;
    if (played_) {
      const std::size_t got = played_->Take(playedFrame_);
      // What the feed can't deliver counts as silence.
      std::fill(playedFrame_.begin() + static_cast<std::ptrdiff_t>(got), playedFrame_.end(), 0.0f);
      // Makes one channel of two in place. The values read lie at or after the one written, so
      // none is lost before its turn.
      for (std::size_t i = 0; i < frame_.size(); ++i)
        playedFrame_[i] = (playedFrame_[i * 2] + playedFrame_[i * 2 + 1]) / 2;
    }
    // Without `played_` the second frame keeps the zeros it was made with.
    cleaner_.Clean(frame_, std::span(playedFrame_).first(frame_.size()));
    heard_.Push(frame_);
  }
}

std::vector<float> CaptureSource::Take() {
  std::vector<float> samples(heard_.Waiting());
  // Another reader or `Clear` may have come between the two calls, so fewer samples may be left
  // than were waiting.
  samples.resize(heard_.Take(samples));
  return samples;
}

}  // namespace engine
