/*
 * After everything has moved, looks for water before the main camera and, if there is some, draws
 * the world mirrored at its height into a picture. `OnLateStep` decides whether to draw,
 * `MakeCamera` prepares the second camera, and `Render` sets the mirrored view, draws, and undoes
 * its changes to the shared render state. The water's shader gets all of it through global values,
 * of which `_ExReflOn` says whether the picture counts.
 */
#include "render/scene/water_reflection.h"

#include <cmath>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/render_world.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "options/options_store.h"
#include "render/scene/scenery_looks.h"
#include "render/scene/water_surfaces.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace render {

using engine::Mat4;
using engine::Vec3;
using engine::Vec4;

namespace {

constexpr float Distances[] = {10, 40, 100, 200, 400};  // before the camera, where water may lie
constexpr int Size = 512, PhoneSize = 256;
constexpr float AboveWater = 0.3f;  // what lies lower is cut off
constexpr double ReportGap = 15;

}  // namespace

float WaterReflection::LastHeight = 0;
std::int64_t WaterReflection::LastFrame = -100;

void WaterReflection::OnLateStep() {
  const bool phone = OwnEngine().Phone().Identity().OnPhone;
  if (phone) LogFrameRate();
  const engine::Camera* main = engine::MainCamera();
  if (!view_.IsSeen() || (main && !main->ShowsAnything())) return;
  world::WorldTerrain* world = World.Get();
  if (world) world->StepWorldWater();

  std::optional<float> height;
  if (options_.Current().WaterReflection() && main && settings_.Reflection > 0.5f && world &&
      !world->IsDungeon())
    height = FindWaterHeight(*main);
  // Seen from below or level with the water there is nothing to mirror, so the shader is told to
  // go without.
  if (!height || main->Owner().Position().y <= *height) {
    engine::globals.Set("_ExReflOn", 0.0f);
    return;
  }
  // On a phone the mirror is drawn in every second of these frames. In between, the global values
  // and the picture stay as they were.
  if (!phone || turn_++ % 2 == 1) Render(*main, *height);
}

// Averages over at least 15 seconds of real time: 450 frames in 15 seconds are logged as 30.0.
void WaterReflection::LogFrameRate() {
  ++frames_;
  seconds_ += OwnEngine().Time().RealFrameTime();
  if (seconds_ < ReportGap) return;
  engine::LogGame(fmt::format("FPS {:.1f}", frames_ / seconds_));
  frames_ = 0;
  seconds_ = 0;
}

// Tries points on a level line ahead, nearest first, and takes the first water. Dividing by
// `length` keeps the distances true when the camera is tilted; looking straight down it is 0, and
// the place of the camera itself is tried. `World` must be set.
std::optional<float> WaterReflection::FindWaterHeight(const engine::Camera& camera) const {
  const Vec3 at = camera.Owner().Position(), forward = camera.Owner().Forward();
  const Vec3 level(forward.x, 0, forward.z);
  const float length = glm::length(level);
  for (const float distance : Distances) {
    const Vec3 point = length > 0 ? at + level * (distance / length) : at;
    if (const auto height = World->WaterHeightAt(point, true)) return height;
  }
  return {};
}

// A rotation scaled by 0.04 that turns once in about 1.4 seconds. At time 0 it is (0.04, 0, 0,
// 0.04).
Vec4 WaterReflection::WaterBumpMatrix(float time) {
  const float angle = 4.5f * time;
  const float along = 0.04f * std::cos(angle), across = 0.04f * std::sin(angle);
  return {along, -across, across, along};
}

// Maps y to 2 * height - y: with water at 10, a point at 13 goes to 7, and one at 10 stays.
Mat4 WaterReflection::Mirror(float height) {
  Mat4 mirror(1);
  mirror[1].y = -1;
  mirror[3].y = 2 * height;
  return mirror;
}

