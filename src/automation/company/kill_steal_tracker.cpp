/*
 * Remembers for each monster whether his own side has a claim to it and when a stranger last
 * struck it, and from that tells the hunt which ones are taken. Blows come in through the
 * subscription made in the constructor and are ignored until Tick has set on_. Tick also throws
 * old entries away, so known_ doesn't grow for ever.
 */
#include "automation/company/kill_steal_tracker.h"

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/clock.h"
#include "features/fights/action_watch.h"
#include "net/records/actions.h"

namespace automation {

KillStealTracker::KillStealTracker(const HelperServices& services)
    : services_(services), permit_(services.App, HuntFeature::KillSteal) {
  services_.Hunt.Join(*this);
  seen_ = services_.Actions.Seen.Subscribe(
      [this](const net::ActionRecord& action) { ObserveKillStealAction(action); });
}

void KillStealTracker::ObserveKillStealAction(const net::ActionRecord& action) {
  if (!on_ || !services_.App.Self()) return;
  using enum HuntStriker::Side;
  const auto by = services_.App.StrikerBehind(action.CasterId).Of;
  if (by == Monster || by == Nobody) return;
  const double now = services_.Time.Time();
  // Ours, once set, stays and makes later blows of strangers count for nothing. It isn't set while
  // a stranger's claim still holds: with a window of 10 and his blow at 100, one of ours at 105
  // changes nothing, but one at 111 makes the monster ours.
  const auto note = [&](std::uint32_t id) {
    // Whoever isn't in view yet may be one, and comes with somebody at his heels.
    if (!services_.App.Monster(id) && services_.App.IsThere(id)) return;
    Struck& one = known_[id];
    if (by != Stranger)
      one.Ours = one.Ours || !IsTaken(id, now, services_.Settings.Extras().KillSteal.Window);
    else if (!one.Ours)
      one.At = now;
  };
  // Only a stranger's action counts before it hits; his own side has to land a blow for its claim.
  if (action.Hits.empty() && by == Stranger) return note(action.TargetId);  // it lands later
  for (const net::HitRecord& hit : action.Hits) note(hit.TargetId);
}

// At is 0 as long as no stranger has struck, which must not pass for a blow at the start of the
// clock.
bool KillStealTracker::IsTaken(std::uint32_t monster, double now, double window) const {
  const auto known = known_.find(monster);
  return known != known_.end() && !known->second.Ours && known->second.At > 0 &&
         now - known->second.At < window;
}

TargetWord KillStealTracker::WordOf(const HuntMonster& monster) const {
  return on_ && IsTaken(monster.Id, now_, services_.Settings.Extras().KillSteal.Window)
             ? TargetWord::Taken
             : TargetWord::None;
}

void KillStealTracker::Tick(double) {
  constexpr double Every = 0.5, Sweeps = 10;
  const double now = services_.Time.Time();
  if (now - now_ < Every && now >= now_) return;
  now_ = now;
  on_ = permit_.Ask(services_.Settings.Extras().KillSteal.On);
  if (!services_.App.Self()) return;
  if (!on_) known_.clear();
  if (now - looked_ < Sweeps) return;
  looked_ = now;
  // A monster in view keeps its entry however old it is, or a claim of ours would be forgotten in
  // a long fight.
  std::erase_if(known_, [this, now](const auto& one) {
    return !services_.App.Monster(one.first) && now - one.second.At > Sweeps;
  });
}

}  // namespace automation
