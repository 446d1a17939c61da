#pragma once

#include <filesystem>

namespace sample {

// Every picture of the game side by side, a PNG for each family, and a few things put together from
// them as the client does it. For eyes.
void WriteContactSheets(const std::filesystem::path& folder);

}  // namespace sample
