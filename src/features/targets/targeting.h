#pragma once

#include <cstdint>
#include <filesystem>

#include "engine/core/handle.h"
#include "hud/panels/touch/touch_buttons.h"

namespace engine {
class Input;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}
namespace world {
class EntityManager;
}

namespace features {

// Whom the own character faces and attacks: by a tap on the world, and by the buttons for the right
// thumb. Owned by the app; main thread only.
class Targeting {
 public:
  // `pictures`: where those are that came with the client.
  Targeting(hud::HudKit& kit, const engine::Input& keys, std::filesystem::path pictures);

  // Who sits on a mount leaves the fight to it; true: it was asked.
  engine::Callback<bool(std::uint32_t target)> RideAttack;

  void OnSession(net::GameSession& session) { session_ = &session; }
  void OnRegistry(world::EntityManager& registry);
  void OnHud(hud::GameHud& hud);

  void SwitchTarget();
  // The foe that is selected, with Alt whoever it is, else the next one in range.
  void AttackTarget();

 private:
  void Attack(std::uint32_t id);
  bool IsDead() const;          // the own character
  void Refuse(int code) const;  // of a game message

  hud::HudKit& kit_;
  const engine::Input& keys_;
  net::GameSession* session_ = nullptr;
  hud::GameHud* hud_ = nullptr;
  engine::Handle<world::EntityManager> registry_;
  hud::TouchButtons buttons_;
};

}  // namespace features
