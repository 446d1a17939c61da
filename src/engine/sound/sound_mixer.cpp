#include "engine/sound/sound_mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/sound_feed.h"

namespace engine {
namespace {

constexpr std::size_t Block = 256;  // frames over which a changed volume is reached

}  // namespace

void PlayingSound::Begin(std::unique_ptr<SoundStream> stream) {
  stream_ = std::move(stream);
  input_.assign(2, 0.0f);
  at_ = 1;
  inputEnd_ = 0;
  streamEnded_ = Stopping = Ended = false;
  left_ = right_ = -1;
}

void PlayingSound::BeginUnheard(double seconds) {
  secondsLeft_ = seconds;
  Stopping = Ended = false;
}

void PlayingSound::Pass(double seconds) {
  if (!Loop) secondsLeft_ -= seconds;
  if (Stopping || secondsLeft_ <= 0) Ended = true;
}

void PlayingSound::Read(std::size_t frames) {
  const std::size_t have = input_.size() / 2;
  if (have >= frames) return;
  input_.resize(frames * 2, 0.0f);
  if (streamEnded_) return;
  const std::size_t got = stream_->Read(input_.data() + have * 2, frames - have, Loop);
  if (got < frames - have) {
    streamEnded_ = true;
    inputEnd_ = have + got;
    std::fill(input_.begin() + static_cast<std::ptrdiff_t>(inputEnd_ * 2), input_.end(), 0.0f);
  }
}

void PlayingSound::MixInto(float* mixed, std::size_t frames, int rate) {
  const double step = static_cast<double>(stream_->Rate()) / rate;
  Read(static_cast<std::size_t>(at_ + step * static_cast<double>(frames)) + 3);

  const float volume = Mute || Stopping ? 0.0f : Volume.load(), pan = Pan;
  const float left = volume * std::min(1.0f, 1 - pan), right = volume * std::min(1.0f, 1 + pan);
  if (left_ < 0) {
    left_ = left;
    right_ = right;
  }
  if (left_ + left + right_ + right > 0) {  // else it is silent
    const float leftFrom = left_, leftStep = (left - left_) / static_cast<float>(frames);
    const float rightFrom = right_, rightStep = (right - right_) / static_cast<float>(frames);
    const auto add = [&](std::size_t frame, float leftSample, float rightSample) {
      const auto done = static_cast<float>(frame + 1);
      mixed[frame * 2] += leftSample * (leftFrom + leftStep * done);
      mixed[frame * 2 + 1] += rightSample * (rightFrom + rightStep * done);
    };
    if (step == 1) {
      const float* from = input_.data() + static_cast<std::size_t>(at_) * 2;
      for (std::size_t i = 0; i < frames; ++i) add(i, from[i * 2], from[i * 2 + 1]);
    } else {
      const float* input = input_.data();
      for (std::size_t i = 0; i < frames; ++i) {
        const double at = at_ + step * static_cast<double>(i);
        const auto whole = static_cast<std::int32_t>(at);
        // A curve through four neighbours: a straight line would dull high notes.
        const float t = static_cast<float>(at - whole), s = 1 - t;
        const float a = -0.5f * t * s * s, d = -0.5f * s * t * t;
        const float b = s * (1 + t - 1.5f * t * t), c = t * (1 + s - 1.5f * s * s);
        const float* from = input + (whole - 1) * 2;
        add(i, a * from[0] + b * from[2] + c * from[4] + d * from[6],
            a * from[1] + b * from[3] + c * from[5] + d * from[7]);
      }
    }
  }
  left_ = left;
  right_ = right;

  at_ += step * static_cast<double>(frames);
  if (Stopping || (streamEnded_ && at_ >= static_cast<double>(inputEnd_))) Ended = true;
  const std::size_t heard = static_cast<std::size_t>(at_) - 1;
  input_.erase(input_.begin(), input_.begin() + static_cast<std::ptrdiff_t>(heard * 2));
  at_ -= static_cast<double>(heard);
  inputEnd_ -= std::min(inputEnd_, heard);
}

void SoundMixer::Start(std::shared_ptr<PlayingSound> sound) {
  std::lock_guard lock(mutex_);
  sounds_.push_back(std::move(sound));
}

void SoundMixer::SetListener(std::shared_ptr<SoundFeed> listener) {
  std::lock_guard lock(mutex_);
  listener_ = std::move(listener);
}

void SoundMixer::Mix(float* stereo, std::size_t frames) {
  std::fill(stereo, stereo + frames * 2, 0.0f);
  std::lock_guard lock(mutex_);
  for (std::size_t done = 0; done < frames;) {
    const std::size_t count = std::min(Block, frames - done);
    float* block = stereo + done * 2;
    for (const auto& sound : sounds_) sound->MixInto(block, count, rate_);
    std::erase_if(sounds_, [](const auto& sound) { return sound->Ended.load(); });
    Limit(block, count);
    done += count;
  }
  if (listener_) listener_->Push({stereo, frames * 2});
}

void SoundMixer::Pass(double seconds) {
  std::lock_guard lock(mutex_);
  for (const auto& sound : sounds_) sound->Pass(seconds);
  std::erase_if(sounds_, [](const auto& sound) { return sound->Ended.load(); });
}

// Many loud sounds at once are turned down together for a moment, where cutting their peaks off
// would rattle.
void SoundMixer::Limit(float* stereo, std::size_t frames) {
  float peak = 0;
  for (std::size_t i = 0; i < frames * 2; ++i) peak = std::max(peak, std::abs(stereo[i]));
  constexpr float Recovery = 0.02f;  // a block
  const float recovered = std::min(1.0f, limit_ + Recovery);
  const float limit = peak * recovered > 1 ? 1 / peak : recovered;
  if (limit == 1 && limit_ == 1) return;
  const float step = (limit - limit_) / static_cast<float>(frames);
  for (std::size_t i = 0; i < frames; ++i) {
    limit_ += step;
    for (int side = 0; side < 2; ++side)
      stereo[i * 2 + side] = std::clamp(stereo[i * 2 + side] * limit_, -1.0f, 1.0f);
  }
  limit_ = limit;
}

}  // namespace engine
