/*
 * Converts texts between UTF-8, UTF-16 and Windows-1252, and offers letter-wise operations on
 * UTF-8. Nearly all of it rests on two functions: `TakeLetter` decodes one code point and moves
 * the position on, and `AppendLetter` encodes one. UTF-16 input takes a faster path of its own
 * through `FromUnits`. Nothing here keeps state between calls. Functions that return views point
 * into the caller's text, which must outlive them.
 */
#include "engine/platform/texts.h"

#include <array>
#include <cstring>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace engine {
namespace {

constexpr char32_t Unreadable = 0xFFFD;

// 0x80 to 0x9F; the five unused bytes keep their number, so that every byte survives both ways.
constexpr std::array<char16_t, 32> Windows1252 = {
    0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
    0x2039, 0x0152, 0x008D, 0x017D, 0x008F, 0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
    0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178};

// The loop has no step of its own, since `TakeLetter` moves `i`. The result may differ in length
// from the input, as a changed letter can need more or fewer bytes.
template <class Change>
std::string ChangeLetters(std::string_view text, Change change) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) AppendLetter(result, change(TakeLetter(text, i)));
  return result;
}

// UTF-16LE at any address.
struct Utf16Units {
  const std::byte* Data;
  char16_t operator[](std::size_t i) const { return LoadLittle<char16_t>(Data + 2 * i); }
};

// Writes into a fixed buffer and hands it over in pieces, which avoids growing the string for each
// letter. `count` is in units of two bytes.
std::string FromUnits(Utf16Units units, std::size_t count) {
  constexpr std::size_t run = 16;  // plain letters, most of what long tables hold, go in runs
  std::string result;
  result.reserve(count + count / 2);  // other alphabets take more; what isn't touched costs nothing
  std::array<std::uint8_t, 4096> piece;
  std::size_t filled = 0;
  for (std::size_t i = 0; i < count;) {
    // Room for a whole run is also enough for a single letter, which takes at most 4 bytes, so the
    // code below needs no further checks.
    if (filled + run > piece.size()) {
      result.append(reinterpret_cast<const char*>(piece.data()), filled);
      filled = 0;
    }
    if (units[i] < 0x80 && count - i >= run) {
      unsigned all = 0;
      for (std::size_t j = 0; j < run; ++j) {
        // Combining the units with "or" tests 16 of them with one comparison: the result is below
        // 0x80 only when each of them is.
        all |= units[i + j];
        piece[filled + j] = static_cast<std::uint8_t>(units[i + j]);
      }
      std::size_t plain = run;
      // Some unit in this run is 0x80 or above, so the search ends inside it. For "abc" followed
      // by "é" it stops at 3; only those three bytes count, and what was written behind them is
      // overwritten.
      if (all >= 0x80)
        for (plain = 1; units[i + plain] < 0x80;) ++plain;
      filled += plain;
      i += plain;
      continue;
    }
    char32_t letter;
    // Moves `i` by one unit, or by two for a surrogate pair. A surrogate without its partner comes
    // back as itself and is replaced in the next line.
    U16_NEXT(units, i, count, letter);
    if (U16_IS_SURROGATE(letter)) letter = Unreadable;
    U8_APPEND_UNSAFE(piece, filled, letter);
  }
  return result.append(reinterpret_cast<const char*>(piece.data()), filled);
}

}  // namespace

char32_t TakeLetter(std::string_view text, std::size_t& position) {
  const auto first = static_cast<unsigned char>(text[position]);
  if (first < 0x80) {
    ++position;
    return first;
  }
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(text.data());
  auto at = static_cast<std::int64_t>(position);
  const auto end = static_cast<std::int64_t>(text.size());
  UChar32 letter;
  // Bytes that aren't valid UTF-8 give a negative letter, but the position still moves by at least
  // one byte, so loops over broken text come to an end.
  U8_NEXT(bytes, at, end, letter);
  position = static_cast<std::size_t>(at);
  return letter < 0 ? Unreadable : static_cast<char32_t>(letter);
}

void AppendLetter(std::string& text, char32_t letter) {
  if (letter < 0x80) {
    text += static_cast<char>(letter);
    return;
  }
  // `U8_APPEND_UNSAFE` checks nothing, so numbers that UTF-8 can't express must be replaced before
  // it.
  if (letter > 0x10FFFF || (letter >= 0xD800 && letter <= 0xDFFF)) letter = Unreadable;
  std::uint8_t bytes[4];
  std::size_t size = 0;
  U8_APPEND_UNSAFE(bytes, size, letter);
  text.append(reinterpret_cast<const char*>(bytes), size);
}

std::string FromUtf16(std::u16string_view text) {
  return FromUnits({std::as_bytes(std::span(text)).data()}, text.size());
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string result;
  // Enough for any input: letters of one to three bytes become one unit and letters of four bytes
  // become two.
  result.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) {
    const char32_t letter = TakeLetter(text, i);
    // Letters above 0xFFFF need a pair: U+1F600 becomes 0xD83D and 0xDE00.
    if (letter > 0xFFFF) {
      result += static_cast<char16_t>(U16_LEAD(letter));
      result += static_cast<char16_t>(U16_TRAIL(letter));
    } else {
      result += static_cast<char16_t>(letter);
    }
  }
  return result;
}

std::string FromUtf16Le(ByteView bytes) {
  const bool marked = AsText(bytes).starts_with("\xFF\xFE");
  if (marked) bytes = bytes.subspan(2);
  // An odd last byte is dropped: 5 bytes are read as 2 units.
  return FromUnits({bytes.data()}, bytes.size() / 2);
}

// Copies the units as they lie in memory, which is this byte order on a little-endian machine. No
// byte order mark is put in front.
Bytes ToUtf16Le(std::string_view text) {
  const std::u16string units = ToUtf16(text);
  const auto bytes = std::as_bytes(std::span(units));
  return {bytes.begin(), bytes.end()};
}

