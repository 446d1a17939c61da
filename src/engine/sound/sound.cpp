/*
 * Plays clips and feeds through one mixer, which runs on the callback of the sound card or,
 * without a card, on the calls of `Advance`. A `SoundSource` fills in a `PlayingSound` and shares
 * it with the mixer; later changes of volume, pan and the like are written straight into it.
 * `Sound` opens and closes the card and, where there is none, keeps what was mixed in `heard_` for
 * `TakeHeard`. Sources hold a share in the mixer, so they can outlive the `Sound`.
 */
#include "engine/sound/sound.h"

#include <SDL.h>
#include <algorithm>
#include <array>
#include <limits>
#include <span>
#include <utility>

#include "engine/platform/thread_pool.h"
#include "engine/sound/sound_feed.h"
#include "engine/sound/sound_mixer.h"

namespace engine {
namespace {

std::size_t liveSources = 0;

// A stream without an end: `Read` reports all the frames asked for, however few the feed had, so a
// late sender doesn't end the sound.
class FeedStream final : public SoundStream {
 public:
  explicit FeedStream(std::shared_ptr<SoundFeed> feed) : feed_(std::move(feed)) {}
  int Rate() const override { return feed_->Rate(); }
  // Silence where nothing has come: the sender may be late.
  std::size_t Read(float* stereo, std::size_t frames, bool) override {
    const std::span all(stereo, frames * 2);
    if (feed_->Channels() == 2) {
      const std::size_t got = feed_->Take(all);
      std::fill(stereo + got, stereo + frames * 2, 0.0f);
      return frames;
    }
    const std::size_t got = feed_->Take(all.first(frames));
    std::fill(stereo + got, stereo + frames, 0.0f);
    // Spreads one channel over two in the same memory, from the back. Forwards, frame 0 would be
    // written to places 0 and 1 and destroy the value of frame 1 before it is read.
    for (std::size_t i = frames; i-- > 0;) stereo[i * 2] = stereo[i * 2 + 1] = stereo[i];
    return frames;
  }

 private:
  std::shared_ptr<SoundFeed> feed_;
};

}  // namespace

SoundSource::SoundSource(std::shared_ptr<SoundMixer> mixer) : mixer_(std::move(mixer)) {
  ++liveSources;
}

SoundSource::~SoundSource() {
  Stop();
  --liveSources;
}

std::size_t SoundSource::LiveCount() {
  return liveSources;
}

void SoundSource::Play(std::shared_ptr<const SoundClip> clip) {
  Stop();
  if (!clip) return;
  PlayingSound& next = Next();
  next.Live = false;
  if (mixer_->Mixes())
    next.Begin(SoundClip::Open(std::move(clip), next.TakeStream()));
  else
    next.BeginUnheard(clip->Seconds());
  Start();
}

void SoundSource::Play(std::shared_ptr<SoundFeed> feed) {
  Stop();
  if (!feed) return;
  PlayingSound& next = Next();
  next.Live = true;
  if (mixer_->Mixes())
    next.Begin(std::make_unique<FeedStream>(std::move(feed)));
  else
    next.BeginUnheard(std::numeric_limits<double>::infinity());
  // A feed has no length, so unheard it lasts until `Stop`.
  Start();
}

PlayingSound& SoundSource::Next() {
  // Only when this pointer is the sole one has the mixer let go. At the first play there is none
  // at all, and the count of 0 leads to a new one, too.
  if (playing_.use_count() != 1) playing_ = std::make_shared<PlayingSound>();
  // What the mixer did with it before it let go is done for this thread, too.
  std::atomic_thread_fence(std::memory_order_acquire);
  return *playing_;
}

// One that is used again still has the settings of its last sound, so all four are written before
// the mixer gets it.
void SoundSource::Start() {
  playing_->Volume = volume_;
  playing_->Pan = pan_;
  playing_->Loop = loop_;
  playing_->Mute = mute_;
  mixer_->Start(playing_);
}

void SoundSource::Stop() {
  if (!IsPlaying()) return;
  playing_->Stopping = true;
  // The mixer may still hold the stopped one, so it is put aside, and the one stopped before it
  // comes back for `Next` to use again. Thus two can take turns without new ones being made.
  std::swap(playing_, fading_);
}

bool SoundSource::IsPlaying() const {
  return playing_ && !playing_->Ended && !playing_->Stopping;
}

void SoundSource::SetVolume(float volume) {
  volume_ = volume > 0 ? std::min(volume, 1.0f) : 0;  // also for not-a-number
  if (playing_) playing_->Volume = volume_;
}

void SoundSource::SetPan(float pan) {
  // Only not-a-number differs from itself; it becomes the middle.
  pan_ = pan == pan ? std::clamp(pan, -1.0f, 1.0f) : 0;
  if (playing_) playing_->Pan = pan_;
}

void SoundSource::SetLoop(bool loop) {
  loop_ = loop;
  if (playing_) playing_->Loop = loop;
}

void SoundSource::SetMute(bool mute) {
  mute_ = mute;
  if (playing_) playing_->Mute = mute;
}

struct Sound::Loader {
  ThreadPool Pool{"sound files", 1};
};

Sound::Sound(const SoundSettings& settings)
    : mixer_(std::make_shared<SoundMixer>(settings.Rate, settings.Mixes)),
      loader_(std::make_unique<Loader>()),
      wantsDevice_(settings.Device) {
  Open();
}

// The callback has a bare pointer to the mixer, so the card has to be closed before `mixer_` goes.
Sound::~Sound() {
  Close();
}

void Sound::Open() {
  // The time to the next try starts anew, whether this one works or not.
  without_ = 0;
  if (!wantsDevice_) {
    problem_ = "No sound card is wanted";
  } else if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    SDL_AudioSpec wanted{};
    wanted.freq = Rate();
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.userdata = mixer_.get();
    wanted.callback = [](void* mixer, Uint8* bytes, int count) {
      // A frame is two floats, 8 bytes: 4096 bytes are 512 frames.
      static_cast<SoundMixer*>(mixer)->Mix(reinterpret_cast<float*>(bytes),
                                           static_cast<std::size_t>(count) / (2 * sizeof(float)));
    };
    device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    problem_ = device_ == 0 ? SDL_GetError() : "";
    if (device_ == 0) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  } else {
    problem_ = SDL_GetError();
  }
  // With a card its callback drives the mixer, and the feed goes before that begins. Without one a
  // feed that is already there stays, so a failed try loses nothing that waits in it.
  if (device_ != 0) {
    hadDevice_ = true;
    heard_.reset();
    SDL_PauseAudioDevice(device_, 0);
  } else if (!heard_) {
    heard_ = std::make_unique<SoundFeed>(2, Rate(), KeptSeconds);
  }
}

