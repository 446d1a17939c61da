#pragma once

#include <string_view>

// The built-in texts as they stand in the sources: a line each, the key, "|", the words.
namespace gamedata::words {

extern const std::string_view EnglishStart, EnglishPlay, EnglishAutomation;
// The start screens, in every language that the client offers.
extern const std::string_view KoreanStart, ChineseStart, JapaneseStart, VietnameseStart, ThaiStart,
    RussianStart, TurkishStart, SpanishStart, ArabicStart, GermanStart;
// Windows and messages of play.
extern const std::string_view KoreanPlay, ChinesePlay, JapanesePlay, VietnamesePlay, ThaiPlay,
    RussianPlay, TurkishPlay, SpanishPlay, ArabicPlay, GermanPlay;
// Short words on the game's windows, whose English is their key.
extern const std::string_view EnglishWindows, KoreanWindows, ChineseWindows, JapaneseWindows,
    VietnameseWindows, ThaiWindows, RussianWindows, TurkishWindows, SpanishWindows, ArabicWindows,
    GermanWindows;

}  // namespace gamedata::words
