/*
 * Walks a list's text line by line for a parser that hands in a callback, and turns single fields
 * into checked numbers and digests. What a field helper throws inside that callback comes out
 * again with the list's name and the line's number in front.
 */
#include "gamefiles/lists/list_fields.h"

#include "engine/platform/bytes.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace gamefiles {

std::string ReadListLines(std::string_view text, const std::string& listName,
                          const std::function<void(std::string_view line)>& take) {
  std::string title;
  int number = 0;
  for (std::string_view line : engine::Split(text, '\n')) {
    // Counted ahead of the skips below, so that comment lines count as well.
    ++number;
    line = engine::Trim(line);
    if (line.empty()) continue;
    if (line.front() == '#') {
      title = engine::Trim(line.substr(1));
      continue;
    }
    try {
      take(line);
    } catch (const ListError& fault) {
      throw ListError(listName + " line " + std::to_string(number) + ": " + fault.what());
    }
  }
  return title;
}

std::int64_t NumberField(std::string_view text) {
  const auto number = engine::ParseWhole(text);
  if (!number || *number < 0) throw ListError("'" + std::string(text) + "' is not a number");
  return *number;
}

std::int32_t SmallNumberField(std::string_view text) {
  const auto number = engine::ParseInteger(text);
  if (!number || *number < 0) throw ListError("'" + std::string(text) + "' is not a number");
  return *number;
}

std::string DigestField(std::string_view text) {
  const auto digest = text.size() == 64 ? engine::FromHex(text) : std::nullopt;
  if (!digest) throw ListError("'" + std::string(text) + "' is not a sha256");
  // Written anew from the bytes, so a digest given in upper case still equals one computed later,
  // which is compared as text.
  return engine::ToHex(*digest);
}

std::int64_t AddSizes(std::int64_t a, std::int64_t b) {
  std::int64_t sum = 0;
  // INT64_MAX plus 1 throws here, where a plain signed addition would be undefined.
  if (__builtin_add_overflow(a, b, &sum)) throw ListError("sizes beyond all measure");
  return sum;
}

}  // namespace gamefiles
