#include "app/features.h"

#include "app/game_folders.h"
#include "app/session_owner.h"
#include "app/tornvale_app.h"
#include "engine/core/engine.h"
#include "gamedata/store/game_data_context.h"
#include "login/error_line.h"
#include "world/terrain/world_settings.h"

namespace app {

void MakeFeatures(TornvaleApp& app) {
  FeatureTable& all = app.Features;
  engine::Engine& engine = app.OwnEngine();
  all.Make<world::WorldSettings>("world settings");
  all.Make<world::BodySettings>("body settings");
  all.Make<world::PoseSettings>("pose settings");
  auto& folders = all.Make<GameFolders>("game folders", engine);
  all.Make<gamedata::GameDataContext>(
      "game data",
      gamedata::GameDataContext::Settings{.Places = [&folders] { return folders.Places(); }},
      engine.Texts());
  all.Make<login::ErrorLine>("error line");
  all.Make<SessionOwner>("session", engine, all);
}

}  // namespace app
