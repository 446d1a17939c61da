/*
 * Keeps the latest value for each key as session events bring them in, and answers queries from
 * that table, with a fallback where none is stored.
 */
#include "net/guard/guard_values.h"

#include "net/session/game_session.h"

namespace net {

void GuardValueTable::OnSession(GameSession& session) {
  session_ = &session;
  values_.clear();
  heard_.clear();
  heard_.push_back(session.On<GuardValue>(
      [this](const GuardValue& value) { values_[value.Key] = value.Value; }));
  heard_.push_back(session.On<SessionRestarted>([this](const auto&) { values_.clear(); }));
}

std::optional<std::int32_t> GuardValueTable::GuardValueOf(GuardFeature feature) const {
  const auto found = values_.find(static_cast<std::uint32_t>(feature));
  if (found == values_.end()) return {};
  return found->second;
}

bool GuardValueTable::IsGuardValueOn(GuardFeature feature) const {
  // A stored 0 means off even offline. Only a missing value falls through, and then MembersMayPing
  // stays on in the world too.
  if (const auto value = GuardValueOf(feature)) return *value != 0;
  const bool offline = !session_ || !session_->IsOnline();
  return offline || feature == GuardFeature::MembersMayPing;
}

}  // namespace net
