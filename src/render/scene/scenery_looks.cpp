/*
 * Keeps what is seen of one world in step with its regions and its camera. The world reports
 * regions and objects as they come and go, and these are handed on to ground, water and models;
 * Build then does the waiting work in small steps within a time budget. UpdateForCamera passes the
 * options and the curtain's state on, then sets light, lamps and fog, by the hour outdoors or by
 * the camera's room in a dungeon. The hour it leaves in now_ colours the water in StepWater, and
 * the rooms it leaves in rooms_ decide in PlaceBody which bodies are shown.
 */
#include "render/scene/scenery_looks.h"

#include <algorithm>
#include <array>
#include <limits>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/counters.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/render_world.h"
#include "engine/platform/worker.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "options/options_store.h"
#include "render/effects/glow_fade.h"
#include "render/scene/painted_picture.h"
#include "world/terrain/dungeon.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace render {

using engine::Vec3;

namespace {

// By the player's choice, 0 to 4.
constexpr std::array<float, 5> Sight = {1500, 2500, 3500, 4500, 5500};
constexpr std::array<float, 5> PlantSight = {800, 1000, 1200, 1500, 2048};
constexpr int Readers = 2;
constexpr double CompilingTime = 0.01;  // seconds a frame

// A choice out of range takes the nearest entry: 7 reads the last one, -1 the first.
float ByChoice(const std::array<float, 5>& values, int choice) {
  return values[static_cast<std::size_t>(std::clamp(choice, 0, 4))];
}

}  // namespace

// The order of the members in the class counts here: pool_ exists before pictures_ and tiles_,
// which are given it, tiles_ before ground_, and light_ before now_, which asks it for the hour.
// They go in reverse, so the subscriptions end before the models and the ground that their
// handlers use.
SceneryLooks::SceneryLooks(world::WorldTerrain& world, const SceneryServices& services)
    : world_(world),
      services_(services),
      pool_("Ground", Readers),
      pictures_("Picture of the map", {.Mipmaps = true}, pool_),
      tiles_(world.Files()->Map, pool_),
      ground_(services.Settings, world.Tables(), tiles_),
      water_(*world.Root()),
      models_(services.Models),
      now_(light_.Now(services.Settings.TimeOfDay)) {
  pictures_.Use(world.Files()->Map);
  Clouds().Begin();
  Waves().Begin();
  lampCame_ = models_.LampCame.Subscribe(
      [this](const engine::PointLight& lamp) { ground_.Lamps.Add(lamp); });
  if (services.Effects) LightEffects();
  ApplySceneLightGlobals(services.Settings);
}

void SceneryLooks::LightEffects() {
  // One GlowWorld serves all models; the handler's copy of the pointer keeps it alive as long as
  // the subscription.
  const auto glows = std::make_shared<const GlowWorld>(
      GlowWorld{services_.Settings, services_.Options,
                [&world = world_](Vec3 point) { return world.GroundHeightAt(point.x, point.z); }});
  modelCame_ = models_.ModelCame.Subscribe([this, glows](const world::ShownModel& model) {
    PlayStandingEffects(
        *services_.Effects, model.Shape().File(),
        {.Root = model.Base(),
         .Node = [&model](std::string_view name) { return model.FindOwnNode(name); }},
        glows);
  });
}

SceneryLooks::~SceneryLooks() = default;

SceneryLooks& SceneryLooks::Show(world::WorldTerrain& world, const SceneryServices& services) {
  auto made = std::make_unique<SceneryLooks>(world, services);
  // Taken before the move: the world gets the pointer, while the object stays where it is, so the
  // reference holds.
  SceneryLooks& looks = *made;
  world.ShowWith(std::move(made));
  return looks;
}

void SceneryLooks::RegionCame(const world::TerrainRegion& region) {
  ground_.Add(region);
  // After the ground, which has to know the region before it can give its heights.
  water_.Add(region, ground_.HeightsOf(region.Place));
  if (!followed_ && region.Place == world_.BaseRegion()) FollowRegion(region.Place);
}

void SceneryLooks::RegionLeft(world::RegionPlace region) {
  water_.Remove(region);
  ground_.Remove(region);
  models_.Sweep();
}

void SceneryLooks::ObjectCame(engine::Object& object) {
  models_.Add(object);
}

// Each pass does one piece: a ground tile, else a texture, else a model, and the loop ends when
// none of the three has work. The time is checked after a piece, so even a budget of 0 does one,
// and the last may run over. Where the engine works at once, the budget doesn't count. The result
// tells whether tiles or models still wait; textures aren't asked.
bool SceneryLooks::Build(double milliseconds) {
  const engine::Stopwatch watch;
  gamedata::GameTextures& textures = services_.Models.Textures();
  do {
    if (!tiles_.FillNext() && textures.PumpTextures(1) == 0 && !models_.BuildNext()) break;
  } while (engine::WorksAtOnce() || watch.Seconds() * 1000 < milliseconds);
  return tiles_.Waiting() || models_.Waiting() > 0;
}

float SceneryLooks::SightRange() const {
  return ByChoice(Sight, services_.Options.Current().ScenerySightRange());
}

engine::Handle<engine::Texture> SceneryLooks::LoadPicture(std::string_view path) {
  if (const auto picture = pictures_.GetWhenReady(path)) return picture;
  // Has to come before the fallback, or the interface's picture would stand in for one of the map
  // that is still being read.
  if (pictures_.IsPending(path)) return {};
  return services_.Models.Textures().InterfaceTexture(path);
}

bool SceneryLooks::MayComeLater() const {
  return services_.Models.Textures().DecodesAside();
}

