#pragma once

#include <array>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "gamedata/file_layouts.h"
#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// What one text file says in one language.
struct TextPart {
  TextArena Memory;
  std::vector<std::pair<std::string_view, std::string_view>> Texts;  // key, text
  std::array<int, TextColumns> Translations{};                       // own words, by column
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
    const auto found = texts_.find(key);
    return found == texts_.end() ? std::string_view() : found->second;
  }
  TextLanguage Language() const { return language_; }
  std::size_t Count() const { return texts_.size(); }
  // How many texts the game's files translate into the language of a column.
  int Translations(int column) const {
    return column >= 0 && column < TextColumns ? translations_[column] : 0;
  }

 private:
  void AddGuardAliases();

  std::vector<TextArena> memory_;
  std::unordered_map<std::string_view, std::string_view> texts_;
  std::array<int, TextColumns> translations_{};
  TextLanguage language_ = TextLanguage::English;
};

}  // namespace gamedata
