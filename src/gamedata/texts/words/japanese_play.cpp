/*
 * Defines the Japanese play table as a text block without rows, so it contributes no key and no
 * wording.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

// The string is not empty in the C++ sense: it holds the one line break between the brackets, so
// size() is 1 and empty() is false. Code that wants to know whether there are rows has to look for
// them and not test empty().
const std::string_view JapanesePlay = R"(
)";

}  // namespace gamedata::words
