#include "features/growth/skill_pause.h"

#include <algorithm>

#include "features/messages/game_messages.h"
#include "net/guard/guard_values.h"
#include "net/guard/skill_pause.h"
#include "net/records/actions.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace features {

void SkillPause::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::ActionStarted>(
      [this](const net::ActionStarted& told) { TrackSkillUpCombat(told.CasterId, told.Hits); }));
  heard_.push_back(session.On<net::ActionResult>(
      [this](const net::ActionResult& told) { TrackSkillUpCombat(0, told.Hits); }));
  heard_.push_back(session.On<net::SkillUpPaused>([this](const net::SkillUpPaused& refused) {
    Extend(refused.Seconds);
    messages_.AddSystemLogLine(
        messages_.TextOf("TVM_LEARN_WAIT", {std::to_string(refused.Seconds)}));
  }));
}

// A little longer than the server says: its answer takes its time.
void SkillPause::Extend(double seconds) {
  until_ = std::max(until_, now_ + std::max(1.0, seconds) + 0.5);
}

void SkillPause::TrackSkillUpCombat(std::uint32_t caster, const std::vector<net::HitRecord>& hits) {
  const std::uint32_t own = session_->OwnCharacter().UniqueId;
  const bool struck = std::ranges::find(hits, own, &net::HitRecord::TargetId) != hits.end();
  const int seconds = values_.GuardValueOf(net::GuardFeature::SkillUpPause).value_or(0);
  if (seconds > 0 && (struck || (caster == own && !hits.empty()))) Extend(seconds);
}

double SkillPause::SkillUpWaitSeconds() const {
  return session_ && session_->IsInWorld() ? std::max(0.0, until_ - now_) : 0;
}

}  // namespace features
