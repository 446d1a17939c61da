#include "combat/actions/cast_record.h"

#include <algorithm>

namespace combat {

double CastRecord::HitDelay(std::uint32_t targetId, double now) {
  const auto end = taken_.begin() + static_cast<std::ptrdiff_t>(targets_);
  auto taken =
      std::find_if(taken_.begin(), end, [&](const Taken& one) { return one.TargetId == targetId; });
  if (taken == end && targets_ < taken_.size()) taken_[targets_++] = {targetId, 0};
  if (taken == taken_.end()) taken = taken_.begin();  // more than any skill strikes
  const int number = taken->Count++;
  if (Times == 0) return 0;
  const float time = HitTimes[static_cast<std::size_t>(std::min(number, Times - 1))];
  return std::max(0.0, Start + time - now);
}

void PlanHits(CastRecord& cast, const ActionTiming& timing, const ShotMotion& motion, int hits) {
  cast.Times = std::clamp(hits, 1, CastRecord::MostTimes);
  for (int i = 0; i < cast.Times; ++i) {
    const auto number = static_cast<std::size_t>(i);
    cast.HitTimes[number] = SkillHitTime(timing, motion, number);
  }
}

}  // namespace combat
