#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view RussianPlay = R"(
)";

}  // namespace gamedata::words
