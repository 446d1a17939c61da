/*
 * Fills the pages of the hunting window by switches, without a server, and checks that the staged
 * values take effect. Start builds the client, Logs steps it until a given text stands in its log,
 * and the test then reads the settings, window, statistics and character that the switches have
 * changed.
 */
#include "devtools/staging/plan_staging.h"

#include <gmock/gmock.h>

#include "automation/company/hunt_statistics.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/window/hunt_windows.h"
#include "devtools/dev_tools.h"
#include "net/session/game_session.h"
#include "support/app_tester.h"
#include "support/sample_game.h"

namespace devtools {
namespace {

using testing::Contains;
using testing::HasSubstr;

class PlanStagingTest : public testing::Test {
 protected:
  void Start(std::vector<std::string> how) {
    how.insert(how.begin(),
               {"-world", "6418,1028", "-nostartcheck", "-pk2dir", tests::SampleGame().string()});
    app_.emplace(how, JoinDevTools, engine::ScreenKind::WhenRead);
    app_->Answers = [] {};
    app_->Start();
  }
  // Searches the whole log again at each step, so a line written before the call is found too.
  bool Logs(const std::string& text) {
    return app_->Until([&] { return testing::Matches(Contains(HasSubstr(text)))(app_->Log()); });
  }
  const automation::MacroExtras& Extras() { return app_->Get<automation::HuntSettings>().Extras(); }

  std::optional<tests::AppTester> app_;
};

TEST_F(PlanStagingTest, FillsThePagesWithoutAServer) {
  Start({"-fakeautostats", "3:20", "-fakeskillup", "-fakemacrostats", "no number",
         "-fakemacroextras", "STATISTICS"});
  // The 20 asked for comes out as 10 in the plan, and there are 9 points to give.
  ASSERT_TRUE(Logs("FAKEMACRO auto-stats 3:10 with 9 points, block None"));
  // "no number" can't be read as an amount, and 12345 is used in its place.
  ASSERT_TRUE(Logs("FAKEMACRO statistics: 12345 EXP a kill, block None"));
  EXPECT_TRUE(Extras().SkillUp.On);
  EXPECT_FALSE(Extras().SkillUp.Goals.empty());
  EXPECT_TRUE(app_->Get<automation::HuntWindows>().Window().Open);
  const auto& view = app_->Get<automation::HuntStatistics>().View();
  EXPECT_TRUE(app_->Until([&] { return view.Kills > 0; }));
  // The 9 staged points must be spent by the plan itself, until none is left.
  EXPECT_TRUE(app_->Until([&] { return app_->Session().OwnCharacter().StatPoints == 0; }))
      << "they go out by the plan";
}

}  // namespace
}  // namespace devtools
