#pragma once

#include <filesystem>

namespace sample {

// The pictures that the client carries itself, as PNG: "Hud/" the signs of its controls (named as
// in icons/signs.cpp) and the stick, "Cursors/" by their numbers, "Install/" the loading screens.
void WriteBuiltInPictures(const std::filesystem::path& folder);

}  // namespace sample
