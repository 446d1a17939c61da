#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view TurkishPlay = R"(
)";

}  // namespace gamedata::words
