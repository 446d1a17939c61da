#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/gui/gui.h"
#include "hud/kit/colors.h"

namespace hud {

// What is said of an item or a skill, line by line.
struct InfoLine {
  enum class Kind : std::uint8_t {
    Name,    // the first one, in its rarity
    Note,    // small
    Pair,    // a word on the left, its value and the difference on the right
    Text,    // wrapped
    Strong,  // a price
    Rule,
  };
  Kind Is = Kind::Text;
  std::string Text;
  engine::Color Ink = ink::Linen;
  std::string Value;
  std::string Change;  // against what is worn
  bool Better = true;
};

// How high the lines are at that width, in the current units.
float HeightOf(const engine::Gui& gui, std::span<const InfoLine> lines, float width);
void DrawInfoLines(engine::Gui& gui, engine::Rect at, std::span<const InfoLine> lines);

}  // namespace hud
