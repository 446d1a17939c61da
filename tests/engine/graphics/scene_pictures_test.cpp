/*
 * Builds a scene of ground, lit solids, bending tubes, transparent sheets and waves, and renders
 * it through a main, a mirroring and a portrait camera. The constructor makes the main camera
 * before the rest, since BuildFigures changes its layers. The fixture owns the meshes, materials
 * and textures that the renderers refer to. The test changes waves, fog and culling between
 * renders, then puts them back and expects the bytes of its first picture again.
 */
#include <array>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>

#include "engine/bodies/body.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/bloom_effect.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/point_light.h"
#include "engine/graphics/render_world.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/target_painter.h"
#include "solids.h"
#include "support/screen_test.h"

namespace engine {
namespace {

constexpr int PortraitLayer = 30;

// One small place with everything that cameras can be asked to show, photographed from several of
// them within one frame. The pictures are there to be looked at; the checks catch the gross faults.
class ScenePictures : public tests::ScreenTest {
 protected:
  ScenePictures() : ScreenTest(1280, 720) {
    globals = {};
    camera_ = &Add("Main Camera", {0, 26, -62}).Add<Camera>();
    camera_->Owner().LookAt({0, 6, 0});
    camera_->FieldOfView = 40;
    camera_->Background = {0.55f, 0.7f, 0.85f, 1};
    BuildGround();
    BuildSolids();
    BuildFigures();
    BuildDancer();
    BuildSheets();
    BuildWaves(0);
  }
  ~ScenePictures() override {
    renderWorld.Fog = {};
    globals = {};
  }

  Object& Add(const char* name, Vec3 place) {
    Object& object = scene_.Create(name);
    object.SetPosition(place);
    return object;
  }
  // The vector holds pointers, so the returned reference stays good when later meshes make the
  // vector grow.
  Mesh& Keep(std::unique_ptr<Mesh> mesh) { return *meshes_.emplace_back(std::move(mesh)); }
  Material& Paint(std::string_view shader, Color color, const Texture* picture = nullptr) {
    auto& material = *materials_.emplace_back(Material::Make(shader));
    material.Set("_Color", color);
    if (picture) material.SetMainTexture(const_cast<Texture&>(*picture));
    return material;
  }

  // Channels must lie in 0 to 1: the cast drops fractions, so 0.55 becomes 140, and does not
  // clamp.
  static Picture Painted(int size, const std::function<Color(int, int)>& at) {
    Picture picture{.width = size, .height = size};
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        const Color color = at(x, y);
        for (float channel : {color.r, color.g, color.b, color.a})
          picture.Rgba.push_back(static_cast<std::uint8_t>(channel * 255));
      }
    return picture;
  }

  void BuildGround() {
    checks_ = Texture::FromPicture(
        Painted(64,
                [](int x, int y) {
                  // Squares of 32 pixels. The ground repeats the picture 12 times over 120 units,
                  // so a square is 5 units wide, and Wrap::Repeat is needed for coordinates up to
                  // 12.
                  const bool odd = (x / 32 + y / 32) % 2 != 0;
                  return odd ? Color{0.55f, 0.6f, 0.42f, 1} : Color{0.48f, 0.53f, 0.36f, 1};
                }),
        {.Wrap = Wrap::Repeat, .Mipmaps = true});
    Material& material = Paint("Tornvale/Lit", {1, 1, 1, 1}, checks_.get());
    Add("Ground", {0, 0, 0}).Add<Renderer>(Keep(tests::Ground(120, 24, 12)), material);
  }

  void BuildSolids() {
    Mesh& box = Keep(tests::Box({6, 6, 6}));
    Mesh& ball = Keep(tests::Ball(3.5f));
    Add("Box", {-22, 3, 6}).Add<Renderer>(box, Paint("Tornvale/Lit", {0.8f, 0.5f, 0.35f, 1}));
    scene_.Find("Box")->SetRotation(Quat(Vec3(0, 0.5f, 0)));
    Add("Ball", {-12, 3.5f, 10}).Add<Renderer>(ball, Paint("Tornvale/Lit", {0.7f, 0.7f, 0.75f, 1}));
    const Color lamps[] = {
        {1, 0.3f, 0.2f, 1}, {0.3f, 1, 0.3f, 1}, {0.3f, 0.4f, 1, 1}, {1, 0.8f, 0.3f, 1}};
    for (int i = 0; i < 4; ++i) {
      auto& light = Add("Lamp", {-24.0f + static_cast<float>(i) * 7, 2.5f, -2}).Add<PointLight>();
      light.Color = lamps[i];
      light.Range = 10;
      light.Intensity = 1.5f;
      light.Owner().Add<Renderer>(Keep(tests::Ball(0.4f, 8)), Paint("Unlit/Texture", lamps[i]));
    }
  }

