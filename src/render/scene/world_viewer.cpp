/*
 * Opens a world, on the map or in a dungeon, and decides once a frame what is looked at. The two
 * static functions load the world first and then hand it to a viewer, since the constructor needs
 * it for the looks. OnLateStep takes one of three ways: a fixed pose, the player, or a camera
 * steered by hand. They share Focus, which is also the centre for loading regions; the free camera
 * adds Yaw, Pitch and Distance, which outlast the frame.
 */
#include "render/scene/world_viewer.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"
#include "engine/space/ray_casts.h"
#include "world/player/player_controller.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"

namespace render {

using engine::Quat;
using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float FieldOfView = 50;
constexpr float AboveGround = 12, CameraAboveGround = 3, BeforeWall = 4;
constexpr float Lowest = 2, Highest = 85;  // pitch
constexpr float Nearest = 15, Farthest = 2500;
constexpr float Degrees = 57.29578f;
constexpr double Counting = 0.5;    // seconds for each number of frames
constexpr float NoTurning = 0.85f;  // of the screen's height: above it lie buttons
constexpr float SkyAhead = 100;

// Takes degrees. Pitch is applied first and yaw after it around the upright axis, so the horizon
// stays level. A positive pitch turns the way back, (0, 0, -1), upwards, which puts the free
// camera above its focus.
Quat Turned(float pitch, float yaw) {
  return glm::angleAxis(glm::radians(yaw), Vec3(0, 1, 0)) *
         glm::angleAxis(glm::radians(pitch), Vec3(1, 0, 0));
}

WorldViewer& Open(const WorldViewer::Services& services,
                  std::unique_ptr<world::WorldTerrain> world) {
  return services.Objects.Create("WorldViewer").Add<WorldViewer>(services, std::move(world));
}

void LogLoading(const WorldViewer& viewer) {
  for (const std::string& line : viewer.World()->LoadLog) engine::LogGame("World: " + line);
}

}  // namespace

// The looks are made from the member, not from the parameter, which is empty once it has been
// moved. This needs world_ to be declared before looks_.
WorldViewer::WorldViewer(const Services& services, std::unique_ptr<world::WorldTerrain> world)
    : services_(services),
      world_(std::move(world)),
      looks_(&SceneryLooks::Show(*world_, services.Scenery)) {
  services.Scenery.View.Backdrop = false;
  if (engine::Camera* camera = engine::MainCamera()) camera->FieldOfView = FieldOfView;
}

WorldViewer& WorldViewer::OpenRegionViewer(const Services& services, float x, float z, int radius) {
  const engine::Stopwatch watch;
  // Map points count from another corner than regions do.
  const Vec3 place = world::MapFrame{{0, 0}}.PointOfGame({x, z});
  // A frame at region 0,0 serves to find the region before there is a world. The world then starts
  // at that region and turns x and z into its own coordinates below.
  const world::RegionPlace region = world::MapFrame{{0, 0}}.RegionOf(place);
  auto world = std::make_unique<world::WorldTerrain>(services.Objects, services.Data,
                                                     services.Scenery.Settings, region.Column,
                                                     region.Row, services.Scenery.Ahead);
  world->LoadRegionsAround(radius);
  WorldViewer& viewer = Open(services, std::move(world));
  const Vec3 focus = viewer.World()->PointOfGame(x, z);
  viewer.Focus = viewer.World()->TerrainPointAt(focus.x, focus.z);
  // Has to wait for Open, as the looks come from the viewer's constructor.
  viewer.sky_ =
      std::make_unique<SkyRenderer>(*viewer.World(), viewer.Looks(), services.Scenery.View);
  viewer.Info = fmt::format("Region {},{}  {} objects  loaded in {:.0f} ms", region.Column,
                            region.Row, viewer.World()->ObjectCount(), watch.Seconds() * 1000);
  return viewer;
}

WorldViewer& WorldViewer::OpenDungeonViewer(const Services& services, std::uint16_t dungeon,
                                            Vec3 focus) {
  auto world = std::make_unique<world::WorldTerrain>(services.Objects, services.Data,
                                                     services.Scenery.Settings, 0, 0);
  const auto rooms = world->LoadDungeon(dungeon, focus);
  WorldViewer& viewer = Open(services, std::move(world));
  viewer.Focus = focus;
  // A dungeon that couldn't be loaded still gives a viewer, and Info says so.
  viewer.Info = rooms ? fmt::format("Dungeon {:X} rooms {}", dungeon, *rooms) : "Dungeon failed";
  LogLoading(viewer);
  return viewer;
}

