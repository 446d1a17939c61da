/*
 * Turns the path that the build gives in `TORNVALE_SAMPLE_GAME` into one shared object, made at
 * the first call.
 */
#include "support/sample_game.h"

namespace tests {

const std::filesystem::path& SampleGame() {
  static const std::filesystem::path folder = TORNVALE_SAMPLE_GAME;
  return folder;
}

}  // namespace tests
