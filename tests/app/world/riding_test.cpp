/*
 * Drives the whole client through mounting, death in the saddle, a blow that knocks the horse
 * back, and getting off. Orders go out as chat lines or as net::Ride and net::RideWalk messages,
 * and what they change arrives while the app runs on, so the tests wait for a state before they
 * compare positions. Own riding is read from the registry's OwnMount and the body's AttachedTo,
 * somebody else's from his entity record. For the latter a second session, ben_, has to be pumped
 * along with the app.
 */
#include "engine/core/object.h"
#include "net/records/entities.h"
#include "net/records/pet_orders.h"
#include "support/player.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

// Horses in the whole client over the practice server: the own one, and somebody else's.
class RidingTest : public WorldRoad {
 protected:
  void SetUp() override {
    Begin();
    Enter();
  }
  world::PlayerController& Player() { return *app_->Get<app::WorldEntry>().Player(); }
  // Both clients go on until it is so.
  bool Both(const std::function<bool()>& come) {
    // His session is pumped before the condition is asked, so a condition may look at his own
    // state as well as at what the app shows of him.
    return app_->Until([&] {
      ben_.Session.Pump();
      return come();
    });
  }
  world::EntityRecord& Ben() {
    // The result of Find is used unchecked, so wait until his record has come before calling this.
    return *Registry().Entities.Find(ben_.Session.OwnCharacter().UniqueId);
  }
  bool IsOnFoot() {
    const engine::Object& body = Ben().Body->Root();
    // An Up().y above 0.999 means less than about 2.6 degrees of tilt, and the root within 0.1 of
    // the record's position means that no saddle height is left.
    return !Ben().InSaddle && body.Up().y > 0.999f &&
           glm::distance(body.Position(), Ben().Position) < 0.1f;
  }

  sample::Player ben_;
};

TEST_F(RidingTest, WhoFallsInTheSaddleLiesBesideHisHorse) {
  Say("!ride");
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount != 0 && Player().Body->AttachedTo; }));
  const std::uint32_t ride = Registry().OwnMount;
  Player().Die(false, false);  // by a blow that he survives
  Frames(2);
  EXPECT_EQ(Registry().OwnMount, ride);
  Player().Revive();
  Say("!die");
  ASSERT_TRUE(app_->Until([&] {
    // The horse is looked up anew in each round. It has to outlive the fall and lie more than 5
    // away, so a horse that vanished would fail here too.
    const world::EntityRecord* horse = Registry().Entities.Find(ride);
    return Player().Dead && Registry().OwnMount == 0 && horse &&
           glm::distance(horse->Position, Player().Position) > 5;
  }));
  Frames(2);
  EXPECT_FALSE(Player().Body->AttachedTo);
  EXPECT_LT(glm::distance(Player().Body->Root().Position(), Player().Position), 0.1f);
}

TEST_F(RidingTest, AHorseThatIsKnockedBackTakesItsRiderAlong) {
  Say("!ride");
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount != 0 && Player().Body->AttachedTo; }));
  const std::uint32_t ride = Registry().OwnMount;
  const engine::Vec3 from = Player().Position;
  Say("!blow back");
  Say("!monster 1937 30 0");
  ASSERT_TRUE(app_->Until([&] { return glm::distance(Player().Position, from) > 30; }));
  // He may pass 30 while still sliding, so the end of the slide is a wait of its own; the resting
  // place is read after it.
  ASSERT_TRUE(app_->Until([&] { return !Player().Slides(); }));
  EXPECT_EQ(Registry().OwnMount, ride);

  // Elsewhere it stays where he has left it.
  const engine::Vec3 knocked = Player().Position;
  // The goal lies 200 away, but 150 is enough, and the order is given again whenever he stands
  // still.
  ASSERT_TRUE(app_->Until([&] {
    // Another blow may halt him.
    if (!Player().IsWalking()) Player().WalkToSpot(knocked + engine::Vec3(-200, 0, 0));
    return glm::distance(Player().Position, knocked) > 150;
  }));
  app_->Session().Send(net::Ride{false, ride});
  ASSERT_TRUE(app_->Until([&] { return Registry().OwnMount == 0; }));
  Frames(3);
  // He got off more than 150 from the spot, so a horse that was set back to where the blow had
  // left it would show a distance near 0.
  EXPECT_GT(glm::distance(Registry().Entities.Find(ride)->Position, knocked), 100);
}

TEST_F(RidingTest, SomebodyElseIsSeenToMountToRideAndToGetOff) {
  ASSERT_TRUE(ben_.Enter(*server_, "ben", "Corvin"));
  ben_.Say("!put 20 20");
  ben_.Say("!ride");
  ASSERT_TRUE(Both([&] {
    // Find stands first because Ben() may be used only once the record is there.
    return Registry().Entities.Find(ben_.Session.OwnCharacter().UniqueId) && Ben().InSaddle &&
           Ben().Body && Ben().Body->AttachedTo;
  }));
  const std::uint32_t ride = Ben().Spawn.RideId;
  const engine::Vec3 from = Ben().Position;
  net::Place goal = ben_.Session.OwnCharacter().Position;
  goal.X += 60;
  ben_.Session.Send(net::RideWalk{ride, {.Destination = goal}});
  // 20 of the 60 asked for are enough to show that he moves; the goal itself need not be reached.
  ASSERT_TRUE(Both([&] { return glm::distance(Ben().Position, from) > 20; }));
  const world::EntityRecord& horse = *Registry().Entities.Find(ride);
  // The rider's record has exactly the position of the horse; what lifts him is the body, checked
  // next.
  EXPECT_EQ(Ben().Position, horse.Position);
  EXPECT_GT(Ben().Body->Root().Position().y, horse.Position.y + 3) << "in the saddle";

  ben_.Session.Send(net::Ride{false, ride});
  EXPECT_TRUE(
      Both([&] { return IsOnFoot() && glm::distance(Ben().Position, horse.Position) > 5; }));
  // He mounts again so that death meets him in the saddle; otherwise IsOnFoot would hold before
  // it.
  ben_.Session.Send(net::Ride{true, ride});
  ASSERT_TRUE(Both([&] { return Ben().InSaddle; }));
  ben_.Say("!die");
  EXPECT_TRUE(Both([&] { return Ben().Dead && IsOnFoot(); }));
}

}  // namespace
}  // namespace tests
