/*
 * Looks up the client's own words by key and language in one table that every function here
 * shares. The table is built from WordFiles on first use, and ReadWords lays the files of a folder
 * over it. Nothing here locks, so ReadWords has to finish before other threads read.
 */
#include "gamedata/texts/app_texts.h"

#include <deque>
#include <string>

#include "engine/platform/files.h"
#include "gamedata/texts/word_files.h"

namespace gamedata {
namespace {

WordTable& AllTexts() {
  // Built by the first call, whichever function makes it. The language lets only one thread build
  // it while others wait.
  static WordTable all(WordFiles);
  return all;
}

std::string_view In(TextLanguage language, const WordTable::Words& words) {
  const std::string_view text = words[static_cast<std::size_t>(language)];
  // Still empty if English has no words either, which a caller can't tell from an unknown key.
  return text.empty() ? words[static_cast<std::size_t>(TextLanguage::English)] : text;
}

}  // namespace

std::string_view BuiltInText(std::string_view key, TextLanguage language) {
  const WordTable::Words* words = AllTexts().Find(key);
  return words ? In(language, *words) : std::string_view();
}

void EachBuiltInText(
    TextLanguage language,
    const std::function<void(std::string_view key, std::string_view text)>& visit) {
  // The order is that of a hash map, so visit can't count on any. A key without words in the
  // language or in English comes with an empty text.
  for (const auto& [key, words] : AllTexts().All()) visit(key, In(language, words));
}

void ReadWords(const std::filesystem::path& folder) {
  // The table keeps views into these strings. A deque leaves its elements in place as it grows,
  // while a vector would move them and leave the views of short texts dangling.
  static std::deque<std::string> kept;
  // A missing folder is no error: the built-in words simply stay as they are.
  if (!is_directory(folder)) return;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".txt") continue;
    // Only the file's name tells the language, so "german.txt" counts as German in whatever
    // subfolder it lies. Add merely compares this name, so it may end with the loop's turn, unlike
    // the file's text.
    const std::string language = entry.path().stem().string();
    AllTexts().Add({language, kept.emplace_back(engine::ReadTextFile(entry.path()))});
  }
}

}  // namespace gamedata
