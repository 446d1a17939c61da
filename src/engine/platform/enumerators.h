#pragma once

#include <array>
#include <cstddef>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

// The enumerators of any `enum class` by name, as far as their numbers are 0 to 255. Nothing has to
// be listed: the compiler tells the names.
namespace engine {

template <auto Value>
consteval std::string_view NameGivenByCompiler() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... [Value = engine::Wrap::Clamp]"
  text.remove_prefix(text.rfind("Value = ") + 8);
  text.remove_suffix(1);
  if (text.front() == '(') return {};  // a number without a name
  const auto scope = text.rfind("::");
  return scope == text.npos ? text : text.substr(scope + 2);
}

template <class Enumeration>
inline constexpr auto EnumeratorNames = []<std::size_t... Number>(std::index_sequence<Number...>) {
  return std::array{NameGivenByCompiler<static_cast<Enumeration>(Number)>()...};
}(std::make_index_sequence<256>());

// Empty for a number without a name.
template <class Enumeration>
  requires std::is_enum_v<Enumeration>
std::string_view EnumeratorName(Enumeration value) {
  const auto number = static_cast<std::size_t>(value);
  return number < 256 ? EnumeratorNames<Enumeration>[number] : std::string_view();
}

// Its name in any case, or its number.
template <class Enumeration>
  requires std::is_enum_v<Enumeration>
std::optional<Enumeration> ReadEnumerator(std::string_view text) {
  text = Trim(text);
  if (text.empty()) return std::nullopt;
  const auto& names = EnumeratorNames<Enumeration>;
  for (std::size_t number = 0; number < names.size(); ++number)
    if (EqualIgnoringCase(names[number], text)) return static_cast<Enumeration>(number);
  const auto number = ParseInteger<std::underlying_type_t<Enumeration>>(text);
  if (!number) return std::nullopt;
  return static_cast<Enumeration>(*number);
}

}  // namespace engine
