/*
 * Lets one character walk over made-up ground and counts the prints that his steps leave. The
 * fixture hands its Shore to the registry as the world, spawns the walker as entity 7 and adds the
 * print service; each test then changes the shore or the walker between runs. A run yields only
 * the growth of the count, so earlier prints do not disturb it. The last test needs no world and
 * checks the direction and fading of a print by numbers.
 */
#include "render/scene/footprints.h"

#include "../../world/entities/game_tester.h"

namespace render {
namespace {

using engine::Vec3;

// Sand around the origin, grass from x = 100 on.
struct Shore : tests::MadeGround {
  // Boards outranks both Kind and the border at x = 100, so while it is set the whole shore
  // answers WOOD. Water leaves the ground kind as it is.
  bool Water = false, Boards = false;
  std::string_view Kind = "SAND";
  std::string_view GroundKindAt(Vec3 point) const override {
    return Boards ? "WOOD" : point.x < 100 ? Kind : "FIELD";
  }
  float TerrainHeightAt(float x, float z) const override { return Height({x, 0, z}); }
  bool HasWaterAt(Vec3) const override { return Water; }
};

class FootprintsTest : public tests::GameTester {
 protected:
  FootprintsTest() {
    registry_.World = &shore_;
    ReadGame({"people", "clothes", "weapons", "beasts", "things", "shine"});
    net::SpawnRecord somebody = tests::Somebody(7, net::EntityKind::Character);
    somebody.RefId = 1907;
    registry_.SpawnOrQueue(somebody);
    EXPECT_TRUE(AllHaveBodies());
  }
  // Find(7) is dereferenced unchecked, so the constructor must have spawned entity 7 before this
  // is called.
  world::EntityRecord& Walker() { return *registry_.Entities.Find(7); }
  // He runs to the north for two seconds; how many prints that makes.
  std::size_t Run(float x) {
    // Once the store holds Footprints::Most prints the count can grow no further, so a run tells
    // something only while there is room left.
    const std::size_t before = prints_.Count();
    Walker().TeleportTo({x, 0, 0});
    Walker().Ordered({.Source = Vec3(x, 0, 0), .Destination = Vec3(x, 0, 500)});
    for (int i = 0; i < 40; ++i) engine_.StepFrame();
    return prints_.Count() - before;
  }

  // Needs at least one print: with none, Count() - 1 wraps round to a huge index. The record comes
  // back by value, so it outlives later changes to the store.
  Footprints::FootprintRecord Newest() const { return prints_.At(prints_.Count() - 1); }

  Shore shore_;
  Footprints& prints_ = registry_.AddService<Footprints>(registry_, models_, engine_.Time());
};

TEST_F(FootprintsTest, StayWhereSomebodyHasStepped) {
  EXPECT_GT(Run(0), 3u);
  const auto& print = Newest();
  EXPECT_FALSE(print.Snow);
  // He walks along x = 0, so x is the print's distance to the side: between 0.6 and 1.8, to the
  // right when positive.
  EXPECT_NEAR(std::abs(print.Position.x), 1.2f, 0.6f) << "beside the middle of his way";
  EXPECT_EQ(print.Position.x > 0, print.Right) << "he looks to the north";

  EXPECT_EQ(Run(200), 0u) << "on grass";
  shore_.Boards = true;
  EXPECT_EQ(Run(0), 0u) << "on a bridge";
  shore_.Boards = false;
  // The boards are gone and x = 0 is sand again, so only the water can keep prints away in this
  // run.
  shore_.Water = true;
  EXPECT_EQ(Run(0), 0u) << "under water";
  shore_.Water = false;
  Walker().Body->SetSight(world::BodyModel::Sight::State, 0);
  EXPECT_EQ(Run(0), 0u) << "nobody sees him";
  // Half visible is enough to leave prints again; only the 0 above stopped them.
  Walker().Body->SetSight(world::BodyModel::Sight::State, 0.5f);
  shore_.Kind = "SNOW";
  EXPECT_GT(Run(0), 3u);
  EXPECT_TRUE(Newest().Snow);

  // Adds ten more than the store may hold, whatever was in it before, so the count must end at
  // exactly Most.
  for (std::size_t i = 0; i < Footprints::Most + 10; ++i) prints_.AddFootprint(Newest());
  EXPECT_EQ(prints_.Count(), Footprints::Most);
  registry_.OwnUniqueId = 9;
  registry_.Clear();
  EXPECT_EQ(prints_.Count(), 0u) << "they go with their world";
}

TEST_F(FootprintsTest, LieAsFarApartAsHeStepsHoweverSeldomHeIsPosed) {
  // A wait of 0 goes with patience 0, and 0.19 with patience 100. Forty frames make two seconds,
  // so 0.19 s spans nearly four frames of 0.05 s.
  for (const float wait : {0.0f, 0.19f}) {
    prints_.Clear();
    Walker().Body->SetPatience(wait > 0 ? 100 : 0, wait);
    ASSERT_GT(Run(0), 3u);
    // The first one may still be where he set out.
    const float apart = prints_.At(2).Position.z - prints_.At(1).Position.z;
    // The gap between prints 1 and 2 is the measure for the later ones, and left and right must
    // take turns.
    for (std::size_t i = 2; i < prints_.Count(); ++i) {
      EXPECT_NEAR(prints_.At(i).Position.z - prints_.At(i - 1).Position.z, apart, 2.5f) << wait;
      EXPECT_NE(prints_.At(i).Right, prints_.At(i - 1).Right);
    }
    EXPECT_GT(apart, 6);
  }
}

TEST(FootprintTest, PointsWhereSomebodyWalksAndFades) {
  const auto north = Footprints::FootprintAxes(0), east = Footprints::FootprintAxes(1.5707963f);
  // Heading 0 gives the unit matrix, a quarter turn {0, -1, 1, 0}: cosine, minus sine, sine,
  // cosine.
  const std::array<float, 4> toNorth{1, 0, 0, 1}, toEast{0, -1, 1, 0};
  for (std::size_t i = 0; i < 4; ++i) {
    EXPECT_NEAR(north[i], toNorth[i], 1e-6f);
    EXPECT_NEAR(east[i], toEast[i], 1e-6f);
  }
  EXPECT_GT(Footprints::FootprintTurnOut(0, true), 0);
  EXPECT_LT(Footprints::FootprintTurnOut(0, false), 0);
  // Fading covers the last 1020: 510 is half of it, and 510 * 255 / 1020 = 127.5 is cut to 127.
  // Anything longer stays at 255.
  const std::pair<int, int> fades[] = {{0, 0}, {510, 127}, {1020, 255}, {19'000, 255}};
  for (const auto& [left, alpha] : fades) EXPECT_EQ(Footprints::FootprintFade(left), alpha);
}

}  // namespace
}  // namespace render
