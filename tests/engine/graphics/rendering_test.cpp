/*
 * Puts simple shapes in front of a camera, renders them to a screen of 64 by 64 pixels and
 * compares single pixels, or the number of draw calls, with values worked out beforehand. Frames
 * of the engine aren't stepped: Rendered calls the camera directly and reads the middle pixel.
 * renderWorld and globals are shared between tests, so values left there last until they are set
 * back or reset. Picture rows count from the top and WorldToScreen from the bottom, hence the 64 -
 * y in some tests.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <glm/ext/matrix_transform.hpp>
#include <utility>

#include "engine/core/allocations.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/image_effect.h"
#include "engine/graphics/point_light.h"
#include "engine/graphics/render_world.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/target_painter.h"
#include "solids.h"
#include "support/screen_test.h"

namespace engine {
namespace {

using tests::Pixel;
using tests::PixelAt;

constexpr Pixel Black{0, 0, 0, 255}, Red{255, 0, 0, 255}, Green{0, 255, 0, 255},
    Blue{0, 0, 255, 255};

// A camera at the origin that looks along +z, and squares in front of it.
class RenderingTest : public tests::ScreenTest {
 protected:
  // At 90 degrees the view reaches as far to each side as it is deep, so a unit at distance d
  // takes 32 / d pixels: 8 at distance 4. Many numbers in the tests follow from that.
  RenderingTest() : ScreenTest(64, 64) {
    camera_ = &scene_.Create("Camera").Add<Camera>();
    camera_->FieldOfView = 90;
  }
  // Drops the fog and what Draw has queued, as renderWorld outlives the fixture.
  ~RenderingTest() override {
    renderWorld.Fog = {};
    renderWorld.EndFrame();
  }

  // The reference stays good while materials_ grows, as the vector moves pointers, not materials.
  Material& Paint(Color color, std::string_view shader = "Unlit/Texture") {
    materials_.push_back(Material::Make(shader));
    materials_.back()->Set("_Color", color);
    return *materials_.back();
  }
  Renderer& Show(Mesh& mesh, Material& material, Vec3 place, float scale = 1) {
    Object& object = scene_.Create("Shown");
    object.SetPosition(place);
    object.SetLocalScale(Vec3(scale));
    return object.Add<Renderer>(mesh, material);
  }
  Renderer& ShowSquare(Color color, Vec3 place, float scale = 1) {
    return Show(Mesh::Square(), Paint(color), place, scale);
  }
  Pixel Center() { return PixelAt(screen_.Read(), 32, 32); }
  Pixel Rendered() {
    camera_->Render();
    return Center();
  }

  Engine engine_{{.Screen = ScreenKind::None}};
  Scene& scene_ = engine_.Objects();
  std::vector<std::unique_ptr<Material>> materials_;
  Camera* camera_;
};

TEST_F(RenderingTest, ShowsTheWorldAsItIsAtTheCall) {
  Renderer& square = ShowSquare({1, 0, 0, 1}, {0, 0, 5}, 4);
  EXPECT_EQ(Rendered(), Red);
  square.Owner().SetPosition({20, 0, 5});
  EXPECT_EQ(Rendered(), Black);
  square.Owner().SetPosition({0, 0, 5});
  square.Owner().SetLayer(7);
  camera_->Layers = ~(1u << 7);
  EXPECT_EQ(Rendered(), Black);
  camera_->Layers = ~0u;
  square.Hidden = true;
  EXPECT_EQ(Rendered(), Black);
  square.Hidden = false;
  EXPECT_EQ(Rendered(), Red);
  EXPECT_TRUE(square.SeenLastFrame());
  square.Owner().Destroy();
  EXPECT_EQ(Rendered(), Black);
}

TEST_F(RenderingTest, ACameraThatClearsNothingDrawsOverWhatIsThere) {
  ShowSquare({1, 0, 0, 1}, {0, 0, 5}, 2);
  struct Plain : ImageEffect {
    void OnImage(Camera&, const Handle<Texture>& source, RenderTarget* to) override {
      CopyPicture(source, to);
    }
  };
  camera_->Clearing = Camera::ClearMode::Nothing;
  // The settings add up from call to call. However the picture is put together, the blue that was
  // on the screen must come through at the corner, which the square doesn't reach.
  const auto expectBoth = [&](const char* how) {
    screen_.Clear({0, 0, 1, 1});
    EXPECT_EQ(Rendered(), Red) << how;
    EXPECT_EQ(PixelAt(screen_.Read(), 2, 2), Blue) << how;
  };
  expectBoth("plain");
  camera_->Samples = 4;
  expectBoth("samples");
  camera_->Hdr = true;
  expectBoth("HDR");
  camera_->Owner().Add<Plain>();
  expectBoth("an effect");
}

TEST_F(RenderingTest, APictureLeavesOutWhatThereIsNoTimeToCompile) {
  ShowSquare({1, 0, 0, 1}, {0, 0, 5}, 4);
  globals.Set("_ExEnvProbe", 1.0f);  // no other test needs the programs for it
  camera_->CompilingTime = 0;
  EXPECT_EQ(Rendered(), Black);
  EXPECT_TRUE(camera_->Incomplete);
  // The square needs one program, so the picture is complete even with next to no time.
  camera_->CompilingTime = 1e-9;
  EXPECT_NE(Rendered(), Black) << "one is compiled in any case";
  EXPECT_FALSE(camera_->Incomplete);
  // Set back for the tests that follow; EXPECT goes on after a failure, so this line is still
  // reached.
  globals.Set("_ExEnvProbe", 0.0f);
}

TEST_F(RenderingTest, FacesShowTheirFront) {
  const auto box = tests::Box(Vec3(2));
  const auto ball = tests::Ball(1);
  const auto ground = tests::Ground(4, 1);
  Object& at = scene_.Create("Turned");
  at.SetPosition({0, 0, 5});
  Renderer& shown = at.Add<Renderer>(*box, Paint({1, 0, 0, 1}));
  for (const Mesh* mesh : {box.get(), ball.get()}) {
    shown.SetMesh(*const_cast<Mesh*>(mesh));
    for (const Vec3 turn : {Vec3(0), Vec3(0, 1.57f, 0), Vec3(1.57f, 0, 0), Vec3(0, 3.14f, 0)}) {
      at.SetRotation(Quat(turn));
      EXPECT_EQ(Rendered(), Red);
    }
  }
  // The ground is seen from above only.
  shown.SetMesh(*ground);
  at.SetRotation({1, 0, 0, 0});
  for (float height : {3.0f, -3.0f}) {
    camera_->Owner().SetPosition({0, height, 5});
    // Looking straight up or down, y can't serve as the up direction, so z does.
    camera_->Owner().LookAt({0, 0, 5}, {0, 0, 1});
    EXPECT_EQ(Rendered(), height > 0 ? Red : Black);
  }
}

TEST_F(RenderingTest, AMirroredCameraSeesTheSameFaces) {
  const auto box = tests::Box(Vec3(2));
  Show(*box, Paint({1, 0, 0, 1}), {0, 2, 6});
  ShowSquare({0, 1, 0, 1}, {0, 2, 7.5f}, 9);  // behind the box, shown if it were inside out
  ShowSquare({0, 0, 1, 1}, {0, -2, 4}, 3);    // below the mirror: cut off
  const Mat4 plain = camera_->WorldToCamera();
  const Mat4 mirror = glm::scale(Mat4(1), Vec3(1, -1, 1));
  // Mirroring turns the order of a triangle's corners round, so without InvertCulling the front
  // faces would be the ones left out.
  camera_->SetWorldToCamera(plain * mirror);
  // The plane y = 0, in the space of the mirrored camera; what is kept lies above it.
  const Vec4 plane = Vec4(0, 1, 0, -0.01f) * glm::inverse(camera_->WorldToCamera());
  // Moves the near plane onto the mirror. The plane was multiplied from the left by the inverse,
  // as planes transform the other way from points.
  camera_->SetProjection(camera_->ObliqueProjection({Vec3(plane), plane.w}));
  renderWorld.InvertCulling = true;
  camera_->Render();
  renderWorld.InvertCulling = false;
  const Picture picture = screen_.Read();
  // The front of the box spans y 1 to 3 at distance 5, so 6.4 to 19.2 pixels from the middle; 12
  // is inside.
  EXPECT_EQ(PixelAt(picture, 32, 32 + 12), Red);  // the box stands on its head, below the middle
  // Here the blue square would show, mirrored to the top, were it not cut off.
  EXPECT_EQ(PixelAt(picture, 32, 8), Black);
  camera_->ResetProjection();
  camera_->ResetWorldToCamera();
  camera_->Render();
  EXPECT_EQ(PixelAt(screen_.Read(), 32, 32 - 12), Red);
  EXPECT_EQ(PixelAt(screen_.Read(), 32, 32 + 16), Blue);
}

TEST_F(RenderingTest, TransparentThingsAreDrawnFromTheBack) {
  Material& red = Paint({1, 0, 0, 0.5f}, "Tornvale/Sprite");
  Material& green = Paint({0, 1, 0, 0.5f}, "Tornvale/Sprite");
  Renderer& near = Show(Mesh::Square(), red, {0, 0, 3}, 4);
  Show(Mesh::Square(), green, {0, 0, 5}, 9);
  // Half green on black is 128; half red over it gives 128 and leaves 128 / 2 = 64 of the green.
  // In the other order the numbers change places.
  EXPECT_EQ(Rendered(), (Pixel{128, 64, 0, 255}));
  near.Owner().SetPosition({0, 0, 8});
  near.Owner().SetLocalScale(Vec3(9));
  EXPECT_EQ(Rendered(), (Pixel{64, 128, 0, 255}));
  // Further materials draw the mesh again, in their order.
  near.SetMaterials({red, green});
  near.Owner().SetPosition({0, 0, 3});
  // The near square now draws green once more over its red: 64 / 2 = 32, and 128 on top makes 160.
  EXPECT_EQ(Rendered(), (Pixel{64, 160, 0, 255}));
}

TEST_F(RenderingTest, ValuesOfOneRendererReachNoOther) {
  Material& shared = Paint({1, 1, 1, 1});
  Renderer& left = Show(Mesh::Square(), shared, {-1, 0, 4}, 1.9f);
  Renderer& right = Show(Mesh::Square(), shared, {1, 0, 4}, 1.9f);
  const auto sides = [&] {
    camera_->Render();
    const Picture picture = screen_.Read();
    return std::array{PixelAt(picture, 24, 32), PixelAt(picture, 40, 32)};
  };
  left.Values.Set("_ExTint", Color{1, 0, 0, 1});
  EXPECT_EQ(sides(), (std::array{Red, Pixel{255, 255, 255, 255}}));
  // Takes the place of the material's _Color on this renderer alone.
  right.Values.Set("_Color", Color{0, 0, 1, 1});
  EXPECT_EQ(sides(), (std::array{Red, Blue}));
  right.Values.Clear();
  left.Values.Set("_ExAlpha", 0.5f);
  EXPECT_EQ(sides(), (std::array{Pixel{128, 0, 0, 255}, Pixel{255, 255, 255, 255}}));
}

TEST_F(RenderingTest, EachCameraSeesTheMeshMadeForIt) {
  struct Facing : Component {
    // Rewrites the one mesh for the camera at hand. What the first camera draws must not be
    // touched by the rewriting for the second, although both use the same mesh and renderer.
    void OnBeforeDrawn(Camera& camera) override {
      const bool toRed = camera.Depth == 0;
      Owner().Find<Renderer>()->SetMaterial(toRed ? *Red : *Green);
      Vec3 corners[] = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
      for (Vec3& corner : corners) corner.x += toRed ? -1.0f : 1.0f;
      Mesh->SetPositions(corners);
      Mesh->SetIndices(std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
    }
    Material *Red, *Green;
    engine::Mesh* Mesh;
  };
  Mesh mesh;
  // Set by hand: before the first call the mesh has one point and no triangles, and must still
  // count as in view.
  mesh.SetBounds({Vec3(-2), Vec3(2)});
  mesh.SetPositions(std::array{Vec3(0)});
  auto& facing = Show(mesh, Paint({}), {0, 0, 2}).Owner().Add<Facing>();
  facing.Red = &Paint({1, 0, 0, 1});
  facing.Green = &Paint({0, 1, 0, 1});
  facing.Mesh = &mesh;
  Camera& second = scene_.Create("Second").Add<Camera>();
  second.CopyFrom(*camera_);
  second.Depth = 1;
  second.Clearing = Camera::ClearMode::Nothing;
  renderWorld.RenderCameras();
  const Picture picture = screen_.Read();
  EXPECT_EQ(PixelAt(picture, 10, 32), Red);
  EXPECT_EQ(PixelAt(picture, 54, 32), Green);
}

TEST_F(RenderingTest, MeshesCanBeDrawnWithoutObjects) {
  Material& red = Paint({1, 0, 0, 1});
  const auto at = [](float x) {
    return glm::scale(glm::translate(Mat4(1), Vec3(x, 0, 4)), Vec3(2));
  };
  renderWorld.Draw(Mesh::Square(), red, at(0));
  EXPECT_EQ(Rendered(), Red);
  renderWorld.EndFrame();
  EXPECT_EQ(Rendered(), Black);

  std::vector<Mat4> many(300, at(-100));
  // The last copy is the one in view, so red shows that the final batch came through.
  many.back() = at(0);
  renderWorld.Draw(Mesh::Square(), red, many, {.Layer = 3});
  const auto before = device.Counters.DrawCalls;
  EXPECT_EQ(Rendered(), Red);
  // The copies aren't culled one by one, or a single draw would do.
  EXPECT_EQ(device.Counters.DrawCalls, before + 3);
  renderWorld.EndFrame();

  // From the hook it holds for that rendering only.
  int told = 0;
  auto subscription = renderWorld.BeforeCull.Subscribe([&](Camera* camera) {
    EXPECT_EQ(camera, camera_);
    // Draws for the first rendering; the second must come out black without an EndFrame between
    // them.
    if (++told == 1) renderWorld.Draw(Mesh::Square(), red, at(0));
  });
  EXPECT_EQ(Rendered(), Red);
  EXPECT_EQ(Rendered(), Black);
}

TEST_F(RenderingTest, FogAndPointLightsReachWhatIsDrawnNext) {
  globals = {};
  Material& lit = Paint({0.4f, 0.4f, 0.4f, 1}, "Tornvale/Lit");
  lit.Set("_CharLight", 1.0f);
  Show(Mesh::Square(), lit, {0, 0, 5}, 9);
  // Returns the red at the middle for a given sun. The camera sees the square from the side of
  // smaller z, which (0, 0, -1) lights and (0, 0, 1) leaves in the shade.
  const auto seenAgainst = [&](Vec4 sun) {
    globals.Set("_ExObjLightDir", sun);
    return Rendered()[0];
  };
  // The sun's far side stays readable, and darker.
  const int front = seenAgainst({0, 0, -1, 0}), back = seenAgainst({0, 0, 1, 0});
  EXPECT_GT(back, 0.45 * front);
  EXPECT_LT(back, 0.8 * front);
  const Pixel plain = Rendered();
  const Picture without = screen_.Read();
  renderWorld.Fog = {.On = true, .Start = 0, .End = 10};
  const Pixel fogged = Rendered();
  // Distance 5 is halfway between 0 and 10, so half the square's colour gives way to the fog's
  // blue of 0.8 * 255 = 204.
  EXPECT_NEAR(fogged[2], (plain[2] + 0.8 * 255) / 2, 2);
  renderWorld.Fog.On = false;

  Object& lamp = scene_.Create("Lamp");
  lamp.SetPosition({-4.5f, -4.5f, 4});
  auto& light = lamp.Add<PointLight>();
  light.Color = {1, 0, 0, 1};
  light.Range = 3;
  camera_->Render();
  const Picture picture = screen_.Read();
  // The spot of the square nearest to the lamp is at about column 3, row 61. The light is red, so
  // green stays as it was, and the opposite corner is out of range.
  EXPECT_GT(PixelAt(picture, 4, 60)[0], PixelAt(without, 4, 60)[0] + 20);
  EXPECT_EQ(PixelAt(picture, 4, 60)[1], PixelAt(without, 4, 60)[1]);
  EXPECT_EQ(PixelAt(picture, 60, 4), PixelAt(without, 60, 4));
  lamp.Destroy();
  EXPECT_EQ(Rendered(), plain);
}

TEST_F(RenderingTest, ABodyGoesPastManyLampsWithoutAStepInItsLight) {
  globals = {};
  for (const char* light : {"_ExObjAmbient", "_ExCharDiffuse"}) globals.Set(light, Vec4(0));
  Material& lit = Paint({1, 1, 1, 1}, "Tornvale/Lit");
  lit.Set("_CharLight", 1.0f);
  RendererGroup body;
  Renderer& square = Show(Mesh::Square(), lit, {0, 0, 8}, 1.5f);
  square.SetGroup(&body);
  // Lamps every 1.6 units from -8.8 to 8.8, each reaching 6, so several shine on the body at a
  // time and the set changes as it moves.
  for (int i = 0; i < 12; ++i) {
    Object& lamp = scene_.Create("Lamp");
    lamp.SetPosition({static_cast<float>(i) * 1.6f - 8.8f, i % 2 ? 1.2f : -0.6f, 6});
    auto& light = lamp.Add<PointLight>();
    light.Color = {0.5f, 0.5f, 0.5f, 1};
    light.Range = 6;
  }
  int before = -1, brightest = 0;
  for (float x = -5; x <= 5; x += 0.05f) {
    square.Owner().SetPosition({x, 0, 8});
    camera_->Render();
    const int now = PixelAt(screen_.Read(), static_cast<int>(32 + x * 4), 32)[0];
    // A lamp that joins or leaves must not show as a jump: at most 6 of 255 for a move of 0.05
    // units.
    if (before >= 0) EXPECT_NEAR(now, before, 6) << "at " << x;
    before = now;
    brightest = std::max(brightest, now);
  }
  // Keeps the test from passing on a body that stays dark.
  EXPECT_GT(brightest, 80);
}

TEST_F(RenderingTest, ThingsThinOutTowardsTheEndOfTheirRange) {
  Renderer& square = ShowSquare({1, 0, 0, 1}, {0, 0, 10}, 30);
  // Gives the share of the 64 * 64 pixels in pure red. This tells pixels left out from colours
  // blended, as a blended pixel wouldn't match Red.
  const auto shown = [&](float range) {
    square.Range = range;
    camera_->Render();
    const Picture picture = screen_.Read();
    int count = 0;
    for (int y = 0; y < 64; ++y)
      for (int x = 0; x < 64; ++x) count += PixelAt(picture, x, y) == Red;
    return count / 4096.0;
  };
  EXPECT_EQ(shown(12), 1);
  // 0.48 is what thinning over the last tenth of the range gives: (10.5 - 10) / 1.05.
  EXPECT_NEAR(shown(10.5f), 0.48, 0.05);
  EXPECT_EQ(shown(9.9f), 0);
}

TEST_F(RenderingTest, SkinsFollowTheirBonesAndAreCulledWhereTheyAre) {
  const auto tube = tests::Tube(0.5f, 4, 2);
  Renderer& body = Show(*tube, Paint({1, 0, 0, 1}), {0, -2, 6});
  std::array bones{Mat4(1), Mat4(1)};
  body.SetBones(bones);
  EXPECT_EQ(Rendered(), Red);
  bones = {glm::translate(Mat4(1), Vec3(3, 0, 0)), glm::translate(Mat4(1), Vec3(3, 0, 0))};
  body.SetBones(bones);
  camera_->Render();
  EXPECT_EQ(Center(), Black);
  EXPECT_EQ(PixelAt(screen_.Read(), 48, 32), Red);
  // The object itself is far out of view and the bones bring the body back, so culling has to go
  // by the bones.
  body.Owner().SetPosition({-103, -2, 6});
  bones[0] = bones[1] = glm::translate(Mat4(1), Vec3(103, 0, 0));
  body.SetBones(bones);
  EXPECT_EQ(Rendered(), Red);
  EXPECT_NEAR(body.WorldBounds().Center().x, 0, 0.01);
}

TEST_F(RenderingTest, SkinsOfOneShapeShareADrawEachWithItsOwnBones) {
  constexpr int Bodies = 30, Bones = 20;  // more than one draw can hand over
  const auto tube = tests::Tube(0.1f, 1, Bones);
  Material& white = Paint({1, 1, 1, 1});
  // Lays the bodies out in rows of six; i / 6 divides whole numbers, so it gives the row.
  const auto way = [](int i) { return Vec3(i % 6 - 2.5f, i / 6 - 2.5f, 0) * 1.5f; };
  for (int i = 0; i < Bodies; ++i) {
    Renderer& body = Show(*tube, white, {0, 0, 6});
    // The objects stand at one place and the bones alone spread them, so a body drawn with
    // another's bones would leave its own spot empty or in the wrong colour.
    body.SetBones(std::vector<Mat4>(Bones, glm::translate(Mat4(1), way(i))));
    body.Values.Set("_ExTint", i % 2 ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1});
  }
  const std::int64_t before = device.Counters.DrawCalls;
  camera_->Render();
  EXPECT_EQ(device.Counters.DrawCalls - before, 2);
  const Picture picture = screen_.Read();
  for (int i = 0; i < Bodies; ++i) {
    const Vec3 at = camera_->WorldToScreen(way(i) + Vec3(0, 0.5f, 6));
    EXPECT_EQ(PixelAt(picture, static_cast<int>(at.x), 64 - static_cast<int>(at.y)),
              i % 2 ? Red : Green)
        << i;
  }
}

TEST_F(RenderingTest, ClothSharesADrawWhereverItsCornersHaveGone) {
  constexpr int Flags = 30;
  Material& red = Paint({1, 0, 0, 1});
  const auto way = [](int i) { return Vec3(i % 6 - 2.5f, i / 6 - 2.5f, 0) * 1.5f; };
  for (int i = 0; i < Flags; ++i) {
    Renderer& flag = Show(Mesh::Square(), red, {0, 0, 6});
    // One shift for each of the square's four corners, the same for all here, so the flag moves as
    // a whole.
    flag.Ways.assign(4, Vec4(way(i), 0));
  }
  const std::int64_t before = device.Counters.DrawCalls;
  camera_->Render();
  EXPECT_EQ(device.Counters.DrawCalls - before, 1);
  const Picture picture = screen_.Read();
  for (int i = 0; i < Flags; ++i) {
    const Vec3 at = camera_->WorldToScreen(way(i) + Vec3(0, 0, 6));
    EXPECT_EQ(PixelAt(picture, static_cast<int>(at.x), 64 - static_cast<int>(at.y)), Red) << i;
  }
}

TEST_F(RenderingTest, LightsThatChangeEachFrameShareADrawForEachMaterial) {
  Material& red = Paint({0.25f, 0, 0, 1}, "Tornvale/Additive");
  Material& green = Paint({0, 0.25f, 0, 1}, "Tornvale/Additive");
  std::vector<std::unique_ptr<Mesh>> flames;
  // Makes a flame with its own mesh of two parts over the same corners, red for part 0 and green
  // for part 1.
  const auto light = [&](float depth, float side) {
    Mesh& flame = *flames.emplace_back(std::make_unique<Mesh>("flame"));
    flame.SetOftenChanging(true);
    flame.SetPositions(Mesh::Square().Positions());
    flame.SetUvs(Mesh::Square().Uvs());
    flame.SetColors(std::vector<Mesh::Bytes4>(4, {255, 255, 255, 255}));
    for (const int part : {0, 1}) flame.SetIndices(Mesh::Square().Indices(), part);
    Show(flame, red, {side, 0, depth}, 2).SetMaterial(green, 1);
  };
  const auto picture = [&](std::int64_t draws) {
    const std::int64_t before = device.Counters.DrawCalls;
    camera_->Render();
    EXPECT_EQ(device.Counters.DrawCalls - before, draws);
    return screen_.Read();
  };
  for (const float depth : {3.0f, 4.0f, 5.0f}) light(depth, 0);
  light(4, 3);
  Material& behind = Paint({0, 0, 1, 1}, "Tornvale/Additive");  // in too wide a box
  // The box surrounds the camera but the mesh lies behind it; this must cost no draw and not part
  // the others.
  Show(*flames.front(), behind, {0, 0, -9}).SetLocalBounds({Vec3(-99), Vec3(99)});
  // Added light doesn't depend on order, so the red parts go in one draw and the green ones in
  // another, though each flame has both. Three layers of 64 make 192.
  Picture seen = picture(2);
  EXPECT_EQ(PixelAt(seen, 32, 32), (Pixel{192, 192, 0, 255}));
  EXPECT_EQ(PixelAt(seen, 56, 32), (Pixel{64, 64, 0, 255}));
  // What covers them in part parts them; what stands beside them doesn't.
  Object& cover =
      Show(Mesh::Square(), Paint({0, 0, 1, 0.5f}, "Tornvale/Sprite"), {-3, 0, 3.5f}).Owner();
  picture(3);
  cover.SetPosition({0, 0, 3.5f});
  cover.SetLocalScale(Vec3(2));
  // Two draws behind the cover, the cover, and two in front. Two flames give 128, the half blue
  // leaves 64 of it and brings 128 blue, and the front flame adds 64 to red and green.
  seen = picture(5);
  EXPECT_EQ(PixelAt(seen, 32, 32), (Pixel{128, 128, 128, 255}));
}

TEST_F(RenderingTest, WhatIsWrittenForOnePictureSharesADrawAndIsGoneInTheNext) {
  struct Spark : Component {
    // Writes a square into the shapes shared by the whole picture: corners, indices and parts,
    // then EndShape with the box around them.
    void OnBeforeDrawn(Camera&) override {
      if (!Burns) return;
      LooseShapes& shapes = renderWorld.Shapes();
      const std::uint32_t corner = shapes.Corners(), index = shapes.Indices();
      const Vec3 at = Owner().Position();
      LooseShapes::Corner* to = shapes.AddCorners(4);
      for (const Vec3& from : Mesh::Square().Positions())
        *to++ = {at + from, Vec2(0), {255, 255, 255, 255}};
      // Indices count from the start of the shared corners, so the number of corners there before
      // this shape is added to each.
      std::ranges::transform(Mesh::Square().Indices(), shapes.AddIndices(6),
                             [&](std::uint32_t one) { return corner + one; });
      for (Material* paint : Paints) shapes.AddPart({*paint, index, 6});
      shapes.EndShape({at - 0.5f, at + 0.5f});
    }
    std::array<Material*, 2> Paints;
    bool Burns = true;
  };
  const std::array paints{&Paint({0.25f, 0, 0, 1}, "Tornvale/Additive"),
                          &Paint({0, 0.25f, 0, 1}, "Tornvale/Additive")};
  std::vector<Spark*> sparks;
  for (const float depth : {2.0f, 3.0f, 4.0f}) {
    Object& object = scene_.Create("Spark");
    object.SetPosition({0, 0, depth});
    // A renderer without a mesh; its box is what brings the object into view, so that
    // OnBeforeDrawn is called.
    object.Add<Renderer>().SetLocalBounds({Vec3(-1), Vec3(1)});
    sparks.push_back(&object.Add<Spark>());
    sparks.back()->Paints = paints;
  }
  const std::int64_t before = device.Counters.DrawCalls;
  EXPECT_EQ(Rendered(), (Pixel{192, 192, 0, 255}));
  EXPECT_EQ(device.Counters.DrawCalls - before, 2);
  // The shapes of the last picture must be gone although no EndFrame was called: two sparks give
  // 128, not 192 or more.
  sparks[1]->Burns = false;
  EXPECT_EQ(Rendered(), (Pixel{128, 128, 0, 255}));
}

TEST_F(RenderingTest, PointsOnTheScreenAndInTheWorldAgree) {
  Object& at = camera_->Owner();
  at.SetPosition({3, 10, -4});
  at.LookAt({20, 0, 30});
  ShowSquare({1, 0, 0, 1}, {20, 0, 30}, 4);
  const Vec3 on = camera_->WorldToScreen({20, 0, 30});
  EXPECT_NEAR(on.x, 32, 0.01);
  EXPECT_NEAR(on.y, 32, 0.01);
  // For the point looked at, the depth along the view equals the distance.
  EXPECT_NEAR(on.z, glm::distance(Vec3(3, 10, -4), Vec3(20, 0, 30)), 0.01);
  EXPECT_LT(camera_->WorldToScreen({3, 10, -20}).z, 0);
  const Vec3 other = camera_->WorldToScreen({25, 6, 28});
  EXPECT_GT(other.x, 32);  // to the right, and higher
  EXPECT_GT(other.y, 32);
  const Ray ray = camera_->ScreenToRay(Vec2(other));
  const Vec3 way = Vec3(25, 6, 28) - ray.Origin;
  // The cross product is zero when the ray's line runs through the point, so both conversions
  // agree.
  EXPECT_NEAR(glm::length(glm::cross(way, ray.Direction)), 0, 0.01);
  EXPECT_EQ(Rendered(), Red);
}

TEST_F(RenderingTest, ImageEffectsWorkOnTheFinishedPicture) {
  struct Half : ImageEffect {
    void OnImage(Camera&, const Handle<Texture>& source, RenderTarget* to) override {
      CopyPicture(source, to, Material);
    }
    const engine::Material* Material = nullptr;
  };
  const auto half = Material::Make("Hidden/Tornvale/Present");
  half->Set("_Multiplier", 0.5f);
  ShowSquare({1, 0, 0, 1}, {0, 1, 3}, 2);
  // Two effects in a row, the second working on the result of the first: 255 / 4 = 64.
  for (int i = 0; i < 2; ++i) camera_->Owner().Add<Half>().Material = half.get();
  camera_->Samples = 4;
  camera_->Hdr = true;
  camera_->Render();
  const Picture picture = screen_.Read();
  EXPECT_EQ(PixelAt(picture, 32, 20), (Pixel{64, 0, 0, 255}));
  // The square stands above the middle; a picture turned over on its way would show it here.
  EXPECT_EQ(PixelAt(picture, 32, 44), Black);
}

TEST_F(RenderingTest, GroupsAreCulledByTheirBox) {
  RendererGroup group;
  Renderer& square = ShowSquare({1, 0, 0, 1}, {0, 0, 5}, 4);
  square.SetGroup(&group);
  EXPECT_EQ(Rendered(), Red);
  // The group's box decides, though the square itself hasn't moved.
  group.Box = {Vec3(-101), Vec3(-100)};
  EXPECT_EQ(Rendered(), Black);
  square.SetGroup(nullptr);
  EXPECT_EQ(Rendered(), Red);
}

TEST_F(RenderingTest, AnUnchangedFrameAllocatesNothing) {
  Material& lit = Paint({1, 1, 1, 1}, "Tornvale/Lit");
  const auto tube = tests::Tube(0.5f, 4, 8);
  std::array<Mat4, 8> bones;
  bones.fill(Mat4(1));
  std::vector<Renderer*> bodies;
  for (int i = 0; i < 20; ++i) {
    ShowSquare({1, 0, 0, 0.5f}, {i % 5, i / 5, 10}).Values.Set("_ExAlpha", 0.5f);
    bodies.push_back(&Show(*tube, lit, {i % 5, i / 5, 12}));
  }
  scene_.Create("Lamp").Add<PointLight>().Range = 100;
  const auto frame = [&] {
    for (Renderer* body : bodies) body->SetBones(bones);
    renderWorld.Draw(Mesh::Square(), lit, Mat4(1));
    renderWorld.RenderCameras();
    renderWorld.EndFrame();
  };
  // Lets buffers and lists grow to their size, so that the measured frame finds them ready.
  for (int i = 0; i < 3; ++i) frame();
  EXPECT_EQ(renderWorld.Counts().Visible, 40);
  EXPECT_EQ(renderWorld.Counts().SkinnedVisible, 20);
  // Takes the driver out of the count. The functions are put back before the check, and nothing
  // but the frame runs between the two readings.
  const GlFunctions driver = std::exchange(gl, EmptyGlFunctions());
  const std::int64_t before = Allocations::SoFar().Count;
  frame();
  const std::int64_t after = Allocations::SoFar().Count;
  gl = driver;
  EXPECT_EQ(after, before);
}

TEST_F(RenderingTest, CamerasWithATargetLeaveTheScreenAlone) {
  auto target = RenderTarget::Make(16, 16);
  ShowSquare({1, 0, 0, 1}, {0, 0, 5}, 12);
  screen_.Clear({0, 0, 1, 1});
  camera_->Target = *target;
  EXPECT_EQ(Rendered(), Blue);
  EXPECT_EQ(PixelAt(target->Read(), 8, 8), Red);
  // With its target gone the camera must not fall back to the screen.
  target.reset();
  EXPECT_EQ(Rendered(), Blue);
}

}  // namespace
}  // namespace engine
