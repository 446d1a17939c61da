/*
 * Passes the server's word on a learning boost to the bar beside the buffs. OnHud has to come
 * first, as it sets the bar that the other methods write to.
 */
#include "features/growth/exp_boost.h"

#include "engine/core/clock.h"
#include "hud/game_hud.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "net/guard/exp_boost.h"
#include "net/session/game_session.h"

namespace features {

void ExpBoost::OnHud(hud::GameHud& hud) {
  bar_ = &hud.Buffs->Boost;
}

void ExpBoost::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::BoostRecord>([this](const net::BoostRecord& boost) {
    bar_->Experience = boost.Experience;
    bar_->SkillExperience = boost.SkillExperience;
    bar_->Length = boost.TotalSeconds;
    // Stored as a point in time: 90 seconds left at 1000 give 1090.
    bar_->Until = boost.SecondsLeft > 0 ? time_.RealTime() + boost.SecondsLeft : 0;
  }));
}

void ExpBoost::OnOtherCharacter() {
  bar_->Until = 0;
}

}  // namespace features
