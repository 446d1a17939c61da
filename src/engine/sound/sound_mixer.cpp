/*
 * Turns the sounds being played into one stereo stream at the rate of the card. Block by block,
 * Mix marks the rates in use, and each bus reads its sounds through AddTo, brings their sum to
 * that rate and adds it to the output, which is then limited. The listener gets the finished
 * whole. Where nothing is mixed, Pass lets time go by for the sounds instead. `mutex_` guards the
 * lists in all of this, and sounds that have ended are dropped under it.
 */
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
  Stopping = Ended = false;
  // Makes AddTo begin at the wanted volume, not fade over from that of the stream before.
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

void PlayingSound::AddTo(std::span<float> mixed, std::span<float> read) {
  const std::size_t frames = mixed.size() / 2;
  // Read even when muted, so that the sound moves on in the meantime.
  const std::size_t got = stream_->Read(read.data(), frames, Loop);
  const float volume = Mute || Stopping ? 0.0f : Volume.load(), pan = Pan;
  // A pan of 0.5 halves the left side and leaves the right one full.
  const float left = volume * std::min(1.0f, 1 - pan), right = volume * std::min(1.0f, 1 + pan);
  if (left_ < 0) {
    left_ = left;
    right_ = right;
  }
  if (left_ + left + right_ + right > 0) {  // else it is silent
    const float leftFrom = left_, leftStep = (left - left_) / static_cast<float>(frames);
    const float rightFrom = right_, rightStep = (right - right_) / static_cast<float>(frames);
    for (std::size_t i = 0; i < got; ++i) {
      // Counted from 1, so that the last frame reaches the new volume and the next call goes on
      // from there: from 1 to 0 over 128 frames, the first is at 127/128 and the last at 0.
      const auto done = static_cast<float>(static_cast<int>(i + 1));
      mixed[i * 2] += read[i * 2] * (leftFrom + leftStep * done);
      mixed[i * 2 + 1] += read[i * 2 + 1] * (rightFrom + rightStep * done);
    }
  }
  left_ = left;
  right_ = right;
  if (Stopping || got < frames) Ended = true;
}

void SoundMixer::Start(std::shared_ptr<PlayingSound> sound) {
  std::lock_guard lock(mutex_);
  sounds_.push_back(std::move(sound));
}

void SoundMixer::SetListener(std::shared_ptr<SoundFeed> listener) {
  std::lock_guard lock(mutex_);
  listener_ = std::move(listener);
}

void SoundMixer::EndListener(const std::shared_ptr<SoundFeed>& listener) {
  std::lock_guard lock(mutex_);
  if (listener_ == listener) listener_ = nullptr;
}

void SoundMixer::Mix(float* stereo, std::size_t frames) {
  std::fill(stereo, stereo + frames * 2, 0.0f);
  std::lock_guard lock(mutex_);
  for (std::size_t done = 0; done < frames;) {
    const std::size_t count = std::min(Block, frames - done);
    float* block = stereo + done * 2;
    // A bus whose sounds are all gone is mixed once more without them, for the frames already read
    // ahead, and is then erased.
    for (Bus& bus : buses_) bus.Plays = false;
    for (const auto& sound : sounds_) BusOf(sound->Rate()).Plays = true;
    for (Bus& bus : buses_) MixBus(bus, block, count);
    std::erase_if(buses_, [](const Bus& bus) { return !bus.Plays; });
    std::erase_if(sounds_, [](const auto& sound) { return sound->Ended.load(); });
    Limit(block, count);
    done += count;
  }
  // Still under the lock: once EndListener has returned, its listener gets nothing more.
  if (listener_) listener_->Push({stereo, frames * 2});
}

// The reference holds only until another call adds a bus, since that may move them all.
SoundMixer::Bus& SoundMixer::BusOf(int rate) {
  const auto known = std::ranges::find(buses_, rate, &Bus::Rate);
  return known != buses_.end() ? *known : buses_.emplace_back(Bus{rate});
}

