#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <vector>

#include "engine/core/event.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
class GuardValueTable;
struct HitRecord;
}  // namespace net

namespace features {

class GameMessages;

// Right after a fight nobody learns, where the server wants it so, towns left out: knows how long
// that still lasts. Owned by the app; main thread only.
class SkillPause {
 public:
  SkillPause(const engine::Clocks& time, const net::GuardValueTable& values, GameMessages& messages)
      : time_(time), values_(values), messages_(messages) {}

  std::function<std::optional<std::uint16_t>()> Town;  // the region that he is in; none: no town

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { until_ = restsUntil_ = 0; }

  double SkillUpWaitSeconds() const;  // 0: he may learn

 private:
  void TrackSkillUpCombat(std::uint32_t caster, const std::vector<net::HitRecord>& hits);
  void HearRefusal(int seconds);
  bool InTown() const;

  const engine::Clocks& time_;
  const net::GuardValueTable& values_;
  GameMessages& messages_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::set<std::uint16_t> noTowns_;    // where the server has refused all the same
  double until_ = 0, restsUntil_ = 0;  // as it has said; after a fight
};

}  // namespace features
