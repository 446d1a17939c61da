#pragma once

#include <vector>

#include "gamedata/formats/model_file.h"
#include "sample/files/game_files.h"

namespace sample {

// What people can do, by the numbers of their clips and the weapon in hand; the animations
// themselves are files of their own, which all figures share.
std::vector<gamedata::ModelFile::Clip> PeopleClips();
GameFiles PeopleAnimations();  // with the skeleton

// Of foes who never get off: as high as a horse carries them, or with the saddle at 0, 0, 0 for
// those whom their ride holds.
std::vector<gamedata::ModelFile::Clip> HorsemanClips(bool held);

inline constexpr std::string_view PeopleSkeleton = "prim/skel/people.bsk";

}  // namespace sample
