/*
 * Keeps caster and target of each successful start, and puts them into the later results that name
 * only their cast, so that Seen reports both in full.
 */
#include "features/fights/action_watch.h"

#include <algorithm>

#include "net/records/actions.h"
#include "net/session/game_session.h"

namespace features {

void ActionWatch::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::ActionStarted>([this](const net::ActionStarted& begun) {
    if (!begun.Success) return;
    // The 65th start overwrites the first.
    casts_[next_++ % casts_.size()] = {begun.CastId, begun.CasterId, begun.TargetId};
    Seen.Raise(begun);
  }));
  heard_.push_back(session.On<net::ActionResult>([this](const net::ActionResult& result) {
    const auto cast = std::ranges::find(casts_, result.CastId, &Cast::Id);
    // Unused entries have id 0, so a result with id 0 would match one.
    if (result.CastId == 0 || cast == casts_.end() || result.Hits.empty()) return;
    net::ActionRecord whole = result;
    whole.CasterId = cast->Caster;
    whole.TargetId = cast->Target;
    Seen.Raise(whole);
  }));
}

}  // namespace features
