/*
 * Lets the hunting engine play in a made-up game and checks what it decides. A test lays out
 * beasts, things and the hunter's own state in Game, changes settings with Change, starts the
 * engine and lets seconds go by with Pass. What came of it is read from the engine's target and
 * mode and from the game's records, such as Kills, Casts, Wanted, Deeds and Said. HearBlow tells
 * the engine who has struck him; the beasts don't do so by themselves. Records grow until a test
 * clears them, so the order of clearing and passing time matters.
 */
#include <gmock/gmock.h>

#include "automation/hunt/town_trips.h"
#include "fake_game.h"

namespace tests {
namespace {

using automation::AutoHuntEngine;
using engine::Vec2;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using testing::SizeIs;
using Mode = AutoHuntEngine::Mode;

constexpr std::uint8_t Unique = 3;

// Engine, Game, Pass and Change come from HuntBeside; this class adds only a start that must
// succeed. Tests that expect a refusal call StartAutoHunt themselves.
class AutoHuntEngineTest : public testing::Test, public HuntBeside {
 protected:
  void Start() { ASSERT_TRUE(Engine.StartAutoHunt()); }
};

TEST_F(AutoHuntEngineTest, KillsWhatGrazesInHisRangeAndComesBack) {
  // He starts at 0, 0, so the beasts stand 15, 18 and 40 away. The first two are in his range, the
  // third is not.
  Game.Beasts = {{1, {{15, 0}}}, {2, {{0, -18}}}, {3, {{40, 0}}}};
  Start();
  Pass(30);
  EXPECT_EQ(Game.Kills, 2) << "the third one is too far away";
  Pass(20);
  EXPECT_LE(glm::length(Game.Me.Place.At), 21);
  EXPECT_EQ(Game.Faced, 0u) << "nobody who is dead stays selected";
  Engine.ToggleAutoHunt();
  EXPECT_FALSE(Engine.IsHunting());
  EXPECT_EQ(Game.Said.back(), "HUNT_STOPPED");
}

TEST_F(AutoHuntEngineTest, FightsWhoeverStrikesHimFirstAndStaysWithOneTarget) {
  Game.Beasts = {{1, {{3, 0}, 30}}, {2, {{9, 0}, 30}}, {3, {{60, 0}}}};
  Start();
  Pass(1);
  EXPECT_EQ(Engine.Target(), 1u);
  Engine.HearBlow(2);
  Pass(3);
  EXPECT_EQ(Engine.Target(), 1u) << "two that strike him don't take turns";
  Pass(3);
  // With the first gone, beast 2 at 9 would be the nearest, but 3 has struck him last and is taken
  // from 60 away, within 0.3 seconds.
  Game.Beasts.erase(1);
  Engine.HearBlow(3);
  Pass(0.3);
  EXPECT_EQ(Engine.Target(), 3u) << "from afar";
  Change([](auto& settings) { settings.FightBack = false; });
  Engine.StopAutoHunt();
  Game.Beasts.erase(2);
  Start();
  // The same blow from the same distance as before. Only FightBack differs now, so nobody becomes
  // his target.
  Engine.HearBlow(3);
  Pass(1);
  EXPECT_EQ(Engine.Target(), 0u) << "out of range, and he shall let them";
}

TEST_F(AutoHuntEngineTest, UniquesAreLeftAloneUnlessTheyStrikeOrAreWanted) {
  Game.Beasts = {{1, {{3, 0}, 30, Unique}}};
  Start();
  Pass(2);
  EXPECT_EQ(Engine.Target(), 0u);
  Engine.HearBlow(1);
  Pass(1);
  EXPECT_EQ(Engine.Target(), 1u);
  Engine.StopAutoHunt();
  // After the restart nobody strikes him, so it is this setting alone that makes him take the
  // unique.
  Change([](auto& settings) { settings.BerserkIndex = 5; });
  Start();
  Pass(20);
  EXPECT_EQ(Engine.Target(), 1u);
}

TEST_F(AutoHuntEngineTest, AnOrderFromOutsideNamesFieldAndPreyUntilTheHuntEnds) {
  constexpr std::uint32_t Wolf = 5;
  Change([](auto& settings) { settings.PickLoot = false; });
  // The order covers 10 around 70, 0 and kind 5 only. Beast 1 is outside it and 3 is of another
  // kind, which leaves 2 and 4; number 2 is fought although it is a unique.
  Game.Beasts = {{1, {{2, 0}, 3}},
                 {2, {{70, 0}, 3, Unique, true, true, Wolf}},
                 {3, {{72, 0}, 3}},
                 {4, {{64, 0}, 3, 0, true, true, Wolf}}};
  Game.Things = {{10, {70, 3}}, {11, {70, 5}}};
  // The last list names thing 11, which is fetched even though PickLoot is off. Thing 10 lies
  // nearer the centre and stays.
  Engine.Take(automation::HuntGround{{{70, 0}}, 10, {Wolf}, {11}});
  Start();
  Pass(40);
  EXPECT_EQ(Game.Kills, 2);
  EXPECT_THAT(Game.Beasts, testing::UnorderedElementsAre(testing::Key(1), testing::Key(3)));
  EXPECT_THAT(Game.Wanted, ElementsAre(11)) << "he fetches nothing else";
  Engine.HearBlow(3);
  Pass(8);
  EXPECT_EQ(Game.Kills, 3) << "whoever strikes him is fought all the same";
  Engine.StopAutoHunt();
  Start();
  // Bears no kind from the order and is hunted all the same, which shows that stopping has dropped
  // the order.
  Game.Beasts[5] = {{80, 0}};
  Pass(15);
  EXPECT_EQ(Game.Kills, 4) << "his own settings count again";
}

TEST_F(AutoHuntEngineTest, WhatCannotBeReachedIsLeftForAWhile) {
  // Beast 1 is nearer, at 5, but can't be got at, so the one at 12 is preferred.
  Game.Beasts = {{1, {{5, 0}, 3, 0, false, false}}, {2, {{12, 0}, 500}}};
  Start();
  Pass(1);
  EXPECT_EQ(Engine.Target(), 2u) << "behind a fence comes last";
  Game.Beasts.erase(2);
  Pass(40);
  EXPECT_EQ(Engine.Target(), 0u);
  EXPECT_THAT(Game.Deeds, Contains("lead")) << "he has tried to go around";
  // Somebody new and reachable must still be hunted after he has given up the first.
  Game.Beasts[3] = {{-8, 0}};
  Pass(15);
  EXPECT_EQ(Game.Kills, 1);
}

TEST_F(AutoHuntEngineTest, AFarTargetIsNotGivenUpOnTheWay) {
  // Brings a beast 100 away into range. The long walk there must not be taken for a target that
  // can't be reached.
  Change([](auto& settings) { settings.RangeIndex = 12; });
  Game.Beasts = {{1, {{100, 0}}}};
  Start();
  Pass(30);
  EXPECT_EQ(Game.Kills, 1);
}

TEST_F(AutoHuntEngineTest, CastsInHisOrderAndStrikesWhenNothingIsReady) {
  Change([](auto& settings) {
    settings.AttackSkills = {7, 8, 9};
    settings.BuffSkills = {20};
    // Skill 20 is in both lists: FightOnly holds it back until there is somebody to fight.
    settings.FightOnly = {20};
  });
  Game.Beasts = {{1, {{1, 0}, 1000}}};
  Start();
  Game.Ready = {8, 9, 20};
  Pass(0.3);
  EXPECT_THAT(Game.Casts, ElementsAre(20)) << "a buff for fights waits for one, and begins it";
  Pass(0.6);
  // The first cast was the buff, so index 1 is the first attack. The list begins with 7, which
  // isn't ready, and the next in order is 8.
  EXPECT_EQ(Game.Casts.at(1), 8u) << "7 isn't ready";
  Game.Ready.clear();
  Pass(1);
  EXPECT_THAT(Game.Deeds, Contains("strike"));
  // Three attacks are made ready again afterwards, so an empty list of casts can only come from
  // this switch.
  Engine.SetSkillUse(false);
  Game.Casts.clear();
  Game.Ready = {7, 8, 9};
  Pass(5);
  EXPECT_THAT(Game.Casts, SizeIs(0));
}

TEST_F(AutoHuntEngineTest, NoSkillHoldsUpWhoeverIsSentSomewhere) {
  Change([](auto& settings) { settings.BuffSkills = {20}; });
  // No hunt is started in this test; the buff is cast by skill use alone.
  Game.Ready = {20};
  Game.Me.IsSent = true;
  Engine.SetSkillUse(true);
  Pass(5);
  EXPECT_THAT(Game.Casts, SizeIs(0));
  Game.Me.IsSent = false;
  Pass(1);
  EXPECT_THAT(Game.Casts, ElementsAre(20)) << "he is there";
}

TEST_F(AutoHuntEngineTest, ATaskThatHuntedLeavesHisSkillsAsTheyWere) {
  Engine.SetSkillUse(true);
  ASSERT_TRUE(Engine.LendHunt());
  Engine.ReturnHunt();
  EXPECT_FALSE(Engine.IsHunting());
  EXPECT_TRUE(Engine.UsesSkills());
}

// A task borrows the running hunt and moves him from 0 to 500. If it gives him back in a field, he
// hunts where he stands, round 500, 0; if in town, he returns to his old field round 0, 0. The
// kind named by the task's order is forgotten either way.
TEST_F(AutoHuntEngineTest, AHuntThatRanBeforeATaskGoesOnAfterwards) {
  constexpr std::uint32_t Wolf = 5;
  Game.Beasts = {{1, {{3, 0}}}, {2, {{503, 0}}}};
  for (const bool inTown : {false, true}) {
    SCOPED_TRACE(inTown);
    Game.Me.Place = {};
    Game.InTown = false;
    Start();
    Engine.Take(automation::HuntGround{{{500, 0}}, 10, {Wolf}, {}});
    ASSERT_TRUE(Engine.LendHunt());
    Game.Me.Place.At = {500, 0};
    Pass(1);
    Game.InTown = inTown;
    Engine.ReturnHunt();
    Pass(1);
    EXPECT_TRUE(Engine.IsHunting());
    EXPECT_EQ(Engine.Ground().Centre.At, inTown ? Vec2(0) : Vec2(500, 0));
    EXPECT_TRUE(Engine.Ground().Kinds.empty());
    Engine.StopAutoHunt();
  }
}

TEST_F(AutoHuntEngineTest, ASkillWithoutAnAnswerEndsInBlows) {
  Change([](auto& settings) { settings.AttackSkills = {7}; });
  Game.Ready = {7};
  // The skill is asked for but never confirmed. Two tries are allowed, after which he has to win
  // with plain blows.
  Game.AnswersCasts = false;
  Game.Beasts = {{1, {{1, 0}}}};
  Start();
  Pass(10);
  EXPECT_EQ(Game.Kills, 1);
  EXPECT_THAT(Game.Casts, SizeIs(2)) << "not asked for again and again";
}

TEST_F(AutoHuntEngineTest, ThePlayerGoesFirst) {
  Game.Beasts = {{1, {{3, 0}, 1000}}, {2, {{30, 0}, 1000}}};
  Start();
  Pass(1);
  // Selecting a beast in the game stands for the player's own choice and overrides the engine's
  // target, though this one is 30 away.
  Game.Faced = 2;
  Pass(1);
  EXPECT_EQ(Engine.Target(), 2u) << "also out of range";
  // While the player steers by hand the engine does nothing at all for ten seconds.
  Game.Hand = true;
  Game.Deeds.clear();
  Pass(10);
  EXPECT_THAT(Game.Deeds, SizeIs(0));
  Game.Hand = false;
  Game.Faced = 77;  // another player
  Pass(2);
  EXPECT_EQ(Game.Faced, 77u);
  // The foreign selection is respected for two seconds and replaced by his own target before eight
  // have passed.
  Pass(6);
  EXPECT_EQ(Game.Faced, 1u);
}

TEST_F(AutoHuntEngineTest, LootIsFetchedBetweenFightsAndWhatIsStuckStays) {
  // Thing 12 at 50 is too far and never wanted. Thing 10 is asked for, given up as stuck, and
  // tried a single time more in the next 200 seconds.
  Game.Things = {{10, {2, 0}}, {11, {4, 0}}, {12, {50, 0}}};
  Game.Stuck = {10};
  Start();
  Pass(8);
  EXPECT_THAT(Game.Wanted, ElementsAre(10, 11));
  Pass(200);
  EXPECT_THAT(Game.Wanted, ElementsAre(10, 11, 10)) << "once more, then for good";
}

TEST_F(AutoHuntEngineTest, StoopsBetweenTwoWhoStrikeHimUnlessHeIsWeak) {
  // With full health he picks up the thing at 2 while beast 1 strikes him, but not the one at 9.
  // At 0.3 he picks up neither. Stooping must not cost him his target.
  for (const float health : {1.0f, 0.3f}) {
    Game.Me.Health = health;
    Game.Wanted.clear();
    Game.Beasts = {{1, {{3, 0}, 30}}};
    Game.Things = {{10, {2, 0}}, {11, {9, 0}}};
    Start();
    Engine.HearBlow(1);
    Pass(0.3);
    EXPECT_THAT(Game.Wanted, SizeIs(health < 0.5f ? 0 : 1)) << "what lies at his feet";
    Pass(3);
    EXPECT_EQ(Engine.Target(), 1u);
    Engine.StopAutoHunt();
  }
}

TEST_F(AutoHuntEngineTest, WhatLiesBehindAWallKeepsHimFromNothing) {
  // With the wall at 2, thing 12 at 2.5 is within an arm's length behind it and 10 at 3 is not.
  // Thing 11 lies on the open side and comes second, being farther off.
  Game.Things = {{10, {3, 0}}, {11, {-4, 0}}, {12, {2.5f, 0}}};
  Game.Wall = 2;
  Start();
  Pass(2);
  EXPECT_THAT(Game.Wanted, ElementsAre(12, 11)) << "an arm reaches over it";
}

TEST_F(AutoHuntEngineTest, WhoeverWalksSlowlyStillGetsToWhatLiesAfar) {
  Game.Things = {{10, {13, 0}}, {11, {-14, 0}}};
  Game.Stuck = {10};
  Start();
  // The test moves him itself, 1.6 a second and 11.2 in all, so he is still short of 13. As long
  // as he gets nearer he must not give up and turn to thing 11.
  for (int second = 0; second < 7; ++second) {
    Pass(1);
    Game.Me.Place.At.x += 1.6f;
  }
  EXPECT_THAT(Game.Wanted, ElementsAre(10));
}

TEST_F(AutoHuntEngineTest, GoesOnToWhatLiesThereOnceHeHasCastHisBlessing) {
  Change([](auto& settings) { settings.BuffSkills = {20}; });
  Game.Things = {{10, {10, 0}}};
  Game.Stuck = {10};
  Start();
  Pass(1);
  // The cast breaks off his way to the thing, so it has to be asked for a second time.
  Game.Ready = {20};
  Pass(3);
  EXPECT_THAT(Game.Casts, ElementsAre(20));
  EXPECT_THAT(Game.Wanted, ElementsAre(10, 10));
}

TEST_F(AutoHuntEngineTest, RisesInTownAndGoesBack) {
  // He falls at 0, 0 and rises 300 away. After 2 seconds he still lies there, after 5 he is on his
  // way, and 70 more bring him back to the field.
  Game.Town = automation::HuntPlace{{300, 0}};
  Start();
  Game.Me.Dead = true;
  Pass(2);
  EXPECT_EQ(Engine.Now(), Mode::Dead);
  EXPECT_TRUE(Game.Me.Dead) << "a moment later";
  Pass(3);
  EXPECT_EQ(Engine.Now(), Mode::Travel);
  Pass(70);
  EXPECT_EQ(Engine.Now(), Mode::Fight);
  EXPECT_LE(glm::length(Game.Me.Place.At), 21);
  // Eighty seconds are enough to rise and walk back. The third death ends the hunt, so that time
  // he stays where he rose.
  for (int death = 2; death <= 3; ++death) {
    Game.Me.Dead = true;
    Pass(80);
  }
  EXPECT_FALSE(Engine.IsHunting());
  EXPECT_EQ(Game.Said.back(), "HUNT_DEATHS");
  EXPECT_EQ(Game.Me.Place.At, Vec2(300, 0)) << "he stays in town";
}

TEST_F(AutoHuntEngineTest, WhoeverLooksOnHasTimeToChooseHowHeRises) {
  Engine.StartAutoHunt();
  Game.Watched = true;
  Game.Me.Dead = true;
  Pass(5);
  EXPECT_TRUE(Game.Me.Dead);
  // Five seconds have gone and about five are left, so a watched hunter rises after some ten
  // seconds; eleven have passed at the next check.
  EXPECT_NEAR(Game.RisesIn, 5, 0.5);
  Pass(6);
  EXPECT_FALSE(Game.Me.Dead);

  Game.Me.Dead = true;
  Pass(5);
  Game.ByHand = true;  // he has touched the box
  // 5 and 590 make 595 seconds, at which he still lies there. Ten more take him past the ten
  // minutes that a touched box grants.
  Pass(590);
  EXPECT_TRUE(Game.Me.Dead);
  Pass(10);
  EXPECT_FALSE(Game.Me.Dead) << "not for ever";

  Game.ByHand = false;
  Game.Me.Dead = true;
  Pass(5);
  // He has been dead for five seconds, which is enough once nobody looks on, so he rises without
  // the rest of the ten.
  Game.Watched = false;  // the screen goes dark
  Pass(1);
  EXPECT_FALSE(Game.Me.Dead);
}

TEST_F(AutoHuntEngineTest, WithoutAListTheAttacksOfTheQuickSlotsCount) {
  Game.Beasts[1] = {{3, 0}, 30};
  // Both skills are ready, but only 5 is in a quick slot. Once the list names 7, the slots no
  // longer count.
  Game.Ready = {5, 7};
  Game.Slots = {5};
  Engine.StartAutoHunt();
  Pass(3);
  EXPECT_THAT(Game.Casts, testing::Contains(5u));
  Change([](auto& settings) { settings.AttackSkills = {7}; });
  Game.Casts.clear();
  Pass(3);
  EXPECT_THAT(Game.Casts, testing::Each(7u));
}

TEST_F(AutoHuntEngineTest, WhomHeHasLookedAtWhileDeadIsNoTargetLater) {
  Game.Town = automation::HuntPlace{{300, 0}};
  Game.Beasts = {{1, {{60, 0}, 1000, Unique}}};
  Start();
  Game.Me.Dead = true;
  Pass(2);
  // Selected while he is dead. Taken for the player's wish, it would later draw him to a unique 60
  // away from his field.
  Game.Faced = 1;
  Pass(6);
  EXPECT_EQ(Engine.Now(), Mode::Travel);
  EXPECT_EQ(Engine.Target(), 0u);
}

TEST_F(AutoHuntEngineTest, WhoWaitsForHelpWaitsTenMinutes) {
  // With this choice he lies 590 seconds without rising, and has risen by 610.
  Change([](auto& settings) { settings.ReviveIndex = 2; });
  Start();
  Game.Me.Dead = true;
  Pass(590);
  EXPECT_TRUE(Game.Me.Dead);
  Pass(20);
  EXPECT_FALSE(Game.Me.Dead);
}

TEST_F(AutoHuntEngineTest, WithoutSuppliesHeEndsInTownAndSaysWhy) {
  const struct {
    const char* What;
    std::function<void(FakeGame&)> Happens;
  } cases[] = {{"draughts", [](FakeGame& game) { game.Draughts = 0; }},
               {"weapon", [](FakeGame& game) { game.Weapon = false; }}};
  for (const auto& [what, happens] : cases) {
    SCOPED_TRACE(what);
    // Game is shared by both cases, so place, weapon and draughts are set anew each time;
    // otherwise the second would begin in town.
    Game.Town = automation::HuntPlace{{200, 0}};
    Game.Me.Place = {};
    Game.Weapon = true;
    Game.Draughts = 5;
    Start();
    Pass(5);
    EXPECT_EQ(Engine.Now(), Mode::Fight);
    happens(Game);
    Pass(60);
    EXPECT_FALSE(Engine.IsHunting());
    EXPECT_EQ(Game.Said.back(), "HUNT_SUPPLIES");
    EXPECT_LE(glm::distance(Game.Me.Place.At, Vec2(200, 0)), 41);
  }
}

TEST_F(AutoHuntEngineTest, FightsOffWhoeverIsAtHimBeforeHeReadsAScroll) {
  Game.Town = automation::HuntPlace{{2000, 0}};
  Game.Scroll = true;
  Game.Beasts = {{1, {{1, 0}, 6}}};
  Game.Draughts = 5;
  Start();
  Pass(1);
  Engine.HearBlow(1);
  // The draughts run out in the middle of a fight. For three seconds no scroll may be read; only
  // after the kill does he leave.
  Game.Draughts = 0;
  Game.Deeds.clear();
  Pass(3);
  EXPECT_THAT(Game.Deeds, Not(Contains("scroll")));
  Pass(10);
  EXPECT_EQ(Game.Kills, 1);
  EXPECT_THAT(Game.Deeds, Contains("scroll"));
  // The fake doesn't carry him off when a scroll is read, so the test puts him near the town and
  // reports the arrival itself.
  Game.Me.Place.At = {1990, 0};
  Engine.OnArrived();
  Pass(1);
  EXPECT_FALSE(Engine.IsHunting());
}

TEST_F(AutoHuntEngineTest, WithoutAWeaponHeStaysForNobody) {
  Game.Town = automation::HuntPlace{{2000, 0}};
  Game.Scroll = true;
  // Without a weapon there is no point in waiting for the one who strikes him from 35 away, so the
  // scroll is read within three seconds.
  Game.Beasts = {{1, {{35, 0}, 30}}};
  Start();
  Game.Weapon = false;
  Engine.HearBlow(1);
  Pass(3);
  EXPECT_THAT(Game.Deeds, Contains("scroll"));
}

TEST_F(AutoHuntEngineTest, KeepsAwayFromAnArcherWhomHeDoesNotGetAt) {
  const Vec2 rock(12, 0);
  Game.Beasts = {{1, {rock, 30, 0, false, false}}};
  Start();
  const auto away = [&] { return glm::distance(Game.Me.Place.At, rock); };
  for (int second = 0; second < 60; ++second) {
    // The beast can't be got at, and strikes only while he is within 20 of it. He has to move out
    // of that reach instead of standing there to be shot.
    if (away() < 20) Engine.HearBlow(1);
    Pass(1);
  }
  EXPECT_GT(away(), 20);
}

// He may not fight the first, whom he shall let alone, and can't get at the second.
TEST_F(AutoHuntEngineTest, WhomHeNeverFightsKeepsHimFromNothing) {
  Game.Town = automation::HuntPlace{{2000, 0}};
  Game.Scroll = true;
  Game.Beasts = {{1, {{60, 0}, 30}}, {2, {{40, 0}, 30, 0, false, false}}};
  for (const bool fightsBack : {false, true}) {
    SCOPED_TRACE(fightsBack);
    Change([&](auto& settings) { settings.FightBack = fightsBack; });
    // Without fighting back it is beast 1, 60 away and out of range; with it, beast 2, which is
    // nearer but can't be reached.
    const std::uint32_t foe = fightsBack ? 2 : 1;
    Game.Weapon = true;
    Game.Things = {};
    Game.Wanted.clear();
    Game.Deeds.clear();
    Game.Me.Place = {};
    Start();
    for (int second = 0; second < 40; ++second) {
      Engine.HearBlow(foe);
      Pass(1);
    }
    // Laid down beside wherever he stands by now, as forty seconds of blows may have driven him
    // away.
    Game.Things = {{10, Game.Me.Place.At + Vec2(0, 2)}};
    Engine.HearBlow(foe);
    Pass(2);
    EXPECT_THAT(Game.Wanted, ElementsAre(10));
    Game.Weapon = false;
    Game.Deeds.clear();
    Engine.HearBlow(foe);
    Pass(2);
    // Where somebody is near enough to break it off he walks.
    EXPECT_THAT(Game.Deeds, ElementsAre(testing::AnyOf("scroll", "lead")));
    Engine.StopAutoHunt();
  }
}

TEST_F(AutoHuntEngineTest, OnlyAScrollOrARevivalEndsInTheOutskirts) {
  for (const bool byScroll : {false, true}) {
    SCOPED_TRACE(byScroll);
    Game.Town = automation::HuntPlace{{2000, 0}};
    Game.Scroll = byScroll;
    Game.Me.Place = {};
    Game.Weapon = true;
    Start();
    Game.Weapon = false;
    Pass(3);
    Game.Led.reset();
    // 100 short of the town. Whoever came by scroll ends the hunt right here, whoever came on foot
    // goes on until he is within 40 of it.
    Game.Me.Place.At = {1900, 0};
    Engine.OnArrived();
    Pass(0.5);
    EXPECT_EQ(Engine.IsHunting(), !byScroll);
    Pass(60);
    EXPECT_FALSE(Engine.IsHunting());
    EXPECT_EQ(glm::distance(Game.Me.Place.At, Vec2(2000, 0)) <= 40, !byScroll);
  }
}

// Each fight breaks off the walk.
TEST_F(AutoHuntEngineTest, ComesBackToAFieldBelowTheGroundThroughManyFights) {
  constexpr std::uint16_t Barrow = 7;
  // The field is in place 7 and he rises outside it, so his way back leads through this door.
  Game.Door = {3000, 0};
  Game.Me.Place = {{5, 5}, Barrow};
  Start();
  Game.Me.Dead = true;
  Game.Town = automation::HuntPlace{{0, 0}};
  Pass(5);
  ASSERT_EQ(Engine.Now(), Mode::Travel);
  for (std::uint32_t id = 1; id < 7; ++id) {
    // Six beasts, one after the other, each put 2 beside wherever he is. In 270 seconds all have
    // to fall without his losing the way he was on.
    Game.Beasts[id] = {Game.Me.Place.At + Vec2(2, 0)};
    Engine.HearBlow(id);
    Pass(45);
  }
  EXPECT_EQ(Engine.Now(), Mode::Travel);
  EXPECT_EQ(Game.Kills, 6);
}

TEST_F(AutoHuntEngineTest, SaysOnceThatHeCannotGetAway) {
  // No town and no scroll are set, so he has no way to leave. He says so once, not every few
  // minutes, and within 18 minutes the hunt ends for want of supplies.
  Start();
  Game.Weapon = false;
  Pass(9 * 60);
  EXPECT_THAT(Game.Said, ElementsAre("TOWN_LATER"));
  Pass(9 * 60);
  EXPECT_THAT(Game.Said, ElementsAre("TOWN_LATER", "HUNT_SUPPLIES"));
}

TEST_F(AutoHuntEngineTest, ReadsWhatStrengthensHimInAFieldOnly) {
  Change([](auto& settings) { settings.Scrolls = {7}; });
  Game.InTown = true;
  Start();
  Pass(5);
  EXPECT_THAT(Game.Read, SizeIs(0));
  Game.InTown = false;
  Pass(50);
  EXPECT_THAT(Game.Read, ElementsAre(7)) << "once a minute";
}

// A trip to town that is over at its first step. The test decides through Worth whether one is
// made and through Brings what it yields; Out and Reads record what the engine asked for.
struct FakeTrips : automation::TownTrips {
  bool Worth = false, Reads = false;
  int Out = 0;
  std::function<void()> Brings = [] {};
  bool MayGo() const override { return true; }
  bool IsWorthIt() override { return Worth; }
  void SetOut() override { ++Out; }
  State Step() override {
    Brings();
    return State::Done;
  }
  void End() override {}
  Reason WhyFailed() const override { return {}; }
  std::string_view StateText() const override { return "shops"; }
  // Notes only that it was asked. Returning false means no scroll is read, so he has to walk back.
  bool ReadsBack(const automation::HuntPlace&) override {
    Reads = true;
    return false;
  }
  automation::HuntPlace NextPlace(const automation::HuntPlace&,
                                  const automation::HuntPlace& field) override {
    return field;
  }
};

TEST_F(AutoHuntEngineTest, WithoutDraughtsHeHuntsOnlyAsLongAsATripBringsSome) {
  FakeTrips trips;
  Engine.Join(trips);
  Change([](auto& settings) { settings.Potion.On = true; });
  Game.Town = automation::HuntPlace{{200, 0}};
  Game.Draughts = 5;
  trips.Worth = true;
  // The trip fills his draughts and makes a further one pointless. When they run out again, the
  // hunt therefore ends instead of setting out twice, and Out stays at 1.
  trips.Brings = [&] {
    Game.Draughts = 200;
    trips.Worth = false;
  };
  Start();
  Pass(1);
  Game.Draughts = 0;
  Pass(60);
  EXPECT_TRUE(trips.Reads) << "he may have come by a scroll";
  Pass(60);
  EXPECT_EQ(Engine.Now(), Mode::Fight);
  // He falls, and comes back on foot: that scroll leads to the field of another trip.
  trips.Reads = false;
  Game.Me.Dead = true;
  Pass(90);
  EXPECT_EQ(Engine.Now(), Mode::Fight);
  EXPECT_FALSE(trips.Reads);
  Game.Draughts = 0;  // and he has nothing to buy with
  Pass(60);
  EXPECT_FALSE(Engine.IsHunting());
  EXPECT_EQ(Game.Said.back(), "HUNT_SUPPLIES");
  EXPECT_EQ(trips.Out, 1);
}

// Nobody stands in a field all night without a word.
TEST_F(AutoHuntEngineTest, WhoCanKillNothingGoesToTown) {
  Game.Town = automation::HuntPlace{{200, 0}};
  // Eight beasts within his range, none of which he manages to kill.
  for (std::uint32_t id = 1; id < 9; ++id)
    Game.Beasts[id] = {{static_cast<float>(id), 5}, 3, 0, false};
  Start();
  Pass(14 * 60);
  EXPECT_TRUE(Engine.IsHunting());
  // He still hunts after 14 minutes and has stopped by 34, giving the missing kills as his reason.
  Pass(20 * 60);
  EXPECT_FALSE(Engine.IsHunting());
  EXPECT_EQ(Game.Said.back(), "HUNT_NO_KILLS");
  Game.Beasts.clear();
  Game.Me.Place = {};
  Start();
  Pass(3600);
  EXPECT_TRUE(Engine.IsHunting()) << "an empty field is none of his faults";
}

TEST_F(AutoHuntEngineTest, ARightThatEndsStopsHimAtOnce) {
  Start();
  Pass(1);
  // Takes effect in the middle of a running hunt, within 0.3 seconds.
  Game.Block = automation::AutoHuntBlock::Arena;
  Pass(0.3);
  EXPECT_FALSE(Engine.IsHunting());
  EXPECT_EQ(Game.Said.back(), "Arena");
  // The refused start gives its reason too, which makes the second message.
  EXPECT_FALSE(Engine.StartAutoHunt());
  EXPECT_THAT(Game.Said, SizeIs(2));
}

TEST_F(AutoHuntEngineTest, ALostLineKeepsTheHuntAndAnotherCharacterHasNone) {
  Game.Beasts = {{1, {{5, 0}}}};
  Start();
  // While there is no world the engine has to wait rather than stop. OnArrived lets it go on with
  // the same hunt, and beast 1 falls.
  Game.World = false;
  Pass(60);
  Game.World = true;
  Engine.OnArrived();
  Pass(10);
  EXPECT_EQ(Game.Kills, 1);
  Engine.OnOtherCharacter();
  EXPECT_FALSE(Engine.IsHunting());
}

}  // namespace
}  // namespace tests
