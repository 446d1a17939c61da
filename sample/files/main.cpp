#include <cstdio>
#include <exception>
#include <string_view>

#include "sample/files/contact_sheets.h"
#include "sample/files/game_files.h"

// sample-game FOLDER           writes the game's archives there
// sample-game --sheets FOLDER  writes what its pictures look like, as PNG
int main(int count, char** arguments) {
  const bool sheets = count == 3 && std::string_view(arguments[1]) == "--sheets";
  if (count != 2 && !sheets) {
    std::fputs("Usage: sample-game [--sheets] FOLDER\n", stderr);
    return 2;
  }
  try {
    if (sheets)
      sample::WriteContactSheets(arguments[2]);
    else
      sample::WriteSampleGame(arguments[1]);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "sample-game: %s\n", error.what());
    return 1;
  }
}
