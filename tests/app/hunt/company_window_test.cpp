/*
 * Works the hunt's options by pressing their controls and checks the settings that result as well
 * as what the hunter then does. A test opens a page through Pages(), presses controls by their ids
 * and ends with Save, after which the running game has to act on the choice. Two tests leave out
 * Save: there somebody else's question closes the window, and what was chosen must count all the
 * same. Pictures are taken along the way.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/company/hunt_statistics.h"
#include "automation/company/lure_state.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/window/hunt_windows.h"
#include "company_road.h"
#include "engine/input/keys.h"
#include "features/own/own_character.h"
#include "rules/learning.h"

// A finger changes the rows about company, one page after the other, and something comes of each.
namespace tests {
namespace {

using engine::GuiId;
using testing::ElementsAre;
using testing::HasSubstr;

class CompanyWindowRoad : public CompanyRoad {
 protected:
  using Tabs = hud::AutoHuntWindow::Tabs;
  static constexpr const char* Window = "MacroOptions";

  // Both forms of Press hide the inherited one for keys, which the tests therefore call as
  // LoginRoad::Press.
  void Press(GuiId control) { PressControl(control.In(Window)); }
  // For ids that occur more than once in the window: "more" stands beside "strength", "level" and
  // "window", and the group tells which is meant.
  void Press(GuiId control, GuiId group) { PressControl(control.In(group.In(Window))); }
  // The list has to be opened first, as its rows are looked for in the open list and not in the
  // window. They count from 0.
  void Choose(GuiId list, std::size_t row) {
    Press(list);
    Press({"row", row}, "open list");
  }
  // Of the question that shows.
  void Answer(std::size_t choice) { PressControl({"choice", choice}); }
  hud::AutoHuntWindow& Pages() { return app_->Get<automation::HuntWindows>().Window(); }
  void PlanPartyBesideHer() {
    PlayInField();
    Say("!person Isolde 33 yes");
    // She has to be in sight before the page is used, since "near" offers those who are about.
    ASSERT_TRUE(Soon([&] { return Find("Isolde"); }, 5));
    Pages().OpenOnPage(Tabs::AutoParty);
  }
  void Save(const char* picture = nullptr) {
    // The picture comes before the button, so it shows the page with its choices still unsaved.
    if (picture) ShowOnEveryScreen(picture);
    Press("save");
    Pass(1);
  }
};

TEST_F(CompanyWindowRoad, PointsSkillsAndWarnings) {
  PlayInField();
  Say("!level");
  Say("!exp 0 900000");
  Pass(1);
  const int points = Own().StatPoints;
  const auto* stats = app_->Get<features::OwnCharacterSource>().Stats();
  ASSERT_TRUE(stats);
  // Copied now, because stats is read again later through the same pointer to see what has grown.
  const int intellect = stats->Intelligence, strength = stats->Strength;
  Pages().OpenExtras("stats");
  Choose("plan", 1);
  Press("stats");
  Save();
  // Waits for the first points to go and no longer, so that some are left for the plan of
  // strength.
  ASSERT_TRUE(Soon([&] { return Own().StatPoints < points; }, 5));
  EXPECT_GT(stats->Intelligence, intellect);
  Choose("plan", 2);
  // One step up here and one down for intellect turn the second plan into strength alone, so all
  // that is left must go there.
  Press("more", "strength");
  Press("less", "intellect");
  Save("company-stats");
  ASSERT_TRUE(Soon([&] { return Own().StatPoints == 0; }, 60));
  EXPECT_GT(stats->Strength, strength) << "nothing but strength";

  // The same switch stands in the character's own window.
  LoginRoad::Press(engine::Key::Escape);
  Hud().OpenWindowByName("Character");
  PressControl(GuiId("auto").In("Character"));
  // The plan was saved as on, so one press on the other window's switch turns it off, and without
  // a Save.
  EXPECT_FALSE(Extras().Stats.On);
  LoginRoad::Press(engine::Key::Escape);
  Hud().OpenWindowByName("Skills");
  PressControl(GuiId("auto").In("Skills"));
  EXPECT_TRUE(Extras().SkillUp.On);
  EXPECT_TRUE(Pages().Open) << "without a plan it leads there";
  Press("learns");
  Save();
  EXPECT_FALSE(Extras().SkillUp.On);

  // Written in capitals here and in small letters for "stats": the case of a page's name makes no
  // difference.
  Pages().OpenExtras("SKILLUP");
  const std::uint32_t mastery = Own().Masteries.front().Mastery;
  const int level = rules::MasteryLevelOf(Own(), mastery);
  Press({"row", 0}, "choices");
  Press({"row", 1}, "choices");  // there is no more to learn of that
  Press({"row", 2}, "choices");
  Press("up");
  Press("more", "level");
  Press("down");
  Press("learns");
  Save("company-skills");
  // Three rows were pressed but two goals are kept, as the one with nothing more to learn is not
  // taken up.
  EXPECT_EQ(Extras().SkillUp.Goals.size(), 2u);
  EXPECT_TRUE(Soon([&] { return rules::MasteryLevelOf(Own(), mastery) > level; }, 40));

  Pages().OpenExtras("Alerts");
  Choose({"alert", 5}, 1);
  Press("alerts");
  Save("company-alerts");
  // Takes 85 of 100 parts of his full health, which leaves 15 if nothing was missing, low enough
  // for the warning just chosen.
  Say(fmt::format("!hurt {}", Own().MaxHp * 85 / 100));
  EXPECT_TRUE(Says("Your HP is low"));
}

TEST_F(CompanyWindowRoad, TargetsFiguresFriendsAndLures) {
  PlayInField();
  Say("!person Isolde 33 yes");
  Say("!monster 1933 100 0");
  ASSERT_TRUE(Soon([&] { return Grazing() == 1 && Find("Isolde"); }, 5));
  Pages().OpenExtras("Targets");
  Press("near");
  Answer(0);
  Press("steals");
  Press("more", "window");
  Save("company-targets");
  EXPECT_THAT(Extras().Avoid, ElementsAre("Crag Ram"));
  EXPECT_EQ(Extras().KillSteal.Window, 11);
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Pass(3);
  // The only monster placed for him is the ram whose name is now on the list, so he hunts without
  // a target.
  EXPECT_EQ(Hunt().Target(), 0u);
  Press({"row", 0}, "names");
  Press("remove");
  Save();
  // Saving the shorter list has to reach the hunt that is already running, with no new start.
  EXPECT_TRUE(Soon([&] { return Hunt().Target() != 0; }, 5));

  Pages().OpenExtras("Statistics");
  // Switched on while the ram still lives, so that its death falls into the time that is counted.
  Press("counts");
  Save();
  ASSERT_TRUE(Soon([&] { return Grazing() == 0; }, 30));
  Pass(15);
  EXPECT_TRUE(app_->Get<automation::HuntStatistics>().View().Running);
  ShowOnEveryScreen("company-statistics");

  Pages().OpenExtras("Lure");
  Press("lures");
  Press("less", "count");
  Save("company-lure");
  EXPECT_EQ(Extras().Lure.Count, 2);
  // He may have looked around meanwhile: further off they would be out of the hunt's range.
  for (const char* place : {"150 0", "150 60"}) Say(fmt::format("!monster 1934 {}", place));
  // The count was lowered to 2 above, and two monsters are set out to match it.
  EXPECT_TRUE(Soon([&] { return app_->Get<automation::LureState>().Pulled().size() == 2; }, 40));

  Pages().OpenExtras("Follow");
  Press({"choice", 1}, "whom");
  Press("near");
  Answer(0);
  Press("follows");
  Save("company-follow");
  EXPECT_TRUE(Soon([&] { return Follow().Marks.Running; }, 5));
  // Saving one page changes another here: the switch for luring goes off as soon as he follows
  // somebody.
  EXPECT_FALSE(Extras().Lure.On) << "he can't do both";

  Pages().OpenOnPage(Tabs::AutoParty);
  Press("near");
  Answer(0);
  Press("on");
  Choose("accept", 0);
  Choose("leader", 1);
  Save("company-party");
  EXPECT_TRUE(Soon([&] { return Own().Party->InParty; }, 20)) << "he asks her";
  Press("invite");
  Save();
  EXPECT_FALSE(app_->Get<automation::HuntSettings>().AutoParty().InviteNames);
  // His rights change before the page is opened again, as the picture is to show it without
  // premium.
  Say("!right 0 0");
  Say("!right 15 2");
  Pass(2);
  Pages().OpenExtras("Follow");
  ShowOnEveryScreen("company-without-premium");
}

TEST_F(CompanyWindowRoad, WhatIsChosenCountsAlsoWhenSomebodyElsesQuestionHasClosedTheWindow) {
  PlanPartyBesideHer();
  Press("near");
  Say("!as Isolde party Corvin");
  // Her request closes the window while the question from "near" is still waiting. The answer then
  // has to find its way into the settings with no page behind it and no Save.
  ASSERT_TRUE(Soon([&] { return !Pages().Open; }, 10));
  Answer(0);
  EXPECT_THAT(app_->Get<automation::HuntSettings>().AutoParty().Names, ElementsAre("Isolde"));
}

TEST_F(CompanyWindowRoad, WhatIsChosenCountsAlsoWhenAQuestionClosesTheWindowInTheDark) {
  PlanPartyBesideHer();
  // Changed but not saved: the closing of the window alone has to make it count.
  Press("invite");
  app_->Get<automation::PowerSaveScreen>().EnterPowerSave();
  Say("!as Isolde party Corvin");
  ASSERT_TRUE(Soon([&] { return !Pages().Open; }, 10));
  EXPECT_FALSE(app_->Get<automation::HuntSettings>().AutoParty().InviteNames);
}

TEST_F(CompanyWindowRoad, TheLastOfManyLongNamesIsWithinReach) {
  PlayInField();
  // Numbers the names with two digits from 00, so 50 of them end in 00 to 49 and all have the same
  // length.
  const auto names = [](std::size_t count, const char* name) {
    std::vector<std::string> all;
    for (std::size_t i = 0; i < count; ++i) all.push_back(fmt::format("{} {:02}", name, i));
    return all;
  };
  SetExtras([&](auto& extras) {
    extras.Avoid = names(50, "Most Venerable Ram Of All The Meadows");
    extras.Follow = {.On = false, .ByName = true, .Name = extras.Avoid[0]};
  });
  app_->Get<automation::HuntSettings>().Adopt(automation::AutoPartySettings{
      .Names = names(16, "Wilhelminasson"), .Leader = "Wilhelminasson15"});
  Pages().OpenExtras("Follow");
  Pass(1);
  ShowOnEveryScreen("company-long-leader");
  const auto removeLast = [&](const char* first, std::size_t last, const char* picture) {
    // The list is scrolled to the last entry first, since that row can't be pressed while it lies
    // outside the part that shows. The index is one less than the number of names: 49 for 50 of
    // them.
    Pages().SetViewState(first, static_cast<int>(last));
    Press({"row", last}, "names");
    Press("remove");
    Save(picture);
  };
  Pages().OpenExtras("Targets");
  removeLast("avoidFirst", 49, "company-many-targets");
  EXPECT_EQ(Extras().Avoid.size(), 49u);
  Pages().OpenOnPage(Tabs::AutoParty);
  removeLast("apListFirst", 15, "company-many-friends");
  EXPECT_EQ(app_->Get<automation::HuntSettings>().AutoParty().Names.size(), 15u);
  EXPECT_EQ(app_->Get<automation::HuntSettings>().AutoParty().Leader, "Wilhelminasson15");
}

}  // namespace
}  // namespace tests
