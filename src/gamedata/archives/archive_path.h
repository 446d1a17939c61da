#pragma once

#include <string>
#include <string_view>

namespace gamedata {

// The form in which paths of game files are compared: "/" between folders, none at the ends, lower
// case. UTF-8.
std::string NormalizePath(std::string_view path);
void AppendLowerCase(std::string& to, std::string_view text);

}  // namespace gamedata
