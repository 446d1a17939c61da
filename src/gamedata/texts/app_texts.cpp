#include "gamedata/texts/app_texts.h"

#include <array>
#include <deque>
#include <string>
#include <unordered_map>
#include <utility>

#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "gamedata/texts/word_files.h"

namespace gamedata {
namespace {

using Words = std::array<std::string_view, TextColumns>;  // by language
using Table = std::unordered_map<std::string_view, Words>;

constexpr std::pair<std::string_view, TextLanguage> Languages[] = {
    {"english", TextLanguage::English},       {"korean", TextLanguage::Korean},
    {"chinese", TextLanguage::Chinese},       {"chinese", TextLanguage::Unnamed},
    {"japanese", TextLanguage::Japanese},     {"thai", TextLanguage::Thai},
    {"vietnamese", TextLanguage::Vietnamese}, {"russian", TextLanguage::Russian},
    {"turkish", TextLanguage::Turkish},       {"spanish", TextLanguage::Spanish},
    {"arabic", TextLanguage::Arabic},         {"german", TextLanguage::German},
};

void Add(Table& table, std::string_view language, std::string_view source) {
  for (std::string_view line : engine::SplitLines(source)) {
    const std::size_t bar = line.find('|');
    if (bar == std::string_view::npos) continue;
    Words& words = table[engine::Trim(line.substr(0, bar))];
    for (const auto& [name, column] : Languages)
      if (name == language) words[static_cast<int>(column)] = engine::Trim(line.substr(bar + 1));
  }
}

Table& AllTexts() {
  static Table all = [] {
    Table table;
    for (const WordFile& file : WordFiles) Add(table, file.Language, file.Words);
    return table;
  }();
  return all;
}

std::string_view In(TextLanguage language, const Words& words) {
  const std::string_view text = words[static_cast<int>(language)];
  return text.empty() ? words[static_cast<int>(TextLanguage::English)] : text;
}

}  // namespace

std::string_view BuiltInText(std::string_view key, TextLanguage language) {
  const Table& all = AllTexts();
  const auto found = all.find(key);
  return found == all.end() ? std::string_view() : In(language, found->second);
}

void EachBuiltInText(
    TextLanguage language,
    const std::function<void(std::string_view key, std::string_view text)>& visit) {
  for (const auto& [key, words] : AllTexts()) visit(key, In(language, words));
}

void ReadWords(const std::filesystem::path& folder) {
  static std::deque<std::string> kept;
  if (!is_directory(folder)) return;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".txt")
      Add(AllTexts(), entry.path().stem().string(),
          kept.emplace_back(engine::ReadTextFile(entry.path())));
}

}  // namespace gamedata
