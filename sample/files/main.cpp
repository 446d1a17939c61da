#include <cstdio>
#include <exception>
#include <string_view>

#include "sample/files/contact_sheets.h"
#include "sample/files/game_files.h"
#include "sample/files/skins/built_in.h"

// sample-game FOLDER            writes the game's archives there
// sample-game --full FOLDER     the same in the size of a game that has grown for years
// sample-game --sheets FOLDER   writes what its pictures look like, as PNG
// sample-game --builtin FOLDER  writes the pictures that the client carries itself, as PNG
int main(int count, char** arguments) {
  const std::string_view first = count > 1 ? arguments[1] : "-", choice = count == 3 ? first : "";
  const bool writesGame = count == 2 && !first.starts_with('-');
  if (!writesGame && choice != "--full" && choice != "--sheets" && choice != "--builtin") {
    std::fputs("Usage: sample-game [--full | --sheets | --builtin] FOLDER\n", stderr);
    return 2;
  }
  try {
    if (choice == "--sheets")
      sample::WriteContactSheets(arguments[2]);
    else if (choice == "--builtin")
      sample::WriteBuiltInPictures(arguments[2]);
    else if (choice == "--full")
      sample::WriteSampleGame(arguments[2], sample::GameSize::Full);
    else
      sample::WriteSampleGame(arguments[1]);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "sample-game: %s\n", error.what());
    return 1;
  }
}
