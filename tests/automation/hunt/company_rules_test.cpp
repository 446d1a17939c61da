/*
 * Plays the company features against a simulated game and checks how they steer the hunt. The
 * player's own hits reach the hunt engine by HearOwnHit, and blows, whoever strikes them, are
 * announced as action records through Actions. Time passes in tenths of a second: the game moves,
 * the engine ticks, the shared clock begins a frame, and the feature under test ticks last. Two
 * who follow each other have a game each, and place and mount are copied across before every step.
 */
#include <gmock/gmock.h>

#include "automation/company/hunt_follow.h"
#include "automation/company/kill_steal_tracker.h"
#include "automation/company/lure_state.h"
#include "automation/company/stat_plan.h"
#include "automation/hunt/hunt_permit.h"
#include "engine/core/clock.h"
#include "fake_game.h"
#include "features/fights/action_watch.h"
#include "net/records/actions.h"
#include "net/records/growth.h"

// Whoever helps the hunt, in a game of points.
namespace tests {
namespace {

using automation::HuntStriker;
using automation::TargetWord;
using engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

class CompanyRulesTest : public testing::Test, public HuntBeside {
 protected:
  static constexpr std::uint32_t Own = 1000, Friend = 1001, Stranger = 1002, Pet = 1003;

  CompanyRulesTest() {
    using Side = HuntStriker::Side;
    // Pet has an id of its own but the stranger behind it, so its blows count as his.
    Game.Strikers = {{Own, {Side::Own, Own}},
                     {Friend, {Side::Party, Friend}},
                     {Stranger, {Side::Stranger, Stranger}},
                     {Pet, {Side::Stranger, Stranger}}};
    // Replaces the handler that HuntBeside has set, as the base is built first. The engine must
    // therefore be told here too, or it would no longer hear of its own hits.
    Game.OnHit = [this] {
      Engine.HearOwnHit(Game.Struck);
      Strike(Own, Game.Struck);
    };
  }
  // Only announces a blow: the target loses no hits and needn't be in Game.Beasts at all.
  void Strike(std::uint32_t by, std::uint32_t target) {
    net::ActionRecord action;
    action.CasterId = by;
    action.TargetId = target;
    action.Hits = {{.TargetId = target}};
    Actions.Seen.Raise(action);
  }
  void PassTogether(double seconds, const std::function<void()>& tick) {
    for (double end = Now + seconds; Now < end;) {
      Pass(0.1);
      // Carries Now over to the clock that the features are given, so it has to come before their
      // tick.
      Time.BeginFrame(Now);
      tick();
    }
  }
  void SetExtras(const std::function<void(automation::MacroExtras&)>& how) {
    automation::MacroExtras extras = Settings.Extras();
    how(extras);
    Settings.Adopt(std::move(extras));
  }

