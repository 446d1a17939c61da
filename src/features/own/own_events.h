#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace hud {
class HudKit;
}
namespace net {
struct EntityStateChanged;
struct ExpChangeRecord;
class GameSession;
struct StateSound;
struct TextMessage;
}  // namespace net
namespace render {
class SoundPlayer;
}

namespace features {

class GameMessages;

// What befalls the own character, as the player notices it: lines, sounds and the state of the HUD.
// The state itself has changed already. Owned by the app; main thread only.
class OwnEvents {
 public:
  OwnEvents(hud::HudKit& kit, GameMessages& messages, render::SoundPlayer& sounds);

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld();

 private:
  void OnExpSpChange(const net::ExpChangeRecord& change);
  void ShowGains(const net::ExpChangeRecord& change) const;  // over whoever has brought them
  void OnLevelUp(std::uint32_t uniqueId);
  void PlayStateSound(const net::StateSound& sound);
  void OnLifeStateChange(const net::EntityStateChanged& change);
  void SetBerserkState(std::uint8_t state);
  void ShowSkillCursingState(std::uint32_t before, std::uint32_t now);
  void OnServerText(const net::TextMessage& message);

  hud::HudKit& kit_;
  GameMessages& messages_;
  render::SoundPlayer& sounds_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
  engine::Subscription states_;
  bool asksBerserk_ = false;  // and it hasn't begun yet
};

}  // namespace features
