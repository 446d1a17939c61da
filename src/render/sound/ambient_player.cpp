/*
 * Plays the sounds of one area at a time. PlayAmbientFor drops the old ones and queues the new
 * entries, and Tick begins them as their clips become ready: as looping beds, or as timed sounds
 * that it counts down and plays again. Without regular calls of Tick nothing starts.
 */
#include "render/sound/ambient_player.h"

#include <fmt/format.h>
#include <utility>

#include "engine/core/random.h"
#include "engine/log/app_log.h"
#include "engine/sound/sound.h"
#include "render/sound/sound_player.h"

namespace render {

namespace {

constexpr int Beat = 2;  // seconds between two looks at what comes back

std::string FileOf(const AmbientEntry& entry) {
  return "env/" + entry.File;
}

}  // namespace

AmbientPlayer::AmbientPlayer(SoundPlayer& sounds, engine::Sound& sound, engine::Random& dice)
    : sounds_(sounds), sound_(sound), dice_(dice) {}

AmbientPlayer::~AmbientPlayer() = default;

void AmbientPlayer::Silence() {
  coming_.reset();
  beds_.clear();
  timed_.clear();
}

void AmbientPlayer::PlayAmbientFor(std::string_view area, bool night, double now) {
  // The exchange stands first so that the mark is used up by this call, even if the night turns
  // out to be right.
  const bool wrong = std::exchange(mayBeWrong_, false) && night != night_;
  if (area == area_ && !wrong) return;
  area_ = area;
  night_ = night;
  Silence();
  const auto* entries = off_ ? nullptr : Table.AmbientEntries(area, night);
  if (!entries) return;
  coming_ = *entries;
  nextTick_ = now + Beat;
}

// Long sounds are read aside, and begin when they are there.
void AmbientPlayer::TakeComing() {
  if (!coming_) return;
  std::erase_if(*coming_, [this](const AmbientEntry& entry) {
    const bool ready = sounds_.IsClipReady(FileOf(entry));
    if (ready) Begin(entry);
    return ready;
  });
  if (!coming_->empty()) return;
  engine::LogGame(fmt::format("Ambient {} {}: {} beds, {} timed", *area_, night_ ? "night" : "day",
                              beds_.size(), timed_.size()));
  coming_.reset();
}

void AmbientPlayer::Begin(const AmbientEntry& entry) {
  auto clip = sounds_.LoadClip(FileOf(entry));
  if (!clip) return;
  Source channel = sound_.MakeSource();
  channel->SetVolume(volume_);
  // No seconds mean a bed. A timed sound first waits for its least time.
  if (entry.Least != 0) {
    timed_.push_back({entry, std::move(channel), std::move(clip), entry.Least});
    return;
  }
  channel->SetLoop(true);
  channel->Play(std::move(clip));
  beds_.push_back(std::move(channel));
}

void AmbientPlayer::SetAmbientVolume(float volume, bool off) {
  if (off && !off_) Silence();
  // Forgetting the area makes the next PlayAmbientFor start it, though it is the same one.
  if (!off && off_) area_.reset();
  off_ = off;
  if (volume == volume_) return;
  volume_ = volume;
  for (const Source& bed : beds_) bed->SetVolume(volume);
  for (const Timed& timed : timed_) timed.Channel->SetVolume(volume);
}

void AmbientPlayer::Tick(double now) {
  if (off_) return;
  TakeComing();
  if (now < nextTick_) return;
  nextTick_ = now + Beat;
  for (Timed& timed : timed_) {
    // Counted in whole beats: 5 goes to 3, then 1, and the third beat plays, so 5 seconds become
    // about 6.
    if (timed.Countdown > Beat) {
      timed.Countdown -= Beat;
      continue;
    }
    timed.Channel->Play(timed.Clip);
    const auto& [file, least, most] = timed.Entry;
    timed.Countdown = least < most ? dice_.Integer(least, most) : least;
  }
}

}  // namespace render
