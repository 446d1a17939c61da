/*
 * Holds the viewer of the open world and what lives off it: weather, shadows and the word that
 * everything stands. Opening leaves the former world first, then shows the new viewer; Tick drives
 * the weather and reports once when nothing is being built any more. What the server says about
 * weather and events is kept apart from the effects, so it holds before a world is open and from
 * one world to the next. OnLeaveWorld frees the parts before it closes the viewer they were made
 * from.
 */
#include "app/world/world_owner.h"

#include <algorithm>
#include <exception>
#include <functional>

#include "app/session/session_owner.h"
#include "app/start/launch_switches.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "features/feature_table.h"
#include "net/records/game_events.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "render/effects/effect_store.h"
#include "render/scene/body_culling.h"
#include "render/scene/water_reflection.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/land_ahead.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"

namespace app {

using render::WeatherEffects;
using render::WorldViewer;

namespace {

constexpr std::uint8_t EventStrength = 20;
constexpr std::string_view Thunder = "env/thunder.wav";

// Lays shadows once it is known who shows in this frame.
struct ShadowStep : engine::Component {
  // One step after the culling, whose result decides who may have a shadow.
  static constexpr int LateOrder = render::BodyCulling::LateOrder + 1;
  explicit ShadowStep(std::function<void()> lay) : Lay(std::move(lay)) {}
  std::function<void()> Lay;
  void OnLateStep() override { Lay(); }
};

}  // namespace

render::SceneryServices SceneryOf(const features::FeatureTable& features) {
  return {.Settings = features.Get<world::WorldSettings>(),
          .View = features.Get<world::ViewState>(),
          .Models = features.Get<world::ModelStore>(),
          .Options = features.Get<options::OptionsStore>(),
          .Effects = &features.Get<render::EffectStore>(),
          .Ahead = &features.Get<world::LandAhead>()};
}

WorldOwner::WorldOwner(const WorldViewer::Services& services, features::FeatureTable& features,
                       const LaunchSwitches& switches)
    : services_(services), features_(features), switches_(switches) {}

WorldOwner::~WorldOwner() = default;

// Errors end here as text in WorldError, with no viewer left if opening failed, so the caller has
// to look at Viewer afterwards.
void WorldOwner::LoadWorld(float x, float y) {
  LeaveGameWorld();
  WorldError.clear();
  try {
    const auto radius = static_cast<int>(switches_.SwitchNumber("-radius", 1));
    Show(WorldViewer::OpenRegionViewer(services_, x, y, radius));
    for (const std::string& line : Viewer()->World()->LoadLog)
      engine::AppendLogLine("World: " + line);
  } catch (const std::exception& error) {
    WorldError = error.what();
    engine::AppendLogLine("World failed: " + WorldError);
  }
}

// Unlike in LoadWorld, an error in opening goes on to the caller, and WorldError stays empty.
void WorldOwner::StartWorldViewer(std::uint16_t dungeon, engine::Vec3 point) {
  LeaveGameWorld();
  WorldError.clear();
  Show(WorldViewer::OpenDungeonViewer(services_, dungeon, point));
}

void WorldOwner::Show(WorldViewer& viewer) {
  viewer_ = viewer;
  // Each viewer gets its own report through Stands.
  stands_ = false;
  // The step belongs to the viewer's object, so it asks whether that viewer is still held before
  // it lays anything.
  viewer.Owner().Add<ShadowStep>([this] {
    if (viewer_) LoadShadowSphere();
  });
  // A switch goes before the viewer's own value, which stays where none is given.
  viewer.Yaw = switches_.SwitchNumber("-camyaw", viewer.Yaw);
  viewer.Pitch = switches_.SwitchNumber("-campitch", viewer.Pitch);
  viewer.Distance = switches_.SwitchNumber("-camdist", viewer.Distance);
  if (engine::Camera* camera = engine::MainCamera())
    render::WaterReflection::Of(*camera, services_.Scenery).World = viewer.World();
  engine::AppendLogLine("World: " + viewer.Info);
  if (ViewChanged) ViewChanged(true);
}

void WorldOwner::LeaveGameWorld() {
  if (!viewer_) return;
  features_.OnLeaveWorld();
  // Effects are dropped only after the features have left the world.
  if (services_.Scenery.Effects) services_.Scenery.Effects->DropRested();
}

void WorldOwner::OnLeaveWorld() {
  if (!viewer_) return;
  // The weather's time is handed to the effects of the next world, so it goes on there instead of
  // starting over.
  if (weather_) gathered_ = weather_->Now();
  weather_.reset();
  // A flash that was just lighting the picture would otherwise stay in the view.
  services_.Scenery.View.Flash.a = 0;
  shadows_.reset();
  viewer_->CloseViewer();
  viewer_ = nullptr;
  if (ViewChanged) ViewChanged(false);
}

void WorldOwner::SetWeather(std::uint8_t kind, std::uint8_t strength) {
  weatherKind_ = kind;
  weatherStrength_ = strength;
  // Without a world this changes nothing yet; UpdateWeather applies the kept values when it makes
  // the effects.
  ApplyWeather();
}

void WorldOwner::OnSession(net::GameSession& session) {
  skyChanged_ = session.On<net::SkyChanged>(
      [this](const net::SkyChanged& sky) { SetWeather(sky.Weather, sky.Strength); });
  eventPhase_ = session.On<net::EventPhase>([this](const net::EventPhase& event) {
    // Only the start of the season's event switches it on; every other phase of it switches it
    // off. Other events are passed over.
    if (event.Event == net::SeasonEvent)
      SetServerEvent(event.Phase == net::EventPhase::Step::Start);
  });
  eventsRunning_ = session.On<net::EventsRunning>([this](const net::EventsRunning& running) {
    // This list is the whole state: if the event isn't in it, it is off.
    SetServerEvent(std::ranges::find(running.Events, net::SeasonEvent) != running.Events.end());
  });
}

void WorldOwner::SetServerEvent(bool running) {
  serverEvent_ = running;
  ApplyWeather();
}

void WorldOwner::ApplyWeather() {
  if (!weather_) return;
  // The event goes before the server's weather, which is still remembered. A strength of 50 that
  // arrives meanwhile shows as snow of 20, and as 50 once the event is over.
  if (serverEvent_)
    weather_->SetWeather(WeatherEffects::Snow, EventStrength);
  else
    weather_->SetWeather(weatherKind_, weatherStrength_);
}

void WorldOwner::Tick(double now) {
  // Taken before the viewer is looked for, so the time without a world doesn't fall on the first
  // tick of the next one.
  const double seconds = now - std::exchange(before_, now);
  if (!viewer_ || !viewer_->World()) return;
  UpdateWeather(seconds);
  const auto* session = features_.Find<SessionOwner>();
  const world::EntityManager* registry = session ? session->Registry() : nullptr;
  // Land, scenery around the focus and bodies all have to be done. A missing registry holds
  // nothing up.
  if (stands_ || viewer_->World()->IsBuilding() || viewer_->Looks().IsBuilding(viewer_->Focus) ||
      (registry && registry->Bodies.IsBuilding()))
    return;
  // Set before the call, so Stands is raised once for each viewer.
  stands_ = true;
  if (Stands) Stands();
}

void WorldOwner::UpdateWeather(double seconds) {
  if (!weather_) {
    // Made in the first tick that has a world, and given the weather known so far right after.
    weather_ = std::make_unique<WeatherEffects>(*viewer_->World(), viewer_->Looks(), gathered_,
                                                switches_.HasSwitch("-fakelightning"));
    weather_->Thunder = [this] {
      if (auto* sounds = features_.Find<render::SoundPlayer>()) sounds->PlaySoundFile(Thunder);
    };
    ApplyWeather();
  }
  engine::Camera* camera = engine::MainCamera();
  // In a dungeon or without a camera only the weather's time goes on; nothing is laid around a
  // camera.
  if (viewer_->World()->IsDungeon() || !camera)
    weather_->Advance(seconds);
  else
    weather_->UpdateFor(*camera, seconds);
  services_.Scenery.View.Flash = weather_->LightningColour();
}

void WorldOwner::LoadShadowSphere() {
  const int detail = services_.Scenery.Options.Current().ShadowDetail();
  // Without a player, with shadows switched off or with nobody looking, the sphere is freed and
  // not merely left idle.
  if (!viewer_->Player || detail == 0 || !services_.Scenery.View.IsSeen()) {
    shadows_.reset();
    return;
  }
  if (!shadows_) {
    shadows_ = render::ShadowSphere::Make(*viewer_->World(), viewer_->Looks());
    // Where none can be made, the next frame tries again.
    if (!shadows_) return;
  }
  const engine::Vec3 own = viewer_->Player->Position();
  near_.clear();
  if (const auto* session = features_.Find<SessionOwner>(); session && session->Registry())
    session->Registry()->Entities.EachSeen([&](const world::EntityRecord& entity) {
      const engine::Vec3 way = entity.Position - own;
      // Kinds are compared by their order, so everything up to Pet can have a shadow. The squared
      // distance is enough to tell who is nearer and needs no root.
      if (entity.Body && entity.Kind() <= net::EntityKind::Pet && !entity.Hidden())
        near_.emplace_back(glm::dot(way, way), &entity);
    });
  // Of more than can have one, the nearest have.
  constexpr std::size_t Most = render::ShadowSphere::Most;
  if (near_.size() > Most) {
    // Brings the nearest to the front without sorting them, which is all the cut needs. It has to
    // stay behind the size check, as the position must lie within the list.
    std::ranges::nth_element(near_, near_.begin() + Most);
    near_.resize(Most);
  }
  // The own body comes first and doesn't count among the nearest, so it has its shadow in any
  // crowd.
  shadowed_.assign(1, {own});
  // The width scale goes along, so a body drawn at twice its size is passed on with 2.
  for (const auto& [away, entity] : near_)
    shadowed_.push_back({entity->Position, entity->Body->Root().LocalScale().x});
  shadows_->Update(detail, shadowed_);
}

}  // namespace app
