/*
 * Drives a PlayerController frame by frame, mostly against FarServer, which hears its walk
 * requests late, moves a body of its own and sends its orders back late. The tests then compare
 * the two bodies, or watch the player alone where locks, sitting, walls or pausing matter. In each
 * round the engine's frame comes first and the server's step second, with the time of that frame.
 * The server must be made before the player asks for anything, since its constructor installs the
 * request callbacks. Fixed seeds make the random delays and deeds the same in each run.
 */
#include "world/player/player_controller.h"

#include <deque>
#include <functional>
#include <glm/geometric.hpp>
#include <gtest/gtest.h>

#include "../terrain/small_map.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/input/input.h"
#include "gamedata/store/game_textures.h"
#include "options/options_store.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace tests {
namespace {

using engine::Vec2;
using engine::Vec3;
using world::PlayerController;

// Seconds by which a message may come earlier or later than OneWay.
constexpr double Jitter = 0.03;
constexpr int FrameRate = 30;
constexpr Vec2 Stick(180, 149);  // where it rests, on a screen of 1280 by 720

// A server in the game's own time, whose messages take a while in both directions.
class FarServer {
 public:
  // The body starts where the player stands, so a teleport belongs before this. The callbacks
  // capture this, so the object must stay in place while the player can still ask.
  FarServer(PlayerController& player, engine::Random& dice) : player_(player), dice_(dice) {
    at_ = Flat(player.Position);
    world::WalkRequests& requests = player.Server.Requests;
    requests.WalkTo = [this](Vec3 goal) {
      // Lies is looked at when the request arrives, not when it is sent; a dead body gives no
      // answer at all.
      Ask([this, goal] {
        if (!Lies) Walk(Flat(goal), true);
      });
    };
    requests.WalkAhead = [this](world::Heading way) {
      // The way starts from where the body is when the request arrives. At 50 a second, 3000 units
      // last a minute, so in practice a later message ends the walk.
      Ask([this, way] { Walk(at_ + Flat(way.Direction()) * 3000.0f, false); });
    };
    requests.Stop = [this](world::Heading) {
      // The body halts where it is on arrival, which may be well past the point where the player
      // let go, and reports that place back.
      Ask([this] { Place(at_, world::CorrectionKind::Stopped); });
    };
  }

  // Requests that are due come first, then the body moves, then due answers reach the player, so a
  // request takes effect in the step in which it arrives.
  void Step(double now) {
    const double seconds = now - now_;
    now_ = now;
    Run(toServer_);
    Run(late_);
    if (goal_) {
      const float left = glm::distance(at_, *goal_);
      const float way = 50 * static_cast<float>(seconds);
      // The last step lands on the goal itself, so the comparison that ends the walk can be exact.
      // At 30 frames a second a step is 1.67 units; with 1 unit left, the goal is taken, and a
      // distance of 0 is never divided by.
      const Vec2 next = way >= left ? *goal_ : at_ + (*goal_ - at_) * (way / left);
      // A blocked body stays at its last free point and gives up the goal; it does not slide along
      // the wall.
      const bool stops = Walls && Walls->TraceWalk(Point(at_), Point(next)).Stopped();
      if (!stops) at_ = next;
      if (stops || at_ == *goal_) goal_.reset();
    }
    Run(toClient_);
  }
  // Told to the player as an echo is.
  void Walk(Vec2 goal, bool told) {
    // Taken now, so the order names the place where the body set out and not where it is when the
    // player hears of it.
    const Vec3 source = Point(at_);
    goal_ = goal;
    Later(toClient_, [this, source, goal, told] {
      world::MoveOrder order{.Source = source, .KeepsMoving = !told};
      // The player hears a rounded goal while the body keeps the exact one. They differ by at most
      // half a unit each way, about 0.71 in all, which is within the limit of 1 that several tests
      // set.
      if (told) order.Destination = Point(glm::round(goal));
      player_.Ordered(order);
    });
  }
  void Place(Vec2 at, world::CorrectionKind why) {
    at_ = at;
    goal_.reset();
    Later(toClient_, [this, at, why] {
      // The player's own facing is passed back on arrival, so the correction concerns the place
      // alone.
      const auto told = why == world::CorrectionKind::Stopped ? &PlayerController::Stopped
                                                              : &PlayerController::Placed;
      (player_.*told)(Point(at), player_.Facing);
    });
  }
  // The server's body is at the end at once, while the player hears of it later and takes the
  // given seconds to slide there.
  void Dash(Vec2 to, double seconds) {
    at_ = to;
    goal_.reset();
    Later(toClient_, [this, to, seconds] { player_.SlideTo(Point(to), seconds); });
  }
  Vec2 At() const { return at_; }
  double OneWay = 0.1;
  int Requests = 0;
  bool Lies = false;  // dead, and walks nowhere
  int Spoils = 0;     // one request in so many is lost or comes much too late; 0: none
  const world::WorldTerrain* Walls = nullptr;  // that stop the body; none: nothing does

