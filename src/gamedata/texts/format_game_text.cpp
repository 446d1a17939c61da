/*
 * Walks a text once from left to right, copying its characters and putting values in place of
 * marks. What it puts in goes straight to the result, so a "%s" within a value stays as written.
 */
#include "gamedata/texts/format_game_text.h"

namespace gamedata {

std::string FormatGameText(std::string_view text, std::span<const TextValue> values) {
  // Here even "%%" keeps both signs, since no mark is looked at.
  if (values.empty()) return std::string(text);
  std::string filled;
  std::size_t next = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // At the last character this holds one character only and so equals none of the two-character
    // marks.
    const std::string_view mark = text.substr(i, 2);
    if (mark == "%%") {
      filled += '%';
      ++i;
    } else if ((mark == "%d" || mark == "%s") && next < values.size()) {
      // "%d" and "%s" alike take the next value, whatever its kind. "{0}" doesn't move next: "%s
      // {0}" with the value "a" gives "a a".
      filled += values[next++].Text();
      ++i;
    } else if (text[i] == '{' && i + 2 < text.size() && text[i + 2] == '}' && text[i + 1] >= '0' &&
               static_cast<std::size_t>(text[i + 1] - '0') < values.size()) {
      // One digit only: "{12}" has no '}' in third place and is copied as it stands.
      filled += values[static_cast<std::size_t>(text[i + 1] - '0')].Text();
      i += 2;
    } else {
      filled += text[i];
    }
  }
  return filled;
}

}  // namespace gamedata
