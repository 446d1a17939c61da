#pragma once

#include "sample/files/game_files.h"

namespace sample {

// `skilleffect.txt`: how everybody moves for a skill, and what is seen and heard of skills, states
// and events.
GameFile SkillEffectTable();
// What comes with the fall of some creatures.
GameFile ResourceInfoTable();

}  // namespace sample