  static Vec2 Flat(Vec3 point) { return {point.x, point.z}; }
  static Vec3 Point(Vec2 flat) { return {flat.x, 0, flat.y}; }

 private:
  struct Message {
    double When;
    std::function<void()> Arrives;
  };
  void Ask(std::function<void()> does) {
    // Counted before the dice are thrown, so lost requests count too.
    ++Requests;
    if (Spoils == 0 || dice_.Integer(0, Spoils) != 0) return Later(toServer_, std::move(does));
    // Of the spoiled requests some come 3 to 8 seconds late and the rest are dropped. The late
    // ones have a line of their own; in the common one they would hold up all that follow, and
    // newer requests could not overtake them.
    if (dice_.Integer(0, 2) == 0) late_.push_back({now_ + dice_.Float(3, 8), std::move(does)});
  }
  void Later(std::deque<Message>& line, std::function<void()> arrives) {
    double when = now_ + OneWay + dice_.Float(-Jitter, Jitter);
    // Keeps a line in order whatever the jitter: if the last message is due at 1.12, one that
    // would come at 1.09 waits until 1.12. This also holds when a test shortens OneWay in between.
    if (!line.empty()) when = std::max(when, line.back().When);
    line.push_back({when, std::move(arrives)});
  }
  void Run(std::deque<Message>& line) {
    while (!line.empty() && line.front().When <= now_) {
      // The message leaves its line before it runs, since running it may queue others, as a walk
      // request does with its answer.
      const auto arrives = std::move(line.front().Arrives);
      line.pop_front();
      arrives();
    }
  }

  PlayerController& player_;
  engine::Random& dice_;
  std::deque<Message> toServer_, late_, toClient_;
  Vec2 at_;
  std::optional<Vec2> goal_;
  double now_ = 0;
};

class PlayerControllerTest : public testing::Test {
 protected:
  PlayerControllerTest() {
    map_.Put("tile2d.ifo", engine::AsBytes("6\tSAND\ttile/sand.ddj\n"));
    map_.Put("object.ifo", engine::AsBytes("1\t0\tres/nature/tree.bsr\n"));
    for (int column = 10; column < 13; ++column)
      for (int row = 9; row < 12; ++row)
        map_.PutRegion({column, row}, RegionOf({column, row}, [](int, int) { return 0.0f; }));
    // Replaces the flat middle region put by the loop. The blocked cells 12 to 17, both ways, are
    // the square from 180 to 270 that the wall tests use, which makes a cell 15 units wide.
    gamedata::RegionFile walled = RegionOf({11, 10}, [](int, int) { return 0.0f; });
    for (int z = 12; z < 18; ++z)
      for (int x = 12; x < 18; ++x)
        walled.Flags[static_cast<std::size_t>(z * gamedata::RegionFile::Cells + x)] =
            gamedata::RegionFile::Blocked;
    map_.PutRegion({11, 10}, walled);
    // Fixes the game time of a frame, so the tests can count seconds in frames.
    engine_.Time().SetCaptureRate(FrameRate);
    world_ =
        std::make_unique<world::WorldTerrain>(engine_.Objects(), map_.Files(), settings_, 11, 10);
    world_->LoadRegionsAround(1);
    engine::Object& object = engine_.Objects().Create("Player");
    object.SetPosition({900, 0, 900});
    player_ =
        &object.Add<PlayerController>(PlayerController::Surroundings{*world_, models_, options_},
                                      world::BodyModel::NewEmptyBody(models_, "body"));
    engine_.StepFrame();
  }
  void Pass(FarServer& server, double seconds) {
    // A part of a frame counts as a whole one: 0.35 seconds are 10.5 frames and run 11.
    for (int frame = 0; frame < seconds * FrameRate; ++frame) {
      engine_.StepFrame();
      server.Step(engine_.Time().Time());
    }
  }
  engine::InputScript& Script() { return engine_.Inputs().Script(); }
  // The current frame has already read its input, so the next one is the earliest that a script
  // can reach.
  engine::ScriptMoment Now() { return engine::ScriptMoment::Frame(engine_.Time().Frame() + 1); }

