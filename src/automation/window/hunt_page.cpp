/*
 * Translates a monster's name and its party suffix separately, so the two together need no entry
 * of their own.
 */
#include "automation/window/hunt_page.h"

#include <fmt/format.h>

namespace automation {

std::string MonsterWord(const hud::SkinPainter& skin, std::string_view label) {
  constexpr std::string_view OfParty = " (Party)";
  if (!label.ends_with(OfParty)) return std::string(skin.Word(label));
  label.remove_suffix(OfParty.size());
  return fmt::format("{} ({})", skin.Word(label), skin.Word("Party"));
}

}  // namespace automation
