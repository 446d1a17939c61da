#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "hud/windows/party/party_quick_panel.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}

namespace features {

class GameMessages;
class OwnCharacterSource;

// Who else is in the own party, on the screen all the time. Owned by the app; main thread only.
class PartyRows {
 public:
  PartyRows(hud::HudKit& kit, OwnCharacterSource& own, GameMessages& messages);

  void OnHud(hud::GameHud& hud);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  std::span<const hud::PartyQuickPanel::Mate> Mates();  // as they are now
  void Choose(std::string_view name) const;

  OwnCharacterSource& own_;
  GameMessages& messages_;
  world::Surroundings around_;
  std::vector<hud::PartyQuickPanel::Mate> mates_;
  hud::PartyQuickPanel panel_;
};

}  // namespace features