  // A tap, the stick or a key, until he lets go.
  void DoSomething(engine::Random& dice) {
    const Vec2 middle(900, 900);
    // Looks towards the middle, give or take 60 degrees, so that walks by stick or key, which have
    // no goal, lead back there and not off the loaded regions.
    player_->Camera.Yaw =
        world::Yaw::Of(FarServer::Point(middle) - player_->Position).Degrees + dice.Float(-60, 60);
    switch (dice.Integer(0, 3)) {
      case 0:
        return player_->WalkToSpot(
            FarServer::Point(middle + Vec2(dice.Float(-300, 300), dice.Float(-300, 300))));
      case 1:
        // One frame later than Now, because LetGo may have put the release of the same finger
        // there. The pull follows in a frame of its own.
        Script().Press(Now().After(1), 1, Stick);
        Script().Move(Now().After(2), 1, Stick + Vec2(dice.Float(-60, 60), 80));
        stick_ = true;
        return;
      default:
        player_->FaceYaw({player_->Camera.Yaw});
        Script().Add(Now().After(1),
                     {.Kind = engine::InputEventKind::KeyDown, .Code = engine::Key::Up});
        key_ = true;
    }
  }
  void LetGo() {
    // The exchange clears the mark, so letting go twice, or after a mere tap, sends nothing.
    if (std::exchange(stick_, false)) Script().Release(Now(), 1, Stick + Vec2(0, 80));
    if (std::exchange(key_, false))
      Script().Add(Now(), {.Kind = engine::InputEventKind::KeyUp, .Code = engine::Key::Up});
  }

