#pragma once

#include <string>

#include "sample/files/game_files.h"

namespace sample {

// Blades, blows and voices. Adds their rows to the table of sounds.
GameFiles FightSounds(std::string& table);

}  // namespace sample