engine::Camera& WaterReflection::MakeCamera(const engine::Camera& main) {
  const int size = OwnEngine().Phone().Identity().OnPhone ? PhoneSize : Size;
  if (!camera_) {
    engine::Object& object = OwnScene().Create("Water reflection camera", &Owner());
    object.SetLocalPosition({0, 0, 0});
    object.SetLocalRotation({1, 0, 0, 0});
    camera_ = object.Add<engine::Camera>();
  }
  if (!picture_ || picture_->Width() != size || !picture_->StillValid())
    picture_ = engine::RenderTarget::Make(
        size, size, {.DepthBits = 16, .Wrap = engine::Wrap::Repeat, .Name = "water reflection"});
  // Copies everything from the main camera, so the differences must be set after it, each time.
  camera_->CopyFrom(main);
  // Disabled, as `Render` calls it by hand at the right moment.
  camera_->SetEnabled(false);
  camera_->IsMain = false;
  camera_->Target = *picture_;
  // The water itself is left out: it reads the very picture that is being drawn.
  camera_->Layers = main.Layers & ~(1u << WaterSurfaces::Layer);
  camera_->Aspect = main.TargetSize().x / main.TargetSize().y;
  return *camera_;
}

void WaterReflection::Render(const engine::Camera& main, float height) {
  engine::Camera& camera = MakeCamera(main);
  const auto time = static_cast<float>(OwnEngine().Time().Time());
  engine::globals.Set("_ExWaterBumpMat", WaterBumpMatrix(time));

  const Mat4 view = main.WorldToCamera() * Mirror(height);
  const Mat4 projection = main.Projection();
  const Vec3 from = main.Owner().Position();
  camera.SetWorldToCamera(view);
  camera.Owner().SetPosition({from.x, 2 * height - from.y, from.z});

  // The plane of the cut, in the space of the mirrored camera. The normal has 0 as its fourth
  // part, so the view turns it without shifting it; any point at that height serves for the
  // distance.
  const Vec3 point = view * Vec4(0, height + AboveWater, 0, 1);
  const Vec3 normal = glm::normalize(Vec3(view * Vec4(0, 1, 0, 0)));
  camera.SetProjection(main.ObliqueProjection({normal, -glm::dot(point, normal)}));
  // Culls by the plain projection, not by the oblique one, whose near plane is bent to the water.
  camera.SetCulling(projection * view);
  LastHeight = height;
  LastFrame = engine::renderWorld.Frame();

  const Vec3 offset = camera.Owner().Position() - from;
  // Shifts what follows the view to the mirrored eye. With the camera at 15 and the water at 10
  // the eye is at 5 and the offset is -10; the same offset is taken back after drawing.
  World->ApplyViewOffset(offset);
  engine::globals.Set("_ExSkyVP", projection * view);
  engine::globals.Set("_ExSkyOwnVP", 1.0f);
  const bool fog = std::exchange(engine::renderWorld.Fog.On, false);
  // Mirroring turns the winding of all triangles round, so without this their back sides would be
  // drawn. It must be reset before anything else is drawn.
  engine::renderWorld.InvertCulling = true;
  camera.Render();
  engine::renderWorld.InvertCulling = false;
  engine::renderWorld.Fog.On = fog;
  engine::globals.Set("_ExSkyOwnVP", 0.0f);
  World->ApplyViewOffset(-offset);

  engine::globals.Set("_ExReflScaleU", 0.5f * projection[0][0]);
  engine::globals.Set("_ExReflTex", engine::Handle<engine::Texture>(*picture_));
  engine::globals.Set("_ExReflAmount", settings_.ReflectionAmount);
  engine::globals.Set("_ExReflOn", 1.0f);
}

WaterReflection& WaterReflection::Of(engine::Camera& camera, const SceneryServices& services) {
  if (WaterReflection* there = camera.Owner().Find<WaterReflection>()) return *there;
  return camera.Owner().Add<WaterReflection>(services.Settings, services.View, services.Options);
}

// The shader must stop using the picture before it is freed.
void WaterReflection::OnDestroyed() {
  engine::globals.Set("_ExReflOn", 0.0f);
  picture_.reset();
}

}  // namespace render