// The sky was built on a reference to the world, so it goes before the world is disposed of. The
// viewer's own object is destroyed last, because the lines before it still use members.
void WorldViewer::CloseViewer() {
  if (Player) Player->Destroy();
  sky_.reset();
  if (world_) world_->DisposeWorld();
  if (engine::Camera* camera = engine::MainCamera()) camera->Idle = false;
  ApplySceneLightGlobals(services_.Scenery.Settings);
  Owner().Destroy();
}

void WorldViewer::OnDestroyed() {
  sky_.reset();
  world_.reset();
}

void WorldViewer::CountFrames() {
  ++frames_;
  seconds_ += OwnEngine().Time().RealFrameTime();
  // The number is a mean over at least half a second: 30 frames in 0.5 seconds give 60.
  if (seconds_ < Counting) return;
  framesPerSecond_ = static_cast<float>(frames_ / seconds_);
  frames_ = 0;
  seconds_ = 0;
}

void WorldViewer::OnLateStep() {
  CountFrames();
  engine::Camera* camera = engine::MainCamera();
  if (!camera || !world_) return;
  // A pose wins over the player, and the player over steering by hand. UpdateForCamera follows
  // after whichever was taken, so that it gets the camera as placed in this frame.
  if (services_.Pose.Pose) {
    ShowPose(*camera);
  } else if (Follows()) {
    Focus = Player->Position();
    world_->SetStreamingCentre(Focus);
    world_->PlaceBody(*Player, Focus);
    // Nothing has to make way for somebody whom the picture isn't about.
    const auto* player = Player->Find<world::PlayerController>();
    if (!player || !player->Camera.Resting) looks_->KeepInSight(Focus + Vec3(0, AboveGround, 0));
    FollowSky(Focus);
  } else {
    if (OwnEngine().Inputs().Touches().empty())
      SteerByMouse();
    else
      SteerByTouch();
    SteerByKeys();
    Limit();
    PlaceFreely(*camera);
  }
  world_->UpdateForCamera(*camera);
}

bool WorldViewer::MayFollow() const {
  return !services_.Pose.Pose && !services_.Pose.FreeCamera;
}

void WorldViewer::ShowPose(engine::Camera& camera) {
  const auto& [column, row, x, y, z, pitch, yaw, fieldOfView] = *services_.Pose.Pose;
  const Vec3 region = world_->RegionOrigin(static_cast<int>(column), static_cast<int>(row));
  camera.Owner().SetPosition(region + Vec3(x, y, z));
  // The pose has radians and Turned wants degrees: 0.5 becomes about 28.6.
  camera.Owner().SetRotation(
      Turned(services_.Pose.PitchSign * pitch * Degrees, services_.Pose.YawSign * yaw * Degrees));
  camera.FieldOfView = fieldOfView;
  Focus = camera.Owner().Position();
  world_->SetStreamingCentre(Focus);
  FollowSky(Focus);
}

// Needs at least one touch, which OnLateStep checks. One finger turns, two zoom and shift, and
// further ones are ignored.
void WorldViewer::SteerByTouch() {
  const auto touches = OwnEngine().Inputs().Touches();
  if (touches.size() == 1) {
    Yaw += touches[0].Movement.x * 0.25f;
    Pitch -= touches[0].Movement.y * 0.15f;
    return;
  }
  const engine::Touch &a = touches[0], &b = touches[1];
  const float before = glm::distance(a.Point - a.Movement, b.Point - b.Movement);
  const float now = glm::distance(a.Point, b.Point);
  // Fingers that go from 100 to 200 apart halve the distance. Two at the same point would divide
  // by zero or bring the distance to 0, so they are left out.
  if (before > 0 && now > 0) Distance *= before / now;
  const Vec2 moved = (a.Movement + b.Movement) * 0.5f;
  const Quat turn = Turned(0, Yaw);
  // Grows with Distance, so that a shift looks alike from near and far: at 160, a mean movement of
  // 10 gives 3.2 units.
  Focus -= turn * Vec3(moved.x, 0, moved.y) * Distance * 0.002f;
}

