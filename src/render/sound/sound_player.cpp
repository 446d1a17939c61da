/*
 * Requests by key go through FindEffectSoundRow, which draws one of the fitting table rows and
 * passes its file to PlaySound; requests by file start there. Play then loads the clip, works out
 * level and pan, and takes a channel. Clips and table are cached until the game data has a new
 * generation, which Forget checks before each use of them. A clip can be read ahead on the
 * reader's thread, and its result waits in a future until LoadClip takes it.
 */
#include "render/sound/sound_player.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <stdexcept>

#include "engine/core/random.h"
#include "engine/log/app_log.h"
#include "engine/platform/texts.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_file.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_snapshot.h"
#include "render/sound/sound_levels.h"
#include "world/terrain/view_state.h"

namespace render {
namespace {

constexpr std::size_t MostChannels = 32;
constexpr float Earshot = 600;  // world units; the table isn't asked beyond
constexpr const char* Table = "server_dep/dezozoru/textdata/effectsound.txt";

// Games bring plain PCM; whatever else a file holds is a mistake worth a line in the log. Throws
// that line.
std::shared_ptr<const engine::SoundClip> ReadClip(const gamedata::GameSnapshot* files,
                                                  const std::string& name) {
  auto bytes = files ? files->TryReadFile("prim/snd/" + name) : std::nullopt;
  if (!bytes) throw std::runtime_error("Sound missing: " + name);
  // Errors from opening or decoding end in the same "Sound format" line as a wrong coding, so
  // callers see one kind of failure for a file that exists.
  try {
    const int format = engine::SoundFile(*bytes).Info().format;
    const int coding = format & SF_FORMAT_SUBMASK;
    if ((format & SF_FORMAT_TYPEMASK) == SF_FORMAT_WAV &&
        (coding == SF_FORMAT_PCM_U8 || coding == SF_FORMAT_PCM_16 || coding == SF_FORMAT_PCM_24 ||
         coding == SF_FORMAT_PCM_32))
      return engine::SoundClip::FromFile(name, std::move(*bytes));
  } catch (const std::exception&) {
    // Told below, like every other file that can't be played.
  }
  throw std::runtime_error("Sound format: " + name);
}

}  // namespace

SoundPlayer::SoundPlayer(const gamedata::GameDataContext& data, engine::Sound& sound,
                         engine::Random& dice)
    : data_(data), sound_(sound), dice_(dice) {}
SoundPlayer::~SoundPlayer() = default;

void SoundPlayer::PlaySound(std::string_view file, int volume, Place at, std::string_view key) {
  if (!View || View->IsHeard()) Play(file, volume, at, key);
}

void SoundPlayer::PlayAlarm(std::string_view file) {
  if (!View || !View->Away) Play(file, 100, {}, {});
}

// Every test that can drop the sound comes before a channel is taken, so a sound nobody would hear
// never pushes out another. A volume of 150 counts as 100, and one of 0 or less doesn't even load
// the clip.
void SoundPlayer::Play(std::string_view file, int volume, Place at, std::string_view key) {
  const float fraction = std::clamp(static_cast<float>(volume) / 100, 0.0f, 1.0f);
  if (fraction <= 0) return;
  const auto clip = LoadClip(file);
  if (!clip) return;
  int distance = 0;
  float pan = 0;
  if (at) {
    const auto listener = FindListener ? FindListener() : std::nullopt;
    // Without a listener neither loudness nor side can be told, so a sound with a place is
    // dropped; flat ones never ask.
    if (!listener) return;
    const engine::Vec3 offset = *at - listener->Position;
    distance = sound_levels::DistanceAttenuation(glm::length(offset));
    pan = sound_levels::PanFromOffset(glm::dot(offset, listener->Right));
  }
  const auto total =
      sound_levels::CombineLevels(distance, sound_levels::MasterAttenuation(Volume), fraction);
  if (!total) return;
  Channel* channel = AcquireChannel(*total);
  if (!channel) return;
  // Kept for Tick, which works out the level again when `Volume` changes. The distance stays that
  // of the start, even if the listener moves.
  channel->Distance = distance;
  channel->Fraction = fraction;
  channel->Total = *total;
  // The channel may still play the sound it loses. Volume and pan are set before Play, so the new
  // clip doesn't begin with the old ones.
  channel->Source->Stop();
  channel->Source->SetVolume(sound_levels::LevelToVolume(*total));
  channel->Source->SetPan(pan);
  channel->Source->Play(clip);
  if (OnPlay) OnPlay(file);
  if (!LogsSounds) return;
  const std::string place =
      at ? fmt::format("at ({:.0f}, {:.0f}, {:.0f})", at->x, at->y, at->z) : std::string("2D");
  engine::AppendLogLine(fmt::format("Sound {} vol {} {} mB {}{}{}", file, volume, *total, place,
                                    key.empty() ? "" : " key ", key));
}

void SoundPlayer::PlaySoundAt(std::string_view file, engine::Vec3 at) {
  PlaySound(engine::ReplaceAll(file, "\\", "/"), 100, at);
}

// Idle channels go first, so the old `Total` of a finished sound never counts. With all 32 busy,
// the new sound must be truly louder: at -1200 against a quietest of -1200 it gets null, at -1100
// it takes the place. The pointer holds only until the next channel is added.
SoundPlayer::Channel* SoundPlayer::AcquireChannel(int total) {
  for (Channel& channel : channels_)
    if (!channel.Source->IsPlaying()) return &channel;
  if (channels_.size() < MostChannels) {
    channels_.push_back({sound_.MakeSource()});
    return &channels_.back();
  }
  Channel& quietest =
      *std::min_element(channels_.begin(), channels_.end(),
                        [](const Channel& a, const Channel& b) { return a.Total < b.Total; });
  return quietest.Total < total ? &quietest : nullptr;
}

// Between 300 and 600 units a row is still drawn, its turn used and true returned, though Play
// then finds the level too low to be heard.
bool SoundPlayer::FindEffectSoundRow(const SoundKeys& keys, Place at) {
  if (View && !View->IsHeard()) return false;
  if (at && FindListener)
    if (const auto listener = FindListener())
      if (glm::length(*at - listener->Position) > Earshot) return false;
  EffectSoundTable* table = LoadEffectSoundTable();
  if (!table) return false;
  const auto& rows = table->FindSoundRows(keys);
  const auto name = [&] { return fmt::format("{}", fmt::join(keys, ":")); };
  if (rows.empty()) {
    if (LogsSounds) engine::AppendLogLine("Sound key " + name() + " no row");
    return false;
  }
  // The index relies on Integer leaving out its upper bound: three rows give 0 to 2.
  EffectSoundRow& row = *rows[dice_.Integer(0, static_cast<int>(rows.size()))];
  if (row.TakeTurn())
    PlaySound(row.File, row.Volume, at, LogsSounds ? name() : std::string());
  else if (LogsSounds)
    engine::AppendLogLine("Sound key " + name() + " blank");
  return true;
}

void SoundPlayer::PlayUiSound(std::string_view event) {
  FindEffectSoundRow({"UI", event, "*", "*", "*", "*"});
}

// Doesn't ask TakeTurn, so a row's `SkipCount` holds nothing back here. The clip is loaded before
// the answer, so a missing or damaged file gives false.
bool SoundPlayer::TryPlayUiSound(std::string_view event) {
  EffectSoundTable* table = LoadEffectSoundTable();
  if (!table) return false;
  const auto& rows = table->FindSoundRows({"UI", event, "*", "*", "*", "*"});
  if (rows.empty()) return false;
  const EffectSoundRow& row = *rows[dice_.Integer(0, static_cast<int>(rows.size()))];
  if (!LoadClip(row.File)) return false;
  PlaySound(row.File, row.Volume);
  return true;
}

void SoundPlayer::PlayItemSound(std::string_view event, std::string_view kind) {
  FindEffectSoundRow({"ITEM", event, "*", kind, "*", "*"});
}

// Asks with the narrowest keys first and falls back to the general ones. A monster's "voc_shout"
// tries its skill's sound as third key, then "*"; a critical "voc_moan" tries "CRITYCAL" as fourth
// key, then "NORMAL". The tests use the event as it came, and only the table gets it in capitals.
void SoundPlayer::PlayVoice(const Voice& voice, engine::Vec3 at) {
  const std::string event = engine::ToUpper(voice.Event);
  const bool cries = voice.Event.starts_with("voc_shout") && !voice.OfPlayer;
  const bool moans = voice.Event == "voc_moan";
  const auto play = [&](std::string_view third, std::string_view fourth) {
    return FindEffectSoundRow({voice.Category, event, third, fourth, "-", "-"}, at);
  };
  if (cries && !voice.SkillSound.empty() && play(voice.SkillSound, "-")) return;
  if (moans && voice.Critical && play("-", "CRITYCAL")) return;
  play(cries ? "*" : "-", moans ? "NORMAL" : "-");
}

std::string SoundPlayer::ResolveSoundCategory(std::string_view soundSet,
                                              std::string_view codeName) {
  const EffectSoundTable* table = LoadEffectSoundTable();
  return table ? table->ResolveCategory(soundSet, codeName) : std::string();
}

// New game files bring new sounds.
void SoundPlayer::Forget() {
  // Also drops the table, so pointers to it or its rows must not be kept across a change of
  // generation.
  if (generation_ == data_.Generation()) return;
  generation_ = data_.Generation();
  clips_.clear();
  table_.reset();
  tableRead_ = false;
}

// True also for a file that failed to read: the error stays in the future until LoadClip takes and
// logs it. The task holds the snapshot itself, which keeps the files alive while it reads.
bool SoundPlayer::IsClipReady(std::string_view file) {
  Forget();
  auto known = clips_.find(file);
  if (known == clips_.end()) {
    known = clips_.try_emplace(std::string(file)).first;
    known->second.Reading = reader_.Run(
        [files = data_.Snapshot(), name = known->first] { return ReadClip(files.get(), name); });
  }
  const auto& reading = known->second.Reading;
  return !reading.valid() || reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

// A new name is read at once, one being read aside is waited for, and a known one comes from the
// cache. After a failure the entry stays with a null clip, so the file is neither read nor logged
// again until Forget clears it.
std::shared_ptr<const engine::SoundClip> SoundPlayer::LoadClip(std::string_view file) {
  Forget();
  auto known = clips_.find(file);
  const bool isNew = known == clips_.end();
  if (isNew) known = clips_.try_emplace(std::string(file)).first;
  KnownClip& clip = known->second;
  try {
    if (isNew)
      clip.Clip = ReadClip(data_.Snapshot().get(), known->first);
    else if (clip.Reading.valid())
      clip.Clip = clip.Reading.get();
  } catch (const std::exception& error) {
    engine::AppendLogLine(error.what());
  }
  return clip.Clip;
}

EffectSoundTable* SoundPlayer::LoadEffectSoundTable() {
  Forget();
  // `tableRead_` is set only once there is a snapshot: before that each call tries again,
  // afterwards a missing table stays null without another read.
  const auto snapshot = tableRead_ ? nullptr : data_.Snapshot();
  if (snapshot) {
    tableRead_ = true;
    if (const auto file = snapshot->TryReadFile(Table))
      table_ = std::make_unique<EffectSoundTable>(*file);
  }
  return table_.get();
}

void SoundPlayer::Tick() {
  if (Volume == appliedVolume_) return;
  appliedVolume_ = Volume;
  const int master = sound_levels::MasterAttenuation(Volume);
  for (Channel& channel : channels_) {
    if (!channel.Source->IsPlaying()) continue;
    // At zero volume sounds end for good. One that is merely too faint plays on in silence and can
    // be heard again when `Volume` rises.
    if (master <= sound_levels::Silence) {
      channel.Source->Stop();
      continue;
    }
    channel.Total = sound_levels::CombineLevels(channel.Distance, master, channel.Fraction)
                        .value_or(sound_levels::Silence);
    channel.Source->SetVolume(sound_levels::LevelToVolume(channel.Total));
  }
}

}  // namespace render
