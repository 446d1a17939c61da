#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "hud/windows/player_menu/player_menu_panel.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}
namespace world {
class EntityManager;
}

namespace features {

class Chat;
class GameMessages;
class PeopleInView;

// The menu over a player who was tapped twice. What one can ask of him is a row that its feature
// fills: `hud.PlayerMenu->InviteToParty`. Owned by the app; main thread only.
class PlayerMenu {
 public:
  struct Services {
    hud::HudKit& Kit;
    Chat& Talks;
    GameMessages& Messages;
    options::OptionsStore& Options;
    const PeopleInView& People;
  };
  explicit PlayerMenu(const Services& services);

  void OnSession(net::GameSession& session) { session_ = &session; }
  void OnRegistry(world::EntityManager& registry);
  void OnHud(hud::GameHud& hud);

  void Trace(std::uint32_t id);

 private:
  void Open(std::uint32_t id, engine::Vec2 point);

  const Services services_;
  net::GameSession* session_ = nullptr;
  world::EntityManager* registry_ = nullptr;
  hud::GameHud* hud_ = nullptr;
  hud::PlayerMenuPanel menu_;
};

}  // namespace features
