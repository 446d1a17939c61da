/*
 * Tests the length of a name, then its characters, and reports only the first fault.
 */
#include "rules/names.h"

#include <algorithm>

#include "engine/platform/texts.h"

namespace rules {

namespace {

bool IsPlain(char letter) {
  return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
         (letter >= '0' && letter <= '9') || letter == '_';
}

}  // namespace

NameFault FaultOfName(std::string_view name) {
  const std::size_t letters = engine::CountLetters(name);
  // Length goes before Letters: a lone "-" is reported as too short, not as a wrong character.
  if (letters < ShortestName || letters > LongestName) return NameFault::Length;
  return std::ranges::all_of(name, IsPlain) ? NameFault::None : NameFault::Letters;
}

}  // namespace rules
