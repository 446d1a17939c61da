#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view GermanPlay = R"(
)";

}  // namespace gamedata::words