void WorldViewer::SteerByMouse() {
  const engine::Mouse& mouse = OwnEngine().Inputs().Pointer();
  const engine::Camera& camera = *engine::MainCamera();
  if (mouse.Held[0] && mouse.Point.y <= camera.TargetSize().y * NoTurning) {
    Yaw += mouse.Axes.x * 4;
    Pitch -= mouse.Axes.y * 3;
  }
  if (mouse.Held[1])
    Focus -= Turned(0, Yaw) * Vec3(mouse.Axes.x, 0, mouse.Axes.y) * Distance * 0.03f;
  // A wheel of 0.1 leaves 85 percent of the distance. A large one can make the factor zero or
  // negative, so Limit has to run before the distance is used.
  Distance *= 1 - 1.5f * mouse.Wheel;
}

void WorldViewer::SteerByKeys() {
  const engine::Input& input = OwnEngine().Inputs();
  const auto seconds = static_cast<float>(OwnEngine().Time().RealFrameTime());
  // Gives 1, -1 or 0; both keys together cancel out.
  const auto way = [&](int forth, int back) {
    return static_cast<float>(input.IsHeld(forth)) - static_cast<float>(input.IsHeld(back));
  };
  Focus += Turned(0, Yaw) * Vec3(way('d', 'a'), 0, way('w', 's')) * Distance * 1.2f * seconds;
  Yaw += way('e', 'q') * 60 * seconds;
}

void WorldViewer::Limit() {
  // Below 90, since a camera straight above its focus would have no heading for LookAt.
  Pitch = std::clamp(Pitch, Lowest, Highest);
  Distance = std::clamp(Distance, Nearest, Farthest);
}

void WorldViewer::PlaceFreely(engine::Camera& camera) {
  // In a dungeon only this copy is raised; adding to Focus itself would lift it further each
  // frame. Outside, the height is taken anew from the terrain, so there Focus may keep it.
  Vec3 middle = Focus;
  if (world_->IsDungeon())
    middle.y += AboveGround;
  else
    middle.y = Focus.y = world_->TerrainPointAt(Focus.x, Focus.z).y + AboveGround;
  engine::Object& object = camera.Owner();
  const Vec3 back = Turned(Pitch, Yaw) * Vec3(0, 0, -1);
  float distance = Distance;
  // The ray is longer than Distance by BeforeWall, so that a wall just behind the camera counts
  // too. With a distance of 160, a wall at 162 gives 158 and one at 60 gives 56; one at 3 gives
  // the least, 1.
  if (world_->IsDungeon())  // stays in the room
    if (const auto wall = engine::CastRay({middle, back}, Distance + BeforeWall))
      distance = std::max(wall->Distance - BeforeWall, 1.0f);
  Vec3 place = middle + back * distance;
  const float ground = world_->GroundHeightAt(place.x, place.z);
  // Not a number means that there is no ground to stay above. The lift changes the direction to
  // the middle, so LookAt comes after it.
  if (!std::isnan(ground)) place.y = std::max(place.y, ground + CameraAboveGround);
  object.SetPosition(place);
  object.LookAt(middle);
  world_->SetStreamingCentre(Focus);
  FollowSky(place + object.Forward() * SkyAhead);
}

void WorldViewer::FollowSky(Vec3 point) {
  if (sky_) sky_->FollowPoint(point, true);
}

void WorldViewer::OnGui(engine::Gui& gui) {
  if (Follows() || !world_) return;
  const engine::Color flash = services_.Scenery.View.Flash;
  if (flash.a > 0) gui.Fill({0, 0, gui.ScreenSize().x, gui.ScreenSize().y}, flash);
  // Sizes are meant for a screen 720 high; at 1440 the text is 30 instead of 15.
  const float unit = gui.ScreenSize().y / 720;
  engine::GuiStyle style = gui.Skin().Label;
  style.Text.Size = 15 * unit;
  gui.Text({12 * unit, 6 * unit, gui.ScreenSize().x, 22 * unit}, ViewerInfoLine(), style);
}

std::string WorldViewer::ViewerInfoLine() const {
  const Vec2 at = world_->GameCoordinates(Focus);
  return fmt::format("X:{:.0f} Y:{:.0f}   {:.0f} FPS   env {} t{:.2f}   {}", at.x, at.y,
                     framesPerSecond_, sky_ ? sky_->EnvironmentName() : "dungeon",
                     services_.Scenery.Settings.TimeOfDay, Info);
}

}  // namespace render
