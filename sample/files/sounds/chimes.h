#pragma once

#include <string>

#include "sample/files/game_files.h"

namespace sample {

// Signals made of struck notes. Adds their rows to the table of sounds.
GameFiles Chimes(std::string& table);

}  // namespace sample
