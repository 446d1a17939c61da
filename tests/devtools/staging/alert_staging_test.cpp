/*
 * Lets the client play alone in a staged world, with switches that make alerts and monsters befall
 * the character, and checks what comes of it. Start must come first in a test, since it alone
 * builds the tester; after that Until steps the client until the awaited notices or experience are
 * there.
 */
#include <gmock/gmock.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "devtools/dev_tools.h"
#include "engine/phone/scripted_phone.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "support/app_tester.h"
#include "support/sample_game.h"

namespace devtools {
namespace {

class AlertStagingTest : public testing::Test {
 protected:
  void Start(std::vector<std::string> how) {
    how.insert(how.begin(),
               {"-world", "6421,840", "-nostartcheck", "-pk2dir", tests::SampleGame().string()});
    app_.emplace(how, JoinDevTools, engine::ScreenKind::WhenRead);
    app_->Answers = [] {};
    app_->Start();
  }

  std::optional<tests::AppTester> app_;
};

TEST_F(AlertStagingTest, EachWordBefallsHimAndDoesWhatItShall) {
  Start({"-fakealert", "unique,gm,attack,whisper,bag,hp", "-fakealertact", "2"});
  const engine::PhoneRequests& phone = app_->Engine().PhoneScript().Requests();
  // Six words are given, so six notices are awaited; the last of them belongs to hp, and its body
  // is compared next.
  ASSERT_TRUE(app_->Until([&] { return phone.Notices.size() == 6; }));
  EXPECT_EQ(phone.Notices.back().Body, "Your HP is low");
}

TEST_F(AlertStagingTest, HeLeavesSomebodyElsesMonsterAndStrikesTheOther) {
  Start({"-fakeks"});
  EXPECT_TRUE(app_->Until([&] { return app_->Session().OwnCharacter().Exp > 0; }));
}

}  // namespace
}  // namespace devtools
