#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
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
class GuardValueTable;
struct MapPing;
}  // namespace net

namespace features {

class GameMessages;

// Places that people of the guild or the party point at, for both maps; the player does so too.
// Owned by the app; main thread only.
class MapPings {
 public:
  static constexpr bool RunsInBackground = false;

  MapPings(hud::HudKit& kit, const engine::Clocks& time, GameMessages& messages,
           const net::GuardValueTable& guard)
      : kit_(kit), time_(time), messages_(messages), guard_(guard) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);  // after the maps
  void Tick(double now);
  void OnOtherCharacter() {
    pings_.clear();
    for (auto& last : pinged_) last.reset();
  }

 private:
  struct Ping {
    std::string Sender;
    bool Party = false;
    float X = 0, Y = 0;
    double Since = 0, Until = 0;
  };
  bool MayPingGuild() const;
  bool MayPingParty() const;
  template <class Wish>
  void Send(engine::Vec2 point);
  double PingWait(bool party) const;
  void Hear(const net::MapPing& ping, bool party);

  hud::HudKit& kit_;
  const engine::Clocks& time_;
  GameMessages& messages_;
  const net::GuardValueTable& guard_;
  net::GameSession* session_ = nullptr;
  std::optional<double> pinged_[2];  // when he last did: the guild, the party
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  std::vector<Ping> pings_;  // one for each sender and group, the newest last
};

}  // namespace features
