/*
 * Splits a chat line into an order's name, text and words; "!give 61401,20" yields "give" and the
 * words "61401" and "20". The members are views, so the text that was said must outlive the order.
 */
#include "realm/desk/order.h"

#include <algorithm>

#include "engine/platform/texts.h"

namespace realm {

Order::Order(std::string_view said) {
  // The client's own chat keeps lines that begin with "/" to itself.
  if (!said.starts_with('!') && !said.starts_with('/')) return;
  said.remove_prefix(1);
  // Without a space, find gives npos, and the name runs to the end.
  const auto end = std::min(said.find(' '), said.size());
  Name = said.substr(0, end);
  Text = engine::Trim(said.substr(end));
  for (const std::string_view part : engine::Split(Text, ' '))
    for (const std::string_view word : engine::Split(part, ','))
      if (!word.empty()) Words.push_back(word);
}

// Unreadable words count as 0, and 5e7 is cut to 1e6.
float Order::Measure(std::size_t word) const {
  constexpr double Most = 1e6;
  const auto number = word < Words.size() ? engine::ParseNumber(Words[word]) : std::nullopt;
  return static_cast<float>(std::clamp(number.value_or(0), -Most, Most));
}

}  // namespace realm
