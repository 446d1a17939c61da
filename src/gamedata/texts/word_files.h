#pragma once

#include <span>
#include <string_view>

namespace gamedata {

// The files of texts/words as they stand: a line each, the key, "|", the words.
struct WordFile {
  std::string_view Language;  // "german"
  std::string_view Words;
};
extern const std::span<const WordFile> WordFiles;

}  // namespace gamedata
