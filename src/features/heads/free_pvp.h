#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/free_pvp/free_pvp_window.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct CapeAnswer;
struct CapeChanged;
struct ChangeResult;
struct ChangeStarted;
}  // namespace net

namespace features {

class GameMessages;
class OwnCharacterSource;

// The own cape of those who fight each other freely. Owned by the app; main thread only.
class FreePvp {
 public:
  FreePvp(hud::HudKit& kit, GameMessages& messages, OwnCharacterSource& own);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);

  std::uint8_t Worn() const;  // 0: no cape
  void ToggleWindow() { window_.Open = !window_.Open; }

 private:
  std::string WhyNot() const;
  int SecondsLeft() const;
  bool IsOwn(std::uint32_t uniqueId) const;
  void Hear(const net::CapeAnswer& answer);
  void Hear(const net::CapeChanged& change);
  void Hear(const net::ChangeStarted& change);
  void Hear(const net::ChangeResult& change);

  GameMessages& messages_;
  OwnCharacterSource& own_;
  hud::FreePvpWindow window_;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  bool shownOnce_ = false;  // whoever enters with a cape is reminded of it
};

}  // namespace features
