/*
 * Works the hunt's window by touch and watches whether the hunt obeys: by the skills he casts, the
 * things that leave or enter his bag, the place where he stands and the animals that are left. The
 * fixture puts Corvin in an empty meadow, so a test decides itself who comes, how far away and of
 * what kind. A press changes the page, saving or closing the window hands the change to the hunt,
 * and successful casts of his own are gathered in a list that tests clear before they look for new
 * ones. Checks that something does not happen wait for a fixed time first.
 */
#include <algorithm>
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/window/hunt_windows.h"
#include "engine/input/keys.h"
#include "features/pets/pet_list.h"
#include "hunt_road.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/party.h"
#include "net/records/selection.h"

// A finger changes the rows of the hunt's window, and the hunt follows.
namespace tests {
namespace {

using engine::GuiId;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr std::uint32_t Crescent = 79, TwoSteps = 90, Millstone = 95, FrostLeaf = 130,
                        IceGuard = 134, LightFeet = 140;
// Where they stand among what Corvin has learned.
enum Attacks { CrescentEntry = 1, TwoStepsEntry, MillstoneEntry, FrostLeafEntry };
// These are listed on a part of their own and count from 0, while the named attacks begin at 1. An
// entry is a position in the list that is open, not the number of a skill.
enum Buffs { IceGuardEntry, LightFeetEntry };
constexpr std::uint32_t SmallRed = 61401, Pill = 61431, HerbMash = 61454, SwiftFeet = 61607,
                        ScrollOfLife = 61605, Arrows = 61452;
constexpr const char* Window = "MacroOptions";

// Gives the tests short words for touching the window and for watching what the hunt does with the
// change. Several of them hide members of the same name in the base classes and mean something
// else here.
class HuntWindowRoad : public HuntRoad {
 protected:
  using Tabs = hud::AutoHuntWindow::Tabs;