bool SceneryLooks::IsComing(Vec3 place) const {
  return world_.IsBuilding() || IsBuilding(place) ||
         engine::Counters::Read("pictures waited for").value_or(0) > 0;
}

bool SceneryLooks::IsAwaited(Vec3 place) const {
  const engine::Camera* camera = engine::MainCamera();
  const bool hidden = services_.View.LoadingPicture != world::ViewState::Curtain::Open;
  return IsComing(place) || (hidden && camera && (camera->Idle || camera->Incomplete));
}

void SceneryLooks::FollowRegion(world::RegionPlace region) {
  // A region that isn't there changes nothing, and followed_ stays as it was, so RegionCame can
  // still take the base region as the first.
  const world::TerrainRegion* there = world_.AllGround().Find(region);
  if (!there) return;
  const auto& environments = world_.Tables().Environments;
  const auto found = environments.find(there->Ground->Environment);
  light_.Follow(found == environments.end() ? UsualDay() : found->second, !followed_);
  followed_ = true;
}

void SceneryLooks::UpdateForCamera(engine::Camera& camera) {
  const options::GameOptions& options = services_.Options.Current();
  const float sight = SightRange();
  camera.Near = 1;
  camera.Far = sight + 500;
  using enum world::ViewState::Curtain;
  const world::ViewState& view = services_.View;
  // While the curtain rises, the camera stays idle until everything near it has come; once it is
  // open, missing pieces no longer hold the camera back.
  camera.Idle = !view.IsSeen() || view.LoadingPicture == Closed ||
                (view.LoadingPicture == Rising && IsComing(camera.Owner().Position()));
  camera.CompilingTime = MayComeLater() ? CompilingTime : std::numeric_limits<double>::infinity();
  world_.Hurries = view.LoadingPicture != Open;
  ground_.SightRange = sight;
  // The world gets the player's choice as it is, 0 to 4, the ground the distance looked up from
  // it.
  world_.SightRange = options.ScenerySightRange();
  world_.GroundOnly = !view.IsSeen();
  models_.SetRanges({sight, ByChoice(PlantSight, options.PlantSightRange())});
  water_.Detail = options.WaterDetail();
  water_.SetWaves(Waves().Get(!MayComeLater()));

  // Smooth outlines, where they cost little.
  const engine::Display* display = engine::Display::Current();
  camera.Samples = display && !display->Abilities().Software ? 4 : 1;

  if (world_.IsDungeon()) return UpdateRoom(camera);
  const float time = services_.Settings.TimeOfDay;
  const auto seconds = static_cast<float>(camera.OwnEngine().Time().FrameTime());
  light_.Advance(seconds);
  // Taken out as it is read, so a wish from KeepInSight holds for one frame and has to be renewed.
  if (const auto body = std::exchange(inSight_, std::nullopt))
    models_.ClearView(camera.Owner().Position(), *body, seconds);
  now_ = light_.Now(time);
  WriteLight(now_);
  const float lamps = LampShine(time);
  models_.ShineLamps(lamps);
  engine::globals.Set("_ExLamps", lamps);
  const engine::Color horizon{now_.Horizon.r, now_.Horizon.g, now_.Horizon.b, 1};
  camera.Background = horizon;
  // Fog is complete where sight ends, 500 before the far plane, and begins no later than halfway
  // there. With FogStart 3000, FogEnd 5000 and a sight of 3500, it runs from 1750 to 3500.
  const float end = std::min(now_.FogEnd, sight);
  engine::renderWorld.Fog = {
      .On = true, .Color = horizon, .Start = std::min(now_.FogStart, end / 2), .End = end};
}

// The camera's room stands first in rooms_ and gives light and fog; those seen from it follow. In
// room 3, which sees 2 and 4, the list is 3, 2, 4. Outside all rooms the old list stays, and
// before the first hit room 0 serves.
void SceneryLooks::UpdateRoom(engine::Camera& camera) {
  models_.ShineLamps(1);
  engine::globals.Set("_ExLamps", 1.0f);
  const auto& rooms = world_.Rooms()->File().Rooms;
  // Between two rooms, the last one counts.
  if (const auto inside = world_.Rooms()->RoomAt(camera.Owner().Position())) {
    rooms_.assign(1, *inside);
    const auto& seen = rooms[static_cast<std::size_t>(*inside)].Seen;
    rooms_.insert(rooms_.end(), seen.begin(), seen.end());
  }
  if (rooms_.empty()) rooms_.push_back(0);
  models_.ShowRooms(rooms_);
  const auto& room = rooms[static_cast<std::size_t>(rooms_.front())];
  WriteRoomLight(room.Ambient, room.Fog);
  camera.Background = room.Fog;
  engine::renderWorld.Fog = {
      .On = true, .Color = room.Fog, .Start = room.FogStart, .End = room.FogEnd};
}

void SceneryLooks::StepWater() {
  water_.Step(world_.Root()->OwnScene().OwnEngine().Time().Time(), now_);
}

void SceneryLooks::PlaceBody(engine::Object& object, int room) {
  if (!world_.IsDungeon() || rooms_.empty()) return;
  // A room below 0 means none is known, and such a body isn't hidden.
  const bool hide = room >= 0 && std::ranges::find(rooms_, room) == rooms_.end();
  // ActiveSelf is asked before the insertion, so a body that others switched off isn't noted here
  // and won't be switched on later.
  if (hide && object.ActiveSelf() && hiddenBodies_.insert(object.Id()).second)
    object.SetActive(false);
  // Only what was hidden here is shown again.
  if (!hide && hiddenBodies_.erase(object.Id()) > 0) object.SetActive(true);
}

}  // namespace render