  // Tubes that bow: each bone turns a little further than the one below.
  void BuildFigures() {
    Mesh& tube = Keep(tests::Tube(1.6f, 14, 8));
    Material& skin = Paint("Tornvale/Lit", {0.85f, 0.65f, 0.5f, 1});
    skin.Set("_CharLight", 1.0f);
    for (int i = 0; i < 5; ++i) {
      Object& figure = Add("Figure", {2.0f + static_cast<float>(i) * 5, 0, 2});
      Renderer& shown = figure.Add<Renderer>(tube, skin);
      std::array<Mat4, 8> bones;
      Mat4 place(1);
      // A bone's matrix is that of the bone below times its own turn, made about the bone's foot
      // by moving that height to the origin, turning and moving back. Figure 0 stands straight;
      // figure 4 turns by 0.28 at each of 8 bones, 2.24 radians at the top.
      for (std::size_t bone = 0; bone < bones.size(); ++bone) {
        const float low = 14.0f / 8 * static_cast<float>(bone);
        place = glm::translate(place, Vec3(0, low, 0));
        place = glm::rotate(place, 0.07f * static_cast<float>(i), Vec3(0, 0, -1));
        place = glm::translate(place, Vec3(0, -low, 0));
        bones[bone] = place;
      }
      shown.SetBones(bones);
      if (i == 1) shown.Values.Set("_ExTint", Color{0.5f, 0.7f, 1, 1});
      if (i == 3) shown.Values.Set("_ExAlpha", 0.4f);
      if (i == 4) figure.SetLayer(PortraitLayer);
    }
    // Clears bit 30, so the main camera passes over figure 4; the portrait camera's mask has that
    // bit alone.
    camera_->Layers = ~(1u << PortraitLayer);
  }

  // One that is half-way from bowing to the left to winding to the right, and a baked copy of its
  // pose beside it.
  void BuildDancer() {
    constexpr int Bones = 8;
    constexpr float Height = 14;
    auto skeleton = std::make_shared<Skeleton>();
    std::vector<int> bones;
    for (int bone = 0; bone < Bones; ++bone) {
      const Vec3 above(0, bone == 0 ? 0 : Height / Bones, 0);
      bones.push_back(skeleton->Add("bone" + std::to_string(bone), bone - 1, {.Position = above}));
    }
    // Gives a bone one key at time 0, so the pose stands still. Places come from the rest pose, so
    // the clips differ in their turns alone.
    const auto clip = [&](const char* name, const std::function<Vec3(int)>& turn) {
      auto made = std::make_shared<AnimationClip>(name, 1.0f, true);
      for (int bone = 0; bone < Bones; ++bone) {
        const AnimationClip::Key key{
            0, {Quat(turn(bone)), skeleton->Rest()[static_cast<std::size_t>(bone)].Position}};
        made->SetTrack(bone, {&key, 1});
      }
      return made;
    };
    Object& dancer = Add("Dancer", {-2, 0, -3});
    Body& body = dancer.Add<Body>(skeleton);
    Material& skin = Paint("Tornvale/Lit", {0.75f, 0.3f, 0.2f, 1});
    Renderer& shown = dancer.Add<Renderer>(Keep(tests::Tube(1.6f, Height, Bones)), skin);
    body.Bind(shown, bones);
    body.Clips.Play(clip("bow", [](int) { return Vec3(0, 0, 0.25f); }));
    body.Clips.Play(
        clip("wind", [](int bone) { return Vec3(0, 0, bone < Bones / 2 ? -0.5f : 0.5f); }), 0.2f);
    // 0.1 is half of the 0.2 given to Play, so both clips are at work. SampleNow must follow, and
    // BakePose after it, to catch the blended pose.
    body.Clips.Advance(0.1, {});
    body.SampleNow();

    Mesh& baked = Keep(std::make_unique<Mesh>("Baked"));
    BakePose(shown, baked);
    Add("Copy", {-9, 0, -3}).Add<Renderer>(baked, Paint("Tornvale/Lit", {0.85f, 0.8f, 0.7f, 1}));
  }

  void BuildSheets() {
    disc_ = Texture::FromPicture(Painted(64, [](int x, int y) {
      const float far = std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f);
      // Opaque up to 28 pixels from the centre and clear from 31 on; at 29.5 the alpha is 0.5. The
      // outermost pixels are at least 31.5 away, so the square's border stays invisible.
      return Color{1, 1, 1, std::clamp((31 - far) / 3, 0.0f, 1.0f)};
    }));
    const Color colors[] = {{1, 0.2f, 0.2f, 0.6f}, {0.2f, 1, 0.2f, 0.6f}, {0.3f, 0.3f, 1, 0.6f}};
    for (int i = 0; i < 3; ++i) {
      const auto step = static_cast<float>(i);
      Object& sheet = Add("Sheet", {4 + step * 2.5f, 4 + step * 1.2f, -14 + step * 3});
      sheet.SetLocalScale(Vec3(7));
      sheet.Add<Renderer>(Mesh::Square(), Paint("Tornvale/Sprite", colors[i], disc_.get()));
    }
    Object& glow = Add("Glow", {-4, 5, -10});
    glow.SetLocalScale(Vec3(6));
    glow.Add<Renderer>(Mesh::Square(), Paint("Tornvale/Additive", {1, 0.6f, 0.2f, 1}, disc_.get()));
  }

