#pragma once

#include <optional>

#include "combat/effects/skill_effect_rows.h"

namespace combat {

// The phases that show a cast: READY from its start on, SHOT once it strikes, and WAIT in between
// for as long as the server hasn't said what comes of it. Game seconds.
class CastMotion {
 public:
  static constexpr double LongestWait = 3;

  CastMotion() = default;
  // `waits`: for `ResultArrived`, though not for ever.
  CastMotion(double shotAt, bool waits) : shotAt_(shotAt), waits_(waits) {}

  std::optional<EffectPhase> Step(double now);  // the one that begins now
  EffectPhase Phase() const { return phase_; }
  void ResultArrived() { waits_ = false; }
  // When SHOT began, or will as things stand.
  double ReleaseTime(double now) const;

 private:
  double shotAt_ = 0;
  bool waits_ = false;
  EffectPhase phase_ = EffectPhase::None;
};

}  // namespace combat
