/*
 * Runs small effects made of sample pieces tick by tick and checks which particles live, where
 * they are and how they look. Run builds the simulation anew, Tick moves it on and Live lists the
 * particles of one element as pointers into it. A piece is already counted in the tick it comes
 * in, at age 0, so with a life of 4 it is listed for four ticks.
 */
#include "render/effects/effect_simulation.h"

#include <gtest/gtest.h>

#include "sample/files/effects/piece.h"

namespace render {
namespace {

using engine::Vec3;
using gamedata::EffectElement;
using gamedata::EffectFile;
using sample::Piece;

class EffectSimulationTest : public testing::Test {
 protected:
  EffectSimulation& Run(std::vector<EffectElement> elements, int life = 10) {
    file_ =
        std::make_shared<EffectFile>(EffectFile{.Elements = std::move(elements), .RootLife = life});
    simulation_ = std::make_unique<EffectSimulation>(file_, chance_);
    return *simulation_;
  }
  std::vector<const EffectParticle*> Live(int element = 0) const {
    std::vector<const EffectParticle*> list;
    simulation_->ListLive(element, list);
    return list;
  }
  void Tick(int times) {
    for (int i = 0; i < times; ++i) simulation_->Tick();
  }
  // Ticks until it is over.
  int Length() {
    // Gives up after 999 ticks, so an effect that never ends fails the test instead of hanging it.
    for (int tick = 1; tick < 1000; ++tick)
      if (!simulation_->Tick()) return tick;
    return -1;
  }

