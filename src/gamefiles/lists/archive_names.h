#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace gamefiles {

// The game's archives, without their ending, in the order of the lists.
inline constexpr std::string_view ArchiveNames[] = {"Data", "Map", "Media", "Music", "Particles"};

// In any case, with or without ".pk2", as the one spelling that files and folders use.
std::optional<std::string_view> NormalizeArchiveName(std::string_view name);

inline std::string ArchiveFileName(std::string_view name) {
  return std::string(name) + ".pk2";
}

}  // namespace gamefiles
