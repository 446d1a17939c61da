#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "features/basics.h"
#include "features/fights/cast_budget.h"
#include "net/records/actions.h"
#include "world/player/surroundings.h"

namespace combat {
class ActionPlayback;
class BerserkOrbs;
class SkillEffectPlayer;
}  // namespace combat
namespace gamedata {
struct SkillRow;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

class GroundSkills;

// Has everybody's fights shown, and casts the own character's skills. Owned by the app; main thread
// only.
class Fights {
 public:
  Fights(const Basics& basics, const GroundSkills& ground) : basics_(basics), ground_(ground) {}

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);

  // At whom the player has selected. `slot`: where it was pressed; below 0: in no slot.
  void UseSkillFromSlot(const gamedata::SkillRow& skill, int slot);
  // The same without a word to the player. None: the server was asked; else why it wasn't, as a
  // game message, 0 where nobody says why. `place`: for skills that are cast on one; null: where
  // the player points.
  std::optional<std::uint16_t> TryCast(const gamedata::SkillRow& skill,
                                       const engine::Vec3* place = nullptr);
  bool MayAct() const;  // he is in the world, on his feet and not held by any state

 private:
  void Hear(const net::ActionStarted& started);
  void Hear(const net::ActionState& state);
  void Hear(const net::SkillEffect& effect);
  // Why the skill can't be cast now, as a game message; 0: it can.
  std::uint16_t RefusalOf(const gamedata::SkillRow& skill) const;
  struct Aim {
    std::uint32_t Target = 0;  // 0: nobody
    std::optional<std::uint16_t> Refusal = {};
  };
  Aim AimOf(const gamedata::SkillRow& skill) const;  // whom it is meant for
  void Refuse(std::uint16_t code) const;

  Basics basics_;
  const GroundSkills& ground_;
  net::GameSession* session_ = nullptr;
  world::EntityManager* registry_ = nullptr;
  combat::SkillEffectPlayer* effects_ = nullptr;
  std::optional<CastBudget> budget_;  // of this registry
  combat::ActionPlayback* playback_ = nullptr;
  combat::BerserkOrbs* orbs_ = nullptr;
  world::Surroundings around_;
  double heldUntil_ = 0;  // game time; the server has him in the middle of a skill
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
