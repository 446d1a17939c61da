#include "app/start/game_folders.h"

#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/preferences/preferences.h"
#include "gamedata/store/game_load.h"

namespace app {

gamedata::GamePlaces GameFolders::Places() const {
  const engine::PhoneFolders& folders = engine_.Phone().Folders();
  return {
      .Candidates = gamedata::GamePlaces::CandidateFolders(Override, LaunchFolder,
                                                           engine_.Stored().Text("pk2dir"),
                                                           folders.Persistent, folders.AppData),
      .Patch = folders.Persistent / "patch",
      .Repair = folders.Persistent / "repair",
      .TextOverride = TextOverride,
  };
}

}  // namespace app
