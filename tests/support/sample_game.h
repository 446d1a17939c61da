#pragma once

#include <filesystem>

namespace tests {

// The whole sample game, which the build writes once for all tests. Nobody writes into it.
const std::filesystem::path& SampleGame();

}  // namespace tests
