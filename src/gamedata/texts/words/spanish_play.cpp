#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view SpanishPlay = R"(
)";

}  // namespace gamedata::words
