/*
 * Copies a text from left to right and puts values in place of its marks, taking either one mark
 * or one plain byte in each round.
 */
#include "engine/platform/text_format.h"

#include <charconv>

namespace engine {

std::string FillText(std::string_view text, std::span<const std::string> values, Marks marks) {
  if (values.empty()) return std::string(text);
  std::string filled;
  std::size_t next = 0;
  while (!text.empty()) {
    std::size_t used = 1;
    const std::string* value = nullptr;
    if (text[0] == '%' && text.size() > 1 && marks != Marks::Braces) {
      if (text[1] == '%') {
        filled += '%';
        text.remove_prefix(2);
        continue;
      }
      // When the values have run out, the mark isn't taken and its bytes are copied one by one.
      if ((text[1] == 's' || text[1] == 'd' || text[1] == 'u') && next < values.size()) {
        value = &values[next++];
        used = 2;
      }
    } else if (text[0] == '{' && marks != Marks::Percent) {
      std::size_t number = 0;
      const char* end = text.data() + text.size();
      const auto read = std::from_chars(text.data() + 1, end, number);
      // With two values, "{1}" takes the second and uses three bytes, while "{2}", "{}" and "{1"
      // fail here and stay as text.
      if (read.ec == std::errc() && read.ptr != end && *read.ptr == '}' && number < values.size()) {
        value = &values[number];
        used = static_cast<std::size_t>(read.ptr - text.data()) + 1;
      }
    }
    if (value)
      filled += *value;
    else
      filled += text[0];
    text.remove_prefix(used);
  }
  return filled;
}

}  // namespace engine
