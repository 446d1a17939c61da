/*
 * Waits in Tick until the session is in game, the game data has finished loading, and the own
 * body, the land and the joystick pictures are ready, then opens the world within one call.
 * Opening goes from land to player to registry and taps, and then tells the features and the
 * interface. An error on the way is kept as the loading failure, which stops further tries until
 * the session changes to a state other than in game. After opening, the loading screen is held
 * while the surroundings are built. Leaving takes the links apart and may keep the player's
 * controls for the next body.
 */
#include "app/world/world_entry.h"

#include <cmath>
#include <exception>
#include <fmt/format.h>
#include <stdexcept>

#include "app/session/session_owner.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "features/feature_table.h"
#include "gamedata/store/game_data_context.h"
#include "hud/kit/built_in_art.h"
#include "login/world_loading.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_settings.h"
#include "world/entities/own_look.h"
#include "world/entities/terrain_ground.h"
#include "world/entities/worn_look.h"
#include "world/player/ground_tap.h"
#include "world/player/player_controller.h"
#include "world/player/surroundings.h"
#include "world/terrain/land_ahead.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/viewer/viewer_requests.h"

namespace app {

using world::PlayerController;

namespace {

// Values of three different fields of the character record: WalkMode, LifeState and MotionState.
// That two of them are 2 means nothing.
constexpr std::uint8_t WalkingMode = 2, DeadState = 2, SeatedState = 4;
constexpr std::string_view JoystickBase = "Hud/joystick_base", JoystickKnob = "Hud/joystick_knob";
constexpr double LongestBuilding = 10;  // seconds; a slow phone plays while the rest comes

}  // namespace

WorldEntry::WorldEntry(const Services& services) : services_(services) {}
WorldEntry::~WorldEntry() = default;

PlayerController* WorldEntry::Player() const {
  return player_.Get();
}

void WorldEntry::OnSession(net::GameSession& session) {
  // The subscriptions to the former session go first, so that only the new one is heard.
  heard_.clear();
  heard_.push_back(
      session.On<net::SessionStateChanged>([this](const net::SessionStateChanged& change) {
        if (change.State == net::SessionState::InGame) return;
        // Whatever the new state is, the next time in game starts from nothing: not open, not
        // ready, and with no failure that would keep Tick from trying.
        open_ = services_.Loading.Builds = false;
        services_.Loading.WorldReady = false;
        services_.Loading.Failure.clear();
        // The exchange empties ahead_, so the same land is not forgotten twice.
        if (ahead_) services_.Land.Forget(*std::exchange(ahead_, std::nullopt));
      }));
}

void WorldEntry::Tick(double now) {
  if (player_ && services_.View.IsSeen()) ShowStick();
  // Nothing is built where nobody looks: the picture is for whoever comes back.
  if (services_.Loading.Builds && services_.View.IsSeen()) HoldLoadingScreen(now);
  net::GameSession& session = services_.Session.Session();
  // A world that is open, is being opened or has failed to open is not tried again here.
  if (session.State() != net::SessionState::InGame || open_ || opening_ ||
      !services_.Loading.Failure.empty())
    return;
  // Only loading is waited for. A store that could not load goes on to OpenGameWorld, which
  // reports it.
  if (services_.Data.State() == gamedata::StoreState::Loading) return;
  // All are asked for at once.
  const bool body = IsOwnBodyReady(), land = IsLandReady(), art = IsArtReady();
  if (!body || !land || !art) return;
  OpenGameWorld(now);
}

// Else the frame that opens the world would read and decode it.
bool WorldEntry::IsOwnBodyReady() const {
  world::ModelStore& models = services_.Models;
  // Without ready data there is nothing to wait for, and OpenGameWorld has to get its turn to say
  // so. The same holds when textures are not decoded aside.
  if (services_.Data.State() != gamedata::StoreState::Ready || !models.Textures().DecodesAside())
    return true;
  return world::IsFigureReady(world::OwnLookOf(services_.Session.Session().OwnCharacter()), models);
}

bool WorldEntry::IsLandReady() {
  const net::Place& place = services_.Session.Session().OwnCharacter().Position;
  if (!services_.Models.Textures().DecodesAside() || place.InDungeon()) return true;
  // Kept so that OnSession can call the reading off if the session leaves the game. Dungeons are
  // not read ahead.
  ahead_ = world::RegionPlace::Of(place.Region);
  return services_.Land.IsReady(services_.Data.Snapshot(), *ahead_, services_.World.YawSign);
}

bool WorldEntry::IsArtReady() {
  if (!art_)
    art_ = std::make_unique<hud::BuiltInArt>(
        services_.Models.Objects().OwnEngine().Phone().Folders().AppData / "art");
  // Both are asked before the answers are combined, so the second picture doesn't wait for the
  // first.
  const bool base = art_->IsReady(JoystickBase), knob = art_->IsReady(JoystickKnob);
  return !services_.Models.Textures().DecodesAside() || (base && knob);
}

// Nobody should see how houses and grass come up around him.
void WorldEntry::HoldLoadingScreen(double now) {
  const render::WorldViewer* viewer = services_.Worlds.Viewer();
  login::WorldLoading& loading = services_.Loading;
  // A negative start marks the first held frame after opening, and the time runs from there.
  if (loading.BuildsSince < 0) loading.BuildsSince = now;
  // Building ends when the viewer is gone, when nothing around its focus is awaited any more, or
  // after the longest time: begun at 100 s, it is over at 110 s at the latest.
  loading.Builds = viewer && now < loading.BuildsSince + LongestBuilding &&
                   viewer->Looks().IsAwaited(viewer->Focus);
  // Moved on in each held tick, the last one included, so the screen stays for HoldTime after
  // building has ended.
  loading.HoldUntil = now + login::WorldLoading::HoldTime;
  if (!loading.Builds)
    engine::AppendLogLine(fmt::format("The world stood after {:.1f} s", now - loading.BuildsSince));
}

void WorldEntry::OpenGameWorld(double now) {
  // On every way out what the server has sent meanwhile goes on.
  struct Opening {
    WorldEntry& Entry;
    explicit Opening(WorldEntry& entry) : Entry(entry) { Entry.opening_ = true; }
    ~Opening() {
      // This runs on the early return and after the catch alike. If opening_ stayed set, Tick
      // would never open a world again.
      Entry.opening_ = false;
      Entry.services_.Session.Session().ReleaseAgentHold();
    }
  } opening(*this);

  login::WorldLoading& loading = services_.Loading;
  if (services_.Data.State() != gamedata::StoreState::Ready) {
    loading.Failure = services_.Data.LookUpError(
        "@TVM_NO_GAME_FILES|There are no game files to show the world from.");
    return;
  }
  try {
    const net::OwnCharacterState& own = services_.Session.Session().OwnCharacter();
    // Checked before any land is loaded, since the place decides which land that is.
    if (!own.PositionValid) throw std::runtime_error("Could not read the character position.");
    // The order matters: the player is put into the viewer that LoadLand has opened, and the
    // registry and the taps are joined to that player.
    LoadLand(own);
    PlacePlayer(own);
    JoinRegistry();
    JoinTaps();
    const world::Surroundings around{.World = services_.Worlds.Viewer()->World(),
                                     .Player = player_,
                                     .Entities = services_.Session.Registry()};
    services_.Features.OnWorld(around);
    services_.Hud.AssembleWorldHud(around);
    // Set only once all steps have succeeded, and before Opened is called, so WorldOpen already
    // says yes there.
    open_ = true;
    loading.Builds = true;
    loading.BuildsSince = -1;  // from the next frame: this one takes long
    loading.WorldReady = true;
    loading.HoldUntil = now + login::WorldLoading::HoldTime;
    const engine::Vec2 at = services_.Worlds.Viewer()->World()->GameCoordinates(player_->Position);
    engine::AppendLogLine(fmt::format("Entered the world at X:{:.0f} Y:{:.0f}", at.x, at.y));
    if (Opened) Opened();
  } catch (const std::exception& error) {
    loading.Failure = services_.Data.LookUpError(error.what());
    engine::AppendLogLine("The world did not open: " + loading.Failure);
    // Takes down what was built before the error; if no viewer was opened, it does nothing.
    services_.Worlds.LeaveGameWorld();
  }
}

void WorldEntry::LoadLand(const net::OwnCharacterState& own) {
  const net::Place& place = own.Position;
  WorldOwner& worlds = services_.Worlds;
  // A dungeon is opened by its region and the point inside it. Outside, the point within the
  // region is first turned into game coordinates, which LoadWorld takes.
  if (place.InDungeon()) {
    worlds.StartWorldViewer(place.Region, {place.X, place.Y, place.Z});
  } else {
    const world::MapFrame map{world::RegionPlace::Of(place.Region)};
    const engine::Vec2 at = map.GameCoordinates({place.X, 0, place.Z});
    worlds.LoadWorld(at.x, at.y);
  }
  // LoadWorld catches its own errors and leaves only their text, so a missing viewer is turned
  // back into an exception for OpenGameWorld.
  if (!worlds.Viewer()) throw std::runtime_error(worlds.WorldError);
  // An empty view serves developers; a character would fall through it.
  const world::WorldTerrain& land = *worlds.Viewer()->World();
  const engine::Vec3 at = worlds.Viewer()->Focus;
  // Under the open sky a height that is not a number means that there is no ground at this point.
  if (place.InDungeon() ? !land.IsDungeon() : std::isnan(land.GroundHeightAt(at.x, at.z)))
    throw std::runtime_error("@TVM_NO_PLACE|The game's files don't have this place.");
  // The start screens and the game's interface go by the session here.
  services_.Viewer.Showing = false;
}

void WorldEntry::PlacePlayer(const net::OwnCharacterState& own) {
  render::WorldViewer& viewer = *services_.Worlds.Viewer();
  world::WorldTerrain& world = *viewer.World();
  engine::Vec3 point{own.Position.X, own.Position.Y, own.Position.Z};
  if (!world.IsDungeon()) {
    const auto region = world::RegionPlace::Of(own.Position.Region);
    // The record counts from the corner of the region, the world from one common origin. A local X
    // of 100 in a region that begins at 500 becomes 600. Dungeon points are used as they are.
    point += world.RegionOrigin(region.Column, region.Row);
  }
  std::string error;
  net::SpawnRecord look = world::OwnLookOf(own);
  // A number above 0 shows another model in place of his own; 0 or less changes nothing.
  if (services_.Settings.WalkModel > 0)
    look.RefId = static_cast<std::uint32_t>(services_.Settings.WalkModel);
  PlayerController* player = PlayerController::Create(
      viewer.OwnScene(), {world, services_.Models, services_.Options}, look, point, error);
  if (!player) throw std::runtime_error("The own body can't be shown: " + error);
  // The viewer gets the object and this class a handle to the controller. WorldOwner lays no
  // shadows until the viewer has its player.
  viewer.Player = player->Owner();
  player_ = player;
  player->Log.WalkLogOn = services_.Settings.WalkLog;
  player->Log.View = &services_.View;
  player->SetSpeeds(own.WalkSpeed, own.RunSpeed);
  engine::AppendLogLine(fmt::format("Run speed {}", own.RunSpeed));
  // The record may describe somebody who already walks, sits or lies dead, so the new body is put
  // into that state at once.
  player->Walking = own.WalkMode == WalkingMode;
  if (own.MotionState == SeatedState) player->SetSitting(true, false);
  if (own.LifeState == DeadState) player->Die(false, true);
  const world::Yaw facing = world::Heading::FromUnits(own.Angle).ToYaw();
  player->FaceYaw(facing);
  // The camera starts with the same yaw as the body.
  player->Camera.Yaw = facing.Degrees;
  // The old controls live until the end of this statement, so they are copied before they are
  // freed, and held_ is empty for the next time.
  if (held_) player->Controls = *std::exchange(held_, nullptr);
  player->Camera.Resting = !viewer.MayFollow();
}

// A lost graphics device has taken its pictures along.
void WorldEntry::ShowStick() {
  auto& shown = player_->Controls.Joystick.Pictures;
  // The base stands for both pictures: while it is valid nothing is looked up. art_ exists by now,
  // because no player is placed before IsArtReady has run.
  if (shown.Base && shown.Base->StillValid()) return;
  shown = {art_->Find(JoystickBase), art_->Find(JoystickKnob)};
}

// The registry outlives the player: what it keeps of him reads as none later.
void WorldEntry::JoinRegistry() {
  world::EntityManager& registry = *services_.Session.Registry();
  registry.SetOwnFigure(*player_);
  // Owned here, while the registry has only a plain pointer to it. OnLeaveWorld therefore has to
  // clear the registry before it frees the ground.
  ground_ = std::make_unique<world::TerrainGround>(*services_.Worlds.Viewer()->World());
  registry.World = ground_.get();
}

void WorldEntry::JoinTaps() {
  world::EntityManager& registry = *services_.Session.Registry();
  groundTap_ = std::make_unique<world::GroundTap>(
      world::GroundTap::Surroundings{.World = *services_.Worlds.Viewer()->World(),
                                     .Player = player_,
                                     .Entities = registry,
                                     .Settings = services_.Settings,
                                     .Options = services_.Options});
  // The registry can outlive this world's ground tap, so the closure looks for it at each call.
  registry.Taps.GroundTapped = [this](const world::WorldTap& tap) {
    if (groundTap_) groundTap_->OnGroundTap(tap);
  };
  // The player's callbacks refer to the registry directly, so it has to outlive him.
  player_->TakesOver = [&registry] { registry.Taps.TakesOver.Raise(); };
  player_->Tapped = [&registry](const world::WorldTap& tap) { registry.Taps.HandleWorldTap(tap); };
  player_->MenuPressed = [&registry] { registry.Taps.PlayerMenuClose(); };
  player_->MenuClicked = [&registry](engine::Vec2 at) { registry.Taps.OpenPlayerMenuOnClick(at); };
}

void WorldEntry::OnLeaveWorld() {
  world::EntityManager* registry = services_.Session.Registry();
  // Else it is empty already, or holds what waits for the next world.
  if (registry && ground_ && registry->World == ground_.get()) registry->Clear();
  ground_.reset();
  groundTap_.reset();
  held_.reset();
  // Controls are kept only when he goes to another place within the game. When the session has
  // left the game, the next body starts with fresh ones.
  if (player_ && services_.Session.Session().State() == net::SessionState::InGame)
    held_ = std::make_unique<world::PlayerControls>(player_->Controls);
  player_ = nullptr;
  // While the session is still in the world open_ stays set, which keeps Tick from opening it
  // again at once.
  if (!services_.Session.Session().IsInWorld()) open_ = false;
}

}  // namespace app