  SmallMap map_;
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  world::WorldSettings settings_;
  std::unique_ptr<world::WorldTerrain> world_;
  // Owned by its object in the engine, not by the fixture.
  PlayerController* player_;
  bool stick_ = false, key_ = false;
};

// Five minutes of taps, stick and keys; the server interferes from time to time.
TEST_F(PlayerControllerTest, StaysWithTheServersBody) {
  engine::Random dice(7);
  FarServer server(*player_, dice);
  std::vector<Vec2> ours, theirs;
  double nextDeed = 0, nextInterference = 10;
  const double start = engine_.Time().Time();
  while (ours.size() < 300 * FrameRate) {
    const double now = engine_.Time().Time() - start;
    if (now >= nextDeed) {
      nextDeed = now + dice.Float(0.3f, 3);
      LetGo();
      DoSomething(dice);
    }
    if (now >= nextInterference) {
      nextInterference = now + 10;
      // Measured from the server's body, so each interference moves it by at most 40 units along
      // each axis.
      const Vec2 aside = server.At() + Vec2(dice.Float(-40, 40), dice.Float(-40, 40));
      if (dice.Integer(0, 2) == 0)
        server.Place(aside, world::CorrectionKind::Placed);
      else
        server.Walk(aside, true);
    }
    engine_.StepFrame();
    server.Step(engine_.Time().Time());
    ours.push_back(FarServer::Flat(player_->Position));
    theirs.push_back(server.At());
  }
  // The server's body does what the player did one way later, so the samples are compared shifted:
  // 0.1 seconds at 30 frames a second are 3 samples. The last 3 have no partner and are left out.
  const auto delay = static_cast<std::size_t>(server.OneWay * FrameRate);
  int near = 0;
  float farthest = 0;
  for (std::size_t i = 0; i + delay < ours.size(); ++i) {
    const float gap = glm::distance(ours[i], theirs[i + delay]);
    near += gap <= 5;
    farthest = std::max(farthest, gap);
  }
  RecordProperty("within5", near);
  EXPECT_GE(near, 0.95 * static_cast<double>(ours.size() - delay)) << "farthest " << farthest;
  // Ten requests a second at most, where one in each frame would make 30.
  EXPECT_LT(server.Requests, 300 * 10);
}

// What the server leads him to may cross with what he asks, and some of that is never heard.
TEST_F(PlayerControllerTest, EndsWhereTheServersBodyDoesWhateverGetsLost) {
  engine::Random dice(7);
  FarServer server(*player_, dice);
  for (int time = 0; time < 40; ++time) {
    server.Spoils = 3;
    server.OneWay = dice.Float(0.05f, 1);
    for (int deeds = dice.Integer(1, 6); deeds > 0; --deeds) {
      DoSomething(dice);
      Pass(server, dice.Float(0.3f, 3));
      LetGo();
      if (dice.Integer(0, 3) != 0) continue;
      const Vec2 aside(dice.Float(-200, 200), dice.Float(-200, 200));
      // Nobody asked for this walk, so its order may cross with requests that are still on their
      // way.
      server.Walk(Vec2(900, 900) + aside, true);
    }
    // From here on nothing more is lost, and 45 seconds outlast the 8 that a late request can
    // take, so both sides have time to settle.
    server.Spoils = 0;
    Pass(server, 45);
    EXPECT_LT(glm::distance(server.At(), FarServer::Flat(player_->Position)),
              world::ServerLink::SnapFrom)
        << time;
  }
}

TEST_F(PlayerControllerTest, LiesWhereTheServersBodyFell) {
  engine::Random dice(7);
  FarServer server(*player_, dice);
  server.Lies = true;
  player_->WalkToSpot({1000, 0, 900});
  for (int frame = 0; frame < 30 * FrameRate; ++frame) {
    // By then the player has walked ahead for four seconds while the server's body never left its
    // place, so he has to come back to it.
    if (frame == 4 * FrameRate) player_->Die();  // he hears of it late
    engine_.StepFrame();
    server.Step(engine_.Time().Time());
  }
  EXPECT_LT(glm::distance(server.At(), FarServer::Flat(player_->Position)), 1);
}

// With a few frames a second, and a server far away, answers come long after their questions.
TEST_F(PlayerControllerTest, TakesNoLateAnswerForAnOrder) {
  engine::Random dice(7);
  FarServer server(*player_, dice);
  // An answer takes about 5 seconds, which is 15 frames at 3 a second. The 12 frames below hold
  // both taps and the whole pull of the stick, so the place is noted before the first answer
  // comes.
  server.OneWay = 2.5;
  engine_.Time().SetCaptureRate(3);
  player_->WalkToSpot({1000, 0, 900});
  player_->WalkToSpot({900, 0, 860});
  Script().Press(Now().After(4), 1, Stick);
  Script().Move(Now().After(5), 1, Stick + Vec2(0, 80));
  Script().Release(Now().After(8), 1, Stick + Vec2(0, 80));
  for (int frame = 0; frame < 12; ++frame) {
    engine_.StepFrame();
    server.Step(engine_.Time().Time());
  }
  const Vec3 stood = player_->Position;
  for (int frame = 0; frame < 60; ++frame) {
    engine_.StepFrame();
    server.Step(engine_.Time().Time());
    EXPECT_FALSE(player_->IsWalking()) << frame;
  }
  EXPECT_EQ(player_->Position, stood);
  EXPECT_LT(glm::distance(server.At(), FarServer::Flat(stood)), 1);
}

TEST_F(PlayerControllerTest, GoesOnWithABodyThatSetsOutLongAfterHim) {
  engine::Random dice(7);
  FarServer server(*player_, dice);
  // The second request goes out after 4 seconds, is heard at about 17 and answered at about 30,
  // well within the 44 that pass.
  server.OneWay = 13;
  player_->WalkToSpot({1000, 0, 900});
  Pass(server, 4);
  player_->WalkToSpot({1000, 0, 960});
  Pass(server, 40);
  EXPECT_LT(glm::distance(server.At(), Vec2(1000, 960)), 1);
  EXPECT_LT(glm::distance(server.At(), FarServer::Flat(player_->Position)), 1);
}

TEST_F(PlayerControllerTest, StaysWhereTheStickWasLetGoHoweverFarTheServersBodyRanOn) {
  engine::Random dice(7);
  FarServer server(*player_, dice);
  Script().Press(Now(), 1, Stick);
  Script().Move(Now().After(1), 1, Stick + Vec2(0, 80));
  Pass(server, 1);
  // The release now takes a second to arrive, in which the body runs on by about 50 units. As the
  // player may not move, it is the body that must be led back.
  server.OneWay = 1;
  Script().Release(Now(), 1, Stick + Vec2(0, 80));
  Pass(server, 0.2);
  const Vec3 stood = player_->Position;
  Pass(server, 5);
  EXPECT_EQ(player_->Position, stood);
  EXPECT_LT(glm::distance(server.At(), FarServer::Flat(stood)), 1);
}

// Both are heard late, and the dash leads back to where he has passed.
TEST_F(PlayerControllerTest, WalksAfterADashToWhereHeWasGoing) {
  engine::Random dice(7);
  FarServer server(*player_, dice);
  server.OneWay = 3;
  player_->WalkToSpot({1000, 0, 900});
  Pass(server, 2.7);
  // The body has not set out yet, for the request takes 3 seconds. The dash puts it at 920, and
  // the request then leads it on to 1000, while the player hears of both only after he has gone
  // ahead.
  server.Dash({920, 900}, 0.8);
  Pass(server, 15);
  EXPECT_LT(glm::distance(server.At(), Vec2(1000, 900)), 1);
  EXPECT_LT(glm::distance(server.At(), FarServer::Flat(player_->Position)), 1);
}

TEST_F(PlayerControllerTest, LeadsTheServersBodyRoundTheCorner) {
  player_->TeleportTo({225, 0, 160});  // before a square from 180 to 270
  engine::Random dice(1);
  FarServer server(*player_, dice);
  server.Walls = world_.get();
  // He meets the wall at a slant and gets past the corner, whereas the server's body stops at
  // walls. A request straight ahead would therefore leave it behind.
  player_->Camera.Yaw = 30;
  Script().Press(Now().After(1), 1, Stick);
  Script().Move(Now().After(2), 1, Stick + Vec2(0, 80));
  for (int frame = 0; frame < 5 * FrameRate; ++frame) {
    engine_.StepFrame();
    server.Step(engine_.Time().Time());
    EXPECT_LT(glm::distance(server.At(), FarServer::Flat(player_->Position)), 20) << frame;
  }
  EXPECT_GT(player_->Position.z, 270);
}

TEST_F(PlayerControllerTest, EndsAtAWallHoweverLongAFrameTakes) {
  // At the server's pace of 50 a second a frame covers 16.7 units at the low rate and 0.83 at the
  // high one. The goal lies inside the square, so both walks must end at its edge, 180.
  for (const int rate : {3, 60}) {
    engine_.Time().SetCaptureRate(rate);
    player_->TeleportTo({225, 0, 130});  // before a square from 180 to 270
    player_->WalkToSpot({225, 0, 225});
    for (int frame = 0; frame < 3 * rate; ++frame) engine_.StepFrame();
    EXPECT_FALSE(player_->IsWalking()) << rate;
    EXPECT_NEAR(player_->Position.z, 180, 0.5f) << rate;
  }
}

TEST_F(PlayerControllerTest, MovesInTheFrameOfTheTouch) {
  Script().Press(Now(), 1, Stick);
  engine_.StepFrame();
  const Vec3 stood = player_->Position;
  Script().Move(Now(), 1, Stick + Vec2(0, 80));
  engine_.StepFrame();
  EXPECT_NE(player_->Position, stood);
}

TEST_F(PlayerControllerTest, WaitsUntilALockEnds) {
  const auto run = [this](double seconds) {
    for (int i = 0; i < seconds * FrameRate; ++i) engine_.StepFrame();
  };
  // Locks him for a second: after half of it he still stands at 900, and then he goes to 920
  // without first turning to 800.
  player_->Act({.Seconds = 1});
  player_->WalkToSpot({800, 0, 900});
  player_->WalkToSpot({920, 0, 900});  // the last one counts
  run(0.5);
  EXPECT_EQ(player_->Position.x, 900);
  run(2);
  EXPECT_EQ(player_->Position.x, 920);
  // Also one that comes in the middle of a slide, whose end it is to outlast.
  player_->SlideTo({980, 0, 900}, 0.3);
  run(0.1);
  player_->WalkToSpot({920, 0, 900});
  run(0.3);
  // A slide at an even pace that was cut off after 0.1 of its 0.3 seconds would have come only to
  // 940.
  EXPECT_GT(player_->Position.x, 940);
  run(3);
  EXPECT_EQ(player_->Position.x, 920);

  int asked = 0, arrived = 0;
  // Only counts the question; the test itself gives the answer through SetSitting, and until then
  // the walk must wait.
  player_->ToggleSit = [&] { ++asked; };
  player_->SetSitting(true, false);
  player_->WalkToInteract({960, 0, 900}, 10, [&] { ++arrived; });
  run(0.5);
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(player_->Position.x, 920);
  player_->SetSitting(false, false);
  run(2);
  EXPECT_EQ(arrived, 1);
  // The range of 10 would be met at 950; he goes one unit further in and stops 9 from the goal.
  EXPECT_NEAR(player_->Position.x, 951, 0.1f);

  player_->WalkToInteract({800, 0, 900}, 10, [&] { ++arrived; });
  // Drops the walk together with its callback, so arrived stays at 1. After the death a new walk
  // is not taken up either.
  player_->StandStill();
  player_->Die();
  player_->WalkToSpot({900, 0, 900});
  run(0.5);
  EXPECT_EQ(arrived, 1);
  EXPECT_FALSE(player_->IsWalking());
}

TEST_F(PlayerControllerTest, RisesOnceHoweverOftenAndLateItIsAsked) {
  constexpr std::uint8_t Stands = 0, Sits = world::Figure::SeatedMotion;
  int asked = 0;
  player_->ToggleSit = [&] { ++asked; };
  player_->SetSitting(true, false);
  player_->RiseToWalk();
  // Still within the time he waits for an answer; the 4 seconds further down are beyond it, so
  // there he asks again.
  for (int i = 0; i < 1.5 * FrameRate; ++i) engine_.StepFrame();
  player_->RiseToWalk();
  EXPECT_EQ(asked, 1) << "the answer may be late";
  player_->ChangeMotion(Stands);
  player_->SitOrStand();
  // Answers the question just asked by SitOrStand, so the next rise may ask at once.
  player_->ChangeMotion(Sits);
  player_->RiseToWalk();
  EXPECT_EQ(asked, 3);
  for (int i = 0; i < 4 * FrameRate; ++i) engine_.StepFrame();
  player_->RiseToWalk();
  EXPECT_EQ(asked, 4) << "that answer never came";
  player_->Act({.Seconds = 0.1});
  EXPECT_FALSE(player_->Posture.Sits()) << "nobody strikes on his seat";
}

TEST_F(PlayerControllerTest, SitsWhereTheServersBodyDoes) {
  const Vec3 start = player_->Position, seat = start + Vec3(30, 0, 0);
  player_->WalkToSpot(start + Vec3(90, 0, 0));
  for (int i = 0; i < 2 * FrameRate; ++i) engine_.StepFrame();
  // Makes sure that he is well past the seat, or there would be no way back to test.
  ASSERT_GT(player_->Position.x, seat.x + 30);
  player_->ChangeMotion(world::Figure::SeatedMotion);
  player_->Stopped(seat, player_->Facing);
  for (int i = 0; i < 2 * FrameRate; ++i) engine_.StepFrame();
  EXPECT_EQ(player_->Position, seat);
  EXPECT_TRUE(player_->Posture.Sits());
}

TEST_F(PlayerControllerTest, EndsAWalkWithoutAGoalWhenTheAppGoesAway) {
  int stops = 0;
  player_->Server.Requests.Stop = [&](world::Heading) { ++stops; };
  player_->WalkToSpot({940, 0, 900});
  // A walk to a goal ends by itself and goes on; one by direction has no end, so the pause must
  // stop it and tell the server within the call.
  player_->OnPaused(true);
  EXPECT_TRUE(player_->IsWalking());
  player_->WalkByDirection({1, 0, 0});
  engine_.StepFrame();
  player_->OnPaused(true);
  EXPECT_FALSE(player_->IsWalking());
  EXPECT_EQ(stops, 1) << "no frame may come any more";
}

TEST_F(PlayerControllerTest, EndsOnItsGoalAndStaysOnTheGround) {
  player_->WalkToSpot({940.3f, 0, 931.7f});
  for (int i = 0; i < 2 * FrameRate; ++i) engine_.StepFrame();
  EXPECT_FALSE(player_->IsWalking());
  EXPECT_LT(glm::distance(player_->Position, Vec3(940.3f, 0, 931.7f)), 0.01f);
  // Straight up leaves no direction along the ground, so the walk is refused.
  EXPECT_FALSE(player_->WalkByDirection({0, 1, 0}));
}

}  // namespace
}  // namespace tests
