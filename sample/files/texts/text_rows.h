#pragma once

#include <string_view>

#include "gamedata/texts/word_files.h"
#include "sample/files/game_files.h"

// The words of the interface, as rows of key, English, Korean.
namespace sample {

extern const std::string_view StartTexts, MessageTexts, LabelTexts, CommonTexts, OwnTexts;

GameFiles InterfaceTexts();

// What the texts of the whole game are called in other languages: the files of texts/words. On the
// left stands the English text, or the key of one that is translated differently elsewhere.
extern const std::span<const gamedata::WordFile> Translations;

}  // namespace sample
