/*
 * Reads lines of a key, a bar and words into one row per key with a column per language. Files add
 * up in this table: each Add writes only the columns of its own language, so the order of files
 * decides who wins for the same key and language. Only views are stored, both of keys and of
 * words.
 */
#include "gamedata/texts/word_files.h"

#include <utility>

#include "engine/platform/texts.h"

namespace gamedata {
namespace {

// Names are compared as they are, in lower case. Chinese is there twice, so one file fills two
// columns.
constexpr std::pair<std::string_view, TextLanguage> Languages[] = {
    {"english", TextLanguage::English},       {"korean", TextLanguage::Korean},
    {"chinese", TextLanguage::Chinese},       {"chinese", TextLanguage::Unnamed},
    {"japanese", TextLanguage::Japanese},     {"thai", TextLanguage::Thai},
    {"vietnamese", TextLanguage::Vietnamese}, {"russian", TextLanguage::Russian},
    {"turkish", TextLanguage::Turkish},       {"spanish", TextLanguage::Spanish},
    {"arabic", TextLanguage::Arabic},         {"german", TextLanguage::German},
};

}  // namespace

WordTable::WordTable(std::span<const WordFile> files) {
  for (const WordFile& file : files) Add(file);
}

void WordTable::Add(const WordFile& file) {
  for (const std::string_view line : engine::SplitLines(file.Words)) {
    // The first bar parts key and words, so "KEY | a|b" gives "a|b". Lines without a bar, such as
    // blank ones, are passed over.
    const std::size_t bar = line.find('|');
    if (bar == std::string_view::npos) continue;
    // Makes the row if the key is new. If it isn't, the map keeps the view of the first file's
    // key, so that text must stay even when all its words are replaced.
    Words& words = all_[engine::Trim(line.substr(0, bar))];
    // Goes on after a match, for a language with two columns. Nothing after the bar empties the
    // column, and a reader then gets the English words. A file of an unlisted language adds its
    // keys without any words.
    for (const auto& [name, column] : Languages)
      if (name == file.Language)
        words[static_cast<std::size_t>(column)] = engine::Trim(line.substr(bar + 1));
  }
}

const WordTable::Words* WordTable::Find(std::string_view key) const {
  const auto found = all_.find(key);
  // The row keeps its address when others are added, but a later Add may change the words in it.
  return found == all_.end() ? nullptr : &found->second;
}

}  // namespace gamedata
