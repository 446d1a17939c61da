#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/event.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct OwnBuff;
}  // namespace net
namespace render {
class SoundPlayer;
}

namespace features {

class SkillInfo;

// Shows what the own character is under the influence of, what each of it is, and lets the player
// end it. Owned by the app; main thread only.
class RunningBuffs {
 public:
  RunningBuffs(hud::HudKit& kit, const SkillInfo& skills, render::SoundPlayer& sounds);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld();

  std::vector<hud::InfoLine> TipLines(const hud::BuffIcon& buff) const;

 private:
  double EndOf(const net::OwnBuff& buff);  // real time; 0: it has none

  hud::HudKit& kit_;
  const SkillInfo& skills_;
  render::SoundPlayer& sounds_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  std::map<std::uint32_t, double> until_;  // by token: the server says only how long they last
  double now_ = 0;
  hud::BuffsPanel panel_;
};

}  // namespace features
