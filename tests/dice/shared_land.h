#pragma once

#include <filesystem>

namespace dice {

// Where all runs of a series keep the land that they have made into polygons: it is the same for
// all, and takes as long as minutes of play. Empty: each keeps its own.
inline std::filesystem::path SharedLand;

}  // namespace dice