std::string FromWindows1252(std::string_view bytes) {
  std::string text;
  text.reserve(bytes.size());
  for (char c : bytes) {
    const auto byte = static_cast<unsigned char>(c);
    // Byte 0x80 is entry 0, U+20AC, and becomes three bytes of UTF-8. Outside the table, the
    // byte's value is the letter's number.
    AppendLetter(text, byte >= 0x80 && byte < 0xA0 ? Windows1252[byte - 0x80] : byte);
  }
  return text;
}

std::string ToWindows1252(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) {
    const char32_t letter = TakeLetter(text, i);
    char byte = '?';
    if (letter < 0x80 || (letter >= 0xA0 && letter <= 0xFF)) {
      byte = static_cast<char>(letter);
    } else {
      // The table is searched backwards: U+20AC is found at 0 and gives byte 0x80. A letter that
      // isn't in it keeps the "?".
      for (std::size_t j = 0; j < Windows1252.size(); ++j)
        if (Windows1252[j] == letter) byte = static_cast<char>(0x80 + j);
    }
    bytes += byte;
  }
  return bytes;
}

bool IsUtf8(std::string_view bytes) {
  const auto* data = reinterpret_cast<const std::uint8_t*>(bytes.data());
  const auto end = static_cast<std::int64_t>(bytes.size());
  for (std::int64_t i = 0; i < end;) {
    UChar32 letter;
    U8_NEXT(data, i, end, letter);
    if (letter < 0) return false;
  }
  return true;
}

// Counts code points, so a base letter and a combining mark behind it are two.
std::size_t CountLetters(std::string_view text) {
  std::size_t count = 0;
  for (std::size_t i = 0; i < text.size(); ++count) TakeLetter(text, i);
  return count;
}

// Cuts only between code points, never inside one, and gives the whole text when it has fewer than
// `count`.
std::string_view FirstLetters(std::string_view text, std::size_t count) {
  std::size_t end = 0;
  while (end < text.size() && count-- > 0) TakeLetter(text, end);
  return text.substr(0, end);
}

char32_t ToUpper(char32_t letter) {
  if (letter < 0x80) return letter >= 'a' && letter <= 'z' ? letter - 32 : letter;
  // Simple mapping from one code point to one: "ß" stays as it is and doesn't become "SS".
  return static_cast<char32_t>(u_toupper(static_cast<UChar32>(letter)));
}

char32_t ToLower(char32_t letter) {
  if (letter < 0x80) return letter >= 'A' && letter <= 'Z' ? letter + 32 : letter;
  return static_cast<char32_t>(u_tolower(static_cast<UChar32>(letter)));
}

std::string ToUpper(std::string_view text) {
  return ChangeLetters(text, [](char32_t letter) { return ToUpper(letter); });
}

std::string ToLower(std::string_view text) {
  return ChangeLetters(text, [](char32_t letter) { return ToLower(letter); });
}

int CompareIgnoringCase(std::string_view a, std::string_view b) {
  std::size_t i = 0, j = 0;
  while (i < a.size() && j < b.size()) {
    const char32_t x = ToUpper(TakeLetter(a, i)), y = ToUpper(TakeLetter(b, j));
    if (x != y) return x < y ? -1 : 1;
  }
  // Reached when one text is used up. For "ab" and "abc" this is 0 - 1, so the shorter one comes
  // first; when both are at their end it is 0.
  return static_cast<int>(i < a.size()) - static_cast<int>(j < b.size());
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  return CompareIgnoringCase(a, b) == 0;
}

// An empty `part` is found in every text.
bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
  return ToUpper(text).find(ToUpper(part)) != std::string::npos;
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  const auto first = text.find_first_not_of(blanks);
  // Without this return, a text of blanks alone would go on with `npos` as its start.
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// There is one more part than there are separators: "a,,b" gives "a", "" and "b", and an empty
// text gives one empty part.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (true) {
    const auto end = text.find(separator);
    parts.push_back(text.substr(0, end));
    if (end == text.npos) return parts;
    text.remove_prefix(end + 1);
  }
}

// A line end closes a line and doesn't open another: "a\r\nb\n" gives "a" and "b", and an empty
// text gives no lines.
std::vector<std::string_view> SplitLines(std::string_view text) {
  std::vector<std::string_view> lines;
  while (!text.empty()) {
    const auto end = text.find('\n');
    auto line = text.substr(0, end);
    if (line.ends_with('\r')) line.remove_suffix(1);
    lines.push_back(line);
    if (end == text.npos) break;
    text.remove_prefix(end + 1);
  }
  return lines;
}

std::string PadLeft(std::string_view text, std::size_t letters) {
  const std::size_t has = CountLetters(text);
  // Compared first because the numbers are unsigned and the difference would wrap around for
  // longer texts.
  return std::string(letters > has ? letters - has : 0, ' ').append(text);
}

std::string PadRight(std::string_view text, std::size_t letters) {
  const std::size_t has = CountLetters(text);
  return std::string(text).append(letters > has ? letters - has : 0, ' ');
}

std::string ReplaceAll(std::string_view text, std::string_view what, std::string_view with) {
  std::string result;
  std::size_t from = 0;
  // An empty `what` would be found at the same place forever, so the text is then returned
  // unchanged.
  while (!what.empty()) {
    const auto found = text.find(what, from);
    if (found == text.npos) break;
    result.append(text, from, found - from).append(with);
    // The search goes on behind the match in the source text, so what was put in isn't replaced
    // again: "aaa" with "aa" to "b" gives "ba".
    from = found + what.size();
  }
  return result.append(text.substr(from));
}

}  // namespace engine
