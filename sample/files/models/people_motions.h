#pragma once

#include <vector>

#include "gamedata/formats/model_file.h"
#include "sample/files/game_files.h"

namespace sample {

// What people can do, by the numbers of their clips and the weapon in hand; the animations
// themselves are files of their own, which all figures share.
std::vector<gamedata::ModelFile::Clip> PeopleClips();
GameFiles PeopleAnimations();  // with the skeleton

inline constexpr std::string_view PeopleSkeleton = "prim/skel/people.bsk";

}  // namespace sample
