#pragma once

#include <filesystem>
#include <functional>

namespace engine {
class Engine;
}
namespace gamedata {
class GameDataContext;
}
namespace hud {
class HudKit;
}
namespace options {
class OptionsStore;
}
namespace render {
class SoundPlayer;
}
namespace rules {
class Tables;
}
namespace world {
class ModelStore;
}

namespace features {

class GameMessages;
class OwnCharacterSource;

// What features of any subject are made from; all of it outlives them. What only one subject needs
// it takes from the table itself.
struct Basics {
  engine::Engine& Engine;
  gamedata::GameDataContext& Data;
  options::OptionsStore& Options;
  world::ModelStore& Models;
  render::SoundPlayer& Sounds;
  hud::HudKit& Kit;             // what windows are made from, and may refer to
  GameMessages& Messages;       // what the player is told
  OwnCharacterSource& Own;      // who plays, and the way to the server
  const rules::Tables& Tables;  // the game data, for whoever decides in a server's place
  std::function<std::filesystem::path()> GameFolder;  // empty: there are no game files
};

}  // namespace features
