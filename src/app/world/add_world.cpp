/*
 * Makes the features that show a world and those that bring a character into it, and joins them
 * through callbacks. AddWorldViews has to run first, since AddWorldEntry looks up the HUD, the
 * world owner and the viewer requests that it makes. Services are handed over as references into
 * the feature table, so whatever a feature names here must already have been made. The callbacks
 * also drive the later switch moments: SpawnsPlaced when a world stands, WorldEntered when the
 * entry has opened.
 */
#include "app/world/add_world.h"

#include "app/session/lone_realm.h"
#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/lone_entry.h"
#include "app/world/picture_quality.h"
#include "app/world/unseen_world.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "engine/core/engine.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "login/characters/character_flow.h"
#include "login/world_loading.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"
#include "world/body/body_settings.h"
#include "world/body/model_store.h"
#include "world/entities/entity_settings.h"
#include "world/player/player_controller.h"
#include "world/terrain/land_ahead.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/viewer/viewer_requests.h"

namespace app {

void AddWorldViews(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  all.Make<WorldHud>("HUD", WorldHud::Services{.Objects = app.OwnEngine().Objects(),
                                               .Features = all,
                                               .Switches = app.Switches,
                                               .Data = data,
                                               .View = all.Get<world::ViewState>()});
  // Kept in a variable because its callbacks are set further down, once the viewer requests exist
  // for them to refer to.
  auto& worlds =
      all.Make<WorldOwner>("worlds",
                           render::WorldViewer::Services{.Objects = app.OwnEngine().Objects(),
                                                         .Data = data,
                                                         .Pose = all.Get<world::PoseSettings>(),
                                                         .Scenery = SceneryOf(all)},
                           all, app.Switches);

  all.Make<PictureQuality>("picture quality", app.OwnEngine(), all.Get<options::OptionsStore>(),
                           all.Get<world::ModelStore>(), all.Get<world::BodySettings>());

  // The start page reads Showing from this object and draws nothing while it is true, and
  // LoneEntry hangs its handlers on it.
  auto& requests = all.Make<world::ViewerRequests>("viewer requests", data);
  worlds.Stands = [&app] { app.Switches.Reach(SwitchMoment::SpawnsPlaced); };
  // The start screens make room.
  worlds.ViewChanged = [&requests](bool shows) { requests.Showing = shows; };
}

void AddWorldEntry(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& data = all.Get<gamedata::GameDataContext>();
  auto& hud = all.Get<WorldHud>();
  auto& entry = all.Make<WorldEntry>(
      "world entry", WorldEntry::Services{.Features = all,
                                          .Session = all.Get<SessionOwner>(),
                                          .Worlds = all.Get<WorldOwner>(),
                                          .Hud = hud,
                                          .Data = data,
                                          .Models = all.Get<world::ModelStore>(),
                                          .Options = all.Get<options::OptionsStore>(),
                                          .Loading = all.Get<login::WorldLoading>(),
                                          .Viewer = all.Get<world::ViewerRequests>(),
                                          .Settings = all.Get<world::EntitySettings>(),
                                          .World = all.Get<world::WorldSettings>(),
                                          .Land = all.Get<world::LandAhead>(),
                                          .View = all.Get<world::ViewState>()});
  all.Make<UnseenWorld>("unseen world", app.OwnEngine().Time());
  // Runs when the entry reports a world as open, not now. It uses the player and, with a free
  // camera, the HUD without a check, so Opened may be called only once both exist.
  entry.Opened = [&app, &entry, &hud] {
    world::OrbitCamera& camera = entry.Player()->Camera;
    // The present value serves as the fallback, so a switch that wasn't given leaves the camera as
    // it is. With "-camyaw 90" alone, only the yaw changes.
    camera.Yaw = app.Switches.SwitchNumber("-camyaw", camera.Yaw);
    camera.Pitch = app.Switches.SwitchNumber("-campitch", camera.Pitch);
    camera.Distance = app.Switches.SwitchNumber("-camdist", camera.Distance);
    // A free camera is for looking at the world, so the interface is hidden from the start.
    if (app.Features.Get<world::PoseSettings>().FreeCamera) hud.Hud()->UiHidden = true;
    // Comes last, so actions that wait for this moment, such as "-fakestatus", find the camera and
    // the interface already set.
    app.Switches.Reach(SwitchMoment::WorldEntered);
  };
  // Its constructor puts handlers into the viewer requests. Until it is made, a request to open a
  // world or a dungeon has no handler from here.
  all.Make<LoneEntry>("lone entry",
                      LoneEntry::Services{.Data = data,
                                          .Characters = all.Get<login::CharacterFlow>(),
                                          .Requests = all.Get<world::ViewerRequests>(),
                                          .Session = all.Get<SessionOwner>(),
                                          .Realm = all.Get<LoneRealm>()});
}

}  // namespace app
