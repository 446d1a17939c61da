#pragma once

#include <string_view>

// The built-in texts as they stand in the sources: a line each, the key, "|", the words.
namespace gamedata::words {

extern const std::string_view EnglishStart, EnglishPlay, EnglishAutomation;
// The start screens, in every language that the client offers.
extern const std::string_view KoreanStart, ChineseStart, JapaneseStart, VietnameseStart, ThaiStart,
    RussianStart, TurkishStart, SpanishStart, ArabicStart, GermanStart;

}  // namespace gamedata::words