void Sound::Close() {
  if (device_ == 0) return;
  SDL_CloseAudioDevice(std::exchange(device_, 0));
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sound::SetPaused(bool paused, bool liveGoesOn) {
  mixer_->SetOnlyLive(paused);
  // `paused_` is about the card alone: when live sounds go on, it stays false, and so `Advance`
  // goes on, too.
  const bool stops = paused && !liveGoesOn;
  // The exchange comes first, so that `Advance` learns of the pause even where no card is wanted
  // and there is nothing to open or close.
  if (std::exchange(paused_, stops) == stops || !wantsDevice_) return;
  stops ? Close() : Open();
}

std::unique_ptr<SoundSource> Sound::MakeSource() {
  return std::unique_ptr<SoundSource>(new SoundSource(mixer_));
}

std::future<std::shared_ptr<const SoundClip>> Sound::Load(Path file) {
  return loader_->Pool.Run([file = std::move(file)] {
    return SoundClip::FromFile(file.filename().string(), ReadFile(file));
  });
}

int Sound::Rate() const {
  return mixer_->Rate();
}

void Sound::Advance(double seconds) {
  constexpr double TriesAgain = 5;
  if (!heard_ || paused_ || !(seconds > 0)) return;
  // Only a card that was once open is tried again; where the first try failed, `Advance` makes no
  // other.
  if (hadDevice_ && (without_ += seconds) >= TriesAgain) Open();
  // The card may just have come back. Its callback mixes from now on, and mixing here as well
  // would move the sounds on twice.
  if (!heard_) return;
  if (!mixer_->Mixes()) return mixer_->Pass(seconds);
  // Parts of a frame carry over: 0.01001 seconds at 48000 are 480.48 frames, of which 480 are
  // mixed now and 0.48 wait. After a long gap no more is mixed than `heard_` can keep.
  owed_ += std::min(seconds, KeptSeconds) * Rate();
  std::array<float, 2048> block;
  while (owed_ >= 1) {
    const std::size_t frames = std::min(block.size() / 2, static_cast<std::size_t>(owed_));
    mixer_->Mix(block.data(), frames);
    heard_->Push(std::span(block).first(frames * 2));
    owed_ -= static_cast<double>(frames);
  }
}

std::vector<float> Sound::TakeHeard() {
  std::vector<float> heard(heard_ ? heard_->Waiting() : 0);
  if (heard_) heard_->Take(heard);
  return heard;
}

}  // namespace engine