  features::ActionWatch Actions;
  engine::Clocks Time;
};

TEST_F(CompanyRulesTest, TheFirstBlowSaysWhoseAMonsterIs) {
  automation::KillStealTracker tracker({Game, Engine, Settings, Actions, Time});
  SetExtras([](auto& extras) { extras.KillSteal = {.On = true, .Window = 10}; });
  const auto tick = [&] { tracker.Tick(0); };
  for (std::uint32_t id = 1; id <= 4; ++id) Game.Beasts[id] = {{100, 0}};
  PassTogether(1, tick);
  // Monster 1 is struck by the stranger alone, 2 by the player before him, 3 by the stranger's pet
  // before the player, and 4 by a party friend before the stranger. Only 1 and 3 belong to
  // somebody else.
  Strike(Stranger, 1);
  Strike(Own, 2);
  Strike(Stranger, 2);
  Strike(Pet, 3);
  Strike(Own, 3);
  Strike(Friend, 4);
  Strike(Stranger, 4);
  const auto taken = [&] {
    std::vector<std::uint32_t> ids;
    for (std::uint32_t id = 1; id <= 4; ++id)
      if (tracker.WordOf(*Game.Monster(id)) == TargetWord::Taken) ids.push_back(id);
    return ids;
  };
  PassTogether(1, tick);
  EXPECT_THAT(taken(), ElementsAre(1, 3));
  // The first blows fell at about 1 s. The stranger strikes 1 again at 7 s, so at 14 s that blow
  // is 7 s old and inside the window of 10, while his on 3 is 13 s old.
  PassTogether(5, tick);
  Strike(Stranger, 1);
  PassTogether(7, tick);
  EXPECT_THAT(taken(), ElementsAre(1)) << "he has left the other one";
  // The old claim on 3 has run out, so now the player's blow is the first and the stranger's after
  // it takes nothing. The claim on 1 lapses by itself, 17 s old at the end.
  Strike(Own, 3);
  Strike(Stranger, 3);
  PassTogether(10, tick);
  EXPECT_THAT(taken(), IsEmpty());
}

TEST_F(CompanyRulesTest, WhoComesIntoViewInAFightIsTaken) {
  automation::KillStealTracker tracker({Game, Engine, Settings, Actions, Time});
  SetExtras([](auto& extras) { extras.KillSteal = {.On = true, .Window = 10}; });
  const auto tick = [&] { tracker.Tick(0); };
  PassTogether(1, tick);
  Strike(Stranger, 1);
  Game.Beasts[1] = {{100, 0}};
  PassTogether(1, tick);
  EXPECT_EQ(tracker.WordOf(*Game.Monster(1)), TargetWord::Taken);
}

TEST_F(CompanyRulesTest, HeTurnsBackOnTheWayToWhatSomebodyElseHasStruck) {
  automation::KillStealTracker tracker({Game, Engine, Settings, Actions, Time});
  SetExtras([](auto& extras) { extras.KillSteal = {.On = true, .Window = 10}; });
  // At 5 a second he needs over three seconds to come within 1.5 of it, so after one second he is
  // still on the way and has struck no blow of his own.
  Game.Beasts[1] = {{18, 0}};
  ASSERT_TRUE(Engine.StartAutoHunt());
  const auto tick = [&] { tracker.Tick(0); };
  PassTogether(1, tick);
  ASSERT_EQ(Game.Struck, 1u);
  Strike(Stranger, 1);
  PassTogether(1, tick);
  EXPECT_EQ(Game.Struck, 0u);
}

TEST_F(CompanyRulesTest, LuringTurnsBackWhenHeIsHurtAndWaitsForNobody) {
  automation::LureState lure({Game, Engine, Settings, Actions, Time});
  SetExtras([](auto& extras) { extras.Lure = {.On = true, .Count = 3}; });
  Game.Beasts = {{1, {{30, 0}, 30}}, {2, {{35, 5}, 30}}, {3, {{35, -5}, 30}}};
  ASSERT_TRUE(Engine.StartAutoHunt());
  // Asks once more after the time is up, so a condition that comes true on the very last step
  // still counts.
  const auto until = [&](const std::function<bool()>& come, double within) {
    for (double end = Now + within; Now < end && !come();) PassTogether(0.1, [&] { lure.Tick(0); });
    return come();
  };
  ASSERT_TRUE(until([&] { return lure.Pulled().size() == 2; }, 30));
  Game.Me.Health = 0.4f;
  ASSERT_TRUE(until([&] { return glm::length(Game.Me.Place.At) < 5; }, 15));
  EXPECT_EQ(lure.Pulled().size(), 2u) << "the third one was left";
  EXPECT_TRUE(until([&] { return lure.Pulled().empty(); }, 12)) << "they have stayed behind";
  Game.Me.Health = 1;
  EXPECT_TRUE(until([&] { return lure.Pulled().size() == 3; }, 40));
}

// Each has a game of his own, in which the other one leads.
struct Companion : HuntBeside {
  static constexpr std::uint32_t Own = 1, Friend = 2;

