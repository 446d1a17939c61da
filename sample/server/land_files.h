#pragma once

#include <filesystem>
#include <memory>

namespace gamedata {
struct GameSnapshot;
}

namespace sample {

// The ground of a game and what stands on it, from the folder of its archives; throws.
std::shared_ptr<const gamedata::GameSnapshot> OpenLand(const std::filesystem::path& game);

}  // namespace sample
