/*
 * Finds the sound rows that fit a set of keys, and sorts event names into kinds of sound. The
 * constructor files rows under category and event joined together; FindSoundRows goes to that
 * group and compares the remaining keys. ResolveCategory and BuildSwingSoundKeys prepare keys for
 * such a search. Joined keys and search results live in shared buffers, so a result lasts until
 * the next search.
 */
#include "render/sound/effect_sound_table.h"

#include <algorithm>

#include "engine/platform/numbers.h"
#include "engine/platform/patterns.h"
#include "engine/platform/texts.h"

namespace render {
namespace {

constexpr std::size_t Columns = 11;
constexpr int MostSkipped = 32767;

bool IsDigit(char letter) {
  return letter >= '0' && letter <= '9';
}

int NumberIn(std::string_view field) {
  return engine::ParseInteger<int>(field).value_or(0);
}

}  // namespace

// After a turn, SkipCount calls are refused: with 2 it goes yes, no, no, yes. The count is kept in
// the row, which is why searches hand out pointers to the rows themselves.
bool EffectSoundRow::TakeTurn() {
  if (--countdown_ >= 0) return false;
  countdown_ = SkipCount;
  return true;
}

const std::string& EffectSoundTable::JoinKeys(std::string_view category, std::string_view event) {
  return joined_.assign(category).append("|").append(event);
}

EffectSoundTable::EffectSoundTable(engine::ByteView file) {
  const std::string_view text(reinterpret_cast<const char*>(file.data()), file.size());
  for (const std::string_view line : engine::SplitLines(text)) {
    const auto fields = engine::Split(line, '\t');
    if (fields.size() < Columns || fields[0].starts_with("//")) continue;
    if (fields[1].empty() || fields[2].empty() || fields[9].empty()) continue;
    EffectSoundRow row;
    for (std::size_t i = 0; i < row.Keys.size(); ++i) row.Keys[i] = fields[i + 1];
    // A field that is no number counts as 0, so the row then skips nothing.
    row.SkipCount = std::clamp(NumberIn(fields[7]), 0, MostSkipped);
    row.File = std::string(fields[8]).append(fields[9]);
    std::replace(row.File.begin(), row.File.end(), '\\', '/');
    row.File = engine::ToLower(row.File);
    row.Volume = NumberIn(fields[10]);
    // Has to come before the row is moved away below.
    categories_.insert(row.Keys[0]);
    rows_[JoinKeys(fields[1], fields[2])].push_back(std::move(row));
    ++count_;
  }
}

const std::vector<EffectSoundRow*>& EffectSoundTable::FindSoundRows(const SoundKeys& keys) {
  found_.clear();
  const auto rows = rows_.find(JoinKeys(keys[0], keys[1]));
  if (rows == rows_.end()) return found_;
  // A star in the question fits whatever the row has; a star in a row is compared like other text.
  // The first two keys must match exactly, as they choose the group.
  for (EffectSoundRow& row : rows->second) {
    bool fits = true;
    for (std::size_t i = 2; i < keys.size(); ++i)
      fits = fits && (keys[i] == "*" || keys[i] == row.Keys[i]);
    if (fits) found_.push_back(&row);
  }
  return found_;
}

std::string EffectSoundTable::ResolveCategory(std::string_view soundSet,
                                              std::string_view codeName) const {
  if (!soundSet.empty() && HasSoundCategory(soundSet)) return std::string(soundSet);
  if (codeName.empty()) return {};
  if (HasSoundCategory(codeName)) return std::string(codeName);
  static const engine::Pattern endings("(_L\\d+|_CLON|_\\d+)+$");
  std::string bare(codeName);
  // Cuts a whole run of endings at once: MOB_CH_TIGER_L2_CLON becomes MOB_CH_TIGER, and if that
  // has no sounds, MOB_TIGER is tried below.
  if (const auto match = endings.Find(codeName)) bare.resize(match->Position);
  if (HasSoundCategory(bare)) return bare;
  bare = engine::ReplaceAll(bare, "MOB_CH_", "MOB_");
  return HasSoundCategory(bare) ? bare : std::string();
}

bool EffectSoundTable::BuildSwingSoundKeys(std::string_view event, std::string_view skillKind,
                                           std::string_view weapon, bool berserk, SwingKeys& keys) {
  // Done before the check, so that the keys are filled even when the answer is false.
  keys.Keys.fill("-");
  if (!IsSwingSound(event)) return false;
  const auto orNone = [](std::string_view text) { return text.empty() ? "-" : std::string(text); };
  // Comes before the general case, which would ask for the event's own name. These share
  // SND_SWING3, with a star in the third key.
  if (event.starts_with("snd_swing_s")) {
    keys.Keys = {"SND_SWING3", "-", "*", orNone(weapon), "-"};
    return true;
  }
  keys.Keys[0] = engine::ToUpper(event);
  // Either the skill or the weapon is asked for, and the other stays "-": snd_swing1 with SWORD
  // gives SND_SWING1, -, SWORD, -, -.
  if (berserk)
    keys.Keys[1] = orNone(skillKind);
  else
    keys.Keys[2] = orNone(weapon);
  return true;
}

bool FootstepSound(std::string_view event) {
  // The digit is required: snd_walk1 is a footstep, snd_walk is not.
  return event.size() >= 2 && IsDigit(event.back()) &&
         (event.starts_with("snd_walk") || event.starts_with("snd_run"));
}

bool IsStandSound(std::string_view event) {
  constexpr std::string_view Stand = "snd_stand";
  if (event == Stand) return true;
  // One digit from 1 to 4 may follow, so snd_stand5 and snd_stand12 are refused.
  return event.size() == Stand.size() + 1 && event.starts_with(Stand) && event.back() >= '1' &&
         event.back() <= '4';
}

bool IsSwingSound(std::string_view event) {
  return event.size() >= 10 && event.starts_with("snd_swing") && IsDigit(event.back());
}

bool IsVoiceSound(std::string_view event) {
  constexpr std::string_view Voices[] = {"voc_death", "voc_shout1", "voc_shout2", "voc_avoid",
                                         "voc_moan",  "snd_death",  "snd_death1", "snd_death2"};
  return std::find(std::begin(Voices), std::end(Voices), event) != std::end(Voices);
}

}  // namespace render
