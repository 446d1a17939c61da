#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "world/terrain/region_place.h"

namespace features {
class FeatureTable;
}
namespace gamedata {
class GameDataContext;
}
namespace login {
struct WorldLoading;
}  // namespace login
namespace net {
class GameSession;
struct OwnCharacterState;
}  // namespace net
namespace options {
class OptionsStore;
}
namespace hud {
class BuiltInArt;
}
namespace world {
class GroundTap;
class LandAhead;
class ModelStore;
class PlayerController;
class PlayerControls;
class TerrainGround;
class ViewerRequests;
struct EntitySettings;
struct WorldSettings;
}  // namespace world

namespace app {

class SessionOwner;
class WorldHud;
class WorldOwner;

// Opens the game world once a character has joined: the land around its place, its own body there,
// and the registry of all others joined to both. What the server sends meanwhile waits in the
// session. Owned by the app; main thread only.
class WorldEntry {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    features::FeatureTable& Features;
    SessionOwner& Session;
    WorldOwner& Worlds;
    WorldHud& Hud;
    const gamedata::GameDataContext& Data;
    world::ModelStore& Models;
    options::OptionsStore& Options;
    login::WorldLoading& Loading;
    world::ViewerRequests& Viewer;
    const world::EntitySettings& Settings;
    const world::WorldSettings& World;
    world::LandAhead& Land;
  };
  explicit WorldEntry(const Services& services);
  ~WorldEntry();

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void OnLeaveWorld();

  std::function<void()> Opened;  // each time

  bool WorldOpen() const { return open_; }
  world::PlayerController* Player() const;  // none while no world is open

 private:
  void HoldLoadingScreen(double now);
  bool IsOwnBodyReady() const;
  bool IsLandReady();
  bool IsArtReady();
  void OpenGameWorld(double now);
  void LoadLand(const net::OwnCharacterState& own);
  void PlacePlayer(const net::OwnCharacterState& own);
  void JoinRegistry();
  void JoinTaps();

  Services services_;
  std::vector<engine::Subscription> heard_;
  std::unique_ptr<world::TerrainGround> ground_;
  std::unique_ptr<world::GroundTap> groundTap_;
  std::unique_ptr<hud::BuiltInArt> art_;
  // What the fingers hold stays held from one place to the next.
  std::unique_ptr<world::PlayerControls> held_;
  engine::Handle<world::PlayerController> player_;
  std::optional<world::RegionPlace> ahead_;  // being read for the world that is about to open
  bool open_ = false, opening_ = false;
};

}  // namespace app
