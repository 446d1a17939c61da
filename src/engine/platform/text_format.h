#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

namespace engine {

// Which marks stand for values: "%s", "%d" and "%u" take the next one ("%%" is a percent sign),
// "{0}" the one of that number.
enum class Marks { Percent, Braces, Both };

// Texts are filled in a single pass: what was put in is never looked through for marks. Marks
// without a value stay, and without any values the text stays as it is.
std::string FillText(std::string_view text, std::span<const std::string> values,
                     Marks marks = Marks::Both);
inline std::string FillText(std::string_view text, std::initializer_list<std::string> values,
                            Marks marks = Marks::Both) {
  return FillText(text, std::span(values.begin(), values.size()), marks);
}

}  // namespace engine
