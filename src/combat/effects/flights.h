#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "combat/effects/row_player.h"
#include "combat/effects/skill_shows.h"
#include "engine/core/handle.h"

namespace engine {
class Random;
}
namespace render {
class EffectMover;
}

namespace combat {

struct CastStage;

// What flies from somebody to somebody else: arrows, bolts, waves, falling stars. The blows that
// come with them wait here, but nothing of a blow is kept with what flies: whatever is lost on its
// way lets its blow go. Part of the `SkillEffectPlayer`.
class Flights : public engine::Mortal {
 public:
  Flights(const EffectServices& services, const RowPlayer& rows)
      : services_(services), rows_(rows) {}
  ~Flights();

  // Seconds from one to the other, its delay included; 0 for a row that doesn't fly.
  static float TravelTime(const SkillEffectSetRow& row, engine::Vec3 from, engine::Vec3 to);

  // A blow of this cast will come with something that flies.
  void Expect(std::uint32_t use, std::uint32_t targetId, double until);
  void Launch(const CastStage& cast, const SkillMotionRow* motion, const SkillEffectSetRow& row,
              std::uint32_t targetId, bool seen);
  // True until something has landed for the next blow on him; each false lets one blow go.
  bool KeepWaitingForHit(std::uint32_t use, std::uint32_t targetId);
  // Of the last one to him: "air", "landed", or "arrived" where none flies; seconds since then.
  struct State {
    std::string_view Name = "arrived";
    double Since = 0;
  };
  State FlightState(std::uint32_t use, std::uint32_t targetId) const;
  // The blows were told too late for what flies: it lands where he stands, without them.
  void LandFlights(std::uint32_t use, std::uint32_t targetId);

  void Step(double now);
  void Clear();  // nothing flies any more
  void Forget(std::uint32_t uniqueId);
  std::size_t Count() const { return ways_.size(); }

 private:
  struct Way {
    std::uint32_t Use, TargetId;
    double Until;  // game time
    int Launched = 0, Landed = 0, Shown = 0;
    double LandedAt = -1;
  };
  struct InAir {
    std::uint32_t Use, TargetId;
    engine::Handle<render::EffectMover> Mover;
  };
  Way* Find(std::uint32_t use, std::uint32_t targetId);
  void Count(std::uint32_t use, std::uint32_t targetId, int Way::*what);
  bool Fly(const CastStage& cast, const SkillMotionRow* motion, const SkillEffectSetRow& row,
           std::uint32_t targetId, bool seen);
  bool Show(engine::Object& flying, render::EffectMover& mover, const world::Figure& caster,
            const SkillMotionRow* motion, const SkillEffectSetRow& row) const;
  float PickSpeed(const SkillEffectSetRow& row) const;
  render::EffectMover* TakeRested();  // null: none is free

  EffectServices services_;
  const RowPlayer& rows_;
  std::vector<Way> ways_;
  std::vector<InAir> air_;
  std::vector<engine::Handle<render::EffectMover>> rested_;  // they have landed, and fly again
};

}  // namespace combat
