/*
 * Plays a hunter in company and checks how he follows a leader, answers party requests, lures
 * monsters and leaves alone what others fight. Each test enters the field first and then sets its
 * scene with "!" commands, most of which steer a character such as Isolde. Soon runs the game
 * until a condition holds, so its result proves that something happened; Pass lets a fixed time go
 * by, after which the test checks that something has not happened or still holds. Distances to the
 * others come from AwayFrom, with 0 as the id for no target or no mount.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/company/lure_state.h"
#include "company_road.h"
#include "features/players/player_menu.h"
#include "net/records/actions.h"
#include "support/player.h"

// The hunt with others around it: somebody leads, and somebody takes what he fights.
namespace tests {
namespace {

using testing::HasSubstr;

TEST_F(CompanyRoad, FollowsWhoLeadsThePartyAndFightsWhatSheFights) {
  PlayInField();
  BringLeader();
  BeginToFollow();
  EXPECT_THAT(Told(), HasSubstr("Following Isolde."));

  // On and on, without a pause.
  Say("!as Isolde walk 900 0");
  // The gap has to open first. Otherwise the wait below could end before he had any catching up to
  // do.
  ASSERT_TRUE(Soon([&] { return AwayFrom("Isolde") > 6; }, 10));
  int stood = 0, frames = 0;
  ASSERT_TRUE(Soon(
      [&] {
        const world::EntityRecord* leader = Find("Isolde");
        // frames rises only while she walks, as the && stops before the increment otherwise. Her
        // first 41 walking frames are let pass while he gets going. After that, each frame in
        // which she walks and he stands adds one to stood. With 400 such frames the limit is 400 /
        // 20 = 20, so he may stand in 19 of them at most.
        if (leader && leader->Walking() && frames++ > 40) stood += !Player()->IsWalking();
        return leader && !leader->Walking() && AwayFrom("Isolde") < 6.5f;
      },
      60));
  EXPECT_LT(stood, frames / 20) << "of " << frames;

  ASSERT_TRUE(Hunt().StartAutoHunt());
  // The two stand on opposite sides, so the monster he picks by himself need not be the one she
  // picks.
  Say("!monster 1933 60 0 giant");
  Say("!monster 1933 -60 0 giant");
  ASSERT_TRUE(Soon([&] { return Grazing() == 2; }, 5));
  ASSERT_TRUE(Soon([&] { return Hunt().Target() != 0; }, 5));
  Say("!as Isolde fight");
  // Her target must be known before the two are compared, because two zeros would be equal as
  // well.
  ASSERT_TRUE(Soon([&] { return Follow().CurrentFollowTarget() != 0; }, 20));
  EXPECT_TRUE(Soon([&] { return Hunt().Target() == Follow().CurrentFollowTarget(); }, 10));

  // A tap on the ground ends it.
  Registry().Taps.TakesOver.Raise();
  // Taking over by hand ends the following both in its running marks and in the saved switch,
  // while the hunt goes on without her.
  EXPECT_FALSE(Follow().Marks.Running);
  EXPECT_TRUE(Follow().Marks.Stopped);
  EXPECT_FALSE(Extras().Follow.On);
  EXPECT_TRUE(Hunt().IsHunting());

  // So does the game's own order to go with her.
  BeginToFollow();
  app_->Get<features::PlayerMenu>().Trace(Find("Isolde")->UniqueId());
  EXPECT_FALSE(Follow().Marks.Running);
}

TEST_F(CompanyRoad, RidesWhenSheRidesAndWaitsWhenSheIsGone) {
  PlayInField();
  BringLeader();
  Say("!ride");
  Say("!as Isolde saddle");
  BeginToFollow();
  ASSERT_TRUE(Soon([&] { return Registry().OwnMount != 0; }, 10));
  // The hunt starts once he is mounted, so the later check on OwnMount shows that neither hunting
  // nor catching up makes him get off.
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Say("!as Isolde walk 600 0");
  ASSERT_TRUE(Soon([&] { return AwayFrom("Isolde") > 7; }, 10));
  EXPECT_TRUE(Soon([&] { return AwayFrom("Isolde") < 6.5f; }, 30));
  EXPECT_NE(Registry().OwnMount, 0u) << "a hunter stays in the saddle as long as she does";
  // The same command that put her in the saddle takes her out again, and he has to do likewise.
  Say("!as Isolde saddle");
  EXPECT_TRUE(Soon([&] { return Registry().OwnMount == 0; }, 10));

  Say("!as Isolde vanish");
  ASSERT_TRUE(Soon([&] { return !Find("Isolde"); }, 10));
  // He must still wait after 40 and must have given up within 40 more, so his patience may end
  // anywhere between about 40 and 80.
  Pass(40);
  EXPECT_TRUE(Follow().Marks.Running) << "he waits";
  ASSERT_TRUE(Soon([&] { return !Follow().Marks.Running; }, 40));
  EXPECT_THAT(Told(), HasSubstr("Isolde is out of reach."));
}

// What he may do is told a moment after the world.
TEST_F(CompanyRoad, ALostLineLeavesThemTogether) {
  PlayInField();
  BringLeader();
  BeginToFollow();
  LoseLineForAWhile();
  // LoseLineForAWhile returns only when he is in the world again. These 15 therefore lie after his
  // return, when a refusal for want of premium would end the following and show in the log.
  Pass(15);
  EXPECT_TRUE(Follow().Marks.Running) << Told();
  EXPECT_EQ(Told().find("Premium"), std::string::npos);
}

// A friend who is played too crosses the land; the other one dies and runs dry meanwhile, with his
// phone in the pocket.
TEST_F(CompanyRoad, IsBackBesideHisFriendWhateverHappens) {
  PlayInField(4);
  sample::Player cleo;
  ASSERT_TRUE(cleo.Enter(*server_, "cleo", "Tamsin"));
  cleo.Say("!go 6425 842");
  // Soon steps the app alone, while cleo has a session of her own. It is pumped at every check,
  // before the condition is asked, so that both sides of the company stay alive during long waits.
  const auto both = [&](const std::function<bool()>& come, double within) {
    return Soon(
        [&] {
          cleo.Session.Pump();
          return come();
        },
        within);
  };
  ASSERT_TRUE(both([&] { return Find("Tamsin") != nullptr; }, 10));
  cleo.Say("!as Tamsin party Corvin");
  // Her request arrives as a question, and the box has to be showing before it can be confirmed.
  ASSERT_TRUE(both([&] { return Hud().Questions.BoxShown(); }, 10));
  Pass(1);
  Hud().Questions.ConfirmBox();
  ASSERT_TRUE(both([&] { return Own().Party->InParty; }, 10));
  BeginToFollow();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  const auto isBeside = [&] { return AwayFrom("Tamsin") < 35; };

  Say("!die");
  ASSERT_TRUE(both([&] { return Player()->Dead; }, 5));
  // She leaves while he is dead, so coming back to where he fell is not enough: he has to be alive
  // and within 35 of her new place.
  cleo.Say("!go 6500 900");
  EXPECT_TRUE(both([&] { return !Player()->Dead && isBeside(); }, 600)) << Hunt().StateText();
  // Over the water, where nobody walks.
  cleo.Say("!go 6600 1052");
  // The distance must be seen to grow first, or the next wait could be met by her old position.
  ASSERT_TRUE(both([&] { return !isBeside(); }, 10));
  EXPECT_TRUE(both(isBeside, 900)) << Hunt().StateText();
  EXPECT_TRUE(Follow().Marks.Running);
}

// With his phone in the pocket he falls, and his bag is full: each time he comes back to his
// friend, who has gone elsewhere.
TEST_F(CompanyRoad, HalfAnHourInThePocketBringsHimBackToHisFriend) {
  constexpr std::uint64_t Weapons = 1 << 6;
  constexpr double Spell = 60;
  PlayInField(4);
  Say("!people");
  BringLeader();
  Say("!as Isolde level");
  auto& settings = app_->Get<automation::HuntSettings>();
  automation::TownLoopSettings town = settings.Town();
  town.On = true;
  town.Sells = Weapons;
  settings.Adopt(town);
  BeginToFollow();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  using Mode = automation::AutoHuntEngine::Mode;
  int trips = 0, away = 0;
  // Lets time go by in slices of 10 and takes one look after each, so pass(120) gives 12 looks and
  // pass(600) gives 60. trips counts the slices that begin outside town mode and end in it, so a
  // long stay in town counts once. away counts the looks that find him more than 35 from Isolde.
  const auto pass = [&](double seconds) {
    for (double passed = 0; passed < seconds; passed += Spell / 6) {
      const bool travels = Hunt().Now() == Mode::Town;
      app_->Pocket(Spell / 6, 0.2);
      trips += !travels && Hunt().Now() == Mode::Town;
      away += AwayFrom("Isolde") > 35;
    }
  };
  const auto comesBack = [&] {
    // One slice at a time, 60 at most, which gives him up to 600 to return.
    for (int i = 0; i < 60 && AwayFrom("Isolde") > 35; ++i) pass(Spell / 6);
    return AwayFrom("Isolde") <= 35;
  };
  Say("!as Isolde walk 300 200");
  pass(120);
  EXPECT_EQ(away, 0);
  Say("!die");
  pass(20);
  Say("!as Isolde travel 6480 880");
  EXPECT_TRUE(comesBack()) << Hunt().StateText();
  for (int i = 0; i < 60; ++i) Say("!give 3632");
  // The swords have to send him off to sell before she moves on. Without this wait comesBack could
  // succeed at once, with him still at her side.
  for (int i = 0; i < 30 && AwayFrom("Isolde") <= 35; ++i) pass(Spell / 6);
  Say("!as Isolde travel 6421 800");
  EXPECT_TRUE(comesBack()) << Hunt().StateText();
  // One entry into town mode has to do for everything so far, his death and the full bag together.
  EXPECT_EQ(trips, 1);
  // Both journeys have added to away, so it starts again from 0 for the quiet stretch. At most 5
  // of the 60 looks may then find him elsewhere.
  away = 0;
  pass(600);
  EXPECT_LT(away, 6) << "of 60 looks";
  EXPECT_TRUE(Follow().Marks.Running);
  EXPECT_TRUE(Hunt().IsHunting());
}

TEST_F(CompanyRoad, PullsThreeMonstersToTheMiddleAndKillsThemThere) {
  PlayInField();
  SetExtras([](auto& extras) { extras.Lure = {.On = true, .Count = 3}; });
  for (const char* place : {"300 0", "300 60", "300 -60"})
    Say(fmt::format("!monster 1934 {}", place));
  ASSERT_TRUE(Soon([&] { return Grazing() == 3; }, 5));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  auto& lure = app_->Get<automation::LureState>();
  std::size_t most = 0;
  ASSERT_TRUE(Soon(
      [&] {
        // The size is taken at every check and the highest kept, since the number pulled at the
        // end would not tell whether all three had been drawn together.
        most = std::max(most, lure.Pulled().size());
        return Grazing() == 0;
      },
      120))
      << Hunt().StateText();
  EXPECT_EQ(most, 3u);
  // The last one must fall near the middle, not out where the three were placed.
  EXPECT_TRUE(IsAt(Field, 15));
}

TEST_F(CompanyRoad, LeavesWhatOthersFightUntilTheyAreGone) {
  PlayInField();
  SetExtras([](auto& extras) { extras.KillSteal = {.On = true, .Window = 10}; });
  Say("!person Isolde 5");
  Say("!monster 35911 80 0");  // it takes a while
  ASSERT_TRUE(Soon([&] { return Grazing() == 1 && Find("Isolde"); }, 5));
  Say("!as Isolde fight");
  // One living monster is about by now, so the first of its kind is the one that Isolde fights.
  const world::EntityRecord* guest = Registry().Entities.First(
      [](const world::EntityRecord& one) { return one.Kind() == net::EntityKind::Monster; });
  // Lost health or somebody to act on shows that her fight has begun. If he started earlier, the
  // monster would still be free for him to take.
  ASSERT_TRUE(Soon([&] { return guest->Hp < guest->MaxHp || guest->ActsOn != 0; }, 20));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Pass(5);
  EXPECT_EQ(Hunt().Target(), 0u);
  Say("!as Isolde vanish");
  EXPECT_TRUE(Soon([&] { return Hunt().Target() != 0; }, 30));

  // By name, in whatever case, also once he is at it.
  SetExtras([](auto& extras) { extras.Avoid = {"red GUEST"}; });
  // A name added during the fight also takes away the target he already has.
  EXPECT_TRUE(Soon([&] { return Hunt().Target() == 0; }, 5));
  // This replaces the whole list, so the earlier name no longer holds him back and the new entry
  // has to do it alone.
  SetExtras([](auto& extras) { extras.Avoid = {"mob_ghost_3"}; });
  Pass(3);
  EXPECT_EQ(Hunt().Target(), 0u);
}

// His answer is for whoever asked last, who may be another one by the time that it is given.
TEST_F(CompanyRoad, AYesForAFriendIsNeverGivenToAStranger) {
  PlayInField();
  app_->Get<automation::HuntSettings>().Adopt(
      automation::AutoPartySettings{.On = true, .Names = {"isolde"}, .InviteNames = false});
  Say("!person Isolde 33");
  Say("!person Orla 33");
  ASSERT_TRUE(Soon([&] { return Find("Isolde") && Find("Orla"); }, 10));
  // The two ask right after one another, so Orla's question may have taken the place of Isolde's
  // when the yes goes out. Up to five rounds give that several chances.
  for (int i = 0; i < 5; ++i) {
    Say("!as Isolde party Corvin");
    Say("!as Orla party Corvin");
    Pass(3);
    const net::PartyInfo& party = *Own().Party;
    for (const net::PartyMember& member : party.Members) EXPECT_NE(member.Name, "Orla");
    if (party.InParty) break;  // she was quicker
  }
}

TEST_F(CompanyRoad, AnotherCharacterFollowsNobodyAndHasNothingOfTheLists) {
  PlayInField();
  BringLeader();
  BeginToFollow();
  SetExtras([](auto& extras) { extras.Avoid = {"Crag Ram"}; });
  app_->Session().Close();
  Enter("anna", "Aldis", login::StartScreen::Plain);
  Pass(2);
  // Nothing of Corvin's may carry over to Aldis, neither the following nor the list of names.
  EXPECT_FALSE(Follow().Marks.Running);
  EXPECT_EQ(Extras().Avoid.size(), 0u);
  app_->Session().Close();
  Enter("ben", "Corvin", login::StartScreen::Plain);
  Pass(2);
  // Back as Corvin, he finds the list again with its one name, but the following stays off: the
  // first outlasts the session, the second does not.
  EXPECT_FALSE(Extras().Follow.On) << "he has begun anew";
  EXPECT_EQ(Extras().Avoid.size(), 1u);
}

}  // namespace
}  // namespace tests
