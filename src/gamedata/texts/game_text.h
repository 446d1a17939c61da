#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/text_layout.h"

namespace gamedata {

// A text of the game as it's shown.
struct ParsedText {
  std::string Text;
  std::vector<engine::TextSpan> Spans;
};

// Reads the marks that texts of the game's files may hold: <br> and "\n" break the line; <b>,
// <sml2> and <color=RRGGBB> last until </b>, </sml2>, </color>. Other tags vanish. Never for names
// or chat.
ParsedText ParseGameText(std::string_view text);

}  // namespace gamedata
