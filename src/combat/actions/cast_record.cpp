/*
 * Matches one use of a skill with the server's ids for it and spreads its blows over the hit
 * moments of the SHOT clip. PlanHits stores the moments, then TakeSlot counts blows per target and
 * turns each moment into a delay from now through Motion.
 */
#include "combat/actions/cast_record.h"

#include <algorithm>
#include <utility>

namespace combat {

void CastRecord::AddId(std::uint32_t castId) {
  if (castId != 0 && idCount_ < ids_.size()) ids_[idCount_++] = castId;
}

bool CastRecord::Is(std::uint32_t castId) const {
  const auto end = ids_.begin() + static_cast<std::ptrdiff_t>(idCount_);
  return std::find(ids_.begin(), end, castId) != end;
}

bool CastRecord::TakeAnswer(std::uint32_t castId) {
  for (std::size_t i = 0; i < idCount_; ++i)
    if (ids_[i] == castId) return !std::exchange(answered_[i], true);
  // An id that was never added counts as new each time.
  return true;
}

void CastRecord::PlanHits(const world::ClipTimes& shot, int hits) {
  timeCount_ = std::clamp(hits, 1, MostTimes);
  for (std::size_t i = 0; i < static_cast<std::size_t>(timeCount_); ++i)
    times_[i] = SkillHitTime(shot, i);
}

CastRecord::Slot CastRecord::TakeSlot(std::uint32_t targetId, double now) {
  std::size_t target = 0;
  while (target < targetCount_ && targets_[target] != targetId) ++target;
  // A 17th target shares the first one's count, which keeps the index in range.
  if (target == targets_.size()) target = 0;  // more than any skill strikes
  if (target == targetCount_) {
    targets_[targetCount_++] = targetId;
    taken_[target] = 0;
  }
  const int number = taken_[target];
  if (number < 255) ++taken_[target];
  if (timeCount_ == 0) return {0, number + 1};
  // With 3 moments, a 4th blow takes the third again.
  const float time = times_[static_cast<std::size_t>(std::min(number, timeCount_ - 1))];
  return {std::max(0.0, Motion.ReleaseTime(now) + time - now), number + 1};
}

std::span<const std::uint32_t> CastRecord::Targets() const {
  if (targetCount_ > 0) return std::span(targets_).first(targetCount_);
  return {&Stage.TargetId, Stage.TargetId != 0 ? std::size_t{1} : 0};
}

}  // namespace combat
