#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

// How a character may be called.
namespace rules {

inline constexpr std::size_t ShortestName = 2, LongestName = 12;

enum class NameFault : std::uint8_t { None, Length, Letters };
NameFault FaultOfName(std::string_view name);

}  // namespace rules
