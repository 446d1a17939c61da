/*
 * Leads a cast from Ready to Shot, by way of Wait while its answer is missing; Step tells only
 * changes of phase.
 */
#include "combat/actions/cast_motion.h"

#include <algorithm>

#include "engine/log/app_log.h"

namespace combat {

std::optional<EffectPhase> CastMotion::Step(double now) {
  using enum EffectPhase;
  if (phase_ == Shot) return std::nullopt;
  const bool givesUp = waits_ && now >= shotAt_ + LongestWait;
  const EffectPhase next = now < shotAt_ ? Ready : waits_ && !givesUp ? Wait : Shot;
  if (next == phase_) return std::nullopt;
  if (givesUp) engine::LogGame("no 0xB071 for a cast: WAIT ended by its limit");
  // The blows begin when the wait ends, so ReleaseTime counts from this moment.
  if (phase_ == Wait) shotAt_ = now;
  return phase_ = next;
}

double CastMotion::ReleaseTime(double now) const {
  return phase_ == EffectPhase::Wait ? std::max(now, shotAt_) : shotAt_;
}

}  // namespace combat
