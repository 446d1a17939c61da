#include <algorithm>
#include <gmock/gmock.h>

#include "app/world/unseen_world.h"
#include "combat/actions/action_playback.h"
#include "engine/core/allocations.h"
#include "engine/core/scene.h"
#include "features/targets/targeting.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "login/connection/reconnection.h"
#include "login/world_loading.h"
#include "net/records/movement.h"
#include "support/player.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

// Somebody puts the phone away and takes it out again: he sees where things stand, and nothing of
// how they came about.
namespace tests {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class PocketTest : public WorldRoad {
 protected:
  void Play(bool service = true) {
    Begin({"-plainlogin"});
    app_->Engine().Screen().Resize(160, 90);
    auto& phone = app_->Engine().PhoneScript().Answers;
    phone.Identity.OnPhone = true;
    phone.ServiceStarts = service;
    Enter("anna", "Aldis", login::StartScreen::Plain);
    Settle();
  }
  void TearDown() override {
    if (app_) EXPECT_THAT(app_->Log(), Not(Contains(HasSubstr("graphics library was called"))));
  }

  world::PlayerController& Player() { return *app_->Get<app::WorldEntry>().Player(); }
  combat::ActionPlayback& Playback() { return *Registry().FindService<combat::ActionPlayback>(); }
  std::size_t Numbers() { return Playback().Show.Numbers.All().size(); }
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
      const auto most = static_cast<float>(app_->Engine().Time().FrameTime() * 1.5);
      EXPECT_LE(std::hypot(way.x, way.z), Player().CurrentSpeed() * most + 0.5f);
      before = Player().Position;
    }
  }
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
  ASSERT_TRUE(app_->Until([&] {
    if (!Player().IsWalking()) Player().WalkToSpot(gate);
    return FlatDistance(Player().Position, gate) < 15;
  }));
  int stops = 0;
  std::optional<net::Place> goal;
  ben.Hear<net::EntityMoved>([&](const net::EntityMoved& moved) {
    if (moved.UniqueId == own) goal = moved.Destination;
  });
  ben.Hear<net::EntityStopped>([&](const auto& stopped) { stops += stopped.UniqueId == own; });
  const engine::Vec3 from = Player().Position;
  Player().WalkToSpot(bend);
  ASSERT_TRUE(app_->Until([&] { return FlatDistance(Player().Position, from) > 30; }));
  app_->Pocket(5);
  const float halfWay = FlatDistance(Player().Position, from);
  EXPECT_GT(halfWay, 200);
  EXPECT_LT(halfWay, 500);
  ExpectNoJump(40);
  EXPECT_TRUE(Player().HasOrder());
  EXPECT_TRUE(Player().Body->IsPlaying(world::ClipId::Run));

  app_->Pocket(60, 10);  // a phone that lies still is seldom awake
  Frames(1);
  EXPECT_LT(FlatDistance(Player().Position, bend), world::ServerLink::SteerFrom);
  EXPECT_FALSE(Player().IsWalking());
  ExpectNoJump(20);
  ASSERT_TRUE(app_->Until([&] {
    ben.Session.Pump();
    return goal.has_value();
  }));
  EXPECT_EQ(stops, 0) << "others have seen him run all the way";
  EXPECT_THAT(app_->Log(), Not(Contains(HasSubstr("Snap to"))));
}

TEST_F(PocketTest, AFightChangesStatesOnly) {
  Play();
  Say("!buff 130 60");
  Say("!monster 1933 60 0");
  Say("!monster 1933 -60 0");
  ASSERT_TRUE(app_->Until([&] { return Own().Buffs.size() == 1 && Monster(false); }));
  Hud().Quick->StartSkillWait(90, 200);
  const std::uint32_t foe = Monster(false)->UniqueId();
  Registry().Taps.SelectEntity(foe);
  bool strikes = false;
  const auto hears = app_->Session().On<net::ActionStarted>([&](const auto& started) {
    strikes = strikes || (started.CasterId == Registry().OwnUniqueId && started.TargetId == foe);
  });
  ASSERT_TRUE(app_->Until([&] {  // a blow may halt him on the way
    if (!strikes && !Player().HasOrder()) app_->Get<features::Targeting>().AttackTarget();
    return strikes;
  }));
  app_->Pocket(300);
  Frames(1);
  const world::EntityRecord* fallen = Registry().Entities.Find(foe);
  EXPECT_TRUE(!fallen || fallen->Dead);
  EXPECT_EQ(Numbers(), 0u);
  const world::Figure& figure = *Registry().OwnFigure();
  EXPECT_EQ(figure.Hp, Own().Hp);
  if (Playback().BlowsComing() == 0) EXPECT_EQ(figure.ShownHp, figure.Hp);
  EXPECT_TRUE(Own().Buffs.empty());
  EXPECT_EQ(Hud().Quick->WaitOfSkill(90).Left, 0);
}

