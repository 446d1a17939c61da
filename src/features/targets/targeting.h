#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>

#include "engine/core/handle.h"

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
  struct Host {
    std::function<std::filesystem::path()> Pictures;  // that came with the client
    std::function<bool()> OthersHidden;
    std::function<void()> ToggleHideOthers;
  };
  explicit Targeting(Host host) : host_(std::move(host)) {}

  void OnSession(net::GameSession& session) { session_ = &session; }
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld() { hud_ = nullptr; }

  void SwitchTarget();
  // The foe that is selected, else the next one in range.
  void AttackTarget();

 private:
  void JoinRegistry(world::EntityManager& registry);
  void FillButtons(hud::GameHud& hud);
  void Attack(std::uint32_t id);
  void Refuse(int code) const;  // of a game message

  Host host_;
  net::GameSession* session_ = nullptr;
  engine::Handle<hud::GameHud> hud_;
  engine::Handle<world::EntityManager> registry_;
};

}  // namespace features
