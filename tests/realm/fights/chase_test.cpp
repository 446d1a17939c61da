/*
 * Lets a character and a ram run at each other and measures how near they come. The constructor
 * summons the ram, learns its id and attacks; Closest then moves time on in small steps and
 * compares both places in the realm.
 */
#include <gtest/gtest.h>

#include "adventurer.h"
#include "net/records/actions.h"
#include "net/records/entities.h"
#include "realm/world/movement.h"

namespace realm {
namespace {

using namespace std::chrono_literals;

class Chased : public Adventurer {
 public:
  Chased() : Adventurer({{3632, 0}}) {
    // Subscribed before the attack goes out, so that the motion it causes is heard.
    heard_ = session_.On<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
      if (change.UniqueId == Ram && change.Kind == net::EntityStateChanged::Change::Motion)
        Motion = change.Value;
    });
    Say("!monster 1933 110 0");
    World().Entities.Each([this](Entity& one) {
      if (one.Kind() == net::EntityKind::Monster) Ram = one.Id();
    });
    session_.Send(net::Attack{Ram});
  }
  // Also while both run.
  float Closest(std::chrono::milliseconds time) {
    float least = 1'000;
    // Both move, so the shortest distance may last a moment only; steps of 10 ms keep it from
    // being skipped.
    for (auto passed = 0ms; passed < time; passed += 10ms) {
      lone_.Pass(10ms);
      const Time now = World().Now();
      least = std::min(least, Distance(Player().Body->Walk.PointAt(now),
                                       World().Entities.Find(Ram)->Walk.PointAt(now)));
    }
    return least;
  }

  std::uint32_t Ram = 0;
  int Motion = 0;

 private:
  engine::Subscription heard_;
};

TEST(ChaseTest, TwoWhoRunAtEachOtherStopFaceToFace) {
  Chased one;
  constexpr float Muzzle = 14;  // from the middle of a ram
  // Over 400 steps the two middles must stay more than 14 + 4 = 18 apart.
  EXPECT_GT(one.Closest(4s), Muzzle + 4) << "none stands in the other one";
  EXPECT_EQ(one.Motion, Movement::Runs) << "else clients would show it walking";
}

}  // namespace
}  // namespace realm
