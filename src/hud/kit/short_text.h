#pragma once

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <string_view>

namespace hud {

// Numbers in words that change all the time: made anew in every pass, without memory of their own.
class ShortText {
 public:
  template <class... Values>
  explicit ShortText(fmt::format_string<Values...> pattern, Values&&... values) {
    const auto end = fmt::format_to_n(letters_.data(), letters_.size(), pattern,
                                      std::forward<Values>(values)...);
    length_ = std::min(end.size, letters_.size());
  }
  operator std::string_view() const { return {letters_.data(), length_}; }

 private:
  std::array<char, 64> letters_;
  std::size_t length_ = 0;
};

// What is left of a time: "m:ss", "h:mm:ss" above an hour, "n d" above two days. A second that has
// begun counts.
ShortText CountdownText(double seconds);

// "1,284,560"
ShortText GroupedNumber(std::int64_t number);

}  // namespace hud
