#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/handle.h"
#include "hud/windows/actions/action_window.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
struct ActionRow;
}  // namespace gamedata

namespace features {

class OwnCharacterSource;

// What a character does besides fighting, by the numbers of the game's table: from the window of
// actions and from quick slots. Actions that no feature has taken over are grey. Owned by the app;
// main thread only.
class ActionCommandSet {
 public:
  static constexpr bool RunsInBackground = false;

  struct Command {
    std::function<void()> Run;
    std::function<bool()> MayRun = {}, IsOn = {};  // none: always, never
  };

  ActionCommandSet(hud::HudKit& kit, gamedata::GameDataContext& data, OwnCharacterSource& own);

  void Take(std::uint32_t action, Command command) { commands_[action].Does = std::move(command); }

  void OnWorld(const world::Surroundings& around) { around_ = around; }

  void Tick();

  std::vector<hud::GridEntry> Entries() const;  // of the game's table, as they are now
  void Run(std::uint32_t action) const;         // or says that it isn't possible
  bool Enabled(std::uint32_t action) const;
  bool IsOn(std::uint32_t action) const;
  std::string PictureOf(std::uint32_t action) const;  // its path; empty: none

 private:
  const gamedata::ActionRow* RowOf(std::uint32_t action) const;

  hud::HudKit& kit_;
  gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  world::Surroundings around_;
  struct Taken {
    Command Does;
    bool MayRun = false, IsOn = false;  // as the window shows it
  };
  std::map<std::uint32_t, Taken> commands_;
  hud::ActionWindow window_;
};

}  // namespace features
