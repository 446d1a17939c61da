/*
 * Splits a line into views of its words, which point into the caller's text; runs of blanks give
 * no empty words.
 */
#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

namespace engine {

// What stands between blanks.
inline std::vector<std::string_view> WordsOf(std::string_view line) {
  constexpr std::string_view Blanks = " \t\r";
  std::vector<std::string_view> words;
  while (true) {
    // `npos` is cut down to the length, so trailing blanks are removed whole.
    line.remove_prefix(std::min(line.find_first_not_of(Blanks), line.size()));
    if (line.empty()) return words;
    const std::size_t end = std::min(line.find_first_of(Blanks), line.size());
    words.push_back(line.substr(0, end));
    line.remove_prefix(end);
  }
}

}  // namespace engine
