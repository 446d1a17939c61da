#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// What the lists of the game-files host have in common: lines of fields with a keyword in front.
namespace gamefiles {

struct ListError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Hands on each line that is neither empty nor a comment. A fault in a line gets its number, behind
// the list's name. Answers the text of the last comment.
std::string ReadListLines(std::string_view text, const std::string& listName,
                          const std::function<void(std::string_view line)>& take);

std::int64_t NumberField(std::string_view text);  // 0 or more
std::int32_t SmallNumberField(std::string_view text);
std::string DigestField(std::string_view text);  // SHA-256, 64 lower-case digits
// Sizes from outside may not wrap.
std::int64_t AddSizes(std::int64_t a, std::int64_t b);

}  // namespace gamefiles
