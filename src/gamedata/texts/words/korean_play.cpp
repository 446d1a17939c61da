#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view KoreanPlay = R"(
)";

}  // namespace gamedata::words
