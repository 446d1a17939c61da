#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view ThaiPlay = R"(
)";

}  // namespace gamedata::words
