#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"

// Texts are UTF-8 inside the program; other codes exist only where files and packets are read or
// written. What can't be read becomes U+FFFD, what can't be written "?". Any thread.
namespace engine {

std::string FromUtf16(std::u16string_view text);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16Le(ByteView bytes);  // also with a leading byte order mark
Bytes ToUtf16Le(std::string_view text);
std::string FromWindows1252(std::string_view bytes);
std::string ToWindows1252(std::string_view text);

bool IsUtf8(std::string_view bytes);
// The letter at `position`, which then moves behind it. `position` lies inside the text.
char32_t TakeLetter(std::string_view text, std::size_t& position);
void AppendLetter(std::string& text, char32_t letter);
std::size_t CountLetters(std::string_view text);
// Where the letter beside `offset` ends, together with the marks and joined letters that an editor
// treats as one with it.
std::size_t ClusterBefore(std::string_view text, std::size_t offset);
std::size_t ClusterBehind(std::string_view text, std::size_t offset);
std::string_view FirstLetters(std::string_view text, std::size_t count);

// One letter for one letter, by Unicode and never by the system's language.
char32_t ToUpper(char32_t letter);
char32_t ToLower(char32_t letter);
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
// Below, equal to or above 0; by letter numbers.
int CompareIgnoringCase(std::string_view a, std::string_view b);
bool EqualIgnoringCase(std::string_view a, std::string_view b);
bool ContainsIgnoringCase(std::string_view text, std::string_view part);
struct LessIgnoringCase {  // for ordered maps
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const {
    return CompareIgnoringCase(a, b) < 0;
  }
};

// The same in every run and on every system.
constexpr std::uint64_t StableHash(std::string_view text) {
  std::uint64_t hash = 14695981039346656037u;
  for (char letter : text) hash = (hash ^ static_cast<unsigned char>(letter)) * 1099511628211u;
  return hash;
}

std::string_view Trim(std::string_view text);  // blanks, tabs, line ends
std::vector<std::string_view> Split(std::string_view text, char separator);  // empty parts too
std::vector<std::string_view> SplitLines(std::string_view text);  // each without its line end
// Filled up with blanks to so many letters; longer texts stay whole.
std::string PadLeft(std::string_view text, std::size_t letters);
std::string PadRight(std::string_view text, std::size_t letters);
std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with);

}  // namespace engine
