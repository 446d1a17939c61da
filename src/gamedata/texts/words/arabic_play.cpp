#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view ArabicPlay = R"(
)";

}  // namespace gamedata::words