// A gate, a fall, a server that goes: each leads somewhere without a frame, and without a device.
TEST_F(PocketTest, AnotherPlaceIsThereAsAfterAnyEntry) {
  Play();
  sample::Player ben;
  ASSERT_TRUE(ben.Enter(*server_, "ben", "Corvin"));
  ben.Say("!go 6400 962");
  ASSERT_TRUE(ben.Until([&] {
    return std::ranges::count(ben.States, net::SessionState::LoadingWorld) == 2 &&
           ben.Session.State() == net::SessionState::InGame;
  }));
  const auto& loading = app_->Get<login::WorldLoading>();
  const auto expectToStand = [&](const char* after) {
    SCOPED_TRACE(after);
    ASSERT_TRUE(app_->Get<app::WorldEntry>().WorldOpen());
    ASSERT_TRUE(app_->Until([&] { return !loading.Builds; }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
    Frames(5);
    SavePicture(std::string("pocket-") + after, app_->Engine().Screen().Read());
    const world::EntityRecord* other =
        Registry().Entities.Find(ben.Session.OwnCharacter().UniqueId);
    EXPECT_TRUE(other && other->Body) << "whoever stands there";
  };
  Say("!go 6400 960");
  app_->Pocket(60);
  expectToStand("gate");
  const world::WorldTerrain& land = *Hud().World().World;
  EXPECT_NEAR(land.GameCoordinates(Player().Position).x, 6400, 1);

  Say("!die");
  app_->Pocket(5);
  Frames(1);
  EXPECT_TRUE(Player().Dead);
  EXPECT_EQ(Player().Body->LastPlayed(), world::ClipId::Death);
  Say("!rise");
  app_->Pocket(20);
  expectToStand("death");
  EXPECT_FALSE(Player().Dead);
}

TEST_F(PocketTest, AStepBesideACrowdTakesNothingFromTheHeap) {
  crowd_ = 300;
  Play();
  ASSERT_TRUE(app_->Until([&] { return Registry().Entities.size() > 200; }));
  app_->Pocket(10);
  auto& world = app_->Get<app::UnseenWorld>();
  std::vector<std::int64_t> taken;
  for (int i = 0; i < 21; ++i) {
    *app_->Skipped = *app_->Skipped + 0.1;
    app_->Engine().BackgroundStep();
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
  const auto things = [this] {
    return app_->Engine().Objects().LiveObjects() + Registry().Entities.size() +
           Registry().Attached.CountOn(Registry().OwnUniqueId);
  };
  Say("!monster 1933 60 0");
  app_->Pocket(600, 2);
  const std::size_t before = things();
  app_->Pocket(3000, 2);
  EXPECT_LE(things(), before + before / 20);
  Frames(1);
  EXPECT_EQ(Numbers(), 0u);
}

TEST_F(PocketTest, AFrozenAppCatchesUpInOneStep) {
  Play(false);
  Say("!monster 1933 60 0");
  ASSERT_TRUE(app_->Until([&] { return Monster(false) != nullptr; }));
  const engine::Vec3 from = Player().Position;
  Player().WalkToSpot(from + engine::Vec3(-200, 0, 0));
  Frames(5);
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

TEST(FakeBackgroundTest, PausesTheAppAsAPhoneDoes) {
  AppTester tester({"-fakebackground", "0.5,1.2"});
  tester.LongestFrame = 10;
  tester.Start();
  tester.Engine().PhoneScript().At(2.2, [](auto& phone) { phone.Quit(0); });
  tester.Engine().Run();
  std::vector<std::string> told;
  for (const std::string& line : tester.Log())
    if (line.starts_with("FAKE") || line.starts_with("App ") || line.starts_with("Background"))
      told.push_back(line.substr(0, line.find(" after")));
  EXPECT_THAT(told, testing::ElementsAre("FAKE background on", HasSubstr("App in the background"),
                                         "Background steps on (session)", "FAKE background off",
                                         "App back", "Background steps off"));
}

}  // namespace
}  // namespace tests
