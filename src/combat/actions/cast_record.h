#pragma once

#include <array>
#include <cstdint>

#include "combat/actions/action_timing.h"

namespace combat {

// One use of a skill, for as long as its blows may still be told. Holds nobody: who has gone by
// then is simply not found. Game seconds.
struct CastRecord {
  std::uint32_t CastId = 0, CasterId = 0, SkillId = 0;
  double Start = 0, End = 0;

  static constexpr int MostTimes = 16;
  std::array<float, MostTimes> HitTimes{};  // after the start
  int Times = 0;

  // How long the next blow on somebody has to wait. Each call takes his next time; those beyond the
  // last one fall with it.
  double HitDelay(std::uint32_t targetId, double now);

 private:
  struct Taken {
    std::uint32_t TargetId;
    int Count;
  };
  std::array<Taken, 16> taken_{};
  std::size_t targets_ = 0;
};

// Sets the times of all blows, those of the steps that follow too.
void PlanHits(CastRecord& cast, const ActionTiming& timing, const ShotMotion& motion, int hits);

}  // namespace combat
