#include "world/body/body_model.h"

#include "model_tester.h"
#include "sample/files/models/model_files.h"

namespace world {
namespace {

using sample::GameFiles;
using sample::Shape;

GameFiles Crate() {
  Shape crate("crate");
  crate.Box({"wood"}, {-1, 0, -1}, {1, 2, 1});
  return sample::ModelFiles("scenery/crate", {}, {crate});
}

class BodyModelTest : public tests::ModelTester {
 protected:
  std::string FaultOf(std::string_view path) {
    error_.clear();
    EXPECT_EQ(BodyModel::LoadBody(models_, path, error_), nullptr);
    return error_;
  }
};

TEST_F(BodyModelTest, AStillModelStandsInTheSceneUntilItsOwnerLetsGo) {
  UseFiles(Crate());
  const std::size_t before = engine_.Objects().LiveObjects();
  auto crate = BodyModel::LoadBody(models_, "res/Scenery\\crate.bsr", error_);
  ASSERT_NE(crate, nullptr) << error_;
  EXPECT_EQ(crate->Poser(), nullptr);
  EXPECT_FALSE(crate->PlayClip(ClipId::Walk));
  crate->Root().SetPosition({10, 0, 0});
  const auto* renderer = crate->Root().FindInChildren<engine::Renderer>();
  EXPECT_EQ(renderer->WorldBounds().least, engine::Vec3(9, 0, -1));
  EXPECT_EQ(renderer->WorldBounds().greatest, engine::Vec3(11, 2, 1));
  crate.reset();
  engine_.StepFrame();
  EXPECT_EQ(engine_.Objects().LiveObjects(), before);
}

TEST_F(BodyModelTest, SaysWhatIsWrongWithAModel) {
  EXPECT_EQ(FaultOf("res/scenery/crate.bsr"), "Data.pk2 not loaded");
  GameFiles files = Crate();
  files.front().Bytes.resize(60);  // the mesh
  files.push_back(sample::DataFile("res/empty.cpd", gamedata::CompoundFile()));
  files.push_back({"res/broken.bsr", {}, sample::Place::Data});
  UseFiles(files);
  EXPECT_EQ(FaultOf("res/scenery/crate.bsr"), "No mesh parts");
  EXPECT_EQ(FaultOf("res/nothing.bsr"), "Missing res/nothing.bsr");
  EXPECT_EQ(FaultOf("res/broken.bsr"), "Not a BSR: it ends too early");
  EXPECT_EQ(FaultOf("res/empty.cpd"), "CPD without resources");
}

TEST_F(BodyModelTest, TheOutermostBodyIsFoundThroughSixtyFourLinks) {
  std::vector<std::unique_ptr<BodyModel>> chain;
  for (int i = 0; i < 70; ++i) chain.push_back(BodyModel::NewEmptyBody(models_, "link"));
  EXPECT_EQ(BodyModel::OutermostBody(chain[0].get()), chain[0].get());
  for (std::size_t i = 0; i + 1 < chain.size(); ++i) chain[i]->AttachedTo = *chain[i + 1];
  EXPECT_EQ(BodyModel::OutermostBody(chain[0].get()), chain[64].get());
  EXPECT_EQ(BodyModel::OutermostBody(chain[60].get()), chain[69].get());
}

}  // namespace
}  // namespace world
