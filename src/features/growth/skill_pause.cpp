/*
 * Works out how long the character has to wait before it may learn, from two separate ends in real
 * time. One follows from fights seen in the session's actions, the other from the server's own
 * refusals. SkillUpWaitSeconds joins them, and a town lifts the first but not the second.
 */
#include "features/growth/skill_pause.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "features/messages/game_messages.h"
#include "net/guard/guard_values.h"
#include "net/guard/skill_pause.h"
#include "net/records/actions.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace features {

namespace {

constexpr double AnswerTime = 0.5;  // s that a server's word is on its way

}  // namespace

void SkillPause::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::ActionStarted>(
      [this](const net::ActionStarted& told) { TrackSkillUpCombat(told.CasterId, told.Hits); }));
  // These results are passed on without a caster, so they count when the own character is among
  // those hit.
  heard_.push_back(session.On<net::ActionResult>(
      [this](const net::ActionResult& told) { TrackSkillUpCombat(0, told.Hits); }));
  heard_.push_back(session.On<net::SkillUpPaused>(
      [this](const net::SkillUpPaused& refused) { HearRefusal(refused.Seconds); }));
}

void SkillPause::HearRefusal(int seconds) {
  if (seconds < 1) return;
  // The later end wins: 10 s told at 100 last until 110.5, and 3 s told at 105 don't shorten that.
  until_ = std::max(until_, time_.RealTime() + seconds + AnswerTime);
  std::string line = fmt::format("skill up refused in combat: skills wait {} s", seconds);
  const auto region = Town ? Town() : std::nullopt;
  // From now on InTown denies this region, so waits after fights hold there too. The log names it
  // the first time only.
  if (region && noTowns_.insert(*region).second)
    line += fmt::format(" (region {} is no town for the filter)", *region);
  engine::LogGame(line);
  messages_.AddSystemLogLine(messages_.TextOf("TVM_LEARN_WAIT", {std::to_string(seconds)}));
}

bool SkillPause::InTown() const {
  const auto region = Town ? Town() : std::nullopt;
  return region && !noTowns_.contains(*region);
}

void SkillPause::TrackSkillUpCombat(std::uint32_t caster, const std::vector<net::HitRecord>& hits) {
  const std::uint32_t own = session_->OwnCharacter().UniqueId;
  const bool struck = std::ranges::find(hits, own, &net::HitRecord::TargetId) != hits.end();
  const int seconds = values_.GuardValueOf(net::GuardFeature::SkillUpPause).value_or(0);
  // Being hit counts, and so does hitting somebody; an own action without hits doesn't. A value of
  // 0 or none starts no pause.
  if (seconds > 0 && (struck || (caster == own && !hits.empty())))
    restsUntil_ = time_.RealTime() + seconds + AnswerTime;
}

double SkillPause::SkillUpWaitSeconds() const {
  if (!session_ || !session_->IsInWorld()) return 0;
  return std::max({0.0, until_ - time_.RealTime(), InTown() ? 0 : restsUntil_ - time_.RealTime()});
}

}  // namespace features
