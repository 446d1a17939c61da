#pragma once

#include <string>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
}
namespace hud {
class HudKit;
}
namespace net {
class GameSession;
struct GateAnswered;
struct NpcSelectAnswer;
}  // namespace net

namespace features {

class NpcMenu;
class NpcTalk;
class OwnCharacterSource;

// The door to a place that opens anew for each party: who may go in, and the way there. Owned by
// the app; main thread only.
class GateTalk {
 public:
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    NpcTalk& Talk;
    NpcMenu& Menu;
  };
  explicit GateTalk(const Services& services);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  bool ShowDoor();
  std::string GateInfoLines() const;  // empty: it is no such door
  void RequestInstanceGate();
  void Hear(const net::GateAnswered& answer);

  Services services_;
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
  world::Surroundings around_;
};

}  // namespace features
