#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
struct MapPing;
}  // namespace net

namespace features {

class GameMessages;

// Places that others of the guild or the party point at, for both maps. Owned by the app; main
// thread only.
class MapPings {
 public:
  static constexpr bool RunsInBackground = false;

  MapPings(hud::HudKit& kit, const engine::Clocks& time, GameMessages& messages)
      : kit_(kit), time_(time), messages_(messages) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);  // after the maps
  void Tick(double now);
  void OnOtherCharacter() { pings_.clear(); }

 private:
  struct Ping {
    std::string Sender;
    bool Party = false;
    float X = 0, Y = 0;
    double Since = 0, Until = 0;
  };
  void Hear(const net::MapPing& ping, bool party);

  hud::HudKit& kit_;
  const engine::Clocks& time_;
  GameMessages& messages_;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  std::vector<Ping> pings_;  // one for each sender and group, the newest last
};

}  // namespace features
