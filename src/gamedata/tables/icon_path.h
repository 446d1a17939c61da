#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "gamedata/text_arena.h"

namespace gamedata {

// The path in Media of the icon that a row names; empty when it names none.
inline std::string_view KeepIconPath(std::string_view icon, TextArena& texts) {
  if (icon.empty()) return {};
  std::string path = "icon/";
  path += icon;
  std::replace(path.begin(), path.end(), '\\', '/');
  return texts.KeepShared(path);
}

}  // namespace gamedata
