#pragma once

#include <string_view>
#include <vector>

#include "net/records/characters.h"

namespace login {

// Made-up characters, to look at the screen without a server: "1907:71,287;1920:80", a model and
// what it wears for each; "weapons" shows one of each weapon. The last one may be on its way out.
std::vector<net::CharacterEntry> StageCharacters(std::string_view text, bool withDeletion = false);

}  // namespace login
