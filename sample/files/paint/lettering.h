#pragma once

#include <cairo.h>
#include <filesystem>

namespace sample {

// The folder of the system's font files and two of them, from the packages that the game needs.
std::filesystem::path SystemFont(std::string_view name);

// Belongs to the calling thread.
cairo_font_face_t* Lettering(bool bold);

}  // namespace sample