  Companion(Vec2 place, float chance) {
    Game.Me.Place.At = place;
    Game.Luck = chance;
    Game.LeadersName = "Isolde";
    Game.Strikers = {{Own, {HuntStriker::Side::Own, Own}},
                     {Friend, {HuntStriker::Side::Party, Friend}}};
  }
  // Copies the other's place and mount as they are now, so it has to be called again before each
  // step. The handler keeps the beasts of both games alike: a blow struck here is a friend's blow
  // there and costs the same id one hit. Both games must hold the same beasts, because operator[]
  // would put in a new one for an id that the other lacks.
  void Sees(Companion& other) {
    Game.Leader = {.Id = Friend, .Place = other.Game.Me.Place, .Rides = other.Game.Me.Rides};
    Game.OnHit = [this, &other] {
      Engine.HearOwnHit(Game.Struck);
      net::ActionRecord action;
      action.CasterId = Friend;
      action.TargetId = Game.Struck;
      action.Hits = {{.TargetId = Game.Struck}};
      other.Actions.Seen.Raise(action);
      if (--other.Game.Beasts[Game.Struck].Hits <= 0) other.Game.Beasts.erase(Game.Struck);
    };
  }

  features::ActionWatch Actions;
  engine::Clocks Time;
  automation::HuntFollow Follow{{Game, Engine, Settings, Actions, Time}};
};

TEST(CompanionsTest, TwoWhoFollowEachOtherMeetAndDoNothingByTurns) {
  Companion one({0, 0}, 0.2f), other({40, 0}, 0.7f);
  int walked = 0;
  const auto pass = [&](double seconds) {
    for (double end = one.Now + seconds; one.Now < end;) {
      // Both look before either moves, so each sees where the other stood at the same moment.
      one.Sees(other);
      other.Sees(one);
      for (Companion* each : {&one, &other}) {
        each->Pass(0.1);
        each->Time.BeginFrame(each->Now);
        each->Follow.Tick(0);
        walked += each->Game.Me.Walks;
      }
    }
  };
  const auto apart = [&] { return glm::distance(one.Game.Me.Place.At, other.Game.Me.Place.At); };
  pass(1);  // whoever enters follows nobody
  for (Companion* each : {&one, &other})
    each->Engine.SetAutoHuntFeature(automation::HuntFeature::Follow, true);
  pass(20);
  EXPECT_LE(apart(), 6);
  EXPECT_GE(apart(), 1) << "nobody stands in somebody else";
  walked = 0;
  pass(10);
  EXPECT_EQ(walked, 0);

  // One gets on, and off again.
  for (const bool rides : {true, false}) {
    // Set on his own state while his leader still does the opposite: he mustn't copy that back,
    // and the other has to come round to him.
    one.Game.Me.Rides = rides;
    pass(10);
    EXPECT_EQ(one.Game.Me.Rides, rides);
    EXPECT_EQ(other.Game.Me.Rides, rides);
  }

  // Both hunt, each at a beast of his own.
  for (Companion* each : {&one, &other}) {
    // Same ids and hits in both games, as Sees needs. The 600 outlast the test: two strikers, at
    // most once a second for thirty seconds, take no more than 60.
    each->Game.Beasts = {{11, {.At = {10, 0}, .Hits = 600}}, {12, {.At = {30, 0}, .Hits = 600}}};
    ASSERT_TRUE(each->Engine.StartAutoHunt());
  }
  pass(10);
  const std::uint32_t target = one.Engine.Target();
  EXPECT_NE(target, 0u);
  for (int i = 0; i < 200; ++i) {
    pass(0.1);
    ASSERT_EQ(one.Engine.Target(), target);
  }
}

// The two never see each other: one runs to the end before the other begins, from the same spot
// and behind the same leader. Only their different Luck can set them apart.
TEST(CompanionsTest, TwoBehindTheSameFriendStandBesideEachOther) {
  Companion one({0, 0}, 0.2f), other({0, 0}, 0.7f);
  for (Companion* each : {&one, &other}) {
    const auto pass = [each](double seconds) {
      for (const double end = each->Now + seconds; each->Now < end;) {
        each->Pass(0.1);
        each->Time.BeginFrame(each->Now);
        each->Follow.Tick(0);
      }
    };
    each->Game.Leader = {.Id = Companion::Friend, .Place = automation::HuntPlace{{20, 0}}};
    pass(1);
    each->Engine.SetAutoHuntFeature(automation::HuntFeature::Follow, true);
    pass(20);
    EXPECT_LE(glm::distance(each->Game.Me.Place.At, {20, 0}), 6);
  }
  EXPECT_GE(glm::distance(one.Game.Me.Place.At, other.Game.Me.Place.At), 1);
}

// Nobody else can get at them, and each falls just before his friend strikes the next one.
TEST_F(CompanyRulesTest, HisFriendsKillsKeepHimInTheField) {
  automation::HuntFollow follow({Game, Engine, Settings, Actions, Time});
  Game.LeadersName = "Isolde";
  Game.Leader = {.Id = Friend, .Place = automation::HuntPlace{{5, 0}}};
  Game.Town = automation::HuntPlace{{500, 0}};
  const auto tick = [&] { follow.Tick(0); };
  PassTogether(1, tick);
  Engine.SetAutoHuntFeature(automation::HuntFeature::Follow, true);
  ASSERT_TRUE(Engine.StartAutoHunt());
  // Forty rounds of 30 s make 1,200 s. He can't reach any beast himself, so the friend's blows are
  // the only sign that the fight goes on. The next beast is there before this one falls, which
  // keeps the field from ever being empty.
  for (std::uint32_t id = 1; id <= 40; ++id) {
    Game.Beasts[id] = Game.Beasts[id + 1] = {.At = {10, 0}, .Reachable = false};
    PassTogether(30, tick);
    Strike(Friend, id);
    Game.Beasts.erase(id);
    Strike(Friend, id + 1);
  }
  EXPECT_TRUE(Engine.IsHunting());
  EXPECT_EQ(Engine.ModeName(), "Fight") << "he has helped for twenty minutes";
}

TEST_F(CompanyRulesTest, WhatIsNotAllowedIsSaidOnceAndNotWhileRightsAreStillToCome) {
  using enum automation::AutoHuntBlock;
  automation::HuntPermit permit(Game, automation::HuntFeature::Lure);
  Game.Block = Premium;
  EXPECT_FALSE(permit.Ask(true));
  EXPECT_THAT(Game.Said, IsEmpty());
  // Once it has been allowed, a refusal is news and is said, but only the first time. Asking with
  // false counts as switching off, and the next refusal is said again.
  Game.Block = None;
  EXPECT_TRUE(permit.Ask(true));
  Game.Block = Premium;
  EXPECT_FALSE(permit.Ask(true));
  EXPECT_FALSE(permit.Ask(true));
  EXPECT_THAT(Game.Said, ElementsAre("Premium"));
  EXPECT_FALSE(permit.Ask(false));
  EXPECT_FALSE(permit.Ask(true)) << "he switches it on again";
  EXPECT_THAT(Game.Said, ElementsAre("Premium", "Premium"));
}

TEST(StatPlanTest, ARatioRaisesWhatLagsBehind) {
  using enum net::RaisedStat;
  // Plan 0 raises strength and plan 1 intelligence, whatever he has. Plan 2 goes by what he has
  // for each share: at 3 to 10, 30 and 90 give 10 against 9, so intelligence lags; 30 and 101 give
  // 10 against 10.1, so strength does. A side with no share is not raised, however low it is, and
  // two empty shares leave nothing to raise.
  const struct {
    int Plan, Strength, Intellect;     // the two sides
    int HasStrength, HasIntelligence;  // so far
    std::optional<net::RaisedStat> Next;
  } rows[] = {{0, 0, 5, 90, 20, Strength},       {1, 5, 0, 20, 90, Intelligence},
              {2, 1, 1, 20, 30, Strength},       {2, 1, 1, 30, 20, Intelligence},
              {2, 3, 10, 30, 90, Intelligence},  {2, 3, 10, 30, 101, Strength},
              {2, 0, 10, 20, 900, Intelligence}, {2, 10, 0, 900, 20, Strength},
              {2, 0, 0, 20, 20, std::nullopt}};
  for (const auto& row : rows)
    EXPECT_EQ(automation::NextStat({true, row.Plan, row.Strength, row.Intellect}, row.HasStrength,
                                   row.HasIntelligence),
              row.Next)
        << row.Plan << ": " << row.HasStrength << ", " << row.HasIntelligence;
}

}  // namespace
}  // namespace tests
