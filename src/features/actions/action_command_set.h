#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/handle.h"
#include "engine/graphics/texture.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
struct ActionRow;
}  // namespace gamedata
namespace hud {
class GameHud;
}

namespace features {

class OwnCharacterSource;

// What a character does besides fighting, by the numbers of the game's table: from the window of
// actions and from quick slots. Actions that no feature has taken over are grey. Owned by the app;
// main thread only.
class ActionCommandSet {
 public:
  struct Command {
    std::function<void()> Run;
    std::function<bool()> MayRun = {}, IsOn = {};  // none: always, never
  };

  ActionCommandSet(gamedata::GameDataContext& data, OwnCharacterSource& own);

  void Take(std::uint32_t action, Command command) { commands_[action] = std::move(command); }

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);

  std::vector<std::uint32_t> Actions() const;
  void Run(std::uint32_t action) const;
  bool Enabled(std::uint32_t action) const;
  bool IsOn(std::uint32_t action) const;
  std::string Label(std::uint32_t action) const;
  engine::Handle<engine::Texture> Icon(std::uint32_t action) const;

 private:
  void TakeGestures();
  const gamedata::ActionRow* RowOf(std::uint32_t action) const;
  std::uint32_t Selected() const;

  gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  world::Surroundings around_;
  std::map<std::uint32_t, Command> commands_;
};

}  // namespace features
