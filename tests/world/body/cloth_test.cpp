/*
 * Checks moving cloth on two levels. The first tests drive ClothMeshState alone, on a hand-made
 * strip of five corners, by giving it a body position and milliseconds. The later fixture has a
 * loaded man wear a cloak, steps frames in front of a camera and measures how far the cloak's Ways
 * carry its corners from the stiff mesh.
 */
#include "engine/core/clock.h"
#include "engine/graphics/camera.h"
#include "gamedata/tables/object_row.h"
#include "model_tester.h"
#include "world/body/cloth/cloth_mesh_state.h"
#include "world/body/cloth/tornvale_cloth.h"

namespace world {
namespace {

using engine::Vec3;
using engine::Vec4;

// A strip of five corners that hangs from its first one, a unit apart.
gamedata::MeshFile Strip(int gusts = 0) {
  gamedata::MeshFile mesh;
  gamedata::MeshFile::Cloth& cloth = mesh.ClothPart;
  for (std::uint32_t i = 0; i < 5; ++i) {
    mesh.Positions.emplace_back(0, -static_cast<float>(i), 0);
    mesh.Normals.emplace_back(0, 0, 1);
    // Every corner follows bone 0 with full weight, so moving that one bone moves the whole body.
    mesh.Skins.push_back({{{0, 255}}});
    // Only the first corner is held fast; the others are free to move.
    cloth.Corners.push_back({i == 0 ? 0.0f : 1.0f, i == 0});
    // Each edge is as long as the distance between its corners, so the strip starts without
    // tension. The edges are worked through from the fixed corner downwards.
    if (i > 0) cloth.Edges.push_back({i - 1, i, 1}), cloth.EdgeOrder.push_back(i - 1);
  }
  cloth.C = 0.9f;
  cloth.G = 60;
  cloth.N = gusts;
  return mesh;
}

// Holds a ClothMeshState together with the body it hangs on, so a test only has to pass time, move
// the body and read the corners.
class Hanging {
 public:
  explicit Hanging(const gamedata::MeshFile& mesh, std::uint32_t seed = 1)
      : rest_(mesh.Positions), state_(std::make_shared<ClothPattern>(mesh), seed) {
    state_.Begin({bones_});
  }
  int Pass(float ms, float speed = 0) { return state_.UpdateCloth({bones_}, ms, speed); }
  // 50 milliseconds are exactly one step of the cloth, so `steps` passes take that many steps.
  void Play(int steps, float speed = 0) {
    for (int i = 0; i < steps; ++i) Pass(50, speed);
  }
  std::vector<Vec3> Corners() const {
    std::vector<Vec4> ways(rest_.size());
    // The state writes offsets from the rest position, not positions.
    state_.WriteWays(ways);
    std::vector<Vec3> corners = rest_;
    for (std::size_t i = 0; i < ways.size(); ++i) corners[i] += Vec3(ways[i]);
    return corners;
  }
  void MoveBody(Vec3 to) {
    // The bones are the three rows of a matrix, and the last number of each row is the shift.
    for (int i = 0; i < 3; ++i) bones_[static_cast<std::size_t>(i)].w = to[i];
  }