  // More than 65,536 corners, new with each call.
  void BuildWaves(float time) {
    // 265 * 265 = 70,225 corners, so 16-bit indices could not reach the last of them.
    constexpr int Side = 265;
    std::vector<Vec3> corners, normals;
    std::vector<std::uint32_t> indices;
    for (int z = 0; z < Side; ++z)
      for (int x = 0; x < Side; ++x) {
        const Vec2 at(static_cast<float>(x) / Side, static_cast<float>(z) / Side);
        const float turn = at.x * 30 + time, other = at.y * 22 - time;
        corners.push_back(
            {at.x * 30 - 15, std::sin(turn) * 0.5f + std::sin(other) * 0.5f, at.y * 14});
        // The slopes of the height above, negated. Along x, position and phase both grow by 30, so
        // the slope is 0.5 * cos; along z the phase grows by 22 over 14 units, which makes 0.5 *
        // 22 / 14, about 0.8.
        normals.push_back(glm::normalize(Vec3(-std::cos(turn) * 0.5f, 1, -std::cos(other) * 0.8f)));
        if (x + 1 == Side || z + 1 == Side) continue;
        const auto corner = static_cast<std::uint32_t>(z * Side + x);
        for (std::uint32_t index :
             {corner, corner + Side, corner + 1, corner + Side, corner + Side + 1, corner + 1})
          indices.push_back(index);
      }
    // The first call makes the mesh and its renderer; later calls refill the same mesh, so the
    // renderer's reference stays good.
    if (!waves_) {
      waves_ = std::make_unique<Mesh>("Waves");
      waves_->SetOftenChanging(true);
      Add("Waves", {28, 2, 14})
          .Add<Renderer>(*waves_, Paint("Tornvale/Lit", {0.25f, 0.5f, 0.7f, 1}));
    }
    waves_->SetPositions(corners);
    waves_->SetNormals(normals);
    waves_->SetIndices(indices);
  }

  Engine engine_{{.Screen = ScreenKind::None}};
  Scene& scene_ = engine_.Objects();
  std::vector<std::unique_ptr<Mesh>> meshes_;
  std::vector<std::unique_ptr<Material>> materials_;
  std::unique_ptr<Texture> checks_, disc_;
  std::unique_ptr<Mesh> waves_;
  Camera* camera_;
};

TEST_F(ScenePictures, SeveralCamerasInOneFrame) {
  camera_->Render();
  Photograph("scene-plain");
  const Picture plain = screen_.Read();

  BuildWaves(2);
  renderWorld.Fog = {.On = true, .Color = {0.7f, 0.75f, 0.8f, 1}, .Start = 40, .End = 110};
  camera_->Render();
  Photograph("scene-fog");
  renderWorld.Fog.On = false;

  // The world upside down below its floor, for a mirror in which the same camera looks.
  const auto mirrored = RenderTarget::Make(1280, 720, {.Name = "Mirror"});
  Camera& mirror = Add("Mirror Camera", {0, 0, 0}).Add<Camera>();
  mirror.CopyFrom(*camera_);
  mirror.Target = *mirrored;
  const float floor = 1.0f;
  // Sends y to 2 * floor - y: a point at 6 goes to -4, and one at 1 stays. Standing to the right
  // of the view, it acts before the camera's own transform.
  const Mat4 turned = glm::scale(glm::translate(Mat4(1), Vec3(0, 2 * floor, 0)), Vec3(1, -1, 1));
  mirror.SetWorldToCamera(camera_->WorldToCamera() * turned);
  // Keeps what lies above the floor. A plane goes to camera space as a row vector times the
  // inverse view, so the mirror's view must be set first. The oblique projection then clips at the
  // floor, keeping things below it out of the reflection.
  const Vec4 plane = Vec4(0, 1, 0, -floor) * glm::inverse(mirror.WorldToCamera());
  mirror.SetProjection(mirror.ObliqueProjection({Vec3(plane), plane.w}));
  // Mirroring reverses the winding of triangles, so culling has to turn round with it. The flag is
  // shared by the cameras and must go back before the next one renders.
  renderWorld.InvertCulling = true;
  mirror.Render();
  renderWorld.InvertCulling = false;
  tests::SavePicture("scene-mirrored", mirrored->Read());

  const auto portrait = RenderTarget::Make(256, 256, {.Samples = 4, .Name = "Portrait"});
  Camera& painter = Add("Portrait Camera", {22, 9, -16}).Add<Camera>();
  painter.Owner().LookAt({24, 6, 2});
  painter.Layers = 1u << PortraitLayer;
  painter.Target = *portrait;
  painter.Background = {0.2f, 0.2f, 0.25f, 1};
  painter.Render();
  tests::SavePicture("scene-portrait", portrait->Read());

  // The waves depend on nothing but the time given, so 0 brings back the first mesh and the bytes
  // can be compared exactly.
  BuildWaves(0);
  camera_->Render();
  EXPECT_EQ(screen_.Read().Rgba, plain.Rgba)
      << "a camera, fog or values have left something behind";

  // The effect stays on the camera, so it is added after the comparison.
  camera_->Owner().Add<BloomEffect>();
  camera_->Render();
  Photograph("scene-bloom");
}

}  // namespace
}  // namespace engine
