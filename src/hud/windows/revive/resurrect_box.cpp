/*
 * Gives AskBox the title for a revival and a sample question with a fixed name, whose answer does
 * nothing.
 */
#include "hud/windows/revive/resurrect_box.h"

#include "gamedata/texts/format_game_text.h"
#include "hud/kit/skin_painter.h"

namespace hud {

std::string_view ResurrectBox::Title() const {
  return skin_.Word("Back to life");
}

void ResurrectBox::Sample(std::string_view) {
  Ask(gamedata::FormatGameText(skin_.Text("TVM_REVIVE_ASKED"), {"Mirelle"}), [](bool) {});
}

}  // namespace hud
