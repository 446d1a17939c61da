#include <cstdio>
#include <exception>

#include "sample/files/game_files.h"

// sample-game FOLDER: writes the sample game's archives there.
int main(int count, char** arguments) {
  if (count != 2) {
    std::fputs("Usage: sample-game FOLDER\n", stderr);
    return 2;
  }
  try {
    sample::WriteSampleGame(arguments[1]);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "sample-game: %s\n", error.what());
    return 1;
  }
}
