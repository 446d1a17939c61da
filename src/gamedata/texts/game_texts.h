#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

#include "gamedata/file_layouts.h"
#include "gamedata/number_index.h"
#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// What one text file says in one language. A third of it would be keys, which nobody reads: 64 bits
// of hash tell them apart well enough.
struct TextPart {
  struct Row {
    std::uint64_t Key;
    std::string_view Text;
  };
  struct Alias {
    std::uint64_t Key, Of;
  };
  TextArena Memory;
  std::vector<Row> Rows;
  std::vector<Alias> Aliases;
  std::array<int, TextColumns> Translations{};  // own words, by column
};
TextPart ReadTextPart(TextTableReader& table, TextLanguage language);

// The words of the game by their keys, in one language: those of its files, and the client's own
// where the files have none. Never changes once it's made.
class GameTexts {
 public:
  GameTexts() = default;
  // Later parts win. Only the first `counted` parts count as translations.
  GameTexts(std::vector<TextPart> parts, std::size_t counted, TextLanguage language);

  std::string_view Text(std::string_view key) const {  // empty: none
    const TextPart::Row* row = Find(NumberIndex::HashOf(key));
    return row ? row->Text : std::string_view();
  }
  TextLanguage Language() const { return language_; }
  std::size_t Count() const { return texts_.size(); }
  // How many texts the game's files translate into the language of a column.
  int Translations(int column) const {
    return column >= 0 && column < TextColumns ? translations_[column] : 0;
  }

 private:
  const TextPart::Row* Find(std::uint64_t key) const;
  void Put(const TextPart::Row& row, bool replaces);

  std::vector<TextArena> memory_;
  std::vector<TextPart::Row> texts_;
  NumberIndex numbers_;
  std::array<int, TextColumns> translations_{};
  TextLanguage language_ = TextLanguage::English;
};

}  // namespace gamedata
