/*
 * Checks how long learning a skill has to wait after a fight. Blows, the guard value and the
 * server's refusals all arrive as messages raised on the session, and the clock is moved by hand.
 * The pause listens to the session before the lone session begins.
 */
#include "features/growth/skill_pause.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "features/messages/game_messages.h"
#include "net/guard/guard_values.h"
#include "net/guard/skill_pause.h"
#include "net/records/actions.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "sample/server/game_tables.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

class SkillPauseTest : public tests::HudScreen {
 protected:
  SkillPauseTest() {
    session_.Tables = &sample::GameTables::Get();
    values_.OnSession(session_);
    pause_.OnSession(session_);
    // Asked anew each time, so a test changes the place just by setting town_; empty means outside
    // of towns.
    pause_.Town = [this] { return town_; };
    realm_.emplace(session_, Own);
    session_.Raise(net::GuardValue{static_cast<std::uint32_t>(net::GuardFeature::SkillUpPause), 5});
  }
  // A blow by the own character that hits somebody.
  void Strike() {
    net::ActionStarted blow;
    blow.CasterId = session_.OwnCharacter().UniqueId;
    blow.Hits.push_back({.TargetId = 7});
    session_.Raise(blow);
  }

  std::optional<std::uint16_t> town_;
  net::GameSession session_;
  net::GuardValueTable values_;
  GameMessages messages_{data_, hud_};
  engine::Clocks time_;
  SkillPause pause_{time_, values_, messages_};
  std::optional<tests::LoneSession> realm_;
};

TEST_F(SkillPauseTest, OutsideOfTownsNobodyLearnsRightAfterAFight) {
  EXPECT_EQ(pause_.SkillUpWaitSeconds(), 0);
  Strike();
  EXPECT_GT(pause_.SkillUpWaitSeconds(), 4);
  town_ = 25'000;
  EXPECT_EQ(pause_.SkillUpWaitSeconds(), 0);

  // Two refusals keep the later end; and this is no town for the server.
  session_.Raise(net::SkillUpPaused{4});
  session_.Raise(net::SkillUpPaused{2});
  EXPECT_GT(pause_.SkillUpWaitSeconds(), 4);
  // Of the 5 seconds after the blow 0.4 are left, although the place still says town.
  time_.BackgroundStep(4.6);
  EXPECT_GT(pause_.SkillUpWaitSeconds(), 0) << "the fight counts here from now on";
  time_.BackgroundStep(6);
  EXPECT_EQ(pause_.SkillUpWaitSeconds(), 0);
}

}  // namespace
}  // namespace features
