#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <stop_token>

#include "engine/platform/files.h"
#include "gamefiles/lists/game_files_list.h"

namespace gamefiles {

// What came out is not what the list says.
struct WrongArchive : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Unpacks a downloaded archive into `unpacked`, in constant memory. `progress` hears from 0 to 1.
void UnpackArchive(const GameFilesListEntry& entry, const engine::Path& packed,
                   const engine::Path& unpacked, const std::stop_token& stop,
                   const std::function<void(double)>& progress);

}  // namespace gamefiles
