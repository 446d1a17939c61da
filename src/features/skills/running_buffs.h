#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/event.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "net/records/buffs.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
class GuardValueTable;
struct OwnBuff;
}  // namespace net
namespace render {
class SoundPlayer;
}

namespace features {

class PremiumTickets;
class SkillInfo;

// Shows what the own character is under the influence of, what each of it is, and lets the player
// end it. Owned by the app; main thread only.
class RunningBuffs {
 public:
  struct Services {
    hud::HudKit& Kit;
    const SkillInfo& Skills;
    render::SoundPlayer& Sounds;
    PremiumTickets& Tickets;
    const net::GuardValueTable& Values;
    const engine::Clocks& Time;
  };
  explicit RunningBuffs(const Services& services);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnOtherCharacter();
  static constexpr bool RunsInBackground = true;  // the server says only how long they last
  void Tick(double now);
  void OnLeaveWorld();

  const std::vector<hud::BuffIcon>& Shown() const { return panel_.Buffs; }
  std::vector<hud::InfoLine> TipLines(const hud::BuffIcon& buff) const;

 private:
  struct Running {
    net::WorldBuff Buff;
    double Until;
  };
  double Now() const;
  double EndOf(const net::OwnBuff& buff);  // real time; 0: it has none
  bool IsTimed(std::uint32_t skill) const;
  double LengthOf(std::uint32_t skill) const;            // seconds; 0: it has none
  bool AskMallItemUseCancel(const hud::BuffIcon& buff);  // false: it ends without a question
  void End(const net::BuffEnded& ended);
  void AddOthers(std::vector<hud::BuffIcon>& shown) const;  // than one's own
  void ShowSet(const hud::BuffIcon& set) const;

  Services services_;
  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  std::map<std::uint32_t, double> until_;  // by token
  std::vector<hud::BuffIcon> ended_;       // that still fade
  std::vector<Running> worlds_;
  std::map<std::uint32_t, std::uint32_t> sets_;  // a thing of each worn set that works
  hud::BuffsPanel panel_;
};

}  // namespace features
