/*
 * Lowers and trims paths so that different spellings of one path give the same string; plain ASCII
 * is done in place, and the engine's converter is called only for other text.
 */
#include "gamedata/archives/archive_path.h"

#include <algorithm>

#include "engine/platform/texts.h"

namespace gamedata {

void AppendLowerCase(std::string& to, std::string_view text) {
  const std::size_t start = to.size();
  to += text;
  bool ascii = true;
  for (std::size_t i = start; i < to.size(); ++i) {
    if (to[i] >= 'A' && to[i] <= 'Z') to[i] += 'a' - 'A';
    ascii &= static_cast<unsigned char>(to[i]) < 0x80;
  }
  // Works from `text` again, not from the half-lowered copy, and leaves what stood before `start`.
  if (!ascii) to.replace(start, std::string::npos, engine::ToLower(text));
}

std::string NormalizePath(std::string_view path) {
  constexpr std::string_view slashes = "/\\";
  const std::size_t first = path.find_first_not_of(slashes);
  if (first == std::string_view::npos) return {};
  std::string result;
  AppendLowerCase(result, path.substr(first, path.find_last_not_of(slashes) + 1 - first));
  std::replace(result.begin(), result.end(), '\\', '/');
  return result;
}

}  // namespace gamedata
