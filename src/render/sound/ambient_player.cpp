#include "render/sound/ambient_player.h"

#include <fmt/format.h>

#include "engine/core/random.h"
#include "engine/log/log.h"
#include "engine/sound/sound.h"
#include "render/sound/sound_player.h"

namespace render {

namespace {

constexpr int Beat = 2;  // seconds between two looks at what comes back

}  // namespace

AmbientPlayer::AmbientPlayer(SoundPlayer& sounds, engine::Sound& sound, engine::Random& dice)
    : sounds_(sounds), sound_(sound), dice_(dice) {}

AmbientPlayer::~AmbientPlayer() = default;

void AmbientPlayer::Silence() {
  beds_.clear();
  timed_.clear();
}

void AmbientPlayer::PlayAmbientFor(std::string_view area, bool night, double now) {
  if (area == area_) return;
  area_ = area;
  Silence();
  const auto* entries = off_ ? nullptr : Table.AmbientEntries(area, night);
  if (!entries) return;
  for (const AmbientEntry& entry : *entries) {
    auto clip = sounds_.LoadClip("env/" + entry.File);
    if (!clip) continue;
    Source channel = sound_.MakeSource();
    channel->SetVolume(volume_);
    if (entry.Least != 0) {
      timed_.push_back({entry, std::move(channel), std::move(clip), entry.Least});
      continue;
    }
    channel->SetLoop(true);
    channel->Play(std::move(clip));
    beds_.push_back(std::move(channel));
  }
  engine::Log(fmt::format("[Tornvale] Ambient {} {}: {} beds, {} timed", area,
                          night ? "night" : "day", beds_.size(), timed_.size()));
  nextTick_ = now + Beat;
}

void AmbientPlayer::SetAmbientVolume(float volume, bool off) {
  if (off && !off_) Silence();
  off_ = off;
  if (volume == volume_) return;
  volume_ = volume;
  for (const Source& bed : beds_) bed->SetVolume(volume);
  for (const Timed& timed : timed_) timed.Channel->SetVolume(volume);
}

void AmbientPlayer::Tick(double now) {
  if (off_ || now < nextTick_) return;
  nextTick_ = now + Beat;
  for (Timed& timed : timed_) {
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
