#include <cstdio>
#include <exception>
#include <string_view>

#include "sample/files/contact_sheets.h"
#include "sample/files/game_files.h"

// sample-game FOLDER           writes the game's archives there
// sample-game --full FOLDER    the same in the size of a game that has grown for years
// sample-game --sheets FOLDER  writes what its pictures look like, as PNG
int main(int count, char** arguments) {
  const std::string_view kind = count == 3 ? arguments[1] : "";
  if (count != 2 && kind != "--full" && kind != "--sheets") {
    std::fputs("Usage: sample-game [--full | --sheets] FOLDER\n", stderr);
    return 2;
  }
  try {
    const char* folder = arguments[count - 1];
    if (kind == "--sheets")
      sample::WriteContactSheets(folder);
    else
      sample::WriteSampleGame(folder,
                              kind == "--full" ? sample::GameSize::Full : sample::GameSize::Sample);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "sample-game: %s\n", error.what());
    return 1;
  }
}