 private:
  std::vector<Vec4> bones_{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
  const std::vector<Vec3> rest_;
  ClothMeshState state_;
};

TEST(ClothMeshStateTest, TakesStepsOfEqualLengthAtAnyFrameRate) {
  Hanging strip(Strip());
  EXPECT_EQ(strip.Pass(49), 0);
  EXPECT_EQ(strip.Pass(1), 1);
  // A second would be twenty steps; no more than four are taken, so a long frame can't cause still
  // longer ones.
  EXPECT_EQ(strip.Pass(1000), 4) << "of a long frame the rest is dropped";

  Hanging quick(Strip(2)), slow(Strip(2));
  // 300 * 10 and 60 * 50 are both 3000 milliseconds, hence 60 steps. With the same seed the
  // corners have to be equal to the last bit.
  for (int i = 0; i < 300; ++i) quick.Pass(10, 0.5f);
  for (int i = 0; i < 60; ++i) slow.Pass(50, 0.5f);
  EXPECT_EQ(quick.Corners(), slow.Corners());

  // Speeds outside 0 to 1 count as the nearer end. 0.5 gives half of 900, but 0.1 gives 180 where
  // an even rise would give 90.
  const std::pair<float, float> winds[] = {{-1, 0},     {0, 0},   {0.1f, 180},
                                           {0.5f, 450}, {1, 900}, {7, 900}};
  for (const auto& [speed, strength] : winds)
    EXPECT_FLOAT_EQ(ClothMeshState::ClothWindStrength(speed), strength) << speed;
}

TEST(ClothMeshStateTest, HangsSwingsAndStaysOutsideTheBody) {
  Hanging still(Strip());
  still.Play(100);
  EXPECT_EQ(still.Corners()[0], Vec3(0));
  EXPECT_NEAR(still.Corners()[4].y, -4, 0.8f) << "its edges hold it";

  Hanging running(Strip(1));
  running.Play(100, 1);
  EXPECT_GT(running.Corners()[4].z, 2) << "it flies behind";
  running.Play(200);
  EXPECT_LT(running.Corners()[4].z, 1.5f) << "and comes to rest";

  // The body goes back through where the cloth hangs, and takes it along.
  still.MoveBody({0, 0, 3});
  // A step falls due only at about every third pass of 17 milliseconds. The corners are checked
  // after each pass, so they have to stay outside the body between the steps too.
  for (int i = 0; i < 100; ++i) {
    still.Pass(17);
    for (const Vec3& corner : still.Corners()) EXPECT_GE(corner.z, -0.01f);
  }

  // The gusts depend on the seed alone: 5 and 5 agree, 6 differs.
  Hanging one(Strip(3), 5), same(Strip(3), 5), other(Strip(3), 6);
  for (Hanging* each : {&one, &same, &other}) each->Play(30, 1);
  EXPECT_EQ(one.Corners(), same.Corners());
  EXPECT_NE(one.Corners(), other.Corners());
}

class TornvaleClothTest : public tests::ModelTester {
 protected:
  TornvaleClothTest() {
    constexpr std::string_view Models[] = {"people", "clothes"};
    const auto game = Written(sample::MakeGameFiles(Models), folder_);
    Use(game);
    // Use only supplies the base class's store. This one is separate, as it has to be made with
    // bodies_.
    store_.Use(game);
    engine_.Time().SetCaptureRate(20);
    camera_.Owner().SetPosition({0, 9, -60});
    body_ = BodyModel::LoadBody(store_, "res/char/man_01.bsr", error_);
    const gamedata::ObjectRow cloak{.CodeName = "cloak", .Model = "item/suit_thief.bsr"};
    EXPECT_TRUE(body_->WearItem(cloak, 8));
    for (engine::Renderer* part : engine_.Objects().FindAll<engine::Renderer>())
      if (part->Owner().Find<TornvaleCloth>() && part->Materials()[0]->Name() == "people_sheet")
        cloak_ = part;
  }
  void Play(int frames) {
    for (int i = 0; i < frames; ++i) {
      engine_.StepFrame();
      // Cloth moves only while a camera shows it, so every frame has to be drawn as well as
      // stepped.
      camera_.Render();
    }
  }
  // How far any corner has gone from where the stiff one lies.
  float Swings() const {
    // Also 0 when there are no Ways at all, which is why that case is tested by itself.
    float farthest = 0;
    for (const Vec4& way : cloak_->Ways) farthest = std::max(farthest, glm::length(Vec3(way)));
    return farthest;
  }

  // The tests change these settings while the cloak is worn, and the store was made with them, so
  // they are declared before it and outlive it.
  BodySettings bodies_;
  ModelStore store_{engine_.Objects(), textures_, bodies_};
  engine::Camera& camera_ = engine_.Objects().Create("Camera").Add<engine::Camera>();
  std::unique_ptr<BodyModel> body_;
  engine::Renderer* cloak_ = nullptr;
};

TEST_F(TornvaleClothTest, ShowsInPlaceOfTheStiffGarmentWhileSomebodyLooks) {
  ASSERT_NE(cloak_, nullptr);
  Play(1);
  EXPECT_EQ(Swings(), 0) << "it begins at its pose";
  Play(40);
  EXPECT_EQ(cloak_->Ways.size(), cloak_->ShownMesh()->Positions().size());
  const float swings = Swings();
  EXPECT_GT(swings, 0.2f);

  camera_.Owner().SetPosition({0, 9, -2000});  // rests as it is
  // Ten frames are half a second, too short for the cloth to start again; the twenty that follow
  // take it past the second.
  Play(10);
  EXPECT_EQ(Swings(), swings);
  Play(20);
  camera_.Owner().SetPosition({0, 9, -60});
  Play(1);
  EXPECT_EQ(Swings(), 0) << "after a second it begins anew";

  Play(40);
  body_->SetSpeed(0);  // he is frozen
  Play(1);
  const float frozen = Swings();
  Play(10);
  EXPECT_EQ(Swings(), frozen);
  body_->SetSpeed(1);
  Play(10);
  EXPECT_NE(Swings(), frozen);

  bodies_.Cloth.Moves = false;
  Play(1);
  // Without offsets the stiff garment is drawn.
  EXPECT_TRUE(cloak_->Ways.empty());
  bodies_.Cloth.Moves = true;
  Play(1);
  EXPECT_EQ(Swings(), 0);

  bodies_.Cloth.Frozen = true;
  // Warming up moves the cloth even though it is frozen, and the frames after that leave it as it
  // is.
  cloak_->Owner().Find<TornvaleCloth>()->WarmUpCloth(20);
  const float warm = Swings();
  EXPECT_GT(warm, 0.2f);
  Play(10);
  EXPECT_EQ(Swings(), warm);
}

}  // namespace
}  // namespace world
