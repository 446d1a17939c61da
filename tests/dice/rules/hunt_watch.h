#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/witness.h"
#include "engine/core/event.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/actions.h"
#include "world/entities/entity_manager.h"

namespace dice {

// Looks over the shoulder of somebody who hunts by himself: whom the hunt turns to, and who has
// struck whom. What the rules of hunting have in common.
class HuntWatch {
 public:
  explicit HuntWatch(Witness& see);
  HuntWatch(const HuntWatch&) = delete;

  Witness& See;
  engine::Event<world::EntityRecord> Chose;  // by itself, in this frame, while he is left alone

  automation::AutoHuntEngine& Engine() const;
  const automation::HuntSettings& Wishes() const;
  const net::OwnCharacterState& Own() const { return See.Client.Session().OwnCharacter(); }
  const gamedata::ReferenceData& Data() const;
  world::EntityManager& Entities() const;
  std::string NameOf(const world::EntityRecord& one) const;
  double Now() const { return See.Now(); }

  // Seconds in which he has hunted for himself alone, and neither a hand, bad luck nor a fall has
  // come between.
  double Alone() const;
  bool IsSent() const { return sent_; }  // by hand, and still on his way
  bool IsInField() const { return Engine().Now() == automation::AutoHuntEngine::Mode::Fight; }
  double InFieldFor() const { return Now() - arrived_; }
  bool GoesAlone() const;  // nobody leads him, and he gathers no monsters
  bool IsPrey(const world::EntityRecord& one) const;
  float Away(const world::EntityRecord& one) const;        // m, from him
  float FromMiddle(const world::EntityRecord& one) const;  // of his field
  bool IsWayOpen(const world::EntityRecord& one) const;
  double SinceBlowOf(std::uint32_t monster) const;  // at him; seconds
  double SinceSeen(std::uint32_t one) const;        // first, on this hunt
  double SinceStruck() const;                       // by anybody
  bool WasTarget(std::uint32_t monster) const { return had_.contains(monster); }  // lately
  bool IsAvoided(const world::EntityRecord& one) const;
  // Others have struck it, and neither he nor his party; seconds since then. What he hears in this
  // frame he hasn't known when he decided.
  double TakenFor(std::uint32_t monster) const;

 private:
  void Look();
  void Hear(const net::ActionRecord& action);
  struct Fight {
    bool Ours = false;
    double Lately = -1, Before = -1;  // by a stranger; below 0: never
  };
  std::map<std::uint32_t, double> strikers_, had_;  // when last
  std::map<std::uint32_t, double> seen_;            // when first
  std::map<std::uint32_t, Fight> fights_;
  double begun_ = 0, arrived_ = 0;
  bool sent_ = false;
  std::uint32_t target_ = 0;
};

}  // namespace dice
