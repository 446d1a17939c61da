#include "gamedata/texts/app_texts.h"

#include <array>
#include <unordered_map>
#include <utility>

#include "engine/platform/texts.h"
#include "gamedata/texts/words/words.h"

namespace gamedata {
namespace {

using Words = std::array<std::string_view, TextColumns>;  // by language
using Table = std::unordered_map<std::string_view, Words>;

void Add(Table& table, TextLanguage language, std::string_view source) {
  for (std::string_view line : engine::SplitLines(source)) {
    const std::size_t bar = line.find('|');
    if (bar == std::string_view::npos) continue;
    table[engine::Trim(line.substr(0, bar))][static_cast<int>(language)] =
        engine::Trim(line.substr(bar + 1));
  }
}

const Table& AllTexts() {
  static const Table all = [] {
    Table table;
    using enum TextLanguage;
    for (const auto& [language, source] : {
             std::pair(English, words::EnglishStart),
             {English, words::EnglishPlay},
             {English, words::EnglishAutomation},
             {English, words::EnglishWindows},
             {Korean, words::KoreanStart},
             {Chinese, words::ChineseStart},
             {Unnamed, words::ChineseStart},
             {Japanese, words::JapaneseStart},
             {Vietnamese, words::VietnameseStart},
             {Thai, words::ThaiStart},
             {Russian, words::RussianStart},
             {Turkish, words::TurkishStart},
             {Spanish, words::SpanishStart},
             {Arabic, words::ArabicStart},
             {German, words::GermanStart},
             {Korean, words::KoreanPlay},
             {Chinese, words::ChinesePlay},
             {Unnamed, words::ChinesePlay},
             {Japanese, words::JapanesePlay},
             {Vietnamese, words::VietnamesePlay},
             {Thai, words::ThaiPlay},
             {Russian, words::RussianPlay},
             {Turkish, words::TurkishPlay},
             {Spanish, words::SpanishPlay},
             {Arabic, words::ArabicPlay},
             {German, words::GermanPlay},
             {Korean, words::KoreanWindows},
             {Chinese, words::ChineseWindows},
             {Unnamed, words::ChineseWindows},
             {Japanese, words::JapaneseWindows},
             {Vietnamese, words::VietnameseWindows},
             {Thai, words::ThaiWindows},
             {Russian, words::RussianWindows},
             {Turkish, words::TurkishWindows},
             {Spanish, words::SpanishWindows},
             {Arabic, words::ArabicWindows},
             {German, words::GermanWindows},
         })
      Add(table, language, source);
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
  const auto found = AllTexts().find(key);
  return found == AllTexts().end() ? std::string_view() : In(language, found->second);
}

void EachBuiltInText(
    TextLanguage language,
    const std::function<void(std::string_view key, std::string_view text)>& visit) {
  for (const auto& [key, words] : AllTexts()) visit(key, In(language, words));
}

}  // namespace gamedata
