#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"

namespace net {
class GameSession;
class GuardValueTable;
struct HitRecord;
}  // namespace net

namespace features {

class GameMessages;

// Right after a fight nobody learns, where the server wants it so: knows how long that still lasts.
// Owned by the app; main thread only.
class SkillPause {
 public:
  SkillPause(const net::GuardValueTable& values, GameMessages& messages)
      : values_(values), messages_(messages) {}

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { until_ = 0; }
  void Tick(double now) { now_ = now; }

  double SkillUpWaitSeconds() const;  // 0: he may learn

 private:
  void TrackSkillUpCombat(std::uint32_t caster, const std::vector<net::HitRecord>& hits);
  void Extend(double seconds);

  const net::GuardValueTable& values_;
  GameMessages& messages_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  double until_ = 0, now_ = 0;
};

}  // namespace features
