/*
 * Plays a whole client against a practice server, sends it to the background with Pocket, and
 * compares what stands after it with what should have happened meanwhile. PocketTest sets up the
 * phone's answers and a few lookups; each test then brings about a situation with chat commands,
 * waits for it with Until, and pockets the app. A frame or two afterwards the state must be up to
 * date, while damage numbers, sounds and notices from the time away must not show. Where others
 * matter, a second player on the same server tells what they saw.
 */
#include <algorithm>
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/world/unseen_world.h"
#include "combat/actions/action_playback.h"
#include "engine/core/allocations.h"
#include "engine/core/scene.h"
#include "features/targets/targeting.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "login/connection/reconnection.h"
#include "login/world_loading.h"
#include "net/records/movement.h"
#include "net/records/revival.h"
#include "render/sound/sound_player.h"
#include "support/player.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

// Somebody puts the phone away and takes it out again: he sees where things stand, and nothing of
// how they came about.
namespace tests {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// Registry, Own, Say, Frames and Settle come from the base class. Crowd and monster counts have to
// be set before Play, because Play begins the app.
class PocketTest : public WorldRoad {
 protected:
  // The phone's answers are in place before anybody enters, so the world opens with them already
  // given. With service false the background service doesn't start, and the app is frozen while it
  // is away instead of stepping on. The screen is kept tiny because most frames here are never
  // looked at; whoever saves a picture enlarges it first.
  void Play(bool service = true) {
    Begin({"-plainlogin"});
    app_->Engine().Screen().Resize(160, 90);
    auto& phone = app_->Engine().PhoneScript().Answers;
    phone.Identity.OnPhone = true;
    phone.ServiceStarts = service;
    phone.BatteryExempt = true;
    Enter("anna", "Aldis", login::StartScreen::Plain);
    Flow().Password = "anna";  // as typed: with it a lost line comes back
    Settle();
  }
  // Looks through the whole log of the test, so a single such line from any moment fails it. A
  // test that never got an app has no log to look through.
  void TearDown() override {
    if (app_) EXPECT_THAT(app_->Log(), Not(Contains(HasSubstr("graphics library was called"))));
  }

