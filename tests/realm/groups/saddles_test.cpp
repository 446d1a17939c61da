#include <gtest/gtest.h>

#include "realm/life/health.h"
#include "realm/pets/servants.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "table_for_two.h"

namespace realm {
namespace {

using namespace std::chrono_literals;

// A horse without a rider would stand there for ever, and one that has fallen would carry her on.
TEST(Saddles, NoHorseIsLeftBehindByWhomNobodyPlays) {
  TableForTwo game;
  net::SpawnRecord shown = MadeUpPlayer("Isolde");
  shown.Position = game.Aldis.One.State.Position;
  PracticeCharacter& rider = game.World.Use<StandIns>().Come(shown);
  const auto mount = [&] {
    EXPECT_TRUE(game.World.Obeys(*game.Aldis.One.Player, "!as Isolde saddle"));
    const std::uint32_t horse = rider.Body->Shown.RideId;
    EXPECT_TRUE(game.World.Entities.Find(horse));
    return horse;
  };
  const std::uint32_t fallen = mount();
  game.World.Use<Health>().Kill(*game.World.Entities.Find(fallen));
  EXPECT_EQ(rider.Body->Shown.RideId, 0u);
  game.Pass(5s);
  EXPECT_FALSE(game.World.Entities.Find(fallen));

  const std::uint32_t left = mount();
  game.World.Use<StandIns>().Go(rider);
  EXPECT_FALSE(game.World.Entities.Find(left));
}

// The client has whoever is dead on foot, and would never hear that he gets off.
TEST(Saddles, AHorseThatIsCalledByTheDeadStaysWithoutRider) {
  TableForTwo game;
  Client& aldis = *game.Aldis.One.Player;
  game.World.Use<Health>().Kill(*aldis.Body);
  EXPECT_TRUE(game.World.Obeys(aldis, "!ride"));
  EXPECT_FALSE(Servants::Of(aldis).empty());
  EXPECT_EQ(aldis.Body->Shown.RideId, 0u);
}

}  // namespace
}  // namespace realm
