#pragma once

#include <filesystem>
#include <string>

namespace engine {
class Engine;
}
namespace gamedata {
struct GamePlaces;
}

namespace app {

// Where this installation looks for the game's files. Asked anew before each load.
class GameFolders {
 public:
  explicit GameFolders(engine::Engine& engine) : engine_(engine) {}

  std::filesystem::path Override;  // of a finished install; comes before all others
  std::string LaunchFolder;        // -pk2dir
  std::string TextOverride;        // -textoverride
  gamedata::GamePlaces Places() const;

 private:
  engine::Engine& engine_;
};

}  // namespace app
