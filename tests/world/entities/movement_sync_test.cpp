/*
 * Checks how movement messages become walking: when somebody sets out, jumps, hurries, turns or
 * stops, and how riders, mounts and carried ones go together. Most tests feed records to the
 * registry's MovementSync, let Play step frames of 0.1 s and compare positions; others raise
 * events on the session the fixture has connected. Unless a test changes it, somebody walks 16
 * units a second.
 */
#include "world/entities/movement_sync.h"

#include "entity_tester.h"
#include "net/session/game_session.h"

namespace world {
namespace {

using engine::Vec3;
using net::SpawnRecord;
using tests::At;
using tests::Somebody;

net::MovementRecord MoveTo(std::uint32_t uniqueId, net::Place to) {
  net::MovementRecord moved;
  moved.UniqueId = uniqueId;
  moved.Destination = to;
  return moved;
}
// With a source, the record also tells where the sender has the entity, which decides on jumps and
// on the speed scale.
net::MovementRecord MoveTo(std::uint32_t uniqueId, net::Place to, net::Place from) {
  auto moved = MoveTo(uniqueId, to);
  moved.Source = net::SourcePlace{from};
  return moved;
}

class MovementSyncTest : public tests::EntityTester {
 protected:
  // Without this, events raised on session_ wouldn't reach the registry.
  MovementSyncTest() { registry_.OnSession(session_); }
  net::GameSession session_;
  MovementSync& moves_ = registry_.Movement;
};

TEST(DirectionsTest, AgreeOnTheFourWays) {
  struct Row {
    Vec3 Way;
    std::uint16_t Units;
    float Yaw;
  };
  // Heading units start in the east and run towards north, while yaw starts in the north and runs
  // towards east: 0x4000 is a quarter turn, so 90 - 90 gives yaw 0.
  for (const Row& row : {Row{{1, 0, 0}, 0, 90}, Row{{0, 0, 1}, 0x4000, 0},
                         Row{{-1, 0, 0}, 0x8000, 270}, Row{{0, 0, -1}, 0xC000, 180}}) {
    const Yaw yaw = Heading::FromUnits(row.Units).ToYaw();
    // The remainder compares angles on the circle, so -90 and 270 are the same.
    EXPECT_NEAR(std::remainder(yaw.Degrees - row.Yaw, 360), 0, 1e-3);
    EXPECT_NEAR(std::remainder(Yaw::Of(row.Way).Degrees - row.Yaw, 360), 0, 1e-3);
    // Models look along -z.
    EXPECT_LT(glm::distance(RootRotation(yaw) * Vec3(0, 0, -1), row.Way), 1e-3);
    EXPECT_LT(glm::distance(yaw.Direction(), row.Way), 1e-3);
  }
  // These units count from yaw 0, unlike Heading's. The results fit 65535 steps a turn, rounded:
  // 90 degrees is 16383.75, so 16384, and 270 is 49151.25, so 49151.
  EXPECT_EQ(HeadingUnits({90}), 16384);
  EXPECT_EQ(HeadingUnits({-90}), 49151);
  EXPECT_EQ(HeadingUnits({360}), 0);
}

TEST_F(MovementSyncTest, SomebodyWhoStandsSetsOutForFiveUnitsButNotForLess) {
  EntityRecord& one = Spawn(Somebody(1));
  moves_.ApplyMovement(MoveTo(1, At(4.9f, 0)));
  EXPECT_FALSE(one.Walking());
  moves_.ApplyMovement(MoveTo(1, At(5, 0)));
  EXPECT_TRUE(one.Walking());
  // On the way elsewhere, even a near point is the new end.
  moves_.ApplyMovement(MoveTo(1, At(2, 0)));
  Play(1);
  EXPECT_EQ(one.Position, Vec3(2, 0, 0));
  EXPECT_FALSE(one.Walking());
}

TEST_F(MovementSyncTest, AHorseGoesAtItsRidersPaceAndWhoIsCarriedGoesAlong) {
  EntityRecord& horse = Spawn(Somebody(2, net::EntityKind::Pet));
  SpawnRecord& rider = Spawn(Somebody(3, net::EntityKind::Character)).Spawn;
  rider.RideId = 2;
  // Gives the registry one frame to notice who rides the horse before its speed is chosen.
  Play(0.1);
  moves_.ApplyMovement(MoveTo(2, At(400, 0)));
  EXPECT_EQ(horse.Speed, horse.Spawn.WalkSpeed);
  rider.RideId = 0;
  Play(0.1);
  EXPECT_EQ(horse.Speed, horse.Spawn.RunSpeed) << "alone it hurries";
  EntityRecord& carried = Spawn(Somebody(4, net::EntityKind::Character));
  carried.Spawn.CarrierId = 2;
  Play(2);
  EXPECT_GT(horse.Position.x, 50);
  // The carried one may trail the horse a little, but has to have left the start.
  EXPECT_NEAR(carried.Position.x, horse.Position.x, 10);
}

TEST_F(MovementSyncTest, WhoeverIsLateWalksFaster) {
  const Vec3 there(100, 0, 0);
  // Both are distances still to go. Their ratio is the scale, kept between 1 and 3: 15 / 10 gives
  // 1.5, 50 / 10 is cut to 3 and 5 / 10 raised to 1. When the other has arrived, the scale is 3
  // instead of a division by zero.
  const auto scale = [&](float ours, float theirs) {
    return MovementSync::SpeedScaleFor({100 - ours, 0, 0}, Vec3(100 - theirs, 0, 0), there);
  };
  EXPECT_EQ(MovementSync::SpeedScaleFor({0, 0, 0}, std::nullopt, there), 1);
  EXPECT_FLOAT_EQ(scale(30, 10), 3);
  EXPECT_FLOAT_EQ(scale(50, 10), 3);
  EXPECT_FLOAT_EQ(scale(15, 10), 1.5);
  EXPECT_FLOAT_EQ(scale(5, 10), 1);
  EXPECT_FLOAT_EQ(scale(5, 0), 3);
}

TEST_F(MovementSyncTest, ItJumpsToAPlaceMoreThanFiftyUnitsAway) {
  EntityRecord& one = Spawn(Somebody(1));
  moves_.ApplyMovement(MoveTo(1, At(200, 0), At(50, 0)));
  EXPECT_EQ(one.Position, Vec3(0));
  // At exactly 50 it stays where it is and catches up: 200 to go against 150.
  EXPECT_FLOAT_EQ(one.SpeedScale, 200.0f / 150);
  moves_.ApplyMovement(MoveTo(1, At(200, 0), At(51, 0)));
  EXPECT_EQ(one.Position, Vec3(51, 0, 0));
  // After the jump both have the same way to go.
  EXPECT_EQ(one.SpeedScale, 1);
}

TEST_F(MovementSyncTest, WhoeverIsPushedBackGoesWhereItWasSentMeanwhile) {
  EntityRecord& one = Spawn(Somebody(1));
  one.SlideTo({10, 0, 0}, 0.3);
  Play(0.1);
  moves_.ApplyMovement(MoveTo(1, At(26, 0)));
  Play(0.2);
  // The slide ends at 10 after 0.3 s although the new order came in the middle of it. The order
  // isn't lost: the 16 units left take about a second.
  EXPECT_NEAR(one.Position.x, 10, 1);
  Play(2);
  EXPECT_EQ(one.Position, Vec3(26, 0, 0));
}

// The server's body had come there first, though both were heard in the same frame.
TEST_F(MovementSyncTest, WhoeverStrikesOrFallsOnItsWayStillGetsToItsEnd) {
  EntityRecord& one = Spawn(Somebody(1));
  moves_.ApplyMovement(MoveTo(1, At(10, 0)));
  one.Act({.Seconds = 1});
  Play(0.9);
  // Striking holds it in place for its full second, and the fall then delays it further, but the
  // end of the walk is kept.
  EXPECT_EQ(one.Position, Vec3(0));
  one.FallFor(1);
  Play(3);
  EXPECT_EQ(one.Position, Vec3(10, 0, 0));
  moves_.ApplyMovement(MoveTo(1, At(20, 0)));
  one.Act({.Seconds = 1});
  one.Placed({15, 0, 0}, one.Facing);
  Play(3);
  // Being placed drops the old end; otherwise it would have gone on to 20 after the stroke.
  EXPECT_EQ(one.Position, Vec3(15, 0, 0));
}

TEST_F(MovementSyncTest, WalksAtItsSpeedTurnsEvenlyAndStaysOnItsFloor) {
  // A bridge at height 20 over ground at 0: whoever fits to it stays up there.
  ground_.Height = [](Vec3 p) { return p.y > 10 ? 20.0f : 0.0f; };
  net::SpawnRecord spawn = Somebody(1);
  spawn.Position = At(0, 0, 19);
  spawn.Angle = 0x4000;  // north
  EntityRecord& one = Spawn(spawn);
  EXPECT_EQ(one.Position, Vec3(0, 20, 0));
  moves_.ApplyMovement(MoveTo(1, At(100, 0, 21)));
  Play(0.1);
  // The quarter turn takes 90 / 540 s, about 0.17, so one frame gets to 54 degrees and the second
  // finishes it.
  EXPECT_NEAR(one.Facing.Degrees, 54, 0.01);  // 540 a second
  Play(0.9);
  // The full 16 units: turning costs no way.
  EXPECT_NEAR(one.Position.x, 16, 0.01);
  EXPECT_EQ(one.Position.y, 20);
  EXPECT_NEAR(one.Facing.Degrees, 90, 0.01);  // east

  moves_.ApplySpeedChange(1, 20, 60);
  Play(1);
  // 20 more, so the first of the two speeds applies to somebody who walks; 60 is for running.
  EXPECT_NEAR(one.Position.x, 36, 0.01);
  moves_.SetSpeedFactor(1, 0.5f);
  Play(1);
  // The factor multiplies the speed: 20 * 0.5 gives 10 more.
  EXPECT_NEAR(one.Position.x, 46, 0.01);
}

TEST_F(MovementSyncTest, ABerserkIsFasterUntilItEnds) {
  net::SpawnRecord spawn = Somebody(1);
  spawn.ShowLevel = 1;
  // A percentage: 150 means a factor of 1.5. It counts from the spawn on, without any event, as
  // ShowLevel is already 1.
  spawn.BerserkSpeed = 150;
  Spawn(spawn);
  PlayAs(7).Spawn.BerserkSpeed = 120;
  const auto rage = [this](std::uint32_t id, bool on) {
    session_.Raise(net::EntityStateChanged{id, net::EntityStateChanged::Change::Visibility, on});
    return moves_.GetSpeedFactor(id);
  };
  EXPECT_FLOAT_EQ(moves_.GetSpeedFactor(1), 1.5f);
  EXPECT_EQ(rage(1, false), 1);
  EXPECT_FLOAT_EQ(rage(1, true), 1.5f);
  EXPECT_FLOAT_EQ(rage(7, true), 1.2f);
  EXPECT_EQ(rage(7, false), 1);
}

TEST_F(MovementSyncTest, WhoSatRunsOnAndNobodySitsInTheSaddle) {
  EntityRecord& one = Spawn(Somebody(1));
  Spawn(Somebody(2, net::EntityKind::Pet));
  one.ChangeMotion(Figure::RunMotion);
  one.ChangeMotion(Figure::SeatedMotion);
  EXPECT_TRUE(one.Posture.Sits());
  // Motion 0 ends the sitting, but the running chosen before it is remembered.
  one.ChangeMotion(0);
  EXPECT_TRUE(one.Spawn.Running);
  one.ChangeMotion(Figure::SeatedMotion);
  // Mounting ends the sitting by itself, without a change of motion.
  session_.Raise(net::RideChanged{1, true, 2});
  EXPECT_FALSE(one.Posture.Sits());
  one.ChangeMotion(Figure::WalkMotion);
  EXPECT_FALSE(one.Spawn.Running);
}

TEST_F(MovementSyncTest, WalksByAngleUntilItIsStopped) {
  EntityRecord& one = Spawn(Somebody(1));
  net::MovementRecord moved;
  moved.UniqueId = 1;
  moved.Angle = 0x4000;
  moves_.ApplyMovement(moved);  // only turns
  Play(1);
  EXPECT_EQ(one.Position, Vec3(0));
  EXPECT_NEAR(one.Facing.Degrees, 0, 0.01);
  // The same angle now means walking without a destination: north is +z.
  moved.KeepsMoving = true;
  moves_.ApplyMovement(moved);
  Play(1);
  EXPECT_NEAR(one.Position.z, 16, 0.01);

  net::EntityStopRecord stopped;
  stopped.UniqueId = 1;
  stopped.Position = At(3, 4);
  stopped.Angle = 0x8000;
  moves_.ApplyEntityStop(stopped);
  Play(1);
  EXPECT_EQ(one.Position, Vec3(3, 0, 4));
  // 0x8000 is west, yaw 270, which may also come out as -90.
  EXPECT_NEAR(std::remainder(one.Facing.Degrees - 270, 360), 0, 0.01);
}

TEST_F(MovementSyncTest, TheOwnCharacterMovesLikeEverybodyAndTakesItsMountAlong) {
  EntityRecord& own = PlayAs(7);
  EntityRecord& ride = Spawn(Somebody(8, net::EntityKind::Pet));
  // The source is about 100 units from the own character, so this is a jump as well.
  moves_.ApplyMovement(MoveTo(7, At(200, 100), At(1, 100)));
  EXPECT_EQ(own.Destination, Vec3(200, 0, 100));
  registry_.OwnMount = 8;
  // While riding, an order to the mount moves the own character, and the mount gets no walk of its
  // own.
  moves_.ApplyMovement(MoveTo(8, At(300, 100)));
  EXPECT_EQ(own.Destination, Vec3(300, 0, 100));
  EXPECT_FALSE(ride.Walking());
  net::EntityStopRecord stopped;
  stopped.UniqueId = 7;
  stopped.Position = At(30, 40);
  stopped.Angle = 0x4000;
  moves_.ApplyEntityStop(stopped);
  EXPECT_FALSE(own.Walking());
  EXPECT_NEAR(own.Facing.Degrees, 0, 0.01);
  Play(0.1);
  // The mount is brought along to its rider's place by the next frame.
  EXPECT_EQ(ride.Position, Vec3(30, 0, 40));
}

}  // namespace
}  // namespace world