  // In the South Meadow, where only those graze who are called.
  void PlayInEmptyField() {
    Play("ben", "Corvin", 0);
    app_->Engine().Screen().Resize(1280, 720);
    Say("!go 6421 840");
    ASSERT_TRUE(Soon([&] { return IsAt(Centre, 5); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
    cast_ = app_->Session().On<net::ActionStarted>([this](const net::ActionStarted& begun) {
      // Casts that failed and those of others are left out, so the list holds just what he really
      // cast, in order.
      if (begun.Success && begun.CasterId == Own().UniqueId) casts_.push_back(begun.SkillId);
    });
  }
  // This name hides the base's Press for keys, so a key press in this class has to name LoginRoad.
  void Press(GuiId control) { PressControl(control.In(Window)); }
  void Press(GuiId control, GuiId group) { PressControl(control.In(group.In(Window))); }
  hud::AutoHuntWindow& Pages() { return app_->Get<automation::HuntWindows>().Window(); }
  void Turn(Tabs page, int part = -1) { Pages().OpenOnPage(page, part); }
  // The first press opens the list, the second takes a row of it. Rows count from 0, so 3 takes
  // the fourth.
  void Choose(GuiId list, std::size_t row) {
    Press(list);
    Press({"row", row}, "open list");
  }
  void TapLearned(std::size_t entry) { Press({"entry", entry}, "learned"); }
  void Save() { Press("save"); }

  void Pass(double seconds) {
    const double end = app_->Engine().Time().RealTime() + seconds;
    Soon([&] { return app_->Engine().Time().RealTime() >= end; });
  }
  // The same thing may lie in several slots, so their counts are added up. It is 0 when he has
  // none.
  int Count(std::uint32_t thing) {
    int count = 0;
    for (const net::InventoryItem& item : Own().Inventory)
      if (item.RefId == thing) count += item.Count;
    return count;
  }
  // The count is read when this is called, so what he used before doesn't count. On success it
  // returns as soon as one is gone, while a check that nothing is used takes the full time.
  bool Uses(std::uint32_t thing, double within = 4) {
    const int before = Count(thing);
    return Soon([&] { return Count(thing) < before; }, within);
  }
  // A ram, so many metres to the east.
  void Call(int metres, const char* kind = "") {
    // The order takes tenths of a metre, so 35 metres are sent as 350.
    Say(fmt::format("!monster 1933 {} 0 {}", 10 * metres, kind));
    // Waits until the animal is seen. Otherwise Kills, called right afterwards, would find an
    // empty meadow and succeed at once.
    ASSERT_TRUE(Soon([&] { return Grazing() > 0; }, 5));
  }
  // Unlike the base's Kills, the argument is a time limit and not a number of kills. Success means
  // that no animal is left, which works only because the meadow was empty before.
  bool Kills(double within = 40) {
    return Soon([&] { return Grazing() == 0; }, within);
  }
  // Something that is his lies beside him.
  void Drop(std::uint32_t thing) {
    // Himself is selected first, so that the order for an owned thing finds him selected.
    app_->Session().Send(net::SelectEntity{Own().UniqueId});
    Say(fmt::format("!drop {} owned", thing));
  }
  float AwayFromCentre() {
    // The position is turned into the game's coordinates, those that the orders and Centre use,
    // before the distance is taken.
    return glm::distance(Hud().World().World->GameCoordinates(Player()->Position), Centre);
  }

  static constexpr engine::Vec2 Centre{6421, 840};
  std::vector<std::uint32_t> casts_;
  engine::Subscription cast_;
};

TEST_F(HuntWindowRoad, WhatIsSetByTouchIsFollowedAtOnce) {
  PlayInEmptyField();
  Settle();
  // Held for a second instead of tapped, the button opens the window and does not start the hunt,
  // which is started by the window's own toggle further down.
  Script().Press(Now(), 1, AutoButton());
  Pass(1);
  Script().Release(Now(), 1, AutoButton());
  Frames(2);
  // The order of these taps becomes the order of the attacks, which the check of the first casts
  // below relies on.
  for (const int skill : {MillstoneEntry, CrescentEntry, TwoStepsEntry}) TapLearned(skill);
  Press({"tab", 1}, "parts");
  TapLearned(IceGuardEntry);
  Press("fights");
  Press({"tab", Tabs::Field}, "pages");
  Choose("range", 3);
  Press({"tab", Tabs::Potion}, "pages");
  Press("drinks");
  Press({"draught", 0}, {"potion", 0});
  Press({"row", 1}, "open list");
  Save();
  Press("toggle");
  Press("close");
  ASSERT_TRUE(Hunt().IsHunting());
  Pass(5);
  EXPECT_THAT(casts_, ElementsAre()) << "the buff waits for a fight";
  Call(10, "giant");
  ASSERT_TRUE(Soon([&] { return std::ranges::count(casts_, TwoSteps) > 0; }, 60));
  std::vector<std::uint32_t> order;
  // Keeps the first cast of each skill and drops numbers below 79. Casts of 134, 95, 79, 95, 90
  // become 134, 95, 79, 90.
  for (const std::uint32_t skill : casts_)
    if (skill > Crescent - 1 && std::ranges::find(order, skill) == order.end())
      order.push_back(skill);
  EXPECT_THAT(order, ElementsAre(IceGuard, Millstone, Crescent, TwoSteps));
  Say("!hurt 500");
  EXPECT_TRUE(Uses(SmallRed));

  // His premium ends in the middle, and comes back.
  Say("!right 1 2");
  Say("!right 0 0");
  // The loss of the right needs time to reach him. Only then is the list cleared, so that casts
  // made while he still had it aren't held against him.
  Pass(2);
  casts_.clear();
  Call(5, "giant");
  Pass(6);
  EXPECT_THAT(casts_, Not(Contains(Crescent)));
  EXPECT_THAT(Told(), HasSubstr("Skill use needs Premium"));
  Turn(Tabs::Skill, 0);
  Settle();
  EXPECT_FALSE(app_->Engine().Interface().PointOn(Hud(), GuiId("cell", 0).In(Window))) << "locked";
  Say("!right 0 600");
  EXPECT_TRUE(Soon([&] { return std::ranges::count(casts_, Crescent) > 0; }, 30));
}

// Turns one switch off and on again for each kind of need. The switches have to be on at the
// start, since a press only reverses them.
TEST_F(HuntWindowRoad, HeDrinksAsThePageSays) {
  PlayInEmptyField();
  Say("!give 61454 20");
  Say("!pet");
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Set([](auto& settings) { settings.Potion.HpItem = SmallRed; });
  Turn(Tabs::Potion);
  const GuiId health = GuiId("on").In(GuiId("potion", 0).In(Window)),
              pets = GuiId("on").In(GuiId("potion", 2).In(Window));
  const struct {
    const char* What;
    GuiId Switch;
    const char* Order;
    std::uint32_t Thing;
  } rows[] = {{"health", health, "!hurt 500", SmallRed},
              {"cures", GuiId("cure").In(Window), "!state burn 30", Pill},
              {"all of it", GuiId("drinks").In(Window), "!hurt 500", SmallRed}};
  for (const auto& [what, control, order, thing] : rows) {
    SCOPED_TRACE(what);
    PressControl(control);
    Save();
    Say("!rise");
    // The harm is done once and must last through both checks. The burn is given 30, well above
    // the two waits of 4 each, so pressing the switch again is enough to make him use the thing.
    Say(order);
    EXPECT_FALSE(Uses(thing));
    PressControl(control);
    Save();
    EXPECT_TRUE(Uses(thing));
  }

  const world::EntityRecord* servant = nullptr;
  ASSERT_TRUE(Soon(
      [&] {
        servant = Registry().Entities.First(
            [&](const world::EntityRecord& one) { return Registry().IsOwnServant(one.Spawn); });
        return servant != nullptr;
      },
      5));
  // From here on only the number is kept and not the pointer to the record.
  const std::uint32_t pet = servant->UniqueId();
  PressControl(pets);
  Save();
  const auto& list = app_->Get<features::PetList>();
  app_->Session().Send(net::SelectEntity{pet});
  ASSERT_TRUE(Soon(
      [&] {
        // The blow is repeated with each step until the pet has less than 0.4 of its health. Its
        // health may not be known yet, so that is tested before the value is read.
        Say("!strike 20");
        return list.HpOf(pet) && *list.HpOf(pet) < 0.4f;
      },
      60));
  EXPECT_FALSE(Uses(HerbMash));
  PressControl(pets);
  Save();
  EXPECT_TRUE(Uses(HerbMash));
}

TEST_F(HuntWindowRoad, HeHuntsAsThePageSays) {
  PlayInEmptyField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Turn(Tabs::Field, 0);
  Call(35);
  // This wait is meant to run out: the animal stands at 35 metres, outside the range he has at
  // first.
  EXPECT_FALSE(Kills(8)) << "beyond 20 m";
  Choose("range", 6);
  // Nothing is saved by hand here, so the kill that follows shows that closing the window did it.
  LoginRoad::Press(engine::Key::Escape);
  EXPECT_FALSE(Pages().Open);
  EXPECT_TRUE(Kills()) << "closing saves";
  EXPECT_TRUE(Soon([&] { return AwayFromCentre() < 11; }, 20)) << "he comes back";
  Pages().OpenOnPage(Pages().Page);
  Press("centre");
  Save();
  Call(25);
  ASSERT_TRUE(Kills());
  const float away = AwayFromCentre();
  Pass(3);
  EXPECT_NEAR(AwayFromCentre(), away, 3) << "he stays for a while";

  // With the gauge at 5 and the third row chosen, a champion must leave the gauge alone and an
  // ordinary ram must use it up. The champion comes first because the gauge is spent afterwards.
  Say("!gauge 5");
  Choose("berserk", 2);
  Save();
  Call(5, "champion");
  ASSERT_TRUE(Kills());
  EXPECT_GE(Own().BerserkGauge, 5) << "kept for others";
  Call(5);
  ASSERT_TRUE(Kills());
  EXPECT_LT(Own().BerserkGauge, 5);

  Press("loot");
  Save();
  // Counted before the first pill is dropped. The same number serves both checks: unchanged with
  // looting off, higher once it is on again.
  const int pills = Count(Pill);
  Drop(Pill);
  Pass(6);
  EXPECT_EQ(Count(Pill), pills);
  Press("loot");
  Save();
  Drop(Pill);  // he may have strolled away from the first one
  EXPECT_TRUE(Soon([&] { return Count(Pill) > pills; }, 20));

  // Whom he leaves alone then depends on who comes near him: the engine's own test shows it.
  Press("fight back");
  Save();
  EXPECT_FALSE(app_->Get<automation::HuntSettings>().Macro().FightBack);
}

TEST_F(HuntWindowRoad, HeRisesAsThePageSays) {
  PlayInEmptyField();
  Say("!give 61605 2");
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Turn(Tabs::Field, 0);
  Choose("revive", 0);
  Save();
  Say("!die");
  // The engine must first know that he is dead. Right after the order he may still be alive, and
  // the wait for his rising would be over at once.
  ASSERT_TRUE(Soon([&] { return Hunt().Now() == automation::AutoHuntEngine::Mode::Dead; }, 5));
  ASSERT_TRUE(Soon([&] { return !Player()->Dead; }, 30));
  EXPECT_LT(AwayFromCentre(), 40) << "by a scroll";
  // He began with two, so exactly one was used.
  EXPECT_EQ(Count(ScrollOfLife), 1);

  Turn(Tabs::Field, 0);
  Choose("revive", 2);
  Save();
  Say("!person Isolde 33 yes");
  std::uint32_t friendly = 0;
  ASSERT_TRUE(Soon(
      [&] {
        // The number of the newcomer isn't known in advance, so she is looked up by name until she
        // appears.
        const auto* one = Registry().Entities.First(
            [](const world::EntityRecord& each) { return each.Spawn.Name == "Isolde"; });
        friendly = one ? one->UniqueId() : 0;
        return friendly != 0;
      },
      5));
  Say("!die");
  // He still has a scroll at this point, so staying down shows that the choice on the page is
  // kept.
  Pass(20);
  EXPECT_TRUE(Player()->Dead) << "he waits";
  Say(fmt::format("!call 1 {}", friendly));
  EXPECT_TRUE(Soon([&] { return !Player()->Dead; }, 20));
  EXPECT_LT(AwayFromCentre(), 40);
  EXPECT_TRUE(Hunt().IsHunting());
}

TEST_F(HuntWindowRoad, HeCastsAsThePagesSay) {
  PlayInEmptyField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Turn(Tabs::Skill, 0);
  TapLearned(CrescentEntry);
  Choose("types", 2);  // champions
  TapLearned(FrostLeafEntry);
  // The list has one row before the buffs, so LightFeetEntry, which is 1, is found in row 2.
  Choose("imbue", 1 + LightFeetEntry);
  Save();
  Call(5, "champion");
  ASSERT_TRUE(Kills());
  EXPECT_THAT(casts_, Contains(FrostLeaf));
  EXPECT_THAT(casts_, Not(Contains(Crescent)));
  EXPECT_EQ(casts_.front(), LightFeet);
  casts_.clear();
  Call(5);
  ASSERT_TRUE(Kills());
  EXPECT_THAT(casts_, Contains(Crescent));
  EXPECT_THAT(casts_, Not(Contains(FrostLeaf)));

  // One after the other, also when the first is ready again.
  Pages().SetViewState("mobType", 0);
  // Back on the first kind of opponent, this joins Crescent in the same list, so there are two
  // attacks to take in turn.
  TapLearned(FrostLeafEntry);
  Choose("order", 1);
  Save();
  casts_.clear();
  Call(5, "giant");
  ASSERT_TRUE(Soon([&] { return std::ranges::count(casts_, Crescent) > 1; }, 60));
  std::erase_if(casts_, [](std::uint32_t skill) { return skill < Crescent; });
  // Only the first three casts are compared. 79, 130, 79 passes and 79, 79, 130 fails. If there
  // are just two, a 0 is added, so 79, 79 fails as well.
  casts_.resize(3);
  EXPECT_THAT(casts_, Not(ElementsAre(Crescent, Crescent, testing::_)));
}

TEST_F(HuntWindowRoad, HeHelpsHisPartyAndReadsScrolls) {
  PlayInEmptyField();
  Say("!person Isolde 33 yes");
  Say("!as Isolde party Corvin");
  Say("!give 61607 5");
  ASSERT_TRUE(Soon([&] { return Count(SwiftFeet) == 5; }, 10));
  Pass(1);
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(Soon([&] { return Own().Party->InParty; }, 20));
  // Since the buff is already on him, a cast of it that follows can only be meant for her.
  Say("!buff 134 300");  // he has it himself
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Turn(Tabs::Skill, 2);
  TapLearned(0);
  Save();
  EXPECT_TRUE(Soon([&] { return std::ranges::count(casts_, IceGuard) > 0; }, 20));
  Pass(30);
  EXPECT_EQ(std::ranges::count(casts_, IceGuard), 1) << "she has it";

  Turn(Tabs::Field, 1);
  Choose(GuiId("scroll", 0), 1);
  Save();
  EXPECT_TRUE(Uses(SwiftFeet));
  // Long enough for a second scroll to be read if he didn't notice that the first still works: 5 -
  // 1 = 4 must remain.
  Pass(30);
  EXPECT_EQ(Count(SwiftFeet), 4);

  // Only gold and draughts.
  Turn(Tabs::Field, 2);
  Press(GuiId("kind", 3));
  const int arrows = Count(Arrows), draughts = Count(SmallRed);
  Drop(Arrows);
  // The draught is dropped after the arrows. Once he has it, he is known to be picking things up,
  // and the arrows are given a little longer before they count as left alone.
  Drop(SmallRed);
  EXPECT_TRUE(Soon([&] { return Count(SmallRed) > draughts; }, 20));
  Pass(8);
  EXPECT_EQ(Count(Arrows), arrows);
}

TEST_F(HuntWindowRoad, EachCharacterHasHisOwnAndMayCopyAnothers) {
  PlayInEmptyField();
  Turn(Tabs::Skill, 0);
  TapLearned(MillstoneEntry);  // and closes the window by going away
  ASSERT_TRUE(Hunt().StartAutoHunt());
  app_->Session().Close();
  Enter("anna", "Aldis", login::StartScreen::Plain);
  EXPECT_FALSE(Hunt().IsHunting());
  // Reads the settings anew with each call, so it shows those of whoever is playing at that
  // moment. A 0 is an empty place.
  const auto first = [&] { return app_->Get<automation::HuntSettings>().Macro().AttackSkills[0]; };
  EXPECT_EQ(first(), 0u);
  Turn(Tabs::Premium);
  Choose("copy", 0);
  Settle();
  Hud().Questions.ConfirmBox();
  EXPECT_EQ(first(), Millstone);
}

}  // namespace
}  // namespace tests
