#pragma once

#include <string_view>

#include "sample/files/game_files.h"

// The words of the interface, as rows of key, English, Korean.
namespace sample {

extern const std::string_view OtherLanguages;  // for some of them
extern const std::string_view StartTexts, MessageTexts, LabelTexts, CommonTexts, OwnTexts;

GameFiles InterfaceTexts();

}  // namespace sample
