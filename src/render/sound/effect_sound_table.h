#pragma once

#include <array>
#include <cstddef>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/platform/bytes.h"

namespace render {

// Category, event and four more that narrow it down. In a request "*" fits everything; in the table
// it is a letter like others.
using SoundKeys = std::array<std::string_view, 6>;

struct EffectSoundRow {
  std::array<std::string, 6> Keys;
  int SkipCount = 0;  // picks between two plays
  std::string File;   // below "prim/snd/"
  int Volume = 0;     // %

  // Whether this pick plays: the first does, then one after each `SkipCount`.
  bool TakeTurn();

 private:
  int countdown_ = 0;
};

// Which file sounds when. Read from the game's effectsound.txt.
class EffectSoundTable {
 public:
  explicit EffectSoundTable(engine::ByteView file);

  // The list holds until the next question.
  const std::vector<EffectSoundRow*>& FindSoundRows(const SoundKeys& keys);
  bool HasSoundCategory(std::string_view name) const { return categories_.contains(name); }
  // The category for an object: its sound set, else its code name, whole or without its endings.
  // Empty: none.
  std::string ResolveCategory(std::string_view soundSet, std::string_view codeName) const;
  std::size_t RowCount() const { return count_; }

  // Keys 2 to 6 of a swing's sound in the category "PLAYER"; false when the event is no swing.
  struct SwingKeys {
    std::array<std::string, 5> Keys;
  };
  static bool BuildSwingSoundKeys(std::string_view event, std::string_view skillKind,
                                  std::string_view weapon, bool berserk, SwingKeys& keys);

 private:
  struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const {
      return std::hash<std::string_view>()(text);
    }
  };
  const std::string& JoinKeys(std::string_view category, std::string_view event);

  std::unordered_map<std::string, std::vector<EffectSoundRow>, Hash, std::equal_to<>> rows_;
  std::unordered_set<std::string, Hash, std::equal_to<>> categories_;
  std::size_t count_ = 0;
  // Of the last question; every step that somebody takes asks one.
  std::string joined_;
  std::vector<EffectSoundRow*> found_;
};

// What the events of animations mean, by their names.
bool FootstepSound(std::string_view event);
bool IsStandSound(std::string_view event);
bool IsSwingSound(std::string_view event);
bool IsVoiceSound(std::string_view event);

}  // namespace render
