/*
 * The Chinese table for play has no rows, just one line break.
 */
#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view ChinesePlay = R"(
)";

}  // namespace gamedata::words
