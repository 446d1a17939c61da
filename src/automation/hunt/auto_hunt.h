#pragma once

#include <cstdint>
#include <vector>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_permit.h"
#include "automation/hunt/hunt_world.h"
#include "engine/core/event.h"

namespace hud {
class GameHud;
}
namespace net {
struct ActionRecord;
}

namespace automation {

class HuntSettings;

// Joins the hunt to the app: its clock, what is told of fights, and the buttons. Owned by the app;
// main thread only.
class AutoHunt {
 public:
  static constexpr bool RunsInBackground = true;

  AutoHunt(const HuntWorld::Services& services, HuntSettings& settings);

  AutoHuntEngine& Engine() { return engine_; }
  const AutoHuntEngine& Engine() const { return engine_; }
  HuntWorld& World() { return world_; }
  const HuntWorld& World() const { return world_; }

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnOtherCharacter() { engine_.OnOtherCharacter(); }
  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld() { world_.OnLeaveWorld(); }

 private:
  void Hear(const net::ActionRecord& begun);
  void HearHits(const net::ActionRecord& action);

  HuntWorld::Services services_;
  HuntSettings& settings_;
  HuntWorld world_;
  AutoHuntEngine engine_;
  net::GameSession* session_ = nullptr;
  std::uint32_t ownCast_ = 0;  // whose results are still to come
  // What he has switched on, while it may run.
  HuntPermit skills_{world_, HuntFeature::SkillUse}, potions_{world_, HuntFeature::Potion},
      filter_{world_, HuntFeature::PetFilter}, trips_{world_, HuntFeature::TownLoop},
      scrolls_{world_, HuntFeature::BuffScrolls}, partyBuffs_{world_, HuntFeature::PartyBuffs};
  double asked_ = 0;
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