  // Looked up anew at each call, since a change of place may leave the entry without a player for
  // a while. Call it only while there is one.
  world::PlayerController& Player() { return *app_->Get<app::WorldEntry>().Player(); }
  combat::ActionPlayback& Playback() { return *Registry().FindService<combat::ActionPlayback>(); }
  std::size_t Numbers() { return Playback().Show.Numbers.All().size(); }
  // Height is left out, so a slope on the way doesn't count as distance run.
  static float FlatDistance(engine::Vec3 one, engine::Vec3 other) {
    return std::hypot(one.x - other.x, one.z - other.z);
  }
  // As whoever looks sees him: no frame carries him farther than he can run.
  void ExpectNoJump(int frames) {
    Frames(1);  // brings the end of his absence too
    engine::Vec3 before = Player().Position;
    for (int i = 0; i < frames; ++i) {
      Frames(1);
      const engine::Vec3 way = Player().Position - before;
      // One and a half frames of running plus half a unit are allowed. At a speed of 50 and a
      // frame time of 0.02 that is 50 * 0.03 + 0.5 = 2 units; a catch-up of whole seconds would be
      // far beyond it.
      const auto most = static_cast<float>(app_->Engine().Time().FrameTime() * 1.5);
      EXPECT_LE(std::hypot(way.x, way.z), Player().CurrentSpeed() * most + 0.5f);
      before = Player().Position;
    }
  }
  // Gives null when there is none. Which one comes first isn't settled here, so a test that means
  // a certain monster keeps its unique id and finds it again by that.
  const world::EntityRecord* Monster(bool dead) {
    return Registry().Entities.First([=](const world::EntityRecord& one) {
      return one.Kind() == net::EntityKind::Monster && one.Dead == dead;
    });
  }
};

TEST_F(PocketTest, WhoRunsGoesOnRunning) {
  Play();
  sample::Player ben;
  ASSERT_TRUE(ben.Enter(*server_, "ben", "Corvin"));
  const std::uint32_t own = Registry().OwnUniqueId;
  // Along the road before the gate nothing stands in his way.
  ben.Say("!put 390 168");
  Say("!put 390 168");
  const engine::Vec3 corner = Hud().World().World->RegionOrigin(168, 97);
  const engine::Vec3 gate = corner + engine::Vec3(1400, 0, 760);
  const engine::Vec3 bend = corner + engine::Vec3(2600, 0, 900);
  // The order is given again whenever he stands, so one that came to nothing doesn't leave the
  // wait hanging.
  ASSERT_TRUE(app_->Until([&] {
    if (!Player().IsWalking()) Player().WalkToSpot(gate);
    return FlatDistance(Player().Position, gate) < 15;
  }));
  int stops = 0;
  std::optional<net::Place> goal;
  // Ben keeps the latest goal he was told for this runner and counts his stops. A runner who
  // halted at each waking would show up here, even if his own client looked right.
  ben.Hear<net::EntityMoved>([&](const net::EntityMoved& moved) {
    if (moved.UniqueId == own) goal = moved.Destination;
  });
  ben.Hear<net::EntityStopped>([&](const auto& stopped) { stops += stopped.UniqueId == own; });
  const engine::Vec3 from = Player().Position;
  Player().WalkToSpot(bend);
  // He must be well under way before the phone goes away, or the test would say nothing about
  // running on.
  ASSERT_TRUE(app_->Until([&] { return FlatDistance(Player().Position, from) > 30; }));
  app_->Pocket(5);
  const float halfWay = FlatDistance(Player().Position, from);
  // From here to the bend it is about 1208 units (1200 along, 140 across). More than 200 shows
  // that he went on in the pocket, less than 500 that he neither hurried nor was set down at the
  // goal.
  EXPECT_GT(halfWay, 200);
  EXPECT_LT(halfWay, 500);
  ExpectNoJump(40);
  EXPECT_TRUE(Player().HasOrder());
  EXPECT_TRUE(Player().Body->IsPlaying(world::ClipId::Run));

  // By the lower bound above he does some 34 units a second, so sixty seconds are worth about
  // 2000, more than the rest of the way.
  app_->Pocket(60, 10);  // a phone that lies still is seldom awake
  Frames(1);
  EXPECT_LT(FlatDistance(Player().Position, bend), world::ServerLink::SteerFrom);
  EXPECT_FALSE(Player().IsWalking());
  ExpectNoJump(20);
  // Ben's session isn't part of the app, so the wait has to pump it for his news to arrive.
  ASSERT_TRUE(app_->Until([&] {
    ben.Session.Pump();
    return goal.has_value();
  }));
  EXPECT_EQ(stops, 0) << "others have seen him run all the way";
  EXPECT_THAT(app_->Log(), Not(Contains(HasSubstr("Snap to"))));
}

TEST_F(PocketTest, AFightChangesStatesOnly) {
  Play();
  Say("!buff 134 60");
  Say("!monster 1933 60 0");
  Say("!monster 1933 -60 0");
  ASSERT_TRUE(app_->Until([&] { return Own().Buffs.size() == 1 && Monster(false); }));
  const int level = Own().Level;
  const auto data = app_->Get<gamedata::GameDataContext>().Snapshot();
  // Leaves him one point short of the next level. If the level takes 1000 and he has 300, he is
  // given 699 and stands at 999, so the first monster to fall raises him by exactly one.
  Say(fmt::format("!exp {}", data->Reference->Levels->Experience(level) - Own().Exp - 1));
  // Both this wait of 200 and the buff of 60 are shorter than the 300 spent in the pocket, so both
  // must have run out there.
  Hud().Quick->StartSkillWait(90, 200);
  const std::uint32_t foe = Monster(false)->UniqueId();
  Registry().Taps.SelectEntity(foe);
  // Set only by an action of his own against this very foe. Others' blows, the second monster's
  // among them, don't count.
  bool strikes = false;
  const auto hears = app_->Session().On<net::ActionStarted>([&](const auto& started) {
    strikes = strikes || (started.CasterId == Registry().OwnUniqueId && started.TargetId == foe);
  });
  ASSERT_TRUE(app_->Until([&] {  // a blow may halt him on the way
    if (!strikes && !Player().HasOrder()) app_->Get<features::Targeting>().AttackTarget();
    return strikes;
  }));
  std::size_t loot = 0;
  const auto drops = app_->Session().On<net::EntitiesSpawned>([&](const auto& spawned) {
    loot += std::ranges::count(spawned.Entities, net::EntityKind::Item, &net::SpawnRecord::Kind);
  });
  // From now on sounds leave lines in the log. One frame passes before they are counted, so what
  // was still due belongs to the count before the pocket.
  app_->Get<render::SoundPlayer>().LogsSounds = true;
  Frames(1);
  const auto sounds = [&] {
    return std::ranges::count_if(app_->Log(), [](auto& line) { return line.starts_with("Sound"); });
  };
  const auto heard = sounds();
  app_->Pocket(300);
  // Compared before the next frame, so it speaks for the time in the background alone.
  EXPECT_EQ(sounds(), heard);
  Frames(1);
  // The fallen one may have been taken away already, so a missing record counts as dead too.
  const world::EntityRecord* fallen = Registry().Entities.Find(foe);
  EXPECT_TRUE(!fallen || fallen->Dead);
  EXPECT_EQ(Own().Level, level + 1);
  EXPECT_GT(loot, 0u);
  EXPECT_EQ(Numbers(), 0u);
  EXPECT_EQ(Hud().Notices->DrawnAt.height, 0) << "his level isn't told as if it were news";
  const world::Figure& figure = *Registry().OwnFigure();
  EXPECT_EQ(figure.Hp, Own().Hp);
  // While a blow is still to land, the bar may lag behind the true health, so the two are compared
  // only when none is coming.
  if (Playback().BlowsComing() == 0) EXPECT_EQ(figure.ShownHp, figure.Hp);
  EXPECT_TRUE(Own().Buffs.empty());
  EXPECT_EQ(Hud().Quick->WaitOfSkill(90).Left, 0);
}

// He puts the phone away on his way to a thing, and in a fight that he loses.
TEST_F(PocketTest, WhatHeWantedIsInHisBagAndWhereHeFellHeLies) {
  Play();
  Say("!drop 61401");
  const auto thing = [&] {
    return Registry().Entities.First(
        [](const auto& one) { return one.Kind() == net::EntityKind::Item; });
  };
  ASSERT_TRUE(app_->Until([&] { return thing() != nullptr; }));
  const std::uint32_t id = thing()->UniqueId();
  // He goes 80 units aside first, so that picking the thing up needs a walk, and the walk falls
  // into the pocket.
  Player().WalkToSpot(Player().Position + engine::Vec3(-80, 0, 0));
  ASSERT_TRUE(app_->Until([&] { return !Player().IsWalking(); }));
  // Adds up the stacks of this kind. Only the difference is tested later, so what he carried from
  // the start doesn't matter.
  const auto count = [&] {
    int all = 0;
    for (const auto& item : Own().Inventory) all += item.RefId == 61401 ? item.Count : 0;
    return all;
  };
  const int before = count();
  Registry().Taps.PickupRequested(id);
  // No frame lies between the wish and the pocket: walking there and picking up both have to
  // happen without one.
  app_->Pocket(20);
  Frames(1);
  EXPECT_EQ(count(), before + 1);
  EXPECT_FALSE(Registry().Entities.Find(id));

  // Takes all but one point: of 500 he loses 499. The wait is content with anything under 10, so a
  // little healing in between does no harm.
  Say(fmt::format("!hurt {}", Own().Hp - 1));
  ASSERT_TRUE(app_->Until([&] { return Own().Hp < 10; }));
  Say("!monster 1933 60 0");
  ASSERT_TRUE(app_->Until([&] { return Monster(false) != nullptr; }));
  app_->Pocket(60);
  Frames(1);
  EXPECT_TRUE(Player().Dead);
  EXPECT_EQ(Numbers(), 0u);
  EXPECT_FALSE(Player().Slides());
  app_->Engine().Screen().Resize(960, 540);
  Frames(20);
  SavePicture("pocket-fallen", app_->Engine().Screen().Read());
}

// The app stays in front here. With the map open the world isn't drawn, yet its sounds must go on
// and its numbers must not pile up.
TEST_F(PocketTest, BehindTheMapBlowsAreHeard) {
  Play();
  Hud().OpenWindowByName("WorldMap");
  const auto& view = app_->Get<world::ViewState>();
  ASSERT_TRUE(app_->Until([&] { return view.WorldHidden; }));
  app_->Get<render::SoundPlayer>().LogsSounds = true;
  Say("!monster 1933 20 0");
  const auto moan = AllOf(StartsWith("Sound "), HasSubstr("VOC_MOAN"));
  // Value turns the matcher into a plain bool, so the wait can ask it again and again without
  // noting a failure.
  ASSERT_TRUE(app_->Until([&] { return testing::Value(app_->Log(), Contains(moan)); }));
  EXPECT_TRUE(view.WorldHidden);
  EXPECT_EQ(Numbers(), 0u);
}

// A gate, a fall, a server that goes: each leads somewhere without a frame, and without a device.
TEST_F(PocketTest, AnotherPlaceIsThereAsAfterAnyEntry) {
  Play();
  std::optional<sample::Player> ben;
  const auto bringBen = [&](const char* to) {
    ben.emplace();
    ASSERT_TRUE(ben->Enter(*server_, "ben", "Corvin"));
    ben->Say(to);
    // The first loading is his entry, the second the journey. Without counting to two, the wait
    // would be over at once, as he is in the game before he sets out.
    ASSERT_TRUE(ben->Until([&] {
      return std::ranges::count(ben->States, net::SessionState::LoadingWorld) == 2 &&
             ben->Session.State() == net::SessionState::InGame;
    }));
  };
  const auto& loading = app_->Get<login::WorldLoading>();
  const auto expectToStand = [&](const char* after) {
    SCOPED_TRACE(after);
    // Asked before any frame runs: the world must have opened in the background. Only then may
    // frames pass, for the building and the loading screen to finish.
    ASSERT_TRUE(app_->Get<app::WorldEntry>().WorldOpen());
    ASSERT_TRUE(app_->Until([&] { return !loading.Builds; }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
    Frames(5);
    app_->Engine().Screen().Resize(960, 540);
    Frames(20);
    SavePicture(std::string("pocket-") + after, app_->Engine().Screen().Read());
    app_->Engine().Screen().Resize(160, 90);
    // Ben was brought to the same place beforehand, so his record and his body show that the
    // surroundings came along and not just the ground.
    const world::EntityRecord* other =
        Registry().Entities.Find(ben->Session.OwnCharacter().UniqueId);
    EXPECT_TRUE(other && other->Body) << "whoever stands there";
  };
  const auto expectAt = [&](float x) {
    const world::WorldTerrain& land = *Hud().World().World;
    EXPECT_NEAR(land.GameCoordinates(Player().Position).x, x, 10);
  };
  bringBen("!go 6400 962");
  Say("!go 6400 960");
  app_->Pocket(60);
  expectToStand("gate");
  expectAt(6400);

  Say("!die");
  app_->Pocket(5);
  Frames(1);
  EXPECT_TRUE(Player().Dead);
  EXPECT_EQ(Player().Body->LastPlayed(), world::ClipId::Death);
  Say("!rise");
  app_->Pocket(20);
  expectToStand("death");
  EXPECT_FALSE(Player().Dead);

  // He dies away from the town, at 6140, so rising at the point is a real journey: expectAt looks
  // for him near 6418.
  Say("!go 6140 960");
  ASSERT_TRUE(app_->Until([&] {
    return app_->Session().State() == net::SessionState::InGame &&
           app_->Session().OwnCharacter().Position.Region == 0x61A6;
  }));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  Say("!die");
  ASSERT_TRUE(app_->Until([&] { return Player().Dead; }));
  app_->Session().Send(net::ReviveChoice{net::ReviveChoice::AtPoint});
  bringBen("!go 6419 1028");
  app_->Pocket(60);
  expectToStand("town");
  EXPECT_FALSE(Player().Dead);
  expectAt(6418);

  // Ben goes before the server he is connected to. The client then has nobody to talk to for sixty
  // seconds and must still be trying at the end of them.
  ben.reset();
  server_.reset();
  app_->Pocket(60);
  EXPECT_TRUE(app_->Get<login::Reconnection>().IsReconnecting());
  StartServer();
  // After the new server has started, the client has to come back by itself during the pocket,
  // with the password left in Play.
  bringBen("!go 6419 1028");
  app_->Pocket(60);
  expectToStand("server");
}

TEST_F(PocketTest, AStepBesideACrowdTakesNothingFromTheHeap) {
  crowd_ = 300;
  Play();
  ASSERT_TRUE(app_->Until([&] { return Registry().Entities.size() > 200; }));
  app_->Pocket(10);
  auto& world = app_->Get<app::UnseenWorld>();
  // Twenty-one steps are measured and the middle one, the eleventh after sorting, has to be zero.
  // Up to ten steps may allocate without failing the test.
  std::vector<std::int64_t> taken;
  for (int i = 0; i < 21; ++i) {
    *app_->Skipped = *app_->Skipped + 0.1;
    app_->Engine().BackgroundStep();
    // The count starts after the engine's own step, so only the world's step is measured. The
    // difference is worked out before push_back runs, so the growth of the list itself stays out
    // of it.
    const auto before = engine::Allocations::SoFar().Count;
    world.Step();
    taken.push_back(engine::Allocations::SoFar().Count - before);
  }
  std::ranges::sort(taken);
  EXPECT_EQ(taken[taken.size() / 2], 0) << "now and then somebody comes or goes";
}

// Monsters come and fall, people walk about, things are dropped and taken away.
TEST_F(PocketTest, AnHourLeavesNothingBehind) {
  crowd_ = 30;
  monsters_ = 10;
  Play();
  // Three sums in one: live objects of the engine, known entities, and what hangs on his own
  // figure.
  const auto things = [this] {
    return app_->Engine().Objects().LiveObjects() + Registry().Entities.size() +
           Registry().Attached.CountOn(Registry().OwnUniqueId);
  };
  Say("!monster 1933 60 0");
  // The first ten minutes let comings and goings even out; the fifty that follow are the ones
  // compared.
  app_->Pocket(600, 2);
  const std::size_t before = things();
  app_->Pocket(3000, 2);
  // A twentieth more is allowed, as the crowd is never quite the same: from 400 things it may come
  // to 420.
  EXPECT_LE(things(), before + before / 20);
  Frames(1);
  EXPECT_EQ(Numbers(), 0u);
}

// The realm beside the client goes by the game's clock, which passes there too.
TEST_F(PocketTest, AloneInAWorldAnHourPassesToo) {
  Begin({"-world", "6418,1028"});
  app_->Engine().Screen().Resize(160, 90);
  app_->Engine().PhoneScript().Answers.Identity.OnPhone = true;
  ASSERT_TRUE(
      app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen() && Own().Hp > 0; }));
  EXPECT_FALSE(Own().Masteries.empty()) << "he can't learn";
  Settle();
  Say("!buff 130 600");
  Say("!monster 1933 60 0");
  ASSERT_TRUE(app_->Until([&] { return Own().Buffs.size() == 1 && Monster(false); }));
  // Begin alone leads into the world here, with no login. The hour is measured on the engine's
  // clock, and 3500 of the 3600 seconds are enough.
  const double before = app_->Engine().Time().Time();
  app_->Pocket(3600, 1);
  Frames(1);
  EXPECT_GT(app_->Engine().Time().Time(), before + 3500);
  EXPECT_TRUE(Own().Buffs.empty());
  EXPECT_EQ(Numbers(), 0u);
}

TEST_F(PocketTest, AFrozenAppCatchesUpInOneStep) {
  Play(false);
  Say("!monster 1933 60 0");
  ASSERT_TRUE(app_->Until([&] { return Monster(false) != nullptr; }));
  const engine::Vec3 from = Player().Position;
  Player().WalkToSpot(from + engine::Vec3(-200, 0, 0));
  Frames(5);
  // Cut to whole seconds: from 12.7 it becomes 12, so the clock must read under 14 after the
  // pocket and over 112 one frame later.
  const int before = static_cast<int>(app_->Engine().Time().Time());
  app_->Pocket(120, 1);
  EXPECT_LT(app_->Engine().Time().Time(), before + 2) << "it was frozen";
  Frames(1);
  EXPECT_GT(app_->Engine().Time().Time(), before + 100);
  EXPECT_GT(glm::distance(Player().Position, from), 20);
  EXPECT_EQ(Numbers(), 0u);
  EXPECT_FALSE(Player().Slides());
  ExpectNoJump(20);
}

// Uses the running loop and the command line instead of Pocket. Quitting at 2.2 comes later than
// 0.5 and 1.2 together, so the return is in the log too.
TEST(FakeBackgroundTest, PausesTheAppAsAPhoneDoes) {
  AppTester tester({"-fakebackground", "0.5,1.2"});
  tester.LongestFrame = 10;
  tester.Start();
  tester.Engine().PhoneScript().At(2.2, [](auto& phone) { phone.Quit(0); });
  tester.Engine().Run();
  std::vector<std::string> told;
  // The times after " after" differ from run to run and are cut off; a line without them stays
  // whole. What is left must come in exactly this order.
  for (const std::string& line : tester.Log())
    if (line.starts_with("FAKE") || line.starts_with("App ") || line.starts_with("Background"))
      told.push_back(line.substr(0, line.find(" after")));
  EXPECT_THAT(told, testing::ElementsAre("FAKE background on", HasSubstr("App in the background"),
                                         "Background steps on (session)", "FAKE background off",
                                         "App back", "Background steps off"));
}

}  // namespace
}  // namespace tests
