#pragma once

#include <span>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/party/party_quick_panel.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct PartyMember;
}  // namespace net
namespace options {
class OptionsStore;
}

namespace features {

class GameMessages;
class OwnCharacterSource;
class PlayerFlags;

// Who is in the own party and how each one is: on the screen all the time, and for its window.
// Owned by the app; main thread only.
class PartyRows {
 public:
  static constexpr bool RunsInBackground = false;

  struct Services {
    hud::HudKit& Kit;
    OwnCharacterSource& Own;
    GameMessages& Messages;
    options::OptionsStore& Options;
    const PlayerFlags& Flags;
  };
  explicit PartyRows(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }
  void Tick(double now);
  void Check() const;

  std::span<const hud::PartyMate> Mates() const { return mates_; }  // the player is among them
  void Choose(std::uint32_t number) const;  // whom he faces from now on; else he is told why not

 private:
  void Follow();  // what the server says of them
  bool IsInThisPlace(const net::PartyMember& member) const;
  void Look(hud::PartyMate& mate, const net::PartyMember& member) const;  // where one sees him

  const Services services_;
  world::Surroundings around_;
  std::vector<hud::PartyMate> mates_;
  double lookedAt_ = 0;
  std::vector<engine::Subscription> heard_;
  hud::PartyQuickPanel panel_;
};

}  // namespace features
