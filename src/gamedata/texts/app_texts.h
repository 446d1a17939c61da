#pragma once

#include <filesystem>
#include <functional>
#include <string_view>

#include "gamedata/file_layouts.h"

namespace gamedata {

// The client's own words, for what the game's text files don't know. They speak English where a
// language lacks them. Any thread.
std::string_view BuiltInText(std::string_view key, TextLanguage language);  // empty: none
void EachBuiltInText(TextLanguage language,
                     const std::function<void(std::string_view key, std::string_view text)>& visit);

// The files of another folder, laid out as texts/words, come before the built-in ones: so a
// translator sees his words without building anything. At start, before anybody reads texts.
void ReadWords(const std::filesystem::path& folder);

}  // namespace gamedata
