#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace gamedata {

// What fills a mark of a game text.
class TextValue {
 public:
  TextValue(std::string_view text) : text_(text) {}
  TextValue(const std::string& text) : text_(text) {}
  TextValue(const char* text) : text_(text) {}
  TextValue(std::integral auto number) : text_(std::to_string(number)) {}
  const std::string& Text() const { return text_; }

 private:
  std::string text_;
};

// Fills "%d" and "%s" in order and "{0}" by its number, in one pass: what is put in isn't looked at
// again. "%%" is one sign; marks without a value stay. Without values the text stays as it is.
std::string FormatGameText(std::string_view text, std::span<const TextValue> values);
inline std::string FormatGameText(std::string_view text, std::initializer_list<TextValue> values) {
  return FormatGameText(text, std::span(values.begin(), values.size()));
}

}  // namespace gamedata
