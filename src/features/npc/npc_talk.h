#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "net/records/selection.h"
#include "world/player/surroundings.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

// The way to an NPC or a gate that was tapped: near enough, then the question to the server. One
// that refuses from afar is asked once more from beside it. Owned by the app; main thread only.
class NpcTalk {
 public:
  explicit NpcTalk(hud::HudKit& kit) : kit_(kit) {}

  // Shows what the NPC offers, and ends the talk later. Nobody does: it ends at once.
  engine::Callback<void(const net::NpcSelectAnswer& answer)> Opened;

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);
  void OnLeaveWorld();

  void TalkTo(std::uint32_t id);
  void EndTalk();

 private:
  struct Asked {
    std::uint32_t Id;
    bool Near;
    double When;
  };
  struct Way {
    std::uint32_t Id;
    float Reach;
    engine::Vec3 Goal;
  };
  void Approach(std::uint32_t id, float reach);
  void Ask(std::uint32_t id, float reach);
  void Hear(const net::NpcSelectAnswer& answer);

  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  world::Surroundings around_;
  engine::Subscription tapped_;  // on the ground: he goes elsewhere
  std::optional<Way> way_;
  std::optional<Asked> asked_;
  std::uint32_t current_ = 0;  // whom one talks to; 0: nobody
  double now_ = 0;
};

}  // namespace features
