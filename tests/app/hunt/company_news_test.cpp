/*
 * Checks what the hunt does beside the fighting: raising stats and masteries by plan, going dark
 * when nobody touches the screen, and forming parties from a list of names. The tests put the
 * player in the field, change the settings and let measured time pass, so most of them rest on how
 * many seconds lie between two steps. A changed wait can therefore alter what a test proves.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/powersave/power_save_screen.h"
#include "company_road.h"
#include "net/records/growth.h"
#include "rules/learning.h"

// He grows by plan and knows what a hunt has brought.
namespace tests {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class NewsRoad : public CompanyRoad {
 protected:
  automation::PowerSaveScreen& Dark() { return app_->Get<automation::PowerSaveScreen>(); }
};

TEST_F(NewsRoad, PointsGoOutOneAtATimeByThePlan) {
  PlayInField();
  Say("!level");
  Say("!level");
  Pass(2);
  const int points = Own().StatPoints;
  Say("!next RaiseStat late 5000");
  SetExtras(
      [](auto& extras) { extras.Stats = {.On = true, .Plan = 0, .Strength = 1, .Intellect = 1}; });
  // The first answer is held back for 5000 ms, so after 4 seconds nothing may have changed. At 6.5
  // seconds at most three points may be gone; had he not waited, more could be.
  Pass(4);
  EXPECT_EQ(Own().StatPoints, points) << "he waits for an answer";
  Pass(2.5);
  EXPECT_GE(Own().StatPoints, points - 3);
  // Allows two seconds for each point: 6 points get 12 seconds.
  EXPECT_TRUE(Soon([&] { return Own().StatPoints == 0; }, points * 2.0));
}

TEST_F(NewsRoad, LearnsInOrderAndNotRightAfterAFight) {
  PlayInField();
  Say("!exp 0 900000");
  ASSERT_TRUE(Soon([&] { return Own().SkillPoints > 1000; }, 10));
  const std::uint32_t mastery = Own().Masteries.front().Mastery;
  const int level = rules::MasteryLevelOf(Own(), mastery);
  Say("!level");
  Say("!level");
  std::vector<std::string> learned;
  // Both subscriptions must be kept in variables to go on listening. They are declared after the
  // list that they write to, so they end before it does.
  const auto raised = app_->Session().On<net::MasteryRaised>(
      [&](const auto& answer) { learned.push_back(answer.Result.Done() ? "mastery" : "no"); });
  const auto skills = app_->Session().On<net::SkillLearned>(
      [&](const auto& answer) { learned.push_back(answer.Result.Done() ? "skill" : "no"); });
  Say("!monster 1933 30 0");
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Soon([&] { return Own().Masteries.size() > 0 && Grazing() == 1; }, 10));
  ASSERT_TRUE(Soon([&] { return Grazing() == 0; }, 30));
  SetExtras([&](auto& extras) {
    // The goals are taken in order. The second is far away, so there is still something to learn
    // when the first is reached.
    extras.SkillUp = {.On = true,
                      .Goals = {{.Mastery = true, .Id = mastery, .Level = level + 2},
                                {.Mastery = true, .Id = mastery, .Level = 139}}};
  });
  Pass(3);
  EXPECT_EQ(learned.size(), 0u) << "he has just fought";
  EXPECT_TRUE(Soon([&] { return rules::MasteryLevelOf(Own(), mastery) >= level + 2; }, 60));
  EXPECT_THAT(learned, Not(Contains("no")));
}

TEST_F(NewsRoad, TheScreenGoesDarkWhenNobodyTouchesIt) {
  PlayInField(10);
  Set([](auto& settings) { settings.SleepMinutes = 1; });
  ASSERT_TRUE(Hunt().StartAutoHunt());
  TapAt({640, 700});
  // With one minute set, 40 seconds without a touch bring no warning and 50 do.
  Pass(40);
  EXPECT_EQ(Dark().Warning, "");
  Pass(10);
  EXPECT_THAT(Dark().Warning, HasSubstr("Sleep mode in"));
  EXPECT_THAT(Dark().Warning, HasSubstr("No touch for 1 minute(s)"));
  SavePicture("sleep-warning", app_->Engine().Screen().Read());
  TapAt({640, 700});
  Pass(1);
  EXPECT_EQ(Dark().Warning, "");
  ASSERT_TRUE(Hunt().IsHunting());
  Pass(30);
  // Coming back from the pocket starts the minute anew. From the last tap to the check it is 1 +
  // 30 + 20 + 25 + 24 = 100 seconds, but only 49 since the pocket, so he is still awake; 15 more
  // pass the minute.
  app_->Pocket(20);
  Pass(25);
  Say("!go 6418 1028");  // another place is no touch
  Pass(24);
  EXPECT_FALSE(Dark().IsAsleep()) << "he has been here again";
  EXPECT_TRUE(Soon([&] { return Dark().IsAsleep(); }, 15));
  EXPECT_TRUE(Hunt().IsHunting());
}

TEST_F(NewsRoad, APartyFormsFromTheNamesOnTheListOnly) {
  PlayInField();
  auto& settings = app_->Get<automation::HuntSettings>();
  settings.Adopt(automation::AutoPartySettings{.On = true, .Names = {"Isolde"}, .Leader = {}});
  Say("!person Orla 33 yes");
  Say("!as Orla party Corvin");
  ASSERT_TRUE(Soon([&] { return Hud().Questions.BoxShown(); }, 10));
  Pass(5);
  // Orla isn't on the list, so her question is neither accepted nor closed for him.
  EXPECT_FALSE(Own().Party->InParty) << "he doesn't know her";
  EXPECT_TRUE(Hud().Questions.BoxShown()) << "that is the player's";
  Say("!person Isolde 33");
  Say("!as Isolde party Corvin");
  EXPECT_TRUE(Soon([&] { return Own().Party->InParty; }, 10));
  EXPECT_EQ(Own().Party->Members.size(), 2u);
  EXPECT_FALSE(Hud().Questions.BoxShown());

  // And he asks her, once she is near.
  Say("!as Isolde party leave");
  ASSERT_TRUE(Soon([&] { return !Own().Party->InParty; }, 10));
  Say("!person Isolde");
  Say("!person Isolde 33 yes");
  EXPECT_TRUE(Soon([&] { return Own().Party->InParty; }, 20));
  // This time he leads, which shows that the invitation came from him.
  EXPECT_EQ(Own().Party->LeaderId, Own().Party->OwnMemberId);
}

}  // namespace
}  // namespace tests