void SoundMixer::MixBus(Bus& bus, float* stereo, std::size_t frames) {
  const double step = static_cast<double>(bus.Rate) / rate_;
  const std::size_t have = bus.Frames.size();
  // The curve reads up to two frames past the one it stands on. At half the card's rate, 256
  // frames from `At` 1 end at 129, so 132 frames are needed; the 4 that stay behind afterwards
  // leave 128 to read next time.
  const std::size_t need =
      2 * (static_cast<std::size_t>(bus.At + step * static_cast<double>(frames)) + 3);
  if (need > have) {
    bus.Frames.resize(need, 0.0f);
    read_.resize(std::max(read_.size(), need - have));
    for (const auto& sound : sounds_)
      if (sound->Rate() == bus.Rate && Moves(*sound))
        sound->AddTo(std::span(bus.Frames).subspan(have), read_);
  }
  const float* const all = bus.Frames.data();
  // `At` is then exactly 1 at each block, so frames are taken over as they are, past the one kept
  // in front.
  if (step == 1) {
    for (std::size_t i = 0; i < frames * 2; ++i) stereo[i] += all[i + 2];
  } else {
    for (std::size_t i = 0; i < frames; ++i) {
      const double at = bus.At + step * static_cast<double>(i);
      const auto whole = static_cast<std::int32_t>(at);
      // A curve through four neighbours: a straight line would dull high notes.
      const float t = static_cast<float>(at - whole), s = 1 - t;
      // The four weights add up to 1: halfway, at t = 0.5, they are -0.0625, 0.5625, 0.5625 and
      // -0.0625.
      const float a = -0.5f * t * s * s, d = -0.5f * s * t * t;
      const float b = s * (1 + t - 1.5f * t * t), c = t * (1 + s - 1.5f * s * s);
      const float* from = all + (whole - 1) * 2;
      stereo[i * 2] += a * from[0] + b * from[2] + c * from[4] + d * from[6];
      stereo[i * 2 + 1] += a * from[1] + b * from[3] + c * from[5] + d * from[7];
    }
  }
  bus.At += step * static_cast<double>(frames);
  // One frame before the next to be heard stays, as the curve needs it, which puts `At` back
  // between 1 and 2.
  const std::size_t heard = static_cast<std::size_t>(bus.At) - 1;
  bus.Frames.erase(bus.Frames.begin(), bus.Frames.begin() + static_cast<std::ptrdiff_t>(heard * 2));
  bus.At -= static_cast<double>(heard);
}

void SoundMixer::Pass(double seconds) {
  std::lock_guard lock(mutex_);
  for (const auto& sound : sounds_)
    if (Moves(*sound)) sound->Pass(seconds);
  std::erase_if(sounds_, [](const auto& sound) { return sound->Ended.load(); });
}

// Many loud sounds at once are turned down together for a moment, where cutting their peaks off
// would rattle.
void SoundMixer::Limit(float* stereo, std::size_t frames) {
  float peak = 0;
  for (std::size_t i = 0; i < frames * 2; ++i) peak = std::max(peak, std::abs(stereo[i]));
  constexpr float Recovery = 0.02f;  // a block
  const float recovered = std::min(1.0f, limit_ + Recovery);
  // A peak of 2 brings the limit from 1 to 0.5 over this block; quiet blocks then raise it by 0.02
  // each, so it is back at 1 after 25. Samples that come before the limit is down far enough are
  // clamped below.
  const float limit = peak * recovered > 1 ? 1 / peak : recovered;
  if (limit == 1 && limit_ == 1) return;
  const float step = (limit - limit_) / static_cast<float>(frames);
  for (std::size_t i = 0; i < frames; ++i) {
    limit_ += step;
    for (int side = 0; side < 2; ++side)
      stereo[i * 2 + side] = std::clamp(stereo[i * 2 + side] * limit_, -1.0f, 1.0f);
  }
  // Drops the rounding errors of the added steps, so that the test for exactly 1 above can hold
  // again.
  limit_ = limit;
}

}  // namespace engine
