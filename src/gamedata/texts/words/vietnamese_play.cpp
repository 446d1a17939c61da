#include "gamedata/texts/words/words.h"

namespace gamedata::words {

const std::string_view VietnamesePlay = R"(
)";

}  // namespace gamedata::words