  EffectRandomTable chance_;
  std::shared_ptr<EffectFile> file_;
  std::unique_ptr<EffectSimulation> simulation_;
};

TEST_F(EffectSimulationTest, PiecesComeInTheirTicksAndDieInTime) {
  // Two at a time, three ticks apart, twice, after a wait of one: pairs come in ticks 2 and 5.
  // With four ticks each, both are there in tick 5 and none in tick 9.
  Run({Piece("glow").Comes(2, 3, 2, 1).Lives(4)});
  std::vector<std::size_t> counts;
  for (int tick = 1; tick <= 10; ++tick) {
    Tick(1);
    counts.push_back(Live().size());
  }
  EXPECT_EQ(counts, (std::vector<std::size_t>{0, 2, 2, 2, 4, 2, 2, 2, 0, 0}));
}

TEST_F(EffectSimulationTest, OnlyWhatFollowsGoesWithTheBody) {
  Run({Piece("glow").Lives(9).At({1, 0, 0}), Piece("glow").Lives(9).At({1, 0, 0}).Follows()});
  Tick(1);
  // The turn takes the X axis to -Z, so the offset 1, 0, 0 becomes 0, 0, -1, and with the move 5,
  // 0, -1.
  simulation_->SetEmitterPose({5, 0, 0}, Axes(0, 0, -1, 0, 1, 0, 1, 0, 0));
  simulation_->RefreshPose();
  EXPECT_EQ(Live(0)[0]->Position, Vec3(1, 0, 0));
  EXPECT_EQ(Live(1)[0]->Position, Vec3(5, 0, -1));
}

TEST_F(EffectSimulationTest, EndsWhenItsRunIsPastAndTheLastPieceIsGone) {
  Run({Piece("glow").Comes(1, 4, 0).Lives(6), Piece("glow").Endless(3),
       Piece("glow").From(0).Lives(5, 0).Comes(1, 1, 1, 2)});
  simulation_->Loop = false;
  EXPECT_EQ(Length(), file_->LengthTicks(file_->RootLife));

  Run({Piece("glow").Endless(3)});
  simulation_->Loop = false;
  EXPECT_EQ(Length(), 10);
}

TEST_F(EffectSimulationTest, EndlessPiecesAreNotDoubledByTheNextRun) {
  Run({Piece("glow").Endless(3)});
  Tick(35);
  EXPECT_EQ(Live().size(), 1u);
}

TEST_F(EffectSimulationTest, ReleasedItRunsDryAndResumedItBeginsAnew) {
  Run({Piece("glow").Endless(3), Piece("glow").Comes(1, 1, 0).Lives(4)});
  Tick(6);
  simulation_->Released = true;
  EXPECT_TRUE(simulation_->Tick());
  EXPECT_TRUE(Live(0).empty());
  // The pieces of ticks 4, 5 and 6 are left; that of tick 3 has had its four ticks, and no new one
  // comes.
  EXPECT_EQ(Live(1).size(), 3u);
  Tick(20);
  EXPECT_EQ(simulation_->LiveCount(), 0u);
  simulation_->Released = false;
  EXPECT_TRUE(simulation_->Tick());
  EXPECT_EQ(simulation_->LiveCount(), 2u);
}

TEST_F(EffectSimulationTest, ChildrenBeginWhereTheirParentIsAndOutliveIt) {
  Run({Piece::Unseen().Lives(4).Flies({0, 1, 0}),
       Piece("glow").From(0).Comes(1, 1, 1, 2).Lives(6).Follows().At({1, 0, 0})},
      100);
  // The parent rises by 1 a tick from 0, so it is at 2 in tick 3 and at 3 in tick 4, its last,
  // where the child then stays.
  Tick(3);
  EXPECT_EQ(Live(1)[0]->Position, Vec3(1, 2, 0));
  Tick(1);
  EXPECT_EQ(Live(1)[0]->Position, Vec3(1, 3, 0));
  Tick(3);  // the parent has ended
  EXPECT_EQ(Live(1)[0]->Position, Vec3(1, 3, 0));
}

TEST_F(EffectSimulationTest, PointsOfARibbonKnowTheirNeighboursUntilTheseEnd) {
  Run({Piece("ribbon").Strip().Comes(1, 1, 3).Lives(4)});
  Tick(3);
  const auto points = Live();
  EXPECT_EQ(points[1]->Previous, points[0]);
  EXPECT_EQ(points[1]->Next, points[2]);
  // The first point lived in ticks 1 to 4. Its neighbour must let go of it, or the pointer would
  // lead to a dead particle.
  Tick(2);
  EXPECT_EQ(Live()[0], points[1]);
  EXPECT_EQ(points[1]->Previous, nullptr);
}

TEST_F(EffectSimulationTest, ColoursAndSizesFollowTheirGraphs) {
  Run({Piece("glow")
           .Lives(10)
           .Colors({{0, 0xFF000000}, {0.5f, 0xFF6400C8}})
           .Sizes({{0, 0}, {1, 10}})});
  // In tick 4 the age is 3 of 10, or 0.3. That is 0.6 of the way to the colour at 0.5: 100 * 0.6 =
  // 60 = 0x3C and 200 * 0.6 = 120 = 0x78.
  Tick(4);
  EXPECT_EQ(Live()[0]->Color, 0xFF3C0078);
  EXPECT_NEAR(Live()[0]->Size.x, 3, 1e-4);
  simulation_->Alpha = 51;
  Tick(1);
  EXPECT_EQ(Live()[0]->Color >> 24, 51u);
}

TEST_F(EffectSimulationTest, TheSamePlaceInTheTableGivesTheSamePieces) {
  const Piece sparks = Piece("spark").Comes(3, 1, 0).InBall(1, 5).FliesUp(1, 0.5f, 40);
  std::vector<Vec3> places[2];
  for (auto& seen : places) {
    Run({sparks});
    chance_.Cursor = 4990;
    Tick(5);
    for (const auto* piece : Live()) seen.push_back(piece->Position);
  }
  EXPECT_EQ(places[0], places[1]);
  EXPECT_NE(places[0][0], places[0][1]);
}

TEST_F(EffectSimulationTest, MoreThanTheMostAreNotEmitted) {
  Run({Piece("glow").Comes(3000, 1, 0).Lives(50)});
  // Without the limit there would be 9000.
  Tick(3);
  EXPECT_EQ(simulation_->LiveCount(), EffectSimulation::MostLive);
}

}  // namespace
}  // namespace render
